/*
 * Packs each skill request into its message and sends it. Nothing is checked or stored here, and
 * no method waits for an answer; replies reach SkillController as messages of their own.
 */
#include "app/modules/Skill/SkillProxy.h"

#include "app/export/PimNetEngine.h"
#include "schema/binary/skill.h"

using namespace Protos;
using PimNetEngine::sendProto;

namespace {

std::uint32_t toId(int skillId) { return static_cast<std::uint32_t>(skillId); }
// Keeps the low 8 bits, so callers must stay within 0 to 255: 256 would be sent as 0.
std::uint8_t toByte(int number) { return static_cast<std::uint8_t>(number); }

}  // namespace

void SkillProxy::reqSkillList() { sendProto(ClientGetUserSkillList{}); }

void SkillProxy::reqColumnInfo(int columnId) {
  sendProto(ClientReqSkillColumnInfo{.columnId = toByte(columnId)});
}

void SkillProxy::switchColumn(int columnId) {
  sendProto(ClientSwitchSkillColumn{.columnId = toByte(columnId)});
}

void SkillProxy::loadSkill(int skillId, int columnId, int slotId) {
  sendProto(
      ClientSkillLoaded{.skillId = toId(skillId), .columnId = toByte(columnId), .slotId = toByte(slotId)});
}

void SkillProxy::unloadSkill(int skillId, int columnId, int slotId) {
  sendProto(
      ClientSkillUnload{.skillId = toId(skillId), .columnId = toByte(columnId), .slotId = toByte(slotId)});
}

void SkillProxy::switchSkill(int actSkillId, int passSkillId) {
  sendProto(ClientSkillSwitch{.actSkillId = toId(actSkillId), .passSkillId = toId(passSkillId)});
}

void SkillProxy::upLevel(int skillId) {
  // The number of levels is fixed at 1, so several levels take several calls.
  sendProto(ClientSkillUpLevel{.skillId = toId(skillId), .nLevel = 1});
}

void SkillProxy::retrain(int skillId) { sendProto(ClientSkillReTrain{.skillId = toId(skillId)}); }

// Exercise and breakthrough carry the same single field and differ just in the message type, which
// tells the server what is asked.
void SkillProxy::exercise(int skillId) { sendProto(ClientSkillExercises{.skillId = toId(skillId)}); }

void SkillProxy::breakThrough(int skillId) { sendProto(ClientSkillBreakThrough{.skillId = toId(skillId)}); }
