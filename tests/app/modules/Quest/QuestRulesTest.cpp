// The requests of the quest events against the stand-in's rules, and the sample story.
#include <gmock/gmock.h>

#include <ranges>

#include "GameTest.h"
#include "app/common/LanguageReader.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/managers/FlowManager.h"
#include "app/modules/Map/MapGotoEvents.h"
#include "app/modules/Quest/QuestCache.h"
#include "app/modules/Quest/QuestEvents.h"
#include "config/Dungeons.h"
#include "config/Items.h"
#include "config/Levels.h"
#include "config/Monsters.h"
#include "config/Scenes.h"
#include "engine/core/Clock.h"
#include "rules/Equipment.h"
#include "rules/Knights.h"
#include "rules/Quests.h"
#include "rules/Skills.h"
#include "rules/fight/Fights.h"
#include "rules/scene/Encounters.h"
#include "rules/scene/Stage.h"
#include "schema/binary/common.h"
#include "schema/binary/knighterrant.h"
#include "schema/binary/quest.h"

using Cache::questCache;
using testing::ElementsAre;
using namespace Define;
using namespace EventType;
using namespace standin;

namespace {

constexpr int ELDER = 601, COACH = 603, HEALER = 604, CAKE = 20301, BADGER = 401010001;
constexpr int RUFFIAN_OF_THE_ADVENTURE = 635, HELMET = 21002, MILLSTONE_FIST = 35004, CAVERN = 2, MILL = 3;

class QuestRules : public GameTest {
 protected:
  // The payload type is taken from the event alone, so a request can be written as a plain list in
  // braces; events without data use the empty default. The answer has arrived when this returns.
  template <class Payload>
  void ask(const Event<Payload>& event, const std::type_identity_t<Payload>& request = {}) {
    EventDispatcher::dispatchEvent(event, request);
    settle();
  }
  // Finds NPCs of the scene the role is in and gives 0 for the rest. Whoever needs an NPC
  // elsewhere has to move the role there first.
  std::int64_t handleOf(int npcId) {
    for (const auto& [handle, entity] : stageOf(role()).entities())
      if (entity.entityType == EEntityType::enNpc && entity.entityId == npcId) return handle;
    return 0;
  }
  QuestState stateOf(int qid) {
    settle();
    return questCache().getQuestState(qid);
  }
  // Gives the first stack of the item, or 0 if the bag has none.
  std::int64_t guidOf(std::uint32_t itemId) {
    for (const Stack& stack : bagOf(role()).stacks)
      if (stack.baseData.wItemId == itemId) return stack.baseData.guid;
    return 0;
  }
  /// Accepts the quest, does `deeds`, and hands it in.
  void play(int qid, const std::function<void()>& deeds) {
    // Tries the two wrong ways as well: handing in before the deeds and handing in to NPC 605 must
    // both leave the state as it was. A quest without a giver has to be under way already when
    // this is called. A failed check ends this function but not the test that called it.
    SCOPED_TRACE(qid);
    const QuestRow& quest = *QuestReader::getQuestInfo(qid);
    if (quest.prom.npc != 0) {
      ASSERT_EQ(stateOf(qid), QUEST_STATE_CANACCEPT);
      ask(QUEST_NPC_ACCEPT_QUEST, {handleOf(quest.prom.npc), qid});
    }
    ask(QUEST_NPC_FINISH_QUEST, {handleOf(quest.comp.npc), qid});  // too early
    ASSERT_EQ(stateOf(qid), QUEST_STATE_ACCEPTING);
    deeds();
    ask(QUEST_NPC_FINISH_QUEST, {handleOf(605), qid});  // to the wrong NPC
    ASSERT_EQ(stateOf(qid), QUEST_STATE_FINISHING);
    ask(QUEST_NPC_FINISH_QUEST, {handleOf(quest.comp.npc), qid});
    ASSERT_EQ(stateOf(qid), QUEST_STATE_NULL);
  }
};

}  // namespace

TEST_F(QuestRules, TheMainStoryCarriesANewRoleToTheCavernsLevel) {
  enterGame();
  // Quest 3 comes after quest 1, so asking for it this early has no effect.
  ask(QUEST_NPC_ACCEPT_QUEST, {handleOf(HEALER), 3});
  EXPECT_EQ(stateOf(3), QUEST_STATE_NULL);

  play(1, [&] { ask(QUEST_TALK_NPC, {1, ELDER}); });
  play(3, [&] {
    for (int i = 0; i < 5; ++i) role().notify(Gathered{480001});
  });
  play(4, [&] {
    // Takes away what is left of the cake, talks to the healer and tells how many she has given.
    // The first loss is made good and a second one soon after is not, but an hour later she gives
    // again, so nobody is stuck with the quest.
    const auto loseAndAskForMore = [&] {
      take(role(), {item(CAKE)});
      role().notify(NpcTalkedTo{HEALER});
      return bagOf(role()).count(CAKE);
    };
    EXPECT_EQ(loseAndAskForMore(), 1);
    EXPECT_EQ(loseAndAskForMore(), 0) << "or she would be a source of gifts";
    skipTime(3600);
    role().notify(NpcTalkedTo{HEALER});
    ask(QUEST_TURNIN_ITEM, {guidOf(CAKE), 1});
    EXPECT_EQ(bagOf(role()).count(CAKE), 0);
  });
  play(2, [&] {
    // Quest 2 wants three badgers, and two fights with two each bring four. It is the foes that
    // count and not the fights.
    role().notify(FightWon{613, {BADGER, BADGER}});
    role().notify(FightWon{614, {BADGER, BADGER}});
  });
  // Here the fight with the NPC itself counts, so the list of foes can be empty.
  play(5, [&] { role().notify(FightWon{COACH, {}}); });
  play(6, [&] {
    // The wrong dungeon must leave both counters at 0; the mill then finishes the quest.
    countForQuests(role(), EQuestTargetType::qtEnterFuben, CAVERN);
    settle();
    EXPECT_THAT(questCache().getTarceTaskWithQID(6)->value,
                ElementsAre(0, 0));  // still leads to the ferryman
    countForQuests(role(), EQuestTargetType::qtEnterFuben, MILL);
  });
  // Nothing but the rewards of the quests has raised the role, so a smaller reward in the tables
  // can break this.
  EXPECT_EQ(role().actor.level, 10);
  EXPECT_THAT(questCache().getCanAcceptQuestList(), ElementsAre(101, 7, 13));
}

/// The tracker keeps it on its second tab.
TEST_F(QuestRules, WhoAcceptsAChapterOfABookReadsWhereToFindIt) {
  constexpr int CHAPTER = 103, KEEPER_OF_THE_SHRINE = 606;
  // The level and the two chapters before it are what the giver asks for.
  raiseToLevel(role(), QuestReader::getQuestInfo(CHAPTER)->level);
  for (const int earlier : {101, 102}) skipQuest(role(), earlier);
  enterGame();
  ask(QUEST_NPC_ACCEPT_QUEST, {handleOf(KEEPER_OF_THE_SHRINE), CHAPTER});
  waitFor("这件事记在左边的“天书”里");
}

TEST_F(QuestRules, AfterTheStoryEachDayBeginsOneErrand) {
  constexpr double DAY = 24 * 3600;
  // With all other types of quest skipped, only the daily errands remain.
  for (const QuestRow* quest : QuestReader::getQuests())
    if (quest->type != EQuestType::qtDayLoop) skipQuest(role(), quest->id);
  const auto errands = [this] {
    wait(1);
    std::vector<int> qids;
    for (const QuestCache::Accepted& quest : questCache().getQueryQuest()) qids.push_back(quest.qid);
    return qids;
  };
  enterGame();
  const std::vector<int> first = errands();
  ASSERT_EQ(first.size(), 1);
  // An errand given up is gone for the day. Neither asking for one nor entering again may bring
  // another.
  ask(QUEST_GIVEUP_ONCE_QUEST, {first[0]});
  ask(QUEST_GET_HUAN_QUEST);
  enterGame();
  EXPECT_THAT(errands(), ElementsAre()) << "it would come back at once";

  skipTime(DAY);
  const std::vector<int> second = errands();
  ASSERT_EQ(second.size(), 1);
  EXPECT_NE(second, first);
  FlowManager::backToLogin();
  settle();
  // A week away adds nothing: the errand that was left undone is still the only one.
  skipTime(7 * DAY);
  enterGame();
  EXPECT_EQ(errands(), second) << "they do not pile up";

  meetQuestTargets(role(), second[0]);
  // The NPC is looked up in the scene of the role, so it has to be there before the errand can be
  // handed in.
  const QuestRow::Place& giver = QuestReader::getQuestInfo(second[0])->comp;
  moveToScene(role(), giver.scene, {20, 20});
  wait(4);
  ask(QUEST_NPC_FINISH_QUEST, {handleOf(giver.npc), second[0]});
  // Handing in the old errand makes room for the one of the current day.
  EXPECT_EQ(errands().size(), 1) << "that of today";
}

/// Rewards that stand still would be worth nothing a few levels later.
TEST_F(QuestRules, TheErrandOfTheDayPaysWhatIsFeltAtEachLevel) {
  for (const QuestRow* quest : QuestReader::getQuests())
    if (quest->type != EQuestType::qtDayLoop) skipQuest(role(), quest->id);
  enterGame();
  for (const int level : {12, 20, 30, 40}) {
    SCOPED_TRACE(level);
    // An unfinished errand would stay and keep the next one away, so it is given up before the day
    // changes.
    for (const QuestCache::Accepted& yesterday : questCache().getQueryQuest())
      ask(QUEST_GIVEUP_ONCE_QUEST, {yesterday.qid});
    raiseToLevel(role(), level);
    skipTime(24 * 3600);
    wait(3);
    ASSERT_EQ(questCache().getQueryQuest().size(), 1);
    const int qid = questCache().getQueryQuest().front().qid;
    // Ten errands must bring more than four fifths of what the next level costs. If that were
    // 1000, an errand would have to pay more than 80.
    EXPECT_GT(QuestReader::getQuestInfo(qid)->awards.front().count * 10,
              levelupexps::get(level + 1) * 8 / 10);
  }
}

/// Whoever beats a beast of that name believes to have done what the quest asks for.
TEST_F(QuestRules, WhomAQuestAsksToBeatHasNoNamesakeInTheCavern) {
  // Collects the foes of every floor first. Names are compared below and not ids, because the name
  // is what a player sees.
  std::vector<int> foes;
  for (const DungeonRow* floor : fubensReader::getFloors(CAVERN))
    foes.insert(foes.end(), floor->foes.begin(), floor->foes.end());
  for (const QuestRow* quest : QuestReader::getQuests())
    for (const QuestRow::Target& target : quest->targets)
      if (const MonsterRow* wanted = monstersReader::getMonstersConfig(target.id);
          wanted && target.type == Define::EQuestTargetType::qtMonster)
        for (const int foe : foes)
          if (const NpcRow* npc = scenesReader::findNpcInfo(foe)) EXPECT_NE(npc->name, wanted->name);
}

TEST_F(QuestRules, TeleportsWornPiecesSkillsAndNpcFightsCount) {
  // Opens the way to 9 and to 103, while the rewards further down supply the levels.
  skipQuest(role(), 7);
  skipQuest(role(), 102);
  enterGame();
  for (const int qid : {1, 2, 3, 4, 5})
    give(role(), {QuestReader::getQuestInfo(qid)->awards.front()});  // levels

  play(9, [&] {
    // Another teleport is reported first and must not count. The right one is then really walked
    // through, which leaves the role in another scene.
    role().notify(TeleportPassed{104002});
    EXPECT_EQ(stateOf(9), QUEST_STATE_ACCEPTING);
    ask(MAP_GOTO_AND_PASS, {MapPlace{104001, {1, 14, 2}}});
    waitUntil([&] { return questCache().getQuestState(9) == QUEST_STATE_FINISHING; }, 60);
    wait(4);
    // Back to the first scene, or play() would not find the NPC who takes the quest.
    moveToScene(role(), 1, {20, 20});
    wait(4);
  });
  // The helmet is there to be worn because accepting the quest hands it out.
  play(10, [&] { wear(role(), guidOf(HELMET)); });
  play(11, [&] {
    // The skill with the next id is not the one asked for and must leave the quest open.
    setSkill(role(), MILLSTONE_FIST + 1);
    EXPECT_EQ(stateOf(11), QUEST_STATE_ACCEPTING);
    setSkill(role(), MILLSTONE_FIST);
  });
  play(103, [&] {
    ask(QUEST_TALK_NPC, {103, 101});
    // A fight against another foe doesn't count, even with the talk already done.
    role().notify(FightWon{COACH, {401010004}});
    EXPECT_EQ(stateOf(103), QUEST_STATE_ACCEPTING);
    role().notify(FightWon{RUFFIAN_OF_THE_ADVENTURE, {401010003}});
  });
}

TEST_F(QuestRules, WhoHasSnacksGetsThoseOfTheQuestAllTheSame) {
  constexpr int SNACK_QUEST = 4;
  // Skipping the quest before it and reaching its level make quest 4 acceptable.
  skipQuest(role(), SNACK_QUEST - 1);
  raiseToLevel(role(), SNACK_QUEST);
  give(role(), {item(CAKE, 6)});
  enterGame();
  ask(QUEST_NPC_ACCEPT_QUEST, {handleOf(HEALER), SNACK_QUEST});
  // Six were there and the quest adds its own, so seven: owning the item is no reason to withhold
  // the gift.
  EXPECT_EQ(bagOf(role()).count(CAKE), 7);
}

TEST_F(QuestRules, GivingAQuestUpBringsNoFurtherGifts) {
  constexpr int TRY_ON = 10, GIVER = 612;
  skipQuest(role(), 9);
  raiseToLevel(role(), 5);
  enterGame();
  std::int64_t received = 0;
  // Five rounds of accepting and giving up. The helmet is taken away each time, so that having one
  // can't be the reason why no further one comes. Two rounds bring a gift and the others none.
  for (int tries = 0; tries < 5; ++tries) {
    ask(QUEST_NPC_ACCEPT_QUEST, {handleOf(GIVER), TRY_ON});
    ask(QUEST_GIVEUP_ONCE_QUEST, {TRY_ON});
    const std::int64_t count = bagOf(role()).count(HELMET);
    take(role(), {item(HELMET, count)});
    received += count;
  }
  EXPECT_EQ(received, 2);

  // The limit on gifts depends on the time, so a clock that is set back must not stretch it.
  pv::Clock::setByHand("2019-12-01 12:00:00", "UTC");
  ask(QUEST_NPC_ACCEPT_QUEST, {handleOf(GIVER), TRY_ON});
  EXPECT_EQ(bagOf(role()).count(HELMET), 1) << "nobody waits until the clock that was set back has caught up";
}

TEST_F(QuestRules, ABetterHatThanTheOneAskedForCounts) {
  constexpr int GIVER = 612, HELMET_QUEST = 10, BETTER_HAT = 21110;
  skipQuest(role(), HELMET_QUEST - 1);
  // The hat has a level of its own, without which it could not be worn.
  raiseToLevel(role(), rowOf(BETTER_HAT).level);
  give(role(), {item(BETTER_HAT)});
  enterGame();
  wear(role(), guidOf(BETTER_HAT));
  ask(QUEST_NPC_ACCEPT_QUEST, {handleOf(GIVER), HELMET_QUEST});
  // Worn before the quest was accepted, the hat finishes it at once, and the helmet that would
  // otherwise be given stays away.
  EXPECT_EQ(stateOf(HELMET_QUEST), QUEST_STATE_FINISHING);
  EXPECT_EQ(bagOf(role()).count(HELMET), 0);
}

/// In an older world the quest may have been accepted with that hat on the head.
TEST_F(QuestRules, WhatIsWornAtTheEntryCountsForAQuestUnderWay) {
  constexpr int HELMET_QUEST = 10;
  // All of this happens before the entry, so no event of putting something on reaches the quest;
  // the entry itself has to look at what is worn.
  acceptQuest(role(), HELMET_QUEST);
  raiseToLevel(role(), 20);
  outfit(role());
  enterGame();
  EXPECT_EQ(stateOf(HELMET_QUEST), QUEST_STATE_FINISHING);
}

TEST_F(QuestRules, ACompanionWhoRestsCountsAsRecruited) {
  constexpr int SHEN = 1011, COMPANION_QUEST = 13, COMPANION_GUIDE = 101;
  // This player has no client of its own: messages are sent as they are and the answers read from
  // what came back.
  OtherPlayer& stone = join("石头");
  recruitKnight(stone.role(), SHEN);
  // Sends the companion to rest. She still belongs to the player, and that is what the quest has
  // to look at.
  stone.send(Protos::ClientKickKnightErrant{.id = SHEN});
  acceptQuest(stone.role(), COMPANION_QUEST);
  stone.send(Protos::ClientQueryQuest{});
  // Both targets are met although the quest came last, and the guide for recruiting has nothing
  // left to teach.
  EXPECT_THAT(stone.last<Protos::ServerQueryQuest>().sche_list.back().value, ElementsAre(1, 1));
  EXPECT_THAT(stone.last<Protos::ServerRepGuideInfo>().guideList, testing::Contains(COMPANION_GUIDE));
}

TEST_F(QuestRules, ASkillLearnedEarlierCounts) {
  // Learned before the quest is accepted, so progress can't come from the act of learning.
  setSkill(role(), MILLSTONE_FIST, 3);
  acceptQuest(role(), 11);
  enterGame();
  EXPECT_EQ(stateOf(11), QUEST_STATE_FINISHING);
}

TEST_F(QuestRules, SideQuestsCanBeGivenUpOrBoughtOff) {
  enterGame(demoRole());
  ask(QUEST_GIVEUP_ONCE_QUEST, {6});
  // Quest 6 is no side quest, so the request to give it up changes nothing.
  EXPECT_EQ(stateOf(6), QUEST_STATE_ACCEPTING);
  ask(QUEST_NPC_ACCEPT_QUEST, {handleOf(612), 7});
  ask(QUEST_GIVEUP_ONCE_QUEST, {7});
  // play() accepts quest 7 again and so proves that it came back after being given up. Paying
  // replaces the deeds alone; the quest must still be handed in.
  play(7, [&] { ask(QUEST_QUICK_FINISH, {7}); });

  // Empties the cache, so that the state of quest 2 can only come from the list asked for here.
  questCache() = {};
  ask(QUEST_REQ_QUEST_LIST);
  EXPECT_EQ(stateOf(2), QUEST_STATE_FINISHING);
  ask(QUEST_FLASH_MOVE, {1100001, 4, 19});
  EXPECT_EQ(stageOf(role()).scene.id, 1100001);
}

// Goes through the tables and not through play: each quest must have its texts, its NPCs in the
// right scenes and targets that a tap can reach. A row added to the tables is checked here without
// further work.
TEST_F(QuestRules, EveryQuestHasItsTextsAndItsPeople) {
  enterGame();
  for (const QuestRow* quest : QuestReader::getQuests()) {
    SCOPED_TRACE(quest->id);
    EXPECT_EQ(LanguageReader::getTaskNameLanguage(quest->name).targets.size(), quest->targets.size());
    EXPECT_FALSE(quest->finishDialog.empty());
    // A quest has a dialog for accepting exactly when it has a giver; one that starts by itself
    // has nobody to speak it.
    EXPECT_EQ(quest->acceptDialog.empty(), quest->prom.npc == 0);
    std::vector<std::vector<int>> pages{quest->acceptDialog, quest->finishDialog};
    for (const QuestRow::Target& target : quest->targets) pages.push_back(target.dialog);
    for (const auto& page : pages)
      for (const int line : page) LanguageReader::getNPCDialogParam(line, "", 1);  // logs a missing one

    // A tap on a target's NPC leads to the first open target, so a free choice has at most one such NPC.
    if (quest->needFinishCnt > 0)
      for (const QuestRow::Target& target : quest->targets | std::views::drop(1))
        EXPECT_TRUE(target.type == EQuestTargetType::qtCollect || target.findnpc == 0);

    // Compares each item given as a reward with all that the coach teaches.
    for (const Cost& award : quest->awards)
      for (const NpcRow::Lesson& lesson : scenesReader::findNpcInfo(COACH)->learnInfo)
        EXPECT_FALSE(award.type == number(EAwardType::qatItem) && rowOf(award.id).effect == lesson.skillId)
            << "whoever has learned the art already can't use its book";

    for (const QuestRow::Target& target : quest->targets)
      for (const SceneRow* scene : scenesReader::getScenes())
        for (const MonsterCenter& centre : scene->monsterCenters)
          if (target.type == EQuestTargetType::qtMonster && target.id == centre.entityId &&
              scene->linkGroup == SpecialMapsConfig::WORLD_GROUP)
            EXPECT_NE(centre.npc, 0) << "no tap starts a fight with the prey in " << scene->name;

    // The giver may be missing, as for quests that start by themselves. Otherwise the NPC must
    // exist, stand in the scene the quest names and be of a kind that talks when tapped, or the
    // quest could not be accepted or handed in.
    for (const QuestRow::Place& place : {quest->prom, quest->comp}) {
      if (place.npc == 0) continue;
      const NpcRow* npc = scenesReader::findNpcInfo(place.npc);
      ASSERT_TRUE(npc);
      EXPECT_EQ(npc->scene, place.scene);
      EXPECT_FALSE(npc->hasType(NPC_TYPE_FIGHT | NPC_TYPE_TELEPORT | NPC_TYPE_NPCOPENUI))
          << "opens no dialog";
    }
  }
}
