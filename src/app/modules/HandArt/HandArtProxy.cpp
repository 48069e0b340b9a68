/*
 * Turns each life-skill request into one schema message and hands it to sendProto. The methods
 * keep no state, return nothing and check no argument, so the outcome shows only in the server
 * replies that HandArtController handles.
 */
#include "app/modules/HandArt/HandArtProxy.h"

#include "app/export/PimNetEngine.h"
#include "schema/binary/lifeskill.h"

using namespace Protos;
using PimNetEngine::sendProto;

void HandArtProxy::getHandArtInfo() { sendProto(ClientReqLifeSkillInfo{}); }

void HandArtProxy::ReqLearningLifeSkill(int id) {
  // The message field is unsigned: a negative id would wrap, -1 becoming 4294967295, so pass 0 or
  // more.
  sendProto(ClientReqLearningLifeSkill{.id = static_cast<std::uint32_t>(id)});
}

void HandArtProxy::ReqChangeFaceInfo() { sendProto(ClientReqChangeFaceInfo{}); }

void HandArtProxy::ReqLearnChangeFace(int id) {
  sendProto(ClientReqLearnChangeFace{.id = static_cast<std::uint32_t>(id)});
}

void HandArtProxy::ReqChangeFace(int id) {
  sendProto(ClientReqChangeFace{.id = static_cast<std::uint32_t>(id)});
}

void HandArtProxy::ReqChangeFaceInterrupt() { sendProto(ClientReqChangeFaceInterrupt{}); }

void HandArtProxy::ReqFishing() { sendProto(ClientReqFishing{}); }

void HandArtProxy::ReqFishingInterrupt() { sendProto(ClientReqFishingInterrupt{}); }

void HandArtProxy::ReqFishingFinish() { sendProto(ClientReqFishingFinish{}); }

void HandArtProxy::ReqFishingEquip(std::int64_t guid, TackleMove flag) {
  // One byte carries the flag, so a TackleMove value must lie within 0 to 255 to arrive unchanged.
  sendProto(ClientReqFishingEquip{.guid = guid, .flag = static_cast<std::uint8_t>(flag)});
}

void HandArtProxy::ReqFishingEquipinfo() { sendProto(ClientReqFishingEquipinfo{}); }

void HandArtProxy::ReqResolveEquipment(const std::vector<std::int64_t>& guids) {
  sendProto(ClientReqResolveEquipment{.guid_list = guids});
}
