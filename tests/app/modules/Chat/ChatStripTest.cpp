/*
 * Plays the chat strip of the main screen inside a running game. A test types, taps or pushes
 * lines from the server, lets time pass with wait() and compares rows(), which gives the shown
 * lines from oldest to newest as speaker, "：/" and text. What went out is read from the messages
 * the server received, and what other modules are told from Heard, which collects events. The
 * wrapping test needs no game.
 */
#include <random>

#include "ChatFixture.h"
#include "app/gamedefine/server/RuleDef.h"
#include "app/managers/FlowManager.h"
#include "app/modules/Chat/ChatView.h"
#include "app/modules/Combat/CombatEvents.h"
#include "app/modules/MainUI/MainUI.h"
#include "app/modules/MainUI/MainUIEvents.h"
#include "rules/SmallTalk.h"
#include "rules/fight/Fights.h"

using namespace EventType;
using namespace Protos;
using enum Define::EChannelId;
using EventDispatcher::dispatchEvent;
using ChatStrip = ChatFixture;

TEST_F(ChatStrip, TwoPlayersExchangeTextAndEmotes) {
  enterGame();
  OtherPlayer& stone = join("石头");
  typeInto("TextField_2", "在吗");
  wait();
  EXPECT_EQ(stone.last<ServerSendChat>().content, "在吗");
  EXPECT_EQ(stone.last<ServerSendChat>().name, role().name());

  tap("btn_chat_img");
  wait();
  const pv::Point emote = find("pick_12")->convertToWorldSpace({30, 30});
  drag(emote, emote + pv::Point{2, 3});  // no finger lies quite still
  wait();
  EXPECT_FALSE(has("emote_picker"));
  EXPECT_EQ(stone.last<ServerSendChat>().content, "|emjoy|12");

  stone.send(ClientSendChat{.mjsonData = "在"});
  stone.send(ClientSendChat{.mjsonData = "abc|emjoy|50"});
  wait();
  const std::string me = role().name() + "：/";
  EXPECT_EQ(rows(), (Texts{me + "在吗", me + "emote_12", "石头：/在", "石头：/emote_50"}));
}

TEST_F(ChatStrip, AnEmoteMayFollowAnotherOnlyAfterFourSeconds) {
  enterGame();
  // The picks fall at about 0, 3.5 and 4 seconds. The second is refused and the third goes out, so
  // a refused pick does not start the four seconds again; otherwise the server would have received
  // one emote, not two.
  for (const double pause : {3.5, 0.5, 0.1}) {
    tap("btn_chat_img");
    tap("pick_1");
    wait(pause);
  }
  EXPECT_EQ(server().received.all<ClientSendChat>().size(), 2u);
  EXPECT_TRUE(has("发言太快了，请稍候再说"));
}

TEST_F(ChatStrip, EachChannelKeepsItsLatestFiftyLines) {
  enterGame();
  for (int i = 1; i <= 51; ++i) hear(std::to_string(i));
  hear("帮里见", {.channelId = 2});
  hear("无处可去", {.channelId = 200});
  server().push(ServerSendFightTipMsg{"灰獾逃走了"});
  role().tip("不是发言");
  wait();
  ASSERT_EQ(rows().size(), 50u);
  EXPECT_EQ(rows().front(), "石头：/2");
  EXPECT_EQ(rows().back(), "石头：/51");
  EXPECT_LT(find("chat_lines/51")->screenRect().y, find("chat_strip")->getPositionY() + 42);

  tap("chat_expand");
  tap("chat_clear");
  EXPECT_EQ(rows(), Texts{});
  dispatchEvent(CHAT_CHANNEL, {ciChannelGuild});
  EXPECT_EQ(rows(), Texts{"石头：/帮里见"});
  dispatchEvent(CHAT_CHANNEL, {ciChannelDanmaku});
  ASSERT_EQ(rows().size(), 1u);
  EXPECT_TRUE(rows()[0].starts_with("系统：/灰獾逃走了"));

  FlowManager::backToLogin();
  enterGame();
  dispatchEvent(CHAT_CHANNEL, {ciChannelGuild});
  EXPECT_EQ(rows(), Texts{});
  typeInto("TextField_2", "回来了");
  wait();
  // A handler left over from the first entry would send the line a second time.
  EXPECT_EQ(server().received.all<ClientSendChat>().size(), 1u);
}

TEST_F(ChatStrip, ExpandingTellsTheNeighbours) {
  enterGame();
  Heard buttons(SHOWHANGDAZUO);
  Heard joystick(SHOW_JOYSTICK);
  Heard combat(COMBAT_OPEN_CHAT);
  tap("chat_expand");
  EXPECT_TRUE(MainUI::shown()->getChatPanelIsOpen());
  EXPECT_EQ(find("chat_lines")->getContentSize().height, 300);
  tap("chat_expand");
  EXPECT_FALSE(has("chat_clear"));
  ASSERT_EQ(joystick.size(), 2u);
  EXPECT_EQ(joystick[0].shown, false);
  EXPECT_EQ(joystick[1].shown, std::nullopt);
  EXPECT_EQ(buttons.at(0).value, Showhangdazuo::expanded);
  EXPECT_EQ(buttons.at(1).value, Showhangdazuo::collapsed);
  EXPECT_TRUE(combat.at(0).isOpen);
  EXPECT_FALSE(combat.at(1).isOpen);

  tap("chat_expand");
  MainUI::shown()->setHnagShow();
  EXPECT_TRUE(has("speed_btn"));
  standin::startFight(role(), {.monsterIds = {401010002}});
  waitFor("combat");
  wait();
  EXPECT_FALSE(has("speed_btn"));  // it would cover the skills
  // Drops the events of the earlier taps, so that the check below sees only the next one: during a
  // fight, collapsing tells combat but leaves the joystick alone.
  joystick.clear();
  tap("chat_expand");
  EXPECT_FALSE(combat.back().isOpen);
  EXPECT_TRUE(joystick.empty());
}

TEST_F(ChatStrip, CollapsedItShowsNoPartOfALine) {
  enterGame();
  hear("好");
  hear("|emjoy|5");
  EXPECT_FALSE(has("chat_lines/好"));
  tap("chat_expand");
  EXPECT_TRUE(has("chat_lines/好"));
}

TEST_F(ChatStrip, TheMeditationPanelStandsAboveIt) {
  enterGame();
  tap("chat_expand");
  dispatchEvent(MEDITATE_PANEL_VISIBLE_EVENT, {true});
  const double high = find("meditatePanel")->screenRect().y;
  EXPECT_GE(high, find("chat_strip")->getPositionY() + 300);
  tap("chat_expand");
  EXPECT_EQ(find("meditatePanel")->screenRect().y, high - 225);
}

TEST_F(ChatStrip, ALineOnTheFightChannelFliesAsABulletComment) {
  enterGame();
  standin::startFight(role(), {.monsterIds = {401010002}});
  waitFor("combat");
  dispatchEvent(CHAT_SEND_MESSAGE, {.cId = ciChannelDanmaku, .content = "看招"});
  waitFor("bgPanel/看招");
}

TEST_F(ChatStrip, AnotherPlayersWordsAreOnlyShown) {
  enterGame();
  // Line breaks become spaces, or 村长 would seem to speak in a line of his own. Each invalid byte
  // becomes one U+FFFD, and emote numbers out of range stay plain text; 50 still works, 51 does
  // not. The bytes are split from "b" because a hex escape would take in that letter as a digit.
  const std::pair<std::string, std::string> cases[] = {
      {"<img src='../x.png'/>", "石头：/<img src='../x.png'/>"},
      {"一\n村长：二", "石头：/一 村长：二"},
      {"a\xff\xfe"
       "b",
       "石头：/a\uFFFD\uFFFDb"},
      {"|emjoy|51", "石头：/|emjoy|51"},
      {"|emjoy|-1", "石头：/|emjoy|-1"},
      {"|emjoy|", "石头：/|emjoy|"},
      {"test666", "石头：/test666"},
      {"xguide666", "石头：/xguide666"}};
  for (const auto& [sent, shown] : cases) {
    hear(sent);
    EXPECT_EQ(rows().back(), shown);
  }
  hear(std::string(65535, 'x'));
  EXPECT_EQ(std::ranges::count(rows().back(), 'x'), Define::MAX_CHAT_CHARACTERS);
}

TEST_F(ChatStrip, SurvivesRandomLines) {
  enterGame();
  const char* pieces[] = {"|",   "emjoy", "|emjoy|",  "&",  "-1", "7", "99999999999999999999",
                          "../", "\xe4",  "\xf0\x9f", "汀", "<",  ">", "\n"};
  // The standard fixes the numbers this generator yields for a seed, so each run sends the same
  // lines. The pieces include cut-off UTF-8 sequences and a number too big for 64 bits.
  std::mt19937 random(1);
  for (int i = 0; i < 400; ++i) {
    ServerSendChat line{.isVoice = i % 2 == 0, .flags = static_cast<int>(random())};
    for (auto count = random() % 12; count > 0; --count) line.content += pieces[random() % std::size(pieces)];
    server().push(line);
    if (i % 20 == 0) wait(0.02);
  }
  wait();
  EXPECT_EQ(rows().size(), 50u);
}

TEST(ChatWrap, BreaksAfterFiftyOneUnits) {
  const auto times = [](int count, const char* character) {
    std::string text;
    while (count-- > 0) text += character;
    return text;
  };
  // An a counts one unit and 汀 two. The line breaks once it has reached 51: 51 a leave an empty
  // second line, 25 汀 are 50 units and stay whole, and of 27 the 26th makes 52, so the last one
  // moves down. Sixty é stay below the limit.
  const std::pair<std::string, std::vector<std::string>> cases[] = {
      {times(50, "a"), {times(50, "a")}},
      {times(51, "a"), {times(51, "a"), ""}},
      {times(25, "汀"), {times(25, "汀")}},
      {times(27, "汀"), {times(26, "汀"), "汀"}},
      {times(60, "é"), {times(60, "é")}}};
  for (const auto& [text, lines] : cases) EXPECT_EQ(ChatView::wrap(text), lines);
}

TEST_F(ChatStrip, TheSamplePeopleChat) {
  enterGame();
  standin::startChatting(server());
  waitUntil([this] { return !rows().empty(); }, 70);
}

TEST_F(ChatStrip, TheSamplePeopleLetPlayersTalk) {
  OtherPlayer& stone = join("石头");
  standin::startChatting(server());
  stone.send(ClientSendChat{.mjsonData = "你在哪儿？"});
  for (int second = 0; second < 59; ++second) step(1);
  // The one line is the player's own, sent back to him; the sample people have kept quiet for 59
  // seconds.
  EXPECT_EQ(stone.received.all<ServerSendChat>().size(), 1u);
}

TEST_F(ChatStrip, TheSamplePeopleDontRepeatThemselvesForHalfAnHour) {
  OtherPlayer& stone = join("石头");
  standin::startChatting(server());
  for (int second = 0; second < 3 * 3600; ++second) step(1);
  std::map<std::string, std::size_t> heard;  // when last, counted in lines
  std::size_t count = 0;
  for (const Protos::ServerSendChat& line : stone.received.all<Protos::ServerSendChat>()) {
    if (line.content.starts_with("|emjoy|")) continue;
    const auto [last, isNew] = heard.try_emplace(line.content, ++count);
    if (!isNew) EXPECT_GT(count - std::exchange(last->second, count), 50U) << line.content;
  }
  // Without a repetition the loop above would have compared nothing.
  EXPECT_GT(count, heard.size()) << "everything has been said once";
}
