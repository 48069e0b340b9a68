/*
 * Lets the player draw half a heart and later shows it joined to the partner's half. Touches pass
 * from the canvas to `extend`, which collects the points of one stroke and draws them. `send`
 * filters the stroke, raises the event with the dots, and leaves both the dots and the side in
 * `dateCache`. `newResult` takes them from there, so it shows the player's own half only if `send`
 * has stored one. Whoever is second draws on the left, the other on the right.
 */
#include "app/modules/Date/Components/HeartWindow.h"

#include <cmath>

#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/basic/TouchLayer.h"
#include "app/gamebase/pvui/custom/BorderFrame.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Date/DateCache.h"
#include "app/modules/Date/DateEvents.h"
#include "app/modules/Date/DateUtil.h"
#include "app/modules/Date/HeartStroke.h"
#include "app/modules/FirendSystem/FirendSystemCache.h"
#include "app/modules/Player/MenuEvents.h"
#include "engine/nodes/DrawNode.h"
#include "engine/scene/Action.h"

using DateUtil::picture;
using namespace pv;
using namespace EventType;
using Cache::dateCache;
using EventDispatcher::dispatchEvent;
using HeartStroke::CANVAS;
using langReader::getString;

/// A finger's line, which shines in the middle.
class HeartLine : public Node {
 public:
  void build() override {
    addChild(stroke_ = make<DrawNode>());
    addChild(core_ = make<DrawNode>());
  }

  // Each piece is drawn twice, in pink at full width and in a light colour at a third of it. A
  // width of 6 gives a light core of 2. The core has its own node, added after the pink one, so
  // later pink pieces cannot cover it.
  void add(Point from, Point to, double width) {
    constexpr Color pink{255, 40, 217}, light{255, 190, 244};
    for (const auto& [lines, size, color] : {std::tuple{stroke_, width, pink}, {core_, width / 3, light}}) {
      lines->drawLine(from, to, color, size);
      lines->drawDot(to, size / 2, color);  // makes the joint smooth
    }
  }
  // `x` counts from the middle line outwards for either half, and the left one is mirrored here:
  // {50, 10} is drawn at {-50, 10}. A half with fewer than two points has no piece to draw, and an
  // empty one is fine too.
  void add(const std::vector<Point>& half, bool isLeft) {
    const auto place = [isLeft](Point point) { return Point{isLeft ? -point.x : point.x, point.y}; };
    for (std::size_t i = 1; i < half.size(); ++i) add(place(half[i - 1]), place(half[i]), /*width=*/6);
  }
  void clear() {
    stroke_->clear();
    core_->clear();
  }

 private:
  std::shared_ptr<DrawNode> stroke_, core_;
};

namespace {

constexpr Size WINDOW{586, 476};
constexpr double AXIS = WINDOW.width / 2, CANVAS_BOTTOM = 88;
// Compared with the square of the distance, which saves a root. A step of {1, 0} gives 1 and is
// dropped; {1, 1} gives 2 and just counts.
constexpr double MIN_STEP = 2;  // squared
constexpr double FINGER = 30;   // how far beyond the middle line a stroke may begin
constexpr double TIP_ROOM = 120;

/// The river under which both halves are drawn, with a caption over each of them.
std::shared_ptr<PVUI::Window> newRiverWindow(int leftText, int rightText, std::function<void()> onClose) {
  const auto window = DateUtil::newWindow({.width = WINDOW.width,
                                           .height = WINDOW.height,
                                           .title = getString(2076009),  // telepathy
                                           .onClose = std::move(onClose)});
  window->addChild(PVUI::newSprite({.x = AXIS,
                                    .y = CANVAS_BOTTOM,
                                    .anchorPoint = PVUI::POINT_CENTER_BOTTOM,
                                    .src = picture("telepathy_bg")}));
  window->addChild(PVUI::newBorderFrame(
      {{.x = 18, .y = 82, .w = WINDOW.width - 36, .type = BorderFrame::HorizontalLine}}));
  // The side moves each caption half a canvas to the left or right of the axis, to the centre of
  // its half. The z of 2 keeps it above the canvas, which has 1.
  for (const auto& [text, side] : {std::pair{leftText, -1}, {rightText, 1}})
    window->addChild(PVUI::newLabel({.x = AXIS + side * CANVAS.width / 2,
                                     .y = CANVAS_BOTTOM + CANVAS.height - 18,
                                     .anchorPoint = PVUI::POINT_CENTER,
                                     .text = getString(text),
                                     .style = {.size = 20, .color = PVUI::htmlColor2Rgb("#ffe3ee")}}),
                     /*z=*/2);
  return window;
}

/// The faint heart that shows where to draw.
Node::Ptr newReference(bool isLeft) {
  const auto heart = PVUI::newSprite({.x = isLeft ? CANVAS.width : 0,
                                      .y = 14,
                                      .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                                      .src = picture("reference_img")});
  // The picture is turned over around its anchor, its left edge. That edge lies at the canvas's
  // right border, so the mirrored half reaches to the left, into the canvas.
  if (isLeft) heart->setScaleX(-1);
  heart->runAction(Act::repeatForever(Act::sequence({Act::fadeOut(1), Act::fadeIn(1)})));
  return heart;
}

/// What the partner has drawn comes from another player.
std::vector<Point> toHalf(const Proto::Public::SeqPoint& points) {
  std::vector<Point> half;
  for (const auto& point : points)
    half.push_back(
        {std::clamp<double>(point.x, 0, CANVAS.width), std::clamp<double>(point.y, 0, CANVAS.height)});
  return half;
}

}  // namespace

void HeartWindow::build() {
  const auto close = [this] { removeFromParent(); };
  window_ = isSecond_ ? newRiverWindow(2076078, 2076079, close)   // yours, the partner's
                      : newRiverWindow(2076076, 2076077, close);  // the partner's, yours
  window_->setName("heartWindow");
  addChild(window_);
  // The mask lies on the partner's side of the axis: its anchor makes it reach to the right if
  // this player draws on the left, and the other way round.
  const auto mask =
      PVUI::newSprite({.x = AXIS,
                       .y = CANVAS_BOTTOM + 1,
                       .anchorPoint = isSecond_ ? PVUI::POINT_LEFT_BOTTOM : PVUI::POINT_RIGHT_BOTTOM,
                       .src = picture("heart_mask")});
  window_->addChild(mask);
  addCanvas();

  window_->addChild(PVUI::newLabel({.x = 28,
                                    .y = 44,
                                    .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                    .text = getString(2076010),  // draw along the faint heart
                                    .style = {.size = 20, .color = PVUI::htmlColor2Rgb("#f0dcae")}}));
  window_->addChild(DateUtil::createFuncBtn({.text = getString(103324),  // send
                                             .x = WINDOW.width - 92,
                                             .y = 44,
                                             .width = 126,
                                             .height = 54,
                                             .imgSrc = DateUtil::blueButton(),
                                             .onClick = [this] { send(); }}));
}

void HeartWindow::addCanvas() {
  const auto canvas = make<Node>();
  canvas->setName("canvas");
  // The canvas touches the axis with its right border for the second player and with its left
  // border for the first. Points on it are therefore always between 0 and `CANVAS.width`.
  canvas->setPosition(isSecond_ ? AXIS - CANVAS.width : AXIS, CANVAS_BOTTOM);
  window_->addChild(canvas, /*z=*/1);
  // The canvas owns the touch layer that holds this handler. A plain pointer is enough, as the
  // canvas outlives its child, while a shared one would keep both alive for good.
  const auto draw = [this, self = canvas.get()](Point onScreen, PVUI::LayerTouch phase) {
    const Point point = self->convertToNodeSpace(onScreen);
    if (phase == PVUI::LayerTouch::Began) isNewStroke_ = true;
    if (phase != PVUI::LayerTouch::Ended)
      extend({std::round(point.x * 1000) / 1000, std::round(point.y * 1000) / 1000});
  };
  // The touch area is wider than the canvas by `FINGER` on the side of the axis: from -30 for the
  // right half, up to the width + 30 for the left. A finger that comes down just across the axis
  // can thus still start a stroke.
  canvas->addChild(PVUI::newTouchLayer({.x = isSecond_ ? 0 : -FINGER,
                                        .width = CANVAS.width + FINGER,
                                        .height = CANVAS.height,
                                        .onTouch = draw}));
  reference_ = newReference(isSecond_);
  canvas->addChild(reference_);
  canvas->addChild(line_ = make<HeartLine>());
}

void HeartWindow::extend(Point point) {
  // Points beyond the canvas are ignored before the flag for a new stroke is looked at. A touch
  // that never enters the canvas therefore leaves the earlier drawing alone, and a stroke begun
  // outside starts at its first point inside.
  if (point.x < 0 || point.x > CANVAS.width || point.y < 0 || point.y > CANVAS.height) return;
  // Only one stroke counts. The first valid point of the next one wipes the line and the stored
  // points together, which have to match because the points are what is sent.
  if (std::exchange(isNewStroke_, false)) {
    removeNode(reference_);
    line_->clear();
    stroke_.clear();
  }
  if (!stroke_.empty()) {
    const Point way = point - stroke_.back();
    // The distance is taken from the last stored point, not from the last touch. Slow movements
    // thus add up until they are long enough, and are not lost.
    if (way.x * way.x + way.y * way.y < MIN_STEP) return;
    line_->add(stroke_.back(), point, /*width=*/5);
  }
  stroke_.push_back(point);
}

void HeartWindow::send() {
  const auto* const partner = dateCache().getPartnerPlayer();
  if (!partner) return;
  if (!Cache::firendSystemCache().isFriend(*partner)) {
    // The question has to outlive this window, so it is given to the parent as its father. The
    // name is copied into the handler, because the answer comes later, when the cache may hold
    // another partner or none.
    Node* const ride = getParent();  // this window closes now
    const auto apply = [name = partner->name] { dispatchEvent(FRIEND_APPLY_FRIEND, {name}); };
    DateUtil::showAlert({.y = winSize().height / 2 - TIP_ROOM,  // the tip about the heart lies above it
                         .contentText = getString(2076081, literal(partner->name)),  // add %s as a friend?
                         .yes_no = true,
                         .onYes = ride->owned(apply),
                         .father = ride});
  }
  // The filter returns nothing if the stroke does not qualify. The window then stays open with
  // nothing sent, and the player can draw again.
  const auto dots = HeartStroke::filterDots(stroke_, isSecond_);
  if (!dots) return MsgManager::showRollTipsMsg(getString(2076080));  // too short or too long
  dispatchEvent(DATE_TELEPATHY, {partner->entityId.id, *dots});
  // Stored for `newResult`, which has no other source for this player's half.
  dateCache().selfDots = dots;
  dateCache().receiveInvitation = isSecond_;  // the partner may have been faster than a stroke already begun
  // This may release the window, so the members are read before it and not after.
  removeFromParent();
  MsgManager::showGainGodsRollTipsMsg(getString(2076091));  // your half is sent
}

Node::Ptr HeartWindow::newResult(const Proto::Game::STelepathyResultInfo& info,
                                 std::function<void()> onClose) {
  // The side is taken from the cache, where `send` has put it, so the own half appears on the side
  // on which it was drawn.
  const bool isSecond = dateCache().receiveInvitation;
  const auto result = make<Node>();
  const auto close = [self = result.get(), onClose = std::move(onClose)] {
    self->removeFromParent();
    onClose();
  };
  const auto window = isSecond ? newRiverWindow(2076093, 2076092, close)   // yours, the partner's
                               : newRiverWindow(2076092, 2076093, close);  // the partner's, yours
  window->setName("heartResult");
  result->addChild(window);

  const auto heart = make<HeartLine>();
  // The node's origin lies on the axis, since `HeartLine` mirrors the left half around 0.
  heart->setPosition(AXIS, CANVAS_BOTTOM + 2);
  // Without stored dots the own half stays empty, and the partner's half and the score are shown
  // all the same.
  heart->add(dateCache().selfDots.value_or(std::vector<Point>()), isSecond);
  heart->add(toHalf(info.points), !isSecond);
  window->addChild(heart);

  window->addChild(PVUI::newLabel({.x = AXIS,
                                   .y = CANVAS_BOTTOM + 196,
                                   .anchorPoint = PVUI::POINT_CENTER,
                                   .text = getString(2076094),  // the agreement
                                   .style = {.size = 22, .color = PVUI::htmlColor2Rgb("#ffe3ee")}}));
  window->addChild(PVUI::newLabel({.x = AXIS,
                                   .y = CANVAS_BOTTOM + 150,
                                   .anchorPoint = PVUI::POINT_CENTER,
                                   .text = std::to_string(info.score) + "%",
                                   .style = {.size = 52, .color = PVUI::htmlColor2Rgb("#fff1cf")}}));
  window->addChild(DateUtil::createFuncBtn({.text = getString(113279),  // fine
                                            .x = AXIS,
                                            .y = 44,
                                            .width = 126,
                                            .height = 54,
                                            .imgSrc = DateUtil::blueButton(),
                                            .onClick = close}));
  return result;
}
