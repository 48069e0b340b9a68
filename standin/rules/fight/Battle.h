#pragma once

#include <deque>
#include <map>
#include <optional>

#include "Saved.h"
#include "app/gamedefine/server/PropertyIdDef.h"
#include "rules/fight/Fights.h"
#include "schema/binary/default.h"

struct Skill;

namespace standin {

/// What a player has chosen on the fight's panel, for all further fights.
struct FightControls {
  bool isManual = false;
  int skillId = 0;
  int multiple = 1;
  SAVED(FightControls, isManual, skillId, multiple);
};

/// One fight between two sides. In each round each fighter strikes once, the fastest first, and the gauges
/// show how long each has to wait. Blows follow each other no faster than the client plays them.
class Battle {
 public:
  static constexpr double TICK = 0.1;  // seconds

  /// The role is among `own`. Fighters beyond nine a side are left out.
  Battle(Role& role, const std::vector<Combatant>& own, const std::vector<Combatant>& foes);

  /// Another player fights for the foes: his role chooses its skill as he says, and he sees all from his
  /// side.
  void admit(Role& rival);
  /// His role goes on by itself.
  void dismissRival();
  Role* rival() const { return rival_; }

  /// Shows the fighters to the players.
  void introduce() const;
  void tick();
  /// Empty while both sides stand.
  std::optional<FightOutcome> outcome() const;
  /// The rows of the foes who have fallen.
  std::vector<int> kills() const;
  /// The role as the fight has left it.
  const Combatant& self() const;
  /// Takes the buffs of the fight from a player's client, which keeps a record for each round that one was
  /// shown.
  void dropBuffs(const Role& viewer) const;

 private:
  struct Fighter : Combatant {
    std::int64_t handle = 0;
    bool isFoe = false;
    std::map<int, int> readyRound = {};  // by skill
    std::map<int, int> buffRounds = {};  // by buff
    bool hasHadBuff = false;

    bool isAlive() const { return hp > 0; }
  };
  /// What the client shows as soon as it is told, and so is told only when the blow has landed.
  struct Aftermath {
    Fighter* target = nullptr;
    int healing = 0;
    int buffId = 0, rounds = 0;
  };

  void addSide(const std::vector<Combatant>& side, bool isFoe);
  void show(pv::RecordRef message) const;
  /// Whoever commands that fighter.
  Role& playerOf(const Fighter& fighter) const;
  Protos::ServerEntityAppear appearanceOf(const Fighter& fighter, const Role& viewer) const;
  void beginRound();
  int speedOfGauges() const;
  Combatant::Art chooseArt(const Fighter& striker) const;
  Fighter& chooseTarget(Fighter& striker, const Combatant::Art& art);
  void strike(Fighter& striker);
  void wound(const Fighter& striker, Fighter& victim, int force);
  void showAftermath();
  void showBuff(const Fighter& bearer, int buffId) const;
  void showLife(const Fighter& fighter, int change) const;
  void showProperty(const Fighter& fighter, Define::PropertyIndex id, int value) const;

  Role& role_;
  Role* rival_ = nullptr;
  std::vector<Fighter> fighters_;
  std::deque<Fighter*> order_;  // of those who have yet to strike in this round
  std::vector<Aftermath> aftermath_;
  int round_ = 0;
  int pause_;  // ticks until the next blow or round
  int ticksUntilLanding_ = 0;
};

}  // namespace standin
