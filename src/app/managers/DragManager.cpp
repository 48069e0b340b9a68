/*
 * A drag runs through one invisible `Layer` over the scene: `doDrag` gives it a widget and an
 * image, its touch handler moves the image with the finger, and nodes registered by `acceptDrag`
 * hear `Enter`, `Exit` or `Drop`. `startListener` has to come first, and `doDrag` takes effect
 * only between touch down and touch up. Lifting the finger and `removeDragNode` both end in
 * `finish`. Widgets and targets are held weakly, so a drag doesn't keep them alive.
 */
#include "app/managers/DragManager.h"

#include "app/gamebase/pvui/Style.h"
#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/Widget.h"

using namespace pv;

namespace DragManager {
namespace {

using What = Event;  // nodes have an `Event` of their own

/// Draws another node a second time, for as long as that exists.
class Mirror : public Node {
 public:
  // The size is copied once, so the overlap test uses the widget's size at the start of the drag.
  explicit Mirror(const Node::Ptr& node) : node_(node) { Node::setContentSize(node->getContentSize()); }
  void draw(Canvas& canvas, const DrawState& state) override {
    if (const auto node = node_.lock()) node->drawBranch(canvas, state);
  }

 private:
  std::weak_ptr<Node> node_;
};

/// Lies above the whole scene and follows each touch without keeping it from what lies beneath.
class Layer : public Widget {
 public:
  void build() override {
    setAnchorPoint({0, 0});
    setContentSize(winSize());
    setTouchEnabled(true);
    setSwallowTouches(false);
    onTouch([this](Widget&, TouchPhase phase) { touch(phase); });
  }

  void start(const Node::Ptr& widget, std::any data, std::function<void()> callBack, const Node::Ptr& image) {
    // Refused unless a finger is down, no other drag is running and there is a widget.
    if (!ready_ || image_ || !widget) return;
    widget_ = widget;
    data_ = std::move(data);
    callBack_ = std::move(callBack);
    image_ = image ? image : make<Mirror>(widget);
    image_->setAnchorPoint(PVUI::POINT_CENTER);
    // The offset is added on the screen, before conversion: a finger at (200, 300) puts the
    // image's centre at (200, 335).
    image_->setPosition(convertToNodeSpace(finger_ + Point{0, 35}));
    image_->setScale(1.1);
    addChild(image_);
  }

  void stop(const Node::Ptr& widget) {
    if (image_ && widget_.lock() == widget) finish();
  }

  void accept(const Node::Ptr& widget, OnAccept onAccept) {
    if (!widget || !onAccept) return;
    // Registering a widget again replaces its callback and moves it to the end of the search
    // order.
    forget(widget);
    receivers_.push_back({widget, std::move(onAccept)});
  }
  void refuse(const Node::Ptr& widget) {
    // A target that withdraws while the image is over it gets no `Exit`.
    if (hovered_.lock() == widget) hovered_.reset();
    forget(widget);
  }

 private:
  struct Receiver {
    std::weak_ptr<Node> node;
    OnAccept onAccept;
  };

  void touch(TouchPhase phase) {
    if (phase == TouchPhase::Began) {
      finger_ = getTouchBeganPosition();
      ready_ = true;
    } else if (phase == TouchPhase::Moved) {
      // The finger is tracked even without a drag, so that `start` finds its current place. From
      // (100, 100) to (108, 95) the image moves by (8, -5).
      const Point way = getTouchMovePosition() - std::exchange(finger_, getTouchMovePosition());
      if (!image_) return;
      image_->setPosition(image_->getPosition() + way);
      hover();
    } else {
      if (phase == TouchPhase::Ended) finger_ = getTouchEndPosition();
      ready_ = false;
      finish();
    }
  }

  /// The drop target under the dragged image. The current one is kept as long as it is under the image.
  Node::Ptr underImage() {
    std::erase_if(receivers_, [](const Receiver& receiver) { return receiver.node.expired(); });
    if (const auto hovered = hovered_.lock(); hovered && isUnderImage(*hovered)) return hovered;
    // Where targets overlap, the one registered first wins.
    for (const Receiver& receiver : receivers_)
      if (const auto node = receiver.node.lock(); node && isUnderImage(*node)) return node;
    return nullptr;
  }
  bool isUnderImage(const Node& node) const {
    if (!node.isRunning()) return false;
    const Size size = node.getContentSize(), own = image_->getContentSize();
    // Two opposite corners are taken into the image's own space, which allows for its scale. A
    // mirrored node may swap them, hence min and abs: (50, 80) and (10, 20) give a 40 by 60
    // rectangle at (10, 20).
    const Point a = image_->convertToNodeSpace(node.convertToWorldSpace({0, 0})),
                b = image_->convertToNodeSpace(node.convertToWorldSpace({size.width, size.height}));
    const Rect there{std::min(a.x, b.x), std::min(a.y, b.y), std::abs(a.x - b.x), std::abs(a.y - b.y)};
    return !there.intersection({0, 0, own.width, own.height}).empty();
  }

  void hover() {
    const auto before = hovered_.lock(), now = underImage();
    if (before && before != now) {
      // The next target is entered when the finger moves again.
      hovered_.reset();
      tell(before, {What::Exit});
    } else if (!before && now) {
      hovered_ = now;
      tell(now, {What::Enter});
    }
  }

  void finish() {
    if (!image_) return;
    // A callback below may remove the layer; this keeps it alive until the end.
    const auto self = shared_from_this();
    const auto hovered = hovered_.lock();
    // The overlap test needs the image, so it comes before the removal.
    const bool dropped = hovered && underImage() == hovered;
    hovered_.reset();
    removeNode(image_);
    const auto widget = widget_;
    // The callbacks run last and on local copies, so they may change the members freely.
    const std::any data = std::exchange(data_, {});
    const auto callBack = std::exchange(callBack_, nullptr);
    if (hovered) tell(hovered, dropped ? What{What::Drop, data, finger_} : What{What::Exit});
    // Called whether or not a target took the drop, but not if the source has left the scene.
    if (const auto source = widget.lock(); callBack && source && source->isRunning()) callBack();
  }

  void tell(const Node::Ptr& node, const What& event) {
    if (!node->isRunning()) return;
    // The callback is copied before the call, since it may change `receivers_` and so destroy the
    // stored one.
    for (const Receiver& receiver : receivers_)
      if (receiver.node.lock() == node) return OnAccept(receiver.onAccept)(event);
  }
  void forget(const Node::Ptr& widget) {
    std::erase_if(receivers_, [&](const Receiver& receiver) { return receiver.node.lock() == widget; });
  }

  bool ready_ = false;  // a finger is down
  Point finger_;
  Node::Ptr image_;  // while something is dragged
  std::weak_ptr<Node> widget_, hovered_;
  std::any data_;
  std::function<void()> callBack_;
  std::vector<Receiver> receivers_;
};

struct State {
  std::weak_ptr<Layer> layer;
};

std::shared_ptr<Layer> layer() {
  const auto layer = moduleState<State>().layer.lock();
  // A layer left in a scene that no longer runs counts as none, so `startListener` can make a new
  // one.
  return layer && layer->isRunning() ? layer : nullptr;
}

std::shared_ptr<Layer> started() {
  auto found = layer();
  if (!found) Log::line("DragManager: call startListener first");
  return found;
}

}  // namespace

void startListener() {
  const auto scene = Scene::running();
  if (layer() || !scene) return;
  const auto made = make<Layer>();
  scene->addChild(made, 99999, DRAGMANAGER_TAG);
  moduleState<State>().layer = made;
}

void removeListener() {
  if (const auto found = layer()) found->removeFromParent();
}

void doDrag(const Node::Ptr& widget, std::any data, std::function<void()> callBack, const Node::Ptr& image) {
  if (const auto found = started()) found->start(widget, std::move(data), std::move(callBack), image);
}
void removeDragNode(const Node::Ptr& widget) {
  if (const auto found = started()) found->stop(widget);
}
void acceptDrag(const Node::Ptr& widget, OnAccept onAccept) {
  if (const auto found = started()) found->accept(widget, std::move(onAccept));
}
void removeAcceptDrag(const Node::Ptr& widget) {
  if (const auto found = started()) found->refuse(widget);
}

}  // namespace DragManager
