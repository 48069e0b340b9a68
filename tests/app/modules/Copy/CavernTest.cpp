// How hard the bosses are, in the cavern for a player who makes little of his companions and arts.
#include "GameTest.h"
#include "config/Dungeons.h"
#include "config/Scenes.h"
#include "rules/Equipment.h"
#include "rules/Knights.h"
#include "rules/Skills.h"
#include "rules/dungeon/Dungeons.h"
#include "rules/fight/Fights.h"

using namespace standin;

namespace {

constexpr int CAVERN = 2, KNIGHT = 1011, SABRE = 35002, SWEEP = 214001, FIGHTS = 3;

class Cavern : public GameTest {
 protected:
  Role& newPlayer(int level) { return newPlayer(level, level / 2); }
  Role& newPlayer(int level, int artLevel) {
    Role& role = newRole(std::to_string(level) + "级");
    raiseToLevel(role, level - 5);
    outfit(role);  // what he wears is a little old
    raiseToLevel(role, level);
    for (int slot = 0; const int art : {SABRE, SWEEP}) {
      setSkill(role, art, artLevel);
      mountSkill(role, art, slot++);
    }
    recruitKnight(role, KNIGHT);
    role.notify(KnightRecruited{KNIGHT});
    skipTime(60);  // the server limits the logins of a minute
    return join(role).role();
  }
  /// How many of three fights with that NPC the role wins. It rests before each.
  int victories(Role& role, int npcId) {
    using enum Define::PropertyIndex;
    int won = 0;
    for (int fight = 0; fight < FIGHTS; ++fight) {
      setProperties(role, {{P_HP, role.actor.maxHp}, {P_MP, role.actor.maxMp}});
      startFight(
          role, {.monsterIds = scenesReader::findNpcInfo(npcId)->fighters,
                 .onEnd = [&won](Role&, const FightEnded& end) { won += end.outcome == FightOutcome::won; }});
      while (isFighting(role)) skipTime(0.1);
    }
    return won;
  }
};

}  // namespace

TEST_F(Cavern, EachRunHasGuardsToBeatAndABossToComeBackFor) {
  const DungeonRow& cavern = *fubensReader::getFubenConfig(CAVERN);
  int guards = 0, bosses = 0, earlierBosses = 0, fights = 0;
  for (const std::size_t run : {3, 4, 5, 6}) {
    Role& player = newPlayer(cavern.minLevel + static_cast<int>(run - 1) * FLOORS_OF_A_RUN);
    guards += victories(player, cavern.guards.at(run - 1));
    bosses += victories(player, cavern.bosses.at(run - 1));
    earlierBosses += victories(player, cavern.bosses.at(run - 2));
    fights += FIGHTS;
  }
  EXPECT_EQ(guards, fights);
  EXPECT_LT(bosses, fights / 2) << "whoever may just enter can lose";
  EXPECT_GT(earlierBosses, fights * 3 / 4) << "and wins five levels later";
}

/// It is marked as one of level 30.
TEST_F(Cavern, TheBossOfTheHillBeatsWhoComesTooEarly) {
  constexpr int RHINO = 637, BEYOND_LEVEL = 9;
  int early = 0, timely = 0;
  for (const int level : {18, 22}) early += victories(newPlayer(level, level + BEYOND_LEVEL), RHINO);
  for (const int level : {31, 33}) timely += victories(newPlayer(level), RHINO);
  EXPECT_EQ(early, 0);
  EXPECT_EQ(timely, 2 * FIGHTS);
}
