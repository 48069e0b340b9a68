// Outgoing remote calls and their callbacks.
#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>

namespace pv {

/// One call is built at a time: call `perpareInvoke`, write the arguments to the outgoing stream, then call
/// `invokeAsyncInAMIF`. Exactly one of its two callbacks runs, in a later frame.
class CPimCdeOutgoing {
 public:
  /// The success callback. While it runs, the incoming stream holds the results.
  using Response = std::function<void()>;
  using Exception = std::function<void(int code, const std::string& what)>;
  enum Failure { NO_CONNECTION = 20001, BAD_ANSWER = 20002, TIME_OUT = 20003, UNDER_WAY = 20004 };
  static constexpr double PATIENCE = 10;  // timeout in seconds

  /// Sends a call with its unique id; false without a connection. Must not answer synchronously.
  using Transport = std::function<bool(std::uint32_t call, int operation, const std::string& arguments)>;

  static CPimCdeOutgoing& getInstance();

  void perpareInvoke(Response response, Exception exception, int sessionType, int operation);
  void invokeAsyncInAMIF();

  void setTransport(Transport transport) { transport_ = std::move(transport); }
  /// The transport delivers replies here. Replies to finished calls are ignored.
  void answer(std::uint32_t call, std::string results);
  void refuse(std::uint32_t call, int code, const std::string& what);
  /// Fails all pending calls because the connection is lost.
  void lose();

 private:
  struct Call {
    Response response;
    Exception exception;
    int operation = 0;
    std::int64_t timer = 0;
  };
  Call end(std::uint32_t call);

  Transport transport_;
  Call prepared_;
  std::map<std::uint32_t, Call> waiting_;
  std::uint32_t last_ = 0;
};

}  // namespace pv
