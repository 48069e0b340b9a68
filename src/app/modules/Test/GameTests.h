// The first page of the test window: the developer's hand on the connection to the game server.
#pragma once

#include "engine/scene/Node.h"

namespace GameTests {

/// Keeps what was typed last: an item and its number, and a level.
pv::Node::Ptr InterfaceTest();
pv::Node::Ptr SocketTest();
pv::Node::Ptr HttpTest();  // empty

}  // namespace GameTests
