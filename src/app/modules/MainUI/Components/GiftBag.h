#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "app/modules/MainUI/MainUISlots.h"
#include "app/modules/MainUI/MultiModeContainer.h"

/// The row of icons that lead to the paying features. They appear as the player's level rises. The two shops
/// belong to the set, but are handed to the activity icons.
class GiftBag : public MultiModeContainer, public MainUISlots::IGiftBag {
 public:
  struct Descriptor {
    std::string icon;                      // a `FunctionIconType`
    std::optional<ModuleType> opens = {};  // absent: the VIP trial
    bool clickRemoveEff = false;           // a tap ends its highlight,
    std::function<bool()> showFunc = {};   // unless this returns true
  };

  /// Does nothing without an icon key, or for one that is in the row.
  void addIcon(const Descriptor& descriptor);
  /// Adds what the player may now see. It removes nothing.
  void roleLevelUpdate() override;
  void addVipIcon() override;
  void removeVipIcon() override;

  Ptr getIconByFuncType(const std::string& funcType) const override;
  void showActiveEffect(bool isShow, const std::string& iconType) override;
  void showTip(const std::string& funcType, bool shown) override;

  struct Adjustment {
    bool isAction = false;  // slides instead of jumping
    bool isHide = false;    // hides the row first
  };
  /// Makes room for the pet's avatar, or takes its place.
  void adjustPos(const Adjustment& adjustment);
  void updateGiftIcon() override { adjustPos({}); }

 private:
  struct Item {
    Descriptor descriptor;
    Ptr button, dot, effect = {};
  };

  void setUp() override;
  void onEnterMode(MainUIModes) override { setVisible(true); }
  void enterFinished() override;
  void onTap(const Descriptor& descriptor);
  Item* find(const std::string& icon);
  void layOut();

  std::vector<Descriptor> descriptors_;
  std::vector<Item> items_;  // from left to right
};
