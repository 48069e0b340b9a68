// Drag and drop between nodes.
#pragma once

#include <any>
#include <functional>

#include "engine/scene/Node.h"

namespace DragManager {

inline constexpr std::int64_t DRAGMANAGER_TAG = 10000;

/// Enables dragging in the running scene. Without it the functions below do nothing.
void startListener();
void removeListener();

/// Starts a drag; call it while a finger is down. `image` follows the finger, by default a copy of the
/// widget's look. `callBack` is called after any drop, if the widget still exists.
void doDrag(const pv::Node::Ptr& widget, std::any data = {}, std::function<void()> callBack = {},
            const pv::Node::Ptr& image = {});
/// Cancels this widget's drag.
void removeDragNode(const pv::Node::Ptr& widget);

struct Event {
  enum Kind { Enter, Exit, Drop } kind;
  std::any data = {};    // only for `Drop`, like `point`
  pv::Point point = {};  // on the screen
};
using OnAccept = std::function<void(const Event&)>;
/// Makes the widget a drop target.
void acceptDrag(const pv::Node::Ptr& widget, OnAccept onAccept);
void removeAcceptDrag(const pv::Node::Ptr& widget);

}  // namespace DragManager
