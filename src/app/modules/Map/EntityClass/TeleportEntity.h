#pragma once

#include "app/modules/Map/EntityClass/BaseEntity.h"

namespace MapDefines {

/// The view of a teleport: a frame animation on the ground and an upright name. Its data is a
/// `TeleportEntityData`. It takes no taps.
class TeleportEntity : public BaseEntity {
 public:
  using BaseEntity::BaseEntity;

 protected:
  Ptr _initViewPlayer(std::int64_t modelId) override;
  std::shared_ptr<HeadwearBase> _initHeadwear() override;
  void _showData() override;

 private:
  Ptr mainView_;
};

}  // namespace MapDefines
