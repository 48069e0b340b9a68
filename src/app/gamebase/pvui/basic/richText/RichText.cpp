/*
 * Turns markup into elements of the engine's rich text. The markup given to `build`, `setText` or
 * the recolouring `setColor` ends up in `appendText`, which decodes it, makes a text, a line break
 * or a node of each piece and pushes the results into the base class. Two strings record what is
 * shown: `input_` as it was given, to notice an unchanged text, and `markup_` with its line breaks
 * converted, to build everything again. Sizes read from tags are clamped, and attributes that
 * can't be read turn the whole addition into plain text.
 */
#include "app/gamebase/pvui/basic/richText/RichText.h"

#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/SpxSprite.h"
#include "app/gamebase/pvui/basic/richText/RichHtmlReader.h"
#include "app/gamedefine/client/ResDefine.h"
#include "engine/core/Log.h"

using namespace pv;

namespace PVUI {
namespace {

// Markup may come from outside: whatever it says, a line still fits into a window.
constexpr double largestText = 120, largestPicture = 2000;

// A missing or negative side becomes 0, which the picture and animation code takes as "use the own
// size"; 5000 becomes 2000.
double sideOf(const MarkupValue& value) { return std::clamp(value.number(0), 0.0, largestPicture); }

/// The text style that the attributes of a tag give. What they leave out stays unset.
TextStyle textStyle(const MarkupValue& own, Color color, Color outlineColor) {
  TextStyle style{.color = own["color"].color(color),
                  .outlineColor = own["outlineColor"].color(outlineColor)};
  if (own["font"].has()) style.font = own["font"].file();
  if (const auto size = own["size"].number()) style.size = std::clamp(*size, 1.0, largestText);
  if (const auto width = own["outline"].number()) style.outline = std::clamp(*width, 0.0, largestText / 10);
  // Text is kept opaque, whatever alpha the markup gives.
  if (style.color) style.color->a = 255;
  return style;
}

SkinStyle skinStyle(const MarkupValue& own) {
  SkinStyle skin;
  if (own["src"].has()) skin.src = own["src"].file();
  // Missing or negative insets count as 0.
  const auto border = [&](const char* name) { return std::max(0.0, own["scale9Rect"][name].number(0)); };
  if (own["scale9Rect"].has())
    skin.scale9Rect = Insets{border("left"), border("right"), border("top"), border("bottom")};
  return skin;
}

RichElement textElement(const RichTextStyle& base, const MarkupElement& element) {
  const MarkupValue& own = element.params["style"];
  RichElement made{.text = element.text};
  // The attributes of the tag go over the defaults of this text, which fill what is unset.
  made.style = textStyle(own, base.color, base.outlineColor)
                   .over({.font = base.font,
                          .size = base.size,
                          .color = base.color,
                          .outline = base.outline,
                          .outlineColor = base.outlineColor});
  // Also catches a font path that `file` refused, since that comes back empty.
  if (made.style.font->empty()) made.style.font = ResDefine::MINI_CHUHEI_TTF;
  // Clamped before the cast, because converting a double beyond the range of int is undefined.
  made.flags = static_cast<int>(std::clamp(own["flags"].number(base.flags), 0.0, 255.0));
  return made;
}

Node::Ptr buttonNode(const MarkupValue& params) {
  const auto state = [&](const char* name) {
    // A missing state or part gives empty values down the chain, so its style simply stays unset.
    const MarkupValue& own = params["style"][name];
    return StateStyle{textStyle(own["label"], COLOR_WHITE, COLOR_BLACK), skinStyle(own["skin"])};
  };
  return newButton({.width = sideOf(params["width"]),
                    .height = sideOf(params["height"]),
                    .text = params["text"].text(),
                    .zoomScale = std::clamp(params["zoomScale"].number(0.1), 0.0, 1.0),
                    .isTouchAction = params["isTouchAction"].flag().value_or(true),
                    .enabled = params["enabled"].flag().value_or(true),
                    .isOrangeStyle = params["isOrangeStyle"].flag().value_or(false),
                    .style = {state("normal"), state("selected"), state("disabled")},
                    .paddingX = std::clamp(params["paddingX"].number(10), 0.0, 100.0),
                    .paddingY = std::clamp(params["paddingY"].number(10), 0.0, 100.0)});
}

Node::Ptr pictureNode(const MarkupValue& params) {
  auto picture = make<pv::Sprite>(params["src"].file());
  Size size = picture->getContentSize();
  // `scale` wins over the sides. For a picture of 40 x 20, `scale=2` gives 80 x 40, while
  // `width=80` alone gives 80 x 20, as each side falls back on its own.
  if (const auto scale = params["scale"].number())
    size = {size.width * *scale, size.height * *scale};
  else
    size = {sideOf(params["width"]) > 0 ? sideOf(params["width"]) : size.width,
            sideOf(params["height"]) > 0 ? sideOf(params["height"]) : size.height};
  // The scale itself is unchecked, so a negative or huge one is caught here.
  picture->setContentSize(
      {std::clamp(size.width, 0.0, largestPicture), std::clamp(size.height, 0.0, largestPicture)});
  return picture;
}

Node::Ptr scale9Node(const MarkupValue& params) {
  // Here `src` and `scale9Rect` stand on the tag itself, not in a style table.
  return newImage({.width = sideOf(params["width"]),
                   .height = sideOf(params["height"]),
                   .anchorPoint = POINT_LEFT_BOTTOM,
                   .style = skinStyle(params)});
}

Node::Ptr animationNode(const MarkupValue& params) {
  auto sprite = newSpxSprite({.src = params["src"].file(), .action = params["action"].text()});
  const Rect room = sprite->getOffsetRect();
  const double width = sideOf(params["width"]), height = sideOf(params["height"]);
  const Size box{width > 0 ? width : room.width, height > 0 ? height : room.height};
  auto holder = newNode({.width = box.width, .height = box.height});
  // An animation's anchor is the foot of its figure, wherever that is in the picture. Here the picture has to
  // fill the box.
  const Size size = sprite->getContentSize();
  // Offsets the position by the anchor's distance from the middle. With a box of 100 x 100, a
  // picture of 80 x 60 and the anchor (0.5, 0), the sprite goes to (50, 20), and the picture
  // covers 20 to 80 in height, centred.
  const Point anchor = sprite->getAnchorPoint();
  sprite->setPosition(box.width / 2 + (anchor.x - 0.5) * size.width,
                      box.height / 2 + (anchor.y - 0.5) * size.height);
  holder->addChild(sprite);
  return holder;
}

Node::Ptr createdNode(const MarkupElement& element) {
  const auto creator = richCreator(element.params["creator"].text());
  if (!creator) return nullptr;
  const MarkupValue& params = element.params["creatorParams"];
  // "ming" passes its parameters on as already parsed. "node" carries them as a text that is
  // parsed here, which may throw `Error`; another kind of value reaches the creator as an empty
  // one.
  if (element.kind == "ming") return creator(params);
  return creator(params.markup() ? MarkupValue::read(*params.markup()) : MarkupValue());
}

Node::Ptr nodeOf(const MarkupElement& element) {
  const std::string& kind = element.kind;
  // An unknown kind gives null, and `appendText` then leaves the element out.
  return kind == "img"                      ? pictureNode(element.params)
         : kind == "scale9"                 ? scale9Node(element.params)
         : kind == "btn"                    ? buttonNode(element.params)
         : kind == "spx"                    ? animationNode(element.params)
         : kind == "node" || kind == "ming" ? createdNode(element)
                                            : nullptr;
}

}  // namespace

void RichText::build() {
  // Spacing and width come before the text, because `appendText` may lay out at once.
  setVerticalSpace(params_.style.verticalSpace);
  if (params_.width > 0) setContentSize({params_.width, params_.height});
  appendText(params_.text);
}

void RichText::setText(const Text& markup) {
  // Compared with the raw input, since `markup_` has its line breaks replaced. With `isAddString`,
  // `input_` is the whole text so far, so adding "b" twice to "a" gives "abb".
  if (markup.text() == input_) return;
  if (!params_.isAddString || markup.text().empty()) {
    removeAllElements();
    input_.clear();
    markup_.clear();
  }
  appendText(markup);
}

// Each call is decoded on its own, so a pair of tags has to begin and end within one call.
void RichText::appendText(const Text& text) {
  input_ += text.text();
  std::string markup;
  for (const char c : text.text()) c == '\n' ? markup += "<br/>" : markup += c;
  markup_ += markup;

  // Collected first and pushed only after decoding, so an error halfway leaves no half-built text
  // behind.
  std::vector<RichElement> made;
  try {
    for (const MarkupElement& element : decodeHtmlText(markup)) {
      if (element.kind == "font")
        made.push_back(textElement(params_.style, element));
      else if (element.kind == "br")
        made.push_back({.newLine = true});
      else if (auto node = nodeOf(element))
        made.push_back({.node = std::move(node)});
    }
  } catch (const Error& error) {
    Log::line(error.what());
    made = {textElement(params_.style, {.kind = "font", .params = {}, .text = plainText(markup)})};
  }
  for (auto& element : made) pushBackElement(std::move(element));
  if (params_.updateSizeNow) formatText();
}

void RichText::setWidth(double width, std::optional<double> height) {
  if (width == params_.width) return;
  params_.width = width;
  if (height) params_.height = *height;
  if (width > 0) setContentSize({width, params_.height});
}

void RichText::setColor(Color color, bool forceUpdate) {
  setColor(color);
  if (!forceUpdate) return;
  // A copy is needed, as `setText()` empties `markup_`. An empty text clears even when
  // `isAddString` is set.
  const std::string markup = markup_;
  setText();
  appendText(markup);
}

std::shared_ptr<RichText> newRichText(const RichTextParams& params) { return newControl<RichText>(params); }

}  // namespace PVUI
