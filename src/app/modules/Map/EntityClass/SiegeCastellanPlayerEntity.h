#pragma once

#include "app/modules/Map/EntityClass/PlayerEntity.h"

namespace Proto::Game {
struct SLookUpPlayerReply;
}

namespace MapDefines {

/// The castellan of an occupied city, shown in place of the NPC of his stand. It looks the castellan up once,
/// and wears what the answer says.
class SiegeCastellanPlayerEntity : public PlayerEntity {
 public:
  using PlayerEntity::PlayerEntity;

  /// Takes the data of the stand. The view binds player data of its own.
  void setEntityData(const std::shared_ptr<EntityData>& stand) override;
  void _onTapHandler() override {}

 protected:
  void _addListeners() override;

 private:
  void _receiveOccypyInfo();
  void _updateWeapon(const Proto::Game::SLookUpPlayerReply& reply);
  void showBottom();

  std::shared_ptr<EntityData> preData_;
  bool sendLookupInfo_ = false;
  Ptr bottom_;
};

}  // namespace MapDefines
