/*
 * Builds one tappable activity icon and runs its three changing parts: the active state, the mark
 * for double rewards and the count-down. The active state is shown through prompt events keyed by
 * the icon type, so turning it on adds a prompt and turning it off, at the latest in cleanup,
 * removes it. A tap first settles that state, then announces itself, and at last runs the
 * `onClick` of the data. The data is optional, and without it an icon starts inactive and a tap
 * does no more than send events and end the active state.
 */
#include "app/modules/MainUI/Components/ActivityIcon.h"

#include <map>

#include "app/common/CountDownUtil.h"
#include "app/gamebase/pvui/public/GlobalUtilUI.h"
#include "app/gamebase/queries/EntranceQueries.h"
#include "app/gamedefine/client/ActivityIconType.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Copy/CopyEvents.h"
#include "app/modules/MainUI/MainUICache.h"
#include "app/modules/MainUI/Unlocks.h"
#include "app/modules/PackageDownload/PackageDownloadUtils.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "app/modules/Public/PublicEvents.h"

using namespace pv;
using namespace FunctionIconType;
using EventDispatcher::dispatchEvent;

namespace {

constexpr Size CELL{64, 70};

/// These run at certain hours, and circle until their first tap.
bool isTimed(const std::string& iconType) {
  static constexpr const char* TIMED[] = {ANSWER, GUILD_WAR, BEACH,          CROSS_BATTLE_ONE, HUNTING_GROUND,
                                          TEMPLE, GUILDFIRE, DOUBLE_TRANSIT, STORM_BATTLE};
  return std::ranges::count(TIMED, iconType) > 0;
}

// A type without any activity counts as having its resources; otherwise the package of the first
// activity decides.
bool hasResources(const std::string& iconType) {
  const auto activities = featureQueries<EntranceQueries>().getActivityInfoByType(iconType);
  return activities.empty() || PackageDownloadUtils::checkPass(activities.front().sourcePackage);
}

}  // namespace

// Three types need level 40, four follow the level of their entry in `Unlocks`, and all others are
// never held back here.
bool ActivityIcon::isLevelLimit(const std::string& iconType) {
  if (iconType == "navbar_wing" || iconType == "navbar_wing_new" || iconType == INNER_ACTIVE)
    return Cache::playerCache().getLevel() < 40;
  static const std::map<std::string, const char*> GUIDE_NAMES = {{RECHARGE_CRAZY, "cumCharge"},
                                                                 {BIG_MEAL, "big_meal"},
                                                                 {LEVELUP_FUND, "levelupfund"},
                                                                 {RED_MONEY, "redMoney"}};
  const auto name = GUIDE_NAMES.find(iconType);
  return name != GUIDE_NAMES.end() && !Unlocks::hasLevel(Unlocks::find(name->second));
}

int ActivityIcon::_getActivityPriority() const {
  static const std::map<std::string, int> PRIORITIES = {{SHOP_LIMIT, 0},
                                                        {RECHARE_RETURN, 1},
                                                        {INNER_ACTIVE, 200},
                                                        {"inner_activity2", 300},
                                                        {FIRST_RECHARE_GIFT, 400}};
  auto found = PRIORITIES.find(iconType_);
  // The type itself goes first and the default icon is the fallback: an unlisted type whose
  // default icon is `INNER_ACTIVE` gets 200. What matches neither way gets 100000 and so sorts
  // behind the listed ones.
  if (found == PRIORITIES.end() && data_) found = PRIORITIES.find(data_->defaultIcon);
  return found == PRIORITIES.end() ? 100000 : found->second;
}

void ActivityIcon::setUp() {
  setName(iconType_);
  setContentSize(CELL);
  const ActivityIconData data = data_.value_or(ActivityIconData{});
  // Empty picture names fall back to the icon type. A timed icon tells the face to make no circle
  // effect, because it gets its own below.
  face_ = UIPublic::newFunctionIcon({.icon = data.iconBgName.empty() ? iconType_ : data.iconBgName,
                                     .textIcon = data.textIcon.empty() ? iconType_ : data.textIcon,
                                     .defaultIcon = data.defaultIcon,
                                     .tipKey = MainUICache::getActivityPromptType(iconType_),
                                     .notCreateCircleEffectNode = isTimed(iconType_)});
  if (data.showWarning) showWarning();
  // The middle of a 64 by 64 square at the top of the cell, (32, 38), which leaves 6 units free
  // below it.
  const Point center{CELL.width / 2, CELL.height - CELL.width / 2};
  button_ = PVUI::newControlButton({.x = center.x,
                                    .y = center.y,
                                    .anchorPoint = PVUI::POINT_CENTER,
                                    .curFaceNode = face_,
                                    .onClick = [this] { onTap(); }});
  addChild(button_);
  if (!isTimed(iconType_)) return;
  circle_ = GlobalUtil::playEffect({.father = shared_from_this(),
                                    .x = center.x,
                                    .y = center.y,
                                    .src = {ResManager::getRes(ResType::ACTIVITY_ICON, "ui_tbss")},
                                    .isLoop = true});
  circle_->setName("timed");
}

void ActivityIcon::enterFinished() {
  if (!data_) return;
  // `insert` reports true only for a type that is not yet in the cached set, so entering the stage
  // again does not activate the icon a second time.
  if (data_->oneTimeActive && Cache::mainUICache().getActivityOnceEffectList().insert(iconType_).second)
    setIsActive(true);
  // This comes after the one-time activation, so a `checkActive` that returns false switches it
  // off again.
  if (data_->checkActive)
    checkActive();
  else if (data_->isActive)
    setIsActive(true);
}

// The label goes and the time left becomes 0; entering the stage again does not resume the
// count-down.
void ActivityIcon::exited() { stopClock(); }

/// A prompt goes with its icon.
void ActivityIcon::cleanedUp() { setIsActive(false); }

void ActivityIcon::onTap() {
  if (data_) removeNode(circle_);
  // An icon that was activated once per login stays in the cached set, so a tap ends its active
  // state even without `deleteActivity`.
  if ((data_ && data_->deleteActivity) ||
      Cache::mainUICache().getActivityOnceEffectList().contains(iconType_))
    setIsActive(false);
  dispatchEvent(EventType::ACTIVITY_ICON_TAPPED, {iconType_, data_ ? std::any(*data_) : std::any()});
  if (iconType_ == ActivityIconType::STORM_BATTLE_COPY)
    dispatchEvent(EventType::SHOW_COPY_ENTRANCE,
                  {.copyType = Define::ECopyType::ECopyStromField, .isShow = true});
  // The events above go out for every tap, but the icon's own action needs its resources; without
  // them the download window opens instead.
  if (!data_ || !data_->onClick) return;
  if (!hasResources(iconType_)) return dispatchEvent(EventType::RES_DOWNLOAD_WIN_OPEN);
  data_->onClick();
}

void ActivityIcon::setIsActive(bool value) {
  // Stores the new value and compares the old one with it, so repeated calls with the same value
  // add or remove no prompt twice.
  if (std::exchange(isActive_, value) == value) return;
  const std::string promptType = MainUICache::getActivityPromptType(iconType_);
  if (value)
    dispatchEvent(EventType::PUBLIC_ADD_PROMPT,
                  {.promptType = promptType, .promptKey = iconType_, .isCircle = true});
  else
    dispatchEvent(EventType::PUBLIC_REMOVE_PROMPT, {promptType, iconType_});
}

void ActivityIcon::checkActive() {
  if (data_ && data_->checkActive) setIsActive(data_->checkActive());
}

void ActivityIcon::setIsDouble(bool value) {
  if (value == getIsDouble()) return;
  setLocalZOrder(value ? 1 : 0);  // the mark juts out over the next icon
  if (!value) return removeNode(doubleMark_);
  doubleMark_ = PVUI::newSprite({.x = CELL.width - 15,
                                 .y = 14,
                                 .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                                 .src = ResManager::getRes(ResType::PUBLIC, "doubleIcon")});
  button_->addChild(doubleMark_);
}

void ActivityIcon::startClock(std::int64_t seconds, const std::string& format,
                              const std::optional<TextStyle>& style) {
  startClock(
      seconds, [format](std::int64_t left) { return CountDownUtil::formatTime(left, format); }, style);
}

// Both overloads end up here. While a label exists it is reused, so a `style` passed to a restart
// has no effect until `stopClock` has removed the label.
void ActivityIcon::startClock(std::int64_t seconds, std::function<std::string(std::int64_t)> text,
                              const std::optional<TextStyle>& style) {
  if (!timeLabel_) {
    const TextStyle byDefault{.size = PVUI::FONT_SIZE_SMALLER, .color = PVUI::COLOR_YELLOW, .outline = 1};
    timeLabel_ = PVUI::newLabel({.x = CELL.width / 2,
                                 .y = 8,
                                 .anchorPoint = PVUI::POINT_CENTER_TOP,
                                 .style = style.value_or(byDefault)});
    addChild(timeLabel_, 1);
  }
  const std::int64_t total = seconds * 1000;
  // The timer reports elapsed milliseconds, which are turned into time left: for 90 seconds, 30000
  // elapsed gives 90000 - 30000 = 60000.
  const auto show = [this, total, text = std::move(text)](std::int64_t elapsed) {
    timeRemain_ = total - elapsed;
    timeLabel_->setText(text(timeRemain_));
  };
  const auto finish = [this] {
    // The clock is stopped before the event goes out, so that a listener can start a new
    // count-down on this icon without having it stopped right after.
    stopClock();
    dispatchEvent(EventType::ACTIVITY_ICON_COUNT_DOWN_FINISH, {iconType_, data_});
  };
  // Fills the label and the time left at once, without waiting for the first tick.
  show(0);
  clock_ = countDown({.total = total, .onTick = show, .onEnd = finish});
}

void ActivityIcon::stopClock() {
  removeNode(timeLabel_);
  clock_.stop();
  timeRemain_ = 0;
}

void UpdateFun::onEnter() {
  listen(Cache::serverTimeCache().seconds(), ServerTimeCache::SECOND, &UpdateFun::tick);
}
