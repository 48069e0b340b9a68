// The formations (battle arrays): their positions, what those grant, and what learning and upgrading cost.
#pragma once

#include <algorithm>
#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "config/Table.h"

/// A role has a line-up for each. This is `battleArrayType` of the messages.
enum class LineUpType : std::uint8_t { attack = 1, defence };

struct Formation {
  static constexpr const char* FILE = "tables/formations.json";
  /// The row for fighting without a formation, and how many may fight then, the player included.
  static constexpr int NONE = 1, MOST_UNITS_OF_NONE = 5;
  /// The positions of a formation are numbered from 1, row by row, the front row first.
  static constexpr int POSITIONS = 9;

  enum class Type { none = 0, attack = 2, defence = 3 };
  struct Bonus {
    int type = 0;            // the `id` of an `Attr`
    std::vector<int> value;  // by level, from 1

    /// 0 for a level outside the list.
    int at(int level) const;
  };
  struct Material {
    int id = 0;
    int addExp = 0;
  };

  int id = 0;
  std::string name;
  Type type = Type::none;
  std::vector<int> posList;  // the player's default position first
  int learnMaterial = 0;     // the item that teaches it
  std::vector<int> exps;     // the total experience that each level needs, from level 1
  std::vector<Material> upItems;
  std::map<int, std::vector<Bonus>> attrs;  // by position

  bool hasPosition(int position) const;
  int maxLevel() const { return static_cast<int>(exps.size()); }
  /// 0 for a level outside the list.
  int expAt(int level) const;
  /// The total experience that the next level needs; at the highest level, what that one took.
  int goalAfter(int level) const { return expAt(std::min(level + 1, maxLevel())); }
  /// What a position adds to the attribute with that id.
  int bonusAt(int position, int attribute, int level) const;
  /// The bonus that screens show for a position; null if it grants nothing.
  const Bonus* firstBonus(int position) const;
};

namespace battlearrayconfig {
const config::Table<Formation>& battleArrayInfo();
}

namespace battlearrayReader {
/// An unknown id gives a row with id 0, no name and empty lists.
const Formation& get(std::int64_t id);

inline const std::string& getNameById(int id) { return get(id).name; }
inline const std::vector<int>& getPosListById(int id) { return get(id).posList; }
inline int getLearnMaterialById(int id) { return get(id).learnMaterial; }
inline const std::vector<Formation::Material>& getUpLevelItemsById(int id) { return get(id).upItems; }
}  // namespace battlearrayReader
