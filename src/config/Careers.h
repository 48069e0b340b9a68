// The martial schools that players belong to.
#pragma once

#include <string>

struct Career {
  static constexpr const char* FILE = "tables/careers.json";

  int id = 0;  // `EJobType`
  std::string actorName, sect;
  bool male = false;
  int attackDistance = 0;
};

namespace t_career {

/// Null for an id without a row, such as that of a role without a school.
const Career* find(int career);

}  // namespace t_career
