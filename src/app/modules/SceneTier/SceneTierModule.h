#pragma once

#include "app/gamebase/mvc/Screen.h"

/// The scenes, plot dungeons and cavern floors that a teleport keeper offers. It opens with the NPC's id.
class SceneTierModule : public Screen {
 public:
  SceneTierModule();

 private:
  void setUp(const std::any& values) override;
};
