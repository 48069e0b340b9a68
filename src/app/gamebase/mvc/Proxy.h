// What a feature asks of the game server. Each request fills a message and sends it, or asks an interface.
#pragma once

#include <memory>

#include "RMIEngine/RemoteCalls.h"

class Proxy {
 public:
  virtual ~Proxy() = default;
  Proxy() = default;
  Proxy(const Proxy&) = delete;
  Proxy& operator=(const Proxy&) = delete;

  /// `invoke(IBagProxy::move{.uid = uid, .toPosIndex = 3}, {.onFailed = …})`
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
