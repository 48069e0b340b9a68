// Titles that a player can own, activate and display.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "config/Attrs.h"
#include "config/Table.h"

struct Title {
  static constexpr const char* FILE = "tables/titles.json";

  int id = 0;
  std::string name;
  std::string icon;  // in Icon/Title
  int kind = 0;      // 0: shown as text, else as its icon
  int group = 0;     // the grade that colours its name, 0 to 6
  int showArea = 0;
  int days = 0;                   // until it expires; 0: never
  std::vector<AttrValue> active;  // apply while it is the active title
  std::vector<AttrValue> obtain;  // apply while it is owned
};

namespace titleReader {

/// Null for unknown ids.
const Title* find(std::int64_t id);
const config::Table<Title>& all();

}  // namespace titleReader
