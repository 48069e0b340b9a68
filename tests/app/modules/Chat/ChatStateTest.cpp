/*
 * Checks what the chat remembers: unread news, the cooldown, each role's phrases and voice
 * settings, and the small rules for names, advertisements and text patterns. Settings are kept per
 * role and must survive a return to the login, while the target of the conversation must not. The
 * phrase list ends with an empty entry for adding until it is full, which explains most of the
 * counts.
 */
#include "ChatFixture.h"
#include "app/managers/FileCacheManager.h"
#include "app/managers/FlowManager.h"
#include "app/modules/Chat/ChatHost.h"
#include "app/modules/Chat/ChatUtils/ChatUtil.h"
#include "app/modules/Chat/ChatUtils/TextPattern.h"
#include "app/modules/FirendSystem/FirendSystemCache.h"

using namespace EventType;
using enum Proto::Public::EChatType;
using Cache::chatCache;
using EventDispatcher::dispatchEvent;
using ChatState = ChatFixture;

TEST_F(ChatState, NewsIsAnnouncedOncePerChannelAndPartner) {
  enterGame();
  OtherPlayer& first = join("甲");
  OtherPlayer& second = join("乙");
  role().actor.guildId = first.role().actor.guildId = 7;
  Heard flags(SHOW_NOTIFICATION_FLAG);
  const auto next = [&] { return chatCache().getShowChatType(); };
  EXPECT_EQ(next().channelType, ChatCache::NO_CHANNEL);
  const auto whisper = [this](OtherPlayer& speaker) {
    speaker.send(Protos::ClientPrivateChat{.actorId = role().id(), .mjsonData = "在吗"});
  };
  // Repeated news from one source is announced once: the guild, then each of the two speakers,
  // gives three flags for five messages.
  for (int i = 0; i < 2; ++i) first.send(Protos::ClientSendChat{.channelId = 2, .mjsonData = "开会了"});
  for (OtherPlayer* speaker : {&first, &second, &first}) whisper(*speaker);
  wait();
  ASSERT_EQ(flags.size(), 3u);
  // The third flag was raised by the second speaker, but it names the partner who has waited
  // longest.
  EXPECT_EQ(flags[2].miniPlayer->name, "甲");
  EXPECT_EQ(next().miniPlayer->name, "甲");

  // Reading one conversation moves the other up. Private news goes before the guild's although the
  // guild spoke first.
  Cache::firendSystemCache().setRead(first.role().id());
  EXPECT_EQ(next().miniPlayer->name, "乙");
  Cache::firendSystemCache().setRead(second.role().id());
  // The flag is lowered once no private news is left, while the guild's entry stays until it is
  // removed.
  EXPECT_FALSE(flags.back().isShow);
  EXPECT_EQ(next().channelType, EChatTypeGuild);
  chatCache().removeMsgFromNofifyQueue(EChatTypeGuild);
  EXPECT_EQ(next().channelType, ChatCache::NO_CHANNEL);
}

TEST_F(ChatState, TheCoolDownRestartsWithOneTimer) {
  enterGame();
  chatCache().beginCooldown(3);
  wait(1.1);
  // Restarted with 1.9 seconds to go. After 2.1 more the display must be at 3 - 2 = 1; a first
  // timer still running would have taken it lower.
  chatCache().beginCooldown(3);
  wait(2.1);
  EXPECT_EQ(chatCache().getCooldown(), 1);
  wait(3);
  EXPECT_EQ(chatCache().getCooldown(), 0);
}

TEST_F(ChatState, EachEntryStartsAfreshWithTheRolesOwnSettings) {
  standin::Role& first = role();
  enterGame();
  ChatConfig::initDailyWords();
  const Texts defaults = ChatConfig::getDailyWords();
  ASSERT_EQ(defaults.size(), 9u);
  // Emptying the last entry does nothing. Filling it adds the phrase and a new empty entry, which
  // makes ten, so position 11 is out of range and ignored.
  ChatConfig::updateDailyWords("", 9);
  ChatConfig::updateDailyWords("新句", 9);
  ChatConfig::updateDailyWords("太远", 11);
  // Each deletion moves the rest up, so position 2 is hit seven times: 10 - 7 leaves the first
  // default, the new phrase and the empty entry.
  for (int i = 0; i < 7; ++i) ChatConfig::updateDailyWords("", 2);
  // Switches off a voice setting of this role alone; it is read back as type 3 below.
  FileCacheManager::setIntForKey("guild", 0);

  const auto reenter = [this](standin::Role& as) {
    FlowManager::backToLogin();
    enterGame(as);
    wait();
    ChatConfig::initDailyWords();
    return ChatConfig::getDailyWords();
  };
  // Leaves a private view open, so that the next entry would show it if the state were carried
  // over.
  dispatchEvent(OPEN_CHAT_VIEW, {.viewType = ChatConfig::privateChatView});
  // The second role must see neither the changed phrases nor the changed voice setting.
  EXPECT_EQ(reenter(newRole("乙")), defaults);
  EXPECT_TRUE(chatCache().isAutoPlayVoice(3));
  EXPECT_EQ(ChatUtil::getTarget().channelType, ChatType());
  EXPECT_EQ(reenter(first), (Texts{defaults[0], "新句", ""}));
  EXPECT_FALSE(chatCache().isAutoPlayVoice(3));
  EXPECT_TRUE(chatCache().isAutoPlayVoice(2));
  EXPECT_EQ(ChatHost::shown()->getChannelQueue().size(), 7u);
  EXPECT_NE(ChatHost::shown()->getCurrentView(), nullptr);
}

TEST_F(ChatState, ThirtyPhrasesAreKept) {
  enterGame();
  ChatConfig::initDailyWords();
  // Each phrase fills the empty entry and opens another until 30 are stored. From there no entry
  // is added, so the one for position 31 is ignored.
  for (std::size_t pos = 9; pos <= 31; ++pos)
    ChatConfig::updateDailyWords("第" + std::to_string(pos) + "句", pos);
  EXPECT_EQ(ChatConfig::getDailyWords().size(), 30u);
  EXPECT_EQ(ChatConfig::getDailyWords().back(), "第30句");
  // A deletion from the full list makes room for the empty entry again, so its size stays 30.
  ChatConfig::updateDailyWords("", 1);
  EXPECT_EQ(ChatConfig::getDailyWords().back(), "");
  // Drops the copy in memory, so the next call has to load what was saved. The last phrase has
  // moved from index 29 to 28.
  ChatConfig::forgetDailyWords();
  ChatConfig::initDailyWords();
  EXPECT_EQ(ChatConfig::getDailyWords().at(28), "第30句");
}

TEST_F(ChatState, MessagesAreNamedByTheirChannel) {
  start();
  // An added flag such as the guild roll does not change the name, and a type without a name of
  // its own falls back to that of the empty type.
  const std::pair<ChatType, const char*> cases[] = {
      {ChatType(), "综合"},
      {ChatType(2), "世界"},
      {EChatTypePrivate, "私聊"},
      {ChatType(EChatTypeGuild).with(EChatTypeGuildRoll), "帮会"},
      {EChatTypeArena, "综合"}};
  for (const auto& [type, name] : cases) EXPECT_EQ(ChatConfig::getNameByMsgType(type), name);
  // The index starts at zero, the emotes' names at one.
  EXPECT_EQ(ChatConfig::getEmotionInfo().at(8).messageStr, "#09");
  EXPECT_NE(ChatConfig::getGuildPositionIcon(false, 5), "");
  EXPECT_EQ(ChatConfig::getGuildPositionText(true, 1), "");
  EXPECT_NE(ChatConfig::getCrossServerDesc(1106001), "");
  EXPECT_EQ(ChatConfig::getCrossServerDesc(1), "");
}

TEST_F(ChatState, AdvertisementsAddUpTheirWeights) {
  // Two suspicious words together stay below the limit, whereas one of them with a long number
  // exceeds it. A web address is enough by its own.
  const std::pair<const char*, bool> cases[] = {{"看www.abc.cn", true},
                                                {"代练代充", false},
                                                {"代练12345678", true},
                                                {"低价出元宝，联系我", false},
                                                {"一起去磨坊", false}};
  for (const auto& [text, isAd] : cases) EXPECT_EQ(ChatAdsConfig::isAd(text), isAd) << text;
}

TEST(ChatPattern, FindsWhatItDescribes) {
  struct Case {
    const char *text, *pattern;
    bool found;
  };
  // Patterns use % as the escape, in the manner of Lua. A dot stands for a whole character even if
  // it takes several bytes, as in the fourth pair from the anchored ones. Broken patterns must not
  // throw: an unclosed bracket is matched literally and a lone % finds nothing.
  const Case cases[] = {{"guild_boss", "d_b", true},
                        {"guild_boss", "^boss", false},
                        {"guild_boss", "boss$", true},
                        {"boss_1", "boss$", false},
                        {"a.b", "a%.b", true},
                        {"axb", "a%.b", false},
                        {"汀上客", "^汀.客$", true},
                        {"k12", "^k%d+$", true},
                        {"k", "k%d+", false},
                        {"k", "^k%d*$", true},
                        {"ab", "^a.-b$", true},
                        {"aab", "^a?b", false},
                        {"c9", "^[a-c][^%a]$", true},
                        {"d9", "[a-c]%d", false},
                        {"ab", "(a)%D", true},
                        {"a[", "a[", true},
                        {"a", "%", false},
                        {"", "", true}};
  for (const Case& c : cases) EXPECT_EQ(TextPattern::find(c.text, c.pattern), c.found) << c.pattern;
}
