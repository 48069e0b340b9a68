#include "app/export/PimNetEngine.h"

#include <deque>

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
#include "proto/ProtoManager.h"
#include "schema/binary/chat.h"
#include "schema/binary/common.h"
#include "schema/binary/remotecall.h"

namespace PimNetEngine {
namespace {

constexpr int WAIT_INTERVAL = 60;    // seconds between two heartbeats
constexpr int LONGEST_SILENCE = 30;  // seconds until a question for the time must be answered
constexpr double BUDGET = 20;        // milliseconds that a frame spends on messages that had to wait

struct State {
  int connection = 0;  // its number; listeners may make a new one at any time
  bool canReceive = false;
  std::deque<pv::AnyRecord> kept;               // what came before the connection was ready
  std::deque<std::function<void()>> timeAsked;  // for each question for the time, what waits for its answer
  bool tellsTime = false;                       // the server has answered one
  Scheduler::Id drain = 0, heartBeat = 0;
  int waitCount = 0;
  int silence = 0;  // seconds since the last answer for which another one is due
  std::uint64_t silentFrame = 0;
};

State& state() { return pv::moduleState<State>(); }

pv::NetSocket* socket() { return pv::NetEngine::getInstance().getSocket(); }

/// Ends the oldest question for the time. False if it was asked for the time itself, so that the answer is to
/// be dispatched.
bool endTimeAsked() {
  if (state().timeAsked.empty()) return false;
  const auto call = std::move(state().timeAsked.front());
  state().timeAsked.pop_front();
  state().tellsTime = true;
  state().silence = 0;
  if (call) pv::guard(call);
  return call != nullptr;
}

void handleProto(const pv::AnyRecord& message) {
  if ((*message).get<Protos::ServerSendServerTime>() && endTimeAsked()) return;
  // What one listener throws must not hold up the messages behind.
  pv::guard([&] {
    if (!Questions::answer(*message))
      NetDispatcher::bus().dispatch(NetDispatcher::keyOf((*message).type().key), (*message).data());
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

void onDisconnected();

/// Nothing gets lost on a line. So without an answer for the time the line is dead, and what waits for one
/// would wait for ever. Only a server that has never given one may have no answer, and counts as done.
void checkSilence() {
  // After a pause the ticks of that time come in one frame, before the messages.
  if (std::exchange(state().silentFrame, pv::App::current().frame()) == pv::App::current().frame()) return;
  state().silence = state().timeAsked.empty() ? 0 : state().silence + 1;
  if (state().silence <= LONGEST_SILENCE) return;
  if (!state().tellsTime) {
    state().silence = 0;
    for (const auto& call : std::exchange(state().timeAsked, {}))
      if (call) pv::guard(call);
    return;
  }
  socket()->Close();
  onDisconnected();
}

void checkIsOnLine() {
  checkSilence();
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
  state().timeAsked.clear();
  state().canReceive = state().tellsTime = false;
  state().silence = 0;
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
  const auto request = std::make_shared<pv::TappedRequest>(message);
  if (pv::TappedRequests::add(request)) return true;
  if (!send(message)) return false;
  if (request->isSent) whenDealtWith([request] {});
  return true;
}

void whenDealtWith(std::function<void()> call) {
  if (send(Protos::ClientGetServerTime{})) state().timeAsked.back() = std::move(call);
}

}  // namespace PimNetEngine
