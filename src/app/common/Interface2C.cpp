/*
 * Receives uncaught errors and passes them to the log, the back end and an optional display.
 * `init` creates the state and installs `G_TRACKBACK`, which does the rest. The log skips
 * immediate repeats, reports are further limited by time, and the display gets every error.
 */
#include "app/common/Interface2C.h"

#include "app/common/HttpUtil.h"
#include "app/globalvar/Settings.h"
#include "engine/core/App.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"

namespace Interface2C {
namespace {

struct State {
  std::int64_t lastReport = pv::Clock::now();
  std::string lastMessage;
  std::function<void(const std::string&)> show;
};

constexpr const char* BREAK = "<br>";

std::string withoutBreaks(std::string text) {
  // `at` stays put after an erase, so adjacent breaks go too: "a<br><br>b" becomes "ab". The 4 is
  // the length of `BREAK`.
  for (std::size_t at = 0; (at = text.find(BREAK, at)) != text.npos;) text.erase(at, 4);
  return text;
}

void G_TRACKBACK(const std::string& msg, const pv::Traceback& traceback) {
  std::string stack;
  for (const auto& frame : traceback.frames()) stack += (stack.empty() ? "" : "\r\n<br>") + frame;
  const std::string title = std::string(17, '-') + "PIM ERROR" + std::string(37, '-') + "\n";
  const std::string calls = BREAK + std::string(8, '>') + " stack " + std::string(9, '>') +
                            std::string(39, '-') + "\n<br>" + stack + "\n<br>" + std::string(66, '-') + "\n";
  State& state = pv::moduleState<State>();
  // An error in every frame would bury all others.
  if (msg != state.lastMessage) {
    // Only the latest message is remembered, so two errors that alternate are logged each time.
    state.lastMessage = msg;
    const std::string text = title + BREAK + msg + "\n" + calls;
    pv::Log::line(withoutBreaks(text));
    // With the last report at 100, an error at 103 is only logged and one at 104 is sent. As
    // `lastReport` starts at `init`, errors right after the start are only logged.
    if (const auto now = pv::Clock::now(); now > state.lastReport + 3) {
      // Set before sending, so that an error raised by the report itself does not set off another
      // at once.
      state.lastReport = now;
      HttpUtil::reportBug(BugInfoType::PIM_ERROR, text);
    }
  }
  // Outside the check for repeats, so the display also gets an error that recurs.
  if (settings().KVT_DEBUG && state.show)
    state.show(std::string(17, '-') + " PIM ERROR " + std::string(37, '-') + "\n\n" + msg + "\n" + calls);
}

}  // namespace

void init() {
  pv::moduleState<State>();  // its clock starts now
  pv::App::current().setErrorHandler(G_TRACKBACK);
}

void setShow(std::function<void(const std::string& text)> show) {
  pv::moduleState<State>().show = std::move(show);
}

}  // namespace Interface2C
