// The named pictures, fonts and animations: `tables/resources.json`.
//
// A group holds names, or kinds of names: {"login": ["logo 400x160"], "ui": {"button": ["btn_blue 160x60"]}}.
// A name may be followed by the picture's size, 64 × 64 otherwise, and by how it is painted while it has no
// file. It stands for "UI/<group>/[<kind>/]<name>.png" unless it brings an ending of its own. "files" lists
// paths as they are.
#pragma once

#include <functional>
#include <map>
#include <string>

#include "config/Table.h"

namespace config {

struct Resources {
  static constexpr const char* FILE = "tables/resources.json";

  struct Entry {
    std::string path;
    double width = 64, height = 64;
    std::string kind = {};
  };
  using Names = std::map<std::string, Entry>;
  struct Group {
    Names names;
    std::map<std::string, Names> subs;
  };
  std::map<std::string, Group> groups;

  void each(const std::function<void(const Entry&)>& call) const;
};

void readValue(const Value& file, Resources& resources);

}  // namespace config
