/*
 * Creates text labels from three kinds of font: ordinary fonts, bitmap fonts and pictures with a
 * row of characters. The plain label takes its whole style, while the other two start from a
 * reduced one, because their glyphs are already drawn. A helper switches a caption between the
 * styles of two states.
 */
#include "app/gamebase/pvui/basic/Label.h"

#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "engine/draw/Font.h"

using namespace pv;

namespace PVUI {
namespace {

/// The part of a style that applies to bitmap fonts, too.
TextStyle spacingOf(const TextStyle& style) {
  // White as a tint leaves the colours of the drawn glyphs as they are. Size and outline are left
  // out.
  return newTextStyle({.font = style.font,
                       .color = COLOR_WHITE,
                       .additionalKerning = style.additionalKerning,
                       .shadow = style.shadow,
                       .shadowColor = style.shadowColor,
                       .shadowOffset = style.shadowOffset,
                       .shadowBlurRadius = style.shadowBlurRadius});
}

}  // namespace

void Label::touchClick(Callback<Label&> function) {
  setTouchEnabled(true);
  setSwallowTouches(true);
  // The cast holds because the handler is registered on this very label.
  onClick([function = std::move(function)](pv::Widget& label) { function(static_cast<Label&>(label)); });
}

Label::Label(const LabelParams& params) : pv::Label(params.text.text(), newTextStyle(params.style)) {
  place(*this, params);
  setMaxLineWidth(params.width);
  if (params.onClick) touchClick(params.onClick);
}

std::shared_ptr<Label> newLabel(const LabelParams& params) { return make<Label>(params); }

std::shared_ptr<Label> newBMFontLabel(const LabelParams& params) {
  TextStyle style = spacingOf(params.style);
  if (!params.style.font) style.font = ResManager::getResSub(ResType::FONT, FontType::FNT, "arial");
  auto label = make<Label>(params.text.text(), style);
  place(*label, params);
  return label;
}

std::shared_ptr<Label> newCharMapLabel(const LabelParams& params) {
  const std::string picture = params.style.font
                                  ? *params.style.font
                                  : ResManager::getResSub(ResType::FONT, FontType::CHAR_MAP, "tuffy");
  TextStyle style = spacingOf(params.style);
  // Here the style's font names a picture, so it must not reach the constructor as a text font.
  // The cells replace the font below.
  style.font.reset();
  // Unlike a bitmap font, a character map can be tinted, but only red, green and blue are taken
  // over.
  if (params.style.color)
    style.color = Color{params.style.color->r, params.style.color->g, params.style.color->b};
  auto label = make<Label>(params.text.text(), style);
  const Size row = TextureManager::size(picture);
  // The range from "!" to "z" has 122 - 33 + 1 = 90 cells, so a picture 900 wide has cells 10
  // wide. The characters must be evenly spaced and in code order.
  label->setFont(Font::cells(picture, {row.width / ('z' - '!' + 1), row.height}, U'!'));
  if (params.width > 0 || params.height > 0) label->setContentSize({params.width, params.height});
  place(*label, params);
  return label;
}

void changeStyle(pv::Label& caption, const TextStyle& last, const TextStyle& now) {
  // An outline that goes from 2 to unset is removed here; one that goes from 2 to 1 is left to
  // updateStyle.
  if (last.outline.value_or(0) > 0 && now.outline.value_or(0) <= 0) caption.removeOutline();
  caption.updateStyle(now);
}

}  // namespace PVUI
