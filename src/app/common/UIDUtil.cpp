/*
 * Counts up from a start value in the module's state, so the first id is 1000001.
 */
#include "app/common/UIDUtil.h"

#include "engine/core/Runtime.h"

namespace UIDUtil {
namespace {

struct State {
  std::int64_t last = 1'000'000;
};

}  // namespace

std::int64_t getUID() { return ++pv::moduleState<State>().last; }

}  // namespace UIDUtil
