/*
 * Sends a remote call as one socket message and brings the reply back to the caller's callbacks.
 * `invoke` serialises the arguments, registers the request with `TappedRequests` and starts it
 * through the shared `CPimCdeOutgoing`, which sends by the transport set in the constructor. The
 * static functions hand what the socket receives to that same object, with the call's number where
 * there is one.
 */
#include "RMIEngine/RemoteCarrier.h"

#include "RMIEngine/MessageManager.h"
#include "engine/core/Base.h"
#include "engine/core/MainQueue.h"
#include "engine/net/CPimCdeOutgoing.h"
#include "engine/net/CPimCdeSerializestream.h"
#include "engine/net/RecordType.h"
#include "engine/net/TappedRequests.h"

using pv::CPimCdeOutgoing;
using pv::CPimCdeSerializestream;

namespace {

struct Pending : pv::TappedRequest {
  explicit Pending(const RemoteCalls::Call& call)
      : TappedRequest(call.arguments), onSuccess(call.onSuccess), onFailed(call.onFailed) {}

  decltype(RemoteCalls::Call::onSuccess) onSuccess;
  decltype(RemoteCalls::Call::onFailed) onFailed;
};

/// An equal question leaves its callbacks to the one under way. An order has failed.
void endUnsent(const Pending& call, pv::TappedRequest& underWay) {
  // Queued rather than called here, so that `onFailed` doesn't run before `invoke` has returned.
  if (call.isOrder)
    return pv::MainQueue::later(
        [onFailed = call.onFailed] { onFailed(CPimCdeOutgoing::UNDER_WAY, "another order is under way"); });
  // The cast relies on the request under way being a `Pending`, as `invoke` adds them.
  auto& same = static_cast<Pending&>(underWay);
  same.onSuccess = call.onSuccess;
  same.onFailed = call.onFailed;
}

}  // namespace

RemoteCarrier::RemoteCarrier(std::function<bool(pv::RecordRef)> send,
                             std::function<void(std::function<void()>)> whenDealtWith)
    : whenDealtWith_(std::move(whenDealtWith)) {
  CPimCdeOutgoing::getInstance().setTransport(
      [send = std::move(send)](std::uint32_t call, int operation, const std::string& arguments) {
        return send(Protos::ClientRemoteCall{call, static_cast<std::uint32_t>(operation), {arguments}});
      });
}

void RemoteCarrier::invoke(const Call& call) {
  const pv::Operation& operation = call.operation;
  CPimCdeSerializestream arguments;
  pv::Record::write(arguments, call.arguments);
  const auto pending = std::make_shared<Pending>(call);
  if (const auto underWay = pv::TappedRequests::add(pending)) return endUnsent(*pending, *underWay);

  // Looks up `onFailed` when the failure comes, not now, so that callbacks swapped in by
  // `endUnsent` are the ones that run.
  const auto fail = [pending](int code, const std::string& what) { pending->onFailed(code, what); };
  // `operation` is held by reference and has to outlive the call. `onSuccess` is outside the
  // `try`: an error from the caller's code must not count as a bad answer.
  const auto respond = [pending, fail, &operation] {
    pv::AnyRecord results;
    try {
      if (operation.results)
        results = pv::Record::read(CPimCdeSerializestream::getInstance(false), *operation.results);
    } catch (const pv::Error& error) {
      return fail(CPimCdeOutgoing::BAD_ANSWER, error.what());
    }
    pending->onSuccess(results);
  };
  auto& outgoing = CPimCdeOutgoing::getInstance();
  outgoing.perpareInvoke(respond, fail, 0, operation.number);
  CPimCdeSerializestream::getInstance() = arguments;
  // For an order, the empty callback below matters for what it captures: it keeps `pending` alive
  // until the server has dealt with it.
  outgoing.invokeAsyncInAMIF();
  // Also after a time-out, since the server may still carry it out.
  if (pending->isOrder) whenDealtWith_([pending] {});
}

void RemoteCarrier::onAnswer(const Protos::ServerRemoteAnswer& answer) {
  CPimCdeOutgoing::getInstance().answer(answer.callId, answer.results.bytes);
}

void RemoteCarrier::onRefusal(const Protos::ServerRemoteRefusal& refusal) {
  CPimCdeOutgoing::getInstance().refuse(refusal.callId, refusal.code, refusal.text);
}

void RemoteCarrier::onPush(const Protos::ServerRemotePush& push) {
  // Has to be a named local: it lives until the function returns, and so for as long as the
  // message is handled.
  const CPimCdeSerializestream::Incoming frame(push.frame.bytes);
  MQ::MessageManager::onMessage(static_cast<int>(push.command));
}

void RemoteCarrier::onDisconnected() { CPimCdeOutgoing::getInstance().lose(); }
