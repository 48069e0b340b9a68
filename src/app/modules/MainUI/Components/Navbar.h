#pragma once

#include <optional>
#include <vector>

#include "app/gamebase/pvui/basic/ControlButton.h"
#include "app/modules/MainUI/MainUISlots.h"
#include "app/modules/MainUI/MultiModeContainer.h"
#include "app/modules/MainUI/ToolTipToggle.h"
#include "config/Features.h"

/// The row of feature icons that slides in from the top edge in the function mode. Icons appear with the
/// player's level, guides and quests. Their prompts add up to the red dot on the player's avatar.
class Navbar : public MultiModeContainer, public MainUISlots::INavbar {
 public:
  /// Shows exactly the icons that the player has earned, packed to the left.
  void showIconByLevel() override;
  /// Fades in the features that have become available.
  void updateIcons() override;
  /// Makes room for the icon of that guide item, and keeps it hidden until `showUnVisibleIcon`.
  void showIconByModuleName(const std::string& name) override;
  void showUnVisibleIcon() override;

  // For the guide. Null while the feature has no icon; an unknown feature stands for the first.
  Ptr getNodeByModuleName(const std::string& name) const override;
  Ptr getNodeByModuleType(ModuleType moduleType) const override;
  /// The middle of that icon on the screen.
  std::optional<pv::Point> getPosByModuleType(ModuleType moduleType) const;

 private:
  struct Entry {
    ModuleType moduleType;
    const char* icon;
    const char* guideName;
    GuideItem guideItem = {};
    std::shared_ptr<PVUI::ControlButton> item = {};
    bool isUnannounced = false;  // it has no guide, so `updateIcons` announces it
  };

  void setUp() override;
  void onEnterMode(MainUIModes mode) override;
  void onEnterScene() override { sumUpPrompts(); }
  void addBackground();

  bool isEarned(Entry& entry);
  void createMenuItem(Entry& entry);
  void addHidden(Entry& entry);
  /// Slots count from 0.
  double slotX(int slot) const;
  void fitSize();
  void onPrompt(const std::string& key);
  void sumUpPrompts();

  std::vector<Entry> entries_;  // from left to right
  double gap_ = 0;
  Ptr menu_;
  std::weak_ptr<PVUI::ControlButton> hiddenItem_;
  ToolTipToggle assistant_{std::string(moduleName(ModuleType::ASSIST)), ToolTipType::ToolTipAssist, {62, -5}};
};
