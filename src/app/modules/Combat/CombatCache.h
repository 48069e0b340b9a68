#pragma once

#include <deque>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "app/modules/Combat/CombatDef.h"
#include "engine/core/Owner.h"
#include "schema/binary/skill.h"
#include "schema/binary/turnbase.h"

/// The model of a turn-based fight. The server fights it alone and pushes what happens; this class plays that
/// back on the combat scene, one attack at a time. A loss of life, a hit text or a death waits until the blow
/// that caused it has landed. Messages about anybody who is no fighter are ignored.
class CombatCache : private pv::Owner {
 public:
  using Handle = std::int64_t;
  using Attack = Protos::ServerOtherUseSkillResult;

  void clear();

  // Fighters

  /// Replaces a fighter of the same handle. One without a valid slot is ignored.
  void addOnceEntityInfo(const Protos::ServerEntityAppear& entityInfo);
  /// Null for anybody who is no fighter, or no longer.
  const CombatDef::Fighter* getEntityInfoByHandeler(Handle handle) const;
  /// The server has removed a fighter. It dies once the blows that name it have been played.
  void excEntityDie(Handle handle);
  /// Removes a fighter, and leaves the fight if that was the last of a side.
  void removeEntity(Handle handle);
  bool isGameOver() const;

  // The server's pushes

  void setTrunTimeInfo(const Protos::ServerSendTurnBaseInfo& info);
  void setTurnBaseNum(const Protos::ServerSendTurnBaseRound& info);
  /// Starts the cool-down of one of the player's skills.
  void setKingAttackInfo(const Protos::ServerUseSkillResult& attackInfo);
  void entityAttrChange(Handle handle, const std::vector<Protos::CommPropData>& attr);
  /// A gain is shown at once, a loss with the next blow that hits the fighter.
  void entityChangeHP(Handle handle, int delta);
  void entityShowFont(Handle handle, MapDefines::FightMark type, int num);
  void setEntityAttack(const Attack& attackInfo);

  // The scene reports the stages of an attack.

  /// The attacker has reached its striking point.
  void callMoveEndBack(Handle handle);
  /// The attacker's action has ended.
  void setAttackActionBack(Handle handle);
  /// The attacker is back in its slot.
  void callAttackEndBack(Handle handle);

  // Bullet comments. They cycle for as long as the fight lasts.

  void addDanMuList(const std::vector<std::string>& texts);
  /// The comment has left the screen.
  void setDanMuEnd(int index);
  void clearDanMuList();

 private:
  struct HitText {
    MapDefines::FightMark type;
    int num;
  };
  struct Entry {
    CombatDef::Fighter fighter;
    std::string headPath;
    CombatDef::COMBAT_STATUS status = CombatDef::COMBAT_STATUS::NORMAL_STAND;
    std::optional<std::int64_t> gauge = {};  // none until a round names the fighter
    pv::Timer gaugeTimer = {};

    // What waits for a blow to land
    std::deque<int> drops = {};
    std::vector<HitText> texts = {};
    std::deque<int> savedHp = {};      // for its life bar
    std::size_t valuesUntilDeath = 0;  // of `savedHp`, up to and including the lethal one
    int floatingDrops = 0;
    bool isDeleted = false;  // by the server
  };
  struct QueuedAttack {
    Attack blow;
    bool attackEnd = false, effectEnd = false;
  };
  struct CoolDown {
    int useRound = 0, nextRound = 0;
  };
  struct Comment {
    std::string text;
    bool isShown = false;
  };

  Entry* find(Handle handle);
  /// The attack that is being played, if it is that fighter's.
  QueuedAttack* attackOf(Handle handle);

  void onAttackTick(Handle handle, std::optional<std::int64_t> value = {});
  void startGauge(Entry& entry, std::int64_t value);
  void showGauge(const Entry& entry);
  void showCoolDown(std::int64_t skillId);

  void doNextAttack();
  bool beginAttack(Entry& sender, const Attack& blow);
  void callAttackActionEndEvent(Handle handle);
  void showConsequences(const Attack& blow);
  void doHurt(Handle handle);
  void doShowFont(Entry& entry, HitText text);
  void doChangeHP(Entry& entry, int delta);
  void onNumberEnd(Handle handle, bool isDrop);
  void settle(Entry& entry);
  void showLife(const Entry& entry, int hp);
  void doEntityDie(Handle handle);
  void buryUnnamed();

  void showDanMu(int index, int place);
  void replayDanMu();

  std::map<Handle, Entry> fighters_;
  std::deque<QueuedAttack> attacks_;  // the first is being played, or is the next
  bool isEntityFighting_ = false;
  int currentRound_ = 0;
  int currentMultipe_ = 1;
  std::map<std::int64_t, CoolDown> useSkillRound_;  // by skill
  std::map<int, Comment> danmuList_;                // by index, which counts up
  int lastDanmuIndex_ = 0;
  int danmuEndCount_ = 0;
};

namespace Cache {
CombatCache& combatCache();
}
