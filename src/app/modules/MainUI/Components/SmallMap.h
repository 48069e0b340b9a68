#pragma once

#include "app/modules/MainUI/MultiModeContainer.h"

/// Drives the picture and the name of the scene in the top bar. A tap on the picture opens the small-map
/// window.
class SmallMap : public MultiModeContainer {
 public:
  explicit SmallMap(const Layout& topBar) : bar_(topBar.in("main_up_bg")) {}

  void updataMinMap(int mapId);
  void updateMapName();

 private:
  void setUp() override;
  void onEnterMode(MainUIModes) override { setVisible(true); }

  Layout bar_;
};
