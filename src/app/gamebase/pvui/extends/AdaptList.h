// Lists whose items differ in height, such as the lines of a chat.
#pragma once

#include <vector>

#include "app/gamebase/pvui/basic/Box.h"
#include "app/gamebase/pvui/basic/ScrollBar.h"
#include "app/gamebase/pvui/basic/ScrollView.h"

namespace PVUI {

/// A mix-in for items that count as unread until they have been shown.
struct ReadMark {
  virtual ~ReadMark() = default;
  bool isReaded = false;
};

struct AdaptListParams {
  double x = 0, y = 0;
  std::optional<double> width = {}, height = {};  // of the view; 200 × 250 unless both are given
  pv::Point anchorPoint = POINT_LEFT_BOTTOM;
  bool autoHide = false;  // no scroll bar; counts only with a size
  bool bounceEnabled = true;
  ScrollStyle style = {};
  bool autoSize = false;  // sized to view and bar; else x, y is its upper-left corner
  // These callbacks get the item and its position.
  Callback<const pv::Node::Ptr&, int> onRollIn = {}, onRollOut = {};  // comes into view, leaves it
  Callback<const pv::Node::Ptr&, int> onBottomCallback = {};          // the last one came into view
  /// Called once for each pull of the first item well below the upper edge.
  Callback<> onBounceBoundary = {};
};

/// A view beside its scroll bar. Items stand one below the other; only those in view are shown. Positions
/// count from 1. Changes show at the end of the frame, or with the next jump.
///
///     auto lines = PVUI::newAdaptList({.width = 400, .height = 500, .autoHide = true});
///     lines->addItemToLeft(newLine(message));
///     lines->jumpToBottom();
class AdaptList : public Box {
 public:
  explicit AdaptList(const AdaptListParams& params);
  void build() override;

  // Append an item. A node that already has a parent is ignored.
  void addItemToLeft(const Ptr& node) { insert(node, {}, pv::HAlign::Left, {}); }
  void addItemToRight(const Ptr& node) { insert(node, {}, pv::HAlign::Right, {}); }
  void addItemToCenter(const Ptr& node) { insert(node, {}, pv::HAlign::Center, {}); }
  // Insert before the item at `position`, by default at the end. An invalid position inserts nothing.
  void insertItemToLeft(const Ptr& node, std::optional<int> position = {}) {
    insert(node, {}, pv::HAlign::Left, position);
  }
  void insertItemToRight(const Ptr& node, std::optional<int> position = {}) {
    insert(node, {}, pv::HAlign::Right, position);
  }
  void insertItemToTopLeft(const Ptr& node) { insertItemToLeft(node, 1); }
  void insertItemToTopRight(const Ptr& node) { insertItemToRight(node, 1); }
  /// `size` overrides the node's own size in the layout.
  void insertItem(const Ptr& node, std::optional<pv::Size> size, bool isRight,
                  std::optional<int> position = {}) {
    insert(node, size, isRight ? pv::HAlign::Right : pv::HAlign::Left, position);
  }
  void deleteItem(const Ptr& node) { deletePos(find(node)); }
  void deletePos(int position);
  /// What is added in the same frame takes their place, without a jump to the top.
  void removeAllItem();
  int getItemNum() const { return static_cast<int>(items_.size()); }
  /// The position of the lowest item in view; 0 for none.
  int getLastInView() const { return shown_.empty() ? 0 : shown_.back()->position; }

  // Items without a `ReadMark` do not count.
  int getUnReadMsgNum() const;
  void setAllReaded();

  void jumpToBottom();
  void scrollToBottom();
  /// Scrolls the item to the top of the view, as far as possible.
  void jumpToItem(const Ptr& node) { jumpToPos(find(node)); }
  void jumpToPos(int position);
  void setBounceEnabled(bool flag) { view_->setBounceEnabled(flag); }
  /// Call it after the size of an item has changed.
  void forceAdaptListItemPos() { stale_ = true; }

 protected:
  void entered() override;

 private:
  struct Item {
    Ptr content;
    std::shared_ptr<pv::Widget> room;
    std::optional<pv::Size> size;  // as given
    pv::HAlign side;
    int position = 0;   // 0: removed
    double bottom = 0;  // below the top of the first one
  };
  using ItemPtr = std::shared_ptr<Item>;

  void insert(const Ptr& node, std::optional<pv::Size> size, pv::HAlign side, std::optional<int> position);
  int find(const Ptr& node) const;  // 0: not found
  /// The distance from the top of the first item to the top of the view.
  double getScrolled() const;
  void setScrolled(double distance);
  void arrange();
  void checkPull();
  void update();
  /// Shows or hides an item, and reports the change.
  void setInView(const ItemPtr& item, bool inView);

  const AdaptListParams params_;
  std::shared_ptr<pv::ScrollView> view_;
  std::shared_ptr<ScrollBar> bar_;
  std::vector<ItemPtr> items_, shown_;
  bool stale_ = false;
  bool toBottom_ = false;  // the view moves because of `scrollToBottom`
  bool isPulled_ = false;
  int pressedFrames_ = 0;  // since the last pull
};
std::shared_ptr<AdaptList> newAdaptList(const AdaptListParams& params = {});

}  // namespace PVUI
