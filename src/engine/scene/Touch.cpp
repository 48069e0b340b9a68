/*
 * Turns the coming, moving and lifting of fingers into calls of the nodes' touch listeners. `down`
 * asks the nodes from front to back, and those that accept get a `Claim` on the finger, until one
 * swallows the touch. `move` and `up` then go to the claims alone. Listeners may change the tree,
 * the fingers and the claims while they are called, so the loops walk over copies, and a claim
 * that is over hears nothing more. The state also keeps where and until when touches are ignored,
 * and which nodes have appeared too recently to be pressed.
 */
#include "engine/scene/Touch.h"

#include <cmath>
#include <map>

#include "engine/core/App.h"
#include "engine/core/Clock.h"
#include "engine/scene/Keyboard.h"
#include "engine/scene/Scene.h"

namespace pv::TouchDispatch {
namespace {

// The node is held weakly, so a finger doesn't keep it alive. The listener is held firmly, so that
// it can still be told of a cancel after the node has been given another one.
struct Claim {
  std::weak_ptr<Node> node;
  std::shared_ptr<TouchListener> listener;
  bool swallow = true, over = false;
};

struct Finger {
  Touch touch;
  std::vector<std::shared_ptr<Claim>> claims;  // front to back
};

constexpr double DOUBLE_TAP = 300;       // milliseconds
constexpr double DOUBLE_TAP_REACH = 30;  // pixels between the two
constexpr double HASTE = 600, HASTE_REACH = 80;
constexpr double SURPRISE = 400;        // as long as a finger may be on its way
constexpr double REST_OF_ANSWER = 100;  // what an answer leads to may take some frames

struct State {
  // Shared, so that a finger outlives its removal from the map while its listeners are being told.
  std::map<int, std::shared_ptr<Finger>> fingers;
  // Set only while `up` tells the listeners; `currentTap` and `guardTap` have an effect only then.
  std::optional<Point> lifted;  // where a finger is being lifted
  Point released;               // where the last one was
  double releasedAt = 0;
  int tap = 0;  // how often one was
  Point acted;  // where touches are ignored
  // Whether a finger has come down at least `DOUBLE_TAP_REACH` from `acted` since the last
  // `guardTap`.
  bool hasMovedOn = false;
  double ignoredReach = 0, ignoredUntil = 0;
  struct Surprise {
    std::weak_ptr<const Node> top;
    double until;
  };
  std::vector<Surprise> surprises;
  bool isTelling = false;       // a listener is being called
  std::uint64_t touchedIn = 0;  // the frame in which a finger last came or went
  double answeredUntil = 0;     // until then changes are taken for what a tap has asked for

  State() {
    Phases::add(Phases::Input, [this](double) { dropHidden(); });
    Phases::add(Phases::Purge, [this](double) { fingers.clear(); });
  }
  void dropHidden();
  /// Never ends earlier what is ignored there already.
  void ignoreAt(Point place, double reach, double milliseconds);
  /// Whether what changes now is taken for the player's own doing.
  bool isExpected() const;
  void surprise(const Node& top, double until);
  /// Tells `cancelled` to those who hold a finger and match.
  void cancel(const std::function<bool(const Node&, const Claim&)>& matches);
};

using Call = std::function<void(Touch&)> TouchListener::*;

/// The node that holds a touch; null once it has left the stage, since then it hears nothing more.
Node::Ptr holder(Claim& claim) {
  auto node = claim.node.lock();
  if (!node || !node->isRunning()) claim.over = true;
  return claim.over ? nullptr : node;
}

void run(const std::function<void()>& listener) {
  auto& state = engineState<State>();
  // Calls may be nested, as when a listener calls `join`, so the former value is put back.
  const bool before = std::exchange(state.isTelling, true);
  guard(listener);
  state.isTelling = before;
}

void tell(const std::shared_ptr<Claim>& claim, Call call, Touch& touch) {
  const auto node = holder(*claim);
  if (!node) return;
  // Set before the call, so that a listener which causes a cancel from inside is not told a second
  // time. Only a move leaves the claim open.
  if (call != &TouchListener::moved) claim->over = true;
  // A copy, since the listener may replace its own functions while one of them runs.
  const auto function = (*claim->listener).*call;
  if (function) run([&] { function(touch); });
}

void State::cancel(const std::function<bool(const Node&, const Claim&)>& matches) {
  // Copies of the map and of the claims, as a cancelled listener may change both. Claims that end
  // here stay in the finger, marked as over, until `tellAll` sweeps them out.
  const auto all = fingers;
  for (const auto& [id, finger] : all) {
    const auto claims = finger->claims;
    for (const auto& claim : claims)
      if (const auto node = holder(*claim); node && matches(*node, *claim))
        tell(claim, &TouchListener::cancelled, finger->touch);
  }
}

void State::dropHidden() {
  cancel([](const Node& node, const Claim& claim) {
    // A node that has been given another listener loses the touch as well, as the claim belongs to
    // the old one.
    return !node.isShown() || node.touchListener() != claim.listener;
  });
}

void tellAll(const std::shared_ptr<Finger>& finger, Call call) {
  finger->touch.stopped = false;
  const auto claims = finger->claims;
  // Claims stand front to back. Once a listener sets `stopped`, those behind it hear `cancelled`
  // instead, so the front one can take the touch for itself.
  for (const auto& claim : claims)
    tell(claim, finger->touch.stopped ? &TouchListener::cancelled : call, finger->touch);
  std::erase_if(finger->claims, [](const auto& claim) { return claim->over; });
}

void State::ignoreAt(Point place, double reach, double milliseconds) {
  const double now = steadyMilliseconds();
  // What has run out, or lay elsewhere, doesn't count any more. Otherwise the larger values win:
  // with 1300 as the end, a call at 1100 for 100 ms leaves it at 1300.
  if (now >= ignoredUntil || place != acted) ignoredReach = ignoredUntil = 0;
  acted = place;
  ignoredReach = std::max(ignoredReach, reach);
  ignoredUntil = std::max(ignoredUntil, now + milliseconds);
}

bool State::isExpected() const {
  // With a touch in frame 10, changes in frames 10 and 11 are expected, and later ones only until
  // `answeredUntil`.
  return App::current().frame() <= touchedIn + 1 || steadyMilliseconds() < answeredUntil;
}

void State::surprise(const Node& top, double until) {
  const double now = steadyMilliseconds();
  // Old entries are swept out with each new one, which keeps the list short.
  std::erase_if(surprises, [=](const auto& old) { return old.until <= now || old.top.expired(); });
  surprises.push_back({top.weak_from_this(), until});
}

bool holdsFinger(const State& state, const Node::Ptr& node) {
  for (const auto& [id, finger] : state.fingers)
    for (const auto& claim : finger->claims)
      if (!claim->over && claim->node.lock() == node) return true;
  return false;
}

bool ask(Finger& finger, const Node::Ptr& node) {
  // A node holds one finger at a time; a second one is refused here.
  const auto listener = node->touchListener();
  if (!listener || !listener->began || !node->isShown() || holdsFinger(engineState<State>(), node))
    return false;
  // The claim stands before the call, so that those who join it come behind.
  const auto claim = finger.claims.emplace_back(std::make_shared<Claim>(Claim{node, listener}));
  // The listener's setting is only the default: `began` may change it in the touch, and the claim
  // takes over the result.
  finger.touch.swallow = listener->swallow;
  bool claimed = false;
  run([&] { claimed = std::function(listener->began)(finger.touch); });
  claim->swallow = finger.touch.swallow;
  // Found by its value, because claims that joined during the call may have moved the list.
  if (!claimed) std::erase(finger.claims, claim);
  return claimed;
}

/// Whether another finger presses the node, which then still covers what lies beneath.
bool isPressedCover(const Finger& finger, const Node::Ptr& node) {
  if (!node->hitTest(finger.touch.point)) return false;
  for (const auto& [id, other] : engineState<State>().fingers)
    for (const auto& claim : other->claims)
      if (other.get() != &finger && !claim->over && claim->swallow && claim->node.lock() == node) return true;
  return false;
}

// Collects the visible nodes in the reverse of the order in which `Node::drawBranch` draws them,
// so the front one comes first. It doesn't test whether the point hits them; that is left to the
// callers.
struct Walk {
  Point point;
  std::vector<Node::Ptr> found, lifted;
  bool inLifted = false;

  // Below a clip that cuts the point off only the lifted nodes count: they are drawn without it.
  void visit(const Node::Ptr& node, bool cut) {
    if (!node->isVisible()) return;
    // Set aside as in `Stage::lift`. In the second walk, with `inLifted`, such nodes are taken
    // where they stand.
    if (!inLifted && node->getGlobalZ() != 0) return lifted.push_back(node);
    const bool inner = cut || node->cutsOff(point);
    const auto& children = node->rawChildren();
    const auto& hidden = node->protectedChildren();
    std::size_t i = children.size();
    // From the last child down to z 0, then the protected ones, the node itself, and last the
    // children below 0.
    for (; i > 0 && children[i - 1]->getLocalZOrder() >= 0; --i) visit(children[i - 1], inner);
    for (std::size_t k = hidden.size(); k > 0; --k) visit(hidden[k - 1], inner);
    if (!cut) found.push_back(node);
    for (; i > 0; --i) visit(children[i - 1], inner);
  }
};

// A node counts as below itself.
bool isBelow(const Node& node, const Node& above) {
  for (const Node* n = &node; n; n = n->getParent())
    if (n == &above) return true;
  return false;
}

/// What stands below `now` where the node stands below `before`. Both were built in the same way.
Node::Ptr heirOf(const Node& node, const Node& before, const Node::Ptr& now) {
  if (&node == &before) return now;
  // `node` must stand below `before`, or the climb would run past the root; `handOver` checks this
  // first. The way leads up to `before` and back down step by step, by name where there is one and
  // otherwise by the place among the children.
  const Node* const parent = node.getParent();
  const Node::Ptr heir = heirOf(*parent, before, now);
  if (!heir) return nullptr;
  if (!node.getName().empty()) return heir->getChildByName(node.getName());
  const auto &old = parent->rawChildren(), &children = heir->rawChildren();
  const auto place = std::ranges::find(old, &node, &Node::Ptr::get) - old.begin();
  return place < std::ssize(children) ? children[static_cast<std::size_t>(place)] : nullptr;
}

/// The surprise that keeps the touch from all but the views which scroll it; null if something else lies in
/// front.
Node::Ptr surpriseAt(const std::vector<Node::Ptr>& frontToBack, Point onScreen) {
  for (const auto& node : frontToBack) {
    const auto& listener = node->touchListener();
    if (!listener || !node->hitTest(onScreen)) continue;
    if (isSurprise(*node)) return node;
    // A touch would end at this listener and not reach a surprise behind it.
    if (listener->swallow) break;
  }
  return nullptr;
}

}  // namespace

std::vector<Node::Ptr> frontToBack(Point onScreen) {
  const auto scene = Scene::running();
  if (!scene) return {};
  Walk tree{onScreen, {}, {}};
  tree.visit(scene, false);
  // Sorted as for drawing and then walked from the end, so what is drawn last comes first. All
  // lifted nodes stand before those of the tree.
  std::stable_sort(tree.lifted.begin(), tree.lifted.end(),
                   [](const auto& a, const auto& b) { return a->getGlobalZ() < b->getGlobalZ(); });
  Walk above{onScreen, {}, {}, true};
  for (std::size_t i = tree.lifted.size(); i > 0; --i) above.visit(tree.lifted[i - 1], false);
  above.found.insert(above.found.end(), tree.found.begin(), tree.found.end());
  return above.found;
}

Node::Ptr coverOf(const Node& node, Point onScreen) {
  for (const auto& other : frontToBack(onScreen)) {
    if (other.get() == &node) return nullptr;
    const auto& listener = other->touchListener();
    // Nodes above or below it in the tree don't count as covers.
    if (listener && listener->swallow && other->hitTest(onScreen) && !isBelow(*other, node) &&
        !isBelow(node, *other))
      return other;
  }
  return nullptr;
}

void down(int id, Point onScreen) {
  auto& state = engineState<State>();
  // The id is still known, so the end of its last touch was not reported; those who hold it are
  // told that it is cancelled.
  if (const auto lost = state.fingers.extract(id)) tellAll(lost.mapped(), &TouchListener::cancelled);
  const double distance = Point::distance(onScreen, state.acted);
  // The finger is not entered in the map, so its moves and its end are ignored too. After a
  // guarded tap at (100, 200), a touch at (110, 200) within 300 ms stops here, while one at (140,
  // 200) goes on.
  if (steadyMilliseconds() < state.ignoredUntil && distance < state.ignoredReach) return;
  state.ignoredUntil = 0;  // who touches something else in between does not tap twice
  if (distance >= DOUBLE_TAP_REACH) state.hasMovedOn = true;
  Keyboard::touched(onScreen);
  const auto finger = std::make_shared<Finger>();
  finger->touch = {id, onScreen, onScreen, onScreen};
  // Entered before anybody is asked, so that a listener can call `join` from inside `began`.
  state.fingers[id] = finger;
  state.touchedIn = App::current().frame();
  const auto nodes = frontToBack(onScreen);
  const Node::Ptr surprise = surpriseAt(nodes, onScreen);
  for (const auto& node : nodes) {
    // Another finger holds this node and swallows, so nothing beneath may get the new touch.
    if (isPressedCover(*finger, node)) break;
    const auto& listener = node->touchListener();
    if (!listener || isSurprise(*node)) continue;
    // With a surprise under the finger, only scrolling listeners above it in the tree are asked: a
    // list may still be dragged by a row that has just appeared.
    if (surprise && !(listener->scrolls && isBelow(*surprise, *node))) continue;
    const bool claimed = ask(*finger, node);
    if (finger->touch.stopped || (claimed && finger->touch.swallow)) break;
  }
}

void join(Touch& touch, const Node::Ptr& node) {
  const auto& fingers = engineState<State>().fingers;
  const auto found = fingers.find(touch.finger);
  if (found == fingers.end()) return;
  const auto finger = found->second;
  // `ask` overwrites this with the setting of the joined node; the listener that is being asked
  // must get its own back.
  const bool swallow = touch.swallow;
  ask(*finger, node);
  touch.swallow = swallow;
}

void leave(Touch& touch, const Node::Ptr& node) {
  const auto& fingers = engineState<State>().fingers;
  const auto found = fingers.find(touch.finger);
  if (found == fingers.end()) return;
  const auto claims = found->second->claims;
  for (const auto& claim : claims)
    if (claim->node.lock() == node) tell(claim, &TouchListener::cancelled, touch);
}

void leaveBranch(const Node& top) {
  engineState<State>().cancel([&](const Node& node, const Claim&) { return isBelow(node, top); });
}

void leaveAll() {
  // Listeners with `steers` keep their touch.
  engineState<State>().cancel([](const Node&, const Claim& claim) { return !claim.listener->steers; });
}

void noteChange(const Node& top) {
  leaveBranch(top);
  // A finger may already be on its way to what was there before, so for 400 ms the new branch
  // can't be pressed.
  if (auto& state = engineState<State>(); !state.isExpected())
    state.surprise(top, steadyMilliseconds() + SURPRISE);
}

void noteRow(const Node& row) {
  leaveBranch(row);
  auto& state = engineState<State>();
  // Even an expected row is closed to the second half of a double tap, counted from the release:
  // after one at 1000 it is closed until 1300, and a row that comes at 1350 can be pressed at
  // once.
  state.surprise(row, state.isExpected() ? state.releasedAt + DOUBLE_TAP : steadyMilliseconds() + SURPRISE);
}

bool isSurprise(const Node& node) {
  return std::ranges::any_of(engineState<State>().surprises, [&](const auto& surprise) {
    const auto top = surprise.top.lock();
    return top && steadyMilliseconds() < surprise.until && isBelow(node, *top);
  });
}

void handOver(const Node& before, const Node::Ptr& now) {
  auto& state = engineState<State>();
  for (auto& surprise : state.surprises)
    if (surprise.top.lock().get() == &before) surprise.top = now;
  if (state.isTelling) return;  // the touch itself has changed what it presses
  const auto fingers = state.fingers;
  for (const auto& [id, finger] : fingers) {
    const auto claims = finger->claims;
    for (const auto& claim : claims) {
      const auto node = claim->node.lock();
      if (!node || claim->over || !isBelow(*node, before)) continue;
      // The heir is asked like a node under a new touch and may refuse.
      if (const Node::Ptr heir = heirOf(*node, before, now)) ask(*finger, heir);
    }
  }
}

void move(int id, Point onScreen) {
  const auto& fingers = engineState<State>().fingers;
  const auto found = fingers.find(id);
  if (found == fingers.end()) return;
  const auto finger = found->second;
  // A report without movement tells nobody, and `previous` keeps the last real step.
  if (finger->touch.point == onScreen) return;
  finger->touch.previous = std::exchange(finger->touch.point, onScreen);
  tellAll(finger, &TouchListener::moved);
}

void up(int id, Point onScreen) {
  // The last stretch is reported as a move first, so `ended` finds the listeners up to date.
  move(id, onScreen);
  auto& state = engineState<State>();
  // Looked up only now, since a listener may have dropped the finger during the move.
  const auto found = state.fingers.find(id);
  if (found == state.fingers.end()) return;
  // The finger stays known meanwhile: the first listener to hear of its end may take the touch from the
  // others.
  const auto finger = found->second;
  state.lifted = state.released = onScreen;
  state.releasedAt = steadyMilliseconds();
  state.touchedIn = App::current().frame();
  ++state.tap;
  tellAll(finger, &TouchListener::ended);
  state.lifted.reset();
  // A listener may have removed the finger, or a new one may have come under the same id; that one
  // must stay.
  if (const auto now = state.fingers.find(id); now != state.fingers.end() && now->second == finger)
    state.fingers.erase(now);
}

int currentTap() {
  const auto& state = engineState<State>();
  // Taps count from 1, so 0 means that no finger is being lifted.
  return state.lifted ? state.tap : 0;
}

void guardTap() {
  auto& state = engineState<State>();
  // Has an effect only when called by a listener during the release.
  if (!state.lifted) return;
  state.ignoreAt(*state.lifted, DOUBLE_TAP_REACH, DOUBLE_TAP);
  state.answeredUntil = steadyMilliseconds() + DOUBLE_TAP;
  state.hasMovedOn = false;
}

void guardAnswer(bool hadToWait) {
  auto& state = engineState<State>();
  // The player has touched something elsewhere and did not have to wait, so nothing needs to be
  // ignored.
  if (state.hasMovedOn && !hadToWait) return;
  // If the player has moved on but had to wait, the infinite reach ignores touches everywhere;
  // otherwise only those near the tap.
  state.ignoreAt(state.acted, state.hasMovedOn ? HUGE_VAL : DOUBLE_TAP_REACH, DOUBLE_TAP);
  // Can only shorten the time: with 1300 as the end, an answer at 1100 brings it down to 1200.
  state.answeredUntil = std::min(state.answeredUntil, steadyMilliseconds() + REST_OF_ANSWER);
}

void ignoreHaste() {
  auto& state = engineState<State>();
  // Goes by the last release, whether or not it was guarded.
  if (steadyMilliseconds() - state.releasedAt < HASTE) state.ignoreAt(state.released, HASTE_REACH, HASTE);
}

bool isDoubleTap(double& lastTap) {
  constexpr double longestGap = 260;  // milliseconds
  const double now = steadyMilliseconds();
  const bool second = lastTap > 0 && now - lastTap < longestGap;
  // A pair is used up, so a third tap starts anew: taps at 1000, 1200 and 1400 give false, true,
  // false.
  lastTap = second ? 0 : now;
  return second;
}

void cancelAll() {
  // The map is emptied first, so that listeners which call back find no finger any more.
  const auto fingers = std::exchange(engineState<State>().fingers, {});
  for (const auto& [id, finger] : fingers) tellAll(finger, &TouchListener::cancelled);
}

void wheel(Point onScreen, Point steps) {
  for (const auto& node : frontToBack(onScreen)) {
    if (!node->touchListener() || !node->hitTest(onScreen)) continue;
    // From each node that is hit the way leads up through its parents until one of them really
    // scrolls; one that returns false passes the wheel on.
    for (Node* above = node.get(); above; above = above->getParent()) {
      const auto listener = above->touchListener();
      if (!listener || !listener->wheel) continue;
      // The callback may remove the node from the tree, so it is held meanwhile.
      const auto held = above->shared_from_this();
      bool scrolled = false;
      guard([&] { scrolled = listener->wheel(steps); });
      if (scrolled) return;
    }
    // Read again, as a wheel callback may have changed the listener.
    if (node->touchListener() && node->touchListener()->swallow) return;
  }
}

}  // namespace pv::TouchDispatch
