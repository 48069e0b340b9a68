/*
 * Packs formation requests into the messages of the protocol and sends them. Learning, upgrading
 * and the general query go out through `sendProto` without a callback. The two line-up requests
 * name the expected answer as a template argument and hand the caller's callbacks on.
 */
#include "app/modules/Method/MethodProxy.h"

#include "app/export/PimNetEngine.h"

using namespace EventType;
using namespace Protos;
using PimNetEngine::sendProto;

void MethodProxy::GetBattleArrayInfo() { sendProto(ClientGetBattleArrayInfo{}); }

void MethodProxy::GetBattleArrayPosInfo(const MethodArrayposinfo& request, const OnLineUp& onLineUp) {
  ask<ServerRetBattleArrayPosInfo>(
      ClientGetBattleArrayPosInfo{.battleArrayType = static_cast<std::uint8_t>(request.battleArrayType)},
      onLineUp);
}

void MethodProxy::SaveBattleArrayData(const MethodArraydata& request, const OnLineUp& onSaved,
                                      const pv::OwnedCallback<>& onFailed) {
  // Unlike the plain query, a save also carries `onFailed`, so the caller can tell a refusal from
  // an answer. The casts narrow to the field widths: an array type of 256 would go out as 0, so it
  // must stay within 0 to 255.
  change<ServerRetBattleArrayPosInfo>(
      ClientSaveBattleArrayData{.battleArrayType = static_cast<std::uint8_t>(request.battleArrayType),
                                .battleArrayId = static_cast<std::uint32_t>(request.battleArrayId),
                                .actorPosIdx = static_cast<std::uint8_t>(request.actorPosIdx),
                                .zfPosList = request.zfPosList},
      onSaved, onFailed);
}

void MethodProxy::LearnBattleArray(const MethodLearn& request) {
  sendProto(ClientLearnBattleArray{.battleArrayId = static_cast<std::uint32_t>(request.battleArrayId)});
}

void MethodProxy::UpLevelBattleArray(const MethodPromote& request) {
  sendProto(ClientUpLevelBattleArray{.battleArrayId = static_cast<std::uint32_t>(request.battleArrayId),
                                     .guidDatalist = request.guidDatalist});
}
