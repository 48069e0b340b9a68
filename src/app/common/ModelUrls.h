// The models of each kind of entity and effect. The default model of a kind shows in place of animations that
// are still to be downloaded.
#pragma once

#include <optional>

#include "config/Models.h"

namespace MapDefines {

/// The stages of a skill's effect.
enum class SkillSteps { READY = 1, THROW, HIT };

namespace ModelUrls {

// An id without a row gives the default model of the kind.
const Model& getNpcModelInfo(std::int64_t modelId);
const Model& getBossModelInfo(std::int64_t modelId);
const Model& getMountModelInfo(std::int64_t modelId);

inline constexpr std::int64_t DEFAULT_HALO = 710001, DEFAULT_TRACK = 720001, DEFAULT_FOOT_RING = 751001;

// An id without a row gives the row of `defaultId`, or null.
const Model* getHaloModelInfo(std::int64_t modelId, std::optional<std::int64_t> defaultId = {});
const Model* getTrackModelInfo(std::int64_t modelId, std::optional<std::int64_t> defaultId = {});
const Model* getFootRingModelInfo(std::int64_t modelId, std::optional<std::int64_t> defaultId = {});

/// The effect of a buff; null without a row.
const Model* getStateModelInfo(std::int64_t stateModelId);
/// The row `effectId` · 10 + `step` of the set "skill1", "skill2" or "skill3"; null without one.
const Model* getSkillStepModelInfo(int effectId, SkillSteps step);
/// All models that a stage of a skill's effect shows: its own row, and those that the row names in
/// `alsoPlays`.
std::vector<const Model*> getSkillStepModels(int effectId, SkillSteps step);

}  // namespace ModelUrls
}  // namespace MapDefines
