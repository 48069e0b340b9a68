// Frame animations from numbered pictures.
#pragma once

#include "app/gamebase/pvui/Style.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Action.h"

namespace UIPublic {

struct AnimationParams {
  std::string pListName = {};  // a sheet to load
  std::string frameName = {};  // "run_%d.png": frames of a sheet, else files
  int beginIndex = 1;
  std::optional<int> endIndex = {};  // of the last frame
  double dTime = 0.1;                // seconds per frame
  // Only for `createOneAnimation`:
  int loopCount = 0;                  // 0: loops forever and never calls `callfunc`
  pv::OwnedCallback<> callfunc = {};  // called exactly once, even after removal: see `pv::Ending`
  bool isRemoveSelf = false;          // after `callfunc`
};

struct AnimationObj {
  std::shared_ptr<pv::Sprite> sprite;
  pv::Action::Ptr action;  // not started; plays once, then shows the first frame
};
// Both return null without `frameName` or `endIndex`.
AnimationObj createAnimationObj(const AnimationParams& params);
std::shared_ptr<pv::Sprite> createOneAnimation(const AnimationParams& params);

}  // namespace UIPublic
