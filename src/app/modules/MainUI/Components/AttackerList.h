#pragma once

#include <vector>

#include "app/gamebase/map/MapEntity.h"
#include "app/gamebase/pvui/basic/Box.h"
#include "app/modules/MainUI/AvatarEvents.h"
#include "app/modules/MainUI/MultiModeContainer.h"
#include "app/modules/Map/MapEvents.h"
#include "app/modules/Player/PlayerEvents.h"

class MoveableEntityData;

/// The blinking heads of the players who attack the player, on the maps that show them. A tap selects one.
class AttackerList : public MultiModeContainer {
 public:
  /// Empties the list, and takes attackers from now on if that map shows them.
  void onEnterMap(const EventType::MapEnterMap& event);

 private:
  using Attacker = std::shared_ptr<MoveableEntityData>;
  struct Entry {
    Attacker attacker;
    Ptr item = {};  // null while it waits for a place
  };

  void setUp() override;
  void onEnterMode(MainUIModes) override {}
  void onEnterScene() override;
  void onExitScene() override;

  void onAttacked(const EventType::MapSomeoneAttackingMe& event);
  void onEntityRemoved(const EventType::MapRemoveEntity& event) { remove(event.uniqueKey); }
  void onFighting(const EventType::PlayerFightingUpdated& event);

  std::vector<Entry>::iterator find(const EntityKey& key);
  /// False if nobody has that key.
  bool remove(const EntityKey& key);
  void clear();
  void fillColumn();

  std::vector<Entry> entries_;  // oldest first
  std::shared_ptr<PVUI::Box> column_;
  bool mapShowsAttackers_ = false;
};
