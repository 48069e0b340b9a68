/*
 * Reports battery, id and tilt and opens web pages. Values set in answers() take precedence over
 * the real battery and browser, while the id comes from the key-value store and is generated only
 * if that has none.
 */
#include "engine/device/Device.h"

#include <SDL_misc.h>
#include <SDL_power.h>

#include <algorithm>
#include <random>

#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "engine/files/KeyValueStore.h"
#include "engine/scene/Keyboard.h"

namespace pv::Device {

Answers& answers() { return engineState<Answers>(); }

int battery() {
  if (const auto percent = answers().battery) return std::clamp(*percent, 0, 100);
  int percent = -1;
  SDL_GetPowerInfo(nullptr, &percent);
  return percent < 0 ? 100 : percent;
}

std::string id() {
  std::string id = KeyValueStore::getText("deviceId", "");
  if (!id.empty()) return id;
  std::random_device chance;
  for (int i = 0; i < 32; ++i) id += "0123456789abcdef"[chance() % 16];
  KeyValueStore::setText("deviceId", id);
  // Written at once, since an id lost before it is stored would be replaced by a different one at
  // the next start.
  KeyValueStore::flush();
  return id;
}

Tilt tilt() {
  const auto axis = [](Key less, Key more) {
    // Opposite keys held together cancel out to 0.
    return static_cast<double>(Keyboard::isDown(more)) - static_cast<double>(Keyboard::isDown(less));
  };
  return {axis(Key::Left, Key::Right), axis(Key::Down, Key::Up), -1};
}

bool canOpenAddress(const std::string& url, bool httpsOnly) {
  const bool plain = url.starts_with("http://");
  // Refuses spaces and control characters. As unsigned char, bytes from 128 up pass; as negative
  // values they would fail the comparison.
  const bool clean = std::all_of(url.begin(), url.end(), [](unsigned char c) { return c > ' ' && c != 127; });
  return clean && (url.starts_with("https://") || (plain && !httpsOnly));
}

bool openAddress(const std::string& url, bool httpsOnly) {
  if (!canOpenAddress(url, httpsOnly)) {
    Log::line("not opened: no web address, or not a safe one");
    return false;
  }
  // The query stays out of the journal; without a question mark the whole URL is logged.
  Log::journal("browser", url.substr(0, url.find('?')));
  if (!answers().browser) return SDL_OpenURL(url.c_str()) == 0;
  answers().browser(url);
  return true;
}

}  // namespace pv::Device
