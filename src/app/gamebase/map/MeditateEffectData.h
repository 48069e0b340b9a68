// The effects of meditation, and where they sit beside the player.
#pragma once

#include <optional>

#include "app/common/ModelUtil.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "engine/core/Base.h"

namespace MapDefines::MeditateEffectData {

inline constexpr const char* src = "Model/Meditate/meditate_zhao.sprite";
inline constexpr const char* fireSrc = "Model/Meditate/meditate_fire.sprite";

/// Pixels from the player's feet.
struct PosInfo {
  pv::Point leftPos, rightPos;
};

/// Only four schools have places, and only for the diagonal facings.
std::optional<PosInfo> getPosInfo(Define::EJobType job, ModelFaces face);

}  // namespace MapDefines::MeditateEffectData
