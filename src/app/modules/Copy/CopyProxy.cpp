/*
 * Packs the dungeon requests into messages and sends them, without keeping any state or waiting
 * for an answer. Most go out through sendProto as binary messages, with the int arguments cast to
 * the unsigned widths of the fields; the VIP and gold dungeon requests are remote calls made
 * through invoke.
 */
#include "app/modules/Copy/CopyProxy.h"

#include "app/export/PimNetEngine.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "schema/binary/common.h"
#include "schema/binary/fuben.h"
#include "schema/remote/copy.h"

using PimNetEngine::sendProto;
using Proto::Game::ICopyProxy;
using namespace Protos;

CopyProxy& CopyProxy::get() { return *GameProxy::getProxy<CopyProxy>(ModuleType::COPY); }

void CopyProxy::enterCopy(int fbid, int floor) {
  sendProto(ClientEnterFuben{static_cast<std::uint32_t>(fbid), static_cast<std::uint16_t>(floor)});
}

void CopyProxy::exitCopy() { sendProto(ClientExitFuben{}); }

void CopyProxy::enterNpcScene(const EventType::EnterScene& place) {
  sendProto(ClientTeleportScene{static_cast<std::uint32_t>(place.sceneId), place.x, place.y});
}

void CopyProxy::reqEnterQiYuFuBen(int floor) {
  sendProto(ClientEnterAdventureFuben{static_cast<std::uint16_t>(floor)});
}

void CopyProxy::reqYiRongFuben() { sendProto(ClientReqDisguiseFubenPass{}); }

// Sends one list entry for each offered stack, pairing its guid with its count. Counts travel in
// 16 bits, so they must lie between 0 and 65535.
void CopyProxy::reqtijiaoItemFuben(const EventType::FubenReqQiyuSubitem& offer) {
  ClientReqCommitFubenPass request{.npcId = static_cast<std::uint32_t>(offer.npcId)};
  for (const auto& entry : offer.entries)
    request.guidDatalist.push_back({.count = static_cast<std::uint16_t>(entry.count), .guid = entry.guid});
  sendProto(request);
}

void CopyProxy::reqRescuePeople(int npcId) {
  sendProto(ClientRescuePeople{static_cast<std::uint32_t>(npcId)});
}

// The index has to fit 16 bits and the answer's position 8 bits, so positions end at 255.
void CopyProxy::reqAnswerQuestion(int index, int answerPos) {
  sendProto(ClientAnswerQuestion{static_cast<std::uint16_t>(index), static_cast<std::uint8_t>(answerPos)});
}

// The one request here that hands on a callback for success.
void CopyProxy::enterVipCopy(int code, int copyMark, pv::OwnedCallback<> onSuccess) {
  invoke(ICopyProxy::enterVipCopy{code, copyMark}, {.onSuccess = onSuccess});
}

void CopyProxy::enterGoldCopy(int code, int copyMark) { invoke(ICopyProxy::enterGoldCopy{code, copyMark}); }

void CopyProxy::buyGoldCopyChallengeTimes() { invoke(ICopyProxy::buyGoldCopyChallengeTimes{}); }
