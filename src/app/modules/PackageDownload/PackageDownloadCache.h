// How the download of a further package stands.
#pragma once

#include <cstdint>

class PackageDownloadCache {
 public:
  enum State { Idle, Started, Comparing, Downloading };

  std::int64_t getTotalRes() const { return total_; }
  void setTotalRes(std::int64_t bytes) { total_ = bytes; }
  std::int64_t getCurrentRes() const { return current_; }
  void setCurrentRes(std::int64_t bytes) { current_ = bytes; }
  State getDownloadState() const { return state_; }
  void setDownloadState(State state) { state_ = state; }
  /// The last package whose reward the player has got; 0: none.
  int getRewardID() const { return reward_; }
  void setRewardID(int id) { reward_ = id; }
  bool isDownloadByPlayer() const { return byPlayer_; }
  void setDownloadByPlayer(bool on) { byPlayer_ = on; }

 private:
  std::int64_t total_ = 0, current_ = 0;
  State state_ = Idle;
  int reward_ = 0;
  bool byPlayer_ = false;
};

namespace Cache {
PackageDownloadCache& packageDownloadCache();
}
