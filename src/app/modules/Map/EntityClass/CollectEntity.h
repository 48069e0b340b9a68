#pragma once

#include "app/modules/Map/EntityClass/SpxEntity.h"

namespace MapDefines {

class HeadwearCollect;

/// The view of something to gather; its data is a `CollectEntityData`. The name has a headwear of its own,
/// since the view's headwear stays at the foot and carries the countdown ring.
class CollectEntity : public SpxEntity {
 public:
  explicit CollectEntity(std::int64_t modelId = 0) : SpxEntity(modelId) { hasShadow_ = false; }

  /// Shows the ring for that long; 0 ends it.
  void updateSchedule(double seconds);
  void resetHeadwearPos() override;
  HeadwearBase& nameHeadwear() const override;

 protected:
  std::shared_ptr<HeadwearBase> _initHeadwear() override;
  void _onInit() override;
  void _showData() override;
  void updateNameHandler() override;
  bool takesTaps() const override { return true; }
  void _onTapHandler() override { reportTap(); }

 private:
  std::shared_ptr<HeadwearCollect> nameHead_;
};

}  // namespace MapDefines
