/*
 * Checks what the game asks of the device around it: the browser, the login channel, photos, voice
 * messages and notices. The services are single instances that take a handler first and a request
 * afterwards, and most answers arrive with the app's next step instead of within the call. Results
 * are gathered in lists, so a missing, doubled or misplaced answer shows.
 */
#include <gtest/gtest.h>

#include <thread>

#include "Headless.h"
#include "engine/audio/AudioEngine.h"
#include "engine/core/Clock.h"
#include "engine/device/AudioRecord.h"
#include "engine/device/Device.h"
#include "engine/device/ImagePicker.h"
#include "engine/device/PVPushNotificationCenter.h"
#include "engine/device/UserSystemManager.h"
#include "engine/draw/Pixels.h"
#include "engine/files/EngineUtil.h"
#include "engine/files/Json.h"

using namespace pv;

TEST(Device, OnlyWebAddressesLeaveTheGame) {
  Headless app;
  std::vector<std::string> opened;
  // The addresses go to this function instead of a real browser.
  Device::answers().browser = [&](const std::string& url) { opened.push_back(url); };
  EXPECT_TRUE(Device::openAddress("http://example.com/a?b=1"));
  // With true only https is let through, as the plain address further down shows.
  EXPECT_TRUE(Device::openAddress("https://example.com", true));
  // Besides other schemes the list has blanks and line breaks, and texts that a command line could
  // take for an option or a program.
  for (const char* bad :
       {"", "file:///etc/passwd", "javascript:x", "https://a b", "https://a\n", "-x", "/bin/sh"})
    EXPECT_FALSE(Device::openAddress(bad)) << bad;
  EXPECT_FALSE(Device::openAddress("http://example.com", true));
  EXPECT_EQ(opened, (std::vector<std::string>{"http://example.com/a?b=1", "https://example.com"}));
  EXPECT_EQ(Device::id(), Device::id());
}

TEST(Device, TheChannelAnswersItsNewestListener) {
  Headless app;
  auto& sdk = UserSystemManager::getInstance();
  std::vector<std::string> told;
  sdk.registerLoginCallback([&](const auto&) { told.push_back("old"); });
  // The second listener replaces the first, so "old" is never told.
  sdk.registerLoginCallback([&](const auto& result) {
    told.push_back(jsonDecode(result.c2pim_json).value()["tokenKey"].toText());
  });
  sdk.registerLogoutCallback([&] { told.push_back("out"); });
  sdk.login();
  // Nothing is told within the call itself. The answer waits for the step, so a caller can finish
  // its own work first.
  EXPECT_TRUE(told.empty());
  // Without a script this call gets no answer, and the list below has nothing between login and
  // logout.
  sdk.extraAPI("register", R"({"password":"secret"})");
  sdk.logout();
  app.step();
  EXPECT_EQ(told, (std::vector<std::string>{"sample", "out"}));
  // The script returns the answer to a call. Here "register" gets its own text back, which then
  // arrives like a login.
  sdk.setScript(
      [](const std::string& call, const std::string& text) { return call == "register" ? text : ""; });
  sdk.extraAPI("register", R"({"tokenKey":"mine"})");
  app.step();
  EXPECT_EQ(told.back(), "mine");
  // The entry has the name of the call only. What was passed along, here a password, doesn't get
  // into the journal.
  EXPECT_EQ(app.journal()[1], (Log::Entry{"sdk", "register"}));
}

TEST(Device, AChosenPhotoLiesWhereItWasAskedFor) {
  Headless app;
  auto& picker = ImagePicker::getInstance();
  std::vector<ImagePicker::Picked> picked;
  picker.setImageSaved([&](const auto& photo) { picked.push_back(photo); });
  picker.openPhoto("photos/picked.png");
  app.step();
  ASSERT_EQ(picked.size(), 1u);
  EXPECT_TRUE(picked[0].capOK);
  // The size is taken from the file at the reported path, so the picture really has to be there.
  EXPECT_EQ(pictureSize(EngineUtil::read(picked[0].fullpath)), (Size{512, 512}));
  picker.setChoice("");
  picker.openCamera("photos/picked.png");
  app.step();
  // A failed choice is reported too, through the same callback; at() throws if no second answer
  // came.
  EXPECT_FALSE(picked.at(1).capOK);
}

TEST(Device, AVoiceIsRecordedPlayedAndMeasured) {
  Headless app;
  auto& voice = AudioRecord::getInstance();
  std::vector<std::string> told;
  voice.registerRecordHandler(
      [&](const auto& result) { told.push_back(result.recOK ? result.reason : "failed"); });
  voice.registerPlayHandler(
      [&](const auto& result) { told.push_back(result.playOK ? "played" : result.reason); });
  // Stopping without a recording must report nothing, as the list below has only one entry.
  voice.stopRecord();
  voice.startRecord("voice/1kw");
  voice.stopRecord();
  app.step();
  EXPECT_EQ(told, std::vector<std::string>{"你好，我们一起去闯江湖吧"});
  const std::string file = EngineUtil::writablePath("voice/1kw");
  const double length = AudioRecord::length(file);
  EXPECT_GT(length, 1);
  voice.startPlay(file);
  // This ends 0.1 seconds before the message does, so nothing may be told yet. The 0.2 that follow
  // pass the end.
  app.run(length - 0.1);
  EXPECT_EQ(told.size(), 1u);
  app.run(0.2);
  voice.startPlay("missing");
  app.step();
  EXPECT_EQ(told, (std::vector<std::string>{"你好，我们一起去闯江湖吧", "played", "error"}));
}

TEST(Device, OnlyTheVoiceFormatReachesTheDecoder) {
  Headless app;
  // As many bytes of sound as belong to one second, so the length must be exactly 1.
  std::string file = VoiceFile::encode(std::string(VoiceFile::BYTES_PER_SECOND, '\0'));
  EXPECT_EQ(VoiceFile::seconds(file), 1);
  EXPECT_EQ(VoiceFile::seconds(VoiceFile::encode(std::string(3'000'000, '\0'))), VoiceFile::MAX_SECONDS);
  // The count of 2 is needed because the text has a zero byte, at which it would otherwise end.
  file.replace(24, 2, "\1\0", 2);  // one sample a second, which would unpack to gigabytes
  // A length of 0 marks a file that is refused, whether its header is wrong or it has another
  // format altogether.
  EXPECT_EQ(VoiceFile::seconds(file), 0);
  EXPECT_EQ(AudioRecord::length("Sound/open.ogg"), 0);
}

TEST(Device, TheMicrophoneCapturesAVoiceFile) {
  Headless app;
  AudioEngine::length("sdk/voice.wav");  // starts the silent driver of the tests
  EXPECT_FALSE(Microphone::isPresent());
  Microphone microphone;
  // The recording runs in real time on the driver's side, so stepping the app would not fill it.
  std::this_thread::sleep_for(std::chrono::milliseconds(500));
  EngineUtil::write("captured", microphone.finish());
  const std::string file = EngineUtil::writablePath("captured");
  EXPECT_GT(AudioRecord::length(file), 0);
  // The voice reader and the audio engine measure the file separately and have to agree.
  EXPECT_NEAR(AudioEngine::length(file), AudioRecord::length(file), 0.01);
}

TEST(Device, NoticesAreShownOnceAtTheNextTimeOfTheirWeekday) {
  Headless app{{.clock = "2020-01-01 10:00:00"}};  // a Wednesday, day 4
  auto& centre = PVPushNotificationCenter::getInstance();
  const auto at = [](int day, int hour) {
    return Clock::seconds({.year = 2020, .month = 1, .day = day, .hour = hour});
  };
  // It is 10:00, so 9:00 has passed and the next time is on the 2nd.
  centre.addLocalNotificationAtNextTime("9:00:00", "tomorrow", "");
  // Days count from Sunday as 1. Of Sunday and Wednesday the nearer is today, as 11:00 is still to
  // come.
  centre.addLocalNotificationAtNextTime("11:00:00", "today", "1,4");
  // Wednesday's 9:00 has passed, which leaves the Wednesday after, the 8th.
  centre.addLocalNotificationAtNextTime("9:00:00", "next week", "4");
  centre.addLocalNotificationAtNextTime("11:00:00", "Sunday", "1");
  // The list is sorted by time, not by the order of the calls.
  EXPECT_EQ(
      centre.notices(),
      (std::vector<PVPushNotificationCenter::Notice>{
          {at(1, 11), "today"}, {at(2, 9), "tomorrow"}, {at(5, 11), "Sunday"}, {at(8, 9), "next week"}}));
  std::vector<std::string> shown;
  centre.registerNotificationHandle([&](const std::string& text) { shown.push_back(text); });
  // This reaches 11:00 exactly and shows the notice. The hour after that must not show it again.
  app.step(3600);
  app.step(3600);
  EXPECT_EQ(shown, std::vector<std::string>{"today"});
  centre.excuteNotificationHandle(false);
  EXPECT_TRUE(centre.notices().empty());
}
