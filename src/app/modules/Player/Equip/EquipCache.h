#pragma once

#include <cstdint>
#include <vector>

#include "config/Attrs.h"
#include "engine/core/Runtime.h"

/// The place for the last result of washing. The server's answers carry none so far.
class EquipCache {
 public:
  struct WashInfo {
    std::int64_t eqGuid = 0;
    std::vector<AttrValue> attributes;
  };

  void clear() { *this = {}; }
  void setEquipWashInfo(WashInfo info) { equipWashInfo_ = std::move(info); }
  const WashInfo& getEquipWashInfo() const { return equipWashInfo_; }

 private:
  WashInfo equipWashInfo_;
};

namespace Cache {
inline EquipCache& equipCache() { return pv::moduleState<EquipCache>(); }
}  // namespace Cache
