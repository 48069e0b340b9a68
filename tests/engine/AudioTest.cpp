/*
 * Plays sounds through the audio engine while a headless app moves time on, and checks lengths,
 * positions and reports of an end. Sounds and tracks use the same call and the same kind of id,
 * but starting a track ends the one before. Preloading gives its answer through a callback, which
 * can come later than the call.
 */
#include <gtest/gtest.h>

#include "Headless.h"
#include "engine/audio/AudioEngine.h"
#include "engine/files/EngineUtil.h"

using namespace pv;

TEST(Audio, ASoundTakesItsTimeAndEndsOnce) {
  Headless app;
  int ends = 0;
  const int id = AudioEngine::play({.file = "Sound/upgrade.ogg"});
  ASSERT_GT(id, 0);
  EXPECT_NEAR(AudioEngine::duration(id), 2.6, 0.01);
  AudioEngine::setFinishCallback(id, [&] {
    ++ends;
    // Stopping a sound from its own callback has to be harmless and must not report the end a
    // second time.
    AudioEngine::stop(id);
  });
  // Of the 2.6 seconds 2 are played here. The 5 in the pause don't count, and 0.55 more make 2.55,
  // just before the end.
  app.run(2);
  AudioEngine::pause(id);
  app.run(5);
  EXPECT_EQ(ends, 0);
  AudioEngine::resume(id);
  app.run(0.55);
  EXPECT_TRUE(AudioEngine::isPlaying(id));
  app.run(3);
  EXPECT_EQ(ends, 1);
  EXPECT_FALSE(AudioEngine::isPlaying(id));

  // A stopped one and a loop never report an end.
  const int stopped = AudioEngine::play({.file = "Sound/button.ogg"});
  const int loop = AudioEngine::play({.file = "Sound/button.ogg", .loop = true});
  for (const int other : {stopped, loop}) AudioEngine::setFinishCallback(other, [&] { ++ends; });
  AudioEngine::stop(stopped);
  app.run(3);
  EXPECT_EQ(ends, 1);
  EXPECT_TRUE(AudioEngine::isPlaying(loop));
  EXPECT_EQ(app.journal().front(), (Log::Entry{"sound", "Sound/upgrade.ogg"}));
}

TEST(Audio, OneTrackThatCanBeWoundOn) {
  Headless app;
  const int lake = AudioEngine::play({.file = "Sound/lake.ogg", .loop = true, .track = true});
  // It starts 1 second before the end, so of the 3 seconds that follow 2 fall into the next round.
  AudioEngine::setCurrentTime(lake, AudioEngine::duration(lake) - 1);
  app.run(3);
  EXPECT_NEAR(AudioEngine::currentTime(lake), 2, 0.05);
  const int fight = AudioEngine::play({.file = "Sound/fight.ogg", .loop = true, .track = true});
  EXPECT_FALSE(AudioEngine::isPlaying(lake));
  // A time past the end is cut to the length.
  AudioEngine::setCurrentTime(fight, 1000);
  EXPECT_EQ(AudioEngine::currentTime(fight), AudioEngine::duration(fight));
  AudioEngine::stopAll();
  // Once everything is stopped the id stands for nothing, and its length is 0.
  EXPECT_EQ(AudioEngine::duration(fight), 0);
}

TEST(Audio, WhatCantBePlayedHasNoId) {
  Headless app;
  // The file has the right first letters, so looking at those alone would not turn it away.
  EngineUtil::write("broken.ogg", "OggS but nothing after it");
  const std::string broken = EngineUtil::writablePath("broken.ogg");
  for (const bool track : {false, true}) {
    EXPECT_EQ(AudioEngine::play({.file = broken, .track = track}), AudioEngine::INVALID_AUDIO_ID);
    EXPECT_EQ(AudioEngine::play({.file = "Sound/none.ogg", .track = track}), AudioEngine::INVALID_AUDIO_ID);
  }
  std::vector<bool> loaded;
  for (const std::string& file : {broken, std::string("Sound/none.ogg"), std::string("Sound/open.ogg")}) {
    AudioEngine::preload({.file = file}, [&](bool good) { loaded.push_back(good); });
    // Right after the call there may be no answer yet, or a failure, but not a success, since
    // loading takes until the app has settled.
    EXPECT_TRUE(loaded.empty() || loaded.back() == false);
    app.settle();
  }
  EXPECT_EQ(loaded, (std::vector{false, false, true}));

  // Nothing is playing yet, so two sounds fill the limit and the third is refused.
  AudioEngine::setMaxInstances(2);
  EXPECT_GT(AudioEngine::play({.file = "Sound/open.ogg"}), 0);
  EXPECT_GT(AudioEngine::play({.file = "Sound/open.ogg"}), 0);
  EXPECT_EQ(AudioEngine::play({.file = "Sound/open.ogg"}), AudioEngine::INVALID_AUDIO_ID);
}
