/*
 * Works the chat windows as a player does: open() asks for a window by event and waits a second,
 * then taps, drags and typed lines act on it, while lines arrive from the server or from other
 * players. LargeChat covers following, tabs and swipes, SmallChat drives its view directly, and
 * ClosedChats checks above all whom a typed line reaches, with addressee() sending one and looking
 * at what the server received. ChatWindowScreens fills channels with sample lines and takes
 * pictures.
 */
#include "ChatWindowFixture.h"
#include "Lines.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/queries/MarryQueries.h"
#include "app/gamedefine/client/FileDataType.h"
#include "app/managers/FileCacheManager.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Chat/ChatUI/CrossChatView.h"
#include "app/modules/Chat/ChatUI/LargeChatView.h"
#include "app/modules/Chat/ChatUI/SmallChatView.h"
#include "app/modules/Player/MenuEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "schema/binary/friend.h"
#include "schema/binary/guild.h"
#include "schema/remote/command.h"
#include "schema/remote/publicrecords.h"
#include "schema/remote/task.h"

using namespace ChatConfig;
using namespace EventType;
using EventDispatcher::dispatchEvent;
using Protos::ClientPrivateChat;
using Protos::ClientSendChat;

namespace {

class LargeChat : public ChatWindowFixture {
 protected:
  void hearLines(int first, int last) {
    for (int number = first; number <= last; ++number)
      server().push(Protos::ServerSendChat{.content = formatText("第%s句", number), .name = "石头"});
    wait(0.1 * (last - first + 2));
  }
};

TEST_F(LargeChat, ItFollowsTheNewestUntilTheReaderScrollsBack) {
  enterGame();
  hearLines(1, 25);
  open(largeChatView);
  hearLines(26, 27);
  EXPECT_TRUE(has("messages/第27句"));
  EXPECT_FALSE(has("unread_tip"));

  // The finger moves down by 500, which brings older lines into view. From now on new lines are
  // only counted, here three, until a tap on the tip leads back to the end and the list follows
  // again.
  drag({300, 900}, {300, 400});
  wait(1);
  hearLines(28, 30);
  EXPECT_FALSE(has("messages/第30句"));
  tap("有3条新消息，点击查看");
  hearLines(31, 31);
  EXPECT_TRUE(has("messages/第31句"));
  EXPECT_FALSE(has("unread_tip"));
}

TEST_F(LargeChat, AFingerOnItsWayDoesNotAgreeToAnotherDate) {
  using Proto::Game::ITaskProxy;
  standin::raiseToLevel(role(), 20);
  enterGame();
  open(largeChatView);
  hearLines(1, 25);
  const auto beInvitedBy = [this](const char* name) {
    standin::Role& inviter = newRole(name);
    standin::raiseToLevel(inviter, 20);
    join(inviter).call(ITaskProxy::invitePartner{.actorId = static_cast<int>(role().id())});
  };
  for (const char* name : {"石头", "芦花"}) beInvitedBy(name);
  wait(1);
  // The window is full, so the third invitation pushes the rows up, and the button of 芦花 comes to
  // lie where that of 石头 was. A tap a tenth of a second later was meant for 石头 and must answer
  // nobody; once the rows have rested, the button works.
  const pv::Point place = middleOf("messages/同乘花车[1]");
  beInvitedBy("阿蘅");
  wait(0.1);
  ASSERT_TRUE(find("messages/同乘花车[2]")->hitTest(place));
  const auto answers = [this] { return server().received.all<ITaskProxy::partnerReply>().size(); };
  tap(place);
  wait();
  EXPECT_EQ(answers(), 0);
  tap("messages/同乘花车[2]");
  wait();
  EXPECT_EQ(answers(), 1);
}

TEST_F(LargeChat, ItKeepsNoMoreRowsThanItsChannelAndShowsThemAgain) {
  enterGame();
  open(largeChatView);
  hearLines(1, 45);
  // The list stops at 40 rows although 45 lines came. The cast to a reference throws, instead of
  // giving null, if the node is of another type.
  EXPECT_EQ(dynamic_cast<PVUI::AdaptList&>(*find("messages")->getChildren().front()).getItemNum(), 40);

  tap("chat_close_panel");
  wait(1);
  EXPECT_FALSE(has("large_chat"));
  hearLines(46, 46);
  open(largeChatView);
  tapAt("chat_tabs/世界");
  EXPECT_TRUE(has("messages/第45句"));
  EXPECT_TRUE(has("messages/第46句"));
}

TEST_F(LargeChat, WhoeverIsNoPlayerHasNoMenu) {
  enterGame();
  open(largeChatView);
  // The line carries a name but no player's id, so there is no avatar to tap for a menu.
  server().push(Protos::ServerSendChat{.content = "点一点", .name = "邵有余"});
  wait();
  EXPECT_TRUE(has("messages/点一点"));
  EXPECT_FALSE(has("messages/avatar"));
}

TEST_F(LargeChat, TheWorldTabStoresItsSwitchForVoices) {
  enterGame();
  dispatchEvent(OPEN_CHAT_VIEW,
                {.viewType = largeChatView, .channelType = World.channelType, .sendDiceMsg = true});
  wait();
  EXPECT_EQ(server().received.all<ClientSendChat>().size(), 1u);
  tapAt("自动播放世界语音");
  EXPECT_FALSE(Cache::chatCache().isAutoPlayVoice(2));
  // The default of -1 tells a stored 0 from a switch that was never stored.
  EXPECT_EQ(FileCacheManager::getIntForKey(FileDataType::CHAT_WORLD, -1), 0);
  tapAt("chat_tabs/综合");
  EXPECT_FALSE(has("auto_play"));
}

TEST_F(LargeChat, AGuildTabHasItsTipItsSwipeAndItsDot) {
  enterGame();
  LargeChatView view({Union, Team, ChatConfig::Event});
  view.openChatView({.exInfo = {.channelType = Union.channelType}});
  wait();
  EXPECT_TRUE(has("tips_bg"));
  send("有人吗");
  EXPECT_TRUE(has("你还没有加入帮会"));
  // A refused line stays in the field and starts no cooldown, so the player can send it again.
  EXPECT_EQ(typed(), "有人吗");
  EXPECT_FALSE(has("cooldown"));

  Heard openings(OPEN_CHAT_VIEW);
  // Four swipes that must open nothing: the first lacks a guild, the second covers only 60, the
  // third rises 40 on its 100, and the fourth starts too far left. The same swipe as the first,
  // 100 to the left and 20 up, works at the end of the test, when there is a guild.
  drag({350, 1000}, {250, 1020});
  Cache::playerCache().setGuildId(7);
  drag({350, 1000}, {290, 1000});
  drag({350, 1000}, {250, 1040});
  drag({190, 1000}, {60, 1000});
  EXPECT_TRUE(openings.empty());

  view.showNotifyFlag({.isShow = true, .channelType = Team.channelType});
  EXPECT_FALSE(has("news"));
  view.showNotifyFlag({.isShow = true, .channelType = Union.channelType});
  EXPECT_TRUE(has("news"));
  tapAt("chat_tabs/事件");
  EXPECT_FALSE(has("input_bar"));
  view.cleanup();

  view.openChatView({.exInfo = {.channelType = Union.channelType}});
  wait();
  EXPECT_FALSE(has("tips_bg"));
  drag({350, 1000}, {250, 1020});
  EXPECT_TRUE(has("guild_logo"));
  view.cleanup();
}

using SmallChat = ChatWindowFixture;

TEST_F(SmallChat, ItsStripKeepsTheLastThreeLines) {
  enterGame();
  SmallChatView view;
  std::vector<pv::Node::Ptr> lines;
  // The vector keeps each node alive after the view has dropped it, so its state can still be
  // asked.
  const auto add = [&](const pv::Node::Ptr& line) { view.addMessage(false, lines.emplace_back(line)); };
  // Until createCCObject() is called the view is not on a layer, and these calls must pass without
  // showing anything.
  view.addMessage(false, PVUI::newNode());
  view.openChatView({.exInfo = {.channelType = ChatPrivate.channelType}});
  EXPECT_EQ(view.getTarget().channelType, ChatType());
  view.addMessage(false, PVUI::newNode());
  view.switchChannel();
  EXPECT_FALSE(view.isShow());

  view.createCCObject(*LayerManager::layers().windowLayer);
  add(PVUI::newNode());
  add(PVUI::newNode());
  EXPECT_EQ(lines[1]->getPositionY(), 16);
  add(PVUI::newNode());
  const auto tall = pv::make<MessageRow>();
  tall->setContentSize({100, 30});
  add(tall);
  EXPECT_FALSE(lines[0]->isRunning());
  EXPECT_EQ(lines[1]->getPositionY(), 52);
  EXPECT_EQ(lines[3]->getPositionY(), 0);
  view.cleanup();
  EXPECT_FALSE(tall->isRunning());
}

class ClosedChats : public ChatWindowFixture {
 protected:
  void SetUp() override {
    enterGame();
    speaker = &join("石头");
    stone = cardOf(speaker->role());
    reed = cardOf(join("阿蘅").role());
  }
  /// Who gets a line that is sent now; empty for nobody.
  std::string addressee() {
    // The count taken before tells a new message from an earlier one, so a line that goes nowhere
    // is not mistaken for the last that arrived. The helper also demands that no public line has
    // been sent at all, so a test can call it only before its first line to a channel.
    const std::size_t before = server().received.all<ClientPrivateChat>().size();
    send("悄悄话");
    EXPECT_TRUE(server().received.all<ClientSendChat>().empty());
    const auto after = server().received.all<ClientPrivateChat>();
    return after.size() > before ? after.back().actorName : "";
  }

  MiniPlayer stone, reed;
  OtherPlayer* speaker = nullptr;  // 石头
};

TEST_F(ClosedChats, APrivateLineGoesToThePartnerOrNowhere) {
  open(privateChatView);
  EXPECT_EQ(addressee(), "");
  EXPECT_TRUE(has("请先选择私聊对象"));
  tap("dice2");
  tap("location_icon");

  open(privateChatView, stone);
  EXPECT_EQ(addressee(), "石头");
  open(privateChatView, reed);
  EXPECT_EQ(addressee(), "阿蘅");
  tapAt("recent/石头");
  tap("dice2");
  tap("location_icon");
  EXPECT_EQ(addressee(), "石头");
  // Three lines, one roll and one place, all sent after a partner was chosen: the roll and the
  // place tapped without a partner sent nothing.
  EXPECT_EQ(server().received.all<ClientPrivateChat>().size(), 5u);
}

TEST_F(ClosedChats, AStrangersLineDoesNotTurnATapToHim) {
  open(privateChatView, stone);
  open(privateChatView, reed);
  const pv::Point place = middleOf("recent/石头");
  input([&] { pv::TouchDispatch::down(0, place); });
  join("听雨").send(ClientPrivateChat{.actorId = role().id(), .mjsonData = "在吗"});
  wait();
  EXPECT_NE(middleOf("recent/石头"), place);
  // The stranger's line has moved the rows under the finger. Letting go must open neither 石头, on
  // whom the finger went down, nor 听雨.
  input([&] { pv::TouchDispatch::up(0, place); });
  EXPECT_EQ(addressee(), "阿蘅");
}

TEST_F(ClosedChats, ThePartnerSurvivesAVisitToAnotherTab) {
  Cache::playerCache().setGuildId(7);
  role().actor.guildId = 7;
  open(privateChatView, stone);
  open(privateChatView, reed);
  tapAt("chat_tabs/帮会频道");
  tapAt("chat_tabs/私聊频道");
  EXPECT_EQ(addressee(), "阿蘅");

  tapAt("chat_tabs/帮会频道");
  open(privateChatView, stone);
  EXPECT_EQ(addressee(), "石头");
  write("别告诉帮主");
  tapAt("chat_tabs/帮会频道");
  // The private draft is dropped with the change of tab, so it cannot reach the guild.
  EXPECT_EQ(typed(), "");
  send("开会了");
  EXPECT_EQ(server().last<ClientSendChat>().channelId, 2);
}

TEST_F(ClosedChats, AFriendSpokenToForTheFirstTimeStaysThePartner) {
  Cache::playerCache().setGuildId(7);
  befriend({reed});
  const auto lookAtTheGuild = [this] {
    tapAt("chat_tabs/帮会频道");
    tapAt("chat_tabs/私聊频道");
  };
  open(privateChatView, stone);
  open(privateChatView, reed);
  lookAtTheGuild();
  EXPECT_TRUE(has("partner/阿蘅")) << "nobody has said anything yet";
  open(privateChatView, stone);
  EXPECT_EQ(addressee(), "石头");
  open(privateChatView, reed);
  EXPECT_EQ(addressee(), "阿蘅");
  lookAtTheGuild();
  EXPECT_EQ(addressee(), "阿蘅");
}

TEST_F(ClosedChats, AFriendWithoutMessagesIsStillTheOneAddressed) {
  // befriend() reads this field when it makes the friend, so it has to be set before.
  stone.online = 1;
  befriend({reed, stone});
  open(privateChatView);
  EXPECT_EQ(ChatUtil::getTarget().miniPlayer->name, "石头");  // online first
  tap("chat_window/close");
  open(privateChatView, reed);
  EXPECT_TRUE(has("最近 0/0"));
  EXPECT_EQ(addressee(), "阿蘅");
  EXPECT_TRUE(has("（好友）"));
  EXPECT_FALSE(has("加为好友"));
}

TEST_F(ClosedChats, AStrangerCanBeBefriendedOrTakenOffTheList) {
  reed.name = "<b>阿蘅";
  open(privateChatView, stone);
  open(privateChatView, reed);
  Heard requests(FRIEND_APPLY_FRIEND);
  tap("加为好友");
  EXPECT_EQ(requests.at(0).name, "<b>阿蘅");
  EXPECT_TRUE(has("partner/<b>阿蘅"));
  server().push(Protos::ServerAddFriendOK{{.actorId = reed.entityId.id, .name = reed.name}});
  wait();
  EXPECT_TRUE(has("（好友）") && !has("加为好友"));

  // The conversation opened last comes first, so this is the row of 阿蘅. Without it 石头 is the only
  // one left and becomes the partner.
  tap("recent/avatar[1]");
  wait();
  tapAt("移出列表");
  EXPECT_TRUE(has("最近 0/1"));
  EXPECT_EQ(addressee(), "石头");
}

TEST_F(ClosedChats, NewsAreMarkedUntilTheirConversationIsShown) {
  befriend({reed});
  open(privateChatView, stone);
  tap("friends_head");
  wait();
  speaker->send(ClientPrivateChat{.actorId = role().id(), .mjsonData = "在吗"});
  wait();
  EXPECT_TRUE(has("news_1"));
  EXPECT_TRUE(has("recent_head/news"));
  tap("recent_head");
  wait();
  EXPECT_FALSE(has("news_1"));
  EXPECT_FALSE(has("recent_head/news"));
  EXPECT_FALSE(has("recent/unread"));
  EXPECT_EQ(addressee(), "石头");
}

TEST_F(ClosedChats, TheGuildPageSortsItsMembersAndLeadsToTheGuild) {
  open(unionChatView);
  EXPECT_TRUE(has("recent_head"));  // without a guild
  tap("chat_window/close");

  Cache::playerCache().setGuildId(7);
  open(unionChatView);
  const MiniPlayer self = cardOf(role());
  const auto member = [](const MiniPlayer& player, std::uint8_t post) {
    return Protos::CommGuildData{.actorId = player.entityId.id, .name = player.name, .pos = post};
  };
  // The first list holds the members online, the second those offline. 石头 has the highest post and
  // still comes last; among the others the post decides, and at equal post the player stands
  // before 阿蘅, although sent later.
  server().push(Protos::ServerGuildMember{
      {member(reed, 0), member(self, 0), member(Lines::player("老篾匠", 9077), 3)}, {member(stone, 4)}});
  wait();
  EXPECT_TRUE(has("在线 3/4"));
  double y = pv::winSize().height;
  for (const std::string& name : Texts{"老篾匠", self.name, "阿蘅", "石头"}) {
    // y passes from the height of one name to the next, starting at the top of the window, so each
    // name must lie below the one before.
    const double above = std::exchange(y, middleOf("members/" + name).y);
    EXPECT_GT(above, y) << name;
  }

  tapAt("members/石头");
  // The menu for 石头 is open, and this tap only closes it; the next one opens the menu of 阿蘅.
  tapAt("members/阿蘅");
  EXPECT_FALSE(has("发送邮件"));
  tapAt("members/阿蘅");
  tapAt("私聊");
  wait();
  EXPECT_EQ(addressee(), "阿蘅");

  tapAt("chat_tabs/帮会频道");
  Heard modules(PUBLIC_OPEN_MODULE);
  tap("guild_logo");
  EXPECT_FALSE(has("chat_window"));
  EXPECT_EQ(modules.at(0).moduleType, ModuleType::GUILD);
}

TEST_F(ClosedChats, ThePagesOfScenesAskForTheirPlayers) {
  // The page asks this query when it opens, so the answer has to be ready.
  featureQueries<MarryQueries>().isInWedding.answer(true);
  Heard weddings(ENTER_ACTIVITY_SCENE);
  open(activityChatView);
  EXPECT_EQ(weddings.size(), 1u);
  EXPECT_TRUE(has("(0)"));
  role().push(Proto::Command::EPublicCommand::ECmdPublicMarryGuestInfos,
              Proto::Public::SMarryGuestInfos{.guests = {stone, reed}});
  waitFor("(2)");
  EXPECT_EQ(addressee(), "");
  EXPECT_EQ(typed(), "悄悄话");  // the server has no such channel
  tap("players/avatar[2]");
  waitFor("发送邮件");

  Heard crossings(CHAT_GET_MAP_PLAYERINFO);
  Cache::chatCache().setCrossServerPlayers({stone});
  LayerManager::add2WindowLayer(pv::make<CrossChatView>(CrossServer.channelType));
  EXPECT_EQ(crossings.size(), 1u);
  EXPECT_TRUE(has("(1)"));
}

TEST_F(ClosedChats, TheTestWindowShowsOneGatheringAtATime) {
  for (const auto& [row, other] : {std::pair{"婚宴聊天", "跨服频道"}, std::pair{"跨服聊天", "活动频道"}}) {
    // The result of find() is dereferenced at once, so both captions have to exist among the test
    // rows.
    std::ranges::find(Features::all().testRows, row, &Features::TestRow::caption)->open();
    wait(1);
    EXPECT_TRUE(has("chat_tabs/私聊频道"));
    EXPECT_FALSE(has("chat_tabs/" + std::string(other)));
  }
}

class ChatWindowScreens : public ChatWindowFixture {
 protected:
  static void fill(const ChatUtil::Channel& channel) {
    using namespace Lines;
    // The lines go straight into the channel, past the server, and cover emotes, items, the
    // player's own lines, a roll and a voice of 12 seconds.
    for (const ChatLine& said :
         {line("晚上八点帮会宴席，都来啊#01"), line("好，我带一坛酒去", myself()),
          line("刚在旧磨坊得了[3,9]，还有几瓶[3,10]", player("阿蘅", 78)), line("恭喜恭喜#05", myself()),
          line("掷出了88点", player(), ChatType::EChatTypeGuildRoll), voice("a&&b&12&我在村口等你")})
      channel->inputMessage(said);
  }
};

TEST_F(ChatWindowScreens, TheLargeWindowAndTheInputPanel) {
  enterGame(demoRole());
  const auto world = ChatUtil::getChannelByType(World.channelType);
  for (int times = 0; times < 4; ++times) fill(world);
  wait(3);
  open(largeChatView);
  tapAt("chat_tabs/世界");
  tap("trumpet_switch");
  // Four times six lines give enough to scroll back in, so the line heard next is counted as
  // unread while the picture is taken.
  drag({300, 800}, {300, 500});
  wait(1);
  hear("还有人吗");
  wait();
  shoot("chat/large");
  tap("trumpet_switch");
  tap("emotionEntrance");
  wait();
  picture("chat/panel_emotes.png");
  tapAt("panel_tabs/物品");
  picture("chat/panel_items.png");
}

TEST_F(ChatWindowScreens, OnATallScreen) {
  // The size is set before the game is entered, so the screens are laid out for it.
  pv::setWinSize({750, 1624});
  enterGame(demoRole());
  useSampleQueries(true);
  fill(ChatUtil::getChannelByType(World.channelType));
  wait(1);
  open(largeChatView);
  shoot("chat/large_1624");
  open(privateChatView);
  shoot("chat/private_1624");
}

TEST_F(ChatWindowScreens, TheIntegrationWindow) {
  enterGame(demoRole());
  useSampleQueries(true);
  Cache::chatCache().setActivityScenePlayers(Cache::firendSystemCache().getFriendList());
  open(privateChatView);
  shoot("chat/private");
  tapAt("chat_tabs/帮会频道");
  fill(ChatUtil::getChannelByType(Union.channelType));
  tapAt("members/三更灯");
  wait(1);
  shoot("chat/guild");
  tapAt("chat_tabs/活动频道");
  fill(ChatUtil::getChannelByType(Activity.channelType));
  wait(1);
  shoot("chat/wedding");
  openInputPage("常用语");
  tapAt("多谢大侠的红包！");
  shoot("chat/panel_phrases");
}

}  // namespace
