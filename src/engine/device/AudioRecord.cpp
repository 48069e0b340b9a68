#include "engine/device/AudioRecord.h"

#include "engine/audio/AudioEngine.h"
#include "engine/core/App.h"
#include "engine/core/Log.h"
#include "engine/core/MainQueue.h"
#include "engine/files/EngineUtil.h"

namespace pv {

AudioRecord& AudioRecord::getInstance() { return engineState<AudioRecord>(); }

AudioRecord::AudioRecord() {
  Phases::add(Phases::Purge, [this](double) {
    recorded_ = nullptr;
    played_ = nullptr;
    recording_.clear();
  });
}

void AudioRecord::startRecord(const std::string& file) {
  Log::journal("sdk", "record");
  recording_ = file;
}

void AudioRecord::stopRecord() {
  if (recording_.empty()) return;
  MainQueue::later([this, file = std::exchange(recording_, {})] {
    Recorded result = result_.value_or(Recorded{true, EngineUtil::read("sdk/voice.txt")});
    if (result.recOK && !EngineUtil::copy("sdk/voice.ogg", file))
      result = {false, "the recording can't be written"};
    if (const auto handler = recorded_) handler(result);
  });
}

void AudioRecord::startPlay(const std::string& file) {
  stopPlay();
  playing_ = AudioEngine::play({.file = file});
  const auto answer = [this](const Played& result) {
    if (const auto handler = played_) handler(result);
  };
  if (playing_ > 0)
    AudioEngine::setFinishCallback(playing_, [answer] { answer({true, ""}); });
  else
    MainQueue::later([answer] { answer({false, "error"}); });
}

void AudioRecord::stopPlay() { AudioEngine::stop(playing_); }

double AudioRecord::length(const std::string& file) { return AudioEngine::length(file); }

}  // namespace pv
