// Buffs and the other lasting states of an entity.
#pragma once

#include <cstdint>
#include <string>

struct BuffRow {
  static constexpr const char* FILE = "tables/buffs.json";

  int id = 0;
  std::string name;
  int type = 0;         // buffs of one type can be removed together
  int icon = 0;         // in Icon/buff
  int effect = 0;       // a row of `effects.json`, played while its icon is shown
  int stateModel = 0;   // a model of the set "state", shown on the map
  int damageTaken = 0;  // for the server: percent that it adds to the blows at its bearer
};

namespace buffsReader {

/// Null for an id without a row.
const BuffRow* getBuffsConfig(std::int64_t buffId);
/// False for an id without a row.
bool isBuffsTypeEquality(std::int64_t buffId, int type);

}  // namespace buffsReader
