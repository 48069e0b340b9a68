/*
 * Finds faults of the screen by drawing the scene into a canvas that keeps the places of letters
 * instead of pixels. `Reader` gathers a `Text` for each label in drawing order, and whatever
 * opaque is drawn later marks the letters beneath it as hidden; `texts` and `smallTexts` judge
 * what is left. The checks for fingers walk the visible widgets and ask `TouchDispatch` what lies
 * over their middles. `depthOf` sorts nodes into layers, so that a window over the map is not
 * taken for a fault.
 */
#include "ScreenCheck.h"

#include <functional>
#include <set>

#include "engine/core/Utf8.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Coverage.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Touch.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/TextField.h"

namespace pv::ScreenCheck {
namespace {

/// Where a character stands, and whether it can be seen.
struct Letter {
  // In screen coordinates. `Reader::write` keeps only the inner half of the letter's box here.
  Rect place;
  // Hidden is harmless: something opaque covers the letter, or a view cuts it off above or below.
  // Cut means that it lies beyond the side of a view, or off the screen where no view clips.
  enum { Seen, Hidden, Cut } state = Seen;

  Point middle() const { return {place.x + place.width / 2, place.y + place.height / 2}; }
};

struct Text {
  const Label* label;
  std::vector<Letter> letters = {};

  bool has(int state) const {
    return std::any_of(letters.begin(), letters.end(), [&](auto& letter) { return letter.state == state; });
  }
  // One letter with its middle on the screen is enough to make this false, and a text without
  // letters is never off the screen.
  bool isOffScreen() const {
    const Rect screen{0, 0, winSize().width, winSize().height};
    return !letters.empty() &&
           std::ranges::none_of(letters, [&](auto& letter) { return screen.contains(letter.middle()); });
  }
  /// The text as messages name it: a long one by its beginning.
  std::string name() const {
    // Shortened by characters, not bytes, so that a Chinese one is never split.
    const std::u32string all = fromUtf8(label->getString());
    return "\"" + toUtf8(all.substr(0, 20)) + (all.size() > 20 ? "…\"" : "\"");
  }
};

/// Draws nothing, but remembers where letters stand and what covers them later.
class Reader final : public Canvas {
 public:
  // In drawing order, by which `texts()` knows which of two texts is the upper one.
  std::vector<Text> texts;

  // A label announces itself before its letters, and null ends it. In between, pictures are taken
  // for letters.
  void writing(const Node* label) override {
    writing_ = label != nullptr;
    if (label) texts.push_back({static_cast<const Label*>(label)});
  }

  void picture(const Region& region, const Rect& source, const Rect& target, const DrawState& state,
               Color color, bool flipX, bool flipY) override {
    const Rect place = state.transform.apply(target);
    // Letters are recorded but cover nothing. Two texts written over one another therefore both
    // stay Seen, which is what `overlap` needs to find them.
    if (writing_) return write(place, state.opacity * color.a);
    // What is drawn inside a stencil may show only in part, so it hides no letters.
    if (state.opacity * color.a < opaque || stencils_ > 0) return;
    const Transform back = state.transform.inverse();
    cover(place, [&](Point onScreen) {
      const Point p = back.apply(onScreen);
      // `v` runs down from the upper edge, as the rows of the page do, while y on the screen grows
      // upwards. For a target from y 100 to 150, a point at y 140 gives 10 / 50 = 0.2.
      double u = (p.x - target.x) / target.width, v = (target.top() - p.y) / target.height;
      if (u < 0 || u >= 1 || v < 0 || v >= 1) return false;
      if (flipX) u = 1 - u;
      if (flipY) v = 1 - v;
      return alpha(region, source.x + u * source.width, source.y + v * source.height) >= opaque;
    });
  }
  void picture(const Region&, const Rect&, const Rect&, std::span<const Point>, const DrawState&) override {}

  void fill(const Rect& target, Color color, const DrawState& state) override {
    polygon(target.corners(), color, state);
  }
  void polygon(std::span<const Point> points, Color color, const DrawState& state) override {
    if (writing_ || state.opacity * color.a < opaque || stencils_ > 0) return;
    Polygon shape;
    for (const Point p : points) shape.push_back(state.transform.apply(p));
    // The points are already in screen coordinates. The whole screen is passed as the place, so
    // that the shape alone decides which letters are covered.
    cover({0, 0, winSize().width, winSize().height},
          [&](Point p) { return covers(std::span(&shape, 1), p); });
  }

  // Each clip is cut with the one around it, so the last entry is what can still be seen through
  // all of them.
  void pushClip(const Rect& rect, const DrawState& state) override {
    clips_.push_back(state.transform.apply(rect).intersection(clips_.back()));
  }
  void popClip() override { clips_.pop_back(); }
  void pushStencil(const std::function<void(Canvas&)>&, bool) override { ++stencils_; }
  void popStencil() override { --stencils_; }
  double scale() const override { return 1; }

 private:
  // On the scale of 0 to 255, after opacity and colour are multiplied. At half opacity a solid
  // colour comes to 0.5 × 255 = 127.5 and hides nothing.
  static constexpr double opaque = 200;

  // Reads the fourth byte of the pixel: on a page 100 wide, row 2 and column 3 give (2 × 100 + 3)
  // × 4 + 3 = 815. Clamping keeps rounding at an edge from reaching into a neighbouring picture,
  // and a page that isn't there counts as transparent.
  static double alpha(const Region& region, double x, double y) {
    const auto* page = Atlas::page(region.page);
    if (!page) return 0;
    const int column = region.x + std::clamp(static_cast<int>(x), 0, region.width - 1);
    const int row = region.y + std::clamp(static_cast<int>(y), 0, region.height - 1);
    return page->rgba[(static_cast<std::size_t>(row) * static_cast<std::size_t>(page->width) +
                       static_cast<std::size_t>(column)) *
                          4 +
                      3];
  }

  void write(Rect place, double opacity) {
    // Letters that are almost transparent, as in a text that is fading, are not recorded at all,
    // so they can't be reported as cut or overlapping.
    if (opacity < 10) return;
    // Letters may touch with their outlines and shadows.
    place = {place.x + place.width / 4, place.y + place.height / 4, place.width / 2, place.height / 2};
    Letter letter{place};
    const Rect& clip = clips_.back();
    const Point middle = letter.middle();
    // Above and below, lists cut their rows; elsewhere nothing should end within a text.
    if (!clip.contains(middle))
      letter.state =
          clips_.size() > 1 && middle.x >= clip.x && middle.x < clip.right() ? Letter::Hidden : Letter::Cut;
    texts.back().letters.push_back(letter);
  }

  // Hides letters recorded so far, as those drawn later will lie on top. Only the middle of a
  // letter is tested, so one that is covered at its edge stays Seen. A Cut letter stays Cut even
  // under a cover. The current clip limits the cover too, since a picture hides nothing where it
  // isn't drawn itself.
  template <class Covers>
  void cover(const Rect& place, const Covers& covers) {
    for (auto& text : texts)
      for (auto& letter : text.letters) {
        const Point middle = letter.middle();
        if (letter.state == Letter::Seen && place.contains(middle) && clips_.back().contains(middle) &&
            covers(middle))
          letter.state = Letter::Hidden;
      }
  }

  bool writing_ = false;
  int stencils_ = 0;
  // The screen is the first entry and stays, so `back()` is valid as long as pushes and pops are
  // paired. More than one entry means that a view is clipping.
  std::vector<Rect> clips_ = {{0, 0, winSize().width, winSize().height}};
};

/// Whether the rest of the text comes into view by itself, by a finger, or by walking on the map.
bool moves(const Node& text) {
  for (const Node* node = &text; node; node = node->getParent()) {
    // Only the width counts here, with a pixel of tolerance. Rows that scroll up and down need no
    // exception, because `write` marks their letters as Hidden, not Cut.
    const auto* view = dynamic_cast<const ScrollView*>(node);
    if (node->runningActions() > 0 || node->getName() == "map" ||
        (view && view->getInnerContainerSize().width > view->getContentSize().width + 1))
      return true;
  }
  return false;
}

bool isTyped(const Node& text) {
  for (const Node* node = &text; node; node = node->getParent())
    if (dynamic_cast<const TextField*>(node)) return true;
  return false;
}

/// Whether the text is what an empty field says.
bool isPrompt(const Node& text) {
  for (const Node* node = &text; node; node = node->getParent())
    if (const auto* field = dynamic_cast<const TextField*>(node)) return field->getString().empty();
  return false;
}

/// Whether a text is a badge, such as "10", "4阶", "30%" and "Lv.38".
bool isBadge(const Text& text) {
  const std::string& words = text.label->getString();
  // Counted in characters: "Lv.38" has five and passes for its L, "4阶" has two, and "12345" is too
  // long. A short text without a digit is no badge.
  const std::size_t most = words.starts_with("L") ? 5 : 4;
  return fromUtf8(words).size() <= most && words.find_first_of("0123456789") != words.npos;
}

std::string size(Size size) {
  return std::to_string(std::lround(size.width)) + " × " + std::to_string(std::lround(size.height));
}

/// The room that the text must keep to: its own, and that of the button that it is the title of.
Size room(const Label& label) {
  // An ancestor whose caption equals the text is taken for the button that it titles. A label 200
  // wide in a button 120 wide gets a room of 120; the height remains the label's own.
  Size room = label.getContentSize();
  for (const Node* node = label.getParent(); node; node = node->getParent())
    if (const double width = node->getContentSize().width; width > 0 && node->caption() == label.getString())
      room.width = std::min(room.width, width);
  return room;
}

Point middle(const Node& node) {
  const Size size = node.getContentSize();
  return node.convertToWorldSpace({size.width / 2, size.height / 2});
}

std::string describe(const Node& node) {
  for (const std::string& words : {node.getName(), node.caption()})
    if (!words.empty()) return "\"" + words + "\"";
  const Rect place = node.screenRect();
  return "a node of " + size({place.width, place.height}) + " at " + std::to_string(std::lround(place.x)) +
         ", " + std::to_string(std::lround(place.y));
}

bool isCutOff(const Node& node, Point place) {
  for (const Node* above = node.getParent(); above; above = above->getParent())
    if (above->cutsOff(place)) return true;
  return false;
}

/// Whether something opaque in front of the node hides this place.
bool isHidden(const Node& node, Point place) {
  // A single letter without size stands at the place as a probe, and the nodes in front of the
  // node are drawn over it. Labels among them append texts of their own, so the probe remains the
  // first. It has no label, so `name()` must not be called on it.
  Reader reader;
  reader.texts.push_back({nullptr, {Letter{{place.x, place.y, 0, 0}}}});
  for (const auto& other : TouchDispatch::frontToBack(place)) {
    if (other.get() == &node) break;
    DrawState state;
    // These nodes are drawn singly and not through their parents, so the transform and the opacity
    // of the whole chain are put together here. A solid node below a parent with opacity 102
    // counts as 0.4.
    state.transform = other->toScreen();
    for (const Node* above = other.get(); above; above = above->getParent())
      state.opacity *= above->getOpacity() / 255;
    other->draw(reader, state);
  }
  return reader.texts.front().has(Letter::Hidden);
}

/// What a node belongs to. Each layer may lie over those before it, but nothing of the main interface over
/// the rest of it.
enum class Depth { map, mainUI, panel, window };

// The nearest name that is known decides, beginning with the node itself: something in
// "emote_picker" belongs to a panel even if the picker is inside "main_ui". Without such a name it
// is part of a window.
Depth depthOf(const Node& node) {
  static const std::set<std::string> panels = {"main_activity_bg", "main_pake_bg", "main_voice_select_bg",
                                               "emote_picker"};
  for (const Node* above = &node; above; above = above->getParent()) {
    const std::string& name = above->getName();
    if (name == "map") return Depth::map;
    if (name == "main_ui" || name == "task_trace") return Depth::mainUI;
    if (panels.contains(name)) return Depth::panel;
  }
  return Depth::window;
}

/// The panel shows the layout of a hang-up screen, whose buttons have no use there.
bool isInHangupPanel(const Node& node) {
  for (const Node* above = &node; above; above = above->getParent())
    if (above->getName() == "hangupPanel") return true;
  return false;
}

// Strictly lower, so two nodes of the same layer are never excused and faults within one window
// are still reported.
bool isBackdropOf(const Node& below, const Node& above) { return depthOf(below) < depthOf(above); }

bool overlap(const Text& below, const Text& above) {
  for (const auto& a : below.letters)
    for (const auto& b : above.letters) {
      // Both places are inner halves already. Letters 20 wide that start at 0 and 8 keep 5 to 15
      // and 13 to 23 and share 2 pixels, which counts; starting at 0 and 12 they share none.
      const Rect both = a.place.intersection(b.place);
      if (a.state == Letter::Seen && b.state == Letter::Seen && both.width > 1 && both.height > 1)
        return true;
    }
  return false;
}

/// All visible widgets that listen for a finger.
std::vector<Node::Ptr> listeningWidgets() {
  std::vector<Node::Ptr> found, nodes;
  if (const auto scene = Scene::running()) nodes.push_back(scene);
  // The list grows while it is walked, so it needs an index and a copy of the pointer: `push_back`
  // may move the elements. Children of an invisible node are never added, which leaves out its
  // whole branch.
  for (std::size_t i = 0; i < nodes.size(); ++i) {
    const Node::Ptr node = nodes[i];
    if (!node->isVisible()) continue;
    for (const auto& child : node->branch()) nodes.push_back(child);
    const auto* widget = dynamic_cast<const Widget*>(node.get());
    if (widget && widget->touchListener()) found.push_back(node);
  }
  return found;
}

// Only for nodes from `listeningWidgets`, since the cast doesn't check that this is a widget.
bool reacts(const Node::Ptr& node) { return static_cast<const Widget&>(*node).reacts(); }

/// Those that also answer to it.
std::vector<Node::Ptr> allWidgets() {
  std::vector<Node::Ptr> found = listeningWidgets();
  std::erase_if(found, std::not_fn(reacts));
  return found;
}

}  // namespace

std::vector<std::string> texts() {
  Reader reader;
  Scene::drawAll(reader);
  std::vector<std::string> problems;
  // Has to come before the next step: a prompt that is wholly off the screen has no Seen letter
  // and would be dropped there.
  for (const Text& text : reader.texts)
    if (isPrompt(*text.label) && text.isOffScreen())
      problems.push_back("the prompt " + text.name() + " stands off the screen");
  // A text of which nothing can be seen, such as one in a window under another, troubles nobody.
  std::erase_if(reader.texts, [](const Text& text) { return !text.has(Letter::Seen); });

  for (const Text& text : reader.texts) {
    if (isTyped(*text.label)) continue;
    if (text.has(Letter::Cut) && !moves(*text.label)) problems.push_back(text.name() + " is cut off");
    const Size has = room(*text.label), needs = text.label->textSize();
    if (needs.width > has.width + 1 || needs.height > has.height + 1)
      problems.push_back(text.name() + " needs " + size(needs) + " and has room for " + size(has));
  }
  // `below` stops short of `above`, so each pair is looked at once and in drawing order.
  for (auto above = reader.texts.begin(); above != reader.texts.end(); ++above)
    for (auto below = reader.texts.begin(); below != above; ++below)
      if (overlap(*below, *above) && !isBackdropOf(*below->label, *above->label))
        problems.push_back(below->name() + " and " + above->name() + " overlap");
  return problems;
}

std::vector<std::string> smallTexts() {
  constexpr double LEAST = 20;
  // How much higher a line is than its letters, measured once on a sample. With a ratio of 1.4, a
  // label whose line height is 28, drawn at half its size, has letters of 28 × 0.5 / 1.4 = 10
  // pixels.
  static const double lineHeight = make<Label>("字", TextStyle{.size = LEAST})->getLineHeight() / LEAST;
  Reader reader;
  Scene::drawAll(reader);
  std::vector<std::string> problems;
  for (const Text& text : reader.texts) {
    const Transform place = text.label->toScreen();
    // The length of the transformed y axis is the vertical scale, also for a label that is turned.
    const double size = text.label->getLineHeight() * std::hypot(place.c, place.d) / lineHeight;
    if (text.has(Letter::Seen) && size < LEAST - 0.5 && !isBadge(text) && !moves(*text.label) &&
        depthOf(*text.label) == Depth::window)
      problems.push_back(text.name() + " has letters of " + std::to_string(std::lround(size)) + " pixels");
  }
  return problems;
}

// A caption of its own wins. Only without one are the words of the children joined, in their order
// and with nothing between them.
std::string words(const Node& button) {
  std::string words = button.caption();
  if (words.empty())
    for (const auto& child : button.branch()) words += ScreenCheck::words(*child);
  return words;
}

// The names and types of all ancestors keep equal buttons in different windows apart. Digits go at
// the very end, so "item1" saying "10" and "item2" saying "25" both come down to "item" before the
// same chain.
std::string kind(const Node& button) {
  std::string kind = button.getName() + words(button);
  for (const Node* node = &button; node; node = node->getParent())
    kind += typeid(*node).name() + node->getName();
  std::erase_if(kind, [](char c) { return c >= '0' && c <= '9'; });
  return kind;
}

// Gives the first reason that applies, and looks at the middle alone: a node whose edge is still
// free counts as covered.
std::string obstacle(const Node& node) {
  const Point place = middle(node);
  if (!Rect{0, 0, winSize().width, winSize().height}.contains(place)) return "lies outside the screen";
  if (isCutOff(node, place)) return "is scrolled out of sight";
  const auto cover = TouchDispatch::coverOf(node, place);
  return cover ? "is covered by " + describe(*cover) : "";
}

std::vector<Node::Ptr> widgets(bool ofMainUI) {
  std::vector<Node::Ptr> found = allWidgets();
  // The limit is a lowest layer, so with `ofMainUI` the panels and windows above the main
  // interface are kept as well.
  std::erase_if(found, [least = ofMainUI ? Depth::mainUI : Depth::window](const Node::Ptr& node) {
    return depthOf(*node) < least;
  });
  return found;
}

std::vector<std::pair<std::string, Point>> targets(bool ofMainUI) {
  std::vector<std::pair<std::string, Point>> found;
  for (const Node::Ptr& node : widgets(ofMainUI))
    if (obstacle(*node).empty()) found.emplace_back(describe(*node), middle(*node));
  return found;
}

std::vector<std::string> deadButtons() {
  std::vector<std::string> problems;
  // Starts from all that listen, since `allWidgets` has already dropped those that don't react.
  for (const Node::Ptr& node : listeningWidgets())
    if (const auto* button = dynamic_cast<const Button*>(node.get());
        button && button->isEnabled() && !button->reacts() && !isInHangupPanel(*node))
      problems.push_back(describe(*node) + " does nothing");
  return problems;
}

std::vector<std::string> touches() {
  std::vector<std::string> problems;
  for (const Node::Ptr& node : allWidgets()) {
    if (moves(*node)) continue;
    const Point place = middle(*node);
    const std::string why = obstacle(*node);
    if (why.empty() || isCutOff(*node, place)) continue;
    if (const auto cover = TouchDispatch::coverOf(*node, place)) {
      const Rect all = cover->screenRect();
      // A cover as large as the screen, such as the layer behind a window, holds back touches on
      // purpose.
      if (all.width >= winSize().width && all.height >= winSize().height) continue;
      // Covers of a higher layer are expected, and nobody tries to tap what an opaque picture
      // hides. What remains can be seen while something else takes its touch.
      if (isBackdropOf(*node, *cover) || isHidden(*node, place)) continue;
    }
    problems.push_back(describe(*node) + " " + why);
  }
  return problems;
}

}  // namespace pv::ScreenCheck
