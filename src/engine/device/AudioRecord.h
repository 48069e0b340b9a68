// The player's voice: recorded into files, and played from them.
#pragma once

#include <functional>
#include <optional>
#include <string>

namespace pv {

/// A desktop takes no voices: a spoken greeting stands in for each recording, with the words that were
/// understood.
class AudioRecord {
 public:
  struct Recorded {
    bool recOK = false;
    std::string reason;  // the recording as text, or why there is none
  };
  struct Played {
    bool playOK = false;
    std::string reason;  // "error" for a file that can't be played
  };

  static AudioRecord& getInstance();
  /// Both answer with a later frame: for each recording that is stopped, and for each file that was played to
  /// its end or can't be played.
  void registerRecordHandler(std::function<void(const Recorded&)> handler) { recorded_ = std::move(handler); }
  void registerPlayHandler(std::function<void(const Played&)> handler) { played_ = std::move(handler); }

  /// Into a file of the writable folder.
  void startRecord(const std::string& file);
  /// Does nothing while nothing is recorded.
  void stopRecord();
  /// Ends what is played already.
  void startPlay(const std::string& file);
  void stopPlay();
  /// Seconds; 0 for a file that can't be played.
  static double length(const std::string& file);

  /// What the next recordings end with.
  void setResult(Recorded result) { result_ = std::move(result); }

 private:
  friend class Runtime;
  AudioRecord();

  std::function<void(const Recorded&)> recorded_;
  std::function<void(const Played&)> played_;
  std::optional<Recorded> result_;
  std::string recording_;
  int playing_ = 0;
};

}  // namespace pv
