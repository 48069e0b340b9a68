#include "RMIEngine/RemoteCarrier.h"

#include "RMIEngine/MessageManager.h"
#include "engine/core/Base.h"
#include "engine/net/CPimCdeOutgoing.h"
#include "engine/net/CPimCdeSerializestream.h"
#include "engine/net/RecordType.h"

using pv::CPimCdeOutgoing;
using pv::CPimCdeSerializestream;

RemoteCarrier::RemoteCarrier(std::function<bool(pv::RecordRef)> send)
    : limited_(std::make_shared<std::set<const pv::Operation*>>()) {
  CPimCdeOutgoing::getInstance().setTransport(
      [send = std::move(send)](std::uint32_t call, int operation, const std::string& arguments) {
        return send(Protos::ClientRemoteCall{call, static_cast<std::uint32_t>(operation), {arguments}});
      });
}

void RemoteCarrier::invoke(const Call& call) {
  const pv::Operation& operation = call.operation;
  if (call.limitCall && limited_->contains(&operation)) return;

  // Only the call that set the limit lifts it.
  const auto liftLimit = [limited = limited_, &operation, limitCall = call.limitCall] {
    if (limitCall) limited->erase(&operation);
  };
  const auto fail = [liftLimit, onFailed = call.onFailed](int code, const std::string& what) {
    liftLimit();
    if (onFailed) onFailed(code, what);
  };
  const auto respond = [liftLimit, &operation, fail, onSuccess = call.onSuccess] {
    pv::AnyRecord results;
    try {
      if (operation.results)
        results = pv::Record::read(CPimCdeSerializestream::getInstance(false), *operation.results);
    } catch (const pv::Error& error) {
      return fail(CPimCdeOutgoing::BAD_ANSWER, error.what());
    }
    liftLimit();
    onSuccess(results);
  };
  auto& outgoing = CPimCdeOutgoing::getInstance();
  outgoing.perpareInvoke(respond, fail, 0, operation.number);
  pv::Record::write(CPimCdeSerializestream::getInstance(), call.arguments);
  outgoing.invokeAsyncInAMIF();
  if (call.limitCall) limited_->insert(&operation);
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
