// A list of items that expand and collapse under their heads.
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
  int lastPosition = 0;             // of the item that was open before; 0: none
  std::optional<Key> openKey = {};  // of the item that is open now
};

/// A mix-in for heads and contents that react to changes of the accordion.
struct AccordionPart {
  virtual ~AccordionPart() = default;
  /// Called when its item has opened or folded.
  virtual void onChange(const AccordionChange&) {}
  /// Called on heads when `isCanCancel` is off. Return true to ignore a tap.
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

  /// Inserts before the item at `position`, by default at the end. The default key is the position.
  void insertItem(const std::shared_ptr<pv::Widget>& head, const Ptr& content,
                  std::optional<int> position = {}, std::optional<Key> key = {});
  void deleteItem(int position);
  void deleteAllItem();
  int getItemNum() const { return static_cast<int>(items_.size()); }
  bool isFolded(int position) const;
  // Null when there is no such item.
  std::shared_ptr<pv::Widget> getHead(int position) const;
  Ptr getContent(int position) const;
  /// Sets the height of an item's content.
  void setContentLen(int position, double len);

  /// Opens an item: a number is its position and must exist, a text is its key.
  void setSelectedIndex(const Key& index, bool animated = false);
  std::optional<int> getSelectedIndex() const;
  std::shared_ptr<pv::Widget> getSelectedHead() const { return getHead(getSelectedIndex().value_or(0)); }
  Ptr getSelectedContent() const { return getContent(getSelectedIndex().value_or(0)); }
  /// Does nothing unless the last item is open.
  void scrolltoBottom();

 protected:
  void entered() override;

 private:
  struct Item {
    std::shared_ptr<pv::Widget> head;
    Ptr content;
    std::shared_ptr<pv::Panel> window;  // clips the content while it slides
    Key key;
    double shown = 0, from = 0;  // visible height: now, and when the slide began
  };
  using ItemPtr = std::shared_ptr<Item>;

  ItemPtr at(int position) const;
  int find(const ItemPtr& item) const;  // 0: not found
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
  std::optional<pv::Point> seenAt_;  // scroll position at the last culling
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
/// Uses an art font while open. With `isCanCancel` off, a tap does not fold it.
std::shared_ptr<AccordionHead> ACCORDION_TEAM_HEAD_TEMPLATE(const Text& title, double w,
                                                            double h = ACCORDION_DEFAULT_HEAD_HEIGHT,
                                                            double zoomScale = 0, double outline = 1);

}  // namespace PVUI
