/*
 * Sends the meditation requests, with one method for each remote operation. All of them go through
 * one helper, which attaches the failure log and passes on a success callback where the caller has
 * one.
 */
#include "app/modules/Meditate/MeditateProxy.h"

#include "app/common/Debug.h"
#include "schema/remote/role.h"

using Proto::Game::IRoleProxy;

namespace {

// Only starting and rejecting all hand over a callback. It is attached to success alone, so after
// a failure the caller hears nothing and must not count on it having run.
template <class Operation>
void call(const Operation& operation, pv::OwnedCallback<> onSuccess = {}) {
  const auto logFailure = [](int code, const std::string& text) {
    print("a request of meditation has failed:", code, text);
  };
  Proxy::invoke(operation, {.onSuccess = std::move(onSuccess), .onFailed = logFailure, .isSilent = true});
}

}  // namespace

void MeditateProxy::sendStartMeditate(pv::OwnedCallback<> onStarted) {
  call(IRoleProxy::startZazen{}, std::move(onStarted));
}

void MeditateProxy::sendEndMeditate() { call(IRoleProxy::endZazen{}); }

void MeditateProxy::sendInviteMeditate(const Proto::Public::SEntityId& entityId) {
  call(IRoleProxy::applyZazen{.entityId = entityId});
}

void MeditateProxy::sendQuickInviteMeditate() { call(IRoleProxy::applyZazenOneKey{}); }

void MeditateProxy::sendCanDoubleMeditate(const std::string& applyId) {
  call(IRoleProxy::canDoubleZazen{.applyId = applyId});
}

void MeditateProxy::sendReplyMeditate(const std::string& applyId, Proto::Public::EZazenResult result) {
  call(IRoleProxy::replyZazen{.applyId = applyId, .result = result});
}

void MeditateProxy::sendRejectAllMeditate(pv::OwnedCallback<> onRejected) {
  call(IRoleProxy::rejectAllZazenRequest{}, std::move(onRejected));
}
