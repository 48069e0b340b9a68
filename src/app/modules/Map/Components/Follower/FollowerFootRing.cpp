/*
 * Swaps in a new endless effect when the row changes; an update with the same row leaves the
 * running effect undisturbed.
 */
#include "app/modules/Map/Components/Follower/FollowerFootRing.h"

#include "app/gamebase/pvui/public/Aura.h"
#include "config/Models.h"

namespace MapDefines {

void FollowerFootRing::update(const Model* modelInfo) {
  if (!modelInfo || modelInfo == modelInfo_) return;
  modelInfo_ = modelInfo;
  setView(UIPublic::newEndlessEffect(modelInfo->src, modelInfo->action));
  getView()->setScale(modelInfo->scale);
}

}  // namespace MapDefines
