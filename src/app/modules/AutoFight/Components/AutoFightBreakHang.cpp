/*
 * Draws the hang-up's rates, the time left of the running speed-up and the price of each option,
 * all from the cache and the tables. Opening and refreshing share `updateView`, which may run any
 * number of times because it sets every option again and replaces the count-down. A purchase only
 * raises an event here; the new rates appear when a refresh follows.
 */
#include "app/modules/AutoFight/Components/AutoFightBreakHang.h"

#include "app/common/CountDownUtil.h"
#include "app/common/GlobalUtil.h"
#include "app/common/Lang.h"
#include "app/common/StringUtil.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/AutoFight/AutoFightCache.h"
#include "app/modules/AutoFight/AutoFightEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "config/Hangup.h"

using Cache::autoFightCache;
using EventDispatcher::dispatchEvent;
using Lang::ClientTexts;

namespace {

constexpr int OPTIONS = 4;

// The formatter is given milliseconds, so 90 seconds go in as 90000. The pattern differs once
// nothing is left.
std::string timeLeftText(std::int64_t seconds) {
  return CountDownUtil::formatTime(seconds * 1000, seconds > 0 ? "h:m:s" : "hh:mm:ss");
}

}  // namespace

AutoFightBreakHang::AutoFightBreakHang() : Screen(ResDefine::HANG_LAYOUT_PATH_EXPEDITELAYER) {}

void AutoFightBreakHang::setUp(const std::any&) {
  ui.onTap("close_btn", [this] { closeView(); });
  ui.onTap("explain_btn", [this] { ui.setVisible("explain_bg", !ui.get("explain_bg")->isVisible()); });
  // A tap on the panel or on the explanation itself closes the explanation; only its button can
  // open it.
  for (const char* name : {"exp_panel", "explain_bg"})
    ui.onTap(name, [this] { ui.setVisible("explain_bg", false); });
  listen(EventType::PLAYER_LEVEL_UPDATED, &AutoFightBreakHang::showLevels);
  showLevels();
  updateView({});
}

void AutoFightBreakHang::showLevels() {
  const int worldLevel = autoFightCache().getWorldLevel();
  // A player ahead of the world counts as 0 behind: world 80 and player 65 give 15, player 90
  // gives 0.
  const int levelsBehind = std::max(0, worldLevel - Cache::playerCache().getLevel());
  ui.setText("expediteExe_MaxNum_text", worldLevel);
  ui.setText("expediteExe_MinNum_text", Define::MAX_ACTOR_LEVEL);
  ui.setText("expediteExe_condition_text", formatText(ClientTexts("hang_level_tips"), levelsBehind));
}

void AutoFightBreakHang::showOption(int option) {
  const std::string suffix = std::to_string(option);
  if (const auto* speedUp = hangupconfig().findSpeedUp(option)) {
    ui.setText("exp_time_" + suffix, formatText(ClientTexts("hang_exp_text"), speedUp->rate));
    ui.setText("term_text_" + suffix, formatText(ClientTexts("hang_trem_level"), speedUp->level));
  }
  const auto cost = AutoFightCache::getItemIconAndCout(option);
  // An icon means that the price is in items. The type must follow the same test as the amount and
  // the picture, so that the order matches what the button shows.
  const auto costType = cost.itemIcon ? Define::EAwardType::qatItem : Define::EAwardType::qatYuanbao;
  ui.setText("goldNum_" + suffix, cost.amount);
  ui.setPicture("gold_img_" + suffix, cost.itemIcon.value_or(ResDefine::COMMON_IMG_ICON_YUANBAO));
  ui.setMeaning("speed_btn_" + suffix, std::pair(cost.itemIcon, cost.amount));
  // The handler keeps the currency found at this drawing. Setting it again on each refresh is what
  // keeps it in step with the bag.
  ui.onTap("speed_btn_" + suffix, [option, costType] {
    dispatchEvent(EventType::AUTO_SPEEDUP, {.id = option, .costType = costType});
  });
}

/// Also comes after a purchase, which may have taken the last of the items that pay for one.
void AutoFightBreakHang::updateView(const std::any&) {
  for (int option = 1; option <= OPTIONS; ++option) showOption(option);
  // Before the first push the rates are drawn from a default message.
  const auto info = autoFightCache().getHangUpInfo().value_or(AutoFightCache::HangUpInfo{});
  // Widened to 64 bits before the product is formed. With 100 experience and rate 3 the text reads
  // 300(100x3).
  const std::int64_t experience = info.expValue;
  ui.setText("exp_text", formatText("%d(%dx%d)", experience * info.rate, experience, info.rate));
  ui.setText("money_text", GlobalUtil::getCountLen(info.moneyValue));
  ui.setText("sp_text", info.lilianValue);
  ui.setText("expediteExe_moudleTextNum", info.rate);

  const auto& clock = Cache::serverTimeCache();
  // An end time of 0 means no running speed-up and must not be converted to a clock time.
  const std::int64_t seconds =
      info.endtime > 0 ? clock.getIntervalTime(clock.secondTimeToTime(info.endtime)) : 0;
  const auto show = [this](std::int64_t left) { ui.setText("expediteExe_TimeTextNum", timeLeftText(left)); };
  show(seconds);
  // Stopped even when no new one follows, or the old count-down would go on overwriting the 0 just
  // shown.
  countDown_.stop();
  if (seconds > 0) countDown_ = countDown(seconds, show, [show] { show(0); });
}
