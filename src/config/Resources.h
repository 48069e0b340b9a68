// The names of all pictures, fonts and animations, from the files of `tables/resources/`.
//
// A group is a list of lines, or a record of subgroups: {"login": ["logo 400x160"], "ui": {"button":
// ["btn_blue"]}}; the subgroup "" holds the group's own lines. A line is a name and an optional description
// for the painter. The name stands for "UI/<group>/[<subgroup>/]<name>.png", without ".png" if it has an
// extension; the group "files" lists whole paths. "icon_{1..5}" are five names. See docs/content.md.
#pragma once

#include <functional>
#include <map>
#include <set>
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
  std::set<std::string> paths;  // of all groups

  void each(const std::function<void(const Entry&)>& call) const;
};

void readValue(const Value& file, Resources& resources);

}  // namespace config
