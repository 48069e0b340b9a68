// Events that follow a pushed update of items.
#pragma once

#include <optional>
#include <vector>

#include "app/gamebase/item/ItemData.h"
#include "app/gamedefine/client/EventType.h"
#include "schema/remote/gamemsg.h"

struct EventType::PackUpdated {
  Proto::Game::SPlayerItemUpdate value = {};
};
struct EventType::PackItemAmount {
  std::optional<Proto::Game::SPlayerItemUpdate> value = {};  // only with `PACK_ITEM_AMOUNT_TITLE_ITEM`
};
/// The prizes of a draw activity.
struct EventType::ActivityRewardPush {
  int code = 0;  // the update code, which tells the activity
  std::vector<Proto::Game::SPlayerItemUpdate> playerItemUpdates = {};
};
/// Gained items that are to be shown as cells.
struct EventType::ItemshowUpdateEvent {
  std::vector<ItemData> items = {};
};
