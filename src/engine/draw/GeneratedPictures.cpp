/*
 * Keeps pictures painted by code in two tables of the module's state, and looks a path up among
 * the exact entries before it asks the providers.
 */
#include "engine/draw/GeneratedPictures.h"

#include <map>

#include "engine/core/Runtime.h"

namespace pv::GeneratedPictures {
namespace {

struct State {
  std::map<std::string, Work> pictures;
  std::map<std::string, Provider> providers;
};

}  // namespace

void add(const std::string& path, Work work) { moduleState<State>().pictures[path] = std::move(work); }

void provide(const std::string& prefix, Provider provider) {
  moduleState<State>().providers[prefix] = std::move(provider);
}

std::optional<Work> find(const std::string& path) {
  const State& state = moduleState<State>();
  if (const auto found = state.pictures.find(path); found != state.pictures.end()) return found->second;
  // With overlapping prefixes the shorter is asked first, "a/" before "a/b/"; a provider that
  // answers nothing passes the path on.
  for (const auto& [prefix, provider] : state.providers) {
    if (!path.starts_with(prefix)) continue;
    if (auto work = provider(path)) return work;
  }
  return {};
}

}  // namespace pv::GeneratedPictures
