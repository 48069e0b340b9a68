#include "app/export/PimNetEngine.h"

#include <deque>
#include <map>

#include "app/common/Debug.h"
#include "app/common/Scheduler.h"
#include "app/export/Questions.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/mvc/NetDispatcher.h"
#include "app/gamedefine/client/EventType.h"
#include "engine/core/App.h"
#include "engine/core/Clock.h"
#include "engine/net/NetEngine.h"
#include "engine/net/RecordType.h"
#include "engine/net/TappedRequests.h"
#include "engine/scene/Touch.h"
#include "proto/ProtoManager.h"
#include "schema/binary/chat.h"
#include "schema/binary/common.h"
#include "schema/binary/remotecall.h"

namespace PimNetEngine {
namespace {

constexpr int WAIT_INTERVAL = 60;  // seconds between two heartbeats
constexpr double BUDGET = 20;      // milliseconds that a frame spends on messages that had to wait
constexpr double PATIENCE = 3;     // seconds until a request that was dealt with counts as answered

/// A request that a tap has sent. An answer does not name its request: one that comes before the server has
/// dealt with it was meant for something else. So the request is under way until both are known.
struct Request : pv::TappedRequest {
  using TappedRequest::TappedRequest;
  bool isAnswered = false, isDealtWith = false;
};

struct State {
  int connection = 0;  // its number; listeners may make a new one at any time
  bool canReceive = false;
  std::deque<pv::AnyRecord> kept;                  // what came before the connection was ready
  std::vector<std::shared_ptr<Request>> underWay;  // oldest first
  std::deque<std::function<void()>> timeAsked;  // for each question for the time, what waits for its answer
  Scheduler::Id drain = 0, heartBeat = 0;
  int waitCount = 0;
};

State& state() { return pv::moduleState<State>(); }

pv::NetSocket* socket() { return pv::NetEngine::getInstance().getSocket(); }

void endFinished() {
  std::erase_if(state().underWay,
                [](const auto& request) { return request->isAnswered && request->isDealtWith; });
}

/// A message may answer the requests of its system; a tip or a push may answer any. False if no request has
/// been waiting for it.
bool noteAnswer(pv::RecordRef message) {
  const bool isForAny = message.get<Protos::ServerSendTipMsg>() || message.get<Protos::ServerRemotePush>();
  bool isAwaited = false;
  for (const auto& request : state().underWay)
    if (isForAny || request->type->key.system == message.type().key.system)
      request->isAnswered = isAwaited = true;
  endFinished();
  return isAwaited;
}

/// Sets a mark of the request later, if it is still under way.
std::function<void()> marking(const std::shared_ptr<Request>& request, bool Request::*mark) {
  return [weak = std::weak_ptr(request), mark] {
    if (const auto waiting = weak.lock()) (*waiting).*mark = true;
    endFinished();
  };
}

/// Ends the oldest question for the time. False if it was asked for the time itself, so that the answer is to
/// be dispatched.
bool endTimeAsked() {
  if (state().timeAsked.empty()) return false;
  const auto call = std::move(state().timeAsked.front());
  state().timeAsked.pop_front();
  if (call) pv::guard(call);
  return call != nullptr;
}

void handleProto(const pv::AnyRecord& message) {
  if ((*message).get<Protos::ServerSendServerTime>() && endTimeAsked()) return;
  // What one listener throws must not hold up the messages behind.
  pv::guard([&] {
    const bool isAnswer = noteAnswer(*message);
    if (!Questions::answer(*message))
      NetDispatcher::bus().dispatch(NetDispatcher::keyOf((*message).type().key), (*message).data());
    if (isAnswer) pv::TouchDispatch::ignoreNextTap();  // now, since a slow device takes a while to show it
  });
}

void handleFirst() {
  const pv::AnyRecord message = std::move(state().kept.front());
  state().kept.pop_front();
  handleProto(message);
}

void startReceiveProto() {
  state().drain = 0;
  const int connection = state().connection;
  const double start = pv::steadyMilliseconds();
  while (!state().kept.empty() && pv::steadyMilliseconds() - start <= BUDGET) handleFirst();
  if (connection != state().connection) return;
  if (state().kept.empty())
    state().canReceive = true;
  else
    state().drain = Scheduler::scheduleNextFrame(startReceiveProto);
}

void stopReceiveProto() {
  state().canReceive = false;
  if (!state().drain) return;
  Scheduler::unschedule(std::exchange(state().drain, 0));
  while (!state().kept.empty()) handleFirst();
}

void checkIsOnLine() {
  if (++state().waitCount < WAIT_INTERVAL) return;
  state().waitCount = 0;
  EventDispatcher::dispatchEvent(EventType::SESSION_CONNECT_HEARTBEAT);
}

void stopHeartBeat() {
  Scheduler::unschedule(std::exchange(state().heartBeat, 0));
  state().waitCount = 0;
}

/// Drops all state of the connection.
void forget() {
  stopHeartBeat();
  Scheduler::unschedule(std::exchange(state().drain, 0));
  state().kept.clear();
  state().underWay.clear();
  state().timeAsked.clear();
  state().canReceive = false;
  ++state().connection;
  Questions::forget();
}

void onPackRecv(pv::NetPacket& packet) {
  const int system = packet.system(), id = packet.message();
  print(">>>>>>>>> sysid, pid, datasize", system, id, packet.body().size());
  pv::AnyRecord message = ProtoManager::createProto({packet.system(), packet.message()}, packet);
  if (!message) return;
  if (state().canReceive) return handleProto(message);
  print("Warnning early sysid--pid which:", system, id);
  state().kept.push_back(std::move(message));
}

void onCommuSucc() {
  print(">>>>>>>>> onCommuSucc");
  const int connection = state().connection;
  startReceiveProto();
  if (connection != state().connection) return;
  state().heartBeat = Scheduler::schedule(checkIsOnLine, 1);
  EventDispatcher::dispatchEvent(EventType::SESSION_CONNECT_SUCCESS);
}

void onDisconnected() {
  print(">>>>>>>>> onDisconnected");
  const int connection = state().connection;
  stopHeartBeat();
  stopReceiveProto();
  if (connection != state().connection) return;
  state().underWay.clear();
  state().timeAsked.clear();
  Questions::lose();
  if (connection == state().connection) EventDispatcher::dispatchEvent(EventType::SESSION_CONNECT_FAILED);
}

}  // namespace

void connect(const std::string& host, int port) {
  forget();
  pv::NetEngine::getInstance().initSocket();
  socket()->setListener({.connected = [] { print(">>>>>>>>> onConnected"); },
                         .ready = onCommuSucc,
                         .received = onPackRecv,
                         .disconnected = onDisconnected});
  socket()->SetHost(host, port);
  socket()->ConnectSrv();
}

void close() {
  forget();
  if (socket()) socket()->Close();
}

bool send(pv::RecordRef message) {
  if (!socket() || !socket()->connected()) {
    print("pack alloc failed, pack is nil");
    return false;
  }
  pv::NetPacket packet = socket()->alloc(message.type().key.system, message.type().key.id);
  pv::Record::write(packet, message);
  socket()->SendToSrv(packet);
  if (message.get<Protos::ClientGetServerTime>()) state().timeAsked.emplace_back();
  return true;
}

bool sendOnce(pv::RecordRef message) {
  pv::TouchDispatch::guardTap();
  const auto request = std::make_shared<Request>(message);
  if (pv::TappedRequests::findRepeated(*request)) return true;
  if (!send(message)) return false;
  if (!request->tap) return true;
  pv::TappedRequests::add(request);
  state().underWay.push_back(request);
  whenDealtWith(marking(request, &Request::isDealtWith));
  Scheduler::scheduleOnce(PATIENCE, marking(request, &Request::isAnswered));
  return true;
}

void whenDealtWith(std::function<void()> call) {
  if (send(Protos::ClientGetServerTime{})) state().timeAsked.back() = std::move(call);
}

}  // namespace PimNetEngine
