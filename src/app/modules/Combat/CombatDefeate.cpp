/*
 * Runs the window shown after a defeat, with its own music, a countdown and three buttons for
 * revival. The choices end in revive, which notes in hasAsked_ that a request has gone out and
 * dispatches it. A button leaves the window open for the server's answer to close, while the end
 * of the countdown closes it directly. On destruction, hasAsked_ decides whether a free revival
 * still has to be requested.
 */
#include "app/modules/Combat/CombatDefeate.h"

#include "app/common/Lang.h"
#include "app/common/StringUtil.h"
#include "app/gamebase/pvui/basic/Waiting.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/SoundManager.h"
#include "app/modules/Combat/CombatController.h"
#include "app/modules/Combat/CombatEvents.h"
#include "app/modules/Method/MethodCache.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"

using EventDispatcher::dispatchEvent;
using Lang::ClientTexts;

namespace {

constexpr int DEFEAT_MUSIC = 104002;
constexpr int FREE_REVIVAL_DELAY = 30;  // seconds
constexpr std::size_t SHOWN_FORMATIONS = 3;
// Shared by SHOWN_FORMATIONS columns, 330 / 3 gives each entry a width of 110.
constexpr pv::Size LIST_SIZE{330, 165};

}  // namespace

CombatDefeate::CombatDefeate() : Screen(ResDefine::COMBAT_DEFEATE_PATH) {}

void CombatDefeate::revive(ReviveKind kind) {
  // Set before the event goes out, so that a window closed in response does not ask a second time.
  hasAsked_ = true;
  dispatchEvent(EventType::REQUESE_LIVE, {kind});
}

void CombatDefeate::reviveFree() { revive(ReviveKind::free); }

void CombatDefeate::reviveForCoins() {
  // The exact price is enough. With fewer coins the request silently becomes a free one.
  revive(Cache::playerCache().getPlayerCoin() >= Define::REVIVAL_COINS ? ReviveKind::coins
                                                                       : ReviveKind::free);
}

void CombatDefeate::setUp(const std::any&) {
  SoundManager::playMusic(DEFEAT_MUSIC);
  ui.onTap("freeLiveBtn", [this] { reviveFree(); });
  ui.onTap("coinLiveBtn", [this] { reviveForCoins(); });
  ui.onTap("goldLiveBtn", [this] { askForIngots(); });
  showFormations();
  const auto showLeft = [this](std::int64_t left) {
    ui.setText("countDown", formatText("%d秒后自动免费复活", left));
  };
  const auto giveUp = [this] {
    // Asking before closing sets hasAsked_, so _onRealViewDestroy sends nothing more.
    reviveFree();
    closeView();
  };
  // Fills in the text at once, without waiting for the countdown to report.
  showLeft(FREE_REVIVAL_DELAY);
  countDown(FREE_REVIVAL_DELAY, showLeft, giveUp);
}

void CombatDefeate::_onRealViewDestroy() {
  // Reached without a request when, for example, a tap on a formation closes the window.
  if (!hasAsked_) reviveFree();
  CombatController::playMapMusic();
}

void CombatDefeate::askForIngots() {
  // The right button runs callfunc and the left one cancelfunc, as the texts show. Declining does
  // not lead back to the choice but revives for free.
  PVUI::tipsWindowShow({.text = ClientTexts("common_choose") + std::to_string(Define::REVIVAL_INGOTS) +
                                ClientTexts("combat_defeat_tip"),
                        .btnNum = 2,
                        .callfunc = owned([this] { payIngots(); }),
                        .cancelfunc = owned([this] { reviveFree(); }),
                        .leftText = ClientTexts("common_noTip"),
                        .rightText = ClientTexts("common_yesTip")});
}

void CombatDefeate::payIngots() {
  if (Cache::playerCache().getPlayerYB() > Define::REVIVAL_INGOTS) return revive(ReviveKind::ingots);
  // Either answer revives, because reviveForCoins falls back to the free kind when the coins do
  // not suffice.
  PVUI::tipsWindowShow({.text = ClientTexts("combat_notEnough"),
                        .btnNum = 2,
                        .callfunc = owned([this] { reviveFree(); }),
                        .cancelfunc = owned([this] { reviveForCoins(); }),
                        .leftText = ClientTexts("combat_coinLive"),
                        .rightText = ClientTexts("combat_freeLive")});
}

void CombatDefeate::showFormations() {
  // A copy, so the filtering, sorting and cutting below leave the cache's list untouched.
  auto formations = Cache::methodCache().getZfList();
  // A row with id 0 stands for a formation that the table does not have, which would offer neither
  // name nor slots.
  std::erase_if(formations, [](const auto& learned) { return battlearrayReader::get(learned.id).id == 0; });
  // Highest id first, and before the cut: of 2, 7, 4 and 9 the list keeps 9, 7 and 4.
  std::ranges::sort(formations, std::greater{}, &Protos::CommZFData::id);
  // The minimum keeps resize from padding a shorter list with blank entries.
  formations.resize(std::min(formations.size(), SHOWN_FORMATIONS));

  const RowOptions row{.layout = ResDefine::COMBAT_ITEM_PATH,
                       .height = LIST_SIZE.height,
                       .columns = SHOWN_FORMATIONS,
                       .width = LIST_SIZE.width / SHOWN_FORMATIONS};
  ui.setRows("ScrollView_1", formations, row, [this](const Layout& entry, const auto& learned) {
    const Formation& formation = battlearrayReader::get(learned.id);
    entry.setText("lv_text", formation.name);
    // Dots are only ever switched on here: slots 2 and 5 show "dot2" and "dot5".
    for (const int slot : formation.posList) entry.setVisible("dot" + std::to_string(slot), true);
    entry.onTap([this] {
      closeView();
      openDimmedView(UIMap::METHODLAYER);
    });
  });
  // Judged after the filter, so formations without a table row count as none.
  ui.setVisible("noFormation", formations.empty());
}
