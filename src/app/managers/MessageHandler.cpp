/*
 * Joins the remote-call carrier to the game's socket and events. The carrier sends through the net
 * engine, and the answers, refusals, pushes and lost connections that `Wire` hears of are handed
 * back to it. Messages with a command number take a second path, through `onMessage` to the global
 * bus. `init` installs the carrier before it registers the listeners that feed it.
 */
#include "app/managers/MessageHandler.h"

#include "RMIEngine/MessageManager.h"
#include "RMIEngine/RemoteCarrier.h"
#include "app/export/PimNetEngine.h"
#include "app/gamebase/mvc/Listener.h"
#include "app/gamedefine/client/EventType.h"
#include "engine/core/Runtime.h"

namespace {

struct Wire : Listener {
  void answered(const Protos::ServerRemoteAnswer& answer) { RemoteCarrier::onAnswer(answer); }
  void refused(const Protos::ServerRemoteRefusal& refusal) { RemoteCarrier::onRefusal(refusal); }
  void pushed(const Protos::ServerRemotePush& push) { RemoteCarrier::onPush(push); }
  void disconnected() { RemoteCarrier::onDisconnected(); }
};

}  // namespace

void MessageHandler::init() {
  RemoteCalls::install(std::make_unique<RemoteCarrier>(PimNetEngine::send, PimNetEngine::whenDealtWith));
  auto& wire = pv::moduleState<Wire>();
  wire.listen(&Wire::answered);
  wire.listen(&Wire::refused);
  wire.listen(&Wire::pushed);
  wire.listen(EventType::SESSION_CONNECT_FAILED, &Wire::disconnected);
  MQ::MessageManager::setOnMessageCallback(onMessage);
}

void MessageHandler::onMessage(int command, const pv::AnyRecord& message) {
  if (command < 0 || command >= FIRST_EVENT) return;  // no server raises events of ours
  const auto key = static_cast<Dispatcher::Key>(command);
  if (!message) return EventDispatcher::bus().dispatch(key, nullptr);
  // The bus gets the address of this local, so the pointer is valid only until `dispatch` returns.
  const pv::RecordRef record = *message;
  EventDispatcher::bus().dispatch(key, &record);
}
