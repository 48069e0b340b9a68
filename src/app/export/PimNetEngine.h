// The client's connection to the game server. Incoming messages are dispatched to their listeners, and
// changes of the connection as `SESSION_CONNECT_…` events.
#pragma once

#include <functional>
#include <string>

#include "engine/net/Record.h"

namespace PimNetEngine {

/// Closes any current connection first; nothing more is received from it.
void connect(const std::string& host, int port);
/// Closes the connection without dispatching an event.
void close();

/// Returns false and sends nothing while disconnected.
bool send(pv::RecordRef message);

/// The same, but while an order is under way, no other tap sends one. See "Orders" in docs/wire.md.
bool sendOnce(pv::RecordRef message);

/// Calls back when the server has dealt with all that was sent so far, so that no answer to it is still on
/// its way. It asks for the time, since the server answers that always, and everything in its order. Nothing
/// comes once the connection is lost.
void whenDealtWith(std::function<void()> call);

/// `sendProto(Protos::ClientUseItem{.guid = 5})`
template <class Message>
requires requires { Message::KEY; }
bool sendProto(const Message& message) { return sendOnce(message); }

}  // namespace PimNetEngine
