// The models of each kind of entity. An id without one gives the usual model of the kind, which also shows
// in place of animations that are still to be downloaded.
#pragma once

#include "config/Models.h"

namespace MapDefines::ModelUrls {

const Model& getBossModelInfo(std::int64_t modelId);
const Model& getMountModelInfo(std::int64_t modelId);
const Model& getTrackModelInfo(std::int64_t modelId);
const Model& getFootRingModelInfo(std::int64_t modelId);

}  // namespace MapDefines::ModelUrls
