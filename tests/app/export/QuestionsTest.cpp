// `Proxy::ask`: every answer finds its question, although it does not name it.
#include <gmock/gmock.h>

#include "GameTest.h"
#include "Tampering.h"
#include "app/export/PimNetEngine.h"
#include "app/export/Questions.h"
#include "app/gamebase/mvc/Listener.h"
#include "app/gamebase/mvc/Proxy.h"
#include "schema/binary/chat.h"
#include "schema/binary/knighterrant.h"

using namespace Protos;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The id in the list is the only trace of which question a reply belongs to.
ServerRspCommentData listOf(std::uint32_t id) { return {.commentList = {{.id = id}}}; }

/// Answers come late, but tips about other things at once.
struct Slowly {
  Slowly(standin::GameServer& server, double seconds) : tampering(server.transient<standin::Tampering>()) {
    tampering.delayOf = [=](pv::RecordRef message) { return message.get<ServerSendTipMsg>() ? 0 : seconds; };
  }
  // Assigns through the reference, so the server's delay ends with the scope.
  ~Slowly() { tampering = {}; }
  standin::Tampering& tampering;
};

// Asks a server that answers two kinds of request with the same type of reply, so the type alone
// cannot tell whose answer it is. Callbacks write the asker and the id into `heard`. Ids in
// `refused` are turned down and get no reply.
struct QuestionsTest : GameTest, Listener {
  std::vector<std::string> heard;
  std::set<std::uint32_t> refused;

  QuestionsTest() {
    start();
    PimNetEngine::connect(given.LOGIN_IP, given.LOGIN_PORT);
    run(0.1);
    server().replace([this](standin::Connection&, const ClientReqCommentData& ask) {
      standin::require(!refused.contains(ask.id), "");
      return listOf(ask.id);
    });
    server().replace(
        [](standin::Connection&, const ClientLikeComment& ask) { return listOf(ask.commentId); });
    // Hears the replies that no question has claimed.
    listen(&QuestionsTest::onUnasked);
  }
  void onUnasked(const ServerRspCommentData& reply) { note("unasked", reply); }
  void note(const std::string& asker, const ServerRspCommentData& reply) {
    heard.push_back(asker + " " + std::to_string(reply.commentList.front().id));
  }
  // A question may give way to a newer one, whereas a change, as in like(), must be carried out.
  // Both wait for the same reply type and therefore in one line.
  void ask(std::uint32_t id, const std::string& asker) {
    Proxy::ask<ServerRspCommentData>(ClientReqCommentData{.id = id}, onAnswer(asker), onFailed(asker));
  }
  void like(std::uint32_t id) {
    Proxy::change<ServerRspCommentData>(ClientLikeComment{.commentId = id}, onAnswer("like"),
                                        onFailed("like"));
  }
  pv::OwnedCallback<const ServerRspCommentData&> onAnswer(const std::string& asker) {
    return owned([=, this](const ServerRspCommentData& reply) { note(asker, reply); });
  }
  pv::OwnedCallback<> onFailed(const std::string& asker) {
    return owned([=, this] { heard.push_back(asker + " failed"); });
  }
  std::vector<std::string> whatWasHeard() {
    run(0.3);
    // Empties the list as well, so each check sees only what is new since the last.
    return std::exchange(heard, {});
  }
};

}  // namespace

// While 1 is under way 2 waits, and 3 takes its place: "b" fails at once and the server never sees
// 2.
TEST_F(QuestionsTest, TheNewestOneWaitsUntilTheFirstIsAnswered) {
  ask(1, "a");
  ask(2, "b");
  ask(3, "c");
  EXPECT_THAT(whatWasHeard(), ElementsAre("b failed", "a 1", "c 3"));
  EXPECT_THAT(server().received.all<ClientReqCommentData>(),
              ElementsAre(ClientReqCommentData{.id = 1}, ClientReqCommentData{.id = 3}));
  ask(1, "a");
  ask(2, "b");
  // The same question as the one still under way is not sent again. It takes over the coming
  // answer, so "c" hears it and "a" hears nothing.
  ask(1, "c");
  EXPECT_THAT(whatWasHeard(), ElementsAre("b failed", "c 1"));
}

// The second like of 1 is dropped while the first is open, but different ones queue up, and the
// question behind them waits its turn.
TEST_F(QuestionsTest, EveryChangeIsCarriedOutOnce) {
  like(1);
  like(1);
  like(2);
  like(3);
  ask(4, "a");
  EXPECT_THAT(whatWasHeard(), ElementsAre("like 1", "like 2", "like 3", "a 4"));
  like(1);
  EXPECT_THAT(whatWasHeard(), ElementsAre("like 1")) << "it was answered, so it may be repeated";
}

TEST_F(QuestionsTest, OneWithoutAnAnswerFailsAfterTenSeconds) {
  refused = {1};
  ask(1, "a");
  ask(2, "b");
  // Stops just short of the limit: neither the failure nor the second question's answer may have
  // come. Only when "a" is given up is "b" sent.
  run(Questions::PATIENCE - 0.2);
  EXPECT_THAT(heard, IsEmpty());
  run(0.2);
  EXPECT_THAT(whatWasHeard(), ElementsAre("a failed", "b 2"));
}

TEST_F(QuestionsTest, ALateAnswerStillFindsItsQuestion) {
  // The second question leaves only after the first is answered, so its own twelve seconds begin
  // then. This is why another run of 12 is needed.
  const Slowly slowly(server(), 12);
  ask(1, "a");
  ask(2, "b");
  run(13);
  EXPECT_THAT(whatWasHeard(), ElementsAre("a 1"));
  run(12);
  EXPECT_THAT(whatWasHeard(), ElementsAre("b 2"));
}

TEST_F(QuestionsTest, ATipAboutSomethingElseIsNoRefusal) {
  const Slowly slowly(server(), 12);
  like(3);
  run(1);
  // Arrives one second into the wait. If it were taken for the server's refusal, the like would
  // fail long before its answer at twelve seconds.
  server().push(ServerSendTipMsg{.tipMsg = "of something else"});
  run(11.5);
  EXPECT_THAT(whatWasHeard(), ElementsAre("like 3"));
}

TEST_F(QuestionsTest, AChangeWithoutAnAnswerMakesRoomForTheNext) {
  server().replace([](standin::Connection&, const ClientLikeComment& ask) {
    standin::require(ask.commentId != 1, "");
    return listOf(ask.commentId);
  });
  like(1);
  like(2);
  EXPECT_THAT(whatWasHeard(), ElementsAre("like failed", "like 2"));
  like(1);
  run(0.3);
  // Like 1, like 2 and like 1 again: a change that failed is no longer under way, so repeating it
  // is sent.
  EXPECT_EQ(server().received.all<ClientLikeComment>().size(), 3U);
}

TEST_F(QuestionsTest, WhatNobodyAskedForGoesToTheListeners) {
  server().push(listOf(7));
  EXPECT_THAT(whatWasHeard(), ElementsAre("unasked 7"));
}

TEST_F(QuestionsTest, NothingOutlivesItsConnection) {
  refused = {1};
  ask(1, "a");
  // Still waiting behind the first question when the line breaks; both must be told.
  like(2);
  run(0.1);
  server().drop();
  EXPECT_THAT(whatWasHeard(), ElementsAre("a failed", "like failed"));
  ask(3, "without a line");
  EXPECT_THAT(heard, IsEmpty()) << "never inside the call";
  EXPECT_THAT(whatWasHeard(), ElementsAre("without a line failed"));

  PimNetEngine::connect(given.LOGIN_IP, given.LOGIN_PORT);
  run(0.1);
  ask(1, "a");
  run(0.1);
  // Replacing the line drops the open question in silence. The list pushed next must go to the
  // listeners and not to "a", and no failure may follow even after the full patience.
  PimNetEngine::connect(given.LOGIN_IP, given.LOGIN_PORT);
  run(0.1);
  server().push(listOf(7));
  EXPECT_THAT(whatWasHeard(), ElementsAre("unasked 7"));
  run(Questions::PATIENCE);
  EXPECT_THAT(heard, IsEmpty());
}
