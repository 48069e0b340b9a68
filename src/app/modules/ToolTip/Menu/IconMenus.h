// The pop-up menus of the HUD's buttons. They read no input, and are built from the caches at each showing.
#pragma once

#include "app/modules/ToolTip/ToolTipBase.h"

struct MenuIcon {
  enum class Highlight { none, glow, redDot };

  std::string name;  // of its button, a child of the grid
  std::string iconSrc;
  Highlight highlight = Highlight::none;
  PVUI::Callback<> action = {};  // runs before the menu closes
};

/// A grid of icons: three columns, or four from the tenth icon on.
class IconMenu : public ToolTipFor<NoInput> {
 protected:
  /// `key` is that of the grid, for `getComponentByKey`.
  explicit IconMenu(pv::Size cell, std::string key = {});
  virtual std::vector<MenuIcon> _createIconsData() const = 0;

 private:
  void fill(const NoInput&, ToolTipProvider& tip) override;

  pv::Size cell_;
  std::string key_;
};

/// Settings, mail, hang-up training and customer service.
class ToolTipAssist : public IconMenu {
 public:
  ToolTipAssist() : IconMenu({80, 85}) {}

 private:
  std::vector<MenuIcon> _createIconsData() const override;
};

/// Welfare hall, seven-day login, investment and offline hang-up.
class ToolTipWelfareEntrance : public IconMenu {
 public:
  ToolTipWelfareEntrance() : IconMenu({85, 90}, "welfareEntrance") {}

 private:
  std::vector<MenuIcon> _createIconsData() const override;
};

/// Title challenge, mirror battle, expedition, illustrations and pet call.
class ToolTipMultiPlay : public ToolTipWelfareEntrance {
  std::vector<MenuIcon> _createIconsData() const override;
};
