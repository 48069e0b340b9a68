/*
 * Asks isFromOwnUser about accepted connections whose other end was closed, bound to a device,
 * given to another user or isn't TCP at all. Each accepted socket is asked about once, because a
 * second question about the same one gets a no, as the check near the end shows.
 */
#include <gtest/gtest.h>
#include <net/if.h>

#include <optional>

#include "DeafClient.h"
#include "engine/net/PeerUser.h"

TEST(PeerUser, IsKnownAsLongAsItsProgramHoldsTheLine) {
  const int server = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  sockaddr_in address{.sin_family = AF_INET};
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  socklen_t size = sizeof address;
  ASSERT_EQ(bind(server, reinterpret_cast<sockaddr*>(&address), size), 0);
  ASSERT_EQ(listen(server, 2), 0);
  getsockname(server, reinterpret_cast<sockaddr*>(&address), &size);

  // The server accepts them in the order of connecting: stays first, then leaves, whose own end is
  // closed by then.
  std::optional<DeafClient> stays(ntohs(address.sin_port)), leaves(ntohs(address.sin_port));
  leaves->send("a request that nobody waits for");
  leaves.reset();
  for (const bool isThere : {true, false}) {
    const int accepted = accept(server, nullptr, nullptr);
    EXPECT_EQ(pv::isFromOwnUser(accepted), isThere) << "a closed socket seems to be root's";
    close(accepted);
  }

  const DeafClient open(ntohs(address.sin_port));
  const int itsEnd = accept(server, nullptr, nullptr);
  sockaddr_in neighbour{};
  getsockname(open.handle(), reinterpret_cast<sockaddr*>(&neighbour), &size);
  neighbour.sin_addr.s_addr = htonl(INADDR_LOOPBACK + 1);
  const unsigned lo = if_nametoindex("lo"), missing = 1 << 20;
  const uid_t self = geteuid(), nobody = 65534;
  const struct {
    const char* name;
    sockaddr_in from;
    unsigned device;
    uid_t owner;
    bool isKnown;
  } cases[] = {
      {"bound to the device that it uses", {}, lo, self, true},
      {"hidden from the kernel's list", {}, missing, self, false},
      {"hidden, with the port of an open line", neighbour, missing, self, false},
      {"another user's", {}, 0, nobody, false},
  };
  for (const auto& each : cases) {
    const DeafClient client(ntohs(address.sin_port), each.from);
    const int accepted = accept(server, nullptr, nullptr);
    // Comes after accept, so the connection already stands and a device that doesn't exist can't
    // keep it from being made.
    setsockopt(client.handle(), SOL_SOCKET, SO_BINDTOIFINDEX, &each.device, sizeof each.device);
    const bool isGiven = fchown(client.handle(), each.owner, -1) == 0;  // only root can give it away
    if (isGiven || each.owner == self) EXPECT_EQ(pv::isFromOwnUser(accepted), each.isKnown) << each.name;
    close(accepted);
  }
  EXPECT_TRUE(pv::isFromOwnUser(itsEnd));
  EXPECT_FALSE(pv::isFromOwnUser(itsEnd)) << "a socket can't stand for a second connection";
  close(itsEnd);
  close(server);

  int pair[2];  // of a kind that the kernel doesn't list
  ASSERT_EQ(socketpair(AF_UNIX, SOCK_STREAM, 0, pair), 0);
  EXPECT_TRUE(pv::isFromOwnUser(pair[0])) << "who can't be known isn't kept out";
  for (const int end : pair) close(end);
}
