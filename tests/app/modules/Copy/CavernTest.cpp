// How hard the cavern, the adventure and the boss of the hill are for players who make something of
// themselves, but not much.
#include "GameTest.h"
#include "config/Drops.h"
#include "config/Dungeons.h"
#include "config/Formations.h"
#include "config/Monsters.h"
#include "config/Scenes.h"
#include "rules/Equipment.h"
#include "rules/Knights.h"
#include "rules/Skills.h"
#include "rules/dungeon/Dungeons.h"
#include "rules/fight/Fights.h"
#include "schema/binary/battlearray.h"

using namespace standin;

namespace {

// The limits below are fractions of FIGHTS: half is 2, so "more than half" means at least 3 of 4,
// and three quarters is 3.
constexpr int CAVERN = 2, SABRE = 35002, SWEEP = 214001, FIGHTS = 4;
constexpr int RUNS = 10;  // before the one of the echoes

// Builds players of a given level and lets them fight NPCs of the real tables on the server,
// counting victories, life left and time. A test calls newPlayer first, picks a foe with foeOn or
// by its id, and passes both to fight, which returns only when its last fight is over.
class Cavern : public GameTest {
 protected:
  /// What he wears is a little old, and his arts and companions are behind him.
  Role& newPlayer(int level) { return newPlayer(level, companionsAt(level), level * 6 / 10); }
  // At most four companions can be asked for, since the table below has no more. The shorter form
  // takes their number from companionsAt and their level as six tenths of the player's, so 30
  // gives 18.
  Role& newPlayer(int level, int companions, int levelOfCompanions) {
    Role& role = newRole(std::to_string(level) + "级");
    // The outfit is chosen between two raises and so belongs to the lower level: 25 for a player
    // of 30, 10 for one of 12, and 5 for one of 5, who gets no older gear.
    raiseToLevel(role, std::max(level - 5, std::min(level, 10)));
    outfit(role);
    raiseToLevel(role, level);
    for (int slot = 0; const int art : {SABRE, SWEEP}) {
      setSkill(role, art, level / 2);
      mountSkill(role, art, slot++);
    }
    skipTime(60);  // the server limits the logins of a minute
    OtherPlayer& player = join(role);
    // The player takes position 2, which none of the companions uses.
    Protos::ClientSaveBattleArrayData lineUp{.battleArrayType = Define::number(LineUpType::attack),
                                             .battleArrayId = Formation::NONE,
                                             .actorPosIdx = 2};
    constexpr std::pair<int, std::uint8_t> COMPANIONS[] = {{1011, 1}, {1012, 3}, {1013, 8}, {1014, 7}};
    for (const auto& [id, position] : std::span(COMPANIONS).first(static_cast<std::size_t>(companions))) {
      // Experience is added in steps of 1000 and the level is read afresh after each, so the
      // wanted level must be one a companion can reach, or the loop would not end.
      recruitKnight(role, id);
      while (findKnight(role, id)->level < levelOfCompanions) addKnightExperience(role, id, 1000);
      lineUp.zfPosList.push_back({.id = static_cast<std::uint32_t>(id), .posIdx = position});
    }
    player.send(lineUp);
    return role;
  }
  // The number goes up at 10, 15, 25 and 35: level 9 has none, level 10 has one and level 35 has
  // four.
  static int companionsAt(int level) {
    return level < 10 ? 0 : level < 15 ? 1 : level < 25 ? 2 : level < 35 ? 3 : 4;
  }

  // Runs count from 0 but floors from 1, so run 0, floor 1 is index 0. A floor beyond the table
  // throws through at(). The id returned need not be an NPC, as some floors hold a box.
  static int foeOn(int run, int floor) {
    const auto floors = fubensReader::getFloors(CAVERN);
    return floors.at(static_cast<std::size_t>(run * FLOORS_OF_A_RUN + floor - 1))->foes.front();
  }

  struct Record {
    int won = 0;
    int lifeLeft = 0;  // in percent, on average
  };
  /// Some fights with that NPC. The role rests before each.
  Record fight(Role& role, int npcId, int fights = FIGHTS) {
    using enum Define::PropertyIndex;
    // The id has to belong to an NPC, because the result is used without a check. Callers that may
    // meet a box look it up first.
    const NpcRow& npc = *scenesReader::findNpcInfo(npcId);
    Record record;
    for (int each = 0; each < fights; ++each) {
      setProperties(role, {{P_HP, role.actor.maxHp}, {P_MP, role.actor.maxMp}});
      // The callback writes to the local record by reference. That holds because the loop below
      // does not let go before the fight has ended.
      startFight(role, {.monsterIds = npc.fighters,
                        .isSparring = npc.hasType(Define::NPC_TYPE_COMPARE),
                        .onEnd = [&record](Role&, const FightEnded& end) {
                          record.won += end.outcome == FightOutcome::won;
                        }});
      while (isFighting(role)) skipTime(0.1);
      // Read before the next round restores the life. Each share is rounded down before it is
      // added: 75 percent in each of four fights gives 18 four times, so 72 and not 75.
      record.lifeLeft += 100 * role.actor.hp / role.actor.maxHp / fights;
    }
    return record;
  }
};

}  // namespace

TEST_F(Cavern, EveryLevelHasARunToWinAndOneToLose) {
  const DungeonRow& cavern = *fubensReader::getFubenConfig(CAVERN);
  for (const int level : {12, 20, 30, 40, 50}) {
    SCOPED_TRACE(level);
    Role& player = newPlayer(level);
    const int run = (level - cavern.minLevel) / FLOORS_OF_A_RUN;  // made for him
    EXPECT_EQ(fight(player, foeOn(run, FLOORS_OF_A_RUN - 1)).won, FIGHTS);
    // A player in the first run has none before it and meets the boss of his own run instead.
    EXPECT_GT(fight(player, foeOn(std::max(run - 1, 0), FLOORS_OF_A_RUN)).won, FIGHTS / 2);
    EXPECT_LE(fight(player, foeOn(run + 1, FLOORS_OF_A_RUN)).won, FIGHTS / 2);
  }
}

TEST_F(Cavern, EachRunRisesToABossWhoCanBeBeaten) {
  const DungeonRow& cavern = *fubensReader::getFubenConfig(CAVERN);
  for (int run = 0; run < RUNS; ++run) {
    SCOPED_TRACE(run);
    // The level is the last one belonging to this run, just before the next run begins.
    Role& player = newPlayer(cavern.minLevel + (run + 1) * FLOORS_OF_A_RUN - 1);
    // The boss comes first because his lifeLeft is the measure for the guards: they must leave the
    // player strictly more.
    const Record boss = fight(player, foeOn(run, FLOORS_OF_A_RUN));
    EXPECT_GT(boss.won, 0);
    for (int floor = 1; floor < FLOORS_OF_A_RUN; ++floor) {
      if (!scenesReader::findNpcInfo(foeOn(run, floor))) continue;  // a box
      const Record guards = fight(player, foeOn(run, floor), 2);
      EXPECT_EQ(guards.won, 2) << floor;
      EXPECT_GT(guards.lifeLeft, boss.lifeLeft) << floor;
    }
  }
}

TEST_F(Cavern, TheEchoesAtItsEndAreAMatchAtAnyLevel) {
  for (const int level : {60, 80}) {
    SCOPED_TRACE(level);
    Role& player = newPlayer(level);
    // Taken after newPlayer, which itself skips 60 seconds that must not count as fighting. The
    // same holds for the other tests that measure time.
    const std::uint32_t began = shortTime();
    for (int floor = 1; floor <= FLOORS_OF_A_RUN; ++floor)
      EXPECT_GE(fight(player, foeOn(RUNS, floor)).won, FIGHTS / 2) << floor;
    // Asks for more than 30 seconds on average over all floors and fights, not for each single
    // fight.
    EXPECT_GT(shortTime() - began, FLOORS_OF_A_RUN * FIGHTS * 30) << "they take more than a few blows";
  }
}

/// Each floor is richer than its like in the run before, and none is richer than its boss.
TEST_F(Cavern, WhatIsWonGrowsWithTheDepth) {
  std::array<std::int64_t, FLOORS_OF_A_RUN> above{};
  for (std::size_t index = 0; const DungeonRow* floor : fubensReader::getFloors(CAVERN)) {
    SCOPED_TRACE(floor->desc);
    const NpcRow* npc = scenesReader::findNpcInfo(floor->foes.front());
    std::int64_t silver = 0;
    // A floor without an NPC holds its foe directly, so that id is itself looked up as a monster.
    for (const int id : npc ? npc->fighters : std::vector{floor->foes.front()})
      for (const Cost& drop : scriptdrops::awardsOf(monstersReader::getMonstersConfig(id)->dropId))
        if (drop.type == number(Define::EAwardType::qatMoney)) silver += drop.count;
    // Counts through the run from 0 to the boss and starts again. The array still holds the
    // previous run from this place on, and the current run before it. That is why a guard is
    // compared with its own place and the boss with the places before him. Equal sums pass, and
    // the first run is compared with zeros.
    const std::size_t place = index++ % FLOORS_OF_A_RUN;
    if (place + 1 < FLOORS_OF_A_RUN)
      EXPECT_GE(silver, above[place]);
    else
      EXPECT_GE(silver, std::ranges::max(std::span(above).first(place)));
    above[place] = silver;
  }
}

/// It is marked as one of level 30.
TEST_F(Cavern, TheBossOfTheHillBeatsWhoComesTooEarly) {
  constexpr int RHINO = 637;
  int early = 0, timely = 0;
  for (const int level : {18, 22}) early += fight(newPlayer(level), RHINO).won;
  for (const int level : {31, 33}) timely += fight(newPlayer(level), RHINO).won;
  EXPECT_EQ(early, 0);
  // Both levels are added up, so all eight fights have to be won.
  EXPECT_EQ(timely, 2 * FIGHTS);
}

TEST_F(Cavern, AMasterIsAMatchForHisPupilsAtAnyLevel) {
  constexpr int MASTER = 603;
  for (const int level : {15, 25, 45}) {
    SCOPED_TRACE(level);
    Role& pupil = newPlayer(level);
    const std::uint32_t began = shortTime();
    EXPECT_GE(fight(pupil, MASTER).won, FIGHTS / 2);
    // Four fights have to last more than 120 seconds together.
    EXPECT_GT(shortTime() - began, FIGHTS * 30) << "it takes more than a few blows";
  }
}

/// It is open to all levels, and pays by the player's own.
TEST_F(Cavern, TheStrongestFoeOfTheAdventureIsAShortFightAtAnyLevel) {
  constexpr int RUFFIAN = 635;
  for (const int level : {5, 14, 25, 40}) {
    SCOPED_TRACE(level);
    Role& player = newPlayer(level);
    const std::uint32_t began = shortTime();
    EXPECT_EQ(fight(player, RUFFIAN).won, FIGHTS);
    // A whole number of seconds per fight, rounded down, so results from 19 to 59 pass.
    const std::uint32_t seconds = (shortTime() - began) / FIGHTS;
    EXPECT_GT(seconds, 18U) << "it takes more than a few blows";
    EXPECT_LT(seconds, 60U);
  }
}

/// The story asks for a victory, so that whoever has trained his friends must not be worse off than alone.
TEST_F(Cavern, GoodFriendsAreNoBurdenAgainstTheMaster) {
  constexpr int MASTER = 603;
  for (const auto& [level, friends] : {std::pair{17, 0}, {18, 2}, {20, 4}}) {
    SCOPED_TRACE(friends);
    // Here the friends are as high as the player, unlike in the shorter form of newPlayer. Three
    // victories of four are enough.
    EXPECT_GE(fight(newPlayer(level, friends, level), MASTER).won, FIGHTS * 3 / 4);
  }
}
