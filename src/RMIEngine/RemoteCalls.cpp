/*
 * Owns the one installed RemoteCalls object: installing another destroys the previous one, and
 * before the first the pointer is null.
 */
#include "RMIEngine/RemoteCalls.h"

#include "engine/core/Runtime.h"

namespace {

struct State {
  std::unique_ptr<RemoteCalls> installed;
};

}  // namespace

void RemoteCalls::install(std::unique_ptr<RemoteCalls> calls) {
  pv::moduleState<State>().installed = std::move(calls);
}
RemoteCalls* RemoteCalls::installed() { return pv::moduleState<State>().installed.get(); }
