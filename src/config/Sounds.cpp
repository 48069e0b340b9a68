/*
 * Looks up a sound's file by key in a map that is filled from the table when State is built.
 */
#include "config/Sounds.h"

#include "config/Table.h"

namespace Sounds {
namespace {

struct Sound {
  std::string src;
};

void readFields(config::Fields& field, Sound& sound) { field("src", sound.src); }

struct State {
  State() { config::readFile("tables/sounds.json", sounds); }
  std::map<std::string, Sound> sounds;
};

}  // namespace

std::string get(std::string_view key) {
  const auto& sounds = config::cached<State>().sounds;
  // The map compares std::string keys only, so the view is copied into one.
  const auto found = sounds.find(std::string(key));
  return found == sounds.end() ? "" : found->second.src;
}

}  // namespace Sounds
