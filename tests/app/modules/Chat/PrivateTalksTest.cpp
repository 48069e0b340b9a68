// Private talks between two players, in the chat window and in the friends' own.
#include "ChatWindowFixture.h"
#include "Tampering.h"
#include "app/gamebase/item/ItemData.h"
#include "app/gamebase/pvui/extends/AdaptList.h"
#include "app/modules/FirendSystem/FirendSystemEvents.h"
#include "app/modules/Map/EntityData/MoveableEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Player/MenuEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "engine/scene/Touch.h"
#include "schema/binary/friend.h"
#include "schema/binary/guild.h"
#include "schema/binary/knighterrant.h"

using namespace ChatConfig;
using namespace standin;
using EventDispatcher::dispatchEvent;
using Protos::ClientPrivateChat;
using Protos::ServerPrivateChat;

namespace {

// The test of items taps a node named item_21011, so this id and that name must change together.
constexpr int SWORD = 21011;

// Every test calls begin() before it touches the two partners. This is no SetUp, because one test
// must fill the role's bag before the game is entered.
class PrivateTalks : public ChatWindowFixture {
 protected:
  void begin() {
    enterGame();
    stone = &join("石头");
    reed = &join("阿蘅");
  }
  // The line goes as a client message from the speaker to the server and on to the played role,
  // whatever window is open. The wait gives it time to arrive.
  void hearFrom(OtherPlayer& speaker, const std::string& text) {
    speaker.send(ClientPrivateChat{.actorId = role().id(), .mjsonData = text});
    wait(1);
  }
  void talkTo(OtherPlayer& partner) { open(privateChatView, cardOf(partner.role())); }
  // The path finds the partner's name in the list, climbs to its parent and looks there for the
  // mark, so a partner without a row counts as unmarked.
  bool isMarked(const std::string& partner) const { return has("recent/" + partner + "/../unread"); }

  // Both stay null until begin() has let the players join.
  OtherPlayer* stone = nullptr;
  OtherPlayer* reed = nullptr;
};

TEST_F(PrivateTalks, ARollIsOneLineMore) {
  begin();
  talkTo(*stone);
  send("在吗");
  hearFrom(*stone, "在");
  // Fixed dice give three rolls with one and the same text, so the rolls can be told apart by
  // their number alone.
  server().dice.alwaysHigh();
  for (int i = 0; i < 3; ++i) {
    tap("dice2");
    wait(1);
  }
  EXPECT_TRUE(has("messages/在吗") && has("messages/在"));
  EXPECT_GT(find("messages/在吗")->screenRect().height, 28) << "too small for a phone";
  // A number in brackets picks among equal texts and counts from 1. No second one means that the
  // rolls have not repeated the older line.
  EXPECT_FALSE(has("messages/在吗[2]"));
  EXPECT_TRUE(has("messages/掷出了100点[3]"));
  EXPECT_FALSE(has("messages/掷出了100点[4]"));
}

TEST_F(PrivateTalks, ReturnSendsTheLine) {
  begin();
  talkTo(*stone);
  // No send button is tapped here. The typing alone must send the line and leave the field empty.
  typeInto("chat_field", "在吗");
  waitFor("messages/在吗");
  EXPECT_EQ(typed(), "");
}

TEST_F(PrivateTalks, ItemsAndDiceAreWhatTheyAreOnBothSides) {
  give(role(), {item(SWORD)});
  begin();
  give(stone->role(), {item(30000301)});
  // The stack given last is taken for the potion, so nothing else may be put into this bag in
  // between.
  const auto potion = bagOf(stone->role()).stacks.back().baseData.guid;
  talkTo(*stone);
  openInputPage("物品");
  doubleTap("item_21011");
  tap("input_bar/发送");
  wait(1);
  hearFrom(*stone, formatText("换[0,%s]吗", potion));
  const auto showsBoth = [this] { return has("messages/紫电剑") && has("messages/金创药"); };
  EXPECT_TRUE(showsBoth());

  // The partner types the very words of a roll. They must stay plain text, and only the real roll
  // below may show a die.
  hearFrom(*stone, "掷出了100点");
  EXPECT_FALSE(has("messages/dice1"));
  tap("dice2");
  wait(1);
  EXPECT_TRUE(has("messages/dice1"));
  tap("location_icon");
  wait(1);
  EXPECT_TRUE(has("messages/shoes"));

  // A second entry shows the talk as it was kept, no longer as it came in. Items and dice must
  // look the same in both.
  enterGame(role());
  talkTo(*stone);
  EXPECT_TRUE(showsBoth());
  EXPECT_TRUE(has("messages/dice1"));
  tap("chat_window/close");
  openDimmedView(UIMap::FIREND_CHAT, stone->role().id());
  wait(1);
  EXPECT_TRUE(has("ScrollView_1/[紫电剑]") && has("ScrollView_1/换[金创药]吗"));
}

TEST_F(PrivateTalks, AStrangerWhoWritesIsOnline) {
  begin();
  hearFrom(*stone, "在吗");
  open(privateChatView);
  EXPECT_TRUE(has("recent/石头/../在线"));
  stone->leave();
  wait();
  EXPECT_TRUE(has("recent/石头/../离线"));
}

TEST_F(PrivateTalks, AStrangerIsOnlineBeforeHeHasAnswered) {
  begin();
  // Neither player writes in this test. Stone's row comes from the card of his figure on the map,
  // so he must stand there already, and reed's comes from a search by id.
  const auto seen = Cache::mapCache().getEntityDataByEntityId(cardOf(stone->role()).entityId);
  const auto& record = *std::dynamic_pointer_cast<MoveableEntityData>(seen)->getData();
  dispatchEvent(EventType::MANU_ITEM_TIP, {MenuTipType::PRIVATE_CHAT, record});
  dispatchEvent(EventType::SEARCHFRIEND, {reed->role().id()});
  wait(1);
  tap("compareBtn2");
  wait(1);
  open(privateChatView);
  for (const char* name : {"石头", "阿蘅"}) {
    const std::string row = formatText("recent/%s/../", name);
    EXPECT_TRUE(has(row + "在线") && has(row + "Lv.1")) << name;
  }
}

TEST_F(PrivateTalks, WhatCameToAClosedWindowIsNews) {
  begin();
  talkTo(*stone);
  hearFrom(*stone, "一");
  tap("chat_window/close");
  // The first line was read as it came, in the open window. Only this one is unread, so the count
  // further down is 1.
  hearFrom(*stone, "二");
  EXPECT_TRUE(has("btn_friend_chat"));
  talkTo(*reed);
  EXPECT_TRUE(has("news_1"));
  EXPECT_TRUE(isMarked("石头"));
  tapAt("recent/石头");
  EXPECT_FALSE(has("btn_friend_chat"));
  EXPECT_FALSE(has("news_1"));
  EXPECT_FALSE(isMarked("石头"));
  EXPECT_TRUE(has("messages/一") && has("messages/二"));
}

TEST_F(PrivateTalks, ANewLineMarksItsRowAndBringsItBack) {
  begin();
  talkTo(*stone);
  talkTo(*reed);
  // Reed's page is open, so a line from stone may mark his row but must not appear among the
  // messages.
  hearFrom(*stone, "一");
  EXPECT_TRUE(isMarked("石头"));
  EXPECT_FALSE(has("messages/一"));

  tap("recent/石头/../avatar");
  wait();
  tapAt("移出列表");
  // Taking the row off the list also takes its news off the count. The next line makes the row
  // anew, with its mark.
  EXPECT_FALSE(has("recent/石头"));
  EXPECT_FALSE(has("news_1"));
  hearFrom(*stone, "二");
  EXPECT_TRUE(isMarked("石头"));
}

TEST_F(PrivateTalks, WhatWasReadInOneWindowIsReadInTheOther) {
  begin();
  hearFrom(*stone, "一");
  openDimmedView(UIMap::FIREND_CHAT, stone->role().id());
  wait(1);
  tap("closeBtn");
  wait(1);
  // The chat window opens on reed, because opening it on stone would read his line and prove
  // nothing about the friends' window.
  talkTo(*reed);
  EXPECT_TRUE(has("recent/石头"));
  EXPECT_FALSE(isMarked("石头"));
}

TEST_F(PrivateTalks, APartnerCanBeChosenWhileHeWrites) {
  begin();
  hearFrom(*stone, "一");
  hearFrom(*reed, "二");
  openDimmedView(UIMap::FIREND_CHAT, reed->role().id());
  wait(1);
  const pv::Point row = middleOf("ScrollView_2/石头");
  pv::TouchDispatch::down(0, row);
  // The line arrives while the finger is down on stone's row. The list may change under it, yet
  // the release at the same point must still choose him.
  hearFrom(*stone, "三");
  pv::TouchDispatch::up(0, row);
  wait(1);
  EXPECT_TRUE(has("三"));
}

TEST_F(PrivateTalks, ARefusedLineIsTakenBack) {
  begin();
  talkTo(*stone);
  send("一");
  stone->send(Protos::ClientAddBlack{.actorId = role().id()});
  wait(4);
  // The first line was sent before the refusal and stays. This one was sent after it and must
  // vanish again from the sender's own page.
  send("二");
  EXPECT_TRUE(has("对方不想被打扰"));
  EXPECT_TRUE(has("messages/一"));
  EXPECT_FALSE(has("messages/二"));
}

TEST_F(PrivateTalks, NobodyHearsALineToADeletedRole) {
  begin();
  talkTo(*stone);
  send("一");
  stone->leave();
  wait(4);
  server().world.deleteRole(stone->role());
  send("二");
  EXPECT_TRUE(has("没有找到这位玩家"));
  EXPECT_FALSE(has("messages/二"));
}

TEST_F(PrivateTalks, NewsSurviveALostLine) {
  begin();
  hearFrom(*stone, "一");
  hearFrom(*reed, "一");
  talkTo(*reed);
  EXPECT_TRUE(isMarked("石头"));
  server().drop();
  wait();
  // This is sent while the player has no connection, so it can only reach him with the next entry.
  // It must then be there once, not twice.
  stone->send(ClientPrivateChat{.actorId = role().id(), .mjsonData = "断了吗"});
  tap("快速重连");
  wait(10);
  talkTo(*reed);
  EXPECT_TRUE(isMarked("石头"));
  EXPECT_FALSE(isMarked("阿蘅"));
  tapAt("recent/石头");
  EXPECT_TRUE(has("messages/一") && has("messages/断了吗"));
  EXPECT_FALSE(has("messages/断了吗[2]"));
}

TEST_F(PrivateTalks, ALineThatNeverArrivedIsNewsAfterTheNextEntry) {
  begin();
  hearFrom(*stone, "一");
  talkTo(*stone);
  auto& tampering = server().transient<Tampering>();
  // No value for the delay means that the message is lost. The server has passed the line on, but
  // the client never sees it, though stone's page is open.
  tampering.delayOf = [](pv::RecordRef) -> std::optional<double> { return std::nullopt; };
  hearFrom(*stone, "二");
  // The loss ends before the reconnection, whose own messages have to get through.
  tampering.delayOf = nullptr;
  EXPECT_FALSE(has("messages/二"));
  server().drop();
  wait();
  tap("快速重连");
  wait(10);
  talkTo(*reed);
  EXPECT_TRUE(isMarked("石头"));
}

/// Only the lower half of a role id fits into the entity id of a player's card.
TEST_F(PrivateTalks, PlayersWhoseIdsEndAlikeAreTwo) {
  begin();
  // Adding 2 to the power of 32 leaves the lower 32 bits as they are: 5 would become 4294967301,
  // whose lower half is 5 again.
  const std::int64_t far = stone->role().id() + (std::int64_t{1} << 32);
  hearFrom(*stone, "一");
  // No role with this id exists on the server, so the message is pushed as if he had written. The
  // checks below read the full id from what the client sends back.
  server().push(ServerPrivateChat{.actorId = far, .content = "二", .name = "远客"});
  wait();
  talkTo(*stone);
  tapAt("recent/远客");
  EXPECT_TRUE(has("messages/二") && !has("messages/一"));
  send("三");
  EXPECT_EQ(server().last<ClientPrivateChat>().actorId, far);
  tap("recent/远客/../avatar");
  wait();
  tapAt("查看信息");
  EXPECT_EQ(server().last<Protos::ClientReqGetRoleInfo>().actorId, far);
  tap("recent/远客/../avatar");
  wait();
  tapAt("移出列表");
  EXPECT_TRUE(has("recent/石头") && !has("recent/远客"));
}

TEST_F(PrivateTalks, APageShowsTheLastFiftyLines) {
  begin();
  const auto hearLines = [this](int first, int last) {
    for (int number = first; number <= last; ++number)
      server().push(ServerPrivateChat{
          .actorId = stone->role().id(), .content = formatText("第%s句", number), .name = "石头"});
    wait(1);
  };
  hearLines(1, 45);
  talkTo(*stone);
  drag({500, 800}, {500, 300});
  wait(1);
  EXPECT_FALSE(has("unread_tip")) << "the older lines are no news";
  // 45 lines and these 7 make 52, so the two oldest must go for the list to hold 50.
  hearLines(46, 52);
  EXPECT_TRUE(has("unread_tip"));
  EXPECT_EQ(dynamic_cast<PVUI::AdaptList&>(*find("messages")->getChildren().front()).getItemNum(), 50);
}

TEST_F(PrivateTalks, ANewGuildsPageShowsNothingOfTheOldOne) {
  begin();
  // Nobody joins a guild through the game here. The server's two roles and the client's cache are
  // set by hand and must agree on the number.
  role().actor.guildId = stone->role().actor.guildId = 7;
  Cache::playerCache().setGuildId(7);
  open(unionChatView);
  stone->send(Protos::ClientSendChat{.channelId = 2, .mjsonData = "旧话"});
  waitFor("messages/旧话");
  tap("chat_window/close");
  server().push(Protos::ServerRepLeaveGuild{});
  wait();
  open(unionChatView);
  EXPECT_FALSE(has("messages/旧话"));
}

}  // namespace
