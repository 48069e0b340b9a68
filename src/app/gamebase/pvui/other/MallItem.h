// One article of a shop: its item, name, price, and purchase limits.
#pragma once

#include "app/gamebase/item/ItemCell.h"
#include "app/gamebase/pvui/basic/Widget.h"
#include "app/gamebase/pvui/other/KeyValueLabel.h"
#include "app/gamebase/pvui/public/MoneyText.h"

namespace UIPublic {

struct MallArticle {
  ItemCellData::Ptr itemCellData = {};
  std::string itemName = {};
  std::optional<pv::Color> nameColor = {};
  std::optional<std::int64_t> price = {};       // of one piece; shown only with a unit
  std::int64_t offer = 0;                       // a special price, unless 0
  std::function<std::int64_t()> getOffer = {};  // overrides `offer`
  std::optional<EPriceUnit> unit = {};
  std::optional<std::int64_t> maxNum = {};  // how many may still be bought
  int levelBuy = 0;                         // the minimum level

  // For the buy window
  std::int64_t amount = 1;                      // the initial count; in `onBuy`, the count bought
  std::optional<int> overlay = {};              // stackable: up to 99, unless `maxNum` is set
  std::optional<std::int64_t> defaultNum = {};  // caps the proposed count of a limited article
  bool useDiscountCard = false;                 // these two are filled in at the purchase
  std::optional<int> discountCardCode = {};

  /// The special price if there is one.
  std::int64_t currentPrice() const;
};

struct MallItemParams {
  double x = 0, y = 0;  // the middle of the cell's left edge
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  bool isConvert = false;  // "12.3万" from `convertValue` on
  std::int64_t convertValue = 10000;
  MallArticle value = {};
};

/// It has no size: cell and texts lie to the right of its position.
class MallItem : public PVUI::Widget {
 public:
  explicit MallItem(const MallItemParams& params) : params_(params) {}
  void build() override;

  /// Replaces the article. Only one with `maxNum` sets or removes the sold-out mark.
  void updateItem(const MallArticle& value = {});

 private:
  void showLimit(const MallArticle& value, bool tooLow);
  void markSoldOut(bool soldOut);

  MallItemParams params_;
  std::shared_ptr<ItemCell> cell_;
  std::shared_ptr<PVUI::Box> texts_;
  std::shared_ptr<PVUI::Label> name_;
  std::shared_ptr<MoneyText> price_;
  std::shared_ptr<KeyValueLabel> limit_;
  Ptr soldOut_;
};
std::shared_ptr<MallItem> newMallItem(const MallItemParams& params = {});

}  // namespace UIPublic
