/*
 * Draws a cell that is closed, shows a distance or holds the chest, and turns it over. The turn is
 * a trick of scale: the picture narrows to nothing, is swapped while it cannot be seen, and widens
 * again.
 */
#include "app/modules/Activity/ActivityTreasureHunt/ChestCell.h"

#include <cmath>
#include <numbers>

#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/modules/Activity/ActivityComs.h"
#include "engine/scene/Action.h"

using ActivityComs::picture;
using namespace pv;

namespace {

constexpr double HALF_TURN = 0.5;  // seconds from flat to edge-on

/// Turns a picture about its vertical axis, from one angle to another.
Action::Ptr turn(const Node::Ptr& face, double from, double to) {
  // The width follows the cosine: 1 at angle 0, and 0 at a quarter turn.
  return Act::value(HALF_TURN, from, to,
                    [face = face.get()](double angle) { face->setScaleX(std::cos(angle)); });
}

}  // namespace

void ChestCell::build() {
  face_ = PVUI::newImage(
      {.width = SIDE, .height = SIDE, .style = {.src = picture("grid_back")}, .onClick = [this] {
         onTap_();
       }});
  addChild(face_);
  number_ = UIPublic::newLuckyGoLabel({.anchorPoint = PVUI::POINT_CENTER});
  number_->setScale(0.6);
  number_->setOpacity(204);
  addChild(number_);
}

void ChestCell::show(int distance) {
  distance_ = distance;
  // A turning cell just remembers the distance, or its picture would change too early; the end of
  // the turn draws it.
  if (!isTurning_) showFace();
}

void ChestCell::showFace() {
  face_->setSource(picture(isClosed() ? "grid_back" : "grid_front"));
  number_->setText(isClosed() ? "" : std::to_string(*distance_));
}

void ChestCell::turnTo(int distance, std::function<void()> onEnd) {
  distance_ = distance;
  isTurning_ = true;
  constexpr double edgeOn = std::numbers::pi / 2;
  const auto change = [this, distance] {
    face_->setSource(picture(distance == CHEST ? "grid_box" : "grid_front"));
  };
  const auto finish = [this, onEnd = std::move(onEnd)] {
    isTurning_ = false;
    // showFace knows no picture for the chest and would replace the box with an ordinary front.
    if (distance_ != CHEST) showFace();
    onEnd();
  };
  // The second half runs back to 0 instead of on to a half turn, where a cosine of -1 would mirror
  // the picture.
  runAction(
      Act::sequence({turn(face_, 0, edgeOn), Act::call(change), turn(face_, edgeOn, 0), Act::call(finish)}));
}
