/*
 * Edits UTF-8 text and shows it with a caret. `text_` holds the real text, while the label holds
 * what is seen, which may be masked or wrapped. Changes to text, style, size or focus end in
 * arrange(), which works out the size, clipping, alignment, scroll offset and caret together;
 * show() also restarts the blinking. Typing and deleting store the text, lay it out and only then
 * report, so a callback sees the finished state.
 */
#include "engine/widgets/TextField.h"

#include "engine/core/Clock.h"
#include "engine/core/Utf8.h"
#include "engine/draw/Canvas.h"
#include "engine/nodes/ClippingNode.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"

namespace pv {
namespace {

/// The blinking mark where the next character will stand, or a veil over the selected text.
class Caret : public Node {
 public:
  void setVeil(bool on) {
    isVeil_ = on;
    setOpacity(on ? 90 : 255);
  }
  void wake() { woken_ = steadyMilliseconds(); }
  void draw(Canvas& canvas, const DrawState& state) override {
    // Visible for the first half of each second since wake(), so the caret stays on while keys
    // follow each other quickly.
    if (isVeil_ || std::fmod(steadyMilliseconds() - woken_, 1000) < 500)
      canvas.fill({0, 0, getContentSize().width, getContentSize().height}, {}, state);
  }

 private:
  bool isVeil_ = false;
  double woken_ = 0;
};

bool isDigit(char32_t c) { return c >= U'0' && c <= U'9'; }

// Gives one dot per code point, not per byte, so "é" stored as two bytes shows a single dot.
std::string masked(const std::string& text) {
  std::string dots;
  for (std::size_t i = fromUtf8(text).size(); i > 0; --i) dots += "●";
  return dots;
}

/// The text with a newline wherever it wraps, so that a label leaves full lines as they are, whatever
/// follows.
std::string wrapped(const std::string& text, const TextStyle& style, double width) {
  const std::u32string characters = fromUtf8(text);
  std::string lines;
  for (const auto& line : breakText(TextMeasure(style), characters, width, width))
    lines += (line.begin > 0 ? "\n" : "") +
             toUtf8(std::u32string_view(characters).substr(line.begin, line.end - line.begin));
  return lines;
}

}  // namespace

TextField::TextField(std::string placeHolder, const TextStyle& style)
    : label_(make<Label>("", style)), placeHolder_(make<Label>(std::move(placeHolder), style)) {
  setTouchEnabled(true);
}

void TextField::build() {
  addProtectedChild(window_ = make<ClippingRectangleNode>());
  window_->setCascadeOpacityEnabled(true);
  for (const auto& label : {placeHolder_, label_}) {
    label->setAnchorPoint({0, 0});
    window_->addChild(label);
  }
  placeHolder_->setOpacity(140);
  caret_ = make<Caret>();
  window_->addChild(caret_);
  // Comes last, because arrange() uses the window and the caret.
  show();
}

void TextField::setString(std::string text) {
  // The same text again keeps the selection and the blinking as they are.
  if (text == text_) return;
  text_ = std::move(text);
  isAllSelected_ = false;
  show();
}

void TextField::setPlaceHolder(const std::string& text) {
  placeHolder_->setString(text);
  arrange();
}

void TextField::setInputFlag(Flag flag) {
  flag_ = flag;
  show();
}

void TextField::setInputMode(Mode mode) {
  mode_ = mode;
  arrange();
}

void TextField::updateStyle(const TextStyle& style) {
  label_->updateStyle(style);
  TextStyle same = style;
  // Once the placeholder has a colour of its own, a new text colour must not replace it.
  if (ownPlaceHolderColor_) same.color.reset();
  placeHolder_->updateStyle(same);
  arrange();
}

void TextField::updatePlaceHolderStyle(const TextStyle& style) {
  if (style.color) {
    ownPlaceHolderColor_ = true;
    // The fainter look is only for a placeholder that shares the colour of the text.
    placeHolder_->setOpacity(255);
  }
  placeHolder_->updateStyle(style);
  arrange();
}

Color TextField::getColor() const { return label_->getColor(); }

void TextField::setContentSize(Size size) {
  // Keeps the size asked for, where 0 means to fit the text. The node's own size is worked out
  // from it each time, so it can't serve as the request.
  box_ = size;
  arrange();
}

void TextField::setPadding(double padding) {
  padding_ = padding;
  arrange();
}

void TextField::setBackground(const std::string& picture, const Rect& inner) {
  removeNode(background_);
  if (picture.empty()) return;
  background_ = make<Sprite>(picture);
  background_->setCapInsets(inner);
  background_->setAnchorPoint({0, 0});
  addProtectedChild(background_, -1);
  arrange();
}

std::string TextField::caption() const {
  return text_.empty() ? placeHolder_->getString() : flag_ == Flag::Password ? masked(text_) : text_;
}

void TextField::show() {
  static_cast<Caret&>(*caret_).wake();
  arrange();
}

// Can be called again at any time, as it derives everything from the fields. The order matters:
// the label's text gives the text size, which gives the node size, which gives the free space and
// the positions.
void TextField::arrange() {
  const auto& seen = text_.empty() ? placeHolder_ : label_;
  label_->setVisible(seen == label_);
  placeHolder_->setVisible(seen == placeHolder_);

  const double line = label_->getLineHeight(), room = std::max(box_.width - 2 * padding_, 0.0);
  // A box with a height wraps only if two lines fit: with a line height of 20, a height of 30
  // stays on one line and 40 wraps.
  const bool wraps =
      mode_ != Mode::SingleLine && box_.width > 0 && (box_.height <= 0 || box_.height >= 2 * line);
  const std::string shown = flag_ == Flag::Password ? masked(text_) : text_;
  label_->setString(wraps ? wrapped(shown, label_->style(), room) : shown);
  for (const auto& label : {placeHolder_, label_}) label->setContentSize({wraps ? room : 0, 0});
  const Size text = seen->getContentSize();
  Node::setContentSize({box_.width > 0 ? box_.width : std::max(text.width, line) + 2 * padding_,
                        box_.height > 0 ? box_.height : std::max(text.height, line)});
  const Size size = Node::getContentSize();
  if (background_) background_->setContentSize(size);

  // What is too long shows its end while it is typed, else its beginning.
  const double right = size.width - 2 * padding_ - text.width, up = size.height - text.height;
  const double around = 1000;  // outlines and shadows reach out where nothing is cut
  Rect seenPart{-around, -around, size.width + 2 * around, size.height + 2 * around};
  // The tolerance keeps rounding errors from cutting a text that just fits.
  if (right < -1e-6) {
    seenPart.x = padding_;
    // In a scrolled line the caret starts right at the inner edge, so it needs the 2 extra pixels
    // to be seen.
    seenPart.width = size.width - 2 * padding_ + 2;
  }
  if (up < -1e-6) {
    seenPart.y = 0;
    seenPart.height = size.height;
  }
  window_->setClippingRegion(seenPart);
  const HAlign alignment = *label_->style().halign;
  const double free = alignment == HAlign::Left ? 0 : alignment == HAlign::Center ? right / 2 : right;
  const double x = padding_ + (right < 0 ? (attached_ ? right : 0) : free);
  // y points up. Wrapped text hangs from the top, or stands on the bottom edge to show its last
  // line when it overflows with focus. A single line is centred.
  const double y = wraps ? (up < 0 && attached_ ? 0 : up) : up / 2;
  seen->setPosition(x, y);

  caret_->setVisible(attached_);
  // In an empty field the caret stands at the start of the placeholder.
  const Point end = text_.empty() ? Point{} : label_->textEnd();
  const double thick = std::max(1.0, std::round(line / 16));
  caret_->setColor(label_->getColor());
  static_cast<Caret&>(*caret_).setVeil(isAllSelected_);
  // The same node covers the whole text as a veil, so no caret is seen during a selection.
  if (isAllSelected_) {
    caret_->setContentSize(text);
    return caret_->setPosition(x, y);
  }
  caret_->setContentSize({thick, std::round(line * 0.8)});
  caret_->setPosition(std::round(x + end.x), y + end.y + line * 0.1);
}

void TextField::attach() { Keyboard::focus(shared_from_this()); }

void TextField::detach() {
  // Another field may have the focus by now and must keep it.
  if (Keyboard::focused().get() == this) Keyboard::blur();
}

void TextField::touched(TouchPhase phase, Touch&) {
  // A drag that a scroll view captured arrives as Cancelled and so doesn't open the keyboard.
  if (phase != TouchPhase::Ended) return;
  isAllSelected_ = false;
  arrange();
  attach();
}

void TextField::exited() {
  // This calls no callback: a field that has left the stage counts as having no focus.
  if (std::exchange(attached_, false)) Keyboard::blur();
  // Hides the caret and brings back the beginning of a long text.
  arrange();
  Widget::exited();
}

void TextField::focusChanged(bool focused) {
  attached_ = focused;
  isAllSelected_ = false;
  show();
  report(focused ? Attach : Detach);
}

void TextField::report(Event event) {
  // A copy, since a callback may replace itself.
  if (const auto callback = onEvent_) callback(*this, event);
}

bool TextField::accepts(char32_t c) const {
  // Control characters, among them tab and newline, are refused in every mode.
  if (c < 0x20 || c == 0x7F) return false;
  switch (mode_) {
    case Mode::Numeric:
      return isDigit(c) || c == U'-';
    case Mode::Decimal:
      return isDigit(c) || c == U'-' || c == U'.';
    case Mode::Phone:
      return isDigit(c) || c == U'+' || c == U'-' || c == U'*' || c == U'#';
    // The other modes take any printable character; Email and Url check nothing here.
    default:
      return true;
  }
}

void TextField::insertText(std::string_view utf8) {
  std::u32string text = isAllSelected_ ? U"" : fromUtf8(text_);
  // This is 0 when a selection is being replaced. If no character is then accepted, the return
  // below leaves both the old text and its selection alone.
  const std::size_t before = text.size();
  for (char32_t c : fromUtf8(utf8)) {
    // Text from setString() may already be over the limit; it is kept, but nothing can be added.
    if (maxLength_ > 0 && text.size() >= static_cast<std::size_t>(maxLength_)) break;
    if (!accepts(c)) continue;
    const bool newWord = text.empty() || text.back() == U' ';
    // A sentence starts in an empty text or after a stop and at least one space: "Hi. a" becomes
    // "Hi. A", but "Hi.a" stays. Text made only of spaces doesn't count as a start.
    const bool newSentence =
        text.empty() ||
        (newWord && text.find_last_not_of(U' ') != text.npos &&
         std::u32string_view(U".!?").find(text[text.find_last_not_of(U' ')]) != std::u32string_view::npos);
    const bool capital = flag_ == Flag::AllCapitals || (flag_ == Flag::CapitalWords && newWord) ||
                         (flag_ == Flag::CapitalSentences && newSentence);
    // Only a to z are raised; "é" stays small.
    if (capital && c >= U'a' && c <= U'z') c -= U'a' - U'A';
    text += c;
  }
  if (text.size() == before) return;
  text_ = toUtf8(text);
  isAllSelected_ = false;
  show();
  report(Insert);
}

void TextField::deleteBackward() {
  // Works on code points, since removing a single byte could leave broken UTF-8.
  std::u32string text = fromUtf8(text_);
  if (text.empty()) return;
  if (std::exchange(isAllSelected_, false))
    text.clear();
  else
    text.pop_back();
  text_ = toUtf8(text);
  show();
  report(Delete);
}

void TextField::selectAll() {
  // With no text there is nothing to select, and the veil would cover the placeholder.
  isAllSelected_ = !text_.empty();
  arrange();
}

void TextField::returnPressed() {
  // A copy, since a callback may replace itself.
  if (const auto callback = onReturn_) callback();
}

}  // namespace pv
