// A tree of nodes from a layout file, and access to its nodes by name. Screens and components have one as
// `ui`; rows of lists and sections of a screen are layouts too.
#pragma once

#include <functional>
#include <ranges>
#include <vector>

#include "app/common/LayoutUtil.h"
#include "app/gamebase/pvui/basic/TileListData.h"
#include "engine/widgets/ScrollView.h"

/// Where `Layout::setRows` puts its rows.
struct RowOptions {
  const char* layout = nullptr;  // the file of one row
  double height = 0;             // from one row to the next
  double left = 0;
  std::size_t columns = 1;  // above 1: a grid, filled from left to right
  double width = 0;         // from one column to the next
};

/// A name finds the nearest node below the root. A missing node, or one of the wrong kind, throws an `Error`
/// that names the file. A `Layout` is a handle that keeps its nodes alive, so a callback on one of them must
/// not capture it: capture `this` or the row's data.
class Layout {
 public:
  Layout() = default;
  explicit Layout(pv::Node::Ptr root) : root_(std::move(root)) {}
  static Layout load(const std::string& path);

  const pv::Node::Ptr& root() const { return root_; }
  /// The section below that node, for names that repeat: `ui.in("slot_2").setText("level", 40)`.
  Layout in(std::string_view name) const { return Layout(get(name)); }
  /// The node itself, for all that has no function here: `ui.get<pv::CheckBox>("music")`.
  template <class T = pv::Node>
  std::shared_ptr<T> get(std::string_view name) const {
    return pv::LayoutFile::child<T>(name, root_);
  }

  /// Sets the callback of a button, and makes any other widget tappable.
  void onTap(std::string_view name, std::function<void()> callback) const;
  /// The same, and tells where on the screen the finger was lifted.
  void onTapAt(std::string_view name, std::function<void(pv::Point)> callback) const;
  /// Sets the callback of the root, such as a whole row.
  void onTap(std::function<void()> callback) const;
  /// Calls back when the button is released, and ten times a second after it was held for 0.3 seconds. It
  /// pauses while the finger is off the button, and ends with the button.
  void onHold(std::string_view name, std::function<void()> callback) const;

  /// Sets the text of a label, an input field or a button's title. It is shown literally.
  void setText(std::string_view name, const std::string& text) const;
  void setText(std::string_view name, std::int64_t number) const;
  std::string getText(std::string_view name) const;
  void setColor(std::string_view name, pv::Color color) const;
  /// Sets the picture of an image or a sprite.
  void setPicture(std::string_view name, const std::string& path) const;
  void setVisible(std::string_view name, bool visible) const;
  void setEnabled(std::string_view name, bool enabled) const;
  /// Says what a tap on this node now pays, or whom it reaches, if an answer, a push or a timer may change
  /// that under the finger: `ui.setMeaning("refresh", std::pair(currency, price))`. After a change that is
  /// not the player's own doing it takes no touch for a moment. Call it at each refresh. `isHarmless(before,
  /// now)` tells which changes don't count, such as fewer recipients.
  template <class Meaning, class IsHarmless = std::equal_to<>>
  void setMeaning(std::string_view name, const Meaning& now, IsHarmless isHarmless = {}) const {
    const auto node = get(name);
    const std::any last = std::exchange(node->tapMeaning(), now);
    const auto* before = std::any_cast<Meaning>(&last);
    if (!before || !isHarmless(*before, now)) pv::TouchDispatch::noteChange(*node);
  }
  /// Fills a bar, from 0 to 100.
  void setPercent(std::string_view name, double percent) const;
  /// Makes `child` the only child of a placeholder node. Null empties it.
  void setChild(std::string_view name, const pv::Node::Ptr& child) const;

  /// Replaces the content of a scroll view with a row for each item, from the top down, and calls
  /// `fill(row, item)` for each. The rows are named "row_1", "row_2" and so on. One that shows the same item
  /// as before is still pressed. One that shows another takes no touch at first: see
  /// `TouchDispatch::noteRow`.
  template <class Items, class Fill>
  void setRows(std::string_view name, const Items& items, const RowOptions& options, Fill fill) const {
    const auto replaced = get(name)->getChildren();
    const auto rows = newRows(name, std::size(items), options);
    auto row = rows.begin();
    for (const auto& item : items) fill(*row++, item);
    noteRows(name, items, replaced);
  }
  /// Sees to these presses and touches in a scroll view that was filled by other means; `replaced` are its
  /// former rows. Nothing happens for items without `==`, such as rows of tables.
  template <class Items>
  void noteRows(std::string_view name, const Items& items, const std::vector<pv::Node::Ptr>& replaced) const {
    using PVUI::isSameEntry;
    using Item = std::ranges::range_value_t<Items>;
    if constexpr (requires(const Item& item) { isSameEntry(item, item); }) {
      const auto list = get<pv::ScrollView>(name);
      std::vector<Item> now(std::ranges::begin(items), std::ranges::end(items));
      if (const auto* before = std::any_cast<std::vector<Item>>(&list->rowItems)) {
        const auto rows = list->getChildren();
        const std::size_t count = std::min({rows.size(), before->size(), now.size()});
        const auto isSame = [&](std::size_t i) { return isSameEntry((*before)[i], now[i]); };
        for (std::size_t i = 0; i < std::min(count, replaced.size()); ++i)
          if (isSame(i)) pv::TouchDispatch::handOver(*replaced[i], rows[i]);
        for (std::size_t i = 0; i < count; ++i)
          if (!isSame(i)) pv::TouchDispatch::noteRow(*rows[i]);
      }
      list->rowItems = std::move(now);
    }
  }

  /// Puts the middle of the root on the middle of the screen.
  void centre() const;
  /// Puts the lower left corner of the root at that point of its parent.
  void placeAt(pv::Point corner) const;

 private:
  std::vector<Layout> newRows(std::string_view name, std::size_t count, const RowOptions& options) const;

  pv::Node::Ptr root_;
};
