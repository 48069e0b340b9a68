/*
 * Sends notices through the simulated server and checks where and when they surface. A notice
 * carries a set of area bits, but gets at most one place on the screen; its chat line is queued
 * separately and arrives as an event. The tests rely on that queue's pace, so their waits are
 * tuned to fall between two ticks.
 */
#include "ChatFixture.h"
#include "app/managers/FlowManager.h"
#include "config/Notices.h"
#include "rules/Chat.h"
#include "rules/SmallTalk.h"

using namespace EventType;
using EventDispatcher::dispatchEvent;
using Proto::Public::SPublicNotice;

namespace {

class ChatNotices : public ChatFixture {
 protected:
  // Bits that a notice may combine.
  enum Area { CHAT = 1, MARQUEE = 2, RISING = 4, IMPORTANT = 4096, DUNGEON = 8192, FEATURE = 32768 };

  // The recorder below is initialised before this body runs, so it also hears whatever entering
  // the game brings.
  ChatNotices() { enterGame(); }
  void announce(const SPublicNotice& notice) {
    standin::announce(server().world, notice);
    settle();
  }
  // An area that exists but has no children counts as idle, since containers may stay after their
  // notice is gone.
  Texts busyAreas() const {
    Texts busy;
    for (const char* area :
         {"notice_marquee", "notice_rising", "notice_important", "notice_dungeon", "notice_lettering"})
      if (has(area) && find(area)->getChildrenCount() > 0) busy.push_back(area);
    return busy;
  }
  Texts chatLines() const {
    Texts lines;
    for (const auto& event : received) lines.push_back(std::get<SPublicNotice>(*event.record).content);
    return lines;
  }

  Heard<ChatReceiveMessage> received{CHAT_RECEIVE_MESSAGE};
};

}  // namespace

TEST_F(ChatNotices, EachGetsOnePlaceOnTheScreen) {
  // The first four rows give the precedence: marquee, important, dungeon, rising. The others show
  // that an <Art> prefix leads to the lettering, that a "copy_" key leads to the dungeon area even
  // with the marquee bit, and that an unknown key without content shows nothing.
  const std::pair<SPublicNotice, Texts> cases[] = {
      {{.content = "一", .area = MARQUEE | RISING | IMPORTANT}, {"notice_marquee"}},
      {{.content = "二", .area = IMPORTANT | DUNGEON}, {"notice_important"}},
      {{.content = "三", .area = DUNGEON | RISING}, {"notice_dungeon"}},
      {{.content = "四", .area = RISING | FEATURE}, {"notice_rising"}},
      {{.content = "<Art>五", .area = RISING}, {"notice_lettering"}},
      {{.content = "六", .area = MARQUEE, .msgKey = "copy_1_gate"}, {"notice_dungeon"}},
      {{.area = FEATURE, .msgKey = "unknown"}, {}},
      {{.area = MARQUEE, .msgKey = "unknown"}, {}}};
  for (const auto& [notice, areas] : cases) {
    announce(notice);
    wait(0.4);
    EXPECT_EQ(busyAreas(), areas) << notice.content;
    // Each notice must be gone before the next row, or the areas would mix.
    wait(5.1);
    EXPECT_EQ(busyAreas(), Texts{});
  }
  // No row sets the CHAT bit, so not one line may have reached the chat.
  EXPECT_TRUE(received.empty());
}

TEST_F(ChatNotices, TheChatLineTakesATickOfItsOwn) {
  announce({.content = "<Art>风雨", .area = RISING | CHAT});
  // These two waits straddle a tick: the lettering is up after 0.35 seconds, its chat line only by
  // 0.6.
  wait(0.35);
  EXPECT_TRUE(has("风雨"));
  EXPECT_EQ(chatLines(), Texts{});
  wait(0.25);
  EXPECT_EQ(chatLines(), Texts{"风雨"});
}

TEST_F(ChatNotices, ABurstKeepsTheNewestFiftyAndAnArtTextSkipsThem) {
  // Of 60 lines the oldest ten are dropped, which leaves "11" to "60". They come out at about four
  // a second: 12 after some three seconds, all 50 after thirteen.
  for (int i = 1; i <= 60; ++i) announce({.content = std::to_string(i), .area = CHAT});
  // Sent last, yet it must show at once instead of waiting behind the queued lines.
  announce({.msgKey = "stormFieldBaseBeAttack"});
  wait(0.1);
  EXPECT_EQ(find("我方大营正遭围攻")->getPositionY(), 667 - 120);
  wait(3);
  EXPECT_FALSE(has("我方大营正遭围攻"));
  EXPECT_EQ(chatLines().size(), 12u);
  wait(10);
  ASSERT_EQ(chatLines().size(), 50u);
  EXPECT_EQ(chatLines().front(), "11");
}

TEST_F(ChatNotices, ThoseOfADungeonCanBeWithdrawnAndNoneOutlastsTheRole) {
  // Withdrawing dungeon 2 takes copy_2_a and copy_2_b but must spare copy_21_a, so the number has
  // to be matched whole and not as a prefix.
  for (const char* key : {"copy_2_a", "copy_21_a", "copy_2_b", "other"})
    announce({.content = key, .area = CHAT, .msgKey = key});
  dispatchEvent(CHAT_REMOVE_BROADCAST, {2});
  wait(2);
  EXPECT_EQ(chatLines(), (Texts{"copy_21_a", "other"}));

  // Twenty are far more than can be shown in a second, so some are still queued when the role
  // leaves; none may appear on the login screen.
  for (int i = 0; i < 20; ++i) announce({.content = "旧闻", .area = MARQUEE});
  wait(1);
  FlowManager::backToLogin();
  wait(1);
  EXPECT_EQ(busyAreas(), Texts{});
}

using ServersNotices = GameTest;

TEST_F(ServersNotices, AreRareAndStayBelowWindows) {
  OtherPlayer& stone = join("石头");
  standin::startChatting(server());
  // Twenty minutes pass in steps of one second, with another player as the listener.
  for (int second = 0; second < 20 * 60; ++second) step(1);
  std::set<std::string> keys;
  const auto notices = stone.received.all<SPublicNotice>();
  for (const SPublicNotice& notice : notices) {
    keys.insert(notice.msgKey);
    // Below 8 only the bits for chat, marquee and rising can be set.
    EXPECT_LT(PropertyMessageConfig::getInfoByKey(notice.msgKey)->broadcastArea, 8) << notice.msgKey;
  }
  EXPECT_GE(notices.size(), 3u);
  EXPECT_LE(notices.size(), 5u);
  // Keys are collected in a set, so equal sizes mean that no notice came twice.
  EXPECT_EQ(keys.size(), notices.size());
}
