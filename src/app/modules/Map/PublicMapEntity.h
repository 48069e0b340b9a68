// A player's figure for screens: the view of the map without headwear, touch or movement.
#pragma once

#include "app/modules/Map/EntityClass/PlayerEntity.h"
#include "app/modules/Player/PlayerEvents.h"

namespace Proto::BroadCast {
struct SEntityInfo;
}

namespace UIPublic {

struct PlayerEntityParams {
  double x = 0, y = 0;
  MapDefines::ModelFaces face = MapDefines::ModelFaces::FACE_FL;
  MapDefines::ModelStatus status = MapDefines::ModelStatus::STAY;
  bool isRiding = false;
  double scale = 1;
  bool isKing = false;  // use the data class of the player's own entity
};

/// Shows the model, career and looks of a record, and nothing else of it. It owns its entity data.
class PlayerFigure : public MapDefines::PlayerEntity {
 public:
  using SEntityInfo = Proto::BroadCast::SEntityInfo;
  using PlayerEntity::PlayerEntity;

  void updateFace(MapDefines::ModelFaces face);
  /// Sets the status. The current one is played again.
  void updateStatus(MapDefines::ModelStatus status);
  void updateRiding(bool riding);
  void updateEquipment(EntityProperty attr, int value);
  void updateData(const SEntityInfo& entityInfo);
  /// Shows the player's own record as it is now.
  void updateKingData();
};

std::shared_ptr<PlayerFigure> newPlayerEntity(const Proto::BroadCast::SEntityInfo& entityInfo,
                                              const PlayerEntityParams& params = {});
/// The player's own figure. While it is on stage it follows what the player puts on.
std::shared_ptr<PlayerFigure> newKingEntity(const PlayerEntityParams& params = {});

}  // namespace UIPublic
