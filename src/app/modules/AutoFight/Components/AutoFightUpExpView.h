#pragma once

#include "app/gamebase/mvc/Component.h"
#include "app/modules/AutoFight/AutoFightCache.h"
#include "app/modules/AutoFight/AutoFightEvents.h"

/// Lets the player choose the dungeon and the floors in which the role idles, and shows what drops there. It
/// opens with the present place.
class AutoFightUpExpView : public Component {
 public:
  AutoFightUpExpView();

  /// Fills the list with the dungeons of which a floor has been passed.
  void listDungeons();

 private:
  void setUp() override;
  void toggle(std::string_view name);
  void listTiers();
  void chooseDungeon(int fubenId, int floorIdx = 1);
  void chooseTier(const AutoFightCache::TierRow& tier);
  void showDrops(int dropId);

  EventType::AutoUploaddata place_;  // dungeon 0: none is chosen
};
