// Resource packages that come while one plays: what is asked and told.
#pragma once

#include <cstdint>

#include "app/gamedefine/client/EventType.h"

/// A download has ended, or the player has stopped it: then no package is named.
struct EventType::ResDownloadEnd {
  bool success = false;
  int packageId = 0;
};
/// The player has got the reward for a package.
struct EventType::ResDownloadRewardSuccess {
  int rewardId = 0;
};
struct EventType::ResDownloadSendLog {
  int packageId = 0;
  bool isFinish = false;
  std::int64_t downloadTime = 0;  // seconds
};
/// The icon on the main screen.
struct EventType::ResDownloadMainuiTips {
  bool isShow = false, showRedDot = false, showCircle = false;
};
/// Several requests in a row were slow.
struct EventType::InterfaceCallbackTimeout {
  int series = 0;
};
