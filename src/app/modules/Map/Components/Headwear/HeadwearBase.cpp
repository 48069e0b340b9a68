/*
 * Collects the changes of a frame and rebuilds the affected lines in one go. A setter marks bits
 * through markDirty(), which registers applyChanges() on the first of them; that rebuilds the
 * marked parts and then stacks them, since the layout needs the heights of the new lines. Opacity
 * bypasses this path and is set or faded directly.
 */
#include "app/modules/Map/Components/Headwear/HeadwearBase.h"

#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "engine/scene/Action.h"

using namespace pv;

namespace MapDefines {

constexpr double FADE_SECONDS = 0.2;
constexpr int FADE_TAG = 1;

// Reaches the children present at the call, so a line must be complete before addLine() passes it
// here.
static void cascadeOpacity(Node& node) {
  node.setCascadeOpacityEnabled(true);
  for (const auto& child : node.branch()) cascadeOpacity(*child);
}

Size HeadwearBase::getNameViewSize() const {
  return nameView_ && nameView_->isVisible() ? nameView_->getContentSize() : Size{};
}

void HeadwearBase::_undirtyOptity(double opacity) {
  lineOpacity_ = opacity;
  // A fade that is still running would overwrite the opacity set below.
  stopActionByTag(FADE_TAG);
  setOpacity(isCrowdedOut_ ? 0 : opacity);
}

void HeadwearBase::setCrowdedOut(bool crowdedOut) {
  if (std::exchange(isCrowdedOut_, crowdedOut) != crowdedOut)
    runAction(Act::fadeTo(FADE_SECONDS, crowdedOut ? 0 : lineOpacity_), FADE_TAG);
}

Rect HeadwearBase::getScreenRect() const {
  Rect box;
  for (const Ptr& line : rawChildren()) {
    if (!line->isVisible() || line->getLocalZOrder() == SHADE_Z) continue;
    const Rect place = line->screenRect();
    if (place.empty()) continue;
    // The first box is taken over whole, since joining it to the empty one would stretch the
    // result to the origin.
    if (box.empty()) {
      box = place;
      continue;
    }
    const double right = std::max(box.right(), place.right());
    const double top = std::max(box.top(), place.top());
    box.x = std::min(box.x, place.x);
    box.y = std::min(box.y, place.y);
    box.width = right - box.x;
    box.height = top - box.y;
  }
  return box;
}

void HeadwearBase::markDirty(int dirty) {
  // Applied after the updates of the frame, since moving views pass their names on in theirs.
  if (dirty_ == 0) setAfterUpdate([this] { applyChanges(); });
  dirty_ |= dirty;
}

void HeadwearBase::applyChanges() {
  // The callback and the bits are reset before the rebuild, so a change made during it registers a
  // fresh call.
  setAfterUpdate({});
  const int dirty = std::exchange(dirty_, 0);
  _undirtyViewPart(dirty);
  if (dirty & LAYOUT) _undirtyLayout();
}

void HeadwearBase::_undirtyViewPart(int dirty) {
  if (dirty & NAME) _undirtyName();
}

void HeadwearBase::_undirtyName() {
  removeNode(nameView_);
  if (showsName()) nameView_ = addMarkupLine(name_);
}

Node::Ptr HeadwearBase::addMarkupLine(const std::string& markup) {
  const auto line = PVUI::newRichText({.anchorPoint = PVUI::POINT_CENTER_BOTTOM, .text = markup});
  addLine(line, NAME_Z);
  return line;
}

void HeadwearBase::addLine(const Ptr& line, int z) {
  cascadeOpacity(*line);
  addChild(line, z);
}

double HeadwearBase::stack(const Ptr& line, double y) {
  if (!line) return y;
  line->setPositionY(y);
  return y + line->getContentSize().height;
}

}  // namespace MapDefines
