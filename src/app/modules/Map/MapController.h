#pragma once

#include <optional>

#include "app/gamebase/map/MapEntity.h"
#include "app/gamebase/mvc/Controller.h"
#include "app/gamedefine/client/EventType.h"
#include "schema/binary/common.h"
#include "schema/binary/default.h"
#include "schema/binary/move.h"
#include "schema/binary/skill.h"
#include "schema/binary/tutor.h"
#include "schema/remote/broadcast.h"

class CombatController;
class MapModule;
class MapProxy;
namespace MapDefines {
class BaseEntity;
}

/// Where the server's messages about the world and the map events of other features meet the map. Messages
/// change the map cache and its entities; events drive the view, the proxy and the AI. It keeps nothing of
/// the world itself. Each group of handlers below has its file in `Controller/`.
class MapController : public Controller {
 public:
  /// Null if the entity has no node.
  std::shared_ptr<MapDefines::BaseEntity> getEntityByUniqueKey(const EntityKey& key) const;
  /// Hides or shows the name and the marks above an entity's node, also while it is selected.
  void setHeadwearVisible(const EntityKey& key, bool visible);
  /// Removes the sign at the selected entity.
  void removeSelectedSign();
  /// False while the player gathers. It then shows a tip and ends the AI's job. It does so for the player's
  /// state `tpStateDaZuo`, too, which nothing sets: a meditation is a move status of the king's entity.
  bool isKingNormalStatus();
  /// Whether the tile is walkable. Marks it as such, or as blocked.
  bool kingCanMove(const std::optional<MapPoint>& tile);
  void hideSelectionSign();
  /// Also serves the own record, map fights and attributes as pushed commands, for servers that send them so.
  void listenToPushedCommands();

 private:
  std::shared_ptr<View> _initViewClass() override;
  Proxy* _initProxyInstance() override;
  void _onInit() override;
  void _onShow(const std::any& values) override;
  void _onHide() override;

  /// The view of the map. Call it only while that is shown.
  MapModule& view() const;
  MapProxy& proxy();
  static CombatController& combat();

  void onCreateMainActor(const Protos::ServerCreateMainActor& actor);
  void onActorEnterScene(const Protos::ServerActorEnterScene& place);
  void onHeartBeat(const Protos::ServerHeartBeat& beat);

  // Entities.cpp: who appears, moves and leaves
  void listenToEntities();
  void onOtherActorAppear(const Protos::ServerOtherActorAppear& actor);
  void onEntityAppear(const Protos::ServerEntityAppear& entity);
  void onDropBagAppear(const Protos::ServerDropBagAppear& bag);
  void onRandEntityPos(const Protos::ServerSendRandEntityPos& entity);
  void onEntityDisappear(const Protos::ServerEntityDisappear& entity);
  void onEntityDeath(const Protos::ServerEntityDeath& death);
  void onLootItemResult(const Protos::ServerLootResult& loot);
  void onFlashMove(const Protos::ServerFlashMove& move);
  void onRapidMove(const Protos::ServerRapidMove& move);
  void onResetActorPos(const Protos::ServerResetActorPos& reset);
  void onBroadCastActorPos(const Protos::ServerBroadCastActorPos& position);
  void onBroadCastEntityMove(const Protos::ServerBroadCastEntityMove& move);

  // Properties.cpp: attributes, blows and gathering
  void listenToProperties();
  void onPlayerPropertyUpdata(const Protos::ServerActorPropertyChange& change);
  void onOtherEntityPropertyUpdata(const Protos::ServerEntityPropertyChange& change);
  void onEntityChangeHP(const Protos::ServerSendHpChange& change);
  void onEntityUseSkillResult(const Protos::ServerOtherUseSkillResult& blow);
  void onKingUseSkillResult(const Protos::ServerUseSkillResult& result);
  void onEntityCollectResult(const Protos::ServerChangeGather& gather);

  // Commands.cpp: pushed commands
  void listenToPushedBlows();
  void myEntityInfoPushDown(const Proto::BroadCast::SEntityInfo& record);
  void beginFightPushDown(const Proto::BroadCast::SBeginFight& record);
  void doFightPushDown(const Proto::BroadCast::SDoFights& record);
  void beginCollectPushDown(const Proto::BroadCast::SBeginFight& record);
  void fightAttrPushDown(const Proto::Public::SFightAttribute& record);
  void silentFightAttrPushDown(const Proto::Public::SFightAttribute& record);

  // Requests.cpp: events that reach the server, and the answers of tutors
  void listenToLastingRequests();
  void listenToRequests();
  void startMoveReqHandler(const EventType::MapStartMoveReq& request);
  void fightReqHandler(const EventType::MapFightReq& request);
  void setFightModeReqHandler(const EventType::MapSetFightModeReq& request);
  void beginCollectReqHandler(const EventType::MapBeginCollectReq& request);
  void endCollectReqHandler(const EventType::MapEndCollectReq& request);
  void kingRevivalReqHandler(const EventType::MapKingRevivalReq& request);
  void kingRevivalSuccessHandler();
  void pickUpItemReqHandler(const EventType::MapPickupItemReq& request);
  void repNPCTalkToHandler(const EventType::MapRepNpcTalk& request);
  void repCollectToHandler(const EventType::CommonRepCollectMonster& request);
  void repBaishiWithNPC(const EventType::CommonRepKingBaishi& request);
  void onBaishiResult(const Protos::ServerReqApprenticedResult& answer);
  void onTutorList(const Protos::ServerSendTutorList& list);

  // Input.cpp: taps, swipes, the joystick and the selection
  void listenToInput();
  void groundGestureHandler(const EventType::MapGroundGesture& gesture);
  void tapGround(pv::Point point);
  void tapEntityHandler(const EventType::MapTapEntity& tap);
  void kingUseSkillHandler(const EventType::MapKingUseSkill& use);
  void changeSelectedEntityHandler(const EventType::MapChangeSelectedEntity& change);
  void joystickMoveBeganHandler();
  void joystickMoveEndHandler();

  // Goto.cpp: orders that become jobs of the AI
  void listenToOrders();
  void gotoAndStayHandler(const EventType::MapGotoAndStay& order);
  void gotoAndTalkHandler(const EventType::MapGotoAndTalk& order);
  void gotoAndPassHandler(const EventType::MapGotoAndPass& order);
  void gotoAndCollectHandler(const EventType::MapGotoAndCollect& order);
  void gotoAndAttackHandler(const EventType::MapGotoAndAttack& order);
  void gotoAndOpenUIHandler(const EventType::MapGotoAndOpenui& order);
  void gotoAndFindBossAttackHandler(const EventType::MapGotoAndFindBossAttack& order);
  void gotoAndZazenHandler(const EventType::MapGotoAndZazen& order);
  void ask2BreakStatusHandler(const EventType::MapAskToBreakStatus& question);

  // Display.cpp: events that change what is shown
  void listenToDisplay();
  /// Hands an event to the operation of the view that takes its payload.
  template <auto operation, class Payload>
  void forward(const Payload& event);
  void enterMapHandler(const EventType::MapEnterMap& event);
  void clearAllHandler();
  void updateCameraPositionHandler();
  void updateTapPointSignHandler(const EventType::MapUpdateTapPointSign& event);
  void setLayerVisibleToMapHandler(const EventType::MapSetLayerVisibleToMap& event);
  void shakeGroundByStrengthHandler(const EventType::MapShakeGroundByStrength& event);
  void hideDragonProgressBarHandler();
  void updateNpcTaskStatus(const EventType::MapUpdateNpcTaskStatus& event);
  void updateEntityBuff(const EventType::MapEntityUpdateBuff& event);
  void setTeleportVisibleHandler(const EventType::MapSetPassPointVisible& event);
  void shieldSettingChangedHandler(const EventType::MapShieldSettingChanged& event);
  void tileInfoUpdate(const EventType::MapTileBlockUpdate& event);
  void onPlayerFightModeUpdate();
  void updatePlayerName();
};
