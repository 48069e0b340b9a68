// A client that sends, and never reads what it is told.
#pragma once

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <string>
#include <string_view>

#include "engine/core/Base.h"

class DeafClient {
 public:
  explicit DeafClient(int port, sockaddr_in from = {}) {
    const int least = 1;  // byte for what it is told; the system takes a few thousand
    setsockopt(handle_, SOL_SOCKET, SO_RCVBUF, &least, sizeof least);
    if (from.sin_port != 0) bind(handle_, reinterpret_cast<sockaddr*>(&from), sizeof from);
    sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(static_cast<std::uint16_t>(port))};
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    if (connect(handle_, reinterpret_cast<sockaddr*>(&address), sizeof address) != 0)
      throw pv::Error("no server at port " + std::to_string(port));
  }
  ~DeafClient() { close(handle_); }
  DeafClient(const DeafClient&) = delete;
  DeafClient& operator=(const DeafClient&) = delete;

  /// What the line does not take at once is sent with the next call.
  void send(std::string_view bytes = {}) {
    unsent_ += bytes;
    const ssize_t sent = ::send(handle_, unsent_.data(), unsent_.size(), MSG_DONTWAIT | MSG_NOSIGNAL);
    if (sent > 0) unsent_.erase(0, static_cast<std::size_t>(sent));
  }
  bool hasSentAll() const { return unsent_.empty(); }
  int handle() const { return handle_; }

 private:
  int handle_ = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  std::string unsent_;
};
