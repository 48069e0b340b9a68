/*
 * Shows one building, given by the kind that the screen opens with, in one of two states: an offer
 * to upgrade it, or work under way with a countdown and the price of speeding it up. updateView()
 * picks the state anew from the villa cache and starts the countdown, whose ticks renew time, bar
 * and price. The lobby keeps its level and end time apart from the other buildings and has an
 * upgrade event of its own.
 */
#include "app/modules/Villa/Components/villaBuildUpLevelLayer.h"

#include "app/common/CountDownUtil.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Villa/Components/UpgradePrice.h"
#include "app/modules/Villa/VillaCache.h"
#include "app/modules/Villa/VillaEvents.h"
#include "app/modules/Villa/VillaWork.h"

using namespace EventType;
using Cache::villaCache;
using Define::EVILLAHOUSETYPE;
using EventDispatcher::dispatchEvent;

namespace {

constexpr int LOBBY = number(EVILLAHOUSETYPE::lobby);

std::string levelText(int level) { return "LV." + std::to_string(level); }

std::string roomsText(const BuildingRow& row, int level) {
  // Beyond the last entry of enterCount a dash replaces the number: with 5 entries, level 5 still
  // looks one up and level 6 gets the dash. The preview of the next level comes here once a
  // building is at the end of the table.
  return level > std::ssize(row.enterCount) ? row.enterDesc + "—"
                                            : row.enterDesc + std::to_string(row.enterCountAt(level));
}

}  // namespace

villaBuildUpLevelLayer::villaBuildUpLevelLayer() : Screen(ResDefine::VILLA_BUILDUPLAYER_LAYOUT) {}

void villaBuildUpLevelLayer::setUp(const std::any& values) {
  curIndex_ = valuesOf<int>(values);
  ui.onTap("btn_close", [this] { closeView(); });
  ui.onTap("btn_up", [this] { upgrade(); });
  ui.onTap("btn_speed", [this] { speedUp(); });
  updateView({});
}

void villaBuildUpLevelLayer::updateView(const std::any&) {
  const BuildingRow* row = villaconfig::findBuilding(curIndex_);
  // The former countdown has to end before the early return below, or its ticks could go on
  // writing to a screen that shows neither state.
  countDown_.stop();
  ui.setVisible("offer", false);
  ui.setVisible("work", false);
  if (!row) return;
  const VillaBuilding* building = villaCache().findBuilding(curIndex_);
  const auto& lobby = villaCache().getVillaLobbyData();
  const int level = curIndex_ == LOBBY ? lobby.level : villaCache().getVillLevelByBuildId(curIndex_);
  // A building that the cache doesn't hold gets 0 as its end time.
  const std::int64_t upTime = curIndex_ == LOBBY ? lobby.upTime : building ? building->upTime : 0;

  ui.setText("title", row->name);
  ui.setPicture("building", ResDefine::getModelPath(row->modelId));
  ui.setText("level", levelText(level));
  const bool hasRooms = curIndex_ == number(EVILLAHOUSETYPE::inn);  // more at each level
  ui.setVisible("by_level", hasRooms);
  ui.setText("at_any_level", hasRooms ? "" : row->enterDesc);
  ui.setText("capacity", roomsText(*row, level));
  ui.setText("capacity_next", roomsText(*row, level + 1));
  // showWork() empties the time and the bar, so it has to run before the countdown that fills
  // them.
  VillaWork::isRunning(upTime) ? showWork(level, upTime) : showOffer(*row, level);
  const auto tick = [this](std::int64_t left, double percent) {
    ui.setText("time_text", VillaWork::timeText(left));
    ui.setPercent("LoadingBar", percent);
    showPrice(left);
  };
  countDown_ = VillaWork::countDown(*this, upTime, tick, [this] { ui.setPercent("LoadingBar", 0); });
}

void villaBuildUpLevelLayer::showOffer(const BuildingRow& row, int level) {
  ui.setVisible("offer", true);
  showUpgradePrice(ui, row);
  // The long long factor makes the product 64 bits wide: 30 days are 2592000 seconds, and the
  // 2592000000 that result are more than a 32-bit int holds.
  ui.setText("duration", CountDownUtil::formatTime(1000LL * row.secondsAt(level), "h:m:s"));
  ui.setText("condition", row.openLimit == 0 ? "无" : "大厅等级 " + std::to_string(row.openLimit) + "级");
}

void villaBuildUpLevelLayer::showWork(int level, std::int64_t upTime) {
  ui.setVisible("work", true);
  ui.setText("level_now", levelText(level));
  ui.setText("level_next", levelText(level + 1));
  ui.setText("time_text", "");
  ui.setPercent("LoadingBar", 0);
  // Sets the price without waiting for the first tick, so that speedUp() has the one for this work
  // from the start.
  showPrice(VillaWork::secondsLeft(upTime));
}

void villaBuildUpLevelLayer::showPrice(std::int64_t secondsLeft) {
  // The price is kept as well as shown, because speedUp() measures the player's yuanbao against
  // this very number.
  yuanbaoNum_ = VillaWork::speedUpPrice(curIndex_, secondsLeft);
  ui.setText("speed_price", yuanbaoNum_);
}

void villaBuildUpLevelLayer::upgrade() const {
  if (curIndex_ == LOBBY) return dispatchEvent(VILLA_REQUPLOBBY, {.buildId = LOBBY});
  dispatchEvent(VILLA_REDBUILDLEVEL_UP,
                {.buildType = curIndex_, .slotId = villaCache().getSlotByBuildId(curIndex_).value_or(0)});
}

void villaBuildUpLevelLayer::speedUp() const {
  if (Cache::playerCache().getPlayerYB() < yuanbaoNum_) return MsgManager::showRollTipsMsg("玩家元宝不足");
  // The lobby goes out as slot 0, without a lookup.
  dispatchEvent(VILLA_UPLEVEL,
                {.slot = curIndex_ == LOBBY ? 0 : villaCache().getSlotByBuildId(curIndex_).value_or(0)});
}
