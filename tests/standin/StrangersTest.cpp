// Programs of other users of this machine.
#include <arpa/inet.h>
#include <linux/netlink.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <thread>

#include "BackEnd.h"
#include "GameTest.h"
#include "schema/binary/login.h"

using namespace standin;

namespace {

constexpr uid_t NOBODY = 65534;

// Runs both servers in the test's own process and asks them from a child process under another
// user id. The members are destroyed in reverse order, so backEnd goes before the game whose
// accounts it was given.
struct Strangers : GameTest {
  // Also the exit codes of the child, which is how its answer gets back.
  enum Outcome { closed, answered, failed };

  GameServer game{GameServer::Options{}};
  BackEnd backEnd;

  Strangers() { addAccountRequests(backEnd, game.accounts); }

  /// What a program of that user gets for a request.
  Outcome ask(uid_t user, int port, const std::string& request) {
    // A process of its own, since root can't be regained after setuid.
    const pid_t program = fork();
    if (program == 0) {
      // A server that keeps the line open without a word would block recv forever. The signal ends
      // the child, which then counts as failed.
      alarm(10);
      if (setuid(user) != 0) _exit(failed);
      const int line = socket(AF_INET, SOCK_STREAM, 0);
      sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(static_cast<std::uint16_t>(port))};
      address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
      connect(line, reinterpret_cast<sockaddr*>(&address), sizeof address);
      send(line, request.data(), request.size(), MSG_NOSIGNAL);
      char heard = 0;
      _exit(recv(line, &heard, 1, 0) > 0 ? answered : closed);
    }
    int status = 0;
    // The servers only get on through step, so a blocking wait here would leave the child without
    // an answer.
    while (waitpid(program, &status, WNOHANG) == 0) {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      step();
    }
    return WIFEXITED(status) ? static_cast<Outcome>(WEXITSTATUS(status)) : failed;
  }
};

}  // namespace

TEST_F(Strangers, AreNeitherAnsweredNorHeard) {
  if (getuid() != 0) GTEST_SKIP() << "only root can start another user's program";
  const int kernel = socket(AF_NETLINK, SOCK_DGRAM, NETLINK_SOCK_DIAG);
  if (kernel < 0) GTEST_SKIP() << "the kernel doesn't tell here whose a connection is";
  close(kernel);
  for (const auto& [user, account, expected] :
       {std::tuple(NOBODY, "stranger", closed), {getuid(), "player", answered}}) {
    SCOPED_TRACE(account);
    pv::NetPacket login(Protos::ClientLoginAuth::TYPE.key);
    pv::Record::write(login, Protos::ClientLoginAuth{.accountName = account, .accountPwd = "secret1"});
    EXPECT_EQ(ask(user, game.port(), pv::Frames::write(login)), expected);
    EXPECT_EQ(ask(user, backEnd.port(),
                  std::string("GET /center?action=register&password=secret1&userName=") + account +
                      " HTTP/1.1\r\nHost: localhost\r\n\r\n"),
              expected);
    // A stranger must leave no trace: being cut off isn't enough if the account was made.
    EXPECT_EQ(game.accounts.exists(account), expected == answered);
  }
}
