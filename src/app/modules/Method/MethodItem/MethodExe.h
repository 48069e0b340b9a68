#pragma once

#include "app/gamebase/mvc/Screen.h"
#include "app/modules/Method/MethodItem/MethodWidgets.h"

/// The upgrade view of a learned formation: its bonuses now and at the next level, and the materials to feed
/// it. All that the bag holds is chosen at first; the player can only lower the counts.
class MethodExe : public Screen {
 public:
  struct Opening {
    int Id = 0;  // the formation
    Occupants pos = {};
  };

  MethodExe();

  void updateView(const std::any& values) override;

 private:
  struct Material {
    int id = 0;
    int addExp = 0;  // for each
    std::int64_t count = 0;
    Layout cell = {};
  };

  void setUp(const std::any& values) override;
  void showLevel(const Formation& formation, const Protos::CommZFData& learned);
  void showPositions(const Formation& formation, int level);
  void showMaterials();
  void showGain();
  Layout newMaterialCell(std::size_t index);
  void upgrade();

  Opening opening_;
  std::vector<Material> materials_;
};
