/*
 * Follows chat lines from the client's events to the server and on to other players. The client
 * turns its own chat types into the server's channel numbers and diverts everything to a private
 * message when a partner is set. The server then decides who hears a line and which item data goes
 * with it. Simulated players stand on the receiving side, so a test can also prove that somebody
 * heard nothing.
 */
#include "ChatFixture.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "rules/scene/Stage.h"

using namespace EventType;
using namespace Protos;
using namespace standin;
using enum Proto::Public::EChatType;
using EventDispatcher::dispatchEvent;
using ChatSending = ChatFixture;

TEST_F(ChatSending, TheWindowsChannelsBecomeTheServers) {
  enterGame();
  // Requests are still recorded but get no answer, so the loop sees nothing except the channel
  // that was chosen.
  server().ignore<ClientSendChat>();
  const std::pair<ChatType, int> cases[] = {{ChatType(), 0}, {EChatTypeWorld, 1}, {EChatTypeGuild, 2}};
  for (const auto& [type, channelId] : cases) {
    dispatchEvent(CHAT_SEND_MESSAGE, {.content = "abc", .chatType = type});
    settle();
    EXPECT_EQ(server().last<ClientSendChat>().channelId, channelId);
  }
  // None of these types has a channel here. The player is told so, and the count below stays at
  // the three lines sent before.
  for (const ChatType type : {EChatTypePrivate, EChatTypeTeam, EChatTypeCross, EChatTypeEvent})
    dispatchEvent(CHAT_SEND_MESSAGE, {.content = "abc", .chatType = type});
  waitFor("现在不能在这个频道发言");
  EXPECT_EQ(server().received.all<ClientSendChat>().size(), 3u);
}

TEST_F(ChatSending, DiceAndPositionArriveWithTheirFlags) {
  enterGame();
  Heard heard(CHAT_MSG);
  // Fixes the throw, so the text can be compared exactly.
  server().dice.alwaysHigh();
  dispatchEvent(CHAT_THROW_DICE);
  dispatchEvent(CHAT_SEND_POSITION, {EChatTypeWorld});
  wait();
  ASSERT_EQ(heard.size(), 2u);
  const auto& dice = std::get<ChatLine>(heard[0].record);
  EXPECT_EQ(dice.talk, "掷出了100点");
  // The roll is a flag added to the channel's type, not a type that replaces it.
  EXPECT_EQ(dice.chatType, ChatType(EChatTypeWorld).with(EChatTypeGuildRoll));
  const auto& position = std::get<ChatLine>(heard[1].record);
  // The tile's fractions are cut off before sending, so the comparison needs whole numbers too.
  const auto tile = Cache::mapCache().kingEntityData->getTilePos();
  EXPECT_EQ(position.talk, "<MsgObj>COORD," + std::to_string(tile.mapId) + "," + std::to_string(int(tile.x)) +
                               "," + std::to_string(int(tile.y)) + "</MsgObj>");
  EXPECT_TRUE(position.chatType.has(EChatTypeSendPos));
}

TEST_F(ChatSending, APrivateLineNeverGoesOutOnAChannel) {
  enterGame();
  OtherPlayer& stone = join("石头");
  OtherPlayer& bystander = join("路人");
  // Dice, position and voice name no channel; where they go depends on the view that is open.
  const auto sendAll = [this] {
    dispatchEvent(CHAT_THROW_DICE);
    dispatchEvent(CHAT_SEND_POSITION);
    dispatchEvent(CHAT_SEND_SPEECH_MESSAGE,
                  {.fileName = "f", .content = "悄悄话", .audioID = "a", .requestId = "1"});
    wait();
  };
  // Private view without a partner: all three must be dropped instead of falling back to a public
  // channel.
  dispatchEvent(OPEN_CHAT_VIEW, {.viewType = ChatConfig::privateChatView});
  sendAll();
  dispatchEvent(OPEN_CHAT_VIEW,
                {.viewType = ChatConfig::privateChatView, .miniPlayer = cardOf(stone.role())});
  sendAll();
  // The line names the world channel as well as a recipient, and the recipient has to win.
  dispatchEvent(CHAT_SEND_MESSAGE,
                {.content = "在吗", .chatType = EChatTypeWorld, .toPlayer = cardOf(stone.role())});
  settle();

  const auto whispers = stone.received.all<ServerPrivateChat>();
  // Three from the second round plus the addressed text; the first round added none. The order is
  // dice, position, voice, text.
  ASSERT_EQ(whispers.size(), 4u);
  EXPECT_TRUE(whispers[0].content.starts_with("掷出了"));
  EXPECT_TRUE(whispers[2].isVoice);
  EXPECT_EQ(whispers[3].content, "在吗");
  EXPECT_TRUE(server().received.all<ClientSendChat>().empty());
  EXPECT_TRUE(bystander.received.all<ServerPrivateChat>().empty());
}

TEST_F(ChatSending, OnlyItemsThatTheSenderCarriesTravelWithALine) {
  OtherPlayer& stone = join("石头");
  give(stone.role(), {item(21011)});
  give(role(), {item(21003)});
  enterGame();
  Heard heard(CHAT_MSG);
  const std::string his = std::to_string(bagOf(stone.role()).stacks.back().baseData.guid);
  const std::string mine = std::to_string(bagOf(role()).stacks.back().baseData.guid);
  // The line refers to his own item, to one in somebody else's bag and to an id that does not
  // exist. Only the first may be sent along.
  stone.send(ClientSendChat{.mjsonData = "[0," + his + "][0," + mine + "][0,-1]"});
  wait();
  const auto items = std::get<ChatLine>(heard.at(0).record).playerItems;
  ASSERT_EQ(items.size(), 1u);
  EXPECT_EQ(items[0].uid, his);
  EXPECT_EQ(items[0].itemCode, 21011);
}

TEST_F(ChatSending, TheServerPassesLinesToTheRightPeople) {
  OtherPlayer& speaker = join("石头");
  OtherPlayer& neighbour = join("邻居");
  OtherPlayer& member = join("帮友");
  // A different scene, which sets this player apart from the neighbour for lines that stay local.
  moveToScene(member.role(), 1100001, {21, 22});
  // Sent before the speaker has a guild, so nobody may hear it. The guild is assigned only
  // afterwards.
  speaker.send(ClientSendChat{.channelId = 2, .mjsonData = "没有帮会"});
  speaker.role().actor.guildId = member.role().actor.guildId = 7;
  for (const std::uint8_t channel : {0, 1, 2, 3, 4})
    speaker.send(ClientSendChat{.channelId = channel, .mjsonData = std::to_string(channel)});
  // This one and the next two must all be rejected: a blank line, an oversized one, and a trumpet
  // line without a trumpet to pay for it.
  speaker.send(ClientSendChat{.mjsonData = " "});
  speaker.send(ClientSendChat{.mjsonData = std::string(65535, 'x')});
  speaker.send(ClientSendChat{.mjsonData = "没有传音螺", .flags = static_cast<int>(EChatTypeTrumpet)});

  const auto heardBy = [](OtherPlayer& player) {
    std::string all;
    player.last<ServerSendChat>();
    for (const auto& line : player.received.all<ServerSendChat>()) all += line.content;
    return all;
  };
  // Channels 0 and 1 reach all three, 2 stays within the guild and misses the neighbour, 3 stays
  // within the scene and misses the member, and 4 reaches nobody.
  EXPECT_EQ(heardBy(speaker), "0123");
  EXPECT_EQ(heardBy(neighbour), "013");
  EXPECT_EQ(heardBy(member), "012");
}
