// The pop-up panels of the main interface, which appear one after another.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "app/gamebase/item/ItemData.h"
#include "app/gamebase/pvui/basic/SpxSprite.h"
#include "app/gamedefine/client/EventType.h"

/// What the panel that offers a new item shows.
struct GetTipParams {
  ItemData itemData{0};
  std::string sprSrc = {};  // the animation on the item; default: a flash
  /// Default: a circle follows the animation.
  std::vector<PVUI::SpxSpriteParams::OnEnterFrame> enterFrameInfo = {};
  bool isItemName = false;                 // shows the name instead of the power
  std::optional<std::int64_t> power = {};  // default: what wearing the item would add
  std::function<void(const GetTipParams&)> onClick = {};
};

struct EventType::PublicShowNodeTip {
  std::string key;  // a request without one, or with one that is queued, is ignored
  int id = 100;     // the group; a lower one goes first
  /// Default: a get tip. The panel closes by removing itself.
  std::function<pv::Node::Ptr(const GetTipParams&)> creator = {};
  /// Whether a panel that had to wait is still wanted.
  std::function<bool(const ItemData&)> recheck = {};
  GetTipParams creatorParams = {};
};

struct EventType::PublicRemoveNodeTip {
  std::string key;
};
