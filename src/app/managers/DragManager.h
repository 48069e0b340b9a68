// Lets the player drag the image of a node and drop it on another.
#pragma once

#include <any>
#include <functional>

#include "engine/scene/Node.h"

namespace DragManager {

inline constexpr std::int64_t DRAGMANAGER_TAG = 10000;

/// Makes the running scene ready for it; without that the functions below do nothing.
void startListener();
void removeListener();

/// Called while a finger is down: from now on an image of the widget follows it. The image is a copy of its
/// looks unless one is given. `callBack` is called at the end, wherever it is dropped, if the widget is still
/// there.
void doDrag(const pv::Node::Ptr& widget, std::any data = {}, std::function<void()> callBack = {},
            const pv::Node::Ptr& image = {});
/// Ends the drag of this widget at once.
void removeDragNode(const pv::Node::Ptr& widget);

struct Event {
  enum Kind { Enter, Exit, Drop } kind;
  std::any data = {};    // of a drop, as all that follows
  pv::Point point = {};  // on the screen
};
using OnAccept = std::function<void(const Event&)>;
/// From now on things can be dropped on the widget.
void acceptDrag(const pv::Node::Ptr& widget, OnAccept onAccept);
void removeAcceptDrag(const pv::Node::Ptr& widget);

}  // namespace DragManager
