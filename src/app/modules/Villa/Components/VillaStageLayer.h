#pragma once

#include <map>

#include "app/gamebase/mvc/Screen.h"

/// The places of the practice stage, two to a row, with the knights who practise there.
class VillaStageLayer : public Screen {
 public:
  VillaStageLayer();

  /// Builds the places anew. With the id of a knight, only that one's experience is shown again.
  void updateView(const std::any& values) override;

 private:
  void setUp(const std::any& values) override;
  void showExperienceOf(int knightId);

  std::map<int, Layout> places_;  // by the knight who practises there
};
