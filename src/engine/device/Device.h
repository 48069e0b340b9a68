// What the game may ask of the device that it runs on.
#pragma once

#include <functional>
#include <optional>
#include <string>

namespace pv::Device {

enum class Platform { Desktop, Android, IOS };
/// As numbers they are what the game compares: 1 is Wi-Fi, anything else costs money.
enum class Network { None = 0, WiFi = 1, Mobile = 2 };

/// Settings and tests change them, for instance to play the phone's ways on a desktop.
struct Answers {
  Platform platform = Platform::Desktop;
  Network network = Network::WiFi;
  std::string model = "win32";
#ifdef __aarch64__
  bool isArm64 = true;
#else
  bool isArm64 = false;
#endif
  std::optional<int> battery = {};  // percent; none: what the machine says
  /// Takes an address that has passed the checks of `openAddress`; none: the user's browser.
  std::function<void(const std::string& url)> browser = {};
};
Answers& answers();

/// 0 to 100; 100 for a machine without one.
int battery();

/// Made by chance at the first start, and kept.
std::string id();

/// How the device is held: 1 for the full weight along an axis. On a desktop the arrow keys tilt it.
struct Tilt {
  double x = 0, y = 0, z = -1;
};
Tilt tilt();

/// The only way out of the game: shows a web page. False for what is no http or https address, or no https
/// one where only that will do.
bool openAddress(const std::string& url, bool httpsOnly = false);
/// Whether `openAddress` would accept it.
bool canOpenAddress(const std::string& url, bool httpsOnly);

}  // namespace pv::Device
