#pragma once

#include "app/gamebase/mvc/Screen.h"

/// The places of the practice stage, two to a row, with the knights who practise there.
class VillaStageLayer : public Screen {
 public:
  VillaStageLayer();

  void updateView(const std::any& values) override;

 private:
  void setUp(const std::any& values) override;
};
