#pragma once

#include "app/modules/Map/EntityData/StaticEntityData.h"

/// A dropped bag. It has no name and takes no taps.
class DropEntityData : public StaticEntityData {
 public:
  DropEntityData() : StaticEntityData(Define::EEntityType::enDropBag) { setHeadwearVisible(false); }

  bool getTouchable() const override { return false; }
};
