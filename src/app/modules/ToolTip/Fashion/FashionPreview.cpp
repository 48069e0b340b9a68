/*
 * Builds the picture of a look on its pedestal. The item's type picks the way: a track becomes an
 * animated sprite, a foot ring an aura, and other types go to a player figure that wears the look
 * or has it behind. The finished model is then moved to the middle of the pedestal; if there is
 * none, the pedestal stands empty.
 */
#include "app/modules/ToolTip/Fashion/FashionPreview.h"

#include "app/common/ModelUrls.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/basic/SpxSprite.h"
#include "app/gamebase/pvui/basic/Widget.h"
#include "app/gamebase/pvui/public/Aura.h"
#include "app/gamedefine/client/ResType.h"
#include "app/gamedefine/server/RoleDef.h"
#include "app/managers/ResManager.h"
#include "app/modules/Map/PublicMapEntity.h"
#include "app/modules/Player/PlayerCache.h"
#include "config/Careers.h"
#include "config/Items.h"
#include "schema/remote/gamedef.h"

using Proto::Public::EEquip;
using namespace MapDefines::ModelUrls;

namespace {

int getBodyModel(std::optional<int> career) {
  using enum Define::ESexType;
  // Without a career the player's own sex decides. A career that the table doesn't have counts as
  // male.
  if (!career) return Define::modelOf(Cache::playerCache().getSex());
  const Career* const school = t_career::find(*career);
  return Define::modelOf(number(school && !school->male ? enSexGirl : enSexBoy));
}

// The figure starts from a bare entity record with just a career and a body model; the look is
// added afterwards according to its type. A type that the switch doesn't name leaves the figure
// without the look.
pv::Node::Ptr newFigure(const ItemRow& look, std::optional<int> career) {
  const auto type = static_cast<EEquip>(look.type);
  Proto::BroadCast::SEntityInfo record;
  record.career = career.value_or(Cache::playerCache().getEntityInfo().career);
  record.modelId = getBodyModel(career);
  UIPublic::PlayerEntityParams params{.scale = 1.1, .isKing = true};
  if (type == EEquip::EEquipFashionWeapon)  // at rest it would hang behind the back
    params.face = MapDefines::ModelFaces::FACE_FIGHT_F;
  auto figure = UIPublic::newPlayerEntity(record, params);
  const auto addBehind = [&](double y) {
    const Model* const model = modelResReader::getModelConfig(look.modelId);
    // A skeleton model, or one without a config, is not drawn as an aura, and the figure is shown
    // without it.
    if (!model || model->kind == ModelSkeleton::MODEL_RES_SKELETON) return;
    const auto aura = UIPublic::newAura(*model);
    aura->setPositionY(y);
    // The negative z-order draws the aura behind the figure itself.
    figure->addChild(aura, -1);
  };

  switch (type) {
    case EEquip::EEquipFashion:
      figure->updateEquipment(Define::PropActor::P_CLOTHES, look.modelId);
      break;
    case EEquip::EEquipFashionWeapon:
      figure->updateEquipment(Define::PropActor::P_WEAPON, look.modelId);
      break;
    case EEquip::EEquipWing:
      addBehind(95);
      break;
    case EEquip::EEquipFashionHalo:
      addBehind(100);
      break;
    default:
      break;
  }
  return figure;
}

/// The look that stands on the pedestal, whose middle is its origin. Null for a track without a source.
pv::Node::Ptr newModel(const ItemRow& look, std::optional<int> career) {
  switch (static_cast<EEquip>(look.type)) {
    case EEquip::EEquipFashionTrack: {
      const Model* track = getTrackModelInfo(look.modelId, DEFAULT_TRACK);
      if (!track || track->src.empty()) return nullptr;
      return PVUI::newSpxSprite({.src = track->src, .scale = track->uiScale});
    }
    case EEquip::EEquipFashionLight: {
      const Model* model = getFootRingModelInfo(look.modelId, DEFAULT_FOOT_RING);
      return model ? UIPublic::newAura(*model) : nullptr;
    }
    default:
      return newFigure(look, career);
  }
}

}  // namespace

pv::Node::Ptr newFashionPreview(const ItemRow& look, std::optional<int> career) {
  constexpr pv::Size size{230, 210};
  constexpr pv::Point middle{size.width / 2, 36};
  auto preview = PVUI::newWidget({.width = size.width, .height = size.height});
  preview->addChild(PVUI::newSprite(
      {.x = middle.x, .y = middle.y, .src = ResManager::getRes(ResType::PUBLIC, "dec_ride1")}));
  if (const auto model = newModel(look, career)) {
    // A position that the model already has is kept as an offset from the pedestal's middle, which
    // lies at (115, 36), so this must add to it and not replace it.
    model->setPosition(middle + model->getPosition());
    preview->addChild(model);
  }
  return preview;
}
