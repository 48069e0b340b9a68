/*
 * Shows heads that unfold onto lists of rows and reports the chosen row. A tap on a head arrives
 * in headChanged, which fills the column and forces its selection; the column's callback, made in
 * build, turns the row into a key and passes it to report, which calls onChange. Selecting by code
 * goes through openQuietly, which opens a head without that forced selection, so that just the
 * wanted row is reported. Heads and rows both count from 1.
 */
#include "app/gamebase/pvui/public/AccordingTarBar.h"

#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/gamebase/pvui/public/RedDot.h"
#include "app/gamedefine/client/UIType.h"
#include "app/modules/Public/Cache/PromptCache.h"

using namespace pv;
using namespace PVUI;

namespace UIPublic {
namespace {

constexpr double headHeight = 67, rowHeight = 53;

std::shared_ptr<AccordionHead> newHead(const TabSource& tab, double width) {
  const auto face = [&](const char* picture, const Node::Ptr& caption) {
    auto image = newImage({.width = width,
                           .height = headHeight,
                           .style = uiSkin(UIType::ACCORDION, picture, {10, 10, 10, 10})});
    image->addChild(caption);
    return image;
  };
  LabelParams caption{.x = width / 2,
                      .y = headHeight / 2,
                      .anchorPoint = POINT_CENTER,
                      .text = tab.name,
                      .style = tabCaptionStyle(tab.name)};
  const auto folded = face("accord_disa1", newLabel(caption));
  // The caption of the open head sits 1 higher than that of the folded one.
  caption.y += 1;
  caption.style = {.additionalKerning = tabKerning(tab.name)};
  const auto open = face("accord_sel1", newTarBarLabel(caption));

  auto head = make<AccordionHead>(
      BaseButtonParams{.normalNode = folded, .selectedNode = open, .isTouchAction = false});
  if (!tab.redDotKey.empty()) {
    const auto dot = newRedDot({.key = tab.redDotKey, .isTabAccord = true, .isCircleOrDot = true});
    if (tab.redDotPos) dot->setPosition(*tab.redDotPos);
    head->addChild(dot);
  }
  return head;
}

SkinStyle rowSkin(bool selected) {
  return uiSkin(UIType::ACCORDION, selected ? "accord_info_sel1" : "accord_info_disa1", {10, 30, 5, 5});
}

Tile<SubTab> newRow(double width) {
  const auto row = newImage({.width = width, .height = rowHeight, .style = rowSkin(false)});
  const auto caption =
      newLabel({.x = width / 2, .y = rowHeight / 2, .anchorPoint = POINT_CENTER, .style = {.size = 18}});
  const auto dot = newRedDot({.isTabChild = true, .isDot = true});
  row->addChild(caption);
  row->addChild(dot);
  // The row is built without content. This function sets everything that depends on the entry or
  // the selection, so it can run again for another entry without leftovers.
  return {row, [=](const SubTab& tab, int, bool selected) {
            row->setSource(*rowSkin(selected).src);
            caption->setText(tab.name);
            caption->setColor(selected ? "#e9de93" : "#708ace");
            dot->setKey(tab.redDotKey);
            dot->show(Cache::promptCache().isDotPromptByKey(tab.redDotKey));
          }};
}

}  // namespace

SubTabColumn::SubTabColumn(double width, Callback<int> onSelected) : onSelected_(std::move(onSelected)) {
  setContentSize({width, 0});
}

void SubTabColumn::setDataProvider(std::vector<SubTab> rows, double len) {
  if (!list_) {
    // Created on the first call, with the visible length of that call; later calls replace just
    // the rows.
    list_ = newTileList<SubTab>(
        {.height = len,
         .colCount = 1,
         .itemTemplate = [width = getContentSize().width] { return newRow(width); },
         .onSelectedIndexChange = [call = onSelected_](const auto& change) { call(change.selected.pos); }});
    addChild(list_);
  }
  list_->setDataProvider(std::move(rows));
}

void SubTabColumn::setSelected(int row, bool force) {
  // Does nothing until the head has been opened once.
  if (list_) list_->setSelected(row, force);
}

int SubTabColumn::getSelectedIndex() const {
  return list_ ? std::max(list_->getDataProvider()->getSelected(), 1) : 1;
}

// The base is initialised before params_, so it can still read params; the move comes after it.
AccordingTarBar::AccordingTarBar(AccordingTarBarParams params)
    : Accordion({.x = params.x,
                 .y = params.y,
                 .width = params.width,
                 .height = params.height,
                 .anchorPoint = params.anchorPoint,
                 .gap = params.gap,
                 .onChange = [this](const AccordionChange& change) { headChanged(change); }}),
      params_(std::move(params)) {}

void AccordingTarBar::build() {
  Accordion::build();
  // Default row keys run on across the heads: after a head with 3 rows, row 2 of the next one gets
  // 3 + 2 = 5.
  int rowsAbove = 0;
  for (const TabSource& tab : params_.tabarSrc) {
    // The position is read before insertItem, hence the + 1. The weak pointer guards `this` in
    // case a column reports after the bar is gone.
    const auto selected = [this, self = weak_from_this(), position = getItemNum() + 1, rowsAbove](int row) {
      if (self.expired()) return;
      // Set before the report, so that a callback that selects another row already finds the right
      // head.
      reportingHead_ = position;
      report(
          getContent(position)->getContentList()->getDataProvider()->at(row).key.value_or(rowsAbove + row));
    };
    insertItem(newHead(tab, params_.width), make<SubTabColumn>(params_.width, selected));
    rowsAbove += static_cast<int>(tab.content.size());
  }
}

std::shared_ptr<SubTabColumn> AccordingTarBar::getContent(int position) const {
  return std::static_pointer_cast<SubTabColumn>(Accordion::getContent(position));
}

void AccordingTarBar::report(Key key) {
  // Holds the bar, since onChange may drop the last other reference to it.
  const Ptr self = shared_from_this();
  // Exchanged before the call, so a selection made inside onChange gets this key as its previous
  // one.
  const std::optional<Key> last = std::exchange(current_, key);
  params_.onChange(*this, key, last);
}

void AccordingTarBar::headChanged(const AccordionChange& change) {
  const int position = change.position;
  // Opening makes the head's position the previous key of the next row, even when onChangeHead is
  // off. Folding leaves the key alone.
  if (!change.isFolded) {
    if (params_.onChangeHead)
      report(position);
    else
      current_ = position;
  }
  const auto& rows = params_.tabarSrc.at(static_cast<std::size_t>(position - 1)).content;
  // Only the heads down to this one are subtracted. For the second head with height 571 and no
  // gap, 571 - 134 = 437 remain; ten rows would need 530, so 437 are seen.
  const double room = params_.height - position * headHeight - (position - 1) * params_.gap;
  const double seen = std::min(static_cast<double>(rows.size()) * rowHeight, room);
  const auto column = getContent(position);
  // A head without rows, or without room for them, gets no list, and forcing its selection then
  // has no effect.
  if (seen > 0) {
    setContentLen(position, seen);
    column->setDataProvider(rows, seen);
  }
  if (forcing_) column->forceSelected();
}

void AccordingTarBar::openQuietly(int position) {
  // The old value is restored rather than set to true, because a callback may call this again
  // while an outer call is still running.
  const bool before = std::exchange(forcing_, false);
  Accordion::setSelectedIndex(position);
  forcing_ = before;
}

void AccordingTarBar::selectRow(int position, int row, bool force) {
  // Opening comes first: headChanged gives the column its list, without which the selection would
  // be lost.
  openQuietly(position);
  const auto column = getContent(position);
  // Each column keeps its selection, so coming back from another one is a change it can't see.
  column->setSelected(row, force || position != reportingHead_);
  // Scrolls on the next frame. The column comes in as the argument, so the callback captures no
  // pointer to it.
  column->onNextFrame([row](const Ptr& node) {
    if (const auto& list = static_cast<SubTabColumn&>(*node).getContentList()) list->setMinViewPos(row);
  });
}

// The first match in order wins, and a head's key is tested before its rows. With heads of 3 and 4
// rows, index 5 is row 2 of the second head, unless an earlier key equals 5. An unknown index
// changes nothing.
void AccordingTarBar::setSelectedIndex(const Key& index, bool force) {
  const Ptr self = shared_from_this();
  int position = 0, count = 0;
  for (const TabSource& head : params_.tabarSrc) {
    ++position;
    if (head.key == index) return openQuietly(position);
    int row = 0;
    for (const SubTab& tab : head.content) {
      ++row;
      ++count;
      if (index == Key(count) || tab.key == index) return selectRow(position, row, force);
    }
  }
}

std::shared_ptr<AccordingTarBar> newAccordingTarBar(const AccordingTarBarParams& params) {
  return make<AccordingTarBar>(params);
}

}  // namespace UIPublic
