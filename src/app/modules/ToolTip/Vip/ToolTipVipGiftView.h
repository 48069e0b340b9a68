#pragma once

#include "app/gamebase/item/ItemCellReward.h"
#include "app/gamebase/mvc/View.h"

namespace PVUI {
class Label;
class Window;
}  // namespace PVUI

/// Opens several VIP gifts of one stack at once, and shows what they hold and cost. Its opening value is the
/// stack's uid.
class ToolTipVipGiftView : public View {
 public:
  ToolTipVipGiftView();

 private:
  class InputBox;
  class PriceTip;

  pv::Node::Ptr _initRealView(const std::any& values) override;
  void addGift(PVUI::Window& window);
  void addOffer(PVUI::Window& window);
  void addValidity(PVUI::Window& window);

  void openGifts();
  void askFreeCount();
  void onBagChanged();
  void showGift();
  void showOffer();

  std::string uid_;
  std::optional<ItemData> gift_;           // with the amount that is left
  std::optional<std::int64_t> freeCount_;  // unset until the server has answered

  std::shared_ptr<ItemCell> giftCell_;
  std::shared_ptr<ItemCellReward> contents_;
  std::shared_ptr<InputBox> quantity_;
  std::shared_ptr<PriceTip> fullPrice_, offerPrice_;
  std::shared_ptr<PVUI::Label> vipLine_;
};
