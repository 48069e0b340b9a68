// What `GlobalUtil` offers that needs nodes: effects and the menu about a player.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "app/gamedefine/client/EventType.h"
#include "engine/core/Owner.h"

namespace pv {
class Node;
}

namespace GlobalUtil {

struct EffectParams {
  std::shared_ptr<pv::Node> father = {};
  double x = 0, y = 0;
  std::vector<std::string> src = {};  // ".effect" files, played together; default: a burst of stars
  bool isLoop = false;
  pv::OwnedCallback<> endCallback = {};  // not called for loops or after removal
};
/// The node has no size, and removes itself when all of `src` has played.
std::shared_ptr<pv::Node> playEffect(const EffectParams& params);

/// Opens a menu about another player beside `anchor`. The chosen entry is raised as `MANU_ITEM_TIP`.
void showMenu(const std::vector<EventType::ManuItemTip>& items, const std::shared_ptr<pv::Node>& anchor);

}  // namespace GlobalUtil
