// The two pages of the settings window.
#pragma once

#include "app/gamebase/mvc/Component.h"

namespace PVUI {
class CheckBox;
}

/// Sound, downloads and the account. It starts from the settings in force.
class SettingBaseLayer : public Component {
 public:
  SettingBaseLayer() : Component("0_UIEdit/setting_base.layout") {}

 private:
  struct Volume;

  void setUp() override;
  void setUpVolume(const Volume& volume);
};

/// What is hidden of other players. It starts from the local copy, with its unsaved edits.
class SettingShieldLayer : public Component {
 public:
  SettingShieldLayer() : Component("0_UIEdit/setting_shield.layout") {}

 private:
  void setUp() override;
  void setUpPlayerNum();
  void showSelectAll();
  void toggleAll();
  void onAdvanceShield(bool ticked);
  void requestAdvanceShield(bool isOpen);
  /// Lets the box follow what is in force, whatever was tapped meanwhile.
  void showAdvanceShield();

  std::vector<std::shared_ptr<PVUI::CheckBox>> boxes_;
  std::shared_ptr<PVUI::CheckBox> advanceShield_;
  bool isAsking_ = false;
};
