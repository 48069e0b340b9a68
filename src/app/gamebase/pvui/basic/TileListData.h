// The data model of tile lists.
#pragma once

#include <algorithm>
#include <concepts>
#include <memory>
#include <vector>

namespace PVUI {

class AutoHideNode;

/// Whether two records stand for the same thing, so that a refresh takes neither the selection nor a finger
/// from it. Overload it beside an item that holds what changes often, such as a stock.
template <std::equality_comparable Item>
bool isSameEntry(const Item& a, const Item& b) {
  return a == b;
}

/// The part that is independent of the item type: the count, the selection, and the grids that show the
/// items.
class TileData {
 public:
  virtual ~TileData() = default;
  virtual int count() const = 0;
  bool has(int pos) const { return pos >= 1 && pos <= count(); }
  /// With `isAction` the following items slide into the gap, in lists of a single row or column.
  void remove(int pos, bool isAction = false);

  /// 0: none. The selection is shared by all lists that show the items.
  int getSelected() const { return selected_; }
  void setSelected(int pos);
  /// Scrolls the item into the first line of every list.
  void setMinViewPos(int pos) const;

 protected:
  virtual void erase(int pos) = 0;
  void inserted(int pos);
  void updated(int pos) const;
  void replaced(int selected);
  /// Logs an invalid position.
  static void refuse(int pos);

 private:
  friend class AutoHideNode;
  using Grids = std::vector<std::shared_ptr<AutoHideNode>>;
  Grids grids() const;

  std::vector<std::weak_ptr<AutoHideNode>> grids_;
  int selected_ = 0;
};

/// Items for any number of lists, which follow every change. A cache keeps it as long as it likes:
///
///     auto mails = std::make_shared<PVUI::TileListData<Mail>>();
///     list->setDataProvider(mails);
///     mails->insert(mail, 1);
///
/// Positions count from 1.
template <class Item>
class TileListData : public TileData {
 public:
  explicit TileListData(std::vector<Item> items = {}) : items_(std::move(items)) {}

  int count() const override { return static_cast<int>(items_.size()); }
  const std::vector<Item>& getData() const { return items_; }
  const Item& at(int pos) const { return items_.at(static_cast<std::size_t>(pos - 1)); }

  /// Inserts before the item at `pos`; appends if there is none.
  void insert(Item value, int pos = 0) {
    if (!has(pos)) pos = count() + 1;
    items_.insert(items_.begin() + (pos - 1), std::move(value));
    inserted(pos);
  }
  /// Replaces the item at `pos`, or the last item if there is none.
  void update(Item value, int pos = 0) {
    change(pos, [&](Item& item) { item = std::move(value); });
  }
  /// `mails->change(2, [](Mail& mail) { mail.read = true; })`
  template <std::invocable<Item&> Change>
  void change(int pos, Change change) {
    if (items_.empty()) return refuse(pos);
    if (!has(pos)) pos = count();
    change(items_[static_cast<std::size_t>(pos - 1)]);
    updated(pos);
  }
  /// The selected item stays selected if it is among the new ones.
  void setData(std::vector<Item> items) {
    const int selected = selectedAmong(items);
    items_ = std::move(items);
    replaced(selected);
  }
  /// The position of the selected item in `items`: the same one if it matches, else the first match, else 0.
  int selectedAmong(const std::vector<Item>& items) const {
    const int pos = getSelected();
    if (pos == 0) return 0;
    const auto isSelected = [&](const Item& item) { return isSameEntry(item, at(pos)); };
    const auto place = static_cast<std::size_t>(pos - 1);
    if (place < items.size() && isSelected(items[place])) return pos;
    const auto found = std::ranges::find_if(items, isSelected);
    return found == items.end() ? 0 : static_cast<int>(found - items.begin()) + 1;
  }

 private:
  void erase(int pos) override { items_.erase(items_.begin() + (pos - 1)); }

  std::vector<Item> items_;
};

}  // namespace PVUI
