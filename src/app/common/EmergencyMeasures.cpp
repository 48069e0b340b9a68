/*
 * Asks the server for switches at startup and goes on after a limited wait. `run` starts a timer
 * and a request; the reply sets switches through `apply` and then only marks the wait as over, and
 * the next `tick` calls back. So the callback always comes from the timer. A timer id other than 0
 * in the shared state means that a check is under way.
 */
#include "app/common/EmergencyMeasures.h"

#include <map>

#include "app/common/Debug.h"
#include "app/common/HttpUtil.h"
#include "app/common/Scheduler.h"
#include "app/globalvar/Settings.h"
#include "engine/core/Clock.h"
#include "engine/core/Runtime.h"
#include "engine/net/Http.h"

namespace EmergencyMeasures {
namespace {

// Ticks of 0.1 s, which makes 0.9 s.
constexpr int MAX_WAIT_COUNT = 9;

struct State {
  int waitCount = 0;
  Scheduler::Id timer = 0;
  std::function<void()> callback;
};

State& state() { return pv::moduleState<State>(); }

void tick() {
  if (++state().waitCount < MAX_WAIT_COUNT) return;
  // Timer and callback are taken out of the state before the call, so the callback runs once and
  // may itself start a new check.
  Scheduler::unschedule(std::exchange(state().timer, 0));
  if (const auto callback = std::exchange(state().callback, nullptr)) callback();
}

/// Sets the switches that a signed answer names, and returns how many it has set.
int apply(const std::string& answer, const std::string& timeAsked) {
  static const std::map<std::string, bool Settings::*, std::less<>> SWITCHES = {
      {"IGNORE_UPDATE", &Settings::IGNORE_UPDATE}, {"REMAP_RES", &Settings::REMAP_RES},
      {"SDK_LOGIN", &Settings::SDK_LOGIN},         {"IN_AUDITING", &Settings::IN_AUDITING},
      {"CLOSE_TRADE", &Settings::CLOSE_TRADE},
  };
  // The last "&sign=" counts: all text before it is signed, and the signature starts 6 characters
  // further on.
  const std::size_t signature = answer.rfind("&sign=");
  // Without a key nothing can be verified, so no switch is set.
  if (agentConfig().logkey.empty() || signature == answer.npos ||
      answer.substr(signature + 6) != HttpUtil::sign(answer.substr(0, signature)))
    return 0;
  const auto parts = StringUtil::split(answer.substr(0, signature), "&");
  // A recorded answer would have a valid signature too, but not the time of this request.
  if (std::find(parts.begin(), parts.end(), timeAsked) == parts.end()) return 0;
  restoreSwitches();  // those that the answer leaves alone stay as they were
  int count = 0;
  for (const std::string& part : parts) {
    // "REMAP_RES=1" splits into the name and "=1", equals sign included. A part without the sign
    // leaves an empty value and is skipped, as is the time, which is no known switch.
    const std::size_t equals = std::min(part.find('='), part.size());
    const auto known = SWITCHES.find(part.substr(0, equals));
    const std::string value = part.substr(equals);
    if (known == SWITCHES.end() || (value != "=0" && value != "=1")) continue;
    settings().*known->second = value == "=1";
    ++count;
  }
  // Stored so that a later `restoreSwitches`, as at the end of the update, brings back these
  // values.
  storeSwitches();
  return count;
}

}  // namespace

void run(std::function<void()> callback) {
  if (state().timer) return;
  state().waitCount = 0;
  state().callback = std::move(callback);
  state().timer = Scheduler::schedule(tick, 0.1);

  // Kept as a whole "time=…" part, since `apply` looks for exactly this text among the parts of
  // the reply.
  const std::string time = "time=" + std::to_string(pv::Clock::now());
  const std::string query = "appVer=" + pv::Http::urlEncode(settings().APP_VERSION) + "&" + time;
  const std::string address =
      agentConfig().centerURL + "?action=start_check&" + query + "&sign=" + HttpUtil::sign(query);
  pv::Http::request("GET", address, "",
                    [time](const std::string& status, const std::optional<std::string>& text) {
                      // Ends the wait whatever the status; the next tick then calls back.
                      state().waitCount = MAX_WAIT_COUNT;
                      const int count = status == "200" && text ? apply(*text, time) : 0;
                      print("start check: status", status, "switches", count);
                    });
}

}  // namespace EmergencyMeasures
