/*
 * Checks where a quest sends the player. The first tests call executeQuest() alone and read the
 * order for the map as a short text; the later ones send QUEST_EXEC_TASK and let the king walk
 * until he arrives. Both rest on the same rule: an open target decides, and once the quest is
 * finished the place to report does.
 */
#include <gmock/gmock.h>

#include "GameTest.h"
#include "Heard.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapGotoEvents.h"
#include "app/modules/Quest/QuestCache.h"
#include "app/modules/Quest/QuestEvents.h"
#include "app/modules/Quest/QuestExecution.h"
#include "rules/Quests.h"
#include "rules/scene/Stage.h"

using EventDispatcher::dispatchEvent;
using enum Define::EQuestTargetType;
using Define::number;
using namespace EventType;

namespace {

constexpr int VILLAGE = 1, HILL = 1100001, CAVERN = 1102001;
constexpr int ELDER = 601, WATCHMAN = 609, RUFFIAN = 611, REED = 480001;

class QuestExecution : public GameTest {
 protected:
  /// The order that the map gets, such as "talk 601".
  static std::string orderFor(const QuestRow& quest, std::vector<int> counters) {
    // The listeners live just for this call. No order gives an empty text, and two orders would
    // run together in one and fail the comparison.
    Heard talks(MAP_GOTO_AND_TALK);
    Heard attacks(MAP_GOTO_AND_ATTACK);
    Heard collects(MAP_GOTO_AND_COLLECT);
    Heard openings(MAP_GOTO_AND_OPENUI);
    executeQuest({quest.id, &quest, quest.isFinishedBy(counters), counters});
    const auto idOf = [](const MapTarget& target) {
      return std::to_string(std::get<MapPlace>(target).entityId);
    };
    std::string orders;
    for (const auto& order : talks) orders += "talk " + idOf(order.npc);
    for (const auto& order : attacks) orders += "attack " + idOf(order.target);
    for (const auto& order : collects) orders += "collect " + idOf(order.target);
    for (const auto& order : openings) orders += "open " + idOf(order.npc);
    return orders;
  }
  // Each target wants 1, so a counter of 0 leaves it open and 1 meets it.
  static QuestRow::Target target(Define::EQuestTargetType type, int findnpc, int telportNpc = 0) {
    return {.type = number(type), .count = 1, .findnpc = findnpc, .telportNpc = telportNpc};
  }
};

}  // namespace

TEST_F(QuestExecution, TheFirstOpenTargetWithAPlaceDecides) {
  enterGame();
  // From the village, a target elsewhere is reached through its telportNpc, so the ruffian becomes
  // "talk 609"; with 77, which leads nowhere, the attack is ordered directly. Targets without a
  // usable place are passed over: in the row with three, neither the first nor 77 gives one, so
  // the ruffian decides. In the last row all is done and the watchman leads to the place to
  // report.
  const struct {
    std::vector<QuestRow::Target> targets;
    std::vector<int> counters;
    const char* order;
  } cases[] = {
      {{target(qtTalk, ELDER), target(qtMonster, RUFFIAN)}, {1, 0}, "attack 611"},
      {{target(qtMonster, RUFFIAN, WATCHMAN)}, {0}, "talk 609"},
      {{target(qtMonster, RUFFIAN, 77)}, {0}, "attack 611"},
      {{target(qtCollect, REED, WATCHMAN)}, {0}, "collect 480001"},  // in this scene
      {{target(qtTurnInItem, RUFFIAN, WATCHMAN)}, {0}, "open 609"},
      {{target(qtEnterFuben, ELDER), target(qtTalk, 77), target(qtSkillLevel, RUFFIAN)},
       {0, 0, 0},
       "talk 611"},
      {{target(qtTalk, 77), target(qtTalk, ELDER)}, {0}, ""},  // the second has no counter
      {{target(qtCollect, 88)}, {0}, "collect 88"},
      {{target(qtCollect, 99)}, {0}, ""},  // the server has not said where
      {{target(qtTalk, ELDER)}, {1}, "talk 609"},
  };
  // The server may place things itself: 88 comes with a scene, while 99 still has none.
  QuestRow quest{.id = 900,
                 .comp = {HILL, RUFFIAN, WATCHMAN},
                 .dynEntitys = {{.entityId = 88, .sceneId = HILL}, {.entityId = 99, .refreshType = 1}}};
  for (const auto& [targets, counters, order] : cases) {
    quest.targets = targets;
    EXPECT_EQ(orderFor(quest, counters), order);
  }

  // From the cavern the same target is attacked without the detour by the watchman, whereas the
  // way back to report still leads through him.
  standin::moveToScene(role(), CAVERN, {});
  wait(4);
  quest.targets = {target(qtMonster, RUFFIAN, WATCHMAN)};
  EXPECT_EQ(orderFor(quest, {0}), "attack 611");
  EXPECT_EQ(orderFor(quest, {1}), "talk 609");
  quest.comp.scene = VILLAGE;  // not where that NPC is
  EXPECT_EQ(orderFor(quest, {1}), "");
}

/// A tap on the tracker always goes somewhere.
TEST_F(QuestExecution, EveryQuestHasAPlaceToGoTo) {
  enterGame();
  for (const QuestRow* quest : QuestReader::getQuests()) {
    standin::acceptQuest(role(), quest->id);
    settle();
    // There is a zero for each target, as after accepting. A target without a counter would be
    // passed over and could make a sound quest look like a dead end.
    EXPECT_NE(orderFor(*quest, std::vector(quest->targets.size(), 0)), "") << quest->id;
  }
}

TEST_F(QuestExecution, ATurnInTargetAsksForTheChooserOnArrival) {
  standin::acceptQuest(role(), 4);
  enterGame();
  Heard choosers(QUEST_OPEN_MATERIAL);
  dispatchEvent(QUEST_EXEC_TASK, {4});
  // The request comes when the king has arrived and not with the tap, so it has to be waited for.
  waitUntil([&] { return !choosers.empty(); });
  EXPECT_EQ(choosers[0].questId, 4);
}

TEST_F(QuestExecution, NobodyIsAskedForWhatTheQuestHasGotOnTheWay) {
  standin::acceptQuest(role(), 4);
  enterGame();
  Heard choosers(QUEST_OPEN_MATERIAL);
  dispatchEvent(QUEST_EXEC_TASK, {4});
  wait();
  const auto isWalking = [] { return Cache::mapCache().kingEntityData->getIsMoving(); };
  // Makes sure that he is still on his way, or the quest would not be met during the walk and the
  // test would show nothing.
  EXPECT_TRUE(isWalking());
  standin::meetQuestTargets(role(), 4);
  waitUntil([&] { return !isWalking(); });
  // One more second after he stops, so that a late request would still be heard.
  wait(1);
  EXPECT_TRUE(choosers.empty());
}

TEST_F(QuestExecution, AChestThatTheServerPlacedIsFoundInAnotherSceneAndReportedAtHome) {
  standin::acceptQuest(role(), 102);
  enterGame();
  // One order covers the whole way, through the change of scene to the chest, hence the long wait.
  dispatchEvent(QUEST_EXEC_TASK, {102});
  waitUntil([] { return Cache::questCache().getQuestState(102) == Define::QUEST_STATE_FINISHING; }, 60);
  EXPECT_EQ(standin::stageOf(role()).scene.id, HILL);

  wait();
  // Listens from here on, so that a talk on the way out can't pass for the report.
  Heard talks(TASK_TALK_TO_NPC);
  dispatchEvent(QUEST_EXEC_TASK, {102});
  waitUntil([&] { return !talks.empty(); }, 60);
  EXPECT_EQ(talks[0].npcId, 606);
}
