/*
 * Joins the board, the knight column and the formation strip into one window and keeps their
 * displays in step. The selected formation and the line-up type, which is held in the method
 * cache, decide what layBoard puts on the board. Moves then change the board alone until
 * saveBtnClick sends them. A copy of the occupants taken at each layout and save tells whether a
 * later report may lay the board out again, while a separate flag decides if leaving needs a
 * question.
 */
#include "app/modules/Method/MethodItem/MethodOnceLayer.h"

#include "app/common/GlobalUtil.h"
#include "app/common/Lang.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Hero/HeroCache.h"
#include "app/modules/Hero/HeroEvents.h"
#include "app/modules/Method/MethodCache.h"
#include "app/modules/Method/MethodEvents.h"
#include "app/modules/Method/MethodItem/MethodExe.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "engine/widgets/Button.h"

using namespace EventType;
using Cache::methodCache;
using Cache::playerCache;
using EventDispatcher::dispatchEvent;

namespace {

/// Null while the server has not told it. Whoever saved the board then would overwrite companions unseen.
const MethodCache::LineUp* shownLineUp() { return methodCache().getLineUp(methodCache().getIndex()); }

bool holdsManual(int formationId) {
  return Cache::packCache().rolePackCache.getItemAllCount(
             battlearrayReader::getLearnMaterialById(formationId)) > 0;
}

/// The level whose bonuses are shown.
int presentLevel(int formationId) {
  // Level 1 stands in for a formation that is not learned, so its bonuses can be previewed.
  const Protos::CommZFData* learned = methodCache().getOnlyMethod(formationId);
  return learned && formationId != Formation::NONE ? learned->level : 1;
}

/// Null for a type without a name.
const char* textKeyOf(Formation::Type type) {
  switch (type) {
    case Formation::Type::none:
      return "method_text_notType";
    case Formation::Type::attack:
      return "method_text_attType";
    case Formation::Type::defence:
      return "method_text_defType";
  }
  return nullptr;
}

}  // namespace

MethodOnceLayer::MethodOnceLayer() : Screen(ResDefine::METHOD_LAYOUT_PATH_ONELAYER) {}

void MethodOnceLayer::setUp(const std::any&) {
  ui.onTap("Panel_1", [this] { ui.setVisible("tipBg", false); });
  ui.onTap("close_btn", [this] { askToLeave(Exit::close); });
  ui.onTap("qiehuan_btn", [this] { askToLeave(Exit::knights); });
  ui.onTap("xidei_btn", [this] { openLearnDialog(); });
  ui.onTap("addlv_btn", [this] {
    openDimmedView(UIMap::METHOD_EXE, MethodExe::Opening{tag_, board_->everybody()});
  });
  setUpMiddle();
  strip_.emplace(ui.in("frame_down"), [this](int id) { select(id); });

  showTopBar();
  listen(EventType::ACTOR_NATURE, &MethodOnceLayer::showTopBar);
  listen(EventType::PLAYER_LEVEL_UPDATED, &MethodOnceLayer::showLineUp);
  // Sets the type in the cache that shownLineUp reads, so it has to come before the line-up is
  // fetched below.
  showTab(LineUpType::attack);
  // The strip and the column must have their cells before select frames one of them and marks the
  // others.
  strip_->updataMethod();
  column_->updateKeHero();
  const MethodCache::LineUp* lineUp = shownLineUp();
  select(lineUp ? static_cast<int>(lineUp->battleArrayId) : 0);
}

void MethodOnceLayer::setUpMiddle() {
  // Asks the cache at each call, so units can be moved as soon as the line-up is known.
  board_.emplace(ui.in("middleBg"), [] { return shownLineUp() != nullptr; });
  const auto onMove = [this] {
    isSaved_ = false;  // a touch that moves nobody counts, too
    updataMethodResult();
  };
  // The column keeps a reference to the board, so the board must be created first and must not be
  // replaced while the column lives.
  column_.emplace(ui.get<pv::ScrollView>("ScrollView"), *board_, onMove);
  board_->setMethodChange([this, onMove] {
    onMove();
    ui.setVisible("tipBg", false);
    // A unit may have left the board or come back to it, which changes whether its cell can be
    // dragged.
    column_->upDataHeroBtnData();
  });

  ui.onTap("jingong_btn", [this] { onTab(LineUpType::attack); });
  ui.onTap("fangshou_btn", [this] { onTab(LineUpType::defence); });
  ui.onTap("tipBtn", [this] { ui.setVisible("tipBg", true); });
  ui.onTap("rightDown_btn", [this] { saveBtnClick(); });
  ui.onTap("leftDown_btn", [this] {
    // The same condition as for dragging, checked here because this button changes the board
    // without a drag.
    if (!shownLineUp()) return;
    isSaved_ = false;
    board_->smartBtnClick();
    column_->upDataHeroBtnData();
    updataMethodResult();
  });
  ui.onTap("orderBtn", [this] { board_->orderBtnClick(); });
  ui.get<pv::Widget>("orderBtn")->onTouch([this](pv::Widget&, pv::TouchPhase phase) {
    ui.setVisible("beganImg", phase == pv::TouchPhase::Began);
    ui.setVisible("endImg", phase != pv::TouchPhase::Began);
  });
}

void MethodOnceLayer::updateView(const std::any& values) {
  switch (valuesOf<MethodPage>(values)) {
    case MethodPage::saveAndLeave:
      // Saves and leaves without waiting for an answer. The exit taken is the one that askToLeave
      // stored.
      saveBtnClick();
      return leave();
    case MethodPage::lineUp:
      return showLineUp();
    case MethodPage::topBar:
      return showTopBar();
    case MethodPage::formations:
      strip_->updataMethod();
      // The rebuilt cells carry no selection, so the frame is set again.
      strip_->updateChooseMethod(tag_);
      updateProperty();
      return updataMethodResult();
  }
}

void MethodOnceLayer::showLineUp() {
  // A full report of the server has the line-up for attack alone.
  if (!shownLineUp()) dispatchEvent(METHOD_ARRAYPOSINFO, {methodCache().getIndex()});
  // An equal board means there are no moves to lose, and it can be laid out from the cache. If a
  // knight laid at 3 now stands at 5, the board is kept. A move that was taken back counts as
  // none.
  if (board_->everybody() == laid_)
    layBoard();
  else
    updateProperty();  // a report of a knight must not undo the player's moves
  showTopBar();
  column_->updateKeHero();
  // The new cells don't know who is on the board, so they are marked again.
  column_->upDataHeroBtnData();
}

void MethodOnceLayer::showTopBar() {
  ui.setText("xiuwei_text",
             Lang::ClientTexts("common_team_quality_text", Cache::heroCache().getTeamFightValue()));
  ui.setText("money_text", GlobalUtil::getCountLen(playerCache().getPlayerCoin()));
  ui.setText("gold_text", GlobalUtil::getCountLen(playerCache().getPlayerYB()));
}

// Tabs

void MethodOnceLayer::showTab(LineUpType type) {
  // The type lives in the cache and not in this class; shownLineUp and the save request both read
  // it from there.
  methodCache().setIndex(type);
  const auto show = [this](const char* name, bool isSelected) {
    const auto tab = ui.get<pv::Button>(name);
    tab->setScale(isSelected ? 1.2 : 1);
    tab->setBrightStyle(isSelected ? 1 : 0);
  };
  show("jingong_btn", type == LineUpType::attack);
  show("fangshou_btn", type == LineUpType::defence);
}

// The board shows what the cache has at once, even if that is nothing, and the server is asked
// afterwards. The selected formation stays, but unsaved moves on the tab that is left are dropped.
void MethodOnceLayer::onTab(LineUpType type) {
  showTab(type);
  layBoard();
  column_->upDataHeroBtnData();
  dispatchEvent(METHOD_ARRAYPOSINFO, {type});
}

// The selected formation

void MethodOnceLayer::select(int formationId) {
  // Comes first because the framing and the layout below both read it.
  tag_ = formationId;
  strip_->updateChooseMethod(tag_);
  layBoard();
  column_->upDataHeroBtnData();
}

void MethodOnceLayer::layBoard() {
  const MethodCache::LineUp* lineUp = shownLineUp();
  // An unknown line-up is laid out as an empty one.
  board_->updataMethodHeroBgData(tag_, lineUp ? *lineUp : MethodCache::LineUp{});
  // Read back from the board and not from the line-up, since another formation puts the same units
  // at other positions.
  laid_ = board_->everybody();
  updateProperty();
  updataMethodResult();
}

void MethodOnceLayer::updateProperty() {
  const Formation& formation = battlearrayReader::get(tag_);
  const Layout details = ui.in("zhenfashuxing_bg");
  ui.setText("zhenrong_name", formation.name);
  details.setText("name_text", formation.name);
  // A type without a key leaves the text as it was.
  if (const char* key = textKeyOf(formation.type)) details.setText("typeIn_text", Lang::ClientTexts(key));
  details.setText("lv_In_text", presentLevel(tag_));

  const Protos::CommZFData* learned = methodCache().getOnlyMethod(tag_);
  const bool isTrainable = learned && tag_ != Formation::NONE;
  // The experience for the highest level, not for the next one.
  const std::int64_t need = formation.expAt(formation.maxLevel());
  const std::int64_t experience = learned ? std::int64_t{learned->levelExp} : 0;
  details.setVisible("jindu_img", isTrainable);
  // Experience beyond the highest level is not shown: 900 of 800 reads 800 of 800.
  details.setText("Min_text", std::min(experience, need));
  details.setText("Max_text", need);
  // Goes away once the experience is full, and is not shown for the empty formation.
  details.setVisible("addlv_btn", isTrainable && experience < need);
  details.setVisible("xidei_btn", !learned);
  details.setEnabled("xidei_btn", holdsManual(tag_));
  details.setVisible("canLearnText", !learned && holdsManual(tag_));
  // Saving needs both a learned formation and a known line-up. As showLineUp passes through here
  // on either branch, the button can appear when the line-up arrives.
  ui.setVisible("rightDown_btn", learned && shownLineUp());
}

void MethodOnceLayer::updataMethodResult() {
  const Formation& formation = battlearrayReader::get(tag_);
  const bool hasEffects = tag_ != Formation::NONE;
  const Occupants occupants = board_->everybody();
  ui.setVisible("notProp", !hasEffects);
  // The empty formation gets no positions and so no rows; the "notProp" note is shown in their
  // place.
  ui.setRows("zhenfaxiaoguo_bg", hasEffects ? formation.posList : std::vector<int>{},
             {.layout = ResDefine::METHOD_LAYOUT_PATH_ONELAYERUPITEM, .height = 70, .left = 10},
             [&](const Layout& row, int position) {
               // Occupants come from the board and not from the cache, so the rows follow moves
               // that are not saved yet.
               showPosition(row, formation, position, occupants, 0.45);
               if (const auto* bonus = formation.firstBonus(position))
                 showBonus(row, "proMin", *bonus, presentLevel(tag_));
             });
}

void MethodOnceLayer::openLearnDialog() {
  // Looks into the bag at the time of the tap, as its content may have changed since the button
  // was last updated.
  if (holdsManual(tag_))
    openDimmedView(UIMap::METHOD_ENOUGH, tag_);
  else
    openDimmedView(UIMap::METHOD_NOTENOUGH);
}

// Saving and leaving

void MethodOnceLayer::saveBtnClick() {
  // Returns before the flag is set, so moves are not taken for saved when nothing was sent.
  if (!shownLineUp()) return;
  isSaved_ = true;
  laid_ = board_->everybody();  // so that the answer is laid out
  // The player's position goes in a field of its own, 0 when off the board, because knights()
  // leaves the player out.
  dispatchEvent(METHOD_ARRAYDATA, {.battleArrayType = methodCache().getIndex(),
                                   .battleArrayId = tag_,
                                   .actorPosIdx = board_->positionOf(playerCache().getModelId()),
                                   .zfPosList = board_->knights()});
}

void MethodOnceLayer::askToLeave(Exit exit) {
  // Stored because the question is answered later, through updateView, which then has to know
  // which button was tapped.
  clickClose_ = exit;
  if (isSaved_)
    leave();
  else
    openDimmedView(UIMap::METHOD_REDOUCE);
}

void MethodOnceLayer::leave() {
  closeView();
  // The plain exit ends here; the other one closes the hero module and opens it again on its
  // training page.
  if (clickClose_ != Exit::knights) return;
  closeModule(ModuleType::HERO);
  openModule(ModuleType::HERO, {.values = HeroOpening{HeroOpening::TRAINING}});
}
