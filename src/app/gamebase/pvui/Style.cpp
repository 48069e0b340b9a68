/*
 * Turns the game's style structs into what the engine draws: text styles with the defaults filled
 * in, and skins whose nine-slice borders fit their picture. For a skin from a file, `fileOf` finds
 * the file to measure, `skin2CapInsets` limits the borders to its size, and `newSkin` passes them
 * on. Colour names are looked up in the colour table and then go through the same parser as colour
 * codes.
 */
#include "app/gamebase/pvui/Style.h"

#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "config/Colors.h"

using namespace pv;

namespace PVUI {
namespace {

/// The file that serves a skin: with remapping on, the picture made for this device, else the plain one.
std::string fileOf(const SkinStyle& skin) {
  const std::string src = skin.src.value_or("");
  if (src.empty()) return {};
  // A remapped picture counts only if it exists; otherwise the plain path is tried, and an empty
  // result means that there is no picture.
  if (TextureManager::isReMap())
    if (const std::string remapped = TextureManager::imageRemap(src); TextureManager::exists(remapped))
      return remapped;
  return TextureManager::exists(src) ? src : "";
}

Color readColor(std::string_view text, const std::string& error) {
  try {
    return parseColor(text);
  } catch (const Error&) {
    throw Error(error);
  }
}

}  // namespace

std::string FONT_FACE() { return ResManager::getResSub(ResType::FONT, FontType::TTF, "default"); }

TextStyle newTextStyle(const TextStyle& params) {
  static const TextStyle usual{.size = FONT_SIZE_NORMAL,
                               .color = COLOR_WHITE_F3,
                               .halign = TEXT_HALIGN_LEFT,
                               .valign = TEXT_VALIGN_CENTER,
                               .underline = false,
                               .outline = 0,
                               .outlineColor = COLOR_BLACK,
                               .shadow = false,
                               .shadowColor = Color{0, 0, 0, 136},
                               .shadowOffset = Size{2, -2},
                               .shadowBlurRadius = 20};
  TextStyle style = params.over(usual);
  // The font is looked up at each call instead of being kept in the static defaults, which are
  // filled only once.
  if (!style.font) style.font = FONT_FACE();
  return style;
}

SkinStyle SkinStyle::over(const SkinStyle& defaults) const {
  // Each field falls back by itself. An empty `src` counts as set, so it hides the default
  // picture.
  return {src ? src : defaults.src, scale9Rect ? scale9Rect : defaults.scale9Rect,
          resType ? resType : defaults.resType};
}

SkinStyle uiSkin(std::string_view uiType, std::string_view name, const Insets& borders) {
  SkinStyle skin{.src = ResManager::getUIRes(uiType, name)};
  if (!borders.none()) skin.scale9Rect = borders;
  return skin;
}

pv::Skin newSkin(const SkinStyle& skin) {
  const std::string src = skin.src.value_or("");
  // A frame takes its borders as given; only pictures from files have theirs limited by size.
  if (skin.resType == TextureType::Frame) return Skin::frame(src, skin.scale9Rect.value_or(Insets{}));
  const auto cap = skin2CapInsets(skin);
  return {src, cap ? Insets::around(cap->inner, cap->size) : Insets{}};
}

Size skin2OrgSize(const SkinStyle& skin) {
  const std::string file = fileOf(skin);
  return file.empty() ? Size{} : TextureManager::size(file);
}

std::optional<CapInsets> skin2CapInsets(const SkinStyle& skin) {
  if (!skin.scale9Rect) return {};
  const Insets& borders = *skin.scale9Rect;
  // Borders that are all zero or less count as none.
  if (std::max({borders.left, borders.right, borders.top, borders.bottom}) <= 0) return {};
  const Size size = skin2OrgSize(skin);
  // A border reaches at most to the middle, and the stretching part never gets a negative size. A
  // 40 × 40 picture with borders of 10 gives an inner area of 20 × 20 at (10, 10); one 30 wide
  // with 20 on both sides gives x = 15 and width 0.
  return CapInsets{{std::min(size.width / 2, borders.left), std::min(size.height / 2, borders.top),
                    std::max(0.0, size.width - borders.left - borders.right),
                    std::max(0.0, size.height - borders.top - borders.bottom)},
                   size};
}

Color htmlColor2Rgb(std::string_view text) {
  Color color = readColor(text, "PVUI.htmlColor2Rgb format error!" + std::string(text));
  // Overrides an alpha in the text: "#11223344" comes out opaque.
  color.a = 255;
  return color;
}
Color htmlColor2Rgba(std::string_view text) { return readColor(text, "PVUI.htmlColor2Rgba format error!"); }

Color getColorType(std::string_view key) { return htmlColor2Rgb(getColorTypeEx(key)); }
const std::string& getColorTypeEx(std::string_view key) { return ColorStyle::get(key); }

}  // namespace PVUI
