#include "RMIEngine/RemoteCarrier.h"

#include "RMIEngine/MessageManager.h"
#include "engine/core/Base.h"
#include "engine/net/CPimCdeOutgoing.h"
#include "engine/net/CPimCdeSerializestream.h"
#include "engine/net/RecordType.h"
#include "engine/scene/Touch.h"

using pv::CPimCdeOutgoing;
using pv::CPimCdeSerializestream;

RemoteCarrier::RemoteCarrier(std::function<bool(pv::RecordRef)> send) {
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
  const int tap = pv::TouchDispatch::currentTap();
  const auto pending =
      std::make_shared<Pending>(Pending{tap, arguments.bytes().data(), call.onSuccess, call.onFailed});
  if (tap) {
    auto& last = tapped_[&operation];
    const auto earlier = last.lock();  // null once it has ended
    if (earlier && earlier->tap != tap && earlier->arguments == pending->arguments) {
      *earlier = *pending;
      return;
    }
    last = pending;
  }

  const auto fail = [pending](int code, const std::string& what) {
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
