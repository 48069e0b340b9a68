// Remote calls to the server's interfaces. Features use `Proxy::invoke`.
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

/// The callbacks of a call. Exactly one of the two runs, in a later frame. If a tap repeats a question that
/// is under way, nothing is sent, and the new callbacks replace the old ones.
template <class Operation>
struct RemoteAnswer {
  typename ResultHandler<Operation>::type onSuccess;
  pv::OwnedCallback<int /*code*/, const std::string& /*what*/> onFailed;
  bool isSilent = false;  // no tip tells of a failure: for what runs or loads by itself
};

/// The transport of remote calls. If none is installed, nothing is sent and no callback runs.
class RemoteCalls {
 public:
  struct Call {
    const pv::Operation& operation;
    pv::RecordRef arguments;
    std::function<void(const pv::AnyRecord& results)> onSuccess;
    std::function<void(int code, const std::string& what)> onFailed;
  };

  virtual ~RemoteCalls() = default;
  virtual void invoke(const Call& call) = 0;

  static void install(std::unique_ptr<RemoteCalls> calls);
  static RemoteCalls* installed();
};
