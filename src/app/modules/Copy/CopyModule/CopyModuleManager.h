#pragma once

#include <map>
#include <memory>

#include "app/gamedefine/server/SystemParamDef.h"

class Controller;

/// Owns the controllers that are shown inside the dungeons of a kind.
class CopyModuleManager {
 public:
  CopyModuleManager();
  /// Null for a kind without one.
  Controller* getCopyByType(Define::ECopyType kind) const;

 private:
  std::map<Define::ECopyType, std::shared_ptr<Controller>> controllers_;
};
