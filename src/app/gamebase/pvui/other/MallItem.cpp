/*
 * Shows an article for sale as an item cell with name, price and a limit line beside it. The nodes
 * are built once and then filled by `updateItem`, which can be called again with another article,
 * so texts and colours are set anew even where the article brings none. The text column is laid
 * out last, when its contents are known.
 */
#include "app/gamebase/pvui/other/MallItem.h"

#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Player/PlayerCache.h"

using namespace pv;

namespace UIPublic {

// When `getOffer` is set it replaces `offer` entirely. A special price of 0 means there is none:
// with a price of 100, an `offer` of 80 and a `getOffer` that returns 0, the result is 100.
std::int64_t MallArticle::currentPrice() const {
  const std::int64_t special = getOffer ? getOffer() : offer;
  return special != 0 ? special : price.value_or(0);
}

void MallItem::build() {
  addChild(cell_ = newItemCell({.anchorPoint = PVUI::POINT_LEFT_CENTER}));
  addChild(texts_ = PVUI::newVBox({.x = cell_->getContentSize().width + 10,
                                   .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                   .margin = 0,
                                   .autoSize = true}));
  const Color normal = PVUI::getColorType("text_normal1");
  texts_->addChild(name_ = PVUI::newLabel({.anchorPoint = PVUI::POINT_LEFT_CENTER}));
  texts_->addChild(price_ = newMoneyText({.isConvert = params_.isConvert,
                                          .convertValue = params_.convertValue,
                                          .margin = 4,
                                          .style = {.moneyTextStyle = {.color = normal}}}));
  texts_->addChild(limit_ = newKeyValueLabel({.style = {.key = TextStyle{.size = 20, .color = normal}}}));
  updateItem(params_.value);
}

void MallItem::updateItem(const MallArticle& value) {
  const bool tooLow = value.levelBuy > Cache::playerCache().getLevel();
  cell_->setData(value.itemCellData);
  name_->setText(value.itemName);
  name_->updateStyle({.color = value.nameColor ? value.nameColor : PVUI::newTextStyle().color});
  price_->setVisible(value.price && value.unit);
  if (price_->isVisible()) price_->updateByInfo({.unit = value.unit, .price = value.currentPrice()});
  // Without a limit line below it, the price moves down by 20.
  price_->setLayoutParameter(LayoutParameter{.top = value.maxNum || tooLow ? 0.0 : 20.0});
  showLimit(value, tooLow);
  if (value.maxNum) markSoldOut(*value.maxNum <= 0);
  texts_->setAutoSize(true);
  texts_->forceDoLayout();
}

// The level requirement takes precedence over the remaining number. An article that is both locked
// and sold out shows the level here, while the cell still gets its sold-out mark.
void MallItem::showLimit(const MallArticle& value, bool tooLow) {
  Color color = PVUI::getColorType("text_title1");
  if (tooLow) {
    limit_->setString(value.levelBuy, langReader::getString(105324));  // level needed:
  } else if (value.maxNum) {
    limit_->setString(*value.maxNum, langReader::getString(105307));  // limit:
    if (*value.maxNum <= 0) color = {239, 15, 15};
  } else {
    // Empty strings are needed for both, as an unset argument would keep the old text.
    limit_->setString("", "");
  }
  limit_->updateStyle({.value = TextStyle{.color = color}});
}

// Repeated calls are harmless to the picture: while the mark is there, no second one is added.
void MallItem::markSoldOut(bool soldOut) {
  if (!soldOut) return removeNode(soldOut_);
  if (soldOut_) return;
  const Size cell = cell_->getContentSize();
  soldOut_ = PVUI::newSprite({.x = cell.width / 2,
                              .y = cell.height / 2,
                              .src = ResManager::getRes(ResType::PUBLIC, "text_soldout")});
  soldOut_->setName("soldOut");
  cell_->addChildToBgNode(soldOut_);
}

std::shared_ptr<MallItem> newMallItem(const MallItemParams& params) {
  return PVUI::newControl<MallItem>(params);
}

}  // namespace UIPublic
