/*
 * Enters this game's red dot, particle square and character figure into the factory table of
 * `PVUI`, so that its users can make them without including these widgets.
 */
#include "app/gamebase/pvui/public/UIPublic.h"

#include "app/gamebase/pvui/extends/Particle.h"
#include "app/gamebase/pvui/public/RedDot.h"
#include "app/gamebase/pvui/public/ShowEntity.h"
#include "app/modules/Player/PlayerCache.h"
#include "config/Models.h"

void UIPublic::init() {
  PVUI::Marks& marks = PVUI::marks();
  marks.newRedDot = newRedDot;
  marks.newParticleSquare = [](pv::Node& node) {
    return PVUI::newParticleSquare({.node = node.shared_from_this()});
  };
  // Scale and looks are read at each call, not at registration, so a new figure wears what the
  // player has on at that time.
  marks.newRecruit = [](std::int64_t modelId) {
    auto figure = newShowEntity({.modelId = modelId,
                                 .face = ModelSkeleton::SKL_FACE_TO_SIDE_WALK,
                                 .scale = modelResReader::getModelUIScale(modelId)});
    figure->updataModule(Cache::playerCache().getPlayerModuleList());
    return figure;
  };
}
