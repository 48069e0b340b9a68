#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/modules/Villa/VillaBuildLayer.h"
#include "app/modules/Villa/VillaEvents.h"
#include "app/modules/Villa/VillaProxy.h"
#include "schema/binary/villa.h"

/// Turns the events of the estate into requests, stores the answers, and refreshes the windows and the
/// buildings on the map. It also opens the estate's windows by their numbers.
class VillaController : public Controller {
  std::shared_ptr<View> _initViewClass() override;
  Proxy* _initProxyInstance() override;
  void _onInit() override;

  void openWindow(const EventType::VillaOpenmodule& request);

  void _RspBuildData(const Protos::ServerRspBuildData& reply);
  void _RspBuildLevelUp(const Protos::ServerRspBuildLevelUp& reply);
  void _RepUpLobby(const Protos::ServerRepUpLobby& reply);
  void _RspTaskData(const Protos::ServerRepVillaTaskInfo& reply);
  void _RepGroceryItemsInfo(const Protos::ServerRepGroceryItemsInfo& reply);
  void _RepVillaDispatchTask(const Protos::ServerRepVillaDispatchTask& reply);
  void _RepVillaFinishTask(const Protos::ServerRepVillaFinishTask& reply);
  void _RepSmithyMergeItem(const Protos::ServerRepSmithyMergeItem& reply);

  void hideMenus() { buildLayer_.setCircleLayerShow(); }
  void stopCountDowns() { buildLayer_.stopTime(); }
  void forgetBuildings();

  /// Asks for the estate when the next work ends. A server whose clock is behind goes on reporting an end
  /// that has passed; it is asked again, after longer and longer pauses.
  void awaitNextEnd();

  VillaBuildLayer buildLayer_;
  static constexpr double FIRST_PAUSE = 2;
  pv::Timer question_;
  double pause_ = FIRST_PAUSE;
};
