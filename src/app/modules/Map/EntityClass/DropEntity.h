#pragma once

#include "app/modules/Map/EntityClass/SpxEntity.h"

namespace MapDefines {

/// The view of a dropped bag; its data is a `DropEntityData`. A tap picks it up.
class DropEntity : public SpxEntity {
 public:
  explicit DropEntity(std::int64_t modelId = 0) : SpxEntity(modelId) { hasShadow_ = false; }

 protected:
  void _showData() override;
  bool takesTaps() const override { return true; }
  void _onTapHandler() override { reportTap(); }
};

}  // namespace MapDefines
