/*
 * Follows a voice from the record button to its playback. A recording is uploaded to the back
 * end's voice service, the content made from it travels as a chat line, and the receiver downloads
 * the file and plays it on a tap or, through the queue in chatCache(), by itself. The strip sends
 * an address and milliseconds split by a bar, the chat windows five fields split by ampersands,
 * among them file name, audio id, seconds and text. The sample recording lasts 3861 milliseconds,
 * so tests wait about four seconds for a voice to end.
 */
#include "BackEnd.h"
#include "ChatFixture.h"
#include "app/managers/FlowManager.h"
#include "app/modules/Chat/ChatUtils/ChatSpeechUtil.h"
#include "app/modules/Chat/ChatUtils/ChatUtil.h"
#include "app/modules/Chat/ChatUtils/SpeechUtil.h"
#include "app/modules/Chat/MessageChannel.h"
#include "engine/device/AudioRecord.h"
#include "engine/files/EngineUtil.h"

using namespace EventType;
using namespace Protos;
using enum Proto::Public::EChatType;
using Cache::chatCache;
using EventDispatcher::dispatchEvent;

namespace {

/// With the real voice service of the back end.
class ChatVoice : public ChatFixture {
 protected:
  // The service gets its key here, before a test changes given, so a test can make the two differ.
  // Changes to a running game go through agentConfig().
  ChatVoice() {
    addVoiceService(backEnd, given.agent.yySKey);
    given.agent.speechUploadURL = backEnd.address() + "voice/up_voice.php?";
    given.agent.speechDownloadURL = backEnd.address() + "voice/down_voice.php?";
    answer(backEnd.address(), {});
  }
  /// Records as the chat windows do.
  void speak() {
    ChatSpeechUtil::starRecord();
    ChatSpeechUtil::stopRecord();
    step();
  }
  // A running total, so a test compares it with the number of voices played before. Other sounds
  // of the game are left out by their names.
  std::ptrdiff_t playbacks() {
    return std::ranges::count_if(journal(), [](const pv::Log::Entry& entry) {
      return entry.kind == "sound" && (entry.text.ends_with(".wav") || entry.text.ends_with("kw"));
    });
  }

  BackEnd backEnd;
};

}  // namespace

TEST_F(ChatVoice, TravelsThroughTheStripToAnotherPlayer) {
  // The ampersand in the name also separates fields in the requests to the service, so it has to
  // travel without splitting one.
  enterGame(newRole("甲 & 乙"));
  OtherPlayer& stone = join("石头");
  holdVoiceButton(1.5);
  wait();
  const ServerSendChat spoken = stone.last<ServerSendChat>();
  EXPECT_TRUE(spoken.isVoice);
  EXPECT_TRUE(spoken.content.ends_with("|3861")) << spoken.content;
  EXPECT_EQ(spoken.content.find("28="), std::string::npos);  // the sender's account

  stone.leave();
  // The game starts again with another role as the listener, who has not recorded this voice and
  // must fetch it.
  start();
  enterGame(newRole("丙"));
  join("丁").send(ClientSendChat{.mjsonData = spoken.content, .isVoice = 1});
  wait();
  EXPECT_EQ(rows(), Texts{"丁：/3.9"});
  EXPECT_TRUE(has("voice_unplayed"));
  EXPECT_EQ(playbacks(), 0);
  tap("voice_bar");
  wait();
  EXPECT_EQ(playbacks(), 1);
  EXPECT_TRUE(chatCache().isVoicePlaying());
  EXPECT_EQ(backEnd.questions().back().field("30"), "丙");
  EXPECT_EQ(EngineUtil::read(EngineUtil::filesBelow(SpeechUtil::getDownloadDir()).at(0)),
            EngineUtil::read("sdk/voice.wav"));
  wait(4);
  EXPECT_FALSE(chatCache().isVoicePlaying());
  dispatchEvent(CHAT_CHANNEL, {Define::EChannelId::ciChannelWorld});
  dispatchEvent(CHAT_CHANNEL, {Define::EChannelId::ciChannelAll});
  EXPECT_FALSE(has("voice_unplayed"));
}

TEST_F(ChatVoice, TheChatWindowsPlayAVoiceOfTheBottomBar) {
  enterGame();
  holdVoiceButton(1.5);
  wait();
  dispatchEvent(OPEN_CHAT_VIEW, {.viewType = ChatConfig::largeChatView});
  join("石头").send(server().last<ClientSendChat>());
  // The first bar is the player's own voice, the second the one sent by 石头. Unlike a voice from
  // the windows, this one waits for a tap.
  waitFor("messages/voice_bar[2]");
  EXPECT_TRUE(has("messages/4\"[2]"));
  EXPECT_EQ(playbacks(), 0);
  tap("messages/voice_bar[2]");
  wait();
  EXPECT_EQ(playbacks(), 1);
}

TEST_F(ChatVoice, ADesktopSendsItsRecordingAndNothingElse) {
  given.platform = pv::Device::Platform::Desktop;
  enterGame();
  holdVoiceButton(1.5);
  wait();
  ASSERT_EQ(server().received.all<ClientSendChat>().size(), 1u);
  EXPECT_TRUE(server().last<ClientSendChat>().mjsonData.starts_with(given.agent.speechDownloadURL));
}

TEST_F(ChatVoice, TheButtonOfThePrivatePageSpeaksToThePartnerOrToNobody) {
  enterGame();
  OtherPlayer& stone = join("石头");
  dispatchEvent(OPEN_CHAT_VIEW, {.viewType = ChatConfig::privateChatView});
  wait(1);
  holdVoiceButton(2, "input_bar/record");
  wait(1);
  EXPECT_TRUE(server().received.all<ClientPrivateChat>().empty());

  dispatchEvent(OPEN_PRIVATE_CHATVIEW, {cardOf(stone.role())});
  wait(1);
  holdVoiceButton(2, "input_bar/record");
  wait(1);
  EXPECT_TRUE(VoiceContent::parse(stone.last<ServerPrivateChat>().content));
  EXPECT_TRUE(server().received.all<ClientSendChat>().empty());
}

TEST_F(ChatVoice, APrivateMessageCanBeHeardAtTheNextEntryAndStaysHeard) {
  enterGame();
  OtherPlayer& stone = join("石头");
  const auto talk = [&] {
    dispatchEvent(OPEN_CHAT_VIEW,
                  {.viewType = ChatConfig::privateChatView, .miniPlayer = cardOf(stone.role())});
    wait(1);
  };
  talk();
  holdVoiceButton(2, "input_bar/record");
  wait(1);
  const ClientPrivateChat spoken = server().last<ClientPrivateChat>();
  FlowManager::backToLogin();
  enterGame();
  talk();
  tap("messages/voice_bar");
  wait();
  EXPECT_EQ(playbacks(), 1);
  wait(5);

  // The added character lands in the text, the last field, so the content stays valid and names
  // the same recording.
  stone.send(ClientPrivateChat{.actorId = role().id(), .isVoice = 1, .mjsonData = spoken.mjsonData + "答"});
  wait(1);
  EXPECT_TRUE(has("messages/unread"));
  tap("messages/voice_bar[2]");
  tap("dice2");
  wait(1);
  EXPECT_FALSE(has("messages/unread"));
}

TEST_F(ChatVoice, AShortOrCancelledRecordingStaysHere) {
  enterGame();
  holdVoiceButton(0.6);
  chatCache().setRecordCancel(true);
  speak();
  wait();
  EXPECT_FALSE(has("voice_upload_mask"));
  EXPECT_TRUE(backEnd.questions().empty());
  EXPECT_TRUE(EngineUtil::filesBelow(SpeechUtil::getRecordDir()).empty());
}

TEST_F(ChatVoice, AWrongKeyIsRefusedAndNoKeyAsksNothing) {
  given.agent.yySKey = "other";
  enterGame();
  speak();
  waitFor("语音发送失败（403）签名不对");
  EXPECT_FALSE(has("voice_upload_mask"));
  agentConfig().yySKey = "";
  speak();
  waitFor("语音服务尚未开通");
  EXPECT_EQ(backEnd.questions().size(), 1u);
  EXPECT_TRUE(server().received.all<ClientSendChat>().empty());
}

TEST_F(ChatVoice, ABarPlaysNothingFromElsewhere) {
  enterGame();
  const std::string service = given.agent.speechDownloadURL;
  // The bar's width is a tenth of the milliseconds, kept between 100 and 375: 500 gives 50 and is
  // raised to 100, 2500 gives 250, and the huge number stops at 375. Negative lengths get the
  // narrowest bar.
  const std::pair<std::string, double> cases[] = {{"https://example.org/a.wav|500", 100},
                                                  {"sdk/voice.wav|2500", 250},
                                                  {service + "96=../x|-1", 100},
                                                  {service + "96=a&28=b|99999999999", 375},
                                                  {"../x&1&a&-1&", 100}};
  for (const auto& [content, width] : cases) {
    hear(content, {.isVoice = 1});
    const auto bar = find("chat_lines")->getChildren().back()->getChildByName("voice_bar");
    EXPECT_EQ(bar->getContentSize().width, width) << content;
    tap(bar->convertToWorldSpace({50, 17}));
    waitFor("这条语音无法播放");
    wait(3);
  }
  EXPECT_TRUE(backEnd.questions().empty());
  EXPECT_EQ(playbacks(), 0);
}

TEST_F(ChatVoice, GoesWhereItWasRecordedThoughThePlayerHasMovedOn) {
  enterGame();
  OtherPlayer& stone = join("石头");
  pv::AudioRecord::getInstance().setResult({true, "你&我"});
  dispatchEvent(OPEN_CHAT_VIEW,
                {.viewType = ChatConfig::privateChatView, .miniPlayer = cardOf(stone.role())});
  speak();
  EXPECT_TRUE(has("voice_upload_mask"));
  // The window changes while the upload is still running. The target was fixed when the recording
  // was made, so the voice goes to 石头 and not to the window that is now open.
  dispatchEvent(OPEN_CHAT_VIEW, {.viewType = ChatConfig::largeChatView});
  wait();
  const auto voice = VoiceContent::parse(stone.last<ServerPrivateChat>().content);
  ASSERT_TRUE(voice);
  EXPECT_EQ(voice->seconds, 4);
  // A plain ampersand in the recognized text would add a sixth field, so it is replaced by the
  // wide form.
  EXPECT_EQ(voice->text, "你＆我");
  EXPECT_TRUE(server().received.all<ClientSendChat>().empty());
}

TEST_F(ChatVoice, AnAdvertisementIsShownToItsSpeakerAlone) {
  enterGame();
  pv::AudioRecord::getInstance().setResult({true, "代练请加群"});
  const auto world = ChatUtil::getChannelByType(EChatTypeWorld);
  // Lines that come with the entry must be in before the channel is emptied, or one of them could
  // fill it and hide that the player's own line is missing.
  wait();
  world->cleanup();
  speak();
  wait();
  EXPECT_TRUE(server().received.all<ClientSendChat>().empty());
  EXPECT_FALSE(world->isEmpty());
}

TEST_F(ChatVoice, AnotherPlayersMessageFromTheWindowsPlaysByItselfUnlessSwitchedOff) {
  enterGame();
  speak();
  wait();
  EXPECT_EQ(playbacks(), 0);  // the player's own
  const ClientSendChat message = server().last<ClientSendChat>();
  OtherPlayer& stone = join("石头");
  stone.send(message);
  waitUntil([this] { return playbacks() == 1; });
  wait(5);
  chatCache().setAutoPlayVoice(ChatConfig::World.tabBarIndex, false);
  stone.send(message);
  wait(1);
  EXPECT_EQ(playbacks(), 1);
}

TEST_F(ChatVoice, AGuildsMessagePlaysOnce) {
  enterGame();
  speak();
  wait();
  ClientSendChat message = server().last<ClientSendChat>();
  message.channelId = 2;
  OtherPlayer& stone = join("石头");
  role().actor.guildId = stone.role().actor.guildId = 7;
  stone.send(message);
  wait(8);
  EXPECT_EQ(std::ranges::count_if(journal(),
                                  [](const auto& entry) {
                                    return entry.kind == "request" &&
                                           entry.text.find("down_voice") != entry.text.npos;
                                  }),
            1);
}

TEST_F(ChatVoice, NoVoicePlaysByItselfWhileThePlayerSpeaksOrListens) {
  enterGame();
  speak();
  wait();
  const std::string message = server().last<ClientSendChat>().mjsonData;
  const auto arrive = [&] {
    chatCache().pushVoice2Queue({EChatTypeWorld, message});
    dispatchEvent(CHAT_PLAY_VOICE_MSG);
  };
  arrive();
  waitUntil([this] { return playbacks() == 1; });
  wait(1);
  ChatSpeechUtil::starRecord();  // ends the voice that plays
  EXPECT_FALSE(chatCache().isVoicePlaying());
  // This voice arrives during the recording, so it stays in the queue: four seconds later there is
  // still one playback, and the second starts only after stopRecord().
  arrive();
  wait(4);
  EXPECT_EQ(playbacks(), 1);
  ChatSpeechUtil::stopRecord();
  waitUntil([this] { return playbacks() == 2; });

  wait(5);
  arrive();
  ChatSpeechUtil::startPlaySelf(VoiceContent::parse(message)->fileName);  // tapped before the fetch has ended
  wait(1);
  // The tapped recording goes first and is the third playback; the queued voice follows when it
  // has ended, as the fourth.
  EXPECT_EQ(playbacks(), 3);
  wait(4);
  EXPECT_EQ(playbacks(), 4);
}

TEST_F(ChatVoice, OnlyTheLatestFiftyDownloadsAreKept) {
  enterGame();
  speak();
  wait();
  const std::string id = VoiceContent::parse(server().last<ClientSendChat>().mjsonData)->audioID;
  // Fifty-one files under the names 0 to 50 are one too many, so the oldest, 0, is deleted.
  for (int number = 0; number <= 50; ++number) {
    SpeechUtil::download(id, std::to_string(number), [](bool) {});
    wait(0.1);
  }
  EXPECT_EQ(EngineUtil::filesBelow(SpeechUtil::getDownloadDir()).size(), 50u);
  EXPECT_FALSE(EngineUtil::exists(SpeechUtil::getDownloadDir() + "0"));
}

TEST_F(ChatVoice, ASecondStartWaitsForTheFirstResultForFiveSeconds) {
  enterGame();
  const auto recordings = [this] { return std::ranges::count(journal(), pv::Log::Entry{"sdk", "record"}); };
  ChatSpeechUtil::starRecord();
  // No stopRecord() follows, so the first result stays out. At 4.8 seconds a new start is refused,
  // at about 5.1 it works: the refused start has not prolonged the wait.
  wait(4.8);
  ChatSpeechUtil::starRecord();
  waitFor("上一条语音还在处理，请稍候");
  EXPECT_EQ(recordings(), 1);
  wait(0.3);
  ChatSpeechUtil::starRecord();
  EXPECT_EQ(recordings(), 2);
}

TEST_F(ChatVoice, NothingIsSentAfterTheRoleHasLeft) {
  enterGame();
  speak();
  // The role leaves while the upload is running, so its answer can only arrive later and must not
  // be sent in the name of the next entry.
  FlowManager::backToLogin();
  enterGame();
  wait();
  EXPECT_TRUE(server().received.all<ClientSendChat>().empty());
}

TEST_F(ChatVoice, TheQueuePlaysInTurnAndPassesOverWhatCannotBePlayed) {
  enterGame();
  speak();
  wait();
  const std::string good = server().last<ClientSendChat>().mjsonData;
  const std::string id = VoiceContent::parse(good).value().audioID;
  Heard played(CHAT_UPDATE_VOICE_STATE);
  // The first content does not have five fields, the second has a name that leads out of the
  // folder, and the third asks for a file the service does not have. After that failure about
  // three seconds pass before the first good voice starts, and the second follows when it has
  // ended.
  for (const std::string& content :
       {std::string("a|1"), "../x&1&" + id + "&3&", std::string("gone&1&0&3&"), good, good})
    chatCache().pushVoice2Queue({EChatTypeWorld, content});
  dispatchEvent(CHAT_PLAY_VOICE_MSG);
  dispatchEvent(CHAT_PLAY_VOICE_MSG);
  waitFor("语音下载失败（404）语音已过期");
  EXPECT_EQ(playbacks(), 0);
  wait(3.2);
  EXPECT_EQ(playbacks(), 1);
  wait(4);
  wait(0.2);
  EXPECT_EQ(playbacks(), 2);
  ASSERT_EQ(played.size(), 2u);
  EXPECT_EQ(played[0].content, good);
  EXPECT_FALSE(EngineUtil::exists(SpeechUtil::getDownloadDir() + "../xkw"));
}

TEST_F(ChatVoice, RecordingsThatCannotBePlayedDoNotFloodTheScreen) {
  enterGame();
  // The service now answers with bytes that are no sound. After two seconds one file has been
  // asked for and after five the second, so failures are spaced out instead of running through the
  // queue at once.
  backEnd.offer("down_voice.php", [](const BackEnd::Question&) {
    return BackEnd::File{"audio/wav", "噪音"};
  });
  for (const char* id : {"1", "2", "3"})
    chatCache().pushVoice2Queue({EChatTypeWorld, formatText("a&1&%s&3&", id)});
  const std::size_t before = backEnd.questions().size();
  dispatchEvent(CHAT_PLAY_VOICE_MSG);
  wait(2);
  EXPECT_EQ(backEnd.questions().size() - before, 1u);
  wait(3);
  EXPECT_EQ(backEnd.questions().size() - before, 2u);
}

TEST(ChatVoiceContent, NeedsFiveFieldsAndPlainNames) {
  for (const char* bad : {"", "a&1&b&3", "a&1&b&3&x&y", "../x&1&b&3&", "/x&1&b&3&", "&1&b&3&", "a&1&b?c&3&"})
    EXPECT_FALSE(VoiceContent::parse(bad)) << bad;
  // Seconds out of range are clamped, not refused: -1 becomes 0, and the largest 32-bit number
  // becomes MAX_SECONDS.
  EXPECT_EQ(VoiceContent::parse("a&1&b&-1&").value().seconds, 0);
  EXPECT_EQ(VoiceContent::parse("a&1&b&2147483647&").value().seconds, VoiceContent::MAX_SECONDS);
}
