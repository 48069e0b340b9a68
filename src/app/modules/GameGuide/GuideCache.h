#pragma once

#include <cstdint>
#include <set>

#include "engine/core/Runtime.h"

/// The guides that the role has finished or skipped. They never start again.
struct GuideCache {
  std::set<std::int64_t> finished;

  bool isGuideCompleted(int guideId) const { return finished.contains(guideId); }
  void clear() { *this = {}; }
};

namespace Cache {
inline GuideCache& guideCache() { return pv::moduleState<GuideCache>(); }
}  // namespace Cache
