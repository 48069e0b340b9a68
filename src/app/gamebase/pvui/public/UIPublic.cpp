#include "app/gamebase/pvui/public/UIPublic.h"

#include "app/gamebase/pvui/extends/Particle.h"
#include "app/gamebase/pvui/public/RedDot.h"
#include "app/gamebase/pvui/public/ShowEntity.h"
#include "config/Models.h"

void UIPublic::init() {
  PVUI::Marks& marks = PVUI::marks();
  marks.newRedDot = newRedDot;
  marks.newParticleSquare = [](pv::Node& node) {
    return PVUI::newParticleSquare({.node = node.shared_from_this()});
  };
  marks.newRecruit = [](std::int64_t modelId) {
    return newShowEntity({.modelId = modelId, .scale = modelResReader::getModelUIScale(modelId)});
  };
}
