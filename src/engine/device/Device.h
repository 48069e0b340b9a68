// Information about the device: platform, network, battery, id and tilt.
#pragma once

#include <functional>
#include <optional>
#include <string>

namespace pv::Device {

enum class Platform { Desktop, Android, IOS };
/// The game compares the numeric values: 1 is Wi-Fi, anything else counts as metered.
enum class Network { None = 0, WiFi = 1, Mobile = 2 };

/// What the device reports. Settings and tests override it, for instance to simulate a phone on a desktop.
struct Answers {
  Platform platform = Platform::Desktop;
  Network network = Network::WiFi;
  std::string model = "win32";
#ifdef __aarch64__
  bool isArm64 = true;
#else
  bool isArm64 = false;
#endif
  std::optional<int> battery = {};  // percent; default: the real value
  /// Opens a URL that `openAddress` has accepted. The default is the user's browser.
  std::function<void(const std::string& url)> browser = {};
};
Answers& answers();

/// 0 to 100; 100 for a machine without one.
int battery();

/// A random id, generated at the first start and stored.
std::string id();

/// Accelerometer values, where 1 is gravity along an axis. On a desktop the arrow keys simulate it.
struct Tilt {
  double x = 0, y = 0, z = -1;
};
Tilt tilt();

/// Opens a web page; the game launches nothing else. False without a browser, and unless the URL is https, or
/// http without `httpsOnly`.
bool openAddress(const std::string& url, bool httpsOnly = false);
/// Whether `openAddress` would accept it.
bool canOpenAddress(const std::string& url, bool httpsOnly);

}  // namespace pv::Device
