/*
 * Shows or removes a looping effect for a prompt key. The state comes from the cache when the node
 * enters the stage and from events after that; both go through `show`, which doesn't start a
 * second effect while one is attached.
 */
#include "app/gamebase/pvui/public/CircleEffectNode.h"

#include "app/gamebase/mvc/OnStage.h"
#include "app/gamebase/pvui/public/GlobalUtilUI.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Public/Cache/PromptCache.h"

using namespace pv;

namespace UIPublic {

void CircleEffectNode::build() {
  PVUI::place(*this, params_);
  setContentSize({params_.width, params_.height});
  if (params_.key.empty()) return;
  const auto hear = [this](const EventType::PublicCircleEffect& circle) {
    if (circle.key == params_.key) show(circle.isShow);
  };
  OnStage::listen(*this, EventType::PUBLIC_CIRCLE_EFFECT, hear, 10);
}

void CircleEffectNode::entered() {
  if (params_.key.empty()) return;
  // `isCircleOrDot` wins if both flags are set. With neither, the cache isn't asked and the circle
  // changes only through events or calls to `show`.
  if (params_.isCircleOrDot)
    show(Cache::promptCache().isPromptByKey(params_.key));
  else if (params_.isCircle)
    show(Cache::promptCache().isCirclePromptByKey(params_.key));
}

void CircleEffectNode::show(bool isShow) {
  if (!isShow) return removeNode(effect_);
  if (this->isShow()) return;
  effect_ = GlobalUtil::playEffect({.father = shared_from_this(),
                                    .src = {ResManager::getRes(ResType::ACTIVITY_ICON, "ui_tbss")},
                                    .isLoop = true});
}

// The pointer can outlast the effect's place in the scene, so the parent is checked too; otherwise
// `show` wouldn't start a new circle after a removal.
bool CircleEffectNode::isShow() const { return effect_ && effect_->getParent(); }

std::shared_ptr<CircleEffectNode> newCircleEffectNode(const CircleEffectNodeParams& params) {
  return make<CircleEffectNode>(params);
}

}  // namespace UIPublic
