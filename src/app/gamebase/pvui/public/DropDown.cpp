/*
 * Shows a plate with the current choice and, on a tap, a list in a full-screen layer of its own.
 * `open` collects the captions and hands them to a `ChoiceList`, which turns touches into an entry
 * number and reports the entry on which the finger is lifted. The plate then closes the list,
 * stores the index, changes its caption and calls `report`. It keeps only a weak pointer to the
 * layer, which belongs to the scene, so a layer that removes itself needs no notice to the plate.
 */
#include "app/gamebase/pvui/public/DropDown.h"

#include <cmath>

#include "app/gamebase/pvui/basic/ScrollView.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/basic/Widget.h"
#include "app/gamebase/pvui/custom/BorderFrame.h"
#include "app/gamedefine/client/ResType.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"
#include "engine/scene/Scene.h"

using namespace pv;

namespace UIPublic {
namespace {

constexpr const char *rowColor = "text_normal4", *chosenColor = "text_title1";

std::shared_ptr<PVUI::RichText> newCaption(double y, const std::string& text, const char* color) {
  return PVUI::newRichText({.x = 10,
                            .y = y,
                            .anchorPoint = PVUI::POINT_LEFT_CENTER,
                            .text = text,
                            .style = {.color = PVUI::getColorType(color), .outline = 0}});
}

struct ChoiceListParams {
  std::vector<std::string> captions;
  double width, itemHeight;
  int maxItemShow;
  PVUI::Callback<std::optional<int>> onEnd;  // with the entry on which the finger was lifted
};

/// The open list.
class ChoiceList : public Widget {
 public:
  explicit ChoiceList(ChoiceListParams params) : params_(std::move(params)) {}

  void build() override {
    const double width = params_.width, step = params_.itemHeight;
    // Ten entries of height 34 with `maxItemShow` 7 give a window of 238 over an inner height of
    // 340. The frame is 6 higher than the window.
    const double seen = std::min(params_.maxItemShow, count()) * step;
    setContentSize({width, seen + 6});
    addChild(PVUI::newImage({.width = width,
                             .height = seen + 6,
                             .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                             .style = PVUI::uiSkin(UIType::WINDOW, "border_frame28", {10, 10, 10, 10})}));
    addChild(view_ = PVUI::newScrollView({.y = 4,
                                          .width = width,
                                          .height = seen,
                                          .innerWidth = width,
                                          .innerHeight = count() * step,
                                          .direction = ScrollView::Vertical,
                                          .bounceEnabled = false}));
    // Lets touches on the rows reach `touched` as well, which does the highlighting and choosing
    // while the view scrolls.
    view_->setSwallowTouches(false);
    int below = count();
    for (const std::string& caption : params_.captions) {
      // The first entry belongs on top, but y grows upwards: three rows of height 34 get the
      // bottoms 68, 34 and 0. The last row has no line beneath it.
      const double bottom = --below * step;
      view_->addChild(rows_.emplace_back(newCaption(bottom + step / 2, caption, rowColor)));
      if (below == 0) break;
      view_->addChild(PVUI::newBorderFrame({{.x = 5,
                                             .y = bottom - 2,
                                             .w = width - 10,
                                             .h = 4,
                                             .type = BorderFrame::HorizontalLine,
                                             .style = 12}}));
    }
    setTouchEnabled(true);
  }

 private:
  int count() const { return static_cast<int>(params_.captions.size()); }

  // Moving more than 4 units up or down makes the touch a drag until the next one begins. In a
  // list long enough to scroll, a drag clears the highlight and its end chooses nothing, so the
  // list stays open. In a short list the highlight follows the finger. `onEnd` comes last because
  // it may take this list off the stage.
  void touched(TouchPhase phase, Touch& touch) override {
    if (phase == TouchPhase::Began) dragged_ = false;
    if (phase == TouchPhase::Moved && std::abs(touch.point.y - touch.start.y) > 4) dragged_ = true;
    if (dragged_ && count() > params_.maxItemShow) return highlight({});  // the finger scrolls
    const auto entry = entryAt(touch.point);
    highlight(entry);
    if (phase == TouchPhase::Ended || phase == TouchPhase::Cancelled) params_.onEnd(entry);
  }

  // Subtracting the container's position undoes the scrolling. Rows are then counted from the
  // bottom and turned round: among 5 entries of height 34, a height of 40 is in row 2 from below,
  // which is entry 4. The clamp assigns the margins to the nearest row; it needs at least one row,
  // hence the test for empty.
  std::optional<int> entryAt(Point onScreen) const {
    if (rows_.empty() || !hitTest(onScreen)) return {};
    const double height = convertToNodeSpace(onScreen).y - view_->getInnerContainerPosition().y;
    const double fromBottom = std::clamp<double>(std::ceil(height / params_.itemHeight), 1, count());
    return count() + 1 - static_cast<int>(fromBottom);
  }

  // Touches report every movement, so nothing is repainted while the entry stays the same. Entries
  // count from 1, the rows from 0.
  void highlight(std::optional<int> entry) {
    if (entry == highlighted_) return;
    const auto paint = [this](int index, const char* color) {
      rows_[static_cast<std::size_t>(index - 1)]->setColor(PVUI::getColorType(color), true);
    };
    if (highlighted_) paint(*highlighted_, rowColor);
    if (entry) paint(*entry, chosenColor);
    highlighted_ = entry;
  }

  ChoiceListParams params_;
  std::shared_ptr<ScrollView> view_;
  std::vector<std::shared_ptr<PVUI::RichText>> rows_;
  std::optional<int> highlighted_;
  bool dragged_ = false;
};

}  // namespace

// Without a running scene the layer is attached to nothing and lives only as long as the caller
// holds it.
Node::Ptr showDropDown(const Node::Ptr& node) {
  const Size screen = winSize();
  auto layer = PVUI::newWidget({.width = screen.width,
                                .height = screen.height,
                                .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                                .touchEnabled = true,
                                .onTouch = [](Widget& self, TouchPhase) { self.removeFromParent(); }});
  layer->addChild(node);
  if (const auto scene = Scene::running()) scene->addChild(layer);
  return layer;
}

DropDownBase::DropDownBase(Options options)
    : Image({.width = options.width,
             .height = options.height,
             .style = PVUI::uiSkin(UIType::CHECK_BOX, "bg_normal_1", {5, 5, 5, 5})}),
      options_(std::move(options)) {}

// The first caption is fetched here and not in the constructor, where the derived class's
// `captionAt` can't be called yet. It is only displayed: `selected_` stays empty, so choosing
// entry 1 for the first time still calls back.
void DropDownBase::build() {
  Image::build();
  setAnchorPoint(PVUI::POINT_LEFT_CENTER);
  const double middle = options_.height / 2;
  addChild(caption_ = newCaption(middle, captionAt(1), chosenColor));
  addChild(PVUI::newSprite({.x = options_.width - middle,
                            .y = middle,
                            .src = ResManager::getRes(ResType::GUILD, "drop_down"),
                            .scale = options_.height / 46}));
  setTouchClick([this] { open(); });
}

// `report` comes last, so that a callback that asks for the index or caption gets the new one, and
// may itself select another entry.
void DropDownBase::setSelectedIndex(std::optional<int> index, bool force) {
  if (index == selected_ && !force) return;
  selected_ = index;
  caption_->setText(index ? captionAt(*index) : options_.nilText);
  report(index);
}

// A layer that was removed but is still held by someone counts as closed.
bool DropDownBase::isOpen() const {
  const auto layer = layer_.lock();
  return layer && layer->isRunning();
}

void DropDownBase::open() {
  close();
  std::vector<std::string> captions;
  for (int index = 1; index <= count(); ++index) captions.push_back(captionAt(index));
  const auto choose = [this](std::optional<int> index) {
    // The callback may release the last other reference to this drop-down, so it is held until the
    // choice is done. The list closes first, so the callback finds it closed and may open another.
    const auto kept = shared_from_this();
    close();
    if (index) setSelectedIndex(index);
  };
  // Plain pointers do: the plate closes its list before it leaves the stage.
  const auto list = make<ChoiceList>(ChoiceListParams{std::move(captions), options_.width,
                                                      options_.itemHeight, options_.maxItemShow, choose});
  // The list isn't a child of the plate and inherits neither its position, scale nor visibility,
  // so they are checked again after each update. The call below places it for the first time.
  list->setAfterUpdate([this, &shown = *list] { isShown() ? placeList(shown) : close(); });
  placeList(*list);
  layer_ = showDropDown(list);
}

// An upward list stands with its lower left corner on the plate's upper edge, a downward one hangs
// from the lower edge. A plate 200 wide that appears 100 wide on the screen gives a scale of 0.5.
void DropDownBase::placeList(Node& list) const {
  const Rect plate = screenRect();
  list.setAnchorPoint(options_.isUp ? PVUI::POINT_LEFT_BOTTOM : PVUI::POINT_LEFT_TOP);
  list.setPosition(plate.x, options_.isUp ? plate.top() : plate.y);
  list.setScale(plate.width / options_.width);
}

// Clears `layer_` before the removal, so a nested call finds nothing left to close. Does nothing
// if the layer is already gone.
void DropDownBase::close() {
  if (const auto layer = std::exchange(layer_, {}).lock()) layer->removeFromParent();
}

}  // namespace UIPublic
