#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

/// Remembers, for the role and across restarts, in which of today's time windows an activity has alerted the
/// player, so that it does so once in each.
class ActivityAlertRecord {
 public:
  /// Seconds since midnight, both included.
  struct Window {
    int start = 0, end = 0;
  };

  /// `targetId` is a row of the daily targets, which has the windows. `suffix` ends the storage key.
  ActivityAlertRecord(int targetId, const std::string& suffix);

  /// The window that the server's clock is in.
  std::optional<Window> getCurActivityTime() const;
  bool isTodayAlert();
  /// Whether the current window has had its alert. Also true outside all windows, where there is nothing to
  /// alert of.
  bool hasAlertThisTime();
  void setAlertThisTime();

 private:
  struct Value {
    std::vector<std::int64_t> time;  // the starts of the windows
    std::int64_t todayTime = 0;      // when it was stored, by the device's clock
  };
  /// Reads the stored value at the first call.
  Value& getValue();

  int targetId_;
  std::string key_;
  std::optional<Value> value_;
};
