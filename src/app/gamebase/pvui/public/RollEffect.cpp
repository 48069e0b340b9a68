/*
 * Places items 45 degrees apart on a tilted ring and turns it from curIndex to toIndex. build()
 * creates the first items and lays them out; tick() then raises turned_ towards total_, and
 * layOutRing moves each item, notes the one in the middle and swaps items that have passed behind
 * for new ones. Positions are always computed afresh from turned_, so no rounding error builds up
 * in the nodes.
 */
#include "app/gamebase/pvui/public/RollEffect.h"

#include <numbers>

using namespace pv;

namespace UIPublic {
namespace {

constexpr double apart = 45;  // degrees between two items
constexpr int beside = 2;     // items in sight on each side of the middle
constexpr std::int64_t firstTag = 1000;

double radians(double degrees) { return degrees * std::numbers::pi / 180; }
double tenths(double value) { return std::round(value * 10) / 10; }

}  // namespace

RollEffect::RollEffect(const RollEffectParams& params, int count, std::function<Ptr(int)> newItem)
    : params_(params), count_(count), newItem_(std::move(newItem)) {
  // The upper limit is at least 1 even for an empty list, because std::clamp requires that it is
  // not below the lower one.
  params_.curIndex = std::clamp(params.curIndex, 1, std::max(count, 1));
  params_.toIndex = std::clamp(params.toIndex, 1, std::max(count, 1));
  params_.xRollAngle = std::clamp(params.xRollAngle, -180.0, 0.0);
  params_.radius = std::max(params.radius, 1.0);
  middleIndex_ = params_.curIndex;
  // From 1 to 3 this is 90 degrees. A toIndex before curIndex makes it negative, and then nothing
  // turns.
  total_ = (params_.toIndex - params_.curIndex) * apart;
}

void RollEffect::build() {
  PVUI::place(*this, params_);
  setContentSize({params_.width, params_.height});
  nextIndex_ = std::max(1, middleIndex_ - beside);
  // A new item only comes for one that goes, so a turn needs its five from the start.
  const int last = total_ > 0 ? nextIndex_ + 2 * beside : middleIndex_ + beside;
  while (nextIndex_ <= std::min(last, count_)) addItem();
  layOutRing();
  if (total_ > 0)
    ending_ = Ending::watch(shared_from_this(), Ending::NEVER, [this](Ending::Cause) { params_.callback(); });
}

std::vector<Node::Ptr> RollEffect::getElements() const {
  std::vector<Ptr> nodes;
  for (const Item& item : items_) nodes.push_back(item.node);
  return nodes;
}

void RollEffect::addItem() {
  const int index = nextIndex_++;
  const Ptr node = newItem_(index);
  node->setAnchorPoint(PVUI::POINT_CENTER);
  node->setCascadeOpacityEnabled(true);
  addChild(node, 0, firstTag + index);
  items_.push_back({index, node});
}

void RollEffect::entered() {
  if (turned_ < total_) setUpdate([this](double) { tick(); });
}

void RollEffect::tick() {
  const double frames = params_.duration * 60;
  // The small tolerance keeps a rounding error in frames from costing an extra tick. The last tick
  // uses total_ itself, so the ring stops exactly on its target; a duration of 0 gets there in the
  // first tick.
  const double to = ++ticks_ < frames - 1e-9 ? total_ * ticks_ / frames : total_;
  // In small steps, or a fast item would leap over the middle unnoticed.
  while (turned_ < to) {
    turned_ = std::min(turned_ + apart / 2, to);
    layOutRing();
  }
  if (turned_ < total_) return;
  setUpdate({});
  if (const auto ending = ending_.lock()) ending->reportNow();
}

void RollEffect::layOutRing() {
  for (std::size_t i = 0; i < items_.size();) {
    const Item item = items_[i];
    place(item);
    // Only the successor of the last middle item is tested. With radius 300 it counts within 100
    // pixels, about 19 degrees to either side, and a step of 22.5 degrees cannot leap over that
    // span.
    if (item.index == middleIndex_ + 1 &&
        std::abs(item.node->getPositionX() - params_.width / 2) <= params_.radius / 3) {
      middle_ = item.node;
      middleIndex_ = item.index;
    }
    // An item that is out of sight but not yet past the middle is still on its way in and must
    // stay.
    if (item.node->isVisible() || item.index >= middleIndex_) {
      ++i;
      continue;
    }
    // The index is not raised here, as the next item moves into this slot. A new item joins the
    // end of items_ and is thus placed later in this same loop.
    items_.erase(items_.begin() + static_cast<std::ptrdiff_t>(i));
    item.node->removeFromParent();
    if (nextIndex_ <= count_) addItem();
  }
}

void RollEffect::place(const Item& item) const {
  const double radius = params_.radius, tilt = radians(params_.xRollAngle);
  // The item at curIndex starts at -90 degrees, the front of the ring, and its successor at -45.
  const double angle = radians((item.index - params_.curIndex) * apart - 90 - turned_);
  const Point onRing{radius * std::cos(angle), radius * std::sin(angle)};
  // An upright ring has no depth; its items come and go as on a level one.
  const double depth = -radius * std::sin(tilt) < 1 ? -1 : std::sin(tilt);
  const double z = tenths(depth * onRing.y), front = -radius * depth;
  // Runs from 1 at the front to 0.4 at the back. On a level ring of radius 300, an item 90 degrees
  // aside has z 0 and scale 0.7. The depth chosen above keeps front at 1 or more, so the division
  // is valid.
  const double scale = 0.4 + 0.6 * (z + front) / (2 * front);

  Node& node = *item.node;
  node.setPosition(params_.width / 2 + onRing.x, params_.height / 2 + tenths(std::cos(tilt) * onRing.y));
  node.setLocalZOrder(static_cast<std::int64_t>(z));
  node.setScale(scale);
  node.setOpacity(scale * 255);
  node.setVisible(z >= -0.15);
}

}  // namespace UIPublic
