/*
 * Drives the player's block in the top bar: name, level, money, clock, battery and red dots, and
 * the toggle for the activities. The constructor binds taps and the punish event to a layout that
 * already exists, then starts a timer for the clock. `updataPlayerInfo` copies the current values
 * from the caches when it is called. The button for punishments is created only when an event
 * first needs it.
 */
#include "app/modules/MainUI/Components/AvatarPlayer.h"

#include "app/common/DeviceUtil.h"
#include "app/common/GlobalUtil.h"
#include "app/common/Lang.h"
#include "app/common/StringUtil.h"
#include "app/gamebase/mvc/OnStage.h"
#include "app/gamebase/pvui/public/RedDot.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Hero/HeroCache.h"
#include "app/modules/MainUI/Components/IconButton.h"
#include "app/modules/MainUI/MainUICache.h"
#include "app/modules/MainUI/MainUIEvents.h"
#include "app/modules/Player/Pack/HeroEquipPropertyNode.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "engine/core/Clock.h"

using namespace pv;
using EventDispatcher::dispatchEvent;

AvatarPlayer::AvatarPlayer(const Layout& topBar)
    : block_(topBar.in("main_up_bg")), activityToggle_(topBar.get("btn_pake_activity")) {
  topBar.onTap("btn_pake_activity", owned([this] { toggleActivities(); }));
  setCollapsed(true);
  block_.get("role_view")->setScale(1.2);
  block_.onTap("head_bg", [] { openDimmedView(UIMap::HERO_INFO); });
  // Fills in the time and battery at once; the timer then repeats it every second.
  updataTime();
  schedule([this] { updataTime(); }, 1);
  addRedDot();
  OnStage::listen(*block_.root(), EventType::PUNISH_ENTER_UPDATE_EVENT,
                  [this](const EventType::PunishEnterUpdateEvent& entry) { showPunishEntry(entry); });
}

std::string AvatarPlayer::redDotKey() { return std::string(moduleName(ModuleType::PLAYER)) + "PlayerHead"; }

// Two dots share one place, each with its own key. The first also takes its starting state from
// the cache, so a warning that was raised before this block existed is not lost.
void AvatarPlayer::addRedDot() {
  const Point place = block_.get("red_dot_place")->getPosition();
  const auto dot = UIPublic::newRedDot({.x = place.x, .y = place.y, .key = redDotKey()});
  dot->setName("head_red_dot");
  dot->show(Cache::mainUICache().isNavbarWarning());
  block_.root()->addChild(dot, 1);
  block_.root()->addChild(
      UIPublic::newRedDot({.x = place.x, .y = place.y, .key = ACHIEVEMENT_PROMPT, .isDot = true}), 1);
}

// Besides this block, it refreshes the hero window and the shared role info, so that they do not
// fall behind the same change.
void AvatarPlayer::updataPlayerInfo() {
  const PlayerCache& player = Cache::playerCache();
  block_.setText("levle_text", player.getLevel());
  block_.setText("name_text", player.getRoleName());
  block_.setText("money_text", GlobalUtil::getCountLen(player.getPlayerCoin()));
  block_.setText("gold_text", GlobalUtil::getCountLen(player.getPlayerYB()));
  block_.setText("xiuwei_text", Cache::heroCache().getTeamFightValue());
  block_.setPicture("role_view", player.getHeadPath());
  refreshView(UIMap::HERO_INFO, HeroInfoUpdate::values);
  PVUI::updataRoleInfo();
}

// Both numbers are padded to two digits: five past nine reads "09:05".
void AvatarPlayer::updataTime() {
  const Clock::Calendar now = Clock::calendar(Clock::now());
  block_.setText("phone_time", formatText("%02d:%02d", now.hour, now.min));
  block_.setPercent("phone_cell", DeviceUtil::GetPower());
}

// The cache stores the opposite of the flag. The block starts collapsed, so the first tap makes
// `isCollapsed_` false, stores true as shown, and sends `collapsed` = false. The flag must be
// flipped before the cache and the event read it.
void AvatarPlayer::toggleActivities() {
  setCollapsed(!isCollapsed_);
  Cache::mainUICache().setActivityViewIsShow(!isCollapsed_);
  dispatchEvent(EventType::SHOWACTIVEBG, {.collapsed = isCollapsed_});
  dispatchEvent(EventType::OPEN_COPY_VIEW);
}

// Sets only the flag and the arrow and tells nobody, which lets the constructor use it for the
// starting state.
void AvatarPlayer::setCollapsed(bool collapsed) {
  isCollapsed_ = collapsed;
  activityToggle_->setScale(collapsed ? -1 : 1);  // mirrored in both axes
}

void AvatarPlayer::showPunishEntry(const EventType::PunishEnterUpdateEvent& entry) {
  // Unset differs from false here: an event without the field changes nothing, while false goes on
  // and hides the button.
  if (!entry.visible) return;
  // Made once and reused, so later events only switch its visibility.
  if (!punishButton_) {
    const auto button = newIconButton("btn_punish", ResManager::getRes(ResType::PUNISH, "punish_enter"),
                                      Lang::ClientTexts("main_punish"));
    button->onClick([](Widget&) { openModule(ModuleType::PUNISH); });
    punishButton_ = button;
    block_.setChild("punish_place", button);
  }
  punishButton_->setVisible(*entry.visible);
}
