// How features ask the interfaces of the server. `Proxy::invoke` is the way in.
#pragma once

#include <functional>
#include <type_traits>

#include "engine/core/Owner.h"
#include "engine/net/Record.h"

template <class Operation>
concept HasResults = requires {
  typename Operation::Results;
};

template <class Operation>
struct ResultHandler {
  using type = pv::OwnedCallback<>;
};
template <HasResults Operation>
struct ResultHandler<Operation> {
  using type = pv::OwnedCallback<const typename Operation::Results&>;
};

/// What follows a call. Exactly one of the two functions is called, in a later frame.
template <class Operation>
struct RemoteAnswer {
  typename ResultHandler<Operation>::type onSuccess;
  pv::OwnedCallback<int /*code*/, const std::string& /*what*/> onFailed;
  bool limitCall = false;  // nothing is sent while an earlier call of this operation has no answer
};

/// The way of remote calls out of the client. Where none is installed nothing leaves and no answer comes.
class RemoteCalls {
 public:
  struct Call {
    const pv::Operation& operation;
    pv::RecordRef arguments;
    std::function<void(const pv::AnyRecord& results)> onSuccess;
    std::function<void(int code, const std::string& what)> onFailed;
    bool limitCall;
  };

  virtual ~RemoteCalls() = default;
  virtual void invoke(const Call& call) = 0;

  static void install(std::unique_ptr<RemoteCalls> calls);
  static RemoteCalls* installed();
};
