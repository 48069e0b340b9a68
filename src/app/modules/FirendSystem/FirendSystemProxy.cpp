/*
 * Turns each request into one client message and sends it at once. It keeps no state and waits for
 * nothing: what the server replies arrives as separate messages, which the friend controller
 * handles. The short messages are filled by position, so the order of the values in the braces
 * must follow the schema.
 */
#include "app/modules/FirendSystem/FirendSystemProxy.h"

#include "app/export/PimNetEngine.h"
#include "schema/binary/chat.h"
#include "schema/binary/friend.h"
#include "schema/binary/knighterrant.h"

using namespace Protos;
using PimNetEngine::sendProto;

void FirendSystemProxy::reqRecommendList() { sendProto(ClientReqRecommendList{}); }
void FirendSystemProxy::reqRefreshRecommendList() { sendProto(ClientReqRefreshRecommendList{}); }
void FirendSystemProxy::getFirendListInfo() { sendProto(ClientGetList{}); }
// Changes who is a friend; to ask for the list itself, use `getFirendListInfo`.
void FirendSystemProxy::getAllFirendList() { sendProto(ClientAllAgree{}); }
void FirendSystemProxy::allRefuse() { sendProto(ClientAllRefuse{}); }

void FirendSystemProxy::addFirend(const EventType::AddFirend& player) {
  sendProto(ClientAddReq{player.actorId, player.name});
}

void FirendSystemProxy::addResBack(const EventType::AddresbackFirend& answer) {
  sendProto(ClientAddResBack{answer.actorId, answer.agree});
}

void FirendSystemProxy::addBlack(const EventType::AddblackFirend& player) {
  sendProto(ClientAddBlack{player.actorId, player.name});
}

void FirendSystemProxy::delFriend(std::int64_t actorId) { sendProto(ClientDelFriend{actorId}); }
void FirendSystemProxy::delBlack(std::int64_t actorId) { sendProto(ClientDelBlack{actorId}); }

void FirendSystemProxy::search(const EventType::SearchFirend& wanted) {
  // The name comes first here, while the requests to add and to block begin with the id.
  sendProto(ClientSearch{wanted.name, wanted.actorId});
}

void FirendSystemProxy::reqLike(std::int64_t actorId) { sendProto(ClientReqLike{actorId}); }

void FirendSystemProxy::privateChat(const EventType::Chatwithfirend& line) {
  // The casts are needed because braces refuse to narrow an `int`. They don't check the range: a
  // sex of 256 would go out as 0, an icon of -1 as 4294967295.
  PimNetEngine::send(ClientPrivateChat{.actorId = line.actorId,
                                       .actorName = line.actorName,
                                       .actorServerId = static_cast<std::uint32_t>(line.actorServerId),
                                       .isVoice = line.isVoice,
                                       .mjsonData = line.mjsonData,
                                       .icon = static_cast<std::uint32_t>(line.icon),
                                       .sex = static_cast<std::uint8_t>(line.sex)});
}

void FirendSystemProxy::searchFriendInfo(std::int64_t actorId) { sendProto(ClientReqGetRoleInfo{actorId}); }

void FirendSystemProxy::searchReqGetKnightInfo(int knightId) {
  sendProto(ClientReqGetKnightInfo{static_cast<std::uint32_t>(knightId)});
}
