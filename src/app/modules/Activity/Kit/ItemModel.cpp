/*
 * Chooses a model by the kind of tip an item has, and falls back on the model table for all other
 * kinds. Mounts and pets are scaled here, so callers get them at a matching size.
 */
#include "app/modules/Activity/Kit/ItemModel.h"

#include "app/gamebase/item/ItemData.h"
#include "app/gamebase/pvui/public/BossNode.h"
#include "app/modules/ToolTip/Fashion/FashionPreview.h"
#include "config/Models.h"

namespace {

pv::Node::Ptr newMount(int modelId) {
  const auto mount = UIPublic::newMountModel({.modelId = modelId, .isHideBg = true});
  mount->setScale(0.65);
  return mount;
}

pv::Node::Ptr newPet(int modelId) { return UIPublic::newSpxSpriteByBossId({.id = modelId, .scale = 1.5}); }

}  // namespace

pv::Node::Ptr newItemModel(const ItemRow& item) {
  switch (ItemData(item.code()).getTipType()) {
    case ToolTipType::FASHION: {
      const auto look = newFashionPreview(item, {});
      look->setAnchorPoint({0.5, 0.17});  // the middle of its pedestal
      return look;
    }
    // For mount cards and pet pieces `effect` is itself the model's id, so the table is not asked.
    case ToolTipType::ToolTipMountCard:
      return newMount(item.effect);
    case ToolTipType::PET_PIECES:
      return newPet(item.effect);
    default:
      break;
  }
  const Model* model = modelResReader::getModelConfig(item.modelId);
  if (!model) return nullptr;
  // The table's `set` decides the kind: "boss" is drawn as a pet, anything else as a mount.
  return model->set == "boss" ? newPet(model->id) : newMount(model->id);
}
