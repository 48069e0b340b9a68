// Widgets of the main interface for which the present layouts have no place.
#pragma once

#include <optional>

#include "app/gamebase/mvc/Component.h"
#include "app/gamedefine/client/ModuleType.h"

namespace PVUI {
class Label;
}
namespace UIPublic {
class MainUIVipLabelNode;
}

namespace SpareWidgets {

pv::Node::Ptr newLifeBarBack(pv::Point position, pv::Point anchorPoint);

/// The player's name and a VIP button, which sparkles while a VIP reward waits.
class NameAndVip : public Component {
 public:
  /// What the widget shows. An update leaves alone what is absent.
  struct Info {
    std::optional<std::string> name = {};
    std::optional<int> vipValue = {};
  };

  explicit NameAndVip(Info info) : info_(std::move(info)) {}
  void updateByInfo(const Info& info);

 private:
  void setUp() override;
  void addVipButton();

  Info info_;
  std::shared_ptr<PVUI::Label> name_;
  std::shared_ptr<UIPublic::MainUIVipLabelNode> vipLevel_;
  pv::Node::Ptr vipButton_;
};

/// The player's combat power behind its title. It follows the player cache while it is on stage.
pv::Node::Ptr newCombatPowerLabel();

/// Nine marks that divide the experience bar into tenths, and light up as they are passed.
class SeparatorRow : public Component {
 public:
  explicit SeparatorRow(double width) : width_(width) {}
  /// Lights the marks up to a share of the bar, from 0 to 1.
  void setPercent(double share);

 private:
  void setUp() override;

  double width_;
  std::vector<pv::Node::Ptr> passed_, ahead_;
};

/// A row of icons that open modules. It grows to the left of its position.
class FunctionIconRow : public Component {
 public:
  /// Slides a second panel in or out.
  static void slide(pv::Node& panel, bool shown);

 private:
  void setUp() override;
};

/// Shows all widgets of this file, for the test window.
void showSamples();

}  // namespace SpareWidgets
