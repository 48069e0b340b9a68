/*
 * Makes a node with one sprite for each building in `VillaCache`, placed by its slot and not yet
 * added to a parent.
 */
#include "app/modules/Villa/HousesOnMap.h"

#include "app/gamebase/map/MapUtil.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Villa/VillaCache.h"

pv::Node::Ptr newHousesOnMap(double scale) {
  const auto houses = pv::make<pv::Node>();
  houses->setName("houses");
  for (const VillaBuilding& building : Cache::villaCache().getOtherVillaData()) {
    const BuildingRow* row = villaconfig::findBuilding(building.buildType);
    const EstateConfig::Slot* slot = villaconfig::findSlot(building.slotId);
    // A kind or slot without configuration is left out, and the rest are still drawn.
    if (!row || !slot) continue;
    const pv::Point place = MapDefines::MapUtil::tile2PixelPos(
                                {villaconfig::MAP_ID, double(slot->slotPosX), double(slot->slotPosY)})
                                .point();
    // Place and size shrink together: at `scale` 0.1 the pixel 1400, 2300 becomes 140, 230, and a
    // row scale of 80 gives 0.08.
    houses->addChild(PVUI::newSprite({.x = place.x * scale,
                                      .y = place.y * scale,
                                      .src = ResDefine::getModelPath(row->modelId),
                                      .scale = row->scale / 100.0 * scale}));
  }
  return houses;
}
