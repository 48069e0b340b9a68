#include "app/modules/Map/Components/Headwear/HeadwearBase.h"

#include "app/gamebase/pvui/basic/richText/RichText.h"

using namespace pv;

namespace MapDefines {

static void cascadeOpacity(Node& node) {
  node.setCascadeOpacityEnabled(true);
  for (const auto& child : node.branch()) cascadeOpacity(*child);
}

Size HeadwearBase::getNameViewSize() const {
  return nameView_ && nameView_->isVisible() ? nameView_->getContentSize() : Size{};
}

void HeadwearBase::markDirty(int dirty) {
  // After the updates, since moving views pass their names on in theirs.
  if (dirty_ == 0) setAfterUpdate([this] { applyChanges(); });
  dirty_ |= dirty;
}

void HeadwearBase::applyChanges() {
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
