// Remote calls on their way out, and what comes of them.
#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>

namespace pv {

/// One call is built at a time: `perpareInvoke`, its arguments into the outgoing stream, `invokeAsyncInAMIF`.
/// In a later frame exactly one of its two functions is called.
class CPimCdeOutgoing {
 public:
  /// While it runs, the incoming stream holds the results.
  using Response = std::function<void()>;
  using Exception = std::function<void(int code, const std::string& what)>;
  enum Failure { NO_CONNECTION = 20001, BAD_ANSWER = 20002, TIME_OUT = 20003 };
  static constexpr double PATIENCE = 10;  // seconds

  /// Sends a call under a number of its own; false without a connection. It never answers within the same
  /// call.
  using Transport = std::function<bool(std::uint32_t call, int operation, const std::string& arguments)>;

  static CPimCdeOutgoing& getInstance();

  void perpareInvoke(Response response, Exception exception, int sessionType, int operation);
  void invokeAsyncInAMIF();

  void setTransport(Transport transport) { transport_ = std::move(transport); }
  /// What the transport brings back; a call that has ended is ignored.
  void answer(std::uint32_t call, std::string results);
  void refuse(std::uint32_t call, int code, const std::string& what);
  /// The connection is lost, and with it every answer.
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
