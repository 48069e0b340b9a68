#pragma once

#include "app/gamebase/mvc/Component.h"

/// The panel of eight activity buttons under the small map. Only the one for sharing leads anywhere.
class ActivityIconBox : public Component {
 public:
  ActivityIconBox();
  void setShowActiveImg(bool collapsed) { ui.setVisible("main_activity_bg", !collapsed); }

 private:
  void setUp() override;
};
