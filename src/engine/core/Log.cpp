#include "engine/core/Log.h"

#include <cstdio>
#include <mutex>

#include "engine/core/App.h"

namespace pv::Log {
namespace {

// Workers write lines too, also while no app runs.
std::mutex mutex;
std::FILE* file = nullptr;

struct State {
  bool on = false;
  std::vector<Entry> entries;
};

}  // namespace

void line(const std::string& text) {
  const std::lock_guard lock(mutex);
  std::fprintf(stderr, "%s\n", text.c_str());
  if (file) {
    std::fprintf(file, "%s\n", text.c_str());
    std::fflush(file);
  }
}

void toFile(const std::string& path) {
  const std::lock_guard lock(mutex);
  if (file) std::fclose(file);
  file = path.empty() ? nullptr : std::fopen(path.c_str(), "a");
}

void error(const std::string& text) {
  line(text);
  journal("error", text);
}

void journal(const std::string& kind, const std::string& text) {
  if (!App::exists()) return;
  auto& state = engineState<State>();
  if (state.on) state.entries.push_back({kind, text});
}

void keepJournal(bool on) { engineState<State>().on = on; }
std::vector<Entry>& entries() { return engineState<State>().entries; }

}  // namespace pv::Log
