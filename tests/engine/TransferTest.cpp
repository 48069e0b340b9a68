/*
 * Tests downloads to files and plain requests, down to the bytes on the wire. RawServer answers on
 * a loopback socket from its own thread and can break off in the middle of a file, while
 * app.answer() plays hosts behind https. A Download collects what one Transfer reports. Results
 * are awaited with app.settle() or app.step(), and a resumed transfer builds on what an earlier
 * one left behind, so the order of requests has to match the server's list of answers.
 */
#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <filesystem>
#include <fstream>
#include <thread>

#include "Headless.h"
#include "engine/core/MainQueue.h"
#include "engine/files/Digest.h"
#include "engine/files/EngineUtil.h"
#include "engine/net/Transfer.h"

using namespace pv;

namespace {

/// Gives each connection the next of its answers, to the byte, and hangs up.
class RawServer {
 public:
  // The zeroed address asks for port 0, so the system picks a free one and getsockname() reads it
  // back for the url. Listening starts before the thread does, so a client may connect as soon as
  // the constructor is done.
  explicit RawServer(std::vector<std::string> answers) : answers_(std::move(answers)) {
    socket_ = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    bind(socket_, reinterpret_cast<sockaddr*>(&address), size);
    listen(socket_, 8);
    getsockname(socket_, reinterpret_cast<sockaddr*>(&address), &size);
    url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/";
    thread_ = std::thread([this] { run(); });
  }
  ~RawServer() {
    // Wakes the thread if it waits in accept(), which then fails and ends run(); without this,
    // join() could wait forever. The sockets are closed only after the join, as the thread uses
    // them until then.
    shutdown(socket_, SHUT_RDWR);
    thread_.join();
    for (const int client : open_) close(client);
    close(socket_);
  }

  std::string url;
  std::vector<std::string> requests;  // complete once the client has its answers
  // Written by the test while the server's thread reads it, hence atomic.
  std::atomic<bool> hangsUp = true;   // else the lines stay open until the server ends

 private:
  void run() {
    for (const auto& answer : answers_) {
      const int client = accept(socket_, nullptr, nullptr);
      if (client < 0) return;
      std::string request;
      char block[4096];
      // Where the request ends, or 0 while its head is incomplete. With the blank line found at
      // 100 and a Content-Length of 5 that is 100 + 4 + 5 = 109, and reading goes on until so many
      // bytes are there.
      std::size_t body = 0;
      while (request.size() < body || body == 0) {
        const ssize_t got = recv(client, block, sizeof block, 0);
        if (got <= 0) break;
        request.append(block, static_cast<std::size_t>(got));
        const auto head = request.find("\r\n\r\n");
        if (head == request.npos) continue;
        const auto length = request.find("Content-Length: ");
        body = head + 4 + (length == request.npos ? 0 : std::stoul(request.substr(length + 16)));
      }
      // Noted before the answer goes out, so whoever has the answer finds the request here.
      requests.push_back(request);
      // The client may have gone already; without the flag, writing to it could end the whole test
      // program with a signal.
      send(client, answer.data(), answer.size(), MSG_NOSIGNAL);
      if (hangsUp)
        close(client);
      else
        open_.push_back(client);
    }
  }

  int socket_;
  std::vector<int> open_;
  std::vector<std::string> answers_;
  std::thread thread_;
};

// Keeps the last result, the number of ends and each progress report. The callbacks point at this
// object, so it must stay where it was built.
struct Download {
  Transfer::Result result;
  int ends = 0;
  std::vector<std::int64_t> received;
  // Last, so that the fields its callbacks write to exist before the transfer starts.
  Transfer transfer;

  // Starts the transfer through the other constructor, then settles, so the outcome can be read on
  // the next line.
  Download(Headless& app, Transfer::Request request) : Download(std::move(request)) { app.settle(); }
  explicit Download(Transfer::Request request)
      : transfer(Transfer::start(
            std::move(request),
            [this](const Transfer::Result& answer) {
              result = answer;
              ++ends;
            },
            [this](std::int64_t bytes) { received.push_back(bytes); })) {}
};

}  // namespace

TEST(Transfer, ACutFileIsResumedAndItsNameNeverShowsHalfOfIt) {
  Headless app;
  const std::string path = EngineUtil::updateFolder() + "ui/a.png@";
  // The first and third answers promise ten bytes, send five and hang up. The second carries on
  // from byte 5, and the fourth has a new ETag and so a new file.
  RawServer server({
      "HTTP/1.1 200 OK\r\nContent-Length: 10\r\nETag: \"v1\"\r\n\r\n01234",
      "HTTP/1.1 206 Partial Content\r\nContent-Length: 5\r\nContent-Range: bytes 5-9/10\r\nETag: "
      "\"v1\"\r\n\r\n56789",
      "HTTP/1.1 200 OK\r\nContent-Length: 10\r\nETag: \"v1\"\r\n\r\nabcde",
      "HTTP/1.1 200 OK\r\nContent-Length: 3\r\nETag: \"v2\"\r\n\r\nnew",
  });
  const Transfer::Request request{
      .url = server.url + "ui/a.png", .folder = EngineUtil::updateFolder() + "ui", .name = "a.png@"};

  const Download cut(app, request);
  EXPECT_EQ(cut.ends, 1);
  EXPECT_EQ(cut.result.status, -1);
  EXPECT_EQ(cut.result.dlstatus, 18);
  EXPECT_FALSE(std::filesystem::exists(path));

  const Download rest(app, request);
  EXPECT_EQ(rest.result.dlstatus, 0);
  // The digest covers the whole file, not just the five bytes of this round; progress likewise
  // says 10 and not 5.
  EXPECT_EQ(rest.result.data, PVMD5("0123456789"));
  EXPECT_EQ(rest.received, std::vector<std::int64_t>{10});
  EXPECT_EQ(EngineUtil::read(path), "0123456789");
  // If-Range makes the rest depend on the ETag: the server sends only the missing bytes if the
  // file is still "v1", and otherwise all of it.
  EXPECT_NE(server.requests.at(1).find("Range: bytes=5-\r\nIf-Range: \"v1\"\r\n"), std::string::npos);

  // The old file stays while the new one is on its way, and a changed one starts over.
  const Download again(app, request);
  EXPECT_EQ(EngineUtil::read(path), "0123456789");
  // Five bytes of "abcde" were left from the round before. The answer is a 200 and not a 206, so
  // they are thrown away instead of having "new" put behind them.
  const Download changed(app, request);
  EXPECT_EQ(changed.result.status, 200);
  EXPECT_EQ(EngineUtil::read(path), "new");
  // Only the finished file is left, with no partial one beside it.
  EXPECT_EQ(EngineUtil::filesBelow(EngineUtil::updateFolder()), std::vector<std::string>{path});
}

// Each failure ends exactly once. The status is the server's if it answered, as with the 404 or
// the 200 whose body is no archive, and -1 if the request got no answer or was refused beforehand.
TEST(Transfer, FailuresAreToldAndLeaveNoFile) {
  Headless app;
  const std::string folder = EngineUtil::updateFolder();
  app.answer("https://cdn/", [](const Http::Question& question) -> Http::Answer {
    if (question.url.ends_with("missing")) return {.status = 404, .body = "no such file"};
    return {.body = "no archive"};
  });
  struct Case {
    Transfer::Request request;
    int status, dlstatus;
  };
  // A name that climbs out of its folder and a folder elsewhere are both refused. Plain http is
  // turned down for a far host but tried on the loopback address, which RawServer relies on; there
  // it fails just because nobody listens on that port.
  for (const auto& [request, status, dlstatus] : std::vector<Case>{
           {{.url = "https://cdn/missing", .folder = folder}, 404, 22},
           {{.url = "https://cdn/a.zip", .folder = folder, .isZip = true}, 200, 61},
           {{.url = "https://cdn/a", .folder = folder, .name = "../a"}, -1, 23},
           {{.url = "https://cdn/a", .folder = "/tmp/elsewhere"}, -1, 23},
           {{.url = "https://elsewhere/a", .folder = folder}, -1, 7},
           {{.url = "http://example.com/a", .folder = folder}, -1, 1},
           {{.url = "http://127.0.0.1:1/a", .folder = folder}, -1, 7},
       }) {
    const Download download(app, request);
    EXPECT_EQ(download.ends, 1) << request.url;
    EXPECT_EQ(download.result.status, status) << request.url;
    EXPECT_EQ(download.result.dlstatus, dlstatus) << request.url;
  }
  EXPECT_TRUE(EngineUtil::filesBelow(folder).empty());
}

TEST(Transfer, NothingIsCalledAfterAStopOrARestart) {
  Headless app;
  RawServer server({"HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nfirst",
                    "HTTP/1.1 200 OK\r\nContent-Length: 6\r\n\r\nsecond"});
  const Transfer::Request request{.url = server.url + "voice", .folder = "voice", .timeout = 5};
  Download stopped(request), next(request);  // two into one file: the second waits
  // Stopped before the app has made a single step, so its end must not be reported at all, while
  // the waiting one still gets its turn.
  stopped.transfer.stop();
  app.settle();
  EXPECT_EQ(stopped.ends, 0);
  EXPECT_EQ(next.ends, 1);
  const Download dropped(request);
  App::current().restart();
  app.step();  // what had arrived before still went to the old game
  // May be 0 or 1, depending on how quick the server was. What counts is that it stays the same
  // from here on.
  const int before = dropped.ends;
  app.settle();
  EXPECT_EQ(dropped.ends, before);
}

TEST(Transfer, WhatAStoppedOneHasFetchedIsGoneOnWithAtOnce) {
  Headless app;
  const std::string begun(5000, 'a'), rest(1000, 'b');  // more than a block of the file's buffer
  RawServer server({"HTTP/1.1 200 OK\r\nContent-Length: 6000\r\nETag: \"v1\"\r\n\r\n" + begun,
                    "HTTP/1.1 206 Partial Content\r\nContent-Length: 1000\r\nContent-Range: bytes "
                    "5000-5999/6000\r\nETag: \"v1\"\r\n\r\n" +
                        rest});
  // The line stays open after 5000 of 6000 bytes, so the first transfer neither ends nor fails by
  // itself. Set before the first request, so that it holds for both.
  server.hangsUp = false;
  const Transfer::Request request{.url = server.url + "a.png", .folder = "update", .name = "a.png"};
  // The loop then waits for all 5000 bytes and also leaves if the transfer ends early, so a
  // failure can't hang the test.
  Download stopped(request), next(request);
  while (stopped.ends == 0 && (stopped.received.empty() || stopped.received.back() < 5000)) app.step();
  stopped.transfer.stop();
  app.settle();
  EXPECT_EQ(next.result.dlstatus, 0);
  // Compared with == inside EXPECT_TRUE, as EXPECT_EQ would print thousands of letters on a
  // failure.
  EXPECT_TRUE(EngineUtil::read("a.png") == begun + rest);
}

TEST(Http, EveryRequestHasOneAnswer) {
  Headless app;
  RawServer server({"HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\nhi"});
  std::vector<std::string> answers;
  const auto note = [&](const std::string& status, const std::optional<std::string>& text) {
    answers.push_back(status + " " + text.value_or("nothing"));
  };
  Http::request("POST", server.url + "list?name=" + Http::urlEncode("a b/你"), "", note);
  // The answer must not come from within the call itself.
  EXPECT_TRUE(answers.empty());
  app.settle();
  // The space, the slash and the three UTF-8 bytes of the last character are all escaped; 44 is
  // the length of this first line with its line break.
  EXPECT_EQ(server.requests.at(0).substr(0, 44), "POST /list?name=a%20b%2F%E4%BD%A0 HTTP/1.1\r\n");
  // The journal leaves out the query.
  EXPECT_EQ(app.journal().back(), (Log::Entry{"request", "POST " + server.url + "list"}));

  app.answer("https://backend/", [](const Http::Question& question) -> Http::Answer {
    return {.status = 500, .body = question.method + question.body};
  });
  // An error status still brings its body. The next two, plain http to a far host and a text that
  // is no address, are told as status 0 without a text.
  Http::request("GET", "https://backend/", "", note);
  Http::request("GET", "http://backend/", "", note);
  Http::request("GET", "not an address", "", note);
  app.settle();
  // The order in which answers come in is not fixed, so they are sorted first.
  std::sort(answers.begin(), answers.end());
  EXPECT_EQ(answers, (std::vector<std::string>{"0 nothing", "0 nothing", "200 hi", "500 GET"}));
}
