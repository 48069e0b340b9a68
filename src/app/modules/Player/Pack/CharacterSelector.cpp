/*
 * Shows characters in a scroll list that grows in portions, and reports taps. The list must be
 * attached before entries are set. Rows are created in the order of the entries, so row and entry
 * share an index even while only some rows exist.
 */
#include "app/modules/Player/Pack/CharacterSelector.h"

#include "app/gamedefine/client/ResDefine.h"
#include "engine/nodes/Sprite.h"
#include "engine/widgets/ScrollView.h"

namespace {

constexpr double ROW_HEIGHT = 115;
constexpr std::size_t FIRST_ROWS = 10, FURTHER_ROWS = 30;
constexpr pv::Color SELECTED{116, 67, 34}, NORMAL{229, 184, 131};
constexpr int PLAYER_FALLBACK_HEAD = 1018, KNIGHT_FALLBACK_HEAD = 1108;

}  // namespace

void CharacterSelector::attach(std::shared_ptr<pv::ScrollView> list, OnChoice onChoice) {
  list_ = std::move(list);
  onChoice_ = std::move(onChoice);
  list_->onScroll([this](pv::ScrollView& view, pv::ScrollEvent) {
    // With 45 entries the list grows from 10 rows to 40 and then to 45.
    if (view.getInnerContainerPosition().y > 0 && rows_.size() < entries_.size()) addRows(FURTHER_ROWS);
  });
}

void CharacterSelector::setEntries(std::vector<Entry> entries, int selectedId) {
  list_->removeAllChildren();
  rows_.clear();
  entries_ = std::move(entries);
  // Has to be set before the rows are added, as addRows ends by marking this id.
  selectedId_ = selectedId;
  addRows(FIRST_ROWS);
}

void CharacterSelector::addRows(std::size_t most) {
  const std::size_t count = std::min(entries_.size(), rows_.size() + most);
  while (rows_.size() < count) {
    rows_.push_back(newRow(rows_.size()));
    list_->addChild(rows_.back().root());
  }
  // The view keeps what it shows in place.
  list_->setInnerContainerSize({list_->getContentSize().width, ROW_HEIGHT * static_cast<double>(count)});
  // Positions count from the bottom, so growth shifts every row and all are placed again. Ten rows
  // in a height of 1150 run from 1035 down to 0.
  double y = list_->getInnerContainerSize().height;
  for (const Layout& row : rows_) {
    y -= ROW_HEIGHT;
    row.placeAt({0, y});
  }
  select(selectedId_);
}

Layout CharacterSelector::newRow(std::size_t index) {
  const Entry& entry = entries_[index];
  const Layout row = Layout::load(ResDefine::PLAYERITEM_LAYOUT_PATH_PLAYERITEM);
  row.setText("role_name", entry.name);
  row.setText("role_level", "LV " + std::to_string(entry.level));
  const auto head = row.get<pv::Sprite>("hero_node");
  head->setSource(entry.head);
  if (head->texture()->missing())
    head->setSource(ResDefine::getHeadPath(entry.id == 0 ? PLAYER_FALLBACK_HEAD : KNIGHT_FALLBACK_HEAD));
  // The callback gets the row number counted from 1, along with the id.
  row.onTap([this, number = static_cast<int>(index) + 1, id = entry.id] {
    select(id);
    onChoice_(number, id);
  });
  return row;
}

// Only marks rows and does not call back. An id that no row has leaves all of them unmarked.
void CharacterSelector::select(int id) {
  selectedId_ = id;
  for (std::size_t index = 0; index < rows_.size(); ++index) {
    const bool isSelected = entries_[index].id == id;
    rows_[index].setVisible("palyer_item_bg", isSelected);
    for (const char* label : {"role_name", "role_level"})
      rows_[index].setColor(label, isSelected ? SELECTED : NORMAL);
  }
}
