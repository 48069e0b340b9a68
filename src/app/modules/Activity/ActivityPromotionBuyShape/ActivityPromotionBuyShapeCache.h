#pragma once

#include <optional>

#include "app/managers/Cache.h"
#include "schema/remote/gamemsg.h"

/// The last limited-time offer that the server has pushed.
class PromotionBuyShapeData {
 public:
  using Offer = Proto::Game::SNewPromotionBuyItemsMsg;

  void updatePromotionBuyShapeData(const Offer& offer) { data_ = offer; }
  const std::optional<Offer>& getPromotionBuyShapeData() const { return data_; }

 private:
  std::optional<Offer> data_;
};

namespace Cache {
inline PromotionBuyShapeData& promotionBuyShapeCache() { return ofRole<PromotionBuyShapeData>(); }
}  // namespace Cache
