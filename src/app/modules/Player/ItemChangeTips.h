#pragma once

#include <map>
#include <optional>

#include "app/modules/Player/ItemUpdateEvents.h"

/// Tells the player what a pushed update has added to the slot bag or taken from it. Create it before the
/// update is applied, and call `show` afterwards. Items that only changed their slot are not mentioned.
class ItemChangeTips {
 public:
  explicit ItemChangeTips(const Proto::Game::SSeqPlayerItemUpdate& push);
  void show() const;

 private:
  int updateCode_;
  std::map<int, std::optional<ItemData>> before_;  // by slot
};
