// Puts a pop-up (a tooltip, a menu) beside what it belongs to, and closes it when the player touches anything
// else.
#pragma once

#include <optional>
#include <string>
#include <variant>

#include "engine/scene/Node.h"

namespace TopTipManager {

// Each pop-up lies in a layer of its parent with this tag and order.
inline constexpr std::int64_t TOPTIPMANAGER_TAG = 10001, LOCAL_Z = 9998;

/// A number, a text, or the node that the pop-up belongs to.
using Id = std::variant<std::monostate, std::int64_t, std::string, const pv::Node*>;

enum class Phase { BEFORE_HIDE, AFTER_HIDE };

struct Params {
  pv::Node::Ptr showNode = {};        // the pop-up, as large as it is to be
  pv::Node::Ptr referNode = {};       // what it belongs to
  Id id = {};                         // without one, the refer node is it
  std::optional<pv::Rect> rect = {};  // opens beside this place of the screen, not the refer node
  std::optional<pv::Point> curPos =
      {};                     // opens here when there is neither; at first the middle of the screen
  pv::Node::Ptr father = {};  // the top layer
  bool create = false;        // leaves other pop-ups open
  /// Before: whether a touch on the refer node keeps the pop-up, for those who close it themselves. After: it
  /// is gone.
  std::function<bool(Phase)> onShow = {};
  /// A touch on the pop-up that no control of it took moved or ended; true closes it.
  std::function<bool(pv::Point onScreen)> onTouch = {};
  /// Fills a pop-up that is reused. It runs after the node has left its last layer, which stops its actions,
  /// and before it is measured.
  std::function<void()> fill = {};
};
void show(const Params& params);

/// All of them, or the first one of this id.
void hide();
void hide(const Id& id);
bool isShow(const Id& id);

}  // namespace TopTipManager
