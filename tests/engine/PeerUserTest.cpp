#include <gtest/gtest.h>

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

  std::optional<DeafClient> stays(ntohs(address.sin_port)), leaves(ntohs(address.sin_port));
  leaves->send("a request that nobody waits for");
  leaves.reset();
  for (const bool isThere : {true, false}) {
    const int accepted = accept(server, nullptr, nullptr);
    EXPECT_EQ(pv::isFromOwnUser(accepted), isThere) << "a closed socket seems to be root's";
    close(accepted);
  }
  close(server);

  int pair[2];  // of a kind that the kernel doesn't list
  ASSERT_EQ(socketpair(AF_UNIX, SOCK_STREAM, 0, pair), 0);
  EXPECT_TRUE(pv::isFromOwnUser(pair[0])) << "who can't be known isn't kept out";
  for (const int end : pair) close(end);
}
