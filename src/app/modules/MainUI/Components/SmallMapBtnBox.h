#pragma once

#include <map>

#include "app/gamebase/pvui/basic/ControlButton.h"
#include "app/modules/MainUI/MainUISlots.h"
#include "app/modules/MainUI/MultiModeContainer.h"

/// The buttons beside the small map: welfare, daily targets, multi-play and war, from right to left. It keeps
/// their prompts up to date.
class SmallMapBtnBox : public MultiModeContainer, public MainUISlots::ISmallMapBtnBox {
 public:
  /// Adds the buttons that have become unlocked.
  void updateIcon() override;
  /// Fades a button in, whether it is unlocked or not.
  void showIconByType(ModuleType moduleType) override;
  Ptr getBtnByType(ModuleType moduleType) const override;
  // Slide the row in and out.
  void showNode() override;
  void hideNode() override;

 private:
  void setUp() override;
  void onEnterMode(MainUIModes mode) override;
  void addListeners();
  void placeButtons();
  /// Requests that come within half a second are served by one check.
  void checkSoon(ModuleType button);

  pv::Point home_;
  std::shared_ptr<MultiModeContainer> row_;
  std::map<ModuleType, std::shared_ptr<PVUI::ControlButton>> buttons_;
  std::map<ModuleType, pv::Timer> checks_;
};
