/*
 * Shows pop-ups, each in a screen-sized touch layer that is a child of the father node. `show`
 * picks a new or the shared layer, which clears what it held, fills and measures the pop-up, and
 * places it over a cover that catches touches. A touch that ends elsewhere hides the layer, unless
 * the refer node's handler keeps it. The module state knows the layers only weakly. Handlers may
 * close or reopen a layer while they run, hence the copies and the `self` pointers.
 */
#include "app/managers/TopTipManager.h"

#include "app/gamebase/pvui/Beside.h"
#include "app/managers/LayerManager.h"
#include "engine/core/Runtime.h"
#include "engine/scene/Action.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/Widget.h"

using namespace pv;

namespace TopTipManager {
namespace {

/// Covers the screen and feels all touches, but keeps none from what lies beneath.
class Layer : public Widget {
 public:
  explicit Layer(std::optional<Point> start)
      : lastTouch_(start.value_or(Point{winSize().width / 2, winSize().height / 2})) {}

  void build() override {
    setAnchorPoint({0, 0});
    setContentSize(winSize());
    setTouchEnabled(true);
    setSwallowTouches(false);
    setPropagateTouchEvents(false);
    onTouch([this](Widget&, TouchPhase phase) { touch(phase); });
  }

  void show(const Params& params) {
    // Comes first, so that the old pop-up's `AFTER_HIDE` runs before the new handlers are stored.
    // It also detaches `showNode` if this layer holds it already, so the search below finds only
    // another layer.
    clear();
    // The same node may still be open elsewhere.
    if (auto* const other = dynamic_cast<Layer*>(params.showNode->getParent())) other->hide();
    if (params.fill) params.fill();
    popUp_ = params.showNode;
    refer_ = params.referNode;
    onShow_ = params.onShow;
    onTouch_ = params.onTouch;
    scale_ = params.scale;
    id_ = params.id;
    // Index 0 means that no id was given. The refer node's address then serves as one; it is
    // compared, not followed.
    if (id_.index() == 0 && params.referNode) id_ = params.referNode.get();
    place(params.rect        ? *params.rect
          : params.referNode ? params.referNode->screenRect()
                             : Rect{lastTouch_.x, lastTouch_.y, 0, 0});
  }

  // An empty id matches nothing, since `clear` leaves `id_` empty.
  bool holds(const Id& id) const { return isRunning() && isOpen() && id.index() != 0 && id_ == id; }

  void hide() {
    // `removeFromParent` may drop the last owner of this layer.
    const auto self = shared_from_this();
    clear();
    removeFromParent();
  }

 protected:
  /// A pop-up ends when its parent leaves the stage. The refer node is usually leaving too, and is not told.
  void exited() override {
    Widget::exited();
    // Emptied before `hide`, so that `clear` finds no handler to call.
    onShow_ = nullptr;
    hide();
  }

 private:
  // A pop-up that was taken out of the layer from elsewhere counts as closed, though `popUp_`
  // still points to it.
  bool isOpen() const { return popUp_ && popUp_->getParent() == this; }

  void place(const Rect& refer) {
    const Size natural = popUp_->getContentSize(), screen = winSize();
    // A pop-up of 400x300 fits a screen of 1200x800 2.67 times. A wanted scale of 2 is kept, 3
    // becomes 2.67, and a pop-up larger than the screen stays at 1.
    const double fitting = std::min(screen.width / natural.width, screen.height / natural.height);
    const double scale = std::clamp(fitting, 1.0, scale_);
    const Size size{natural.width * scale, natural.height * scale};
    const auto [position, anchor] = PVUI::placeBeside(refer, size);
    // Keeps touches on the pop-up from what lies beneath.
    cover_ = make<Widget>();
    cover_->setContentSize(size);
    cover_->setTouchEnabled(true);
    cover_->setPropagateTouchEvents(false);
    cover_->onTouch([this](Widget& cover, TouchPhase phase) {
      const auto self = shared_from_this();
      // The handler is copied for the call, because it may hide the layer, which empties
      // `onTouch_`.
      if (phase != TouchPhase::Began && isOpen() && onTouch_ &&
          std::function(onTouch_)(cover.getTouchEndPosition()))
        hide();
    });
    for (const Node::Ptr& node : {Node::Ptr(cover_), popUp_}) {
      node->setAnchorPoint(anchor);
      node->setPosition(convertToNodeSpace(position));
    }
    addChild(cover_, 0);
    // A pop-up may close itself as it enters the stage.
    const Node::Ptr popUp = popUp_;
    addChild(popUp, 1);
    if (!isOpen()) return;
    popUp->setScale(0.01);
    popUp->runAction(Act::ease(Act::scaleTo(0.3, scale), Ease::expoOut));
  }

  // Moves the members into locals before anything is called, so that an `AFTER_HIDE` handler can
  // open a new pop-up in this layer without losing it. `open` has to be read first, as it depends
  // on `popUp_`.
  void clear() {
    const bool open = isOpen();
    const Node::Ptr popUp = std::exchange(popUp_, nullptr);
    const auto onShow = std::exchange(onShow_, nullptr);
    const Node::Ptr refer = std::exchange(refer_, {}).lock();
    const bool referred = refer && refer->isRunning();
    onTouch_ = nullptr;
    id_ = {};
    removeNode(cover_);
    if (!open) return;
    popUp->removeFromParent();
    if (referred && onShow) onShow(Phase::AFTER_HIDE);
  }

  void touch(TouchPhase phase) {
    // Noted even with nothing open, since a later `show` without a refer node or area opens here.
    lastTouch_ = phase == TouchPhase::Began   ? getTouchBeganPosition()
                 : phase == TouchPhase::Moved ? getTouchMovePosition()
                                              : getTouchEndPosition();
    if (phase != TouchPhase::Ended || !popUp_) return;
    if (!isOpen()) return clear();
    const auto self = shared_from_this();
    const auto refer = refer_.lock();
    if (refer && onShow_ && refer->hitTest(lastTouch_) && std::function(onShow_)(Phase::BEFORE_HIDE)) return;
    hide();
  }

  Node::Ptr popUp_;
  std::weak_ptr<Node> refer_;
  Id id_;
  double scale_ = 1;
  std::function<bool(Phase)> onShow_;
  std::function<bool(Point)> onTouch_;
  std::shared_ptr<Widget> cover_;
  Point lastTouch_;
};

struct State {
  std::vector<std::weak_ptr<Layer>> layers;  // in the order of their making
  std::weak_ptr<Layer> shared;
};

/// The layers that still exist.
std::vector<std::shared_ptr<Layer>> living() {
  // Also drops dead and detached layers from the state. Callers loop over this copy, so handlers
  // may add layers meanwhile.
  std::vector<std::shared_ptr<Layer>> living;
  auto& layers = moduleState<State>().layers;
  std::erase_if(layers, [&](const auto& weak) {
    const auto layer = weak.lock();
    if (!layer || !layer->getParent()) return true;
    living.push_back(layer);
    return false;
  });
  return living;
}

std::shared_ptr<Layer> newLayer(const Params& params, const Node::Ptr& father) {
  auto layer = make<Layer>(params.curPos);
  father->addChild(layer, LOCAL_Z, TOPTIPMANAGER_TAG);
  moduleState<State>().layers.push_back(layer);
  return layer;
}

// Prefers the layer used last while it is on the stage, even under another father; then one with
// the tag under `father`; then a new one.
std::shared_ptr<Layer> sharedLayer(const Params& params, const Node::Ptr& father) {
  auto& shared = moduleState<State>().shared;
  auto layer = shared.lock();
  if (!layer || !layer->isRunning())
    layer = std::dynamic_pointer_cast<Layer>(father->getChildByTag(TOPTIPMANAGER_TAG));
  if (!layer) layer = newLayer(params, father);
  shared = layer;
  return layer;
}

}  // namespace

void show(const Params& params) {
  const Node::Ptr father = params.father ? params.father : LayerManager::layers().topLayer;
  if (!params.showNode || !father) return;
  (params.create ? newLayer(params, father) : sharedLayer(params, father))->show(params);
}

void hide() {
  for (const auto& layer : living()) layer->hide();
}

void hide(const Id& id) {
  for (const auto& layer : living())
    if (layer->holds(id)) return layer->hide();
}

bool isShow(const Id& id) {
  const auto layers = living();
  return std::any_of(layers.begin(), layers.end(), [&](const auto& layer) { return layer->holds(id); });
}

}  // namespace TopTipManager
