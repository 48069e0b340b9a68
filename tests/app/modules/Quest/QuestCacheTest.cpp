/*
 * Pushes the server's quest messages one by one and checks what the quest cache makes of them: the
 * order of its lists, the state of a quest, the mark over an NPC and the events sent. The game is
 * entered before each test, so a new role's first quest is already there. Tests that need another
 * start replace the list with ServerQueryQuest.
 */
#include <gmock/gmock.h>

#include "GameTest.h"
#include "Heard.h"
#include "app/modules/GameGuide/GuideEvents.h"
#include "app/modules/Map/MapRequestEvents.h"
#include "app/modules/Quest/QuestCache.h"
#include "app/modules/Quest/QuestEvents.h"
#include "schema/binary/quest.h"

using Cache::questCache;
using testing::ElementsAre;
using testing::IsEmpty;
using namespace Define;
using namespace EventType;
using namespace Protos;

namespace {

// UNKNOWN is a quest the client has no row for. The cache keeps it, but the lists for display
// leave it out.
constexpr int ELDER = 601, UNKNOWN = 999;

class QuestMessages : public GameTest {
 protected:
  void SetUp() override { enterGame(); }
  // Returns once the message has been dealt with, so the cache can be read right after it.
  void push(pv::RecordRef message) {
    server().push(message);
    settle();
  }
  static std::vector<int> idsOf(const auto& quests) {
    std::vector<int> qids;
    for (const auto& quest : quests) qids.push_back(quest.qid);
    return qids;
  }
};

}  // namespace

TEST_F(QuestMessages, TheNewestQuestComesFirstAndNoneTwice) {
  Heard checks(GAME_GUIDE_CHECK);
  // The list is kept newest first, so this arrives as UNKNOWN, 2, 1 and quest 3 goes in front
  // later. The second ServerNewQuest for 2 neither adds it again nor resets its counter of 1.
  // Quests 3 and 2 leave the acceptable list once accepted, which leaves 101 for 7 and 1000 to
  // join.
  push(ServerQueryQuest{{{1, {0}}, {2, {1}}, {UNKNOWN, {7}}}});
  push(ServerCanAcceptList{{3, 2, 101}});
  push(ServerNewQuest{{3, {0}}});
  push(ServerNewQuest{{2, {0}}});
  push(ServerAddCanAcceptList{{101, 7, UNKNOWN + 1}});
  push(ServerRemoveCanAcceptQuest{});
  // A result other than 0 means that the quest was not given up, so 3 stays.
  push(ServerGiveUpQuest{.result = 1, .qid = 3});
  EXPECT_THAT(idsOf(questCache().getQueryQuest()), ElementsAre(3, UNKNOWN, 2, 1));
  EXPECT_THAT(questCache().getTarceTaskWithQID(2)->value, ElementsAre(1));
  EXPECT_THAT(questCache().getCanAcceptQuestList(), ElementsAre(101, 7, UNKNOWN + 1));
  EXPECT_EQ(checks.size(), 5U);

  EXPECT_THAT(idsOf(questCache().getTarceTaskList()), ElementsAre(3, 2, 1));
  // Of 101, 7 and 1000 only 7 is left: 101 belongs to the book's tag and 1000 has no row.
  EXPECT_THAT(idsOf(questCache().getRefreshTaskPanelDataList(QUEST_CLASS_ACCEPT)), ElementsAre(7));
  questCache().changeTarceTaskIndex(QUEST_TAG_GODBOOK);
  EXPECT_THAT(idsOf(questCache().getTarceTaskList()), ElementsAre(101));

  EventDispatcher::dispatchEvent(QUEST_EXEC_TASK, {UNKNOWN});
  push(ServerFinishQuest{UNKNOWN});
  push(ServerGiveUpQuest{.result = 0, .qid = 3});
  EXPECT_THAT(idsOf(questCache().getQueryQuest()), ElementsAre(2, 1));
}

TEST_F(QuestMessages, CountersDecideWhetherAQuestIsFinished) {
  // Quest 2 wants 3 in its one target, and a surplus counter such as the 9 counts for nothing.
  // Quest 7 needs two of its three targets: {0, 0, 5} meets just one, however high, while {1, 0,
  // 1} is enough. Missing counters or a missing row leave a quest unfinished.
  const struct {
    CommTaskScheData quest;
    QuestState state;
  } cases[] = {{{2, {2}}, QUEST_STATE_ACCEPTING},       {{2, {3}}, QUEST_STATE_FINISHING},
               {{2, {0, 9}}, QUEST_STATE_ACCEPTING},    {{2, {}}, QUEST_STATE_ACCEPTING},
               {{7, {0, 0, 5}}, QUEST_STATE_ACCEPTING}, {{7, {1, 0, 1}}, QUEST_STATE_FINISHING},
               {{UNKNOWN, {1}}, QUEST_STATE_ACCEPTING}};
  for (const auto& [quest, state] : cases) {
    push(ServerQueryQuest{{quest}});
    EXPECT_EQ(questCache().getQuestState(static_cast<int>(quest.qid)), state) << quest.qid;
  }
}

TEST_F(QuestMessages, AnNpcsMarkShowsTheMostUrgentQuest) {
  // Quest 1 is under way from the start. An acceptable quest outranks it, and a finished one
  // outranks both.
  const auto mark = [] { return questCache().getNPCQuestState(ELDER); };
  EXPECT_EQ(mark(), QUEST_STATE_ACCEPTING);
  push(ServerCanAcceptList{{2}});
  EXPECT_EQ(mark(), QUEST_STATE_CANACCEPT);
  push(ServerSetTargetValue{.qid = 1, .index = 1, .value = 1});  // no such target
  EXPECT_EQ(mark(), QUEST_STATE_CANACCEPT);
  EXPECT_EQ(questCache().getNPCCanExecQuest(ELDER), 1);
  push(ServerSetTargetValue{.qid = 1, .index = 0, .value = 1});
  EXPECT_EQ(mark(), QUEST_STATE_FINISHING);
  // Once finished, quest 1 is there to be handed in and no longer to be carried out.
  EXPECT_EQ(questCache().getNPCCanExecQuest(ELDER), 0);
  EXPECT_THAT(idsOf(questCache().getCanSubmitQuestList()), ElementsAre(1));
}

TEST_F(QuestMessages, EachChangeIsAnnouncedInItsOrder) {
  const std::string npc = "MAP_UPDATE_NPC_TASK_STATUS", trace = "TASK_TRACE_UPDATE",
                    panel = "QUEST_PANEL_UPDATE", guide = "GAME_GUIDE_CHECK";
  // The rows build on each other: 2 becomes acceptable, is accepted, advances and is finished.
  // Accepting it changes two lists, so the NPC marks and the panel are announced twice.
  const std::pair<pv::AnyRecord, std::vector<std::string>> cases[] = {
      {ServerQueryQuest{{{101, {0}}}}, {guide, npc, trace, panel}},
      {ServerCanAcceptList{{2}}, {npc, panel, trace}},
      {ServerNewQuest{{2, {0}}}, {npc, npc, trace, panel, panel, guide}},
      {ServerSetTargetValue{.qid = 2}, {trace, npc, panel}},
      {ServerSetTargetValue{.qid = 101}, {npc, panel}},  // of the other tag
      {ServerSetTargetValue{.qid = 3}, {panel}},
      {ServerFinishQuest{2}, {npc, trace, panel}},
      {ServerTimeOut{}, {}}};
  // Created after the game was entered, so that the events of the entry don't get into the first
  // row.
  HeardNames events(MAP_UPDATE_NPC_TASK_STATUS, TASK_TRACE_UPDATE, QUEST_PANEL_UPDATE, GAME_GUIDE_CHECK);
  for (const auto& [message, expected] : cases) {
    push(*message);
    EXPECT_EQ(events.take(), expected);
  }
}
