// The areas of the screen in which notices are shown.
#include <deque>

#include "app/common/GlobalUtil.h"
#include "app/gamebase/mvc/Listener.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/gamebase/pvui/public/LoadingView.h"
#include "app/gamedefine/client/EventType.h"
#include "app/managers/LayerManager.h"
#include "app/managers/MsgManager.h"
#include "engine/nodes/ClippingNode.h"
#include "engine/scene/Action.h"
#include "engine/scene/Scene.h"

using namespace pv;

namespace MsgManager {
namespace {

// The same name in each layer, by which `show` finds the areas again and `clearNotices` removes
// them.
constexpr const char* AREAS = "notice_areas";
constexpr std::size_t MAX_WAITING = 10;
constexpr double SECONDS = 5, FADE = 0.3;
constexpr double SIDE_MARGIN = 30;

/// The marquee stays long, and must not cover a button or an opened menu.
const Node::Ptr& belowMainUI() { return LayerManager::layers().mainUILayer; }
/// The talk of the world comes often, and must not cover what the player is doing in a window.
const Node::Ptr& belowWindows() { return LayerManager::layers().navbarLayer; }
const Node::Ptr& aboveWindows() { return LayerManager::layers().messageLayer; }

/// A notice with its frame, and what it does until it goes.
struct Showing {
  // The outermost node, which the area adds and later removes. For the marquee this is the band,
  // while the notice moves inside it.
  Node::Ptr node;
  // Its length decides how long the notice is shown, as the next one follows when it ends.
  Action::Ptr action;
};
using Presenter = Showing (*)(const Node::Ptr& notice);

/// Shows its notices one after the other, and none while a scene loads.
class NoticeArea : public Node, public Listener {
 public:
  explicit NoticeArea(Presenter present) : present_(present) {}

  // The limit counts waiting notices, not the shown one: when ten wait and another comes, the
  // oldest of the ten is lost. An area that shows nothing starts at once.
  void add(const Ptr& notice) {
    waiting_.push_back(notice);
    if (waiting_.size() > MAX_WAITING) waiting_.pop_front();
    if (!shown_) showNext();
  }

 private:
  void showNext() {
    // While a scene loads nothing is shown, so each `add` comes here and listens again. The
    // earlier registration has to go first, or they would pile up.
    unlistenAll();
    // An empty `shown_` is how `add` recognises an idle area, so it must not outlast its notice.
    removeNode(shown_);
    if (waiting_.empty()) return;
    if (UIPublic::isSceneHidden()) return listen(EventType::LOAD_SCENE_COMPLETE, &NoticeArea::showNext);
    const Showing showing = present_(waiting_.front());
    waiting_.pop_front();
    shown_ = showing.node;
    addChild(shown_);
    // The queue drives itself: the end of one notice calls `showNext`, which removes it and starts
    // the next, until none is waiting.
    shown_->runAction(Act::sequence({showing.action, Act::call([this] { showNext(); })}));
  }

  Presenter present_;
  std::deque<Ptr> waiting_;
  Ptr shown_;
};

// Builds what is missing on the way from the layer to the area, and reuses it afterwards. The
// presenter is read only when the area is created, so each area name must go with a single
// presenter.
void show(const char* areaName, Presenter present, const Node::Ptr& notice, const Node::Ptr& layer) {
  Node::Ptr areas = layer->getChildByName(AREAS);
  if (!areas) {
    areas = make<Node>();
    areas->setName(AREAS);
    layer->addChild(areas, -1);  // below the floating tips
  }
  auto area = std::dynamic_pointer_cast<NoticeArea>(areas->getChildByName(areaName));
  if (!area) {
    area = make<NoticeArea>(present);
    area->setName(areaName);
    areas->addChild(area);
  }
  area->add(notice);
}

// Opacity reaches a child only if its parent cascades it, so the whole tree is switched, not just
// the top node. Children added later aren't covered.
void cascadeOpacity(Node& node) {
  node.setCascadeOpacityEnabled(true);
  for (const Node::Ptr& child : node.getChildren()) cascadeOpacity(*child);
}

/// The notice on a ribbon, `aboveMiddle` the middle of the screen. It is enlarged by `zoom` if it fits.
Node::Ptr ribbon(const Node::Ptr& notice, const char* picture, double aboveMiddle, double zoom = 1) {
  const Size size = notice->getContentSize();
  // On a screen 750 wide, 690 remain between the margins. With a zoom of 1.1, a notice 600 wide is
  // enlarged by 1.1, and one 1000 wide is shrunk to 0.69. The lower bound of 1 avoids a division
  // by zero for a node without width.
  const double scale = std::min(zoom, (winSize().width - 2 * SIDE_MARGIN) / std::max(size.width, 1.0));
  notice->setAnchorPoint({0.5, 0.5});
  notice->setScale(scale);
  const auto holder = make<Node>();
  holder->setPosition(winSize().width / 2, winSize().height / 2 + aboveMiddle);
  // Added before the notice, so that it lies beneath it. The picture isn't scaled with the notice,
  // so its size is reckoned from the scaled one.
  holder->addChild(PVUI::newImage({.width = size.width * scale + 220,
                                   .height = size.height * scale + 22,
                                   .style = {.src = picture, .scale9Rect = Insets{110, 110, 6, 6}}}));
  holder->addChild(notice);
  // Must come after both children have been added, or the fade would miss them.
  cascadeOpacity(*holder);
  // Starts invisible, for the fade-in to begin from nothing.
  holder->setOpacity(0);
  return holder;
}

// The fades are part of `seconds`: 5 gives 0.3 in, 4.4 of rest and 0.3 out. Less than 0.6 would
// make the delay negative.
Action::Ptr fadeInAndOut(double seconds) {
  return Act::sequence({Act::fadeIn(FADE), Act::delay(seconds - 2 * FADE), Act::fadeOut(FADE)});
}

/// A line that runs from right to left, between the quest tracker and the right edge of the screen.
Showing marquee(const Node::Ptr& notice) {
  constexpr double LEFT = 320, HEIGHT = 44, BELOW_TOP = 326, ICON_WIDTH = 52, SPEED = 110;
  const double width = winSize().width - LEFT - 8;
  const auto band =
      PVUI::newImage({.x = LEFT,
                      .y = winSize().height - GlobalUtil::checkGameWinsize().extra / 2 - BELOW_TOP,
                      .width = width,
                      .height = HEIGHT,
                      .anchorPoint = {0, 0},
                      .style = {.src = "Frame/mainview/plate.png", .scale9Rect = Insets{20, 20, 20, 20}}});
  band->addChild(PVUI::newImage({.x = 28, .y = HEIGHT / 2, .style = {.src = "Frame/chat/notice_horn.png"}}));

  // The part of the band right of the horn. On a screen 1000 wide, the band is 672 and the lane
  // 608.
  const double lane = width - ICON_WIDTH - 12;
  // Clips the notice to the lane, so that it appears at the right end and vanishes at the left
  // without running over the horn.
  const auto window = make<ClippingRectangleNode>();
  window->setPosition(ICON_WIDTH, 0);
  window->setContentSize({lane, HEIGHT});
  band->addChild(window);
  const Size size = notice->getContentSize();
  notice->setAnchorPoint({0, 0.5});
  // Only shrinks: a notice 88 high is halved to fit, a lower one keeps its size.
  notice->setScale(std::min(1.0, HEIGHT / std::max(size.height, 1.0)));
  notice->setPosition(lane, HEIGHT / 2);
  window->addChild(notice);
  // The anchor is the left edge, so the notice is fully out of the lane when it stands its own
  // scaled width left of it.
  const double end = -size.width * notice->getScale();
  // The raw pointer relies on the band, which runs the action and keeps the notice among its
  // descendants.
  const auto roll = [rolling = notice.get()](double x) { rolling->setPositionX(x); };
  // The speed is constant, so the time grows with the length: in a lane of 608, a notice 500 wide
  // travels 1108 in about 10 seconds. `SECONDS` is the minimum and counts only for ways shorter
  // than 550.
  return {band, Act::value(std::max(SECONDS, (lane - end) / SPEED), lane, end, roll)};
}

// Climbs from 260 to 180 below the middle. Both actions last equally long, so the movement ends
// with the fade.
Showing rising(const Node::Ptr& notice) {
  return {ribbon(notice, "Frame/chat/ribbon.png", -260, 1.1),
          Act::spawn({fadeInAndOut(SECONDS), Act::moveBy(SECONDS, {0, 80})})};
}

Showing important(const Node::Ptr& notice) {
  return {ribbon(notice, "Frame/chat/ribbon_red.png", 170, 1.35), fadeInAndOut(SECONDS)};
}

Showing dungeon(const Node::Ptr& notice) {
  return {ribbon(notice, "Frame/chat/ribbon_jade.png", 250, 1.35), fadeInAndOut(SECONDS)};
}

Showing lettering(const Node::Ptr& notice) {
  return {ribbon(notice, "Frame/chat/ribbon.png", 100, 1.3), fadeInAndOut(2)};
}

}  // namespace

void showRollRadioMsg(const Node::Ptr& node) { show("notice_marquee", marquee, node, belowMainUI()); }
void showBroadCastMsg(const Node::Ptr& node) { show("notice_rising", rising, node, belowWindows()); }
void showImportantMsg(const Node::Ptr& node) { show("notice_important", important, node, aboveWindows()); }
void showCopyNoticeMsg(const Node::Ptr& node) { show("notice_dungeon", dungeon, node, aboveWindows()); }

void showMiddleStopTips(const std::string& text) {
  show("notice_lettering", lettering, UIPublic::newDramaTextLabel({.text = text}), aboveWindows());
}

// Removing the parent of the areas takes their queues along with what is shown. The next notice
// builds new ones.
void clearNotices() {
  for (const Node::Ptr& layer : {belowMainUI(), belowWindows(), aboveWindows()})
    if (const Node::Ptr areas = layer ? layer->getChildByName(AREAS) : nullptr) areas->removeFromParent();
}

}  // namespace MsgManager
