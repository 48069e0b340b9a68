/*
 * Builds a panel with a frame, the item with its effects, a caption and a button that hands the
 * parameters back to the caller. `build` puts the parts together; the caption is the item's name
 * or a power value. Two ways lead out, the button and a tap outside, and both end in
 * `removeFromParent`.
 */
#include "app/modules/MainUI/Components/GetTip.h"

#include "app/common/langReader.h"
#include "app/gamebase/item/ItemCell.h"
#include "app/gamebase/pvui/basic/TouchLayer.h"
#include "app/gamebase/pvui/public/PictureButton.h"
#include "app/gamebase/pvui/public/PowerInfo.h"
#include "app/gamebase/queries/SlotQueries.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "engine/scene/Touch.h"

using namespace pv;
using ResManager::getRes;

static constexpr Size SIZE{195, 238};
static constexpr double MIDDLE = SIZE.width / 2;

void GetTip::build() {
  setName("getTip");
  setContentSize(SIZE);
  setAnchorPoint(PVUI::POINT_CENTER_BOTTOM);
  addChild(
      PVUI::newScale9Sprite({.width = SIZE.width,
                             .height = SIZE.height,
                             .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                             .style = {.src = getRes(ResType::GUIDE, "tips_frame"),
                                       .scale9Rect = {.left = 23, .right = 23, .top = 20, .bottom = 10}}}));
  addChild(PVUI::newTouchLayer({.width = SIZE.width, .height = SIZE.height}));
  closeOnOutsideTap();
  addItem();

  const Ptr caption = newCaption();
  caption->setPosition(MIDDLE, 85);
  addChild(caption);
  // The callback comes first, because it is given `params_`, which belongs to this panel and may
  // go with it on removal.
  const auto accept = [this] {
    if (params_.onClick) params_.onClick(params_);
    removeFromParent();
  };
  addChild(
      UIPublic::newActivityButton({.x = MIDDLE,
                                   .y = 36,
                                   .width = 140,
                                   .height = 40,
                                   .src = getRes(ResType::GUIDE, "yellow_button"),
                                   .font = ResManager::getResSub(ResType::FONT, FontType::FNT, "button_desc"),
                                   .text = langReader::getString(106623),  // put on
                                   .onClick = accept}));
}

void GetTip::closeOnOutsideTap() {
  const auto listener = std::make_shared<TouchListener>();
  // The tap that closes the panel still reaches whatever lies under it.
  listener->swallow = false;
  // Only a touch that begins outside is claimed, so `ended` doesn't run for one that began on the
  // panel, even if the finger leaves it.
  listener->began = [this](Touch& touch) { return !hitTest(touch.point); };
  listener->ended = [this](Touch&) { removeFromParent(); };
  setTouchListener(listener);
}

void GetTip::addItem() {
  static constexpr double y = SIZE.height - 88;
  const auto cell = newItemCell({.x = MIDDLE, .y = y, .item = params_.itemData});
  cell->setTouchEnabled(false);
  addChild(cell, 1);

  // By default the flash gives way to the circle: its frame callback removes it and puts the
  // circle in the same place.
  const auto showCircle = [this](SPXSprite& flash, const std::string&, int) {
    flash.removeFromParent();
    const auto circle =
        PVUI::newSpxSprite({.x = MIDDLE, .y = y, .src = getRes(ResType::GUIDE, "circle_effect")});
    circle->setName("circle");
    circle->setPlayRate(0.55);
    addChild(circle, 1);
  };
  auto callbacks = params_.enterFrameInfo;
  // Callbacks from the parameters replace this default, so with them no circle appears unless they
  // add one.
  if (callbacks.empty()) callbacks.push_back({.callback = showCircle});
  const std::string flash = params_.sprSrc.empty() ? getRes(ResType::GUIDE, "square_effect") : params_.sprSrc;
  addChild(PVUI::newSpxSprite({.x = MIDDLE, .y = y, .src = flash, .onEnterFrame = callbacks}), 1);
}

Node::Ptr GetTip::newCaption() const {
  const ItemData& item = params_.itemData;
  if (params_.isItemName)
    return PVUI::newLabel({.anchorPoint = PVUI::POINT_CENTER,
                           .text = item.getName(),
                           .style = {.size = 20, .color = item.getNameColor(), .outline = 1}});
  // A given power counts even if it is 0; only an absent one is looked up for the item.
  const std::int64_t power =
      params_.power ? *params_.power : featureQueries<SlotQueries>().getEquipPower(item);
  const auto gain =
      UIPublic::newPowerInfo({.text = power, .colon = false, .isPlus = true, .ignoreAutoUpdate = true});
  // Shrinks a wide number to 171, the panel's width less 24, and never enlarges a narrow one: at a
  // width of 342 the scale is 171 / 342 = 0.5.
  gain->setScale(std::min(1.0, (SIZE.width - 24) / gain->getContentSize().width));
  return gain;
}
