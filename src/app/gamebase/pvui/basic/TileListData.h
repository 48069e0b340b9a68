// The data model of tile lists.
#pragma once

#include <algorithm>
#include <concepts>
#include <memory>
#include <vector>

namespace PVUI {

class AutoHideNode;

/// The part that is independent of the item type: the count, the selection, and the grids that show the
/// items.
class TileData {
 public:
  virtual ~TileData() = default;
  virtual int count() const = 0;

  /// 0: none. The selection is shared by all lists that show the items.
  int getSelected() const { return selected_; }
  void setSelected(int pos);
  /// Scrolls the item into the first line of every list.
  void setMinViewPos(int pos) const;

 protected:
  void inserted(int pos);
  void deleted(int pos, bool isAction);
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
  bool has(int pos) const { return pos >= 1 && pos <= count(); }
  const Item& at(int pos) const { return items_.at(static_cast<std::size_t>(pos - 1)); }

  /// Inserts before the item at `pos`; appends if there is none.
  void insert(Item value, int pos = 0) {
    if (!has(pos)) pos = count() + 1;
    items_.insert(items_.begin() + (pos - 1), std::move(value));
    inserted(pos);
  }
  /// With `isAction` the following items slide into the gap, in lists of a single row or column.
  void remove(int pos, bool isAction = false) {
    if (!has(pos)) return;
    items_.erase(items_.begin() + (pos - 1));
    deleted(pos, isAction);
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
  /// Items without `operator==` count as the same when there are as many as before.
  int selectedAmong(const std::vector<Item>& items) const {
    const int pos = getSelected();
    if (pos == 0) return 0;
    if constexpr (std::equality_comparable<Item>) {
      const auto place = static_cast<std::size_t>(pos - 1);
      if (place < items.size() && items[place] == at(pos)) return pos;
      const auto found = std::find(items.begin(), items.end(), at(pos));
      return found == items.end() ? 0 : static_cast<int>(found - items.begin()) + 1;
    } else {
      return items.size() == items_.size() ? pos : 0;
    }
  }

 private:
  std::vector<Item> items_;
};

}  // namespace PVUI
