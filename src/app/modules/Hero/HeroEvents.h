// What other features ask of the companions.
#pragma once

/// The opening values of `ModuleType::HERO`.
struct HeroOpening {
  int index = 1;  // the page
};
