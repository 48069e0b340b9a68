/*
 * Types, links and sends through the chat window's input bar, then compares what the bar shows
 * with what the server receives. The two differ on purpose: an item appears as its name in
 * brackets but travels as a position type and an id. Further tests cover the panel of emotes and
 * phrases, trumpets and the cooldown. A test calls begin() before it touches the bar, and gives
 * items before that if the bag should hold them.
 */
#include "ChatWindowFixture.h"
#include "app/gamebase/item/ItemData.h"
#include "app/gamebase/queries/VipQueries.h"
#include "app/modules/Chat/InputPanel/InputBar.h"
#include "app/modules/Mall/MallEvents.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Player/PlayerCache.h"
#include "engine/nodes/ProgressTimer.h"

using namespace standin;
using EventDispatcher::dispatchEvent;
using Protos::ClientSendChat;

namespace {

constexpr int SWORD = 21011, TRUMPET = 30130001;

class ChatInput : public ChatWindowFixture {
 protected:
  void begin() {
    enterGame();
    open(ChatConfig::largeChatView);
  }
  std::size_t sentLines() { return server().received.all<ClientSendChat>().size(); }
};

// Runs both directions: the role's link has to arrive at the other player with its item data, and
// a link sent by that player has to show here by name and open on a tap.
TEST_F(ChatInput, TwoPlayersExchangeItemLinks) {
  give(role(), {item(SWORD)});
  begin();
  OtherPlayer& stone = join("石头");
  write("看看");
  openInputPage("物品");
  doubleTap("item_21011");
  EXPECT_EQ(typed(), "看看[紫电剑]");
  tap("input_bar/发送");
  wait();

  const auto heard = stone.last<Protos::ServerSendChat>();
  ASSERT_EQ(heard.playerItems.size(), 1u);
  const auto& [posType, linked] = heard.playerItems.front();
  EXPECT_EQ(linked.wItemId, 21011u);
  // The line holds only the reference, such as [posType,guid]; the item itself travels beside it
  // in playerItems.
  EXPECT_EQ(heard.content, formatText("看看[%s,%s]", posType, linked.guid));
  EXPECT_TRUE(has("messages/紫电剑"));

  give(stone.role(), {item(30000301)});
  const auto potion = bagOf(stone.role()).stacks.back().baseData.guid;
  stone.send(ClientSendChat{.channelId = 1, .mjsonData = formatText("换吗[%s,%s]", posType, potion)});
  waitFor("messages/金创药");
  // The index asks for a further node with the same text, which exists only once the tap has
  // opened the details.
  EXPECT_FALSE(has("金创药[2]"));
  tapAt("messages/金创药");
  EXPECT_TRUE(has("金创药[2]"));
}

// Looking at a companion in the bag switches whose equipment is on view. The link made afterwards
// must still refer to the role's own worn piece.
TEST_F(ChatInput, AWornPieceCanBeLinkedAfterALookAtACompanion) {
  enterGame(demoRole());
  for (const char* path : {"btn_bag", "selector/沈鸥生", "bag_btn_close"}) {
    tap(path);
    wait();
  }
  open(ChatConfig::largeChatView);
  const ItemData worn = Cache::packCache().rolePackCache.getItem().at(0);
  openInputPage("物品");
  doubleTap(formatText("item_%s[1]", worn.getItemCode()));
  tap("input_bar/发送");
  waitFor("messages/" + worn.getName());
}

// Brackets typed by hand must not pass for links, and links must not be mixed up when they read
// the same.
TEST_F(ChatInput, OnlyInsertedItemsSurviveTheirBrackets) {
  begin();
  const auto link = [](const char* uid, int itemCode = SWORD) {
    const auto item = std::make_shared<ItemData>(
        Proto::Public::SPlayerItem{.uid = uid, .itemCode = itemCode, .itemAmount = 1, .posType = 3});
    dispatchEvent(EventType::CHAT_INPUT_MESSAGE,
                  {.kind = EventType::ChatInputMessage::Kind::item, .item = item});
  };
  write("甲[3,7]乙");
  link("8");
  link("9");
  link("10", 5);
  dispatchEvent(EventType::CHAT_AUTO_INPUT_MESSAGE, {"在[这里<MsgObj>COORD,1,2,3</MsgObj>"});
  EXPECT_EQ(typed(), "甲[3,7]乙[紫电剑][紫电剑][无名]在[这里");
  tap("input_bar/发送");
  wait();
  // The typed [3,7] has no record and vanishes. Ids 8 and 9 share one name, so the later record
  // stands and a single bracket of the two is sent, as [3,9]. The unclosed bracket is plain text,
  // and the coordinates hidden from the bar are sent in full.
  EXPECT_EQ(server().last<ClientSendChat>().mjsonData, "甲乙[3,9][3,10]在[这里<MsgObj>COORD,1,2,3</MsgObj>");

  send("[紫电剑]");  // the records are gone, so nothing is left
  EXPECT_TRUE(has("请先输入要说的话"));
  EXPECT_EQ(sentLines(), 1u);
}

TEST_F(ChatInput, EmotesAreAddedWhileTheyFit) {
  begin();
  // With 45 letters the first emote makes 48 characters and fits. A second would make 51 and is
  // refused whole, not cut.
  write(std::string(45, 'a'));
  tap("emotionEntrance");
  tap("#09");
  tap("#10");
  EXPECT_EQ(typed(), std::string(45, 'a') + "#09");
  // Scrolling starts on an emote, so the unchanged length below also shows that a drag does not
  // insert one.
  drag(middleOf("#08"), middleOf("#01"));
  wait(1);
  EXPECT_TRUE(has("#37"));
  EXPECT_EQ(typed().size(), 48u);
}

TEST_F(ChatInput, ThePanelClosesByItsButtonAndByATouchOutside) {
  begin();
  tap("emotionEntrance");
  EXPECT_TRUE(has("input_panel"));
  tap("emotionEntrance");
  EXPECT_FALSE(has("input_panel"));
  tap("emotionEntrance");
  tap(pv::Point{300, 800});
  EXPECT_FALSE(has("input_panel"));
}

TEST_F(ChatInput, PhrasesAreInsertedEditedAddedAndDeleted) {
  begin();
  openInputPage("常用语");
  tapAt("初来乍到，请多关照");
  doubleTap("初来乍到，请多关照");
  EXPECT_EQ(typed(), "初来乍到，请多关照");

  // Confirming without an edit leaves the phrase as it was.
  tap("phrase_2");
  type("\n");
  EXPECT_TRUE(has("有人一起坐花车吗？"));
  typeInto("phrase_2", "走起");
  EXPECT_TRUE(has("phrases/走起"));
  tap("phrase_1");
  // An emptied phrase is deleted on confirmation, and the second one moves to the front.
  type("\b\n");
  EXPECT_EQ(ChatConfig::getDailyWords().front(), "走起");

  drag(middleOf("走起") - pv::Point{0, 190}, middleOf("走起") + pv::Point{0, 100});
  wait(1);
  // The list ends with an empty entry for adding. After the deletion that is the eighth; filling
  // it puts the text at index 7 and appends a new empty entry, which makes nine.
  typeInto("phrase_8", "告辞");
  EXPECT_EQ(ChatConfig::getDailyWords().at(7), "告辞");
  EXPECT_EQ(ChatConfig::getDailyWords().size(), 9u);
}

// A line in trumpet mode costs one trumpet. Without one, the shop offer appears and the text stays
// in the bar for another try.
TEST_F(ChatInput, ATrumpetIsPaidForOrOffered) {
  give(role(), {item(TRUMPET)});
  begin();
  Heard offers(EventType::MALL_QUICK_BUY);
  tap("trumpet_switch");
  send("都来看");
  EXPECT_EQ(server().last<ClientSendChat>().flags, 8);
  EXPECT_EQ(bagOf(role()).count(TRUMPET), 0);

  send("再来");
  ASSERT_EQ(offers.size(), 1u);
  EXPECT_EQ(offers[0].shopCode, 1721);
  EXPECT_EQ(typed(), "再来");

  tapAt("chat_tabs/世界");  // ends the trumpet mode
  EXPECT_EQ(typed(), "");
  send("小声");
  EXPECT_EQ(server().last<ClientSendChat>().flags, 0);
  // Only the first and the last line went out; the one that led to the offer was never sent.
  EXPECT_EQ(sentLines(), 2u);
}

// Both the table and the number used are answered by the test, so the rule is checked apart from
// any server state. With "0,2#1,5" one use still leaves a free trumpet and two do not.
TEST_F(ChatInput, AVipHasTheFreeTrumpetsOfTheLevel) {
  begin();
  write("喂");
  const struct {
    const char* table;
    int used;
    bool isFree;
  } cases[] = {{"0,2#1,5", 1, true}, {"0,2#1,5", 2, false}, {"1,5", 99999, true}, {"", 100000, false}};
  auto& vip = featureQueries<VipQueries>();
  vip.getIsVip.answer(true);
  for (const auto& [table, used, isFree] : cases) {
    vip.getVipAddValue.answer(table);
    vip.getUsedTrumpets.answer(used);
    EXPECT_EQ(find<InputBar>("input_bar")->canSendMessage(ChatType::EChatTypeTrumpet).has_value(), isFree)
        << table << ", " << used;
  }
}

// The cooldown belongs to the chat, not to the bar: a bar created in another view has to pick up
// what is left instead of starting full.
TEST_F(ChatInput, ANewBarShowsTheRestOfTheCooldown) {
  begin();
  send("你好");
  wait(0.7);
  dispatchEvent(EventType::OPEN_CHAT_VIEW, {.viewType = ChatConfig::privateChatView});
  step();
  EXPECT_NEAR(find<pv::ProgressTimer>("cooldown")->getPercentage(), 66, 2);
}

}  // namespace
