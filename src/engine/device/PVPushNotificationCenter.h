// Notices that the device shows at their time, whatever the player is doing then.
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

  /// `false` after a login: the notices of whoever played before are dropped. `true` after a logout: they
  /// stay, to call the player back.
  void excuteNotificationHandle(bool loggedOut);
  /// Once, when the local time is `pushTime` ("9:59:00") next, on one of the weekdays `week` ("1,3,5", 1 is
  /// Sunday; empty: any). Throws `Error` for what is no time.
  void addLocalNotificationAtNextTime(const std::string& pushTime, const std::string& text,
                                      const std::string& week);
  /// Shows a notice. Until one is set they go to the log.
  void registerNotificationHandle(std::function<void(const std::string& text)> handler) {
    show_ = std::move(handler);
  }

  /// Those to come, the next one first.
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
