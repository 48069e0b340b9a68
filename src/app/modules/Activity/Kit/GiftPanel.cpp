/*
 * Turns rewards into the items they hold and lays out the panel, caption and background that show
 * them. `contentsOf` comes first, as the panel draws its items just as it gets them.
 * `newGiftPanel` splits the items into rows and leaves the size and spacing of the cells to
 * `addRow`.
 */
#include "app/modules/Activity/Kit/GiftPanel.h"

#include <algorithm>
#include <span>

#include "app/gamebase/item/ItemCell.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Activity/ActivityComs.h"
#include "app/modules/Player/PlayerCache.h"

using ActivityComs::picture;

namespace {

constexpr std::size_t ONE_ROW = 5;
constexpr double CELL = 84, PITCH = 108;

/// The cells shrink if the row has less room.
void addRow(pv::Node& panel, double y, double height, std::span<const Reward> items) {
  const double width = panel.getContentSize().width, count = static_cast<double>(items.size());
  // The tightest of three limits wins: full size, the height, and the width shared by all cells.
  // No items make the last one infinite, which is harmless as the loop then adds nothing.
  const double scale = std::min({1.0, height / CELL, width / (count * PITCH)});
  // Centres the row: five full-size cells in a width of 586 have their middles from (586 - 4 *
  // 108) / 2 = 77 to 509, which leaves 77 at either end.
  double x = (width - (count - 1) * PITCH * scale) / 2;
  for (const Reward& item : items) {
    panel.addChild(newItemCell({.x = x, .y = y, .size = CELL * scale, .item = item}));
    x += PITCH * scale;
  }
}

}  // namespace

std::vector<Reward> contentsOf(const Reward& reward) {
  // The contents depend on the career of the current player, so the result should not be kept for
  // another one.
  const auto items = FixedGiftBagConfig::getItems(reward.id, Cache::playerCache().getCareer());
  return items.empty() ? std::vector{reward} : items;
}

std::vector<Reward> contentsOf(const std::vector<Reward>& rewards) {
  std::vector<Reward> contents;
  // Keeps the order and does not merge equal items: two bags with the same item give two entries.
  for (const Reward& reward : rewards) std::ranges::copy(contentsOf(reward), std::back_inserter(contents));
  return contents;
}

pv::Node::Ptr newGiftGround(double top, double height) {
  const auto lake = PVUI::newImage({.y = top,
                                    .width = ActivityComs::itemWidth,
                                    .height = height,
                                    .anchorPoint = PVUI::POINT_LEFT_TOP,
                                    .style = {.src = picture("gift_bg")}});
  ActivityComs::keepProportions(*lake);
  return lake;
}

pv::Node::Ptr newGiftCaption(const std::string& text, pv::Point middle) {
  const auto caption = PVUI::newHBox(PVUI::centeredRow(16, middle.x, middle.y, PVUI::POINT_CENTER));
  const PVUI::ImageParams ornament{.style = {.src = picture("dec_gift")}};
  const auto right = PVUI::newImage(ornament);
  // The same ornament serves both sides, mirrored on the right.
  right->setFlippedX(true);
  caption->addChild(PVUI::newImage(ornament));
  caption->addChild(
      PVUI::newBMFontLabel({.text = text, .style = {.font = UIPublic::artFont("activity_present_title")}}));
  caption->addChild(right);
  caption->forceDoLayout();
  return caption;
}

pv::Node::Ptr newGiftPanel(const GiftPanelParams& params) {
  const pv::Size size = params.size;
  const auto panel =
      PVUI::newImage({.x = params.x,
                      .y = params.y,
                      .width = size.width,
                      .style = {.src = picture("award_bg"), .scale9Rect = pv::Insets{20, 20, 20, 20}}});
  panel->setSize(size.width, size.height);
  panel->addChild(PVUI::newSprite(
      {.x = size.width / 2, .y = size.height, .src = ResManager::getRes(ResType::RECHARGE, "text_bg_dec")}));
  const std::span items = params.items;
  if (items.size() <= ONE_ROW) {
    addRow(*panel, size.height / 2, size.height - 20, items);
  } else {
    // An odd item goes to the lower row: seven are split into three and four.
    const std::size_t upper = items.size() / 2;
    // With a height of 180 each row gets 80, its middle at 130 or 50. The cells may fill 72 of
    // that, so they shrink to 72 / 84, about 0.86, and the rows stay 8 apart.
    const double row = (size.height - 20) / 2;
    addRow(*panel, size.height / 2 + row / 2, row - 8, items.first(upper));
    addRow(*panel, size.height / 2 - row / 2, row - 8, items.subspan(upper));
  }
  return panel;
}
