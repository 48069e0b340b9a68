#pragma once

#include "app/modules/Map/EntityClass/MoveableEntity.h"

namespace MapDefines {

/// The view of a pet on the map; its data is a `PetEntityData`. It looks like the boss model of its record.
class PetEntity : public MoveableEntity {
 public:
  using MoveableEntity::MoveableEntity;

 protected:
  void _showData() override;
  void _updateProperty(const EventType::MapUpdateEntityProperty& change) override;
  /// A pet dungeon has a map of its own, which takes the ring.
  void _showFootRingView() override;

 private:
  void showBossModel(std::int64_t modelId);
};

}  // namespace MapDefines
