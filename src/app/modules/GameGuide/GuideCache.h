#pragma once

#include <cstdint>
#include <set>

#include "app/managers/Cache.h"

/// The guides that the role has finished or skipped. They never start again.
struct GuideCache {
  std::set<std::int64_t> finished;

  bool isGuideCompleted(int guideId) const { return finished.contains(guideId); }
};

namespace Cache {
inline GuideCache& guideCache() { return ofRole<GuideCache>(); }
}  // namespace Cache
