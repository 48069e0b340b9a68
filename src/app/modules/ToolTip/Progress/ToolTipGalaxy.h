#pragma once

#include "app/modules/ToolTip/ToolTipBase.h"

struct GalaxyTip {
  enum class Mode {
    none,
    galaxy,     // the sums at a level
    starPower,  // one step, with its cost
    starSoul,
    title  // the sums of the player's titles
  };

  Mode mode = Mode::none;
  int name = 1;              // the index of the star
  int level = 0, stage = 0;  // for the heading
  int indexLevel = 0;        // counted over all stages
  bool isSelected = false;   // the step is the selected one, and shows no cost
};

/// The attributes that the galaxy grants.
class ToolTipGalaxy : public ToolTipFor<GalaxyTip> {
 public:
  ToolTipGalaxy();

 private:
  void fill(const GalaxyTip& input, ToolTipProvider& tip) override;
};
