#pragma once

#include "app/gamedefine/client/EventType.h"

/// The goods on sale or what may still be bought of them have changed.
FEATURE_EVENT(SHOP_GOODS_CHANGED, ShopGoodsChanged);
struct EventType::ShopGoodsChanged {};
