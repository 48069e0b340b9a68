// A developer's panel over the map. Its buttons make up the records of the server's broadcasts and dispatch
// them under their command numbers, where they reach whoever listens to those.
#pragma once

#include <memory>

namespace pv {
class Node;
}

namespace MapUI {

std::shared_ptr<pv::Node> create();

}  // namespace MapUI
