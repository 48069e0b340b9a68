/*
 * Connects the main loop with sockets that belong to the network thread. Links and servers post
 * their requests as jobs to that thread; what happens there comes back as events through one
 * inbox, which the main loop empties and hands to the callbacks by id. Links in memory skip the
 * thread and put their events straight into the inbox. A socket stops reading after each portion
 * until the main loop has dealt with it. Links and servers draw ids from one counter, so an id
 * that is gone finds nothing.
 */
#include "engine/net/Link.h"

#include <arpa/inet.h>
#include <fcntl.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <map>
#include <mutex>
#include <optional>
#include <utility>
#include <vector>

#include "engine/core/App.h"
#include "engine/core/MainQueue.h"
#include "engine/net/NetThread.h"
#include "engine/net/PeerUser.h"

namespace pv {
namespace {

using Id = std::int64_t;

constexpr double patience = 10;  // seconds for a connection
// A socket is read again once the main loop has dealt with what came, so a flood fills no memory. A server
// reads little at a time: each client gets its turn, however much another one sends.
constexpr std::size_t largestPortion = 65536, portionOfClient = 1024;  // bytes
constexpr std::size_t mostUnsent = 32 << 20;  // bytes that the other end doesn't read

struct Event {
  enum Kind { Linked, Received, Lost, Accepted } kind;
  Id id;
  std::string bytes = {};
  Id link = 0;  // the accepted one
};

void deliver();

/// What happened, in order, until the main loop looks. A restart of the game loses nothing of it.
class Inbox {
 public:
  // Only the first event after a `take` rings the bell: three puts in a row send one `deliver`,
  // which takes all three.
  void put(Event event) {
    const std::lock_guard lock(mutex_);
    events_.push_back(std::move(event));
    if (events_.size() == 1) bell_->send(deliver);
  }
  std::vector<Event> take() {
    const std::lock_guard lock(mutex_);
    return std::exchange(events_, {});
  }
  // `put` rings only for the first event, so a new bell must be rung here for those already
  // waiting.
  void renewBell() {
    const std::lock_guard lock(mutex_);
    bell_.emplace().idle();
    if (!events_.empty()) bell_->send(deliver);
  }

 private:
  std::mutex mutex_;
  std::vector<Event> events_;
  std::optional<MainQueue::Reply> bell_;
};

/// Without these a line that dies silently, as when a phone changes its network, would seem open for ever.
void noticeSilence(int handle) {
  const auto set = [handle](int level, int name, int value) {
    setsockopt(handle, level, name, &value, sizeof value);
  };
  set(SOL_SOCKET, SO_KEEPALIVE, 1);
  set(IPPROTO_TCP, TCP_KEEPIDLE, 10);          // seconds
  set(IPPROTO_TCP, TCP_KEEPINTVL, 5);          // seconds
  set(IPPROTO_TCP, TCP_USER_TIMEOUT, 20'000);  // milliseconds
}

/// The sockets, as their thread sees them.
struct Sockets {
  struct Socket {
    int handle = -1;
    std::string unsent;
    std::size_t portion = largestPortion;
    bool isReading = true;  // false until the main loop has dealt with the last portion
    void* attempt = nullptr;
    std::optional<MainQueue::Reply> owed;  // while a connection is being made
  };

  Inbox& inbox;
  NetThread& thread;
  std::atomic<Id>& lastId;
  // Touched only on the network thread, and by the destructor after that thread has ended, so it
  // needs no lock.
  std::map<Id, Socket> all;

  ~Sockets() {
    for (auto& [id, socket] : all)
      if (socket.handle >= 0) close(socket.handle);
  }

  void connect(Id id, const std::string& host, int port, MainQueue::Reply owed) {
    Socket& socket = all[id];
    socket.owed = std::move(owed);
    socket.attempt = thread.connect(host, port, patience, [this, id](int handle) {
      Socket& made = all.at(id);
      made.attempt = nullptr;
      if (handle < 0) return lose(id);
      made.handle = handle;
      noticeSilence(handle);
      inbox.put({Event::Linked, id});
      made.owed.reset();
      listen(id);
    });
  }

  // Asks for what the socket needs now, so it must follow a change of `isReading` or `unsent`.
  // With reading off and nothing unsent, the thread leaves the socket out of its poll.
  void listen(Id id) {
    const Socket& socket = all.at(id);
    thread.watch(socket.handle, {.reading = socket.isReading, .writing = !socket.unsent.empty()}, [this, id] {
      // The job isn't told whether the socket is readable or writable, so it tries both. The empty
      // send also renews the watch.
      if (!all.at(id).isReading || receive(id)) send(id, {});
    });
  }
  void readOn(Id id) {
    const auto found = all.find(id);
    if (found == all.end()) return;
    found->second.isReading = true;
    listen(id);
  }

  void acceptAt(Id server, int handle) {
    all[server].handle = handle;
    thread.watch(handle, {}, [this, server, handle] {
      const int accepted = accept4(handle, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
      if (accepted < 0) {
        // Without a free handle, the waiting connection would call again at once, and for ever.
        if (errno == EMFILE || errno == ENFILE) thread.pause(handle);
        return;
      }
      if (!isFromOwnUser(accepted)) {
        close(accepted);
        return;
      }
      noticeSilence(accepted);
      const int on = 1;
      setsockopt(accepted, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
      const Id id = ++lastId;
      all[id] = {.handle = accepted, .portion = portionOfClient};
      // `Accepted` goes first, so the main loop has made the link before the first bytes for it
      // arrive.
      inbox.put({Event::Accepted, server, {}, id});
      listen(id);
    });
  }

  // Reads one portion at most, then waits for `readOn`: 5,000 bytes from a client take at least
  // five rounds, as 4 x 1,024 is only 4,096. Zero bytes mean that the other end has closed.
  // Returns false if the socket is gone.
  bool receive(Id id) {
    Socket& socket = all.at(id);
    char block[largestPortion];
    const ssize_t got = recv(socket.handle, block, socket.portion, 0);
    if (got > 0) {
      socket.isReading = false;
      inbox.put({Event::Received, id, std::string(block, static_cast<std::size_t>(got))});
    }
    if (got > 0 || (got < 0 && (errno == EAGAIN || errno == EINTR))) return true;
    lose(id);
    return false;
  }

  // Writes as much as the system takes. If that is 6 of 10 bytes, 4 stay in `unsent`, and the
  // watch calls again with no new bytes once the socket is writable. Bytes for a link that is gone
  // or still connecting are dropped.
  void send(Id id, const std::string& bytes) {
    const auto found = all.find(id);
    if (found == all.end() || found->second.handle < 0) return;
    std::string& unsent = found->second.unsent;
    unsent += bytes;
    while (!unsent.empty()) {
      // Without the flag, writing to a closed connection would raise SIGPIPE, which ends the
      // process by default.
      const ssize_t sent = ::send(found->second.handle, unsent.data(), unsent.size(), MSG_NOSIGNAL);
      if (sent <= 0) break;  // a loss is noticed by the next read
      unsent.erase(0, static_cast<std::size_t>(sent));
    }
    if (unsent.size() > mostUnsent) return lose(id);
    listen(id);
  }

  void lose(Id id) {
    inbox.put({Event::Lost, id});
    drop(id);
  }
  void drop(Id id) {
    const auto entry = all.extract(id);
    if (!entry) return;
    const Socket& socket = entry.mapped();
    if (socket.attempt) thread.abandon(socket.attempt);
    if (socket.handle < 0) return;
    // Watches go by handle number, and the system may give a closed number to the next socket, so
    // the watch ends first.
    thread.unwatch(socket.handle);
    close(socket.handle);
  }
};

// Listens on the loopback address only. With port 0 the system picks one, and `getsockname` reads
// it back into `port`.
int openPort(int& port) {
  const int handle = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0), on = 1;
  setsockopt(handle, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_port = htons(static_cast<std::uint16_t>(port));
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  socklen_t size = sizeof address;
  if (bind(handle, reinterpret_cast<sockaddr*>(&address), size) != 0 || ::listen(handle, 16) != 0) {
    close(handle);
    throw Error("port " + std::to_string(port) + " is taken");
  }
  getsockname(handle, reinterpret_cast<sockaddr*>(&address), &size);
  port = ntohs(address.sin_port);
  return handle;
}

}  // namespace

struct LinkState {
  std::map<Id, Link*> links;
  std::map<Id, LinkServer*> servers;
  std::map<int, Id> inMemory;  // by port
  std::map<Id, Id> partners;   // the other ends of the links in memory
  // Both threads draw from it, hence atomic.
  std::atomic<Id> lastId{0};
  Inbox inbox;
  std::unique_ptr<Sockets> sockets;
  // Declared last, so that it is destroyed first: its jobs use the inbox and the sockets and must
  // have ended before those go.
  NetThread thread;

  LinkState() : sockets(new Sockets{inbox, thread, lastId, {}}) {
    inbox.renewBell();
    Phases::add(Phases::Purge, [this](double) { inbox.renewBell(); });
  }
  // An id of 0 tells their destructors to leave this state alone.
  ~LinkState() {
    // Links and servers may outlive the app.
    for (auto& [id, link] : links) link->id_ = 0;
    for (auto& [id, server] : servers) server->id_ = 0;
  }

  void call(const Event& event) {
    if (event.kind == Event::Accepted) {
      // If the server is gone, this link dies at the end of the block, which closes the
      // connection.
      std::unique_ptr<Link> link(new Link(event.link));
      if (const auto server = servers.find(event.id); server != servers.end()) {
        // Copied, since the call may destroy the server.
        const auto accepted = server->second->accepted_;
        accepted(std::move(link));
      }
      return;
    }
    const auto link = links.find(event.id);
    if (link == links.end()) return;
    const auto events = link->second->events_;  // the call may end the link
    if (!events) return;
    if (event.kind == Event::Linked && events->linked) events->linked();
    if (event.kind == Event::Received && events->received) events->received(event.bytes);
    if (event.kind == Event::Lost && events->lost) events->lost();
  }

  void readOn(Id id) {
    if (links.contains(id) && !partners.contains(id)) thread.post([&all = *sockets, id] { all.readOn(id); });
  }
};

namespace {

LinkState& state() { return engineState<LinkState>(); }

// Events that the callbacks cause land in the emptied inbox and ring again. Reading resumes only
// after the callback, which holds back a fast sender.
void deliver() {
  for (const Event& event : state().inbox.take()) {
    guard([&] { state().call(event); });
    if (event.kind == Event::Received) state().readOn(event.id);
  }
}

}  // namespace

Link::Link(std::int64_t id) : id_(id) { state().links[id] = this; }

Link::Link(const std::string& host, int port, Events events) : Link(++state().lastId) {
  setEvents(std::move(events));
  auto& all = state();
  const auto server = all.inMemory.find(port);
  if (server == all.inMemory.end() || (host != "127.0.0.1" && host != "localhost")) {
    all.thread.post([&sockets = *all.sockets, id = id_, host, port, owed = MainQueue::Reply()] {
      sockets.connect(id, host, port, owed);
    });
    return;
  }
  // If this link is 7 and the other end 8, `partners` maps 7 to 8 and 8 to 7. `Accepted` is queued
  // first, so the other link exists before anything sent to it arrives.
  const Id other = ++all.lastId;
  all.partners[id_] = other;
  all.partners[other] = id_;
  all.inbox.put({Event::Accepted, server->second, {}, other});
  all.inbox.put({Event::Linked, id_});
}

Link::~Link() {
  if (id_ == 0) return;
  auto& all = state();
  all.links.erase(id_);
  // Both directions go at once. The other end still gets what was sent before `Lost`; what it
  // sends later reaches the sockets under an unknown id and is ignored.
  if (const auto partner = all.partners.extract(id_)) {
    if (all.partners.erase(partner.mapped()) > 0) all.inbox.put({Event::Lost, partner.mapped()});
  } else {
    all.thread.post([&sockets = *all.sockets, id = id_] { sockets.drop(id); });
  }
}

void Link::send(std::string bytes) {
  auto& all = state();
  if (const auto partner = all.partners.find(id_); partner != all.partners.end())
    all.inbox.put({Event::Received, partner->second, std::move(bytes)});
  else
    all.thread.post(
        [&sockets = *all.sockets, id = id_, bytes = std::move(bytes)] { sockets.send(id, bytes); });
}

LinkServer::LinkServer(int port, bool inMemory, std::function<void(std::unique_ptr<Link>)> accepted)
    : id_(++state().lastId), port_(port), accepted_(std::move(accepted)) {
  auto& all = state();
  if (inMemory) {
    if (all.inMemory.contains(port)) throw Error("port " + std::to_string(port) + " is taken");
    if (port == 0)
      for (port_ = 49152; all.inMemory.contains(port_);) ++port_;
    all.inMemory[port_] = id_;
  } else {
    // `openPort` runs here, while the job is being built, so its error reaches the caller and
    // `port_` is set on return.
    all.thread.post(
        [&sockets = *all.sockets, id = id_, handle = openPort(port_)] { sockets.acceptAt(id, handle); });
  }
  // Done last, so a server whose port is taken leaves no entry behind.
  all.servers[id_] = this;
}

LinkServer::~LinkServer() {
  if (id_ == 0) return;
  auto& all = state();
  all.servers.erase(id_);
  // A TCP server may share its port number with one in memory; the id shows whose entry it is.
  if (const auto own = all.inMemory.find(port_); own != all.inMemory.end() && own->second == id_)
    all.inMemory.erase(own);
  else
    all.thread.post([&sockets = *all.sockets, id = id_] { sockets.drop(id); });
}

}  // namespace pv
