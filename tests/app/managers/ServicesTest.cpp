// Small services that features rely on.
#include <gmock/gmock.h>

#include "GameTest.h"
#include "app/common/Date.h"
#include "app/common/HttpUtil.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/mvc/Listener.h"
#include "app/managers/FileCacheManager.h"
#include "app/managers/PushNotificationManager.h"
#include "app/managers/SoundManager.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/Cache/PromptCache.h"
#include "app/modules/Setting/SettingCache.h"
#include "engine/audio/AudioEngine.h"
#include "engine/device/PVPushNotificationCenter.h"
#include "engine/files/Digest.h"
#include "engine/files/Json.h"

namespace {

// The base is complete before this body runs, so start() may be called here, and a test body
// begins with the game already started.
struct Services : GameTest {
  Services() { start(); }
};

// Writes down the dots it is told of as one string, in order of arrival. A single comparison then
// checks which keys changed, in which order and how often.
struct Dots : Listener {
  std::string told;
  void onDot(const EventType::PublicRedDot& dot) { told += dot.key + (dot.isShow ? "+ " : "- "); }
};

}  // namespace

TEST_F(Services, ARequestHasOneEndHoweverOftenItIsTried) {
  using pv::Http::Answer;
  // The answers are used up one per attempt, and retryTimes counts the attempts after the first:
  // with 2, the third case takes all three answers and reports the last status, 503. A reply that
  // carries a code of its own isn't tried again, though 3 retries are left, and its failure has
  // status 0.
  struct {
    std::vector<Answer> answers;
    int retryTimes;
    std::string end;
  } const cases[] = {
      {{{.body = R"({"a": 1})"}}, 0, "1"},
      {{{.status = 0}, {.body = R"({"a": 2, "code": 0})"}}, 3, "2"},
      {{{.status = 0}, {.status = 0}, {.status = 503}}, 2, "-1  503"},
      {{{.body = R"({"code": 7, "reason": "closed"})"}}, 3, "7 closed 0"},
      {{{.body = "no JSON"}}, 0, "-1  200"},
  };
  for (const auto& one : cases) {
    std::size_t asked = 0;
    answer("http://127.0.0.1:58010/center?action=try", [&](const pv::Http::Question& question) {
      // The "&" inside the value has to travel as %26, or it would begin a new field. The sign is
      // the MD5 of the encoded fields followed by the logkey, which itself isn't sent.
      const std::string fields = "word=%E5%A5%BD%26&time=5";
      EXPECT_EQ(question.body, fields + "&sign=" + pv::PVMD5(fields + given.agent.logkey));
      // at() throws when there are more attempts than answers; the count after the loop catches
      // too few.
      return one.answers.at(asked++);
    });
    std::string end;
    // Declared after end, so it is destroyed before the string that its callbacks write to.
    pv::Owner owner;
    HttpUtil::send({.action = "try",
                    .ip = given.agent.centerURL,
                    .params = {{"word", "好&"}, {"time", 5}},
                    .retryTimes = one.retryTimes,
                    .onSuccess = owner.owned(
                        [&](const pv::Json& reply) { end += std::to_string(reply["a"].toInteger()); }),
                    .onFailed = owner.owned([&](const HttpUtil::Failure& failure) {
                      end += formatText("%d %s %d", failure.code, failure.reason, failure.status);
                    })});
    for (int i = 0; i < 4; ++i) {
      settle();
      run(1);
    }
    // The callbacks append, so a second end, or a success after a failure, would show here.
    EXPECT_EQ(end, one.end);
    EXPECT_EQ(asked, one.answers.size());
  }
}

TEST_F(Services, EachRoleAndTheDeviceKeepTheirOwn) {
  FileCacheManager::setStringForKey("k", "login");
  // The handle picks the store: what was written before it was set isn't found under the same key
  // afterwards.
  Cache::playerCache().getEntityInfo().handle = 42;
  EXPECT_EQ(FileCacheManager::getStringForKey("k", "none"), "none");
  FileCacheManager::setIntForKey("k", 8);
  // The third argument selects the device's store. Its 7 neither replaces the role's 8 nor goes
  // when the role's value is deleted.
  FileCacheManager::setIntForKey("k", 7, true);
  EXPECT_EQ(FileCacheManager::getIntForKey("k", 0), 8);
  FileCacheManager::deleteValueForKey("k");
  EXPECT_EQ(FileCacheManager::getIntForKey("k", 0), 0);
  EXPECT_EQ(FileCacheManager::getIntForKey("k", 0, true), 7);
}

TEST_F(Services, SoundsAreStartedOnlyToBeHeard) {
  using namespace SoundManager;
  const int music = playMusic(10000);
  EXPECT_EQ(playMusic(10000), music) << "it goes on";
  EXPECT_NE(playMusic(100000), music);
  // An unknown name gives -1 and leaves the current music alone, so it can still be paused on the
  // next line.
  EXPECT_EQ(playMusic("nothing"), -1);
  EXPECT_TRUE(pauseMusic());
  // A time beyond the end is cut to the duration.
  setMusicCurrentTime(1e9);
  EXPECT_EQ(getMusicCurrentTime(), getMusicDuration());
  EXPECT_TRUE(restartMusic());
  run(1);
  EXPECT_NEAR(getMusicCurrentTime(), 1, 0.05) << "it plays, although it was paused";

  const int click = playSound("button");
  EXPECT_TRUE(pv::AudioEngine::isPlaying(click));
  stopSound(click);
  EXPECT_FALSE(pv::AudioEngine::isPlaying(click));
  setIsSilence(true);
  EXPECT_EQ(playSound("button"), -1);
  // Sound is allowed again first, so that the next -1 can come from nothing but the volume.
  setIsSilence(false);
  setSoundVolume(-5);
  EXPECT_EQ(playSound("button"), -1);
  setSoundVolume(150);
  EXPECT_EQ(getSoundVolume(), 100);
  EXPECT_TRUE(stopMusic());
  EXPECT_FALSE(stopMusic());
}

TEST_F(Services, ASoundThatWasPausedByItselfStaysSoWhenTheOthersResume) {
  using namespace SoundManager;
  const int steps = playSound("walk", /*isLoop=*/true), wind = playSound("walk", /*isLoop=*/true);
  // A sound counts as heard when its position moves within a tenth of a second. Both sounds loop,
  // so neither can end on its own in the meantime.
  const auto isHeard = [this](int sound) {
    const double before = pv::AudioEngine::currentTime(sound);
    run(0.1);
    return pv::AudioEngine::currentTime(sound) != before;
  };
  // The order matters: this one is paused singly before all are, and resumeSounds() has to
  // remember that.
  pauseSound(steps);
  pauseSounds();
  EXPECT_FALSE(isHeard(wind));
  resumeSounds();
  EXPECT_TRUE(isHeard(wind));
  EXPECT_FALSE(isHeard(steps));
  EXPECT_TRUE(resumeSound(steps));
  EXPECT_TRUE(isHeard(steps));
  stopSounds();
  EXPECT_FALSE(resumeSound(steps));
}

TEST_F(Services, ActivitiesAreAnnouncedAMinuteAhead) {
  // It is Wednesday, the 4th day.
  struct {
    // Start times are seconds of the day: 72000 is 20:00, announced at 19:59. Days count from
    // Sunday as 1, so "5" is Thursday; a start at 00:00:30 is announced on Wednesday at 23:59:30.
    // "2,3" has neither today nor tomorrow and gives no notice.
    PushNotificationManager::Activity activity;
    std::string time;
  } const cases[] = {
      {{.startTimeNum = 72000}, "2020-01-01 19:59:00"},
      {{.week = "2,4,6", .startTimeNum = 36000}, "2020-01-01 09:59:00"},
      {{.week = "2,3", .startTimeNum = 36000}, ""},
      {{.week = "5", .startTimeNum = 30}, "2020-01-01 23:59:30"},
      {{.startTimeNum = 72000, .limitLevel = 10}, ""},
      {{.startTimeNum = 72000, .isPushEnable = false}, ""},
  };
  auto& centre = PVPushNotificationCenter::getInstance();
  for (const auto& [activity, time] : cases) {
    // Without this the notices of the case before would remain, and front() would show the wrong
    // one.
    centre.excuteNotificationHandle(false);
    PushNotificationManager::announce(activity);
    const auto notices = centre.notices();
    EXPECT_EQ(notices.empty() ? "" : createDate(notices.front().time).asString(), time);
  }
}

TEST_F(Services, APromptLightsTwoDots) {
  Dots dots;
  dots.listen(EventType::PUBLIC_RED_DOT, &Dots::onDot);
  EventDispatcher::dispatchEvent(EventType::PUBLIC_ADD_PROMPT, {"player", "bag", true});
  EventDispatcher::dispatchEvent(EventType::PUBLIC_ADD_PROMPT, {"player", "skill", true});
  // The parent is told of once: the second prompt finds "player" lit already and adds just its own
  // key.
  EXPECT_EQ(dots.told, "player+ playerbag+ playerskill+ ");
  EXPECT_TRUE(Cache::promptCache().isDotPromptByKey("playerbag"));
  EXPECT_FALSE(Cache::promptCache().isCirclePromptByKey("playerbag"));
  dots.told.clear();
  EventDispatcher::dispatchEvent(EventType::PUBLIC_REMOVE_PROMPT, {"player", "bag"});
  // "skill" still holds the parent, which therefore stays lit until the last prompt below it is
  // removed.
  EXPECT_EQ(dots.told, "playerbag- ");
  EventDispatcher::dispatchEvent(EventType::PUBLIC_REMOVE_PROMPT, {"player", "skill"});
  EXPECT_FALSE(Cache::promptCache().isPromptByKey("player"));
}

TEST_F(Services, SettingsTravelAsWhatDiffersFromTheDefaults) {
  SettingData data;
  EXPECT_EQ(data.encode(), "{}");
  data.showPlayerNum = 20;
  data.hideWing = true;
  data.musicVolume = 3;
  // The volume differs too but isn't encoded, while equal() does count it: it returns the number
  // of differing fields, here 3.
  EXPECT_EQ(data.encode(), R"({"7":true,"8":20})");
  EXPECT_EQ(data.equal({}), 3);
  SettingData other;
  other.decode(R"({"7":true,"8":1000,"9":"yes","99":1})");
  // 1000 is out of range and comes out as 60. The text "yes" doesn't switch hideTrack on, and the
  // unknown key "99" is passed over.
  EXPECT_EQ(other.showPlayerNum, 60);
  EXPECT_TRUE(other.hideWing);
  EXPECT_FALSE(other.hideTrack);
  other.decode("no JSON");
  // Text that can't be read puts the defaults back. Had the values above been kept, hideWing would
  // agree and the count would be 2.
  EXPECT_EQ(other.equal(data), 3);
}
