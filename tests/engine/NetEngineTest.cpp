/*
 * Checks the client's socket against servers in the same process: over links in memory, where
 * stepping the app is enough, and over real sockets, where a test has to wait. Game collects what
 * the listener is told, in order, so that a test can compare whole histories. A good connection is
 * told first as connected and then, after the server's greeting, as ready.
 */
#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <unistd.h>

#include <chrono>
#include <thread>

#include "DeafClient.h"
#include "Headless.h"
#include "engine/net/Link.h"
#include "engine/net/NetEngine.h"
#include "engine/net/PacketServer.h"

using namespace pv;

namespace {

NetPacket packet(std::uint16_t message, const std::string& text) {
  NetPacket made(9, message);
  made.writeString(text);
  return made;
}

/// The client's end, which notes what it is told.
struct Game {
  Headless app;
  // A reference into the engine, whose getSocket() gives null after the app has restarted, so it
  // must not be used from then on.
  NetSocket& socket;
  std::vector<std::string> told;

  Game() : socket(open()) { listen(); }
  static NetSocket& open() {
    NetEngine::getInstance().initSocket();
    return *NetEngine::getInstance().getSocket();
  }
  void listen() {
    socket.setListener({.connected = [this] { told.push_back("connected"); },
                        .ready = [this] { told.push_back("ready"); },
                        .received = [this](NetPacket& in) { told.push_back(in.readString()); },
                        .disconnected = [this] { told.push_back("disconnected"); }});
  }
  void connect(int port) {
    socket.SetHost("127.0.0.1", port);
    socket.ConnectSrv();
  }
  /// Real sockets take the time that they take.
  void waitFor(const std::function<bool()>& done) {
    // At least five seconds pass before it gives up. Steps of 0 hand the app no time, so its own
    // time limits don't run out meanwhile. The condition is called once more at the end, so it
    // must bear being repeated.
    for (int i = 0; i < 5000 && !done(); ++i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      app.step(0);
    }
    EXPECT_TRUE(done());
  }
};

}  // namespace

TEST(NetEngine, AServerOfTheSameProcessAnswersFrameByFrame) {
  Game game;
  std::vector<std::string> served;
  PacketServer::Client guest = 0;
  PacketServer server({.port = 9001,
                       .inMemory = true,
                       .joined = [&](PacketServer::Client client) { guest = client; },
                       .received =
                           [&](PacketServer::Client client, NetPacket& in) {
                             served.push_back(in.readString());
                             server.send(client, packet(2, "answer"));
                           },
                       .left = [&](PacketServer::Client) { served.push_back("left"); }});
  game.connect(9001);
  EXPECT_TRUE(game.told.empty());
  // Sent before the connection is ready, this is dropped and not kept for later: neither served
  // nor the journal shows it.
  game.socket.SendToSrv(packet(1, "too early"));
  game.app.settle();
  EXPECT_EQ(game.told, (std::vector<std::string>{"connected", "ready"}));

  game.socket.SendToSrv(packet(1, "question"));
  game.app.step();
  game.app.step();
  EXPECT_EQ(served, std::vector<std::string>{"question"});
  EXPECT_EQ(game.told.back(), "answer");
  const auto& journal = game.app.journal();
  EXPECT_EQ(journal, (std::vector<Log::Entry>{{"packet", "9/1"}, {"received", "9/2"}}));

  // 60,000 characters pass in the next test, 70,000 don't, and no part of them reaches served.
  game.socket.SendToSrv(packet(1, std::string(70'000, 'x')));  // refused whole
  server.close(guest);
  game.app.settle();
  EXPECT_EQ(game.told.back(), "disconnected");
  EXPECT_FALSE(game.socket.connected());
  game.connect(9001);
  game.app.settle();
  App::current().restart();
  game.app.settle();
  game.app.step();
  game.app.settle();
  EXPECT_EQ(served, (std::vector<std::string>{"question", "left"}));
  EXPECT_EQ(NetEngine::getInstance().getSocket(), nullptr);
}

TEST(NetEngine, OverSocketsNothingIsLostMixedUpOrLate) {
  Game game;
  std::vector<std::string> served;
  const auto echo = [&](PacketServer& server, PacketServer::Client client, NetPacket& in) {
    const std::string text = in.readString();
    served.push_back(text);
    for (const char* part : {"1", "2", "3"}) server.send(client, packet(2, part + text));
  };
  PacketServer server(
      {.received = [&](PacketServer::Client client, NetPacket& in) { echo(server, client, in); }});
  game.connect(server.port());
  game.waitFor([&] { return game.told.size() == 2; });
  game.socket.SendToSrv(packet(1, std::string(60'000, 'a')));
  game.waitFor([&] { return game.told.size() == 5; });
  EXPECT_EQ(game.told[4], "3" + std::string(60'000, 'a'));

  // Answers are on their way when the connection is replaced.
  game.socket.SendToSrv(packet(1, "old"));
  // Once the server has the request, its answers may be anywhere between the two ends. None of
  // them may turn up after the new connect, which also tells no "disconnected" for the line it
  // replaces.
  game.waitFor([&] { return served.size() == 2; });
  game.told.clear();
  game.connect(server.port());
  EXPECT_FALSE(game.socket.connected());
  game.waitFor([&] { return game.told.size() == 2; });
  game.socket.SendToSrv(packet(1, "new"));
  game.waitFor([&] { return game.told.size() == 5; });
  EXPECT_EQ(game.told, (std::vector<std::string>{"connected", "ready", "1new", "2new", "3new"}));
  game.socket.Close();
  game.app.run(0.1);
  EXPECT_EQ(game.told.size(), 5u);
  EXPECT_THROW(PacketServer({.port = server.port()}), Error);
}

TEST(NetEngine, FramesMayArriveByteByByte) {
  Game game;
  std::unique_ptr<Link> link;
  LinkServer server(9001, true, [&](std::unique_ptr<Link> accepted) { link = std::move(accepted); });
  game.connect(9001);
  game.app.settle();
  // Packet 0/0 is the server's greeting, which brings the client from connected to ready. A bare
  // LinkServer leaves it to the test to send it.
  NetPacket greeting(0, 0);
  greeting.writeUInt(1);
  const std::string stream =
      Frames::write(greeting) + Frames::write(packet(1, "a")) + Frames::write(packet(1, "你好"));
  // Sent like this, the cuts also fall inside the frame heads and inside the letters of 你好, which
  // take three bytes each.
  for (const char byte : stream) link->send({byte});
  game.app.settle();
  EXPECT_EQ(game.told, (std::vector<std::string>{"connected", "ready", "a", "你好"}));
  // The length 8 is needed because the literal holds zeros. The whole frame in front is still
  // delivered as the fifth entry and the disconnect is the sixth; nothing behind the bad head is
  // told.
  link->send(Frames::write(packet(1, "whole")) + std::string("\xff\xff\xff\xff\1\0\1\0", 8) + "rest");
  game.app.settle();
  EXPECT_EQ(game.told.back(), "disconnected");
  EXPECT_EQ(game.told.size(), 6u);
}

TEST(NetEngine, ARefusalAndASilentServerAreReportedOnce) {
  Game game;
  game.connect(1);  // nobody listens there
  game.app.settle();
  EXPECT_EQ(game.told, std::vector<std::string>{"disconnected"});
  // The links are kept but nothing is sent on them, so the client gets no greeting. It gives up
  // after more than 9.9 s and at most 29.9 s of app time.
  std::vector<std::unique_ptr<Link>> links;
  LinkServer silent(9001, true, [&](std::unique_ptr<Link> link) { links.push_back(std::move(link)); });
  game.connect(9001);
  game.app.run(9.9);
  EXPECT_EQ(game.told.back(), "connected");
  game.app.run(20);
  EXPECT_EQ(game.told, (std::vector<std::string>{"disconnected", "connected", "disconnected"}));
}

TEST(NetEngine, AServerThatHadNoFreeHandleAcceptsOnceThereIsOne) {
  Game game;
  int accepted = 0;
  PacketServer server({.joined = [&](PacketServer::Client) { ++accepted; }});
  sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(static_cast<std::uint16_t>(server.port()))};
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  const int first = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  const int second = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  EXPECT_EQ(connect(first, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
  game.waitFor([&] { return accepted == 1; });  // the sanitiser needs a handle while the thread starts
  // As if the back end of the same program had used up all others.
  rlimit before{};
  getrlimit(RLIMIT_NOFILE, &before);
  // Only the soft limit falls; with the hard one kept, the test may raise it again without special
  // rights.
  const rlimit none{0, before.rlim_max};
  setrlimit(RLIMIT_NOFILE, &none);
  // The kernel completes the handshake by itself, so connect succeeds although the server can't
  // accept yet. An ASSERT that failed here would leave the test with the limit still at 0.
  EXPECT_EQ(connect(second, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
  std::this_thread::sleep_for(std::chrono::milliseconds(100));
  game.app.step();
  EXPECT_EQ(accepted, 1);
  setrlimit(RLIMIT_NOFILE, &before);
  game.waitFor([&] { return accepted == 2; });
  close(first);
  close(second);
}

TEST(NetEngine, AFloodOfRequestsLeavesOthersTheirTurn) {
  constexpr int FLOOD = 50'000;
  Game game;
  int flooded = 0;
  bool isAsked = false;
  PacketServer server({.received = [&](PacketServer::Client, NetPacket& in) {
    if (in.message() == 1)
      ++flooded;
    else
      isAsked = true;
  }});
  game.connect(server.port());
  game.waitFor([&] { return game.socket.connected(); });
  DeafClient hostile(server.port());
  const std::string request = Frames::write(NetPacket(9, 1));
  std::string flood;
  for (int i = 0; i < FLOOD; ++i) flood += request;
  hostile.send(flood);
  std::this_thread::sleep_for(std::chrono::milliseconds(200));  // all that the server would read at once
  game.socket.SendToSrv(packet(2, "a question"));
  game.waitFor([&] { return isAsked; });
  // The question was sent last but is served after fewer than 10,000 of the 50,000 requests, so
  // one client's backlog isn't worked off in one go.
  EXPECT_LT(flooded, FLOOD / 5);
  game.waitFor([&] {
    // Goes on sending while the server works through the rest: the requests are held back, but
    // none may be dropped.
    hostile.send();
    return flooded == FLOOD;
  });
}

TEST(NetEngine, AClientThatNeverReadsIsDropped) {
  Game game;
  bool hasLeft = false;
  PacketServer::Client guest = 0;
  PacketServer server({.joined = [&](PacketServer::Client client) { guest = client; },
                       .left = [&](PacketServer::Client) { hasLeft = true; }});
  // Stays open to the end of the test, so the server can't learn of a closed line. It must drop
  // the guest over the 48 million characters that pile up.
  const DeafClient hostile(server.port());
  game.waitFor([&] { return guest != 0; });
  const NetPacket answer = packet(2, std::string(60'000, 'a'));
  for (int i = 0; i < 800; ++i) server.send(guest, answer);
  game.waitFor([&] { return hasLeft; });
}
