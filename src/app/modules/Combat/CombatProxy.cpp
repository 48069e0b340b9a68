/*
 * Wraps each request of the fight in one message and hands it to sendProto, without keeping any
 * state or waiting for an answer.
 */
#include "app/modules/Combat/CombatProxy.h"

#include "app/export/PimNetEngine.h"
#include "schema/binary/turnbase.h"

using PimNetEngine::sendProto;
using namespace Protos;

void CombatProxy::reqEnterCombat(std::int64_t handle, CloseType isRevive) {
  sendProto(ClientReqEnterTurnBase{.handle = handle, .closeType = static_cast<std::uint8_t>(isRevive)});
}

void CombatProxy::reqRetreat() { sendProto(ClientReqRetreat{}); }

void CombatProxy::reqChangeUseSkillState(CombatDef::SkillChoice state) {
  sendProto(ClientReqChangeUseSkillStatus{.useSkillStatus = static_cast<std::uint8_t>(state)});
}

// The multiple travels as a single byte, so it has to lie within 0 and 255; 256 would be sent as
// 0.
void CombatProxy::reqChangeAttackMultiple(int mul) {
  sendProto(ClientReqChangeMultiple{.multiple = static_cast<std::uint8_t>(mul)});
}

void CombatProxy::reqChangeSkill(int skillid) {
  sendProto(ClientReqChangeUseSkill{.skillId = static_cast<std::uint32_t>(skillid)});
}

void CombatProxy::reqChangeDanMuState(bool isOn) { sendProto(ClientReqSendDanmaku{.closeOrOpen = isOn}); }

void CombatProxy::ReqRelive(ReviveKind type) {
  sendProto(ClientReqRelive{.type = static_cast<std::uint8_t>(type)});
}
