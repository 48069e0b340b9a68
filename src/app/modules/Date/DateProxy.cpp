/*
 * Turns the requests of the love date into operations of ITaskProxy and sends them through
 * Proxy::invoke. All but telepathy go through the helper `call`, which takes at most a success
 * callback; telepathy invokes directly because it has to undo cached state on failure.
 */
#include "app/modules/Date/DateProxy.h"

#include <cmath>

#include "app/modules/Date/DateCache.h"

using Proto::Game::ITaskProxy;
using namespace EventType;

namespace {

// Requests without a callback pass an empty one. A failure gets no handling of its own here.
template <class Operation>
void call(const Operation& operation, pv::OwnedCallback<> onSuccess = {}) {
  Proxy::invoke(operation, {.onSuccess = std::move(onSuccess)});
}

}  // namespace

void DateProxy::getLoveTask() { call(ITaskProxy::getLoveTask{}); }

void DateProxy::findPartner(const DateFindPartner& params) {
  call(ITaskProxy::findPartner{.type = params.findType});
}

void DateProxy::invitePartner(const DateInvitePartner& params) {
  call(ITaskProxy::invitePartner{.inviteType = params.inviteType, .actorId = params.actorId});
}

void DateProxy::getInvitePartners() { call(ITaskProxy::getInvitePartners{}); }

void DateProxy::partnerReply(const DatePartnerReply& params) {
  // A refusal of all invitations names no player, so 0 is sent as the id.
  call(ITaskProxy::partnerReply{.actorId = params.actorId.value_or(0), .reply = params.reply});
}

void DateProxy::chooseFlowerCar(const DateChooseCarriage& params) {
  call(ITaskProxy::chooseFlowerCar{.partnerId = params.actorId, .flowerCarType = params.type});
}

void DateProxy::startCruise(const DateStartCurise& params) {
  call(ITaskProxy::startCruise{.partnerId = params.partnerId});
}

void DateProxy::jionCruise() { call(ITaskProxy::jionCruise{}); }

void DateProxy::endCruise() { call(ITaskProxy::endCruise{}); }

void DateProxy::callPartnerStartCruise(const DateCallPartner& params) {
  call(ITaskProxy::callPartnerStartCruise{.actorId = params.actorId});
}

void DateProxy::replyCall(const DateReplyPartner& params) {
  call(ITaskProxy::replyCall{.actorId = params.actorId, .reply = params.reply});
}

void DateProxy::giveUpCruise(pv::OwnedCallback<> onSuccess) {
  call(ITaskProxy::giveUpCruise{}, std::move(onSuccess));
}

void DateProxy::loveTaskInteractive(const DateInteractive& params, pv::OwnedCallback<> onSuccess) {
  call(ITaskProxy::loveTaskInteractive{.actorId = params.toPlayerId, .type = params.inviteType},
       std::move(onSuccess));
}

void DateProxy::telepathy(const DateTelepathy& params) {
  ITaskProxy::loveTaskTelepathy operation{.actorId = params.toPlayerId};
  // The operation carries whole 16-bit coordinates, so fractions are rounded and halves go away
  // from zero: 12.5 becomes 13. The points must lie between -32768 and 32767 to survive the cast.
  for (const pv::Point& point : params.points)
    operation.points.push_back({.x = static_cast<std::int16_t>(std::lround(point.x)),
                                .y = static_cast<std::int16_t>(std::lround(point.y))});
  // DateModule refuses a new drawing while selfDots is set. Without this reset a failed request
  // would leave the player waiting with no half delivered.
  const auto allowAnother = [](int, const std::string&) { Cache::dateCache().selfDots.reset(); };
  Proxy::invoke(operation, {.onFailed = allowAnother});
}
