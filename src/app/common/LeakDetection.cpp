/*
 * Compares the current counts of live objects with those kept in the module state by the previous
 * call.
 */
#include "app/common/LeakDetection.h"

#include "app/common/Debug.h"
#include "app/gamebase/mvc/Dispatcher.h"
#include "engine/core/Runtime.h"

// The values fill the fields by position, so their order must match `LiveObjects`.
LiveObjects snapShot() { return {pv::Node::live(), pv::Timers::size(), Dispatcher::live()}; }

void printResult() {
  const LiveObjects now = snapShot();
  // The first call compares with zeros, so its changes equal the full counts.
  const LiveObjects before = std::exchange(pv::moduleState<LiveObjects>(), now);
  // From 5 to 3 gives "(-2)", the minus coming from the number itself; no change gives "(+0)".
  // Unsigned subtraction would wrap.
  const auto change = [](std::size_t a, std::size_t b) {
    return formatText("(%s%d)", b >= a ? "+" : "",
                      static_cast<std::int64_t>(b) - static_cast<std::int64_t>(a));
  };
  print("nodes", now.nodes, change(before.nodes, now.nodes), "timers", now.timers,
        change(before.timers, now.timers), "listeners", now.listeners,
        change(before.listeners, now.listeners));
}
