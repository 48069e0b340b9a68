/*
 * Declares one method for each request of the estate. Apart from the two that ask for whole data
 * sets, each takes its event struct unchanged, so a new field in an event needs a matching change
 * in the method's body. No method returns a result, so a caller can't tell from the call whether
 * the server agreed.
 */
#pragma once

#include "app/gamebase/mvc/Proxy.h"
#include "app/modules/Villa/VillaEvents.h"

/// Sends the requests about the estate.
class VillaProxy : public Proxy {
 public:
  void sendReqBuildLevelUp(const EventType::VillaRedbuildlevelUp& request);
  void sendReqBuildData();
  // Also withdraws a knight's settling: `request.type` decides which.
  void sendReqBuildSettled(const EventType::VillaBuildsettled& request);
  void sendReqUpLobby(const EventType::VillaRequplobby& request);
  void sendReqSpeedBuild(const EventType::VillaUplevel& request);
  void sendReqGroceryItemsInfo(const EventType::VillaGroceryInfo& request);
  void sendReqRefreshGrocery(const EventType::VillaRefshfrocery& request);
  void sendReqShopping(const EventType::VillaReqshopping& request);
  void sendReqSingleBuildInfo(const EventType::VillaSingleinfo& request);
  void ReqStageDispatchKnight(const EventType::VillaDispatchknight& request);
  void sendReqRecallKnight(const EventType::VillaRecallknight& request);
  void sendReqSmithyMergeItem(const EventType::VillaMergeitem& request);
  void sendReqBuildReaping(const EventType::VillaBuildreaping& request);
  void sendReqVillaTaskInfo();
  void sendReqVillaDispatchTask(const EventType::VillaDistask& request);
  void sendReqVillaFinishTask(const EventType::VillaFinishtask& request);
};
