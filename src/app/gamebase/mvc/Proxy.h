// The base of a feature's requests to the game server: each sends a message or makes a remote call.
#pragma once

#include <memory>

#include "RMIEngine/RemoteCalls.h"
#include "engine/core/Owner.h"

class Proxy : public virtual pv::Owner {
 public:
  /// `invoke(IBagProxy::move{.uid = uid, .toPosIndex = 3}, {.onSuccess = owned([this] { … })})`
  template <class Operation>
  static void invoke(const Operation& operation,
                     const std::type_identity_t<RemoteAnswer<Operation>>& answer = {}) {
    RemoteCalls* calls = RemoteCalls::installed();
    if (!calls) return;
    const auto succeed = [done = answer.onSuccess]([[maybe_unused]] const pv::AnyRecord& results) {
      if (!done) return;
      if constexpr (HasResults<Operation>)
        done(*results.get<typename Operation::Results>());
      else
        done();
    };
    calls->invoke({Operation::OPERATION, operation, succeed, answer.onFailed, answer.limitCall});
  }
};
