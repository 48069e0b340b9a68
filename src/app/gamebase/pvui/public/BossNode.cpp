/*
 * Assembles previews of bosses and mounts: a model looked up by id, with or without a base under
 * it. The boss builders make the sprite first, hand it to a node that keeps it, and then place and
 * size that node. Later updates change the source, position or action of the same sprite instead
 * of building a new one.
 */
#include "app/gamebase/pvui/public/BossNode.h"

#include "app/common/ModelUrls.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/public/ShowEntity.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"

using namespace pv;
using namespace MapDefines;

namespace UIPublic {
namespace {

// The pieces get no z-order while the models are added with 1, so the base lies beneath a model
// that was added before it.
void addBase(Node& node, const BossNodeParams& params) {
  node.addChild(PVUI::newSprite({.y = 8,
                                 .anchorPoint = Point{0.5, 0.3},
                                 .src = ResManager::getRes(ResType::PUBLIC, "dec_boss_bg"),
                                 .scale = params.bgScale}));
  if (!params.hideDecBoss)
    node.addChild(PVUI::newSprite({.src = ResManager::getRes(ResType::PUBLIC, "dec_boss")}));
}

// The scale is a separate argument because a boss without a base ignores `params.scale` and is
// shown at 1.
std::shared_ptr<BossNode> newBoss(const BossNodeParams& params, double scale) {
  auto node = make<BossNode>(newSpxSpriteByBossId({.id = params.id, .scale = scale}));
  PVUI::place(*node, params);
  node->setContentSize({params.width, params.height});
  return node;
}

}  // namespace

void BossSprite::setSourceById(std::int64_t id) { setSource(ModelUrls::getBossModelInfo(id).src); }

std::shared_ptr<BossSprite> newSpxSpriteByBossId(const BossSpriteParams& params) {
  auto boss = make<BossSprite>(ModelUrls::getBossModelInfo(params.id).src);
  boss->setPosition(params.x, params.y);
  boss->setScale(params.scale);
  if (!params.action.empty()) boss->setAction(params.action);
  return boss;
}

// The source is set on every call, so an info with neither `src` nor `id` looks up id 0. Without
// an offset, the position and scale of the previous boss remain.
void BossNode::updateByInfo(const Info& info) {
  if (info.src.empty())
    boss_->setSourceById(info.id);
  else
    boss_->setSource(info.src);
  if (info.offset) {
    boss_->setPosition(info.offset->x, info.offset->y);
    // This replaces the scale given at creation; the two aren't multiplied.
    boss_->setScale(info.offset->scale);
  }
  if (!info.action.empty()) boss_->setAction(info.action);
}

std::shared_ptr<BossNode> newBossNodeById(const BossNodeParams& params) {
  auto node = newBoss(params, params.scale);
  addBase(*node, params);
  return node;
}

std::shared_ptr<PVUI::Widget> newBossBg(const BossNodeParams& params) {
  auto base = PVUI::newWidget({params.x, params.y, params.width, params.height, params.anchorPoint});
  addBase(*base, params);
  return base;
}

std::shared_ptr<BossNode> newBossOnlyById(const BossNodeParams& params) { return newBoss(params, 1); }

void MountModel::build() {
  addChild(mount_ = newShowEntity({.face = ModelSkeleton::SKL_FACE_TO_SIDE_WALK, .isNotTouch = true}), 1);
}

void MountModel::setModel(std::int64_t modelId) {
  const Model& model = ModelUrls::getMountModelInfo(modelId);
  // Uses the id of the model that was found, which differs from `modelId` when the lookup falls
  // back to the default.
  mount_->changeModel(model.id);
  mount_->setModelScale(model.uiScale);
}

std::shared_ptr<MountModel> newMountModel(const MountModelParams& params) {
  auto mount = make<MountModel>();
  mount->setPosition(params.x, params.y);
  mount->setModel(params.modelId);
  // Empty parameters give the base at scale 1, with its mark.
  if (!params.isHideBg) addBase(*mount, {});
  return mount;
}

}  // namespace UIPublic
