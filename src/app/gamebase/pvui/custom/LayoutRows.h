// Long lists whose rows are drawn in a layout file.
#pragma once

#include "app/gamebase/mvc/Layout.h"
#include "app/gamebase/pvui/basic/TileList.h"

namespace PVUI {

/// The rows of a `TileList`, each filled by `fill(const Layout& row, const Item& item)`. Rows are recycled,
/// so it sets everything that differs between items, callbacks too:
///
///     list_ = PVUI::newTileList<Mail>({.height = 700, .colCount = 1, .itemTemplate =
///         PVUI::rowsFrom<Mail>("0_UIEdit/mail_item.layout", [this](const Layout& row, const Mail& mail) {
///           row.setText("title", mail.title);
///           row.onTap([this, id = mail.id] { open(id); });
///         })});
///     ui.setChild("list", list_);
template <class Item, class Fill>
std::function<Tile<Item>()> rowsFrom(const char* layoutPath, Fill fill) {
  return [layoutPath, fill] {
    const Layout row = Layout::load(layoutPath);
    return Tile<Item>(row.root(), [row, fill](const Item& item) { fill(row, item); });
  };
}

/// The ferry that fills the foot of a page whose list is short.
pv::Node::Ptr newFerry(pv::Point foot, double scale = 1);
/// Shows the picture "ferry" of a layout while the rows of the list leave it free. Between them it would look
/// like a fault.
void showFerryBelow(const Layout& ui, const TileListBase& list);
/// The same for a plain scroll view whose children are the rows.
void showFerryBelow(const Layout& ui, const pv::ScrollView& list);

/// Rows that a swipe to the left pushes aside, which uncovers a button beneath their content. Only one row is
/// open at a time, and any other touch on a row closes it. It stays open while the list changes by itself, or
/// the row's other button would come to lie under a finger on its way. A screen keeps it as a member.
class SwipedRows {
 public:
  /// `refill` fills the rows in sight again: `[this] { list_->updataAllItem(); }`.
  explicit SwipedRows(std::function<void()> refill, double way = 56)
      : refill_(std::move(refill)), way_(way) {}

  /// Call it whenever the row is filled. `content` names the widget that moves, and which lies at x = 0.
  void fill(const Layout& row, std::string_view content, std::int64_t id);
  void closeAll();

 private:
  std::function<void()> refill_;
  double way_;
  std::optional<std::int64_t> open_;
};

/// A list of short rows, of which one can be unfolded: a detail panel then stands in its place.
struct UnfoldingRows {
  double rowHeight, detailHeight;

  /// Lays them out from the top down. Without an open row the panel is hidden.
  void arrange(pv::ScrollView& list, const std::vector<Layout>& rows, const Layout& detail,
               std::optional<std::size_t> open) const;
};

}  // namespace PVUI
