/*
 * Writes log lines to standard error and, while the journal is on, collects entries in the engine
 * state.
 */
#include "engine/core/Log.h"

#include <cstdio>

#include "engine/core/App.h"

namespace pv::Log {
namespace {

struct State {
  bool on = false;
  std::vector<Entry> entries;
};

}  // namespace

// In one call, since workers write lines too.
void line(const std::string& text) { std::fprintf(stderr, "%s\n", text.c_str()); }

void error(const std::string& text) {
  line(text);
  journal("error", text);
}

void journal(const std::string& kind, const std::string& text) {
  // Without an app there is no journal to fill, so an error then leaves only its line.
  if (!App::exists()) return;
  auto& state = engineState<State>();
  if (state.on) state.entries.push_back({kind, text});
}

// Switching off keeps the entries recorded so far.
void keepJournal(bool on) { engineState<State>().on = on; }
std::vector<Entry>& entries() { return engineState<State>().entries; }

}  // namespace pv::Log
