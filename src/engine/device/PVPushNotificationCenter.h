// Scheduled local notifications.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace pv {

class PVPushNotificationCenter {
 public:
  struct Notice {
    std::int64_t time = 0;  // seconds since 1970
    std::string text;
    bool operator==(const Notice&) const = default;
  };

  static PVPushNotificationCenter& getInstance();

  /// Call with `false` after a login to drop the previous player's notifications, and with `true` after a
  /// logout to keep them.
  void excuteNotificationHandle(bool loggedOut);
  /// Schedules one notification for the next local `pushTime` ("9:59:00") on one of the weekdays `week`
  /// ("1,3,5", 1 is Sunday; empty: any). Throws `Error` for an invalid time.
  void addLocalNotificationAtNextTime(const std::string& pushTime, const std::string& text,
                                      const std::string& week);
  /// Sets the callback that displays notifications. Without one they are only logged.
  void registerNotificationHandle(std::function<void(const std::string& text)> handler) {
    show_ = std::move(handler);
  }

  /// The pending notifications, earliest first.
  const std::vector<Notice>& notices() const { return notices_; }

 private:
  friend class Runtime;
  PVPushNotificationCenter();
  void showDue();

  std::vector<Notice> notices_;
  std::function<void(const std::string&)> show_;
};

}  // namespace pv

using pv::PVPushNotificationCenter;
