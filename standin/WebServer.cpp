#include "WebServer.h"

#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <future>
#include <stdexcept>
#include <system_error>
#include <vector>

#include "engine/net/PeerUser.h"

namespace {

class Threads : public httplib::TaskQueue {
 public:
  void enqueue(std::function<void()> serve) override {
    std::erase_if(running_, [](const auto& each) {
      return each.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
    });
    try {
      running_.push_back(std::async(std::launch::async, serve));
    } catch (const std::system_error&) {
      serve();  // there are no more threads
    }
  }
  void shutdown() override { running_.clear(); }  // waits for them

 private:
  std::vector<std::future<void>> running_;
};

/// One request and its answer. The library sets the time-outs of the handle before it passes it on.
class Line : public httplib::Stream {
 public:
  explicit Line(socket_t handle) : handle_(handle) {}

  bool is_readable() const override { return true; }
  bool is_writable() const override { return true; }
  ssize_t read(char* bytes, std::size_t size) override {
    // The library reads lines byte by byte: those of the head, and those between the chunks of a body.
    if (size == 1 && ++lineBytes_ > WebServer::MOST_HEAD_BYTES) return -1;
    const ssize_t got = recv(handle_, bytes, size, 0);
    if (got > 0) left_ -= std::min(left_, static_cast<std::size_t>(got));
    return left_ > 0 ? got : -1;
  }
  ssize_t write(const char* bytes, std::size_t size) override {
    return send(handle_, bytes, size, MSG_NOSIGNAL);
  }
  void get_remote_ip_and_port(std::string&, int&) const override {}
  void get_local_ip_and_port(std::string&, int&) const override {}
  socket_t socket() const override { return handle_; }

 private:
  socket_t handle_;
  std::size_t lineBytes_ = 0, left_ = WebServer::MOST_BYTES + WebServer::MOST_HEAD_BYTES;
};

}  // namespace

WebServer::WebServer() {
  new_task_queue = [] { return new Threads; };
}

int WebServer::bind(int port) {
  const char* const host = "127.0.0.1";
  if (port == 0)
    port = bind_to_any_port(host);
  else if (!bind_to_port(host, port))
    throw std::runtime_error("port " + std::to_string(port) + " is taken");
  // The library lets only five wait until they are served. Whoever finds the queue full tries again after a
  // second or more.
  ::listen(svr_sock_, MOST_CONNECTIONS);
  return port;
}

bool WebServer::process_and_close_socket(socket_t handle) {
  if (!pv::isFromOwnUser(handle)) {
    close(handle);
    return false;
  }
  {
    const std::lock_guard lock(mutex_);
    if (open_.size() == MOST_CONNECTIONS) {
      shutdown(open_.front(), SHUT_RDWR);  // so its thread ends, and closes it
      open_.pop_front();
    }
    open_.push_back(handle);
  }
  Line line(handle);
  bool isClosed = false;
  const bool isServed = process_request(line, true, isClosed, nullptr);
  {
    const std::lock_guard lock(mutex_);
    std::erase(open_, handle);
  }
  shutdown(handle, SHUT_RDWR);
  close(handle);
  return isServed;
}
