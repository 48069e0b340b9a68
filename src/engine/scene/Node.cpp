/*
 * Keeps the tree of nodes, works out where they stand on the screen, and sends their enter, exit
 * and clean-up events. Both child lists are filled through `adopt` and emptied through `release`,
 * which keep `parent_` and the z order right and take the branch on or off stage. Handlers may
 * change the tree in the middle of this, so the walks that call them go over copies and check
 * `parent_` and `running_` again. Drawing goes the other way round from events: a `DrawState` is
 * handed down from parent to child, and each node multiplies its own part onto it.
 */
#include "engine/scene/Node.h"

#include <atomic>
#include <deque>
#include <limits>
#include <numbers>

#include "engine/core/App.h"
#include "engine/scene/Action.h"
#include "engine/scene/Stage.h"

namespace pv {
namespace {

std::size_t liveNodes = 0;

}  // namespace

struct Node::Extras {
  std::vector<std::pair<Event, std::function<void()>>> handlers;
  // Seconds gathered since `onTimeLoop` last called its callback.
  double loopSum = 0;
  std::any tapMeaning;
};

Node::Node() { ++liveNodes; }

Node::~Node() {
  --liveNodes;
  // Runs while the members of the node still exist; the destructor of the base comes only after
  // they are gone.
  Owner::cancelAll();
  // Somebody else may still hold a child, whose pointer to this node would dangle.
  for (const auto* list : {&children_, &protected_})
    for (const auto& child : *list) child->parent_ = nullptr;
}

std::size_t Node::live() { return liveNodes; }

Node::Extras& Node::extras() {
  if (!extras_) extras_ = std::make_unique<Extras>();
  return *extras_;
}

std::any& Node::tapMeaning() { return extras().tapMeaning; }

void Node::setContentSize(Size size) {
  // An unchanged size tells nobody, so a layout that sets the same size again comes to rest.
  if (size_ == size) return;
  size_ = size;
  sizeChanged();
  if (parent_) parent_->childrenChanged();
}

Transform Node::toParent() const {
  // Scale and rotation pivot on the anchor, which lies at the position.
  const double ax = anchor_.x * size_.width, ay = anchor_.y * size_.height;
  Transform t{scaleX_, 0, 0, scaleY_, 0, 0};
  if (rotation_ != 0) {
    // Degrees count clockwise, but y points up, hence the minus. At 90 degrees and scale 1 the
    // sine is -1, so a and b become 0 and -1: the node's x axis points down.
    const double angle = -rotation_ * std::numbers::pi / 180, cosine = std::cos(angle),
                 sine = std::sin(angle);
    t = {cosine * scaleX_, sine * scaleX_, -sine * scaleY_, cosine * scaleY_, 0, 0};
  }
  // Shifts the node so that its anchor lands on the position. With anchor (0.5, 0.5), size 100 x
  // 40, scale 2 and position (300, 200), tx is 300 - 2 * 50 = 200 and ty is 200 - 2 * 20 = 160.
  t.tx = position_.x - t.a * ax - t.c * ay;
  t.ty = position_.y - t.b * ax - t.d * ay;
  return t;
}

Transform Node::toScreen() const {
  Transform t = toParent();
  // Each parent is multiplied from the left, since a point passes through the innermost transform
  // first.
  for (const Node* node = parent_; node; node = node->parent_) t = node->toParent() * t;
  return t;
}

Rect Node::screenRect() const { return toScreen().apply(Rect{0, 0, size_.width, size_.height}); }

bool Node::hitTest(Point onScreen) const {
  // The point is taken into the node's own space, so a turned or scaled node is tested by its real
  // outline.
  return Rect{0, 0, size_.width, size_.height}.contains(convertToNodeSpace(onScreen));
}

bool Node::isShown() const {
  if (!running_) return false;
  for (const Node* node = this; node; node = node->parent_)
    if (!node->visible_) return false;
  return true;
}

void Node::setHSB(double hue, double saturation, double brightness) {
  effect_.hue = hue;
  effect_.saturation = saturation;
  effect_.brightness = brightness;
}

void Node::sort(std::vector<Ptr>& list) {
  const auto byZ = [](const Ptr& a, const Ptr& b) { return a->z_ < b->z_; };
  // Stable, so that nodes with the same z keep their order.
  if (!std::is_sorted(list.begin(), list.end(), byZ)) std::stable_sort(list.begin(), list.end(), byZ);
}

void Node::adopt(std::vector<Ptr>& list, const Ptr& child, std::int64_t z) {
  if (!child) throw Error("addChild: no child given");
  if (child->parent_) throw Error("addChild: the child \"" + child->name_ + "\" has a parent already");
  // A root above this node has no parent and passes the check before, so the whole way up is
  // searched. A cycle would make such walks endless.
  for (const Node* node = this; node; node = node->parent_)
    if (node == child.get()) throw Error("addChild: a node can't stand below itself");
  child->parent_ = this;
  child->z_ = z;
  // A new child is drawn after those with the same z.
  list.insert(std::upper_bound(list.begin(), list.end(), z,
                               [](std::int64_t value, const Ptr& n) { return value < n->z_; }),
              child);
  childrenChanged();
  // Off stage the child just waits: it enters with this node in `enterBranch`.
  if (!running_) return;
  child->enterBranch();
  // An enter handler may have removed the child again.
  if (child->parent_ == this && child->running_) child->finishEntering();
}

void Node::release(std::vector<Ptr>& list, const Ptr& child, bool cleanup) {
  const auto found = std::find(list.begin(), list.end(), child);
  // A child that isn't in this list is passed over in silence; `removeFromParent` relies on it to
  // try both lists.
  if (found == list.end()) return;
  // `child` may refer to a pointer that a handler resets, so a copy is used from here on.
  const Ptr held = *found;
  // Keeps this node alive while handlers run, and is merely null if no shared pointer owns it.
  const Ptr self = weak_from_this().lock();
  keepUntilFrameEnd(held);
  // Exit and clean-up come while `parent_` is still set, so their handlers can reach the tree
  // above.
  if (held->running_) held->exitBranch();
  if (held->parent_ != this) return;  // an exit handler has removed it already
  if (cleanup) held->cleanBranch();
  // Searched again, because handlers may have changed the list and left `found` invalid.
  if (const auto still = std::find(list.begin(), list.end(), held); still != list.end()) list.erase(still);
  if (held->parent_ == this) held->parent_ = nullptr;
  childrenChanged();
}

void Node::addChild(const Ptr& child, std::int64_t z, std::int64_t tag) {
  if (child) child->tag_ = tag;
  adopt(children_, child, z);
}

void Node::removeChild(const Ptr& child, bool cleanup) { release(children_, child, cleanup); }

void Node::removeAllChildren(bool cleanup) {
  // `release` shortens the list, so the loop needs a copy. A child that a handler has removed
  // meanwhile is not found and does no harm.
  const auto children = children_;
  for (const auto& child : children) release(children_, child, cleanup);
}

void Node::removeChildByTag(std::int64_t tag, bool cleanup) { removeChild(getChildByTag(tag), cleanup); }

std::vector<Node::Ptr> Node::getChildren() const { return children_; }

Node::Ptr Node::getChildByTag(std::int64_t tag) const {
  for (const auto& child : children_)
    if (child->tag_ == tag) return child;
  return nullptr;
}

Node::Ptr Node::getChildByName(std::string_view name) const {
  for (const auto& child : children_)
    if (child->name_ == name) return child;
  return nullptr;
}

Node::Ptr Node::findByName(std::string_view name) const {
  // A queue gives the order by depth. Plain pointers will do, as no handler runs during the
  // search.
  std::deque<const Node*> level{this};
  while (!level.empty()) {
    const Node* node = level.front();
    level.pop_front();
    for (const auto* list : {&node->children_, &node->protected_})
      for (const auto& child : *list) {
        if (child->name_ == name) return child;
        level.push_back(child.get());
      }
  }
  return nullptr;
}

void Node::removeFromParent(bool cleanup) {
  if (!parent_) return;
  const Ptr self = shared_from_this();
  Node* const parent = parent_;
  // Not through the parent's `removeChild`, since a control looks for children in an inner node.
  parent->release(parent->children_, self, cleanup);
  // A node that was not among the ordinary children still has its parent here, so it is looked for
  // among the protected ones.
  if (parent_ == parent) parent->release(parent->protected_, self, cleanup);
}

void Node::setLocalZOrder(std::int64_t z) {
  if (z_ == z) return;
  if (!parent_) {
    z_ = z;
    return;
  }
  // A walking crowd does this in every frame, so a child only swaps places with those that it passes.
  auto& siblings = parent_->children_;
  // The binary search needs the list sorted by the old z, so `z_` may change only after it.
  const auto equals = std::ranges::equal_range(siblings, z_, {}, [](const Ptr& node) { return node->z_; });
  auto at = std::ranges::find_if(equals, [this](const Ptr& node) { return node.get() == this; });
  z_ = z;
  // Not among the ordinary children, so it is a protected one.
  if (at == equals.end()) {
    sort(parent_->protected_);
  } else {
    // With z 1, 3, 3, 5 and the first 3 becoming 4, it passes the other 3 and stops before the 5.
    // Coming from below it stops before those of equal z, coming from above behind them, as a
    // stable sort would do.
    for (; at + 1 != siblings.end() && at[1]->z_ < z; ++at) std::iter_swap(at, at + 1);
    for (; at != siblings.begin() && at[-1]->z_ > z; --at) std::iter_swap(at, at - 1);
  }
  parent_->childrenChanged();
}

void Node::addProtectedChild(const Ptr& child, std::int64_t z) { adopt(protected_, child, z); }
void Node::removeProtectedChild(const Ptr& child, bool cleanup) { release(protected_, child, cleanup); }

std::vector<Node::Ptr> Node::branch() const {
  std::vector<Ptr> all;
  all.reserve(protected_.size() + children_.size());
  all.insert(all.end(), protected_.begin(), protected_.end());
  all.insert(all.end(), children_.begin(), children_.end());
  return all;
}

void Node::on(Event event, std::function<void()> handler) {
  extras().handlers.emplace_back(event, std::move(handler));
}

void Node::fire(Event event) {
  const Ptr self = weak_from_this().lock();
  switch (event) {
    case Enter:
      guard([this] { entered(); });
      break;
    case EnterFinished:
      guard([this] { enterFinished(); });
      break;
    case Exit:
      guard([this] { exited(); });
      break;
    case Cleanup:
      guard([this] { cleanedUp(); });
      break;
  }
  // Asked after the hook, so that handlers which the hook adds are called as well.
  if (!extras_ || extras_->handlers.empty()) return;
  // A handler may call `on`; what it adds waits for the next event.
  const auto handlers = extras_->handlers;
  for (const auto& [when, handler] : handlers)
    if (when == event) guard(handler);
}

void Node::enterBranch() {
  if (running_) return;
  // Set before the children enter, so that a child added by one of their handlers enters at once
  // through `adopt`.
  running_ = true;
  for (const auto& child : branch())
    if (child->parent_ == this && running_) child->enterBranch();
  if (!running_) return;
  // Must follow the change of `running_`, from which `timersPaused` answers.
  updateTimersPaused();
  fire(Enter);
}

void Node::finishEntering() {
  // A second round, begun when the whole branch has had its `Enter`.
  for (const auto& child : branch())
    if (child->parent_ == this && child->running_) child->finishEntering();
  if (running_) fire(EnterFinished);
}

void Node::exitBranch() {
  if (!running_) return;
  for (const auto& child : branch())
    if (child->parent_ == this) child->exitBranch();
  // A child's exit handler may have taken this node off stage already; `Exit` must not fire twice.
  if (!running_) return;
  running_ = false;
  updateTimersPaused();
  fire(Exit);
}

void Node::cleanBranch() {
  // A clean-up handler may remove an ancestor, which cleans this branch again.
  if (std::exchange(cleaning_, true)) return;
  for (const auto& child : branch())
    if (child->parent_ == this) child->cleanBranch();
  if (std::exchange(worked_, false)) {
    stopAllActions();
    Stage::forget(*this);
  }
  cancelAll();
  fire(Cleanup);
  cleaning_ = false;
}

void Node::setUpdate(std::function<void(double)> update, int priority) {
  worked_ = true;
  Stage::setUpdate(*this, std::move(update), priority);
}

void Node::setAfterUpdate(std::function<void()> call, int priority) {
  worked_ = true;
  Stage::setAfterUpdate(*this, std::move(call), priority);
}

Timer Node::onNextFrame(std::function<void(const Ptr&)> callback) {
  if (!callback) return {};
  // The callback gets its shared pointer only when it is called. Capturing one would keep the node
  // alive until then.
  return onNextFrame([this, callback = std::move(callback)] { callback(shared_from_this()); });
}

void Node::onTimeFrame(TimeFrame args) {
  // Runs as an action, so `stopAllActions` ends it too.
  if (args.callback) runAction(Act::sequence({Act::delay(0.1), Act::call(std::move(args.callback))}));
}

void Node::onTimeLoop(std::function<void(double)> callback, double dur) {
  if (!callback) return;
  extras();
  // Takes the node's only update, so a later `setUpdate` ends the loop.
  setUpdate([this, callback = std::move(callback), dur](double seconds) {
    double& sum = extras().loopSum;
    sum += seconds;
    // The small margin makes up for rounding: ten steps of 0.05 add up to slightly less than 0.5.
    // The callback gets the whole sum, so steps of 0.2 with `dur` 0.5 give one call with 0.6, and
    // counting starts again at 0.
    if (sum + 1e-9 >= dur) callback(std::exchange(sum, 0.0));
  });
}

DrawState Node::stateFor(const DrawState& parent) const {
  DrawState state;
  state.transform = parent.transform * toParent();
  state.opacity = parent.opacity * opacity_ / 255;
  state.red = parent.red * color_.r / 255;
  state.green = parent.green * color_.g / 255;
  state.blue = parent.blue * color_.b / 255;
  // Effects don't mix: one from above replaces the node's own.
  state.effect = parent.effect.none() ? effect_ : parent.effect;
  return state;
}

void Node::visit(Canvas& canvas, const DrawState& parent) {
  // `lift` puts a node with a global z aside together with its parent's state; `Scene::drawAll`
  // visits it again later.
  if (visible_ && !Stage::lift(*this, parent)) drawBranch(canvas, stateFor(parent));
}

void Node::drawBranch(Canvas& canvas, const DrawState& own) {
  if (children_.empty() && protected_.empty()) return draw(canvas, own);

  DrawState inner = own;
  // Without the cascade the children start at full opacity, which also drops what came from
  // further above. The same goes for the tint.
  if (!cascadeOpacity_) inner.opacity = 1;
  if (!cascadeColor_) inner.red = inner.green = inner.blue = 1;
  std::size_t i = 0;
  // Relies on the list being sorted by z: those below 0 lie under the node's own picture, the rest
  // above the protected children.
  for (; i < children_.size() && children_[i]->z_ < 0; ++i) children_[i]->visit(canvas, inner);
  draw(canvas, own);
  for (const auto& child : protected_) child->visit(canvas, inner);
  for (; i < children_.size(); ++i) children_[i]->visit(canvas, inner);
}

}  // namespace pv
