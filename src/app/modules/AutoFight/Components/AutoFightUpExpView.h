#pragma once

#include "app/gamebase/mvc/Component.h"
#include "app/modules/AutoFight/AutoFightCache.h"
#include "app/modules/AutoFight/AutoFightEvents.h"

/// Lets the player choose the dungeon and the floors in which the role idles, and shows what drops there.
class AutoFightUpExpView : public Component {
 public:
  AutoFightUpExpView();

  /// Fills the list with the dungeons of which a floor has been passed.
  void listDungeons();

 private:
  struct Dungeon {
    int fubenId = 0;  // 0: the first row, which stands for no choice
    std::string label;
  };

  void setUp() override;
  void toggle(std::string_view name);
  void chooseDungeon(const Dungeon& dungeon);
  void chooseTier(const AutoFightCache::TierRow& tier);
  void showDrops(int dropId);

  EventType::AutoUploaddata place_;
  std::optional<int> selectedDungeon_;  // of the highlighted row
};
