/*
 * Turns lookups by name into actions on the nodes of a layout. Most methods find the node first,
 * then pick the setter that suits its class, and keep no state of their own: what they change
 * lives in the shared nodes, which is why they can be const. Tap callbacks all pass through
 * `makeTappable`. `newRows` builds the rows of a scroll view, which `setRows` then fills.
 */
#include "app/gamebase/mvc/Layout.h"

#include "engine/nodes/Label.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/ImageView.h"
#include "engine/widgets/LoadingBar.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/TextField.h"

using namespace pv;

namespace {

void makeTappable(Widget& widget, std::function<void(Widget&)> callback) {
  widget.setTouchEnabled(true);
  widget.onClick(std::move(callback));
}

std::function<void(Widget&)> withoutWidget(std::function<void()> callback) {
  return [callback = std::move(callback)](Widget&) { callback(); };
}

}  // namespace

Layout Layout::load(const std::string& path) { return Layout(LayoutUtil::getLayoutNode(path)); }

void Layout::onTap(std::string_view name, std::function<void()> callback) const {
  makeTappable(*get<Widget>(name), withoutWidget(std::move(callback)));
}

void Layout::onTapAt(std::string_view name, std::function<void(Point)> callback) const {
  makeTappable(*get<Widget>(name),
               [callback = std::move(callback)](Widget& tapped) { callback(tapped.getTouchEndPosition()); });
}

void Layout::onTap(std::function<void()> callback) const {
  // A plain node can't take touches. A default `Layout` has a null root and ends in the same
  // error, as the cast of null is null.
  auto* const widget = dynamic_cast<Widget*>(root_.get());
  if (!widget) throw Error("only a widget can be tapped");
  makeTappable(*widget, withoutWidget(std::move(callback)));
}

void Layout::onHold(std::string_view name, std::function<void()> callback) const {
  // In seconds. Ticks come at 0.1, 0.2 and 0.3, and the third is the first to call back. Holding
  // for 0.5 seconds thus gives three calls, and the release adds one.
  constexpr double INTERVAL = 0.1;
  constexpr int FIRST_REPEAT = 3;  // the tick from which a held button calls back
  // Shared by the touch callback and its timer, so both see the same count after this method has
  // returned.
  struct Hold {
    Timer timer = {};
    int ticks = 0;
  };
  // Copies the callback, since the touch handler below needs it too.
  onTap(name, callback);
  get<Widget>(name)->onTouch([hold = std::make_shared<Hold>(), callback](Widget& held, TouchPhase phase) {
    // Sliding the finger must neither stop nor restart the count.
    if (phase == TouchPhase::Moved) return;
    // Any other phase stops the timer, a new touch included, so two timers never run for one
    // button.
    hold->timer.stop();
    if (phase != TouchPhase::Began) return;
    hold->ticks = 0;
    const auto tick = [hold, callback, &held] {
      // Ticks count even while the finger is off the button, so on its return the calls go on at
      // the next tick without a new delay.
      if (++hold->ticks >= FIRST_REPEAT && held.isHighlighted()) callback();
    };
    hold->timer = held.schedule(tick, INTERVAL);
  });
}

void Layout::setText(std::string_view name, const std::string& text) const {
  const auto node = get(name);
  // Input fields and buttons carry their text themselves, so they are tried before the lookup that
  // expects a text node.
  if (auto* const field = dynamic_cast<TextField*>(node.get())) return field->setString(text);
  if (auto* const button = dynamic_cast<Button*>(node.get())) return button->setTitleText(text);
  LayoutUtil::getLayoutChildText(name, root_)->setString(text);
}

void Layout::setText(std::string_view name, std::int64_t number) const {
  setText(name, std::to_string(number));
}

std::string Layout::getText(std::string_view name) const {
  const auto node = get(name);
  if (const auto* field = dynamic_cast<TextField*>(node.get())) return field->getString();
  if (const auto* button = dynamic_cast<Button*>(node.get())) return button->getTitleText();
  return LayoutUtil::getLayoutChildText(name, root_)->getString();
}

void Layout::setColor(std::string_view name, Color color) const { get(name)->setColor(color); }

void Layout::setPicture(std::string_view name, const std::string& path) const {
  if (auto* const sprite = dynamic_cast<Sprite*>(get(name).get())) return sprite->setSource(path);
  LayoutUtil::getLayoutChildImage(name, root_)->setSource(path);
}

void Layout::setVisible(std::string_view name, bool visible) const { get(name)->setVisible(visible); }

void Layout::setEnabled(std::string_view name, bool enabled) const { get<Widget>(name)->setEnabled(enabled); }

void Layout::setPercent(std::string_view name, double percent) const {
  LayoutUtil::getLayoutChildLoadingBar(name, root_)->setPercent(percent);
}

void Layout::setChild(std::string_view name, const pv::Node::Ptr& child) const {
  const auto placeholder = get(name);
  placeholder->removeAllChildren();
  if (child) placeholder->addChild(child);
}

std::vector<Layout> Layout::newRows(std::string_view name, std::size_t count,
                                    const RowOptions& options) const {
  const auto scroll = LayoutUtil::getLayoutChildScorllView(name, root_);
  // Rounds up: 7 items in 3 columns give 6 / 3 + 1 = 3 lines. Zero is apart because `count - 1`
  // would wrap around to a huge number. `columns` must be at least 1.
  const std::size_t lines = count == 0 ? 0 : (count - 1) / options.columns + 1;
  scroll->removeAllChildren();
  const double width = options.left + options.width * static_cast<double>(options.columns);
  const bool isStrip = scroll->getDirection() == ScrollView::Horizontal;
  scroll->setInnerContainerSize(
      {isStrip ? width : scroll->getContentSize().width, options.height * static_cast<double>(lines)});
  // Read back instead of reusing the requested height, so that the first line hangs from the top
  // of the size the container really has.
  const double top = scroll->getInnerContainerSize().height;

  std::vector<Layout> rows;
  for (std::size_t i = 0; i < count; ++i) {
    const std::size_t column = i % options.columns;
    const std::size_t line = i / options.columns;
    // The reference holds only until the next `emplace_back`, which may move the rows.
    const Layout& row = rows.emplace_back(load(options.layout));
    row.root_->setName("row_" + std::to_string(i + 1));
    row.placeAt({options.left + options.width * static_cast<double>(column),
                 top - options.height * static_cast<double>(line + 1)});
    scroll->addChild(row.root_);
  }
  return rows;
}

void Layout::centre() const {
  // With the anchor in the middle, the position below is that of the root's centre, whatever its
  // size.
  root_->setAnchorPoint({0.5, 0.5});
  root_->setPosition(winSize().width / 2, winSize().height / 2);
}

void Layout::placeAt(Point corner) const {
  root_->setAnchorPoint({0, 0});
  root_->setPosition(corner);
}
