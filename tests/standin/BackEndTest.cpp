#include <curl/curl.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <future>
#include <list>

#include "BackEnd.h"
#include "DeafClient.h"
#include "Headless.h"
#include "engine/core/Clock.h"
#include "engine/files/EngineUtil.h"
#include "engine/net/Http.h"
#include "engine/net/Transfer.h"

using namespace pv;

namespace {

struct BackEndTest : testing::Test, Headless {
  BackEnd backEnd;

  // Joins status and text, so one comparison checks both: "404 " is an empty text, "404 nothing"
  // would be none at all. The callback writes to a local variable, so it must have run before the
  // return.
  std::string ask(const std::string& path, const std::string& body) {
    std::string got;
    Http::request("POST", backEnd.address() + path, body, [&](const std::string& status, const auto& text) {
      got = status + " " + text.value_or("nothing");
    });
    settle();
    return got;
  }
  /// The status that a browser gets which adds these headers; 0 if the line is cut.
  long browse(const std::vector<std::string>& headers, const char* path = "center?action=report_step",
              const std::string& body = "") {
    const std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> browser(curl_easy_init(), curl_easy_cleanup);
    curl_slist* list = nullptr;
    for (const std::string& header : headers) list = curl_slist_append(list, header.c_str());
    // Curl keeps only the pointer to the list, so the list has to live until the request is done.
    const std::unique_ptr<curl_slist, decltype(&curl_slist_free_all)> owned(list, curl_slist_free_all);
    curl_easy_setopt(browser.get(), CURLOPT_URL, (backEnd.address() + path).c_str());
    curl_easy_setopt(browser.get(), CURLOPT_HTTPHEADER, list);
    curl_easy_setopt(
        browser.get(), CURLOPT_WRITEFUNCTION,
        +[](char*, std::size_t size, std::size_t count, void*) { return size * count; });
    if (body.empty()) {
      curl_easy_setopt(browser.get(), CURLOPT_NOBODY, 1L);
    } else {
      curl_easy_setopt(browser.get(), CURLOPT_POSTFIELDSIZE, static_cast<long>(body.size()));
      curl_easy_setopt(browser.get(), CURLOPT_POSTFIELDS, body.data());
    }
    curl_easy_perform(browser.get());
    long status = 0;
    curl_easy_getinfo(browser.get(), CURLINFO_RESPONSE_CODE, &status);
    return status;
  }
  /// Returns the number under which the portrait is shown.
  std::string uploadPhoto(const std::string& role, const std::string& bytes) {
    const std::string answer = ask("photo?action=upload_photo&actorId=" + role, bytes);
    return jsonDecode(answer.substr(answer.find(' ')))->operator[]("lastSavedTime").toText();
  }
  // Takes a host that ends in a slash. Source and target are the same at each call, so a second
  // call can continue what the first one left on disk.
  Transfer::Result fetch(const std::string& host) {
    Transfer::Result got;
    Transfer::start({.url = host + "public/a/b.txt", .folder = "got", .name = "b.txt"},
                    [&](const Transfer::Result& result) { got = result; });
    settle();
    return got;
  }
};

}  // namespace

TEST_F(BackEndTest, AnswersByNameAndForgetsNothing) {
  backEnd.answer("greet", [](const BackEnd::Question& question) { return "hello " + question.field("who"); });
  EXPECT_EQ(ask("center?action=greet", "who=a%20b%26c"), "200 hello a b&c");
  EXPECT_EQ(ask("base/greet?who=you", ""), "200 hello you");
  EXPECT_EQ(ask("center?action=unknown", ""), "404 ");
  ASSERT_EQ(backEnd.questions().size(), 3u);
  EXPECT_EQ(backEnd.questions()[0].name, "greet");
}

TEST_F(BackEndTest, GivesFilesAndMisbehavesWhenTold) {
  const std::string content(100'000, 'x');
  backEnd.setFiles({{"a/b.txt", content}});
  // Only the first download is cut, after 40,000 of 100,000 bytes. They stay in the .tmp file, so
  // the second fetches just the other 60,000, with status 206.
  backEnd.misbehave("127.0.0.1/public/a/", {.times = 1, .cutAfter = 40'000});
  EXPECT_EQ(fetch(backEnd.address()).status, -1);
  EXPECT_EQ(EngineUtil::size(EngineUtil::writablePath("got/b.txt.tmp")), 40'000u);
  EXPECT_EQ(fetch(backEnd.address()).status, 206) << "the rest";
  EXPECT_EQ(EngineUtil::read(EngineUtil::writablePath("got/b.txt")), content);

  backEnd.misbehave("localhost", {.status = 503});
  EXPECT_EQ(fetch("http://localhost:" + std::to_string(backEnd.port()) + "/").status, 503);
  EXPECT_EQ(fetch(backEnd.address()).status, 200);
}

TEST_F(BackEndTest, ACrowdThatAsksNothingHoldsUpNobody) {
  std::list<DeafClient> silent;
  for (int i = 0; i < 50; ++i) silent.emplace_back(backEnd.port());
  const double begin = steadyMilliseconds();
  EXPECT_EQ(ask("start_check", ""), "200 -2");
  EXPECT_LT(steadyMilliseconds() - begin, 4000);
}

TEST_F(BackEndTest, SlowConnectionsLeaveHandlesForOthers) {
  using Handles = std::filesystem::directory_iterator;
  // Both ends of each connection lie in this process. If the server kept all 300, there would be
  // 600 more handles; the bound admits fewer than 500.
  const auto handles = [] { return std::distance(Handles("/proc/self/fd"), {}); };
  const auto before = handles();
  std::list<DeafClient> slow;
  for (int i = 0; i < 300; ++i) slow.emplace_back(backEnd.port()).send("GET / HTTP/1.1\r\n");
  EXPECT_EQ(ask("start_check", ""), "200 -2");
  EXPECT_LT(handles(), before + 300 + 200) << "a hundred, and those that are just ending";
}

TEST_F(BackEndTest, ASlowAnswerHoldsUpNoOther) {
  std::promise<void> other;
  backEnd.answer("slow", [&](const auto&) {
    // Without a limit, a server that answers one at a time would hang here for good, since the
    // promise is kept only after `browse` returns.
    other.get_future().wait_for(std::chrono::seconds(20));
    return "late";
  });
  std::string slow;
  Http::request("POST", backEnd.address() + "slow", "", [&](const auto&, const auto& text) { slow = *text; });
  while (backEnd.questions().empty()) run(0.01);
  EXPECT_EQ(browse({"Host: localhost"}), 200);
  EXPECT_EQ(slow, "");
  other.set_value();
  settle();
  EXPECT_EQ(slow, "late");
}

TEST_F(BackEndTest, AnswersNoWebPage) {
  // The foreign `Host` stands for a page whose own name leads to this machine. To the browser that
  // is the same site, so this header has to give it away.
  for (const char* header : {"Origin: https://page.example", "Origin: null", "Sec-Fetch-Site: cross-site",
                             "Sec-Fetch-Site: same-site", "Sec-Fetch-Site: none", "Host: page.example:58010"})
    EXPECT_EQ(browse({header}), 403) << header;
  for (const char* header : {"Host: localhost:58010", "Host: 127.0.0.1"})
    EXPECT_EQ(browse({header}), 200) << header;
}

TEST_F(BackEndTest, NoRequestFillsTheMemory) {
  const char *const path = "center?action=report_step", *const type = "Content-Type: image/png";
  // 3 MiB pass and 5 do not. Chunks announce no total length, so the server has to count while it
  // reads.
  EXPECT_EQ(browse({type}, path, std::string(3 << 20, 'x')), 200);
  EXPECT_NE(browse({type, "Transfer-Encoding: chunked"}, path, std::string(5 << 20, 'x')), 200);
  EXPECT_EQ(browse({type, "Content-Encoding: gzip"}, path, "x"), 415);
  EXPECT_NE(browse(std::vector<std::string>(100, "Long: " + std::string(1000, 'x'))), 200);
  // These 10,001 fields take less than 49 KB, far below what a body may have, so their number
  // needs a limit of its own.
  std::string form = "a";
  for (int i = 0; i < 10'000; ++i) form += "&" + std::to_string(i);
  browse({type}, path, form);
  EXPECT_LT(backEnd.questions().back().fields.size(), 100U);
}

TEST_F(BackEndTest, SendsNothingThatLiesBehindAFile) {
  backEnd.setFiles({{"a.txt", "abc"}});
  // The file has the offsets 0 to 2. A range may begin right at its end, as at 3, but one that
  // reaches beyond it or names several parts is passed over.
  for (const char* range : {"Range: bytes=1-", "Range: bytes=3-", "Range: bytes=0-2"})
    EXPECT_EQ(browse({range}, "public/a.txt"), 206) << range;
  for (const char* range : {"Range: bytes=4-", "Range: bytes=0-3", "Range: bytes=0-1,9-99"})
    EXPECT_EQ(browse({range}, "public/a.txt"), 200) << range << ": the whole file";
}

TEST_F(BackEndTest, SharesNoPort) { EXPECT_THROW(BackEnd{backEnd.port()}, std::runtime_error); }

TEST_F(BackEndTest, APortraitOutlastsNewerOnesAndARestart) {
  const std::string folder = EngineUtil::writablePath("photos");
  addPhotoService(backEnd, folder);
  const std::string own = uploadPhoto("10001", "own"), other = uploadPhoto("10001", "other");
  EXPECT_EQ(ask("photo?actorId=10001&photo=" + own, ""), "200 own");
  EXPECT_EQ(ask("photo?actorId=10001&photo=" + other, ""), "200 other");
  EXPECT_EQ(uploadPhoto("../10001", "astray"), "");

  // Replacing the answer puts the first service out of action, so the one added next knows the old
  // portraits only from the folder, as after a restart.
  backEnd.answer("photo", [](const auto&) { return "forgotten"; });
  for (const char* old : {"11", "12"}) EngineUtil::write(std::string("photos/10002-") + old, old);
  addPhotoService(backEnd, folder, [](std::int64_t number) { return number == 11; });
  // Two portraits of 10001, the files 11 and 12 and these 97 make 101, one more than are kept. 11
  // would go first but is worn, so 12 goes.
  for (int i = 0; i < 97; ++i) EXPECT_NE(uploadPhoto("10003", "more"), "");
  EXPECT_NE(ask("photo?actorId=10002&photo=12", ""), "200 12") << "the oldest goes";
  EXPECT_EQ(ask("photo?actorId=10002&photo=11", ""), "200 11") << "unless somebody wears it";
  EXPECT_EQ(ask("photo?actorId=10001&photo=" + own, ""), "200 own");
  EXPECT_EQ(EngineUtil::filesBelow(folder).size(), 100U);

  addPhotoService(backEnd, "/dev/null/photos");
  EXPECT_EQ(uploadPhoto("10001", "lost"), "") << "a failure is no success";
}
