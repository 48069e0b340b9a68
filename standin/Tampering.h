#pragma once

#include <functional>
#include <optional>

#include "engine/net/Record.h"

namespace standin {

/// For tests of a bad line: `server.transient<Tampering>()`.
struct Tampering {
  /// Tells by how many seconds a message to a client comes late; nothing if it is lost.
  std::function<std::optional<double>(pv::RecordRef message)> delayOf;
};

}  // namespace standin
