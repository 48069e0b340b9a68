/*
 * Puts together result titles and a medal from layered pictures. The titles hang on an empty node,
 * by default 80 above the middle of the screen, while the medal gets a widget of its background's
 * size. `stacked` serves both the failure title and the medal.
 */
#include "app/gamebase/pvui/public/CopyWidget.h"

#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"

using namespace pv;

namespace UIPublic {
namespace {

Node::Ptr newTitle(std::optional<double> x, std::optional<double> y) {
  const Size screen = winSize();
  // Each coordinate has its own default, so a caller may give just one of them.
  return PVUI::newNode({.x = x.value_or(screen.width / 2), .y = y.value_or(screen.height / 2 + 80)});
}

/// One picture in the middle of another.
Node::Ptr stacked(const std::string& below, const std::string& above) {
  auto ground = PVUI::newSprite({.src = below});
  const Size size = ground->getContentSize();
  ground->addChild(PVUI::newSprite({.x = size.width / 2, .y = size.height / 2, .src = above}));
  return ground;
}

}  // namespace

Node::Ptr createWinTitle(const WinTitleParams& params) {
  const auto picture = [](const char* name) {
    return ResManager::getResSub(ResType::COPY, "copySweep", name);
  };
  auto title = newTitle(params.x, params.y);
  // Both wings use one picture. This one is flipped, and its position and anchor mirror those of
  // the other: -40 for 40, and 0.96 for 1 - 0.04.
  const auto left =
      PVUI::newSprite({.x = -40, .y = -30, .anchorPoint = Point{0.96, 0.22}, .src = picture("win_wing")});
  left->setFlippedX(true);
  title->addChild(left);
  title->addChild(
      PVUI::newSprite({.x = 40, .y = -30, .anchorPoint = Point{0.04, 0.22}, .src = picture("win_wing")}));
  // Added last, so that it lies over the inner ends of the wings.
  title->addChild(PVUI::newSprite({.src = picture("shield_pic")}));
  return title;
}

Node::Ptr createFailTitle(const FailTitleParams& params) {
  auto title = newTitle(params.x, params.y);
  title->addChild(stacked(params.bkSrc.value_or(ResManager::getRes(ResType::COPY, "failure_title_bkex")),
                          params.titleSrc.value_or(ResManager::getRes(ResType::COPY, "failure_title_ex"))));
  return title;
}

std::shared_ptr<PVUI::Widget> newHolisomMedal(const HolisomMedalParams& params) {
  constexpr int sets = 5;
  // The index counts from 1. Values below 1 are raised to 1, which also avoids a division by zero.
  const int before = std::max(params.tollgateIndex, 1) - 1, levels = std::max(params.maxLevel, 1);
  const int earned = before / levels;
  // With index 58 and 10 levels, 57 come before, so 5 sets are earned: background 6, and level
  // icon 8 of set 1. The level icons start again after five sets, while the background number
  // keeps rising.
  const auto medal = stacked(ResManager::getHolisonBkIcon(earned + 1),
                             ResManager::getHolisonLevelIcon(earned % sets + 1, before % levels + 1));
  // The offsets move the picture inside the widget and leave the widget's own place and size
  // alone.
  medal->setPosition(params.offsetX, params.offsetY);
  const auto [width, height] = medal->getContentSize();
  auto widget = PVUI::newWidget({params.x, params.y, width, height, params.anchorPoint});
  widget->addChild(medal);
  return widget;
}

}  // namespace UIPublic
