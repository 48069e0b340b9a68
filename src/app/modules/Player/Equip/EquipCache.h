#pragma once

#include <cstdint>
#include <vector>

#include "app/managers/Cache.h"
#include "config/Attrs.h"

/// The place for the last result of washing. The server's answers carry none so far.
class EquipCache {
 public:
  struct WashInfo {
    std::int64_t eqGuid = 0;
    std::vector<AttrValue> attributes;
  };

  void setEquipWashInfo(WashInfo info) { equipWashInfo_ = std::move(info); }
  const WashInfo& getEquipWashInfo() const { return equipWashInfo_; }

 private:
  WashInfo equipWashInfo_;
};

namespace Cache {
inline EquipCache& equipCache() { return ofRole<EquipCache>(); }
}  // namespace Cache
