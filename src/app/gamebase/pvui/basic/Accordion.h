// Items that fold open under their heads.
#pragma once

#include <vector>

#include "app/gamebase/pvui/basic/BaseButton.h"
#include "app/gamebase/pvui/basic/ScrollView.h"

namespace PVUI {

class Accordion;

struct AccordionChange {
  Accordion& target;
  int position;                     // of the item that has opened or folded
  bool isFolded;                    // its new state
  int lastPosition = 0;             // of the one that folded for it; 0: none was open
  std::optional<Key> openKey = {};  // of the item that is open now
};

/// For heads and contents that take part. Mix it into their class.
struct AccordionPart {
  virtual ~AccordionPart() = default;
  /// Its item has opened or folded.
  virtual void onChange(const AccordionChange&) {}
  /// Asked of heads where `isCanCancel` is off: whether a tap changes nothing.
  virtual bool keepsOpen() const { return false; }
};

inline constexpr double ACCORDION_DEFAULT_HEAD_HEIGHT = 56;

struct AccordionParams {
  double x = 0, y = 0, width = 300, height = 600;
  pv::Point anchorPoint = POINT_LEFT_TOP;
  double gap = 4;           // below 0 the items overlap
  bool isCanCancel = true;  // a tap on the head of the open item folds it
  ScrollStyle style = {};
  Callback<const AccordionChange&> onChange = {};
};

/// One item is open at a time. Positions count from 1.
///
///     auto groups = PVUI::newAccordion({.width = 200, .height = 400});
///     groups->insertItem(PVUI::ACCORDION_DEFAULT_HEAD_TEMPLATE("好友", 200, 56), friendList);
class Accordion : public pv::ScrollView {
 public:
  explicit Accordion(const AccordionParams& params) : params_(params) {}
  void build() override;

  /// Before the item at `position`, or at the end. Without a key it has its position as one.
  void insertItem(const std::shared_ptr<pv::Widget>& head, const Ptr& content,
                  std::optional<int> position = {}, std::optional<Key> key = {});
  void deleteItem(int position);
  void deleteAllItem();
  int getItemNum() const { return static_cast<int>(items_.size()); }
  bool isFolded(int position) const;
  // Null when there is no such item.
  std::shared_ptr<pv::Widget> getHead(int position) const;
  Ptr getContent(int position) const;
  /// Gives a content another height.
  void setContentLen(int position, double len);

  /// Opens an item: a number is its position and must exist, a text is its key.
  void setSelectedIndex(const Key& index, bool animated = false);
  std::optional<int> getSelectedIndex() const;
  std::shared_ptr<pv::Widget> getSelectedHead() const { return getHead(getSelectedIndex().value_or(0)); }
  Ptr getSelectedContent() const { return getContent(getSelectedIndex().value_or(0)); }
  /// Only if the last item is open.
  void scrolltoBottom();

 protected:
  void entered() override;

 private:
  struct Item {
    std::shared_ptr<pv::Widget> head;
    Ptr content;
    std::shared_ptr<pv::Panel> window;  // the content slides out from under the head into it
    Key key;
    double shown = 0, from = 0;  // how much of the content can be seen: now, and when the movement began
  };
  using ItemPtr = std::shared_ptr<Item>;

  ItemPtr at(int position) const;
  int find(const ItemPtr& item) const;  // 0: it is gone
  double goal(const ItemPtr& item) const {
    return item == open_ ? item->content->getContentSize().height : 0;
  }
  void tapped(const ItemPtr& item);
  void toggle(const ItemPtr& item, bool animated);
  void slide(bool animated);
  void arrange();
  void hideUnseen();

  const AccordionParams params_;
  std::vector<ItemPtr> items_;
  ItemPtr open_;
  std::optional<pv::Point> seenAt_;  // where the inside stood when items were last hidden
};
std::shared_ptr<Accordion> newAccordion(const AccordionParams& params = {});

/// A head with a caption, which shows whether its item is open.
class AccordionHead : public BaseButton, public AccordionPart {
 public:
  using BaseButton::BaseButton;
  void onChange(const AccordionChange& change) override;
};
std::shared_ptr<AccordionHead> ACCORDION_DEFAULT_HEAD_TEMPLATE(const Text& title, double w,
                                                               double h = ACCORDION_DEFAULT_HEAD_HEIGHT,
                                                               double zoomScale = 0, double outline = 1);
/// In an art font while it is open. Where `isCanCancel` is off, a tap does not fold it.
std::shared_ptr<AccordionHead> ACCORDION_TEAM_HEAD_TEMPLATE(const Text& title, double w,
                                                            double h = ACCORDION_DEFAULT_HEAD_HEIGHT,
                                                            double zoomScale = 0, double outline = 1);

}  // namespace PVUI
