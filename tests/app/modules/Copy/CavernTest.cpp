// How hard the cavern and the boss of the hill are for players who make something of themselves, but not
// much.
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

constexpr int CAVERN = 2, SABRE = 35002, SWEEP = 214001, FIGHTS = 4;

class Cavern : public GameTest {
 protected:
  /// What he wears is a little old, and his arts and companions are behind him.
  Role& newPlayer(int level) { return newPlayer(level, companionsAt(level), level * 6 / 10); }
  Role& newPlayer(int level, int companions, int levelOfCompanions) {
    Role& role = newRole(std::to_string(level) + "级");
    raiseToLevel(role, std::max(level - 5, 10));
    outfit(role);
    raiseToLevel(role, level);
    for (int slot = 0; const int art : {SABRE, SWEEP}) {
      setSkill(role, art, level / 2);
      mountSkill(role, art, slot++);
    }
    skipTime(60);  // the server limits the logins of a minute
    OtherPlayer& player = join(role);
    Protos::ClientSaveBattleArrayData lineUp{.battleArrayType = Define::number(LineUpType::attack),
                                             .battleArrayId = Formation::NONE,
                                             .actorPosIdx = 2};
    constexpr std::pair<int, std::uint8_t> COMPANIONS[] = {{1011, 1}, {1012, 3}, {1013, 8}, {1014, 7}};
    for (const auto& [id, position] : std::span(COMPANIONS).first(static_cast<std::size_t>(companions))) {
      recruitKnight(role, id);
      while (findKnight(role, id)->level < levelOfCompanions) addKnightExperience(role, id, 1000);
      lineUp.zfPosList.push_back({.id = static_cast<std::uint32_t>(id), .posIdx = position});
    }
    player.send(lineUp);
    return role;
  }
  static int companionsAt(int level) { return level < 15 ? 1 : level < 25 ? 2 : level < 35 ? 3 : 4; }

  /// How many of some fights with that NPC the role wins. It rests before each.
  int victories(Role& role, int npcId, bool isSparring = false) {
    using enum Define::PropertyIndex;
    int won = 0;
    for (int fight = 0; fight < FIGHTS; ++fight) {
      setProperties(role, {{P_HP, role.actor.maxHp}, {P_MP, role.actor.maxMp}});
      startFight(
          role, {.monsterIds = scenesReader::findNpcInfo(npcId)->fighters,
                 .isSparring = isSparring,
                 .onEnd = [&won](Role&, const FightEnded& end) { won += end.outcome == FightOutcome::won; }});
      while (isFighting(role)) skipTime(0.1);
    }
    return won;
  }
};

}  // namespace

TEST_F(Cavern, EveryLevelHasARunToWinAndOneToLose) {
  const DungeonRow& cavern = *fubensReader::getFubenConfig(CAVERN);
  for (const int level : {12, 20, 30, 40, 50}) {
    SCOPED_TRACE(level);
    Role& player = newPlayer(level);
    const auto run = static_cast<std::size_t>((level - cavern.minLevel) / FLOORS_OF_A_RUN);  // made for him
    EXPECT_EQ(victories(player, cavern.guards.at(run)), FIGHTS);
    EXPECT_GT(victories(player, cavern.bosses.at(run > 0 ? run - 1 : 0)), FIGHTS / 2);
    EXPECT_LT(victories(player, cavern.bosses.at(run + 1)), FIGHTS / 2);
  }
}

TEST_F(Cavern, GuardsFurtherDownLeaveNoLessSilver) {
  std::int64_t above = 0;
  for (const int npcId : fubensReader::getFubenConfig(CAVERN)->guards) {
    const NpcRow& guard = *scenesReader::findNpcInfo(npcId);
    std::int64_t silver = 0;
    for (const int monsterId : guard.fighters)
      for (const Cost& drop : scriptdrops::awardsOf(monstersReader::getMonstersConfig(monsterId)->dropId))
        if (drop.type == number(Define::EAwardType::qatMoney)) silver += drop.count;
    EXPECT_GE(silver, above) << guard.name;
    above = silver;
  }
}

/// It is marked as one of level 30.
TEST_F(Cavern, TheBossOfTheHillBeatsWhoComesTooEarly) {
  constexpr int RHINO = 637;
  int early = 0, timely = 0;
  for (const int level : {18, 22}) early += victories(newPlayer(level), RHINO);
  for (const int level : {31, 33}) timely += victories(newPlayer(level), RHINO);
  EXPECT_EQ(early, 0);
  EXPECT_EQ(timely, 2 * FIGHTS);
}

TEST_F(Cavern, AMasterIsAMatchForHisPupilsAtAnyLevel) {
  constexpr int MASTER = 603;
  for (const int level : {15, 25, 45}) {
    SCOPED_TRACE(level);
    Role& pupil = newPlayer(level);
    const std::uint32_t began = shortTime();
    EXPECT_GE(victories(pupil, MASTER, /*isSparring=*/true), FIGHTS / 2);
    EXPECT_GT(shortTime() - began, FIGHTS * 30) << "it takes more than a few blows";
  }
}

/// The story asks for a victory, so that whoever has trained his friends must not be worse off than alone.
TEST_F(Cavern, GoodFriendsAreNoBurdenAgainstTheMaster) {
  constexpr int MASTER = 603;
  for (const auto& [level, friends] : {std::pair{17, 0}, {18, 2}, {20, 4}}) {
    SCOPED_TRACE(friends);
    EXPECT_GE(victories(newPlayer(level, friends, level), MASTER, /*isSparring=*/true), FIGHTS * 3 / 4);
  }
}
