#include "engine/net/PeerUser.h"

#include <linux/inet_diag.h>
#include <linux/netlink.h>
#include <linux/sock_diag.h>
#include <net/if.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

#include <map>
#include <mutex>
#include <optional>
#include <utility>

namespace pv {
namespace {

constexpr int SO_ORIGINAL_DST = 80;  // of linux/netfilter_ipv4.h, which can't be included beside netinet/in.h

/// What the kernel knows of the socket at one end of a connection, or, if there is none, of the server that
/// listens there. Unlike /proc/net/tcp, which lists all sockets of the machine, this takes no longer when
/// there are many. A program can hide its socket from it by binding it to another device.
std::optional<inet_diag_msg> findSocket(const sockaddr_in& end, const sockaddr_in& otherEnd) {
  struct {
    nlmsghdr head;
    inet_diag_req_v2 wanted;
  } question{};
  question.head.nlmsg_len = sizeof question;
  question.head.nlmsg_type = SOCK_DIAG_BY_FAMILY;
  question.head.nlmsg_flags = NLM_F_REQUEST;
  question.wanted.sdiag_family = AF_INET;
  question.wanted.sdiag_protocol = IPPROTO_TCP;
  inet_diag_sockid& id = question.wanted.id;
  id.idiag_sport = end.sin_port;
  id.idiag_src[0] = end.sin_addr.s_addr;
  id.idiag_dport = otherEnd.sin_port;
  id.idiag_dst[0] = otherEnd.sin_addr.s_addr;
  id.idiag_if = if_nametoindex("lo");  // also finds a socket that is bound to it
  id.idiag_cookie[0] = id.idiag_cookie[1] = INET_DIAG_NOCOOKIE;
  struct {
    nlmsghdr head;
    inet_diag_msg found;
  } answer{};

  static std::mutex mutex;
  static const int kernel = socket(AF_NETLINK, SOCK_DGRAM | SOCK_CLOEXEC, NETLINK_SOCK_DIAG);
  const std::lock_guard lock(mutex);
  if (send(kernel, &question, sizeof question, 0) < 0 || recv(kernel, &answer, sizeof answer, 0) < 0 ||
      answer.head.nlmsg_type != SOCK_DIAG_BY_FAMILY)
    return std::nullopt;
  return answer.found;
}

bool isOpenAndOwn(const std::optional<inet_diag_msg>& socket) {
  return socket && socket->idiag_state == TCP_ESTABLISHED && socket->idiag_uid == geteuid();
}

/// Whether this is the first connection that the socket stands for: each has only one. Past a firewall, or if
/// the socket is bound to a device, a stranger can seem to come from the same address.
bool isNew(const inet_diag_msg& socket) {
  using Pair = std::pair<std::uint32_t, std::uint32_t>;
  static std::mutex mutex;
  static std::map<Pair, Pair> cookies;  // of the last socket with these ports
  const inet_diag_sockid& id = socket.id;
  const Pair cookie(id.idiag_cookie[0], id.idiag_cookie[1]);
  const std::lock_guard lock(mutex);
  return std::exchange(cookies[{id.idiag_sport, id.idiag_dport}], cookie) != cookie;
}

}  // namespace

bool isFromOwnUser(int connection) {
  sockaddr_in own{}, peer{};
  socklen_t size = sizeof own;
  getsockname(connection, reinterpret_cast<sockaddr*>(&own), &size);
  if (getpeername(connection, reinterpret_cast<sockaddr*>(&peer), &size) != 0) return false;
  sockaddr_in target = own;
  getsockopt(connection, SOL_IP, SO_ORIGINAL_DST, &target, &size);  // if the firewall has redirected it

  // Only a socket that is found proves anything. One that isn't may be a stranger's, who hides it.
  auto otherEnd = findSocket(peer, target);
  if (!isOpenAndOwn(otherEnd)) {
    if (!findSocket(own, peer)) return true;  // the kernel doesn't even tell of this end
    // A firewall that masquerades changes the address that is seen here, but not the port. If there is also a
    // connection from the real address, the socket there is the other end of that one.
    const sockaddr_in real{AF_INET, peer.sin_port, target.sin_addr, {}};
    const auto another = findSocket(own, real);
    if (!another || another->idiag_state != TCP_LISTEN) return false;
    otherEnd = findSocket(real, target);
  }
  return isOpenAndOwn(otherEnd) && isNew(*otherEnd);
}

}  // namespace pv
