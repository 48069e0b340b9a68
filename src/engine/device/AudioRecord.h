// Recording and playback of voice messages.
#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/audio/Microphone.h"

namespace pv {

/// Records and plays voice files. Nothing turns speech into text, so a recording has no transcript. Without a
/// microphone or a window, each recording yields a sample greeting and its transcript instead.
class AudioRecord {
 public:
  struct Recorded {
    bool recOK = false;
    std::string reason;  // the transcript, or the reason for the failure
  };
  struct Played {
    bool playOK = false;
    std::string reason;  // "error" for a file that can't be played
  };

  static AudioRecord& getInstance();
  /// Both callbacks run in a later frame: after each stopped recording, and after each file that played to
  /// its end or can't be played.
  void registerRecordHandler(std::function<void(const Recorded&)> handler) { recorded_ = std::move(handler); }
  void registerPlayHandler(std::function<void(const Played&)> handler) { played_ = std::move(handler); }

  /// Records into a file in the writable folder.
  void startRecord(const std::string& file);
  /// Does nothing unless recording.
  void stopRecord();
  /// Stops any current playback first.
  void startPlay(const std::string& file);
  void stopPlay();
  /// Seconds; 0 for anything but a voice file.
  static double length(const std::string& file);

  /// For tests: sets the result of the following recordings.
  void setResult(Recorded result) { result_ = std::move(result); }

 private:
  friend class Runtime;
  AudioRecord();

  std::function<void(const Recorded&)> recorded_;
  std::function<void(const Played&)> played_;
  std::optional<Recorded> result_;
  std::string recording_;
  std::optional<Microphone> microphone_;
  int playing_ = 0;
};

}  // namespace pv
