/*
 * Stacks heads with folding contents in a scroll view, with at most one item open. A tap or
 * `setSelectedIndex` leads to `toggle`, which switches `open_`, starts the movement in `slide` and
 * then tells the parts and the owner. `slide` moves each item's `shown` height towards its goal,
 * and `arrange` places all nodes from these heights. Whatever changes items or heights must end in
 * `arrange`, which also makes `hideUnseen` check again which items are in view.
 */
#include "app/gamebase/pvui/basic/Accordion.h"

#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/ResType.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"
#include "engine/scene/Action.h"

using namespace pv;

namespace PVUI {
namespace {

// Also used for the scroll in `scrolltoBottom`, so a scroll that starts together with a fold takes
// as long as it.
constexpr double foldTime = 0.3;
// Lets `slide` replace its own running movement without stopping other actions.
constexpr int foldTag = 1;

// Null for a head or content that is not an `AccordionPart`; such nodes are allowed and simply are
// not told of changes.
AccordionPart* partOf(const Node::Ptr& node) { return dynamic_cast<AccordionPart*>(node.get()); }

}  // namespace

void Accordion::build() {
  setUp(*this, {.x = params_.x,
                .y = params_.y,
                .width = params_.width,
                .height = params_.height,
                .anchorPoint = params_.anchorPoint,
                .innerWidth = params_.width,
                .innerHeight = params_.height,
                .direction = Vertical,
                .style = params_.style});
}

// Items

Accordion::ItemPtr Accordion::at(int position) const {
  // Positions count from 1. Others give null, which the callers take as "no such item".
  return position < 1 || position > getItemNum() ? nullptr : items_[static_cast<std::size_t>(position - 1)];
}

// Returns 0 for an item that is no longer in the list, a position that `at` rejects.
int Accordion::find(const ItemPtr& item) const {
  const auto found = std::find(items_.begin(), items_.end(), item);
  return found == items_.end() ? 0 : static_cast<int>(found - items_.begin()) + 1;
}

void Accordion::insertItem(const std::shared_ptr<pv::Widget>& head, const Ptr& content,
                           std::optional<int> position, std::optional<Key> key) {
  // A given position must be taken already, and the new item goes before it. With three items, 1
  // to 3 insert and 4 is ignored; without a position the item is appended as the fourth.
  if (position && !at(*position)) return;
  const int place = position.value_or(getItemNum() + 1);
  // The default key is the position at the time of insertion; it does not follow when items move
  // later.
  const auto item = std::make_shared<Item>(Item{head, content, make<Panel>(), key.value_or(Key(place))});
  items_.insert(items_.begin() + (place - 1), item);
  head->setAnchorPoint(POINT_LEFT_TOP);
  head->setTouchEnabled(true);
  // The item owns its head, so a strong capture in the head's handler would keep both alive for
  // good.
  head->onClick([this, weak = std::weak_ptr(item)](pv::Widget&) {
    if (const auto tappedItem = weak.lock()) tapped(tappedItem);
  });
  // The content keeps its full size; the clipping window shows only as much of it as is unfolded.
  item->window->setClippingEnabled(true);
  item->window->addChild(content);
  addChild(item->window);
  addChild(head);
  arrange();
}

void Accordion::deleteItem(int position) {
  // Holds the item after it has left the list, since its nodes are still to be removed.
  const ItemPtr item = at(position);
  if (!item) return;
  items_.erase(items_.begin() + (position - 1));
  // Deleting the open item leaves none open, and `onChange` is not called for it.
  if (open_ == item) open_ = nullptr;
  item->window->removeFromParent();
  item->head->removeFromParent();
  arrange();
}

void Accordion::deleteAllItem() {
  while (!items_.empty()) deleteItem(getItemNum());
}

// Also false for a position without an item.
bool Accordion::isFolded(int position) const { return at(position) && at(position) != open_; }

std::shared_ptr<pv::Widget> Accordion::getHead(int position) const {
  const ItemPtr item = at(position);
  return item ? item->head : nullptr;
}

Node::Ptr Accordion::getContent(int position) const {
  const ItemPtr item = at(position);
  return item ? item->content : nullptr;
}

void Accordion::setContentLen(int position, double len) {
  const ItemPtr item = at(position);
  if (!item) return;
  // A negative length becomes 0. The slide then moves from the present height to the new one.
  item->content->setContentSize({item->content->getContentSize().width, std::max(len, 0.0)});
  slide(true);
}

// Opening and folding

void Accordion::tapped(const ItemPtr& item) {
  // Only a head that asks to stay open resists the tap, and only while `isCanCancel` is off.
  const auto* part = partOf(item->head);
  if (!params_.isCanCancel && part && part->keepsOpen()) return;
  toggle(item, true);
}

void Accordion::setSelectedIndex(const Key& index, bool animated) {
  ItemPtr item;
  // A number is a position and a string is a key. A bad position throws, while an unknown key
  // changes nothing. The range is checked before the cast, so a huge number cannot wrap into a
  // valid position.
  if (const auto* position = std::get_if<std::int64_t>(&index)) {
    item = *position > 0 && *position <= getItemNum() ? at(static_cast<int>(*position)) : nullptr;
    if (!item) throw Error("index is illegal");
  } else {
    const auto found =
        std::find_if(items_.begin(), items_.end(), [&](auto& one) { return one->key == index; });
    if (found != items_.end()) item = *found;
  }
  // Unlike a tap, selecting the open item does not fold it.
  if (item && item != open_) toggle(item, animated);
}

std::optional<int> Accordion::getSelectedIndex() const {
  return open_ ? std::optional(find(open_)) : std::nullopt;
}

void Accordion::toggle(const ItemPtr& item, bool animated) {
  // A callback below may drop the last other reference to this accordion.
  const Ptr self = shared_from_this();
  // With item 2 open, toggling 3 makes 2 the last item and reports position 3 as unfolded.
  // Toggling 3 again leaves none open, with 0 as the last position.
  const ItemPtr last = open_ == item ? nullptr : open_;
  open_ = open_ == item ? nullptr : item;
  slide(animated);

  // Each call may change the items.
  AccordionChange change{*this, find(item), open_ != item, last ? find(last) : 0};
  if (open_) change.openKey = open_->key;
  const auto tell = [](const ItemPtr& one, const AccordionChange& told) {
    if (auto* part = partOf(one->head)) part->onChange(told);
    if (auto* part = partOf(one->content)) part->onChange(told);
  };
  tell(item, change);
  // The item that was closed gets a change of its own, with the position it had before any
  // callback ran.
  if (last) tell(last, {*this, change.lastPosition, true});
  params_.onChange(change);
}

void Accordion::slide(bool animated) {
  stopActionByTag(foldTag);
  // Starts from the heights on screen, so a fold that is interrupted halfway turns round without a
  // jump.
  for (const ItemPtr& item : items_) item->from = item->shown;
  const auto move = [this](double part) {
    // At half time an item going from 0 to 200 shows 100. The goal is read at each step, so a
    // change to it during the movement is followed.
    for (const ItemPtr& item : items_) item->shown = item->from + (goal(item) - item->from) * part;
    arrange();
  };
  if (animated)
    runAction(Act::value(foldTime, 0, 1, move), foldTag);
  else
    move(1);
  // Makes room for the final heights now, without waiting for the first step of the animation.
  arrange();
}

void Accordion::scrolltoBottom() {
  // The test of `open_` comes first because `back()` must not be called on an empty list; an open
  // item is always in the list.
  if (open_ && open_ == items_.back()) scrollToBottom(foldTime);
}

// Places

void Accordion::arrange() {
  // Totals with the present and with the final heights. With heads of 40, a gap of 5, one item
  // folding from 100 and one opening to 150, they are 190 and 240, so the area becomes 240 high.
  double now = 0, then = 0;
  for (const ItemPtr& item : items_) {
    const double head = item->head->getContentSize().height + params_.gap;
    now += head + item->shown;
    then += head + goal(item);
  }
  // The scroll area grows at once, but shrinks only with the movement.
  setInnerContainerSize({getContentSize().width, std::max(now, then)});
  // y grows upwards, so the items are stacked downwards from the upper edge of the container.
  double top = getInnerContainerSize().height;
  int z = 0;
  for (const ItemPtr& item : items_) {
    const Size head = item->head->getContentSize(), content = item->content->getContentSize();
    item->head->setPosition(0, top);
    top -= head.height + item->shown;
    item->window->setPosition(0, top);
    item->window->setContentSize({content.width, item->shown});
    const Point anchor = item->content->getAnchorPoint();
    // Puts the content's lower left corner at that of the window whatever its anchor, so it seems
    // to slide out from under its head.
    item->content->setPosition(anchor.x * content.width, anchor.y * content.height);
    top -= params_.gap;
    // Each head lies above its own window, and later items lie above earlier ones.
    item->window->setLocalZOrder(++z);
    item->head->setLocalZOrder(++z);
  }
  // The nodes have moved even if the scroll position has not, so the next `hideUnseen` must not
  // skip its work.
  seenAt_ = {};
}

void Accordion::hideUnseen() {
  if (seenAt_ == getInnerContainerPosition()) return;
  seenAt_ = getInnerContainerPosition();
  // With the container at y = -300 and a view 400 high, the heights from 300 to 700 are in view.
  const double bottom = -seenAt_->y, top = bottom + getContentSize().height;
  for (const ItemPtr& item : items_) {
    // An item reaches from the top of its head to the bottom of its window; one that only touches
    // the edge of the view is hidden.
    const double from = item->head->getPositionY(), to = item->window->getPositionY();
    item->head->setVisible(from > bottom && to < top);
    item->window->setVisible(item->shown > 0 && from > bottom && to < top);
  }
}

void Accordion::entered() {
  ScrollView::entered();
  // Cheap to repeat, since `hideUnseen` returns at once while neither the scroll position nor the
  // layout has changed.
  setAfterUpdate([this] { hideUnseen(); }, 1);
}

std::shared_ptr<Accordion> newAccordion(const AccordionParams& params) { return make<Accordion>(params); }

// Heads

void AccordionHead::onChange(const AccordionChange& change) {
  setFace(change.isFolded ? BASEBUTTON_DEFAULT::normalKey : BASEBUTTON_DEFAULT::selectedKey);
}

std::shared_ptr<AccordionHead> ACCORDION_DEFAULT_HEAD_TEMPLATE(const Text& title, double w, double h,
                                                               double zoomScale, double outline) {
  const auto face = [&](Color color, const char* picture) {
    return FaceStyle{.label = {.size = 24, .color = color, .outline = outline},
                     .skin = uiSkin(UIType::ACCORDION, picture, {10, 10, 10, 10})};
  };
  return make<AccordionHead>(
      BaseButtonParams{.width = w,
                       .height = h,
                       .text = title,
                       .style = {.normal = face(getColorType("text_normal1"), "accord_disa1"),
                                 .disabled = face(COLOR_GRAY_C, "accord_disa1"),
                                 .selected = face(getColorType("text_title1"), "accord_sel1")},
                       .zoomScale = zoomScale});
}

namespace {

class TeamHead : public AccordionHead {
 public:
  using AccordionHead::AccordionHead;
  // `onChange` selects the head of the open item, so a tap on it does not fold it unless
  // `isCanCancel` is set.
  bool keepsOpen() const override { return isSelected(); }
};

Node::Ptr newTeamFace(const char* picture, const std::shared_ptr<pv::Label>& caption, Size size) {
  auto face = newScale9Sprite(
      {.width = size.width,
       .height = size.height,
       .style = {.src = ResManager::getUIRes(UIType::ACCORDION, picture), .scale9Rect = {10, 10, 10, 10}}});
  face->addChild(caption);
  return face;
}

}  // namespace

std::shared_ptr<AccordionHead> ACCORDION_TEAM_HEAD_TEMPLATE(const Text& title, double w, double h,
                                                            double zoomScale, double outline) {
  LabelParams caption{.x = w / 2, .y = h / 2, .anchorPoint = POINT_CENTER, .text = title};
  caption.style = {.size = 24, .color = getColorType("text_normal1"), .outline = outline};
  const auto folded = newLabel(caption);
  // Replaces the whole style, so the size, colour and outline of the folded caption do not carry
  // over to the bitmap font; place and text do.
  caption.style = {.font = ResManager::getResSub(ResType::FONT, FontType::FNT, "tap_sel")};
  return make<TeamHead>(
      BaseButtonParams{.width = w,
                       .height = h,
                       .normalNode = newTeamFace("accord_disa1", folded, {w, h}),
                       .selectedNode = newTeamFace("accord_sel1", newBMFontLabel(caption), {w, h}),
                       .zoomScale = zoomScale});
}

}  // namespace PVUI
