/*
 * Translates each estate event into its protocol message and hands that to `sendProto`. No state
 * is kept and nothing is returned: the replies are handled by `VillaController`. Values are
 * narrowed to the width of the message fields on the way, so they must be in range before they get
 * here.
 */
#include "app/modules/Villa/VillaProxy.h"

#include "app/export/PimNetEngine.h"
#include "schema/binary/villa.h"

using namespace EventType;
using namespace Protos;
using PimNetEngine::sendProto;

// Keeps the low eight bits: 256 would become 0 and -1 would become 255. The cast has to be
// explicit because brace initialisation rejects a narrowing `int`.
static std::uint8_t byte(int value) { return static_cast<std::uint8_t>(value); }
// A negative number wraps around, so -1 would be sent as 4294967295.
static std::uint32_t id(int value) { return static_cast<std::uint32_t>(value); }

void VillaProxy::sendReqBuildLevelUp(const VillaRedbuildlevelUp& request) {
  sendProto(ClientReqBuildLevelUp{.buildType = byte(request.buildType), .slotId = byte(request.slotId)});
}

void VillaProxy::sendReqBuildData() { sendProto(ClientReqBuildData{}); }

// One message serves both directions: `settle` travels as 1 and `cancel`, the next enumerator, as
// 2.
void VillaProxy::sendReqBuildSettled(const VillaBuildsettled& request) {
  sendProto(ClientReqBuildSettled{.type = static_cast<std::uint8_t>(request.type),
                                  .knightId = id(request.knightId),
                                  .slotId = byte(request.slotId)});
}

void VillaProxy::sendReqUpLobby(const VillaRequplobby& request) {
  sendProto(ClientReqUpLobby{.buildId = byte(request.buildId)});
}

// Slot 0 is a real target here, the lobby, and must not be treated as "no slot".
void VillaProxy::sendReqSpeedBuild(const VillaUplevel& request) {
  sendProto(ClientReqSpeedBuild{.slot = byte(request.slot)});
}

void VillaProxy::sendReqGroceryItemsInfo(const VillaGroceryInfo& request) {
  sendProto(ClientReqGroceryItemsInfo{.type = byte(request.Villatype), .slot = byte(request.slot)});
}

void VillaProxy::sendReqRefreshGrocery(const VillaRefshfrocery& request) {
  sendProto(ClientReqRefreshGrocery{.type = byte(request.Villatype), .slot = byte(request.slot)});
}

void VillaProxy::sendReqShopping(const VillaReqshopping& request) {
  sendProto(ClientReqShopping{
      .type = byte(request.Villatype), .itemId = id(request.itemId), .slot = byte(request.slot)});
}

// Designated initialisers must follow the order in which the message declares its fields, so the
// slot stands before the type here, unlike in the event.
void VillaProxy::sendReqSingleBuildInfo(const VillaSingleinfo& request) {
  sendProto(ClientReqSingleBuildInfo{.slot = byte(request.slot), .type = byte(request.type)});
}

void VillaProxy::ReqStageDispatchKnight(const VillaDispatchknight& request) {
  sendProto(ClientReqStageDispatchKnight{
      .knightId = id(request.knightId), .slot = byte(request.slot), .pos = byte(request.pos)});
}

void VillaProxy::sendReqRecallKnight(const VillaRecallknight& request) {
  sendProto(ClientReqRecallKnight{
      .knightId = id(request.knightId), .slot = byte(request.slot), .pos = byte(request.pos)});
}

void VillaProxy::sendReqSmithyMergeItem(const VillaMergeitem& request) {
  sendProto(ClientReqSmithyMergeItem{.id = id(request.id), .slot = byte(request.slot)});
}

void VillaProxy::sendReqBuildReaping(const VillaBuildreaping& request) {
  sendProto(ClientReqBuildReaping{.type = byte(request.Villatype), .slot = byte(request.slot)});
}

void VillaProxy::sendReqVillaTaskInfo() { sendProto(ClientReqVillaTaskInfo{}); }

void VillaProxy::sendReqVillaDispatchTask(const VillaDistask& request) {
  ClientReqVillaDispatchTask message{.sid = id(request.sid), .sortId = id(request.sortId)};
  // Each knight is sent in 16 bits, so ids must stay at or below 65535; 65537 would arrive as 1.
  // The order of the list is kept, and an empty list sends a message without knights.
  for (const int knightId : request.dispatchList)
    message.dispatchList.push_back(static_cast<std::uint16_t>(knightId));
  sendProto(message);
}

void VillaProxy::sendReqVillaFinishTask(const VillaFinishtask& request) {
  sendProto(ClientReqVillaFinishTask{.tid = id(request.tid), .sortId = id(request.sortId)});
}
