#include "RMIEngine/RemoteCarrier.h"

#include "RMIEngine/MessageManager.h"
#include "engine/core/Base.h"
#include "engine/core/MainQueue.h"
#include "engine/net/CPimCdeOutgoing.h"
#include "engine/net/CPimCdeSerializestream.h"
#include "engine/net/RecordType.h"
#include "engine/net/TappedRequests.h"
#include "engine/scene/Touch.h"

using pv::CPimCdeOutgoing;
using pv::CPimCdeSerializestream;

namespace {

struct Pending : pv::TappedRequest {
  explicit Pending(const RemoteCalls::Call& call)
      : TappedRequest(call.arguments), onSuccess(call.onSuccess), onFailed(call.onFailed) {}

  decltype(RemoteCalls::Call::onSuccess) onSuccess;
  decltype(RemoteCalls::Call::onFailed) onFailed;
  bool isTimedOut = false;
};

/// An equal call leaves its callbacks to the one under way. One for another amount has failed, and so has one
/// that follows a time-out.
void handOver(const Pending& call, Pending& underWay) {
  if (underWay.isTimedOut || call.content != underWay.content)
    return pv::MainQueue::later(
        [onFailed = call.onFailed] { onFailed(CPimCdeOutgoing::UNDER_WAY, "another call is under way"); });
  underWay.onSuccess = call.onSuccess;
  underWay.onFailed = call.onFailed;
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
  pv::TouchDispatch::guardTap();
  const auto pending = std::make_shared<Pending>(call);
  if (const auto underWay = pv::TappedRequests::findRepeated(*pending))
    return handOver(*pending, static_cast<Pending&>(*underWay));
  pv::TappedRequests::add(pending);

  const auto fail = [pending, whenDealtWith = whenDealtWith_](int code, const std::string& what) {
    pending->isTimedOut = code == CPimCdeOutgoing::TIME_OUT;
    // The server may still carry it out, and the next tap must not pay again.
    if (pending->isTimedOut && pending->tap && !pending->type->repeatable) whenDealtWith([pending] {});
    pending->onFailed(code, what);
    if (pending->tap) pv::TouchDispatch::ignoreNextTap();
  };
  const auto respond = [pending, fail, &operation] {
    pv::AnyRecord results;
    try {
      if (operation.results)
        results = pv::Record::read(CPimCdeSerializestream::getInstance(false), *operation.results);
    } catch (const pv::Error& error) {
      return fail(CPimCdeOutgoing::BAD_ANSWER, error.what());
    }
    pending->onSuccess(results);
    if (pending->tap)
      pv::TouchDispatch::ignoreNextTap();  // now, since a slow device takes a while to show it
  };
  auto& outgoing = CPimCdeOutgoing::getInstance();
  outgoing.perpareInvoke(respond, fail, 0, operation.number);
  CPimCdeSerializestream::getInstance() = arguments;
  outgoing.invokeAsyncInAMIF();
}

void RemoteCarrier::onAnswer(const Protos::ServerRemoteAnswer& answer) {
  CPimCdeOutgoing::getInstance().answer(answer.callId, answer.results.bytes);
}

void RemoteCarrier::onRefusal(const Protos::ServerRemoteRefusal& refusal) {
  CPimCdeOutgoing::getInstance().refuse(refusal.callId, refusal.code, refusal.text);
}

void RemoteCarrier::onPush(const Protos::ServerRemotePush& push) {
  const CPimCdeSerializestream::Incoming frame(push.frame.bytes);
  MQ::MessageManager::onMessage(static_cast<int>(push.command));
}

void RemoteCarrier::onDisconnected() { CPimCdeOutgoing::getInstance().lose(); }
