// A row or column of items that scrolls.
#pragma once

#include "engine/widgets/ScrollView.h"

namespace pv {

/// Items are indexed from 0, top to bottom or left to right. They are laid out immediately, and the inner
/// container is resized to fit them.
class ListView : public ScrollView {
 public:
  void setItemsMargin(double pixels);

  void pushBackCustomItem(const Ptr& item) { insertCustomItem(item, items_.size()); }
  /// An index past the end appends.
  void insertCustomItem(const Ptr& item, std::size_t index);
  const std::vector<Ptr>& getItems() const { return items_; }
  Ptr getItem(std::size_t index) const { return index < items_.size() ? items_[index] : nullptr; }
  /// -1 when it is not in the list.
  int getIndex(const Ptr& item) const;
  void removeItem(std::size_t index);

 protected:
  void layOut() override;
  void insideChanged() override;
  void sizeChanged() override;

 private:
  std::vector<Ptr> items_;
  double margin_ = 0;
};

}  // namespace pv
