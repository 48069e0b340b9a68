/*
 * Lists key/value rows in columns. The rows are created once, from the first data, and later
 * updates only refill them by position. The container deals one list of entries to each column,
 * which sizes itself before the container lays out the row of columns.
 */
#include "app/gamebase/pvui/other/VBoxLabel.h"

using namespace pv;

namespace UIPublic {

/// Hands the entries to the children of that kind, as far as both reach.
template <class Child, class Entry, class Update>
static void deal(const Node& box, const std::vector<Entry>& entries, Update update) {
  // Children of another kind are passed over without using up an entry. With three rows and two
  // entries the third row is untouched; surplus entries are dropped.
  auto entry = entries.begin();
  for (const auto& node : box.getChildren())
    if (auto* const child = dynamic_cast<Child*>(node.get()); child && entry != entries.end())
      update(*child, *entry++);
}

VBoxLabel::VBoxLabel(const VBoxLabelParams& params)
    : Box(Column, {.margin = params.margin, .autoSize = true}), minWidth_(params.minWidth) {}

void VBoxLabel::updateDataProvider(const std::vector<KeyValueRow>& data) {
  // Empty data does not clear the list: texts and size stay.
  if (data.empty() || rawChildren().empty()) return;
  deal<KeyValueLabel>(*this, data, [](KeyValueLabel& row, const KeyValueRow& entry) {
    row.setString(entry.value, entry.key);
    if (entry.style) row.updateStyle(*entry.style);
  });
  // Only the width has a minimum: a needed 90 x 40 with minWidth 120 becomes 120 x 40.
  const Size needed = getAutoLayoutSize();
  setContentSize({std::max(needed.width, minWidth_), needed.height});
  forceDoLayout();
}

std::shared_ptr<VBoxLabel> newVBoxLabel(const VBoxLabelParams& params) {
  auto list = make<VBoxLabel>(params);
  list->setPosition(params.x, params.y);
  // The rows must exist before the update below, which creates none. A mulStyle shorter than the
  // data leaves labelParams for the rest.
  for (std::size_t i = 0; i < params.dataProvider.size(); ++i)
    list->addChild(newKeyValueLabel(i < params.mulStyle.size() ? params.mulStyle[i] : params.labelParams));
  list->updateDataProvider(params.dataProvider);
  return list;
}

void VBoxLabelContainer::updateDataProvider(const std::vector<std::vector<KeyValueRow>>& dataProvider) {
  deal<VBoxLabel>(*this, dataProvider,
                  [](VBoxLabel& column, const auto& rows) { column.updateDataProvider(rows); });
  // The columns may have changed their widths, so this has to come after the deal.
  forceDoLayout();
}

std::shared_ptr<VBoxLabelContainer> newVBoxLabelContainer(const VBoxLabelContainerParams& params) {
  auto columns = PVUI::newControl<VBoxLabelContainer>(params);
  for (const auto& column : params.dataProvider) columns->addChild(newVBoxLabel(column));
  columns->forceDoLayout();
  return columns;
}

}  // namespace UIPublic
