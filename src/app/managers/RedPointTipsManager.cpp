/*
 * Holds on/off states by id and, separately, draws red points on nodes. `setRedPointState` stores
 * a state and raises an event but touches no node; a view reads the state and passes it to
 * `updateRedPoint`. The point and its label are found again by their node names, so repeated calls
 * change them instead of adding more.
 */
#include "app/managers/RedPointTipsManager.h"

#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/EventType.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/Cache.h"

using namespace pv;

namespace RedPointTipsManager {
namespace {

// A child of this name is taken for the red point, so no other child of such a node may bear it.
constexpr const char* POINT_NAME = "imgRed";
constexpr const char* TEXT_NAME = "redNum";
constexpr int POINT_Z = 99;
constexpr double CORNER_INSET = 10;

struct State {
  std::map<int, bool> redPoints;
};

State& state() { return Cache::ofRole<State>(); }

Node::Ptr addPoint(Node& node, std::optional<Point> pos) {
  const Size size = node.getContentSize();
  const auto point = PVUI::newSprite({.src = ResDefine::COMMON_RED_POINT, .isFrame = true});
  point->setName(POINT_NAME);
  // Without a position, a node of 100 by 80 gets its point at 90, 70.
  point->setPosition(pos.value_or(Point{size.width - CORNER_INSET, size.height - CORNER_INSET}));
  node.addChild(point, POINT_Z);
  return point;
}

// No text removes the label, whereas an empty one keeps it and shows nothing.
void setText(Node& point, const std::optional<std::string>& text) {
  auto label = std::dynamic_pointer_cast<Label>(point.getChildByName(TEXT_NAME));
  if (!text) return removeNode(label);
  if (!label) {
    const Size size = point.getContentSize();
    label = PVUI::newLabel({.x = size.width / 2,
                            .y = size.height / 2,
                            .anchorPoint = PVUI::POINT_CENTER,
                            .style = {.size = 20, .color = Color{255, 246, 224}, .outline = 2}});
    label->setName(TEXT_NAME);
    point.addChild(label);
  }
  label->setString(*text);
}

}  // namespace

void setRedPointState(int id, bool isOn) {
  state().redPoints[id] = isOn;
  EventDispatcher::dispatchEvent(EventType::PUBLIC_RED_POINT_UPDATE);
}

// Lets callers tell an id that was switched off from one that was never set.
std::optional<bool> getRedTip(int id) {
  const auto found = state().redPoints.find(id);
  return found != state().redPoints.end() ? std::optional(found->second) : std::nullopt;
}

const std::map<int, bool>& getRedTipMap() { return state().redPoints; }

Node::Ptr updateRedPoint(const RedPoint& args) {
  // A missing node is an error even when the point is only to be hidden.
  if (!args.node) throw Error("redPoint parent cant't be nil");
  Node::Ptr point = args.node->getChildByName(POINT_NAME);
  if (!args.visible) {
    removeNode(point);
    return nullptr;
  }
  if (!point) point = addPoint(*args.node, args.pos);
  // Applied at each call: leaving out `text` removes a number set earlier.
  setText(*point, args.text);
  return point;
}

}  // namespace RedPointTipsManager
