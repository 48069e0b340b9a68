// Turn-based fights, as other rules see them: who takes part, how one starts, and how it has ended.
#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace standin {

class Role;

/// One who takes part in a fight. Rates are in hundredths of a percent.
struct Combatant {
  static constexpr int SURE_HIT = 9500;  // as everybody has by nature
  struct Art {
    int skillId = 0;
    int level = 1;
    int layer = 0;  // an index of the skill's `subLayer`
  };

  std::int64_t entityId = 0;  // the role, or the row of the monster or companion
  std::string name = {};
  int modelId = 0;
  int level = 1;
  int slot = 0;  // 1 to 9, the front row first; 0 or a taken one: the best that is free
  int hp = 1, maxHp = 1;
  int mp = 100, maxMp = 100;  // inner force, which skills cost
  int attack = 0, defence = 0;
  int attackSpeed = 0;                             // gauge points a tenth of a second, of 10000
  int critRate = 0, dodgeRate = 0, parryRate = 0;  // hundredths of a percent
  int hitRate = SURE_HIT;                          // what is above it finds those who dodge
  int critGuard = 0;                               // taken off the critical rate of who strikes
  int relief = 0;                                  // taken off each wound
  std::vector<Art> skills = {};                    // the first that is ready is used, else the common attack
  struct Looks {
    std::uint32_t hair = 0, weapon = 0, clothes = 0, mouth = 0, eyes = 0;
  };
  std::optional<Looks> looks = {};  // of a player's role
};

/// Notified before each fight, with the role alone in the list. Hooks give it its skills, move it to its
/// place in the formation, and add its companions.
struct LineUpAsked {
  std::vector<Combatant>& fighters;
};

/// Notified just before the role is put into the fight's scene.
struct FightBegins {};

enum class FightOutcome { won, lost, retreated };

/// Notified when the role is back in its scene and has its experience and drops. A role that leaves the game
/// in an undecided fight gets no outcome.
struct FightEnded {
  FightOutcome outcome = FightOutcome::retreated;
  std::int64_t npcId = 0;
  std::vector<int> kills = {};  // rows of the monsters
};
/// Notified when the role has won, before `FightEnded` and all that follows, such as the next floor.
struct FightWon {
  std::int64_t npcId = 0;       // with whom it began; 0 for none
  std::vector<int> monsterIds;  // one for each that was beaten
};
/// Notified when the role has lent a hand in the fight that another has won.
struct FightHelped {
  FightWon fight;
};

struct FightPlan {
  std::vector<int> monsterIds = {};  // at most nine
  std::int64_t npcId = 0;            // who was challenged, if anybody
  std::int64_t handle = 0;           // of the foe in the scene, whom friends may attack too
  bool isSparring = false;           // costs neither life nor force
  std::function<void(Role&, const FightEnded&)> onEnd = {};  // called before the hooks
};

/// Refuses if the role is fighting or dead, or if a monster is unknown.
void startFight(Role& role, FightPlan plan);
bool isFighting(Role& role);
/// The nearest friend who stands by, and would lend a hand. Whoever plays the same dungeon is near.
Role* findHelper(Role& role);
/// Shows a bullet comment of the role in its fight, if it is in one.
void sendComment(Role& role, const std::string& text);

}  // namespace standin
