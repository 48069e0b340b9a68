// What an update has brought may be broken. Then the file that the game ships takes its place.
#pragma once

#include <string>
#include <string_view>

#include "engine/core/App.h"
#include "engine/files/EngineUtil.h"

namespace pv::EngineUtil {

/// From now on `name` means the game's own file, or none if it ships none. False if it did so already.
bool useShipped(std::string_view name);

/// Returns what `read` makes of the file `name`. If it throws over a downloaded one, it is called again for
/// the game's own.
template <class Read>
auto readOrUseShipped(std::string_view name, const Read& read) {
  try {
    return read();
  } catch (const Error&) {
    if (!useShipped(name) || !exists(name)) throw;
    guard([] { throw; });  // reports it
  }
  return read();
}

}  // namespace pv::EngineUtil
