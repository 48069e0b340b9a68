// The scene graph: position, looks, children, events, actions and timers of a node.
#pragma once

#include <any>
#include <array>
#include <string>
#include <vector>

#include "engine/core/Base.h"
#include "engine/core/Owner.h"
#include "engine/draw/PictureEffect.h"

namespace pv {

class Action;
class Canvas;
struct TouchListener;

/// The transform, opacity and tint that a node draws with and passes to its children.
struct DrawState {
  Transform transform;  // from the node to the screen
  double opacity = 1;
  double red = 1, green = 1, blue = 1;
  PictureEffect effect;
  bool add = false;  // additive blending
};

/// Positions are where the anchor lies, counted from the lower-left corner of the parent, y up. Nodes are
/// made with `make<T>()` and held by shared pointers. A removed node lives at least until the end of the
/// frame, so a callback may close its own window; ask `isRunning()` to learn whether a node is still on
/// stage.
///
/// A node is an `Owner`: its timers pause while it is off stage, and its timers and callbacks end when it is
/// cleaned up. The base is virtual, so that a node which is also a listener is one owner.
class Node : public virtual Owner, public std::enable_shared_from_this<Node> {
 public:
  using Ptr = std::shared_ptr<Node>;

  Node();
  ~Node() override;
  Node(const Node&) = delete;
  Node& operator=(const Node&) = delete;
  /// The place for what a constructor can't do: adding children, calling virtual functions.
  virtual void build() {}
  /// The number of nodes that exist, for leak checks.
  static std::size_t live();

  // Place
  Point getPosition() const { return position_; }
  void setPosition(Point position) { position_ = position; }
  void setPosition(double x, double y) { position_ = {x, y}; }
  double getPositionX() const { return position_.x; }
  double getPositionY() const { return position_.y; }
  void setPositionX(double x) { position_.x = x; }
  void setPositionY(double y) { position_.y = y; }
  virtual Size getContentSize() const { return size_; }
  virtual void setContentSize(Size size);
  Point getAnchorPoint() const { return anchor_; }
  virtual void setAnchorPoint(Point anchor) { anchor_ = anchor; }
  double getScaleX() const { return scaleX_; }
  double getScaleY() const { return scaleY_; }
  double getScale() const { return scaleX_; }
  virtual void setScaleX(double scale) { scaleX_ = scale; }
  virtual void setScaleY(double scale) { scaleY_ = scale; }
  void setScale(double scale) {
    setScaleX(scale);
    setScaleY(scale);
  }
  double getRotation() const { return rotation_; }  // degrees, clockwise
  void setRotation(double degrees) { rotation_ = degrees; }
  Transform toParent() const;
  Transform toScreen() const;
  Point convertToWorldSpace(Point inNode) const { return toScreen().apply(inNode); }
  Point convertToNodeSpace(Point onScreen) const { return toScreen().inverse().apply(onScreen); }
  Rect screenRect() const;
  bool hitTest(Point onScreen) const;  // whether the point lies in the node's own rectangle

  // Looks
  bool isVisible() const { return visible_; }
  virtual void setVisible(bool visible) { visible_ = visible; }
  bool isShown() const;  // it and all above it are visible, and it is on stage
  virtual double getOpacity() const { return opacity_; }  // 0 to 255, fractions kept
  virtual void setOpacity(double opacity) { opacity_ = std::clamp(opacity, 0.0, 255.0); }
  virtual Color getColor() const { return color_; }
  virtual void setColor(Color color) { color_ = color; }
  void setCascadeOpacityEnabled(bool on) { cascadeOpacity_ = on; }
  void setCascadeColorEnabled(bool on) { cascadeColor_ = on; }
  bool isDiscolored() const { return effect_.grey; }
  virtual void setDiscolored(bool on) { effect_.grey = on; }
  void setHSB(double hue, double saturation, double brightness);
  void setWhite(double rate) { effect_.white = rate; }

  // Names
  /// The text that the node shows; tests find buttons and labels by it.
  virtual std::string caption() const { return {}; }
  const std::string& getName() const { return name_; }
  void setName(std::string name) { name_ = std::move(name); }
  std::int64_t getTag() const { return tag_; }  // -1: none
  void setTag(std::int64_t tag) { tag_ = tag; }

  // Children. Controls override these to put children into an inner node; the engine bypasses the overrides.
  virtual void addChild(const Ptr& child, std::int64_t z, std::int64_t tag);
  void addChild(const Ptr& child, std::int64_t z) { addChild(child, z, child ? child->getTag() : -1); }
  void addChild(const Ptr& child) { addChild(child, child ? child->getLocalZOrder() : 0); }
  virtual void removeChild(const Ptr& child, bool cleanup = true);
  virtual void removeAllChildren(bool cleanup = true);
  void removeChildByTag(std::int64_t tag, bool cleanup = true);
  virtual std::vector<Ptr> getChildren() const;  // as drawn
  virtual Ptr getChildByTag(std::int64_t tag) const;
  virtual Ptr getChildByName(std::string_view name) const;
  std::size_t getChildrenCount() const { return getChildren().size(); }
  /// Level by level below this node, so that the nearest wins; null when there is none.
  Ptr findByName(std::string_view name) const;
  /// Without `cleanup`, actions and timers of the branch only pause until it is added again.
  void removeFromParent(bool cleanup = true);
  Node* getParent() const { return parent_; }
  bool isRunning() const { return running_; }
  std::int64_t getLocalZOrder() const { return z_; }
  void setLocalZOrder(std::int64_t z);
  /// Above 0 the node is drawn and touched above the whole tree.
  void setGlobalZ(double z) { globalZ_ = z; }
  double getGlobalZ() const { return globalZ_; }
  /// A second list, drawn under the ordinary children and out of reach of the operations above.
  void addProtectedChild(const Ptr& child, std::int64_t z = 0);
  void removeProtectedChild(const Ptr& child, bool cleanup = true);

  // Events: children before parents, the class's own work before added handlers.
  enum Event { Enter, EnterFinished, Exit, Cleanup };
  void on(Event event, std::function<void()> handler);

  // Actions and updates pause while the node is off stage, and end when it is cleaned up.
  void runAction(const std::shared_ptr<Action>& action,
                 std::int64_t tag = -1);  // replaces the action of that tag
  void stopAction(const std::shared_ptr<Action>& action);
  void stopActionByTag(std::int64_t tag);
  void stopAllActions();
  std::size_t runningActions() const;
  /// Per-frame callbacks, one of each kind for a node: a second call replaces the first, an empty function
  /// ends it.
  void setUpdate(std::function<void(double seconds)> update, int priority = 0);
  void setAfterUpdate(std::function<void()> call, int priority = 0);
  using Owner::onNextFrame;
  /// The same for a callback that wants the node.
  Timer onNextFrame(std::function<void(const Ptr&)> callback);
  struct TimeFrame {
    std::function<void()> callback;
  };
  void onTimeFrame(TimeFrame args);  // after 0.1 s
  void onTimeLoop(std::function<void(double sum)> callback, double dur = 0.5);

  // Touches: see Touch.h
  void setTouchListener(std::shared_ptr<TouchListener> listener) { touch_ = std::move(listener); }
  const std::shared_ptr<TouchListener>& touchListener() const { return touch_; }
  /// What a tap on it stands for, kept by whoever sets it.
  std::any& tapMeaning();

  // Drawing
  /// Draws the branch, unless it is hidden. `parent` is the parent's draw state.
  void visit(Canvas& canvas, const DrawState& parent);
  /// Draws the node and its children. Clipping nodes override it.
  virtual void drawBranch(Canvas& canvas, const DrawState& own);
  /// The node's own picture.
  virtual void draw(Canvas&, const DrawState&) {}
  /// True where a clip hides the children of this node.
  virtual bool cutsOff(Point /*onScreen*/) const { return false; }

  /// Called when a child is added, removed or resized. Layout containers override it.
  virtual void childrenChanged() {}

  /// A copy of the protected and the ordinary children in drawing order; safe to walk while the tree changes.
  std::vector<Ptr> branch() const;
  const std::vector<Ptr>& rawChildren() const { return children_; }
  const std::vector<Ptr>& protectedChildren() const { return protected_; }

 protected:
  // Hooks for subclasses, called before the handlers of `on`.
  virtual void entered() {}
  virtual void enterFinished() {}
  virtual void exited() {}
  virtual void cleanedUp() {}
  /// Called in each frame on stage, for subclasses that call `Stage::animate` when they enter.
  virtual void animate(double /*seconds*/) {}
  /// Called after a change of size.
  virtual void sizeChanged() {}
  DrawState stateFor(const DrawState& parent) const;

 private:
  friend class Scene;
  friend struct Stage;
  void adopt(std::vector<Ptr>& list, const Ptr& child, std::int64_t z);
  void release(std::vector<Ptr>& list, const Ptr& child, bool cleanup);
  void enterBranch();
  void finishEntering();
  void exitBranch();
  void cleanBranch();
  void fire(Event event);
  bool timersPaused() const override { return !running_; }
  std::shared_ptr<const void> holdDuringCallback() const override { return weak_from_this().lock(); }
  static void sort(std::vector<Ptr>& list);

  Point position_, anchor_;
  Size size_;
  double scaleX_ = 1, scaleY_ = 1, rotation_ = 0, opacity_ = 255, globalZ_ = 0;
  Color color_;
  PictureEffect effect_;
  bool visible_ = true, running_ = false, cascadeOpacity_ = false, cascadeColor_ = false;
  bool animated_ = false;  // is in the list of `Stage::animate`
  bool cleaning_ = false;  // inside `cleanBranch`
  bool worked_ = false;    // has had actions or updates, which its clean-up must look for
  std::int64_t z_ = 0, tag_ = -1;
  std::string name_;
  Node* parent_ = nullptr;
  std::vector<Ptr> children_, protected_;
  std::shared_ptr<TouchListener> touch_;
  struct Extras;  // rarely used members, allocated on demand
  std::unique_ptr<Extras> extras_;
  Extras& extras();
};

inline void finishMaking(Node& node) { node.build(); }

/// Removes `node` from its parent and forgets it; nothing happens for an empty pointer.
template <class T>
void removeNode(std::shared_ptr<T>& node) {
  if (const auto gone = std::exchange(node, nullptr)) gone->removeFromParent();
}

}  // namespace pv
