#pragma once

#include <deque>
#include <map>
#include <optional>

#include "Saved.h"
#include "app/gamedefine/server/PropertyIdDef.h"
#include "rules/fight/Fights.h"
#include "schema/binary/buff.h"
#include "schema/binary/default.h"
#include "schema/binary/turnbase.h"

struct Skill;

namespace standin {

class GameServer;

/// What a player has chosen on the fight's panel, for all further fights.
struct FightControls {
  bool isManual = false;
  int skillId = 0;
  int multiple = 1;
  SAVED(FightControls, isManual, skillId, multiple);
};

/// One fight between two sides, for one player or several on the first. In each round each fighter strikes
/// once, the fastest first, and the gauges show how long each has to wait. Blows follow each other no faster
/// than the client plays them.
class Battle {
 public:
  static constexpr double TICK = 0.1;  // seconds

  /// The role is among `own`. Fighters beyond nine a side are left out.
  Battle(Role& role, const std::vector<Combatant>& own, const std::vector<Combatant>& foes);

  /// Another player commands his role from now on, which is among the fighters.
  void admit(Role& player);
  /// His role goes on by itself.
  void dismiss(const Role& player);
  /// The first one sets the speed.
  const std::vector<Role*>& players() const { return players_; }
  int multiple() const;
  /// Shows the player how the battle stands.
  void introduce(const Role& player) const;

  /// Whether the role stands on the first side already, or finds a place there.
  bool hasRoomFor(const Role& role) const;
  /// Comes late to the first side.
  void reinforce(const Combatant& fighter);

  void tick();
  bool isDecided() const { return !stands(/*isFoe=*/false) || !stands(/*isFoe=*/true); }
  /// Of the players' side. Empty while both stand.
  std::optional<FightOutcome> outcome() const;
  /// The rows of the foes who have fallen.
  std::vector<int> kills() const;
  /// The role as the fight has left it.
  const Combatant& fighterOf(const Role& player) const { return find(player); }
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

  std::vector<int> freeSlots(bool isFoe) const;
  void addSide(const std::vector<Combatant>& side, bool isFoe);
  bool stands(bool isFoe) const;
  const Fighter& find(const Role& player) const;
  void show(pv::RecordRef message) const;
  /// Whoever commands that fighter; null if it goes on by itself.
  Role* playerOf(const Fighter& fighter) const;
  Protos::ServerEntityAppear appearanceOf(const Fighter& fighter, const Role& viewer) const;
  void beginRound();
  /// How full the gauges are. Those who have struck wait for the next round.
  Protos::ServerSendTurnBaseRound turns() const;
  Combatant::Art chooseArt(const Fighter& striker) const;
  Fighter& chooseTarget(Fighter& striker, const Combatant::Art& art);
  void strike(Fighter& striker);
  /// False if the victim dodges.
  bool wound(const Fighter& striker, Fighter& victim, int force);
  void showAftermath();
  static Protos::ServerAddBuff buffOf(const Fighter& bearer, int buffId);
  void showBuff(const Fighter& bearer, int buffId) const;
  void showLife(const Fighter& fighter, int change) const;
  void showProperty(const Fighter& fighter, Define::PropertyIndex id, int value) const;

  GameServer& server_;
  std::vector<Role*> players_;
  std::deque<Fighter> fighters_;  // which stay in their places when one comes late
  int gaugeSpeed_;                // points a tick
  std::deque<Fighter*> order_;    // of those who have yet to strike in this round
  std::vector<Aftermath> aftermath_;
  int round_ = 0;
  int pause_;  // ticks until the next blow or round
  int ticksUntilLanding_ = 0;
};

}  // namespace standin
