/*
 * Lays out a tooltip from its lists of entries. `setData` hands the three lists to three columns,
 * which make the nodes, and `updateContentSize` fits the panel, the scrolling part and the
 * buttons' backing to them. The columns are all measured before any is arranged, because the
 * panel's width depends on head and content together. An update by key changes one node in place
 * and runs the same layout again. `build` has to come first, as it makes the columns.
 */
#include "app/modules/ToolTip/ToolTipBase.h"

#include "app/gamebase/mvc/GameProxy.h"
#include "app/gamebase/mvc/OnStage.h"
#include "app/gamebase/pvui/basic/ScrollView.h"
#include "app/gamedefine/client/UIType.h"
#include "app/globalvar/Settings.h"
#include "app/modules/Player/PlayerProxy.h"
#include "app/modules/ToolTip/ToolTipComs.h"
#include "app/modules/ToolTip/ToolTipEvents.h"
#include "engine/scene/Scene.h"

using namespace pv;

namespace {

constexpr double ENTRY_GAP = 5, BUTTON_GAP = 20;
constexpr double DIVIDER_INSET = 4;  // from each edge of the panel
constexpr double SCREEN_MARGIN = 20;

// The buttons stand on a backing that starts under the panel's edge.
constexpr Point BUTTON_OFFSET{3, -10};
constexpr double BACKING_WIDTH = 138, BACKING_TAIL = 45, BACKING_OVERLAP = 3;

Size scaledSize(const Node& node) {
  const Size size = node.getContentSize();
  return {size.width * node.getScaleX(), size.height * node.getScaleY()};
}

}  // namespace

/// The nodes of a list of entries, from top to bottom.
class ToolTipBase::Column : public Widget {
 public:
  struct Row {
    ToolTipEntry entry;
    Ptr node;
  };

  Column(double gap, double paddingLeft, double paddingRight)
      : gap_(gap), paddingLeft_(paddingLeft), paddingRight_(paddingRight) {
    setAnchorPoint(PVUI::POINT_LEFT_TOP);
  }

  // Makes all nodes anew, so a row that `find` returned earlier is no longer valid. An entry
  // without a creator, or whose creator returns null, gets no row: it takes no room and its key
  // finds nothing.
  void fill(const ToolTipEntries& entries) {
    removeAllChildren();
    rows_.clear();
    for (const ToolTipEntry& entry : entries) {
      const Ptr node = entry.creator ? entry.creator() : nullptr;
      if (!node) continue;
      rows_.push_back({entry, node});
      addChild(node);
    }
  }

  // Searches from the back, so the later of two rows with the same key wins. An empty key finds
  // nothing; otherwise it would match the entries that were given none.
  const Row* find(std::string_view key) const {
    const auto row = std::find_if(rows_.rbegin(), rows_.rend(),
                                  [&](const Row& candidate) { return candidate.entry.key == key; });
    return key.empty() || row == rows_.rend() ? nullptr : &*row;
  }

  /// What the nodes need, with padding, margins and a gap below each.
  Size measure() const {
    // Dividers add to the height but not to the width, since `arrange` stretches them to whatever
    // width the panel gets.
    Size needed;
    for (const auto& [entry, node] : rows_) {
      const EntryLayout& layout = entry.layoutParams;
      const Size size = scaledSize(*node);
      if (!entry.isDivider)
        needed.width =
            std::max(needed.width, paddingLeft_ + layout.left + size.width + layout.right + paddingRight_);
      needed.height += layout.top + size.height + layout.bottom + gap_;
    }
    return needed;
  }

  void arrange(Size area) {
    setContentSize(area);
    // Works downwards from the top edge, with y growing upwards. In an area 50 high, a first node
    // of 20 has its lower edge at 30, and after a gap of 5 the next one starts at 25.
    double top = area.height;
    for (const auto& [entry, node] : rows_) {
      const EntryLayout& layout = entry.layoutParams;
      // The stretching comes before the size is read, as the position depends on it.
      if (entry.isDivider)
        node->setContentSize({area.width - 2 * DIVIDER_INSET, node->getContentSize().height});
      const Size size = scaledSize(*node);
      const Point corner{leftOf(entry, area.width - size.width), top - layout.top - size.height};
      const Point anchor = node->getAnchorPoint();
      // A position is that of the anchor, not of the corner: a node of 100 × 20 anchored at its
      // centre, with its corner at (15, 30), goes to (65, 40).
      node->setPosition(corner + Point{anchor.x * size.width, anchor.y * size.height});
      top = corner.y - layout.bottom - gap_;
    }
  }

 private:
  // `freeWidth` is what the node leaves of the area's width. Dividers and centred entries ignore
  // the padding and their side margins.
  double leftOf(const ToolTipEntry& entry, double freeWidth) const {
    const EntryLayout& layout = entry.layoutParams;
    if (entry.isDivider || layout.align == HAlign::Center) return freeWidth / 2;
    if (layout.align == HAlign::Right) return freeWidth - paddingRight_ - layout.right;
    return paddingLeft_ + layout.left;
  }

  double gap_, paddingLeft_, paddingRight_;
  std::vector<Row> rows_;
};

void ToolTipBase::build() {
  setAnchorPoint(PVUI::POINT_LEFT_BOTTOM);
  bgmask_ = PVUI::newImage({.anchorPoint = PVUI::POINT_LEFT_TOP,
                            .style = PVUI::uiSkin(UIType::TOOLTIP, "btn_back", {10, 10, 40, 40})});
  bg_ = PVUI::newImage({.anchorPoint = PVUI::POINT_LEFT_TOP,
                        .style = PVUI::uiSkin(UIType::TOOLTIP, "tip_back_1", {30, 30, 10, 30})});
  if (!frame_.bgSource.empty()) bg_->setSource(frame_.bgSource);
  bg_->setOpacity(frame_.bgOpacity);
  bgmask_->setName("bgmask");
  bg_->setName("bg");

  headNode_ = make<Column>(ENTRY_GAP, frame_.paddingLeft, frame_.paddingRight);
  contentNode_ = make<Column>(ENTRY_GAP, frame_.paddingLeft, frame_.paddingRight);
  funNode_ = make<Column>(BUTTON_GAP, 0, 0);
  headNode_->setName("headNode");
  funNode_->setName("funNode");
  scrollView_ = PVUI::newScrollView({.direction = ScrollView::Vertical});
  scrollView_->setName("scrollView");
  scrollView_->addChild(contentNode_);
  for (const Ptr& part : std::initializer_list<Ptr>{bgmask_, bg_, scrollView_, headNode_, funNode_})
    addChild(part);
  updateContentSize();

  OnStage::listen(*this, EventType::TOOLTIP_UPDATE,
                  [this](const EventType::TooltipUpdate& update) { onUpdate(update.key, update.value); });
}

// An item is tried before a text, and a source that is neither gives an empty provider, not null.
// The text has to be a `std::string`, because `std::any_cast` does not convert a literal.
std::shared_ptr<ToolTipData> ToolTipBase::toToolTipData(const std::any& source) {
  auto tip = std::make_shared<ToolTipProvider>();
  if (const auto item = ToolTipComs::getData(source)) {
    tip->content.richText({.text = item->item.getName()});
    tip->isDisplayUseBtn = item->cellData->isDisplayUseBtn;
  } else if (const auto* text = std::any_cast<std::string>(&source)) {
    tip->content.richText({.text = *text});
  }
  return tip;
}

void ToolTipBase::addTestButton(const std::any& source, ToolTipProvider& tip) {
  if (settings().HIDE_TEST || source.type() != typeid(Node::Ptr)) return;
  const auto tapped = ToolTipComs::getData(source);
  if (!tapped || tapped->item.getUid().empty()) return;
  tip.fun.button(102061, [uid = tapped->item.getUid()] {  // remove
    GameProxy::getProxy<PlayerProxy>(ModuleType::PLAYER)->DelItem(uid);
  });
}

void ToolTipBase::setData(const std::shared_ptr<ToolTipData>& data) {
  const auto tip = std::dynamic_pointer_cast<ToolTipProvider>(data);
  if (!tip) return;
  data_ = tip;
  headNode_->fill(tip->head);
  contentNode_->fill(tip->content);
  // Unwanted buttons are never made, so they take no width and the backing disappears with them.
  funNode_->fill(tip->isDisplayUseBtn ? tip->fun : ToolTipEntries{});
  updateContentSize();
  scrollView_->jumpToTop();
}

void ToolTipBase::updateContentSize() {
  const Size head = headNode_->measure(), content = contentNode_->measure(), buttons = funNode_->measure();
  const double aboveContent = frame_.paddingTop + head.height;
  const double maxHeight = frame_.maxHeight.value_or(winSize().height - SCREEN_MARGIN);
  const double width = std::max({head.width, content.width, frame_.minWidth});
  // With paddings of 20 and 25, a head of 50 and a content of 100, the panel wants 195. If only
  // 150 is allowed, the content scrolls in a viewport of 150 - 70 - 25 = 55.
  const double height = std::min(maxHeight, aboveContent + content.height + frame_.paddingBottom);
  // The buttons can be higher than the panel. Both hang from the same top, so the spare room is
  // below the panel.
  const double top = std::max(height, buttons.height);
  setContentSize({width + buttons.width, top});

  bg_->setContentSize({width, height});
  bg_->setPosition(0, top);
  headNode_->arrange({width, head.height});
  headNode_->setPosition(0, top - frame_.paddingTop);

  const bool scrolls = aboveContent + content.height + frame_.paddingBottom > maxHeight;
  const double viewport =
      scrolls ? std::max(0.0, height - aboveContent - frame_.paddingBottom) : content.height;
  scrollView_->setContentSize({width, viewport});
  scrollView_->setInnerContainerSize({width, content.height});
  scrollView_->setTouchEnabled(scrolls);
  scrollView_->setBounceEnabled(scrolls);
  scrollView_->setPosition(0, top - aboveContent - viewport);
  contentNode_->arrange({width, content.height});
  contentNode_->setPosition(0, content.height);

  funNode_->arrange(buttons);
  funNode_->setPosition(Point{width, top} + BUTTON_OFFSET);
  bgmask_->setVisible(buttons.width > 0);
  bgmask_->setContentSize({BACKING_WIDTH, buttons.height + BACKING_TAIL});
  bgmask_->setPosition(width - BACKING_OVERLAP, top);
}

// The button column is tested as a whole, so a touch in the gap between two buttons does not count
// as beside them.
bool ToolTipBase::onTouchFromTopTipManager(Point onScreen) {
  return !bg_->hitTest(onScreen) && !funNode_->hitTest(onScreen);
}

Node::Ptr ToolTipBase::getComponentByKey(std::string_view key) const {
  for (const auto& column : {funNode_, contentNode_, headNode_})
    if (const auto* row = column->find(key)) return row->node;
  return nullptr;
}

// Only the first match counts, with the buttons searched before the content and the head last. An
// entry without an `update` still ends the search.
void ToolTipBase::onUpdate(std::string_view key, const EntryUpdate& value) {
  for (const auto& column : {funNode_, contentNode_, headNode_}) {
    const auto* row = column->find(key);
    if (!row) continue;
    if (row->entry.update) row->entry.update(*row->node, value);
    break;
  }
  updateContentSize();
}
