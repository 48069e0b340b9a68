#pragma once

#include "app/gamebase/mvc/Component.h"
#include "app/modules/AutoFight/AutoFightCache.h"
#include "app/modules/AutoFight/AutoFightEvents.h"

/// Lets the player choose the dungeon and the floors in which the role idles, and shows what drops there. It
/// opens without a choice.
class AutoFightUpExpView : public Component {
 public:
  AutoFightUpExpView();

  /// Fills the list with the dungeons of which a floor has been passed.
  void listDungeons();

 private:
  void setUp() override;
  void toggle(std::string_view name);
  void listTiers();
  void chooseDungeon(int fubenId);
  void chooseTier(const AutoFightCache::TierRow& tier);
  void showDrops(int dropId);

  EventType::AutoUploaddata place_;  // what will be sent: 0 and 0 without a choice
  std::optional<int> selectedRow_;   // by dungeon; 0 is the first row
};
