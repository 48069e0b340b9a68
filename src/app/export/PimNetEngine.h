// The client's connection to the game server. Incoming messages are dispatched to their listeners, and
// changes of the connection as `SESSION_CONNECT_…` events.
#pragma once

#include <string>

#include "engine/net/Record.h"

namespace PimNetEngine {

/// Closes any current connection first; nothing more is received from it.
void connect(const std::string& host, int port);
/// Closes the connection without dispatching an event.
void close();

/// Returns false and sends nothing while disconnected.
bool send(pv::RecordRef message);

/// The same, but a tap does not repeat a request that waits for its answer. See docs/wire.md.
bool sendOnce(pv::RecordRef message);

/// `sendProto(Protos::ClientUseItem{.guid = 5})`
template <class Message>
requires requires { Message::KEY; }
bool sendProto(const Message& message) { return sendOnce(message); }

}  // namespace PimNetEngine
