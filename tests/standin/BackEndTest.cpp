#include <gtest/gtest.h>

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

  std::string ask(const std::string& path, const std::string& body) {
    std::string got;
    Http::request("POST", backEnd.address() + path, body, [&](const std::string& status, const auto& text) {
      got = status + " " + text.value_or("nothing");
    });
    settle();
    return got;
  }
  /// Returns the number under which the portrait is shown.
  std::string uploadPhoto(const std::string& role, const std::string& bytes) {
    const std::string answer = ask("photo?action=upload_photo&actorId=" + role, bytes);
    return jsonDecode(answer.substr(answer.find(' ')))->operator[]("lastSavedTime").toText();
  }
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

TEST_F(BackEndTest, SharesNoPort) { EXPECT_THROW(BackEnd{backEnd.port()}, std::runtime_error); }

TEST_F(BackEndTest, APortraitOutlastsAStrangersUploadAndARestart) {
  const std::string folder = EngineUtil::writablePath("photos");
  addPhotoService(backEnd, folder);
  const std::string own = uploadPhoto("10001", "own"), other = uploadPhoto("10001", "other");
  EXPECT_EQ(ask("photo?actorId=10001&photo=" + own, ""), "200 own");
  EXPECT_EQ(ask("photo?actorId=10001&photo=" + other, ""), "200 other");
  EXPECT_EQ(uploadPhoto("../10001", "astray"), "");

  backEnd.answer("photo", [](const auto&) { return "forgotten"; });
  addPhotoService(backEnd, folder);
  EXPECT_EQ(ask("photo?actorId=10001&photo=" + own, ""), "200 own");
  for (int i = 0; i < 99; ++i) uploadPhoto("10002", "more");
  EXPECT_NE(ask("photo?actorId=10001&photo=" + own, ""), "200 own") << "the oldest goes";
  EXPECT_EQ(ask("photo?actorId=10001&photo=" + other, ""), "200 other");
  EXPECT_EQ(EngineUtil::filesBelow(folder).size(), 100U);

  addPhotoService(backEnd, "/dev/null/photos");
  EXPECT_EQ(uploadPhoto("10001", "lost"), "") << "a failure is no success";
}
