#pragma once

#include <optional>

/// The opening values of `UIMap::UPGRADE_INFO`: the new level, and the attributes as they were before it. An
/// attribute is absent unless it changed in the same message.
struct LevelUpInfo {
  int level = 0;
  std::optional<int> hp, inAttack, inDefence, outDefence;  // `hp` is the maximum
};
