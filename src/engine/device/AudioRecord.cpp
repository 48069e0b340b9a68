/*
 * Records one voice message at a time into a file and plays such files, reporting outcomes through
 * the registered handlers. A non-empty recording_ marks a recording in progress, with or without a
 * microphone. stopRecord takes the sound from the microphone or else from the sample, writes it
 * and queues the result.
 */
#include "engine/device/AudioRecord.h"

#include "engine/audio/AudioEngine.h"
#include "engine/core/App.h"
#include "engine/core/Log.h"
#include "engine/core/MainQueue.h"
#include "engine/files/EngineUtil.h"

namespace pv {

AudioRecord& AudioRecord::getInstance() { return engineState<AudioRecord>(); }

AudioRecord::AudioRecord() {
  // This object lives as long as the App, so handlers and an unfinished recording have to be
  // dropped here. A result from setResult stays.
  Phases::add(Phases::Purge, [this](double) {
    recorded_ = nullptr;
    played_ = nullptr;
    recording_.clear();
    microphone_.reset();
  });
}

void AudioRecord::startRecord(const std::string& file) {
  Log::journal("sdk", "record");
  recording_ = file;
  if (App::current().isWatched() && Microphone::isPresent()) microphone_.emplace();
}

void AudioRecord::stopRecord() {
  if (recording_.empty()) return;
  const std::string file = std::exchange(recording_, {});
  const std::string bytes = microphone_ ? microphone_->finish() : EngineUtil::read("sdk/voice.wav");
  Recorded result = result_.value_or(Recorded{true, microphone_ ? "" : EngineUtil::read("sdk/voice.txt")});
  microphone_.reset();
  if (result.recOK && bytes.empty()) result = {false, "the microphone gave no sound"};
  if (result.recOK && !EngineUtil::write(file, bytes)) result = {false, "the recording can't be written"};
  MainQueue::later([this, result] {
    // The handler is looked up on delivery, so a purge in between silences it. The copy keeps it
    // alive if it registers another one during the call.
    if (const auto handler = recorded_) handler(result);
  });
}

void AudioRecord::startPlay(const std::string& file) {
  stopPlay();
  playing_ = length(file) > 0 ? AudioEngine::play({.file = file}) : AudioEngine::INVALID_AUDIO_ID;
  AudioEngine::uncache(file);
  const auto answer = [this](const Played& result) {
    if (const auto handler = played_) handler(result);
  };
  // The failure is queued too, so the handler never runs inside startPlay.
  if (playing_ > 0)
    AudioEngine::setFinishCallback(playing_, [answer] { answer({true, ""}); });
  else
    MainQueue::later([answer] { answer({false, "error"}); });
}

void AudioRecord::stopPlay() { AudioEngine::stop(playing_); }

double AudioRecord::length(const std::string& file) { return VoiceFile::seconds(EngineUtil::read(file)); }

}  // namespace pv
