// Shows a pop-up (a tooltip, a menu) beside a node, and closes it when the player touches anything else.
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
  pv::Node::Ptr showNode = {};           // the pop-up, already at its final size
  pv::Node::Ptr referNode = {};          // the node that it opens beside
  Id id = {};                            // default: the refer node
  std::optional<pv::Rect> rect = {};     // a screen area to open beside, instead of the refer node
  std::optional<pv::Point> curPos = {};  // used without either; default: screen centre
  pv::Node::Ptr father = {};             // default: the top layer
  bool create = false;                   // leaves other pop-ups open
  double scale = 1;                      // less where the screen is too small for it
  /// With `BEFORE_HIDE`: return true to keep the pop-up on a touch of the refer node, which then closes it
  /// itself. With `AFTER_HIDE`: the pop-up has closed.
  std::function<bool(Phase)> onShow = {};
  /// Called when a touch on the pop-up that none of its controls took moves or ends. Return true to close it.
  std::function<bool(pv::Point onScreen)> onTouch = {};
  /// Fills a pop-up that is reused. It runs after the node has left its last layer, which stops its actions,
  /// and before it is measured.
  std::function<void()> fill = {};
};
void show(const Params& params);

/// Hides all pop-ups, or the first one with this id.
void hide();
void hide(const Id& id);
bool isShow(const Id& id);

}  // namespace TopTipManager
