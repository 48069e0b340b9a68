/*
 * Runs the estate's quests on three tabs: those on offer, those taken, and a roster that a class
 * of its own draws. selectTab copies a tab's quests into quests_, and listQuests builds their
 * rows, with the one at opened_ unfolded. slots_ holds the team of the unfolded quest, with 0 for
 * a free place. openPicker and pickKnight fill it, cancelKnight empties a place, and act sends the
 * team off or claims the reward. Each change to the team builds the list anew, and updateView does
 * so for each answer from the server unless the roster is open.
 */
#include "app/modules/Villa/Components/VillaQuestLayer.h"

#include "app/common/Lang.h"
#include "app/gamebase/item/ItemPicture.h"
#include "app/gamebase/mvc/LayoutTabs.h"
#include "app/gamebase/pvui/custom/LayoutRows.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Hero/HeroCache.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerEvents.h"
#include "app/modules/Villa/Components/KnightGrid.h"
#include "app/modules/Villa/VillaEvents.h"
#include "app/modules/Villa/VillaWork.h"
#include "config/Items.h"
#include "engine/core/Limits.h"
#include "engine/scene/Action.h"
#include "engine/widgets/ScrollView.h"

using namespace EventType;
using Cache::villaCache;
using EventDispatcher::dispatchEvent;
using Mission = EstateConfig::Mission;

namespace {

constexpr LayoutTabs TABS{
    .prefix = "btn_tab_", .count = 3, .dimCaption = "text_1", .brightCaption = "text_2"};
constexpr std::size_t MOST_QUESTS = 60;
// The picker starts with 10 rows and grows to 40, 70 and so on as one scrolls past its end.
constexpr std::size_t FIRST_KNIGHTS = 10, MORE_KNIGHTS = 30;  // rows of the picker
constexpr double PICKER_VIEW = 460, PICKER_HEIGHT = 552;
constexpr pv::Color FINISHED{121, 64, 15};

std::string numbered(const char* name, std::size_t place) { return name + std::to_string(place + 1); }

// Exactly 0 seconds left counts as finished. awaitNextEnd draws the line at the same place and
// waits only for quests with more than 0.
bool isFinished(const VillaQuest& quest) { return VillaWork::secondsLeft(quest.finishTime) <= 0; }

// Rounds down to whole units: 7300 seconds give (02h), 3600 give (60m), 119 give (1m), and 60 or
// fewer give <1m.
std::string timeText(std::int64_t seconds) {
  if (seconds > 3600) return formatText("(%02dh)", seconds / 3600);
  return seconds > 60 ? formatText("(%sm)", seconds / 60) : "<1m";
}

std::string iconOf(const Mission& mission) {
  const char* const icons[] = {ResDefine::VILLA_QUEST_ICON_1, ResDefine::VILLA_QUEST_ICON_2,
                               ResDefine::VILLA_QUEST_ICON_3, ResDefine::VILLA_QUEST_ICON_4,
                               ResDefine::VILLA_QUEST_ICON_5};
  // Types count from 1 and the icons from 0. A type outside 1 to 5 gets the first icon instead of
  // reading past the array.
  const bool isKnown = mission.missionType >= 1 && mission.missionType <= std::ssize(icons);
  return icons[isKnown ? mission.missionType - 1 : 0];
}

// A null target hides the whole place, so that a quest with one or two targets leaves no old
// picture behind.
void fillTarget(const Layout& place, const EstateConfig::Target* target) {
  place.root()->setVisible(target != nullptr);
  if (!target) return;
  place.setPicture("head", ResDefine::getHeadPath(target->targetIcon));
  place.setText("name", target->targetName);
  for (std::size_t i = 0; i < 2; ++i) {
    const bool isNeeded = i < target->craftNeeded.size();
    place.setVisible(numbered("skill_", i), isNeeded);
    if (isNeeded) place.setPicture(numbered("skill_", i), ResDefine::getSkillPath(target->craftNeeded[i]));
  }
}

/// The icons of what the knight brings: skills, then crafts.
std::vector<int> iconsOf(const Knight& knight) {
  const KnightRow::MissionCraft crafts = knight.row->craftsAt(knight.friendly);
  // The order matters, because showSkillIcons has room for six. If there are more, the crafts at
  // the end are what is dropped.
  std::vector<int> icons = crafts.skillId;
  for (const int id : crafts.strong)
    if (const auto* craft = villaCraftsReader::getCraftsConfig(id)) icons.push_back(craft->icon);
  return icons;
}

}  // namespace

VillaQuestLayer::VillaQuestLayer() : Screen(ResDefine::VILLA_QUEST_LAYER_LAYOUT_PATH) {}

void VillaQuestLayer::setUp(const std::any&) {
  ui.onTap("btn_close", [this] { closeView(); });
  TABS.onTap(ui, [this](int tab) { selectTab(tab); });
  picker_ = Layout::load(ResDefine::VILLA_SELECT_KNIGHT_LAYOUT_PATH);
  // The picker waits below the window, lower by its own height, and hidden. openPicker slides it
  // up from there, and closePicker sends it back.
  picker_.placeAt({0, -PICKER_HEIGHT});
  picker_.root()->setVisible(false);
  picker_.onTap("back", [this] { closePicker(); });
  picker_.get<pv::ScrollView>("knights")->onScroll([this](pv::ScrollView&, pv::ScrollEvent event) {
    if (event == pv::ScrollEvent::BounceBottom) listMoreKnights();
  });
  ui.setChild("picker", picker_.root());
  TABS.select(ui, tab_);
  ui.setVisible("roster_panel", false);
  showTopBar();
  listen(ACTOR_NATURE, &VillaQuestLayer::showTopBar);
  // Comes last, when the tabs, the picker and the top bar are ready for what updateView does with
  // the answer.
  dispatchEvent(VILLA_TASKINFO);
}

void VillaQuestLayer::updateView(const std::any&) {
  showTopBar();
  // An answer that comes late doesn't lead away from the tab.
  if (tab_ != QUEST_LAYER_HERO) selectTab(tab_);
}

void VillaQuestLayer::showTopBar() {
  const PlayerCache& player = Cache::playerCache();
  ui.setText("coins", player.getPlayerCoin());
  ui.setText("supplies", player.getPlayerBindYB());
  // Without any room the text is left as it is, so that it never reads as some number out of 0.
  if (const int room = villaCache().getCurVillaHeroNum(); room > 0)
    ui.setText("knights_at_work", formatText("%s/%s", villaCache().getQuestKnightNum(), room));
  using enum VillaCache::QuestTab;
  ui.in("btn_tab_1").setText("count", std::ssize(villaCache().getVillaQuestData(open)));
  ui.in("btn_tab_2").setText("count", std::ssize(villaCache().getVillaQuestData(taken)));
}

// Makes one tab the current one and draws it afresh. tab_ is set first, because the rows built
// further down read it to tell quests on offer from those taken.
void VillaQuestLayer::selectTab(int tab) {
  tab_ = tab;
  // This is a position in quests_, which is refilled below. An old value would unfold whichever
  // quest took that place.
  opened_.reset();
  closePicker();
  TABS.select(ui, tab);
  ui.setVisible("quest_panel", tab != QUEST_LAYER_HERO);
  ui.setVisible("roster_panel", tab == QUEST_LAYER_HERO);
  if (tab == QUEST_LAYER_HERO) {
    // Built anew on each visit, so that the roster shows the present state of the cache.
    roster_ = std::make_unique<villaKnightLayer>(ui.in("roster_panel"));
    return;
  }
  showTopBar();
  const auto quests = villaCache().getVillaQuestData(VillaCache::QuestTab{tab});
  const auto shown = pv::Limit::first(quests, MOST_QUESTS, "quests of the estate");
  quests_.assign(shown.begin(), shown.end());
  // Must happen before the rows are built, because fillTop and fillOpenQuest use the mission's row
  // without a check for null.
  std::erase_if(quests_,
                [](const VillaQuest& quest) { return !missionsReader::getMissionsConfig(quest.tid); });
  // numbered adds 1 to its argument, so tab 1 passes 0 and gets the text villa_no_quest_1.
  ui.setText("nothing", quests_.empty() ? Lang::ClientTexts(numbered("villa_no_quest_", tab - 1u)) : "");
  listQuests();
}

// The list

/// The unfolded quest is higher than the others.
void VillaQuestLayer::listQuests() {
  // Builds all rows first to learn their total height, then places them from the top down. Rows
  // can differ in height, so an even spacing wouldn't do.
  const auto list = ui.get<pv::ScrollView>("quests");
  // Kept from before the rebuilding and restored at the end. Otherwise unfolding a quest or
  // picking a knight would throw the list back to another place.
  const double percent = list->getScrolledPercentVertical();
  std::vector<Layout> rows;
  double height = 0;
  for (std::size_t i = 0; i < quests_.size(); ++i) {
    const Layout& row =
        rows.emplace_back(Layout::load(i == opened_ ? ResDefine::VILLA_QUSET_BIGITEM_LAYOUT_PATH
                                                    : ResDefine::VILLA_QUEST_QUEST_ITEM_LAYOUT_PATH));
    row.root()->setName(numbered("quest_", i));
    i == opened_ ? fillOpenQuest(row, quests_[i]) : fillRow(row, quests_[i], i);
    height += row.root()->getContentSize().height;
  }
  const auto replaced = list->getChildren();
  list->removeAllChildren();
  list->setInnerContainerSize({list->getContentSize().width, height});
  // Reads the height back from the container, so that the first row hangs from its real top. With
  // 400 and rows of 100 and 300, they land at 300 and 0.
  double y = list->getInnerContainerSize().height;
  for (const Layout& row : rows) {
    row.placeAt({0, y -= row.root()->getContentSize().height});
    list->addChild(row.root());
  }
  list->jumpToPercentVertical(percent);
  ui.noteRows("quests", quests_, replaced);
  PVUI::showFerryBelow(ui, *list);
  awaitNextEnd();
}

/// The times on show stand still, but what has ended can be claimed at once.
void VillaQuestLayer::awaitNextEnd() {
  // Each rebuilding of the list comes through here, so the former timer has to end before a new
  // one may start.
  nextEnd_.stop();
  // Here 0 means that no end has been found yet, which is no conflict, as only times above 0 are
  // compared.
  std::int64_t next = 0;
  for (const VillaQuest& quest : quests_)
    if (const std::int64_t left = VillaWork::secondsLeft(quest.finishTime); left > 0)
      next = next == 0 ? left : std::min(next, left);
  // With 50 and 20 seconds left it waits for 20. listQuests then calls this method again, which
  // finds the remaining 30.
  if (next > 0) nextEnd_ = countDown(next, {}, [this] { listQuests(); });
}

void VillaQuestLayer::toggle(std::size_t position) {
  // A finger that stops a moving list would otherwise unfold the quest beneath it.
  if (ui.get<pv::ScrollView>("quests")->isScrolling()) return;
  closePicker();
  // The team belongs to the unfolded quest alone, so folding it or opening another one discards
  // the choice.
  slots_ = {};
  if (opened_ == position) {
    opened_.reset();
  } else {
    opened_ = position;
    const std::vector<int>& sent = quests_[position].dispatchList;
    std::size_t place = 0;
    // Knights that the cache doesn't find leave no gap: of 7, 8 and 9 without 8, the first two
    // places get 7 and 9. Ids beyond the number of places are left out.
    for (const int id : sent)
      if (place < slots_.size() && Cache::heroCache().getKnight(id)) slots_[place++] = id;
  }
  listQuests();
}

void VillaQuestLayer::fillTop(const Layout& row, const VillaQuest& quest) const {
  const Mission& mission = *missionsReader::getMissionsConfig(quest.tid);
  // Only a taken quest that still runs shows the time left. The others, finished ones included,
  // show how long the mission takes.
  const bool isRunning = tab_ == QUEST_LAYER_OTHER && !isFinished(quest);
  row.setPicture("icon", iconOf(mission));
  row.setText("level", "LV." + std::to_string(mission.missionLvl));
  row.setText("name", mission.missionName);
  row.setText("time", timeText(isRunning ? VillaWork::secondsLeft(quest.finishTime) : mission.missionTime));
  row.setText("exp", mission.awardEXPKnight);
  showSkillIcons(row, mission.craftsNeeded);
}

void VillaQuestLayer::fillRow(const Layout& row, const VillaQuest& quest, std::size_t position) {
  fillTop(row, quest);
  const bool isTaken = tab_ == QUEST_LAYER_OTHER;
  for (const char* name : {"exp", "exp_icon"}) row.setVisible(name, !isTaken);
  row.setVisible("state", isTaken);
  row.setText("state", Lang::ClientTexts(isFinished(quest) ? "villa_quest_2" : "villa_quest_1"));
  if (isFinished(quest)) row.setColor("state", FINISHED);
  // Passes the position and not the quest, since toggle compares it with opened_. It stays valid
  // because the rows are rebuilt whenever quests_ is refilled from a quest tab.
  row.onTap("card", [this, position] { toggle(position); });
}

// The unfolded quest

void VillaQuestLayer::fillOpenQuest(const Layout& panel, const VillaQuest& quest) {
  const Mission& mission = *missionsReader::getMissionsConfig(quest.tid);
  const bool isTaken = tab_ == QUEST_LAYER_OTHER;
  fillTop(panel, quest);
  // opened_ must be set here, which listQuests ensures by calling this for that position alone.
  // The tap gives toggle the same position again and so folds the quest.
  panel.onTap("top", [this, position = *opened_] { toggle(position); });
  panel.onTap("card", [this] { closePicker(); });
  for (std::size_t i = 0; i < 3; ++i)
    fillTarget(panel.in(numbered("target_", i)), i < mission.targets.size() ? &mission.targets[i] : nullptr);

  // Only the first award is shown. The count further down reads award only if an item was found,
  // which implies that award isn't null.
  const Cost* award = mission.awards.empty() ? nullptr : &mission.awards.front();
  const ItemRow* item = award ? srditemReader::getItemConfig(award->id) : nullptr;
  panel.setChild("award", item ? newItemPicture(*item) : nullptr);
  panel.setText("award_name", item ? item->name : "");
  panel.setText("award_count", item ? "×" + std::to_string(award->count) : "");
  panel.setText("supplies", mission.missionSource);

  for (std::size_t place = 0; place < slots_.size(); ++place)
    fillSlot(panel.in(numbered("knight_", place)), place);
  panel.setText("rate", std::to_string(getSucceed(quest)) + "%");
  panel.setText("btn_go", Lang::ClientTexts(isTaken ? "villa_quest_4" : "villa_quest_3"));
  // On the first tab the button works even without a team, so that act can say that a knight is
  // needed. A taken quest must have finished first.
  panel.setEnabled("btn_go", !isTaken || isFinished(quest));
  // Holds a copy of the quest, so that the handler doesn't point into quests_, whose elements
  // selectTab replaces.
  panel.onTap("btn_go", [this, quest] { act(quest); });
}

void VillaQuestLayer::fillSlot(const Layout& slot, std::size_t place) {
  const Knight* knight = Cache::heroCache().getKnight(slots_[place]);
  slot.setVisible("knight", knight != nullptr);
  // The team can be changed only on the tab of quests on offer. For a taken quest the same places
  // just show who was sent.
  slot.setVisible("btn_cancel", knight && tab_ == QUEST_LAYER_ALL);
  slot.setVisible("btn_add", !knight && tab_ == QUEST_LAYER_ALL);
  slot.onTap("btn_cancel", [this, place] { cancelKnight(place); });
  slot.onTap("btn_add", [this, place] { openPicker(place); });
  if (!knight) return;
  slot.setPicture("head", ResDefine::getHeadPath(knight->id));
  slot.setText("level", "LV." + std::to_string(knight->level));
  slot.setText("name", knight->row->name);
  showExperience(slot, "exp", *knight);
}

/// The knights behind move up.
void VillaQuestLayer::cancelKnight(std::size_t place) {
  // Cancelling the first of 4, 5, 6 moves the others up to 5, 6. The last place is then cleared,
  // or else 6 would stand there twice.
  std::shift_left(slots_.begin() + static_cast<std::ptrdiff_t>(place), slots_.end(), 1);
  slots_.back() = 0;
  // The picker may be open for a place that has just moved, so it must not go on filling that one.
  closePicker();
  listQuests();
}

// Adds up what each place contributes to this quest: 20, 35 and 0 give 55. The result goes
// straight into the percentage on show.
std::int64_t VillaQuestLayer::getSucceed(const VillaQuest& quest) const {
  std::int64_t percent = 0;
  for (const int id : slots_) percent += VillaCache::getKnightSucceed(id, quest);
  return percent;
}

// Does what the button promises on the current tab: claims a finished quest, or sends the team to
// one on offer. The server's answer brings the new state; nothing is changed here.
void VillaQuestLayer::act(const VillaQuest& quest) const {
  if (tab_ == QUEST_LAYER_OTHER) {
    if (isFinished(quest)) dispatchEvent(VILLA_FINISHTASK, {.tid = quest.tid, .sortId = quest.sortId});
    return;
  }
  std::vector<int> knights;
  // Free places must not reach the server as knights, so the zeros are left out before the test
  // for an empty team.
  std::ranges::copy_if(slots_, std::back_inserter(knights), [](int id) { return id != 0; });
  if (knights.empty()) return MsgManager::showRollTipsMsg("最少需要一名侠客执行任务");
  dispatchEvent(VILLA_DISTASK, {.sid = quest.tid, .sortId = quest.sortId, .dispatchList = knights});
}

// The picker

void VillaQuestLayer::openPicker(std::size_t place) {
  // A second tap on the same place changes nothing. A tap on another one lists the knights afresh
  // and starts at the top.
  if (pickerFor_ == place) return;
  pickerFor_ = place;
  listFreeKnights(FIRST_KNIGHTS);
  picker_.get<pv::ScrollView>("knights")->jumpToTop();
  picker_.root()->setVisible(true);
  // A closing slide may still be running, and its last step would hide the picker that has just
  // been opened.
  picker_.root()->stopAllActions();
  picker_.root()->runAction(pv::Act::moveTo(0.5, {0, 0}));
}

void VillaQuestLayer::closePicker() {
  if (!pickerFor_) return;
  // Cleared before the slide and not after it. A knight tapped during that half second finds no
  // place in pickKnight and is ignored.
  pickerFor_.reset();
  picker_.root()->stopAllActions();
  // Hides the picker only once it has arrived below, so that the slide remains visible.
  picker_.root()->runAction(pv::Act::sequence({pv::Act::moveTo(0.5, {0, -PICKER_HEIGHT}), pv::Act::hide()}));
}

void VillaQuestLayer::listFreeKnights(std::size_t most) {
  std::vector<const Knight*> knights = villaCache().getQuestKnightData();
  // A knight who already has a place in this team can't be picked for another one as well.
  std::erase_if(knights, [this](const Knight* knight) { return std::ranges::count(slots_, knight->id) > 0; });
  picker_.setVisible("nobody", knights.empty());
  // Remembers how many rows there really are, which can be fewer than asked for. listMoreKnights
  // compares this number to see whether anything was added.
  listedKnights_ = std::min(most, knights.size());
  knights.resize(listedKnights_);
  constexpr RowOptions ROWS{.layout = ResDefine::VILLA_SELECT_KNIGHT_ITEN, .height = 116};
  picker_.setRows("knights", knights, ROWS, [this](const Layout& row, const Knight* knight) {
    row.setPicture("head", ResDefine::getHeadPath(knight->id));
    row.setText("name", knight->row->name);
    row.setText("level", "LV." + std::to_string(knight->level));
    showSkillIcons(row, iconsOf(*knight));
    row.onTap("card", [this, id = knight->id] { pickKnight(id); });
  });
}

void VillaQuestLayer::listMoreKnights() {
  const auto list = picker_.get<pv::ScrollView>("knights");
  // Both values must be read before the list is rebuilt, as listFreeKnights overwrites the one and
  // changes the other.
  const std::size_t listed = listedKnights_;
  const double height = list->getInnerContainerSize().height;
  listFreeKnights(listed + MORE_KNIGHTS);
  // All free knights were listed already, so there is nothing new to scroll to.
  if (listedKnights_ == listed) return;
  // Puts the view where the old list ended, and 3 percent further so that new rows peep in. If 10
  // rows of 116 become 40, that is (1160 - 460) / 4640 * 100 + 3, about 18 percent.
  list->jumpToPercentVertical((height - PICKER_VIEW) / list->getInnerContainerSize().height * 100 + 3);
}

void VillaQuestLayer::pickKnight(int knightId) {
  if (!pickerFor_) return;  // it is on its way out
  // Has to come before closePicker, which clears the place that is read here.
  slots_[*pickerFor_] = knightId;
  closePicker();
  listQuests();
}
