// The named pictures, fonts and animations: `tables/resources.json`.
//
// A group holds names, or kinds of names: {"login": ["logo 400x160"], "ui": {"button": ["btn_blue"]}}; names
// of its own stand then under "". A name may be followed by the picture's size, by how it is painted while it
// has no file, and by what is written on it: "start 260x80 button:orange 开始". What is left out follows from
// the name. "icon_{1..5}" are five names. A name stands for "UI/<group>/[<kind>/]<name>.png" unless it brings
// an ending of its own. "files" lists paths as they are.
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
    std::string description;  // what follows the name, for `Painter::describe`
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
