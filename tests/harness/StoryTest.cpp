/*
 * Plays the story through the client's own screen, with taps and drags on named nodes, and reads
 * from the client's caches and the screen whether a step has taken effect. Small steps open a
 * quest, walk, fight and talk; the `play…` methods string them together, and each hands its quest
 * in through a dialog. Loops that tap until something changes count their rounds with `Attempts`.
 */
#include "StoryTest.h"

#include "app/common/LanguageReader.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/Copy/CopyCache.h"
#include "app/modules/Map/EntityClass/BaseEntity.h"
#include "app/modules/Map/EntityData/EntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapController.h"
#include "app/modules/Quest/QuestCache.h"
#include "config/Dungeons.h"
#include "rules/Guides.h"

using Cache::questCache;
using namespace Define;

namespace {

constexpr int ELDER = 601, HEALER = 604;
constexpr double WALK_SECONDS = 60, FIGHT_SECONDS = 120;

std::vector<int> countersOf(int qid) { return questCache().getTarceTaskWithQID(qid).value().value; }

EntityData::Ptr npcOf(int npcId) {
  const auto npc = Cache::mapCache().getSpecifiedEntitiesWithID(npcId, EEntityType::enNpc);
  if (!npc) throw pv::Error("NPC " + std::to_string(npcId) + " is not in this scene");
  return npc;
}

}  // namespace

void StoryTest::beginStory() {
  standin::forgetGuides(role());
  enterGame();
}

void StoryTest::dragTo(std::string_view path, std::string_view target) {
  // The hook belongs to taps, so a drag has to call it by itself.
  beforeTap();
  drag(middleOf(path), middleOf(target));
  wait();
}

// Guides

void StoryTest::tapGuide() {
  // Taps a point and not a name, so that the touch goes to whatever lies under the middle of the
  // hole.
  const pv::Rect hole = find("guide/selectBg")->screenRect();
  tap(pv::Point{hole.x + hole.width / 2, hole.y + hole.height / 2});
}

void StoryTest::followGuide() {
  waitFor("guide/selectBg");
  // A tap may lead to the next step of the guide with a hole elsewhere, so the hole is looked up
  // anew each round until none is left.
  for (Attempts attempts; has("guide/selectBg"); attempts.next()) {
    wait(0.3);  // a window may be opening
    tapGuide();
  }
}

// Getting there

void StoryTest::tapNpc(int npcId) {
  wait();  // the camera catches up
  const EntityData::Ptr npc = npcOf(npcId);
  const auto& map = *GameController::getCtrl<MapController>(ModuleType::MAP);
  // The NPC's data can be there before its figure on the map, and only the figure has a place to
  // tap.
  waitUntil([&] { return map.getEntityByUniqueKey(npc->getUniqueKey()) != nullptr; });
  tap(map.getEntityByUniqueKey(npc->getUniqueKey())->convertToWorldSpace({0, 40}));
}

void StoryTest::findOnSmallMap(int npcId) {
  tap("map_img_bg");
  wait(1);
  const std::string marker = "npc_" + std::to_string(npcId);
  const pv::Point middle{pv::winSize().width / 2, pv::winSize().height / 2};
  const double aside = find(marker)->screenRect().x - middle.x;
  // Dragging against the distance brings the marker towards the middle. The limit keeps the finger
  // on the screen: at a width of 750 it starts at 375 and ends between 75 and 675. A marker 500 to
  // the right is thus moved by 300.
  drag(middle, middle - pv::Point{std::clamp(aside, -300.0, 300.0), 0});
  wait();
  tap(marker);
  tap("close");
}

void StoryTest::watchFight() {
  waitFor("combat", WALK_SECONDS);
  constexpr double FRAME = 0.1;  // long frames keep the test short
  // Counts the time of the game, not of the machine: at 0.1 s a frame it gives up after about 1200
  // frames.
  for (double seconds = 0; has("combat"); seconds += FRAME) {
    if (seconds > FIGHT_SECONDS) throw pv::Error("the fight does not end");
    // A failed assertion leaves only this method; the caller runs on.
    ASSERT_FALSE(has("copy_result") || has("vip_result")) << "the result waits until the fight has gone";
    step(FRAME);
    // Stepping only moves the clock; this lets the server's replies arrive before the screen is
    // looked at again.
    settle();
  }
}

void StoryTest::tapQuest(int qid) {
  const std::string item = "quest_" + std::to_string(qid) + "/questItemBg";
  waitFor(item);
  tap(item);
}

void StoryTest::takeNextQuest(int qid) {
  waitFor("next_quest");
  tap("next_quest");
  acceptInDialog(qid);
}

void StoryTest::goToQuestGiver(int qid) {
  tap("quest_btn_2");
  if (!ModuleManager::isOpened(ModuleType::GAME_QUEST)) tap("quest_btn_2");  // the first tap chose the tab
  wait();
  tap("task_btn_viable");
  tap("task_" + std::to_string(qid) + "/前往");
}

void StoryTest::workOnQuest(int qid) {
  for (Attempts attempts; questCache().getQuestState(qid) == QUEST_STATE_ACCEPTING; attempts.next()) {
    // Taken before the tap, so that no change on the way is missed. A round ends with the first
    // change of the counters, but only the quest's state ends the loop, so a quest that counts to
    // three may take three rounds.
    const std::vector<int> before = countersOf(qid);
    tapQuest(qid);
    waitUntil([&] { return countersOf(qid) != before; }, WALK_SECONDS);
    wait();
  }
}

// Dialogs

void StoryTest::tapDialog() { tap("dialogPanel"); }

void StoryTest::readDialog() {
  waitFor("npc_dialog", WALK_SECONDS);
  // Turns the pages until the dialog offers buttons or closes; where there are buttons already, it
  // taps nothing.
  for (Attempts attempts; has("npc_dialog") && !has("npc_dialog/btnNode"); attempts.next()) tapDialog();
  settle();
}

void StoryTest::confirmQuest(int qid, std::string_view caption) {
  waitFor("npc_dialog", WALK_SECONDS);
  const std::string& name = LanguageReader::getTaskNameLanguage(QuestReader::getQuestInfo(qid)->name).name;
  // The name is the caption of a label inside the button, and ".." goes from there to the button
  // itself.
  const std::string button = "taskBtnNode/" + name + "/..";
  // The buttons are hidden while the player speaks.
  for (Attempts attempts; !has("taskBtnNode") && !has("npc_dialog/btnNode"); attempts.next()) tapDialog();
  if (!has(button + "/selectImg")) tap(button);
  readDialog();
  // Any change of the state ends the wait below, so the same method serves for accepting and for
  // handing in.
  const QuestState before = questCache().getQuestState(qid);
  tap("npc_dialog/" + std::string(caption) + "/..");
  waitUntil([&] { return questCache().getQuestState(qid) != before; });
  waitUntil([&] { return !has("level_up"); });  // it takes all touches
}

void StoryTest::acceptInDialog(int qid) { confirmQuest(qid, "接受"); }

void StoryTest::handInInDialog(int qid) { confirmQuest(qid, "提交"); }

void StoryTest::turnInItem() {
  waitFor("material_chooser", WALK_SECONDS);
  tap("material_chooser/row_1/item1");
  tap("Material_btn");
  settle();
}

void StoryTest::answerRiddles() {
  readDialog();
  for (Attempts attempts; has("npc_dialog"); attempts.next()) {
    // Each riddle may bring pages of its own, which have to be read before its answers can be
    // tapped.
    readDialog();
    const std::string asked = Cache::copyCache().getCurQuestionConfig().value().questionDes;
    for (const QuestionRow* riddle : fubensReader::getQuestions())
      if (riddle->questionDes == asked)
        tap(riddle->answers.at(static_cast<std::size_t>(riddle->right - 1)) + "/..");
    wait();
  }
}

// Quests

void StoryTest::playArrivalQuest() {
  followGuide();  // ends with a tap on the quest
  readDialog();
  tapNpc(ELDER);
  handInInDialog(1);
  followGuide();  // puts on the blade
  wait();
}

void StoryTest::playBadgerQuest() {
  goToQuestGiver(2);
  acceptInDialog(2);
  for (int badger = 1; badger <= 3; ++badger) {
    tapQuest(2);
    watchFight();
  }
  // With the three fights done, this tap leads to the dialog where the quest is handed in.
  tapQuest(2);
  handInInDialog(2);
}

void StoryTest::playReedsQuest() {
  goToQuestGiver(3);
  acceptInDialog(3);
  workOnQuest(3);
  tapQuest(3);
  handInInDialog(3);
}

void StoryTest::playPastryQuest() {
  tapNpc(HEALER);
  acceptInDialog(4);
  followGuide();  // ends with the card of an item
  tap(pv::Point{20, 60});
  tap("bag_btn_close");
  // The first tap on the quest leads to the choice of the item, the second to the dialog for
  // handing in.
  tapQuest(4);
  turnInItem();
  tapQuest(4);
  handInInDialog(4);
}
