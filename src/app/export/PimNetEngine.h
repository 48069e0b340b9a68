// The client's one connection to the game server. What arrives goes to the listeners of its message;
// `SESSION_CONNECT_…` events tell of the connection itself.
#pragma once

#include <string>

#include "engine/net/Record.h"

namespace PimNetEngine {

/// Leaves the server that there is. Nothing of an older connection arrives any more.
void connect(const std::string& host, int port);
/// Raises no event.
void close();

/// False, and nothing is sent, while there is no connection.
bool send(pv::RecordRef message);

/// `sendProto(Protos::ClientUseItem{.guid = 5})`
template <class Message>
requires requires { Message::KEY; }
bool sendProto(const Message& message) { return send(message); }

}  // namespace PimNetEngine
