#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/modules/Combat/CombatEvents.h"
#include "schema/binary/turnbase.h"

class CombatModule;
class CombatProxy;
namespace pv {
class Texture;
}

/// Carries a turn-based fight from the request to the return to the map. It shows and hides the combat scene,
/// and passes the server's pushes to `CombatCache`. Those about entities come through the map, as events.
class CombatController : public Controller {
 public:
  /// Whether a fight is on: from the entry into its scene until a second after the return.
  bool IsFighting() const { return isFighting_; }
  /// Null while it is not shown.
  CombatModule* getScene() const;

  /// Asks the server for the way back to the map, behind a waiting overlay.
  void exitFight();
  /// Restores the map's screen.
  void updateEndCombat();
  static void playMapMusic();
  static bool isInDungeon();
  /// Has the battlefield, the panels and the lights of the effects painted, so that the first fight does not
  /// wait for them.
  void prefetchPicturesAfter(double seconds);
  /// Drops all of a fight without a word to anybody, for when the player has left the game.
  void abandonFight();

  // Changes of a fighter's buffs. They do nothing outside a fight.
  void addEntityBuff(std::int64_t handle, std::int64_t buffsHandle, std::int64_t round, int buffsId);
  void removeEntityBuff(std::int64_t handle, std::int64_t buffsHandle);
  void removeEntityBuffByType(std::int64_t handle, int bType);
  void removeAllBuffs(std::int64_t handle);

  /// Closes the open modules and hides the layers of windows and messages, until it is cancelled.
  void clearScreen();
  void cancelClearScreen();

 private:
  std::shared_ptr<View> _initViewClass() override;
  Proxy* _initProxyInstance() override;
  void _onInit() override;
  CombatProxy& proxy();

  void startFight(const EventType::CombatStartCombat& request);
  void enterCombatPanel(const EventType::CombatEnterFightScene& entry);
  void onExitCombat();
  void dropFight();
  void prefetchPictures();

  void addOnceEntityInfo(const EventType::CombatAddEntityInfo& event);
  void createOnceEntity(const EventType::CombatAddOnceEntity& event);
  void createFightEntity(const EventType::CombatAddEntity& event);
  void removeEntity(const EventType::CombatRemoveAllEntity& event);
  void removeOnceEntity(const EventType::CombatRemoveOnceEntity& event);
  void changeEntityAttr(const EventType::CombatChangeEntityAttr& event);
  void changeHp(const EventType::CombatChangeEntityHp& event);
  void entityAttack(const EventType::CombatEntitySkillAttack& event);
  void entityDie(const EventType::CombatEntityDie& event);
  void openChat();

  void onTurnBaseInfo(const Protos::ServerSendTurnBaseInfo& info);
  void onTurnBaseNum(const Protos::ServerSendTurnBaseRound& round);
  void onTurnBaseDanmuInfo(const Protos::ServerRspSendDanmaku& comments);
  void onTurnBaseDanmuOnce(const Protos::ServerBroadCastToTurnBase& comment);
  void onTurnCombatResult(const Protos::ServerSendTurnBaseResult& result);
  void liveResult(const Protos::ServerRetRelive&);
  void baojiResult(const Protos::ServerCriticalAttack& hit);
  void shanbiResult(const Protos::ServerDoDge& dodge);
  void zhaojiResult(const Protos::ServerResist& parry);

  bool isFighting_ = false;
  bool isDefeated_ = false;  // the revival is offered once the fight has left the screen
  bool isScreenCleared_ = false;
  pv::Timer exitTimer_, prefetchTimer_;
  std::vector<std::shared_ptr<pv::Texture>> pictures_;  // kept in the cache
};
