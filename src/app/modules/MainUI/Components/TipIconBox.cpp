/*
 * Keeps a row of notice icons and decides for each request whether it is shown, queued, merged
 * with an earlier one or held back by the player's level. Everything enters through offer, which
 * hands a request to show while there is room and otherwise appends it to the waiting queue.
 * Removing a shown icon closes the gap and admits the first in the queue. An icon's index in the
 * shown list is also its place on screen, so the two must change together.
 */
#include "app/modules/MainUI/Components/TipIconBox.h"

#include "app/common/Lang.h"
#include "app/gamebase/pvui/basic/ControlButton.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/ResType.h"
#include "app/gamedefine/client/TipIconType.h"
#include "app/managers/ResManager.h"
#include "app/modules/MainUI/TipIconEvents.h"
#include "app/modules/MainUI/Unlocks.h"
#include "engine/scene/Action.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Touch.h"

using namespace pv;

namespace {

constexpr std::size_t MAX_VISIBLE_NUM = 6;
constexpr double ICON_SIZE = 57, GAP = 10, SLIDE_IN_DISTANCE = 200;

/// Somebody waits for an answer to these. Without a word they pass for a part of the landscape.
std::string captionOf(const std::string& iconType) {
  if (iconType == TipIconType::FLOWER) return Lang::ClientTexts("tip_icon_flower");
  return iconType == TipIconType::MEDITATE ? Lang::ClientTexts("tip_icon_meditate") : "";
}

bool isLevelLimited(const std::string& iconType) {
  return iconType == TipIconType::RED_MONEY && !Unlocks::hasLevel(Unlocks::find("redMoney"));
}

void onTap(const std::string& realType, const std::any& data) {
  // The pointer form of any_cast gives null instead of throwing, so other payloads skip this block
  // and merely travel with the event below.
  if (const auto* options = std::any_cast<TipIconData>(&data)) {
    if (options->onClick) options->onClick();
    if (options->autoRemove) EventDispatcher::dispatchEvent(EventType::TIP_ICON_HIDE, {realType});
  }
  EventDispatcher::dispatchEvent(EventType::TIP_ICON_TAPPED, {realType, data});
}

}  // namespace

std::string TipIconBox::Request::realType() const {
  const auto* options = std::any_cast<TipIconData>(&data);
  // Type "x" with index 3 becomes "x#3", so several icons of one type can stand side by side.
  return options && options->index ? iconType + "#" + std::to_string(*options->index) : iconType;
}

void TipIconBox::setUp() {
  setName("tipIconBox");
  setPositionX(winSize().width / 2 - 190);
  setContentSize({0, ICON_SIZE});
}

Node::Ptr TipIconBox::offer(const Request& request) {
  const std::string realType = request.realType();
  if (isLevelLimited(request.iconType)) {
    // An icon that is already shown or queued goes too. Only the latest request is kept per real
    // type, for roleLevelUpdate to offer again.
    removeIcon(realType);
    levelLimited_.insert_or_assign(realType, request);
    return nullptr;
  }
  // A repeated request must not queue, or the icon would return after its removal.
  if (const auto icon = find(realType); icon != shown_.end()) {
    if (request.isBlink) blink(*icon);
    return nullptr;
  }
  if (const auto queued = std::ranges::find(waiting_, realType, &Request::realType);
      queued != waiting_.end()) {
    // A queued request can gain the blinking but not lose it here; its earlier data stays.
    queued->isBlink |= request.isBlink;
    return nullptr;
  }
  if (shown_.size() < MAX_VISIBLE_NUM) return show(request);
  waiting_.push_back(request);
  return nullptr;
}

Node::Ptr TipIconBox::show(const Request& request) {
  const std::string realType = request.realType();
  // The index is cut off, as all icons of a type share one picture. Without "#" find gives npos,
  // and substr then keeps the whole name.
  const std::string picture = ResManager::getRes(ResType::MAIN_UI, realType.substr(0, realType.find('#')));
  const auto button =
      PVUI::newControlButton({.curFaceNode = PVUI::newSprite({.src = picture}),
                              .onClick = [realType, data = request.data] { onTap(realType, data); }});
  button->setName(realType);
  button->setCascadeOpacityEnabled(true);
  if (const std::string caption = captionOf(request.iconType); !caption.empty())
    button->addChild(PVUI::newLabel({.x = ICON_SIZE / 2,
                                     .y = 2,
                                     .anchorPoint = PVUI::POINT_CENTER,
                                     .text = caption,
                                     .style = {.size = 20, .outline = 2}}));
  addChild(button);

  const std::size_t place = shown_.size();
  // The icon must be in the list before slideToPlace, which looks it up by its place.
  shown_.push_back({realType, button});
  // It starts 200 beyond its place, on the side towards which the row grows. With direction -1,
  // place 2 begins at -(2 * 67 + 200) = -334 and slides to -134.
  button->setPosition((static_cast<double>(place) * (ICON_SIZE + GAP) + SLIDE_IN_DISTANCE) * direction_,
                      ICON_SIZE / 2);
  slideToPlace(place, 1);
  if (request.isBlink) blink(shown_.back());
  return button;
}

void TipIconBox::slideToPlace(std::size_t place, double seconds) {
  const Point target{static_cast<double>(place) * (ICON_SIZE + GAP) * direction_, ICON_SIZE / 2};
  TouchDispatch::noteChange(*shown_[place].node);
  shown_[place].node->runAction(Act::ease(Act::moveTo(seconds, target), Ease::expoOut), MOVE_ACTION_TAG);
}

void TipIconBox::startBlinkIcon(const std::string& iconType, const std::any& data) {
  offer({.iconType = iconType, .data = data, .isBlink = true});
}

void TipIconBox::blink(Icon& icon) {
  // A second endless fade must not start on an icon that already blinks.
  if (std::exchange(icon.isBlinking, true)) return;
  icon.node->runAction(Act::repeatForever(Act::sequence({Act::fadeIn(0.5), Act::fadeOut(0.5)})),
                       FADE_ACTION_TAG);
}

void TipIconBox::stopBlinkIcon(const std::string& realType) {
  const auto icon = find(realType);
  if (icon == shown_.end()) return;
  icon->isBlinking = false;
  icon->node->stopActionByTag(FADE_ACTION_TAG);
  // The fade may have been stopped halfway, so full opacity is restored by hand.
  icon->node->setOpacity(255);
}

void TipIconBox::removeIcon(const std::string& realType) {
  const auto icon = find(realType);
  if (icon == shown_.end()) {
    std::erase_if(waiting_, [&](const Request& request) { return request.realType() == realType; });
    return;
  }
  icon->node->removeFromParent();
  // erase returns the icon that followed, whose index is now the freed place. With six icons,
  // removing place 2 moves the former 3, 4 and 5 to 2, 3 and 4, and a waiting icon takes place 5.
  const auto next = shown_.erase(icon);
  for (auto place = static_cast<std::size_t>(next - shown_.begin()); place < shown_.size(); ++place)
    slideToPlace(place, 0.5);
  if (waiting_.empty()) return;
  // show reads the request by reference, so it leaves the queue only afterwards.
  show(waiting_.front());
  waiting_.pop_front();
}

void TipIconBox::roleLevelUpdate() {
  const auto requests = levelLimited_;  // a copy, since an offer may write to it
  for (const auto& [realType, request] : requests) offer(request);
}

std::vector<TipIconBox::Icon>::iterator TipIconBox::find(const std::string& realType) {
  return std::ranges::find(shown_, realType, &Icon::realType);
}
