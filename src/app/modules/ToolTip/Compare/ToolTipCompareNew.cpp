/*
 * Builds a row of tooltips in two steps: `toToolTipData` turns each element into a tooltip kind
 * with its data, and `setData` rebuilds the row from that list. `build` has to run before
 * `setData`, since it creates the row that is filled there. The one tip that was given buttons is
 * remembered on the way, and touches are passed on to it alone.
 */
#include "app/modules/ToolTip/Compare/ToolTipCompareNew.h"

#include "app/modules/ToolTip/Compare/CompareRow.h"

namespace {

struct Entry {
  ToolTipType kind = ToolTipType::SIMPLE;
  std::shared_ptr<ToolTipData> tipData;
  bool isCur = false;
  bool isDisplayBtn = false;
};

struct Entries : ToolTipData {
  std::vector<Entry> list;
};

/// The kind of tooltip that shows an item alone, also for one that was made to ask for a comparison.
ToolTipType getOwnKind(const ItemData& item) {
  const ToolTipType kind = item.getTipType(ItemData::Compare::never);
  // A comparison inside the row would nest rows, so the template of the kind is tested by its
  // class. `ToolTipCompareWithCur` passes the cast too, because it derives from this class.
  const bool isComparison = dynamic_cast<ToolTipCompareNew*>(ToolTipManager::getTemplate(kind).get());
  return isComparison ? item.clone().getTipType(ItemData::Compare::never) : kind;
}

// An element with its own `tipType` leaves early and so never counts as the tip with the buttons,
// not even in last place.
Entry toEntry(const CompareElement& element, bool isLast) {
  if (element.tipType)
    return {*element.tipType, toToolTipDataOf(*element.tipType, element.source), element.isCur};

  const auto source = ToolTipComs::getData(element.source);
  // A source without item data is shown as `SIMPLE` and handed on unchanged.
  const ToolTipType kind = source ? getOwnKind(source->item) : ToolTipType::SIMPLE;
  // A bare item has no cell type, and so no buttons.
  const std::any input = isLast || !source ? element.source : std::any(source->item);
  return {kind, toToolTipDataOf(kind, input), element.isCur, isLast};
}

}  // namespace

void ToolTipCompareNew::build() {
  ToolTip::build();
  setAnchorPoint(PVUI::POINT_LEFT_BOTTOM);
  row_ = pv::make<CompareRow>(7);
  row_->setAnchorPoint(PVUI::POINT_LEFT_BOTTOM);
  addChild(row_);
}

std::shared_ptr<ToolTipData> ToolTipCompareNew::toToolTipData(const std::any& source) {
  auto entries = std::make_shared<Entries>();
  if (const auto* const elements = std::any_cast<std::vector<CompareElement>>(&source)) {
    for (const CompareElement& element : *elements) {
      entries->list.push_back(toEntry(element, &element == &elements->back()));
      // One element without data makes the whole comparison null. An input that is no vector of
      // elements gives an empty list instead.
      if (!entries->list.back().tipData) return nullptr;
    }
  }
  return entries;
}

void ToolTipCompareNew::setData(const std::shared_ptr<ToolTipData>& data) {
  const auto entries = std::dynamic_pointer_cast<Entries>(data);
  if (!entries) return;
  row_->removeAllChildren();
  // Has to go together with the old row, or touches would still reach a tip that is no longer
  // shown.
  buttonTip_.reset();

  pv::Size size;
  for (const Entry& entry : entries->list) {
    const auto tip = row_->addTip(entry.kind, entry.tipData, entry.isCur);
    if (entry.isDisplayBtn) buttonTip_ = tip;
    // Widths add up and the tallest tip sets the height: tips of 200x300 and 250x280 give 450x300.
    size.width += tip->getContentSize().width;
    size.height = std::max(size.height, tip->getContentSize().height);
  }
  setContentSize(size);
}

bool ToolTipCompareNew::onTouchFromTopTipManager(pv::Point onScreen) {
  return buttonTip_ && buttonTip_->onTouchFromTopTipManager(onScreen);
}
