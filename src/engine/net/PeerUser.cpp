#include "engine/net/PeerUser.h"

#include <linux/inet_diag.h>
#include <linux/netlink.h>
#include <linux/sock_diag.h>
#include <net/if.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

#include <mutex>
#include <optional>

namespace pv {
namespace {

/// What the kernel knows of the socket at one end of a connection. Unlike /proc/net/tcp, which lists all
/// sockets of the machine, this takes no longer when there are many.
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
  // For a connection that has ended, it names a server that listens on the same port.
  if (answer.found.id.idiag_dport != otherEnd.sin_port) return std::nullopt;
  return answer.found;
}

}  // namespace

bool isFromOwnUser(int connection) {
  sockaddr_in own{}, peer{};
  socklen_t size = sizeof own;
  getsockname(connection, reinterpret_cast<sockaddr*>(&own), &size);
  if (getpeername(connection, reinterpret_cast<sockaddr*>(&peer), &size) != 0) return false;
  // Once its program has closed it, a socket has no inode, and seems to be root's.
  if (const auto found = findSocket(peer, own))
    return found->idiag_inode != 0 && found->idiag_uid == geteuid();
  // Either it is gone, or the kernel doesn't tell, or the firewall shows it here by another address.
  tcp_info line{};
  size = sizeof line;
  getsockopt(connection, IPPROTO_TCP, TCP_INFO, &line, &size);
  return line.tcpi_state != TCP_CLOSE && line.tcpi_state != TCP_CLOSE_WAIT;
}

}  // namespace pv
