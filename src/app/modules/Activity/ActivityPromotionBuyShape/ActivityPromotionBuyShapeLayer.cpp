/*
 * Fills the layout with up to four tiles from the cached offer and keeps them up to date. The
 * first usable offer creates the tiles, and later pushes only refresh them.
 */
#include "app/modules/Activity/ActivityPromotionBuyShape/ActivityPromotionBuyShapeLayer.h"

#include "app/gamebase/item/ItemConfig.h"
#include "app/modules/Activity/ActivityComs.h"
#include "app/modules/Activity/ActivityPromotionBuyShape/ActivityPromotionBuyShapeCache.h"
#include "app/modules/Activity/ActivityPromotionBuyShape/BuyShapeTile.h"
#include "app/modules/Player/PlayerCache.h"
#include "schema/remote/command.h"

using Cache::promotionBuyShapeCache;

static constexpr std::size_t MOST_TILES = 4;

void ActivityPromotionBuyShapeLayer::entered() {
  listen(Proto::Command::EPublicCommand::ECmdPublicPromotionBuyShopNewShape,
         &ActivityPromotionBuyShapeLayer::update);
  // Catches up with an offer that arrived while the layer wasn't listening.
  update();
}

void ActivityPromotionBuyShapeLayer::update() {
  const auto& offer = promotionBuyShapeCache().getPromotionBuyShapeData();
  if (!offer) return;
  ui.setChild("time", ActivityComs::newLeftTime({.endDt = offer->endSec}));
  // If no item was usable, the list stays empty and the next update tries again.
  if (tiles_.empty()) return addTiles();
  for (const Place& place : tiles_)
    if (place.index < offer->Items.size()) place.tile->refresh(offer->Items[place.index]);
}

void ActivityPromotionBuyShapeLayer::addTiles() {
  const auto& offer = *promotionBuyShapeCache().getPromotionBuyShapeData();
  for (std::size_t index = 0; index < offer.Items.size() && tiles_.size() < MOST_TILES; ++index) {
    const ItemRow* item = ItemConfig::getInfoByCode(offer.Items[index].itemCode);
    // Career 0 suits everybody. If the second item is skipped, "tile_2" holds index 2 of the
    // offer, which is why `Place` keeps the index.
    if (!item || (item->career != 0 && item->career != Cache::playerCache().getCareer())) continue;
    const auto tile = pv::make<BuyShapeTile>(offer.Items[index]);
    tiles_.push_back({index, tile});
    ui.setChild("tile_" + std::to_string(tiles_.size()), tile);
  }
}
