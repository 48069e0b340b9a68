/*
 * Shows the kinds of worship, how many worships are left and the player's renown, and sends a
 * worship once it is confirmed. setUp() asks the server for today's count and draws the window
 * from what is cached until the answer comes. A confirmed worship leaves its renown in _lastAdd;
 * the next updateView() uses it up and adds it to the cached renown if the count has risen. When
 * the player's own renown changes, onNature() replaces that preview with the cached value.
 */
#include "app/modules/FeteSky/Components/FeteSkyView.h"

#include "app/common/Lang.h"
#include "app/gamebase/pvui/basic/Waiting.h"
#include "app/gamedefine/client/NameList.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/MsgManager.h"
#include "app/modules/FeteSky/FeteSkyCache.h"
#include "app/modules/FeteSky/FeteSkyController.h"
#include "app/modules/Player/PlayerCache.h"

namespace {

constexpr int KINDS = 3;
constexpr std::int64_t FULL_RENOWN = 50000;

int worshipsLeft() {
  // This may fall below 0 if the count exceeds the configured limit, so callers compare with <= 0
  // or clamp it.
  return FeteSkyCache::getFeteConf().worshipCount - Cache::feteSkyCache().getFeteInfo().count;
}

}  // namespace

FeteSkyView::FeteSkyView() : Screen(ResDefine::FETE_SKY_LAYOUT_PATH) {}

void FeteSkyView::setUp(const std::any&) {
  _lastAdd = 0;
  shownCount_ = 0;
  FeteSkyController::get().getFeteSkyInFo();
  ui.onTap("close", [this] { closeView(); });
  ui.setPercent("bar_renown", 0);
  leftText_ =
      PVUI::newRichText({.anchorPoint = PVUI::POINT_RIGHT_CENTER,
                         .text = formatText("0/%s", FeteSkyCache::getFeteConf().worshipCount),
                         .style = {.font = ResDefine::MINI_CHUHEI_TTF, .size = 25, .color = {0, 207, 5}}});
  ui.setChild("left", leftText_);
  fillKinds();
  listen(EventType::ACTOR_NATURE, &FeteSkyView::onNature);
}

void FeteSkyView::updateView(const std::any&) {
  const int count = Cache::feteSkyCache().getFeteInfo().count;
  // Taken and cleared at each update, so one worship is added once at most. If the count goes from
  // 2 to 3 with 100 pending and 49000 cached, 49100 is shown; if it falls from 3 to 0, the 100 is
  // dropped.
  const std::int64_t added = std::exchange(_lastAdd, 0);
  // A new day also brings news, perhaps after a refusal.
  const bool isCounted = std::exchange(shownCount_, count) < count;
  showRenown(Cache::playerCache().getRenown() + (isCounted ? added : 0));
  const int left = std::max(worshipsLeft(), 0);
  leftText_->setText(formatText("<font style={color='%s'}>%s</font>/%s", left > 0 ? "#00cf05" : "#FF0000",
                                left, FeteSkyCache::getFeteConf().worshipCount));
  fillKinds();
}

// The answer to the first question may come after a worship, and would take its renown.
void FeteSkyView::onNature(const EventType::ActorNature& change) {
  if (change.propId == Define::PropertyIndex::P_RENOWN) showRenown(Cache::playerCache().getRenown());
}

void FeteSkyView::showRenown(std::int64_t renown) {
  ui.setPercent("bar_renown", 100.0 * static_cast<double>(renown) / FULL_RENOWN);
  ui.setText("txt_renown", formatText("%s/%s", renown, FULL_RENOWN));
}

void FeteSkyView::fillKinds() {
  const auto& kinds = FeteSkyCache::getFeteConf().worshipType;
  // Kinds count from 1 in the layout and in the request, but from 0 in the configuration: "fete1"
  // shows kinds[0]. With fewer than three configured, the other entries are left alone.
  for (int type = 1; type <= std::min(KINDS, static_cast<int>(kinds.size())); ++type)
    fillKind(ui.in("fete" + std::to_string(type)), kinds[static_cast<std::size_t>(type - 1)], type);
}

void FeteSkyView::fillKind(const Layout& entry, const WorshipRules::Kind& kind, int type) {
  // The first cost and the first reward stand for the kind, so both lists must hold at least one
  // element.
  const Cost& cost = kind.consumes.front();
  entry.setText("txt_name", kind.name);
  entry.setPicture("img_cost", ResDefine::getCoinPath(cost.type));
  entry.setText("txt_cost", cost.count);
  entry.setText("txt_renown", Lang::ClientTexts("fete_sky_renow", kind.rewards.front().count));
  entry.root()->setDiscolored(worshipsLeft() <= 0);
  // The handler keeps its own copy of the kind, independent of the configuration's list.
  entry.onTap([this, kind, type] { ask(kind, type); });
}

void FeteSkyView::ask(const WorshipRules::Kind& kind, int type) {
  // A discoloured entry keeps its tap handler, so the limit is checked here again, with the count
  // of this moment.
  if (worshipsLeft() <= 0) return MsgManager::showRollTipsMsg(Lang::ClientTexts("fete_sky_count_not_enough"));
  const Cost& cost = kind.consumes.front();
  const std::string price = std::to_string(cost.count) + Define::AWARD_TYPE_NAME[cost.type];
  PVUI::tipsWindowShow({.text = Lang::ClientTexts("fete_sky_confirm", price, kind.name),
                        .btnNum = 2,
                        .callfunc = owned([this, type, renown = kind.rewards.front().count] {
                          // Set on confirmation and before the request goes out, so that the
                          // update caused by the answer finds it.
                          _lastAdd = renown;
                          FeteSkyController::get().reqWorship(type);
                        })});
}
