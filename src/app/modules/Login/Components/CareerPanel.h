// What the career form of the creation screen shows in place of the looks: three career buttons, a
// description of the chosen career and its picture.
#pragma once

#include "app/gamebase/mvc/Component.h"
#include "app/gamedefine/server/SystemParamDef.h"

class CareerPanel : public Component {
 public:
  explicit CareerPanel(std::function<void(Define::EJobType)> onChosen);

  /// Any career but the three marks no button and has no description.
  void show(Define::EJobType career);

 private:
  void setUp() override;

  std::function<void(Define::EJobType)> onChosen_;
};
