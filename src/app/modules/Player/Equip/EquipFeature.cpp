#include "app/gamebase/mvc/Feature.h"
#include "app/modules/Player/Equip/EquipInlayLayer.h"
#include "app/modules/Player/Equip/EquipWashLayer.h"
#include "app/modules/Player/Equip/GemComposition.h"

// The detail panels open these windows, and the player's controller sends their requests.
FEATURE(Equip) {
  feature.view<EquipInlayLayer>(UIMap::EQUIP_INLAY);
  feature.view<EquipWashLayer>(UIMap::EQUIP_WASH);
  feature.view<GemComposition>(UIMap::EQUIP_GEMCOMPOSITION);
}
