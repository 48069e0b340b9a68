// What all controls share: anchors, colours, font sizes, style structs and `Callback`.
#pragma once

#include <concepts>
#include <variant>

#include "app/common/StringUtil.h"
#include "engine/draw/TextStyle.h"
#include "engine/widgets/Skin.h"

namespace PVUI {

// Anchor points
inline constexpr pv::Point POINT_CENTER{0.5, 0.5}, POINT_LEFT_TOP{0, 1}, POINT_LEFT_CENTER{0, 0.5},
    POINT_LEFT_BOTTOM{0, 0}, POINT_RIGHT_TOP{1, 1}, POINT_RIGHT_CENTER{1, 0.5}, POINT_RIGHT_BOTTOM{1, 0},
    POINT_CENTER_TOP{0.5, 1}, POINT_CENTER_BOTTOM{0.5, 0};

inline constexpr pv::Color COLOR_WHITE{255, 255, 255}, COLOR_WHITE_F3{243, 245, 255}, COLOR_BLACK{0, 0, 0},
    COLOR_RED{255, 0, 0}, COLOR_GREEN{0, 255, 0}, COLOR_GREEN_A4{164, 218, 132}, COLOR_GREEN_B2{178, 255, 67},
    COLOR_GREEN_A1E086{161, 224, 134}, COLOR_BLUE{0, 0, 255}, COLOR_YELLOW{255, 255, 0},
    COLOR_YELLOW_FFF6BD{255, 246, 189}, COLOR_GRAY_3{0x33, 0x33, 0x33}, COLOR_GRAY_6{0x66, 0x66, 0x66},
    COLOR_GRAY_9{0x99, 0x99, 0x99}, COLOR_GRAY_A{0xAA, 0xAA, 0xAA}, COLOR_GRAY_B{0xBB, 0xBB, 0xBB},
    COLOR_GRAY_C{0xCC, 0xCC, 0xCC}, COLOR_GRAY_D{0xDD, 0xDD, 0xDD}, COLOR_GRAY_E{0xEE, 0xEE, 0xEE};

// The same colours for markup
inline constexpr const char *HTML_COLOR_WHITE = "#FFFFFF", *HTML_COLOR_BLACK = "#000000",
                            *HTML_COLOR_RED = "#FF0000", *HTML_COLOR_GREEN = "#00FF00",
                            *HTML_COLOR_BLUE = "#0000FF", *HTML_COLOR_YELLOW = "#FFFF00",
                            *HTML_COLOR_GRAY_3 = "#333333", *HTML_COLOR_GRAY_6 = "#666666",
                            *HTML_COLOR_GRAY_9 = "#999999", *HTML_COLOR_GRAY_A = "#AAAAAA",
                            *HTML_COLOR_GRAY_B = "#BBBBBB", *HTML_COLOR_GRAY_C = "#CCCCCC",
                            *HTML_COLOR_GRAY_D = "#DDDDDD", *HTML_COLOR_GRAY_E = "#EEEEEE";

inline constexpr double FONT_SIZE_SMALLER = 16, FONT_SIZE_SMALL = 18, FONT_SIZE_NORMAL = 20,
                        FONT_SIZE_BIG = 22, FONT_SIZE_BUTTON = 24, FONT_SIZE_HUGE = 30;

inline constexpr pv::HAlign TEXT_HALIGN_LEFT = pv::HAlign::Left, TEXT_HALIGN_CENTER = pv::HAlign::Center,
                            TEXT_HALIGN_RIGHT = pv::HAlign::Right;
inline constexpr pv::VAlign TEXT_VALIGN_TOP = pv::VAlign::Top, TEXT_VALIGN_CENTER = pv::VAlign::Center,
                            TEXT_VALIGN_BOTTOM = pv::VAlign::Bottom;

inline constexpr double BUTTON_WIDTH_SMALL = 96, BUTTON_WIDTH_MIDDLE = 150, BUTTON_WIDTH_BIG = 172,
                        BUTTON_HEIGHT_SMALL = 36, BUTTON_HEIGHT_MIDDLE = 48, BUTTON_HEIGHT_BIG = 60;
inline constexpr double BUTTON_ADDITIONKERNING = 8;  // letter spacing of some captions
inline constexpr pv::Size BUTTON_SIZE{132, 54};

/// The path of the game's font.
std::string FONT_FACE();

/// The text of a control, given as a string or a number.
using Text = StringUtil::Argument;
/// Identifies a part of a control, such as a tab or a face.
using Key = std::variant<std::int64_t, std::string>;

using pv::TextStyle;
/// `params` with every unset field filled from the game's defaults.
TextStyle newTextStyle(const TextStyle& params = {});

/// Where a picture comes from: a file, or a frame of a loaded sheet.
enum class TextureType { Local, Frame };

/// The picture of a part of a control. Unset fields use the control's default; `.src = ""` shows no picture.
struct SkinStyle {
  std::optional<std::string> src = {};
  std::optional<pv::Insets> scale9Rect = {};  // nine-slice borders
  std::optional<TextureType> resType = {};

  SkinStyle over(const SkinStyle& defaults) const;
  bool operator==(const SkinStyle&) const = default;
};
/// One of the named pictures of a kind of control (`UIType`).
SkinStyle uiSkin(std::string_view uiType, std::string_view name, const pv::Insets& borders = {});
/// Converts to the engine's `Skin`.
pv::Skin newSkin(const SkinStyle& skin);

/// The look of one state of a control: normal, pressed, disabled.
struct StateStyle {
  TextStyle label = {};
  SkinStyle skin = {};

  StateStyle over(const StateStyle& defaults) const {
    return {label.over(defaults.label), skin.over(defaults.skin)};
  }
};

/// The size of the skin's picture in pixels; 0 × 0 if it has none.
pv::Size skin2OrgSize(const SkinStyle& skin);
struct CapInsets {
  pv::Rect inner;  // what stretches, from the picture's top left
  pv::Size size;   // of the picture
};
/// `nullopt` for a skin without borders.
std::optional<CapInsets> skin2CapInsets(const SkinStyle& skin);

/// Parse "#rrggbb" or "#rrggbbaa"; anything else throws `Error`. `htmlColor2Rgb` ignores the alpha.
pv::Color htmlColor2Rgb(std::string_view text);
pv::Color htmlColor2Rgba(std::string_view text);
/// A colour by its name in the colour table. Unknown names give the colour of normal text.
pv::Color getColorType(std::string_view key);
const std::string& getColorTypeEx(std::string_view key);  // for markup

/// What a control calls. The function may leave out the arguments: `.onClick = [this] { close(); }`. It may
/// replace itself or remove the control, and a `mutable` one keeps its state. An empty one does nothing.
template <class... Args>
class Callback {
 public:
  Callback() = default;
  Callback(std::nullptr_t) {}
  // Copies are ruled out first: the other test needs complete argument types.
  template <class F>
  requires(!std::same_as<F, Callback> && std::invocable<F&, Args...>) Callback(F function) {
    set(std::move(function));
  }
  template <class F>
  requires(!std::same_as<F, Callback> && !std::invocable<F&, Args...> && std::invocable<F&>)
      Callback(F function) {
    if (isThere(function)) set([call = std::move(function)](Args...) mutable { call(); });
  }

  explicit operator bool() const { return function_ != nullptr; }
  void operator()(Args... args) const {
    if (const auto call = function_) (*call)(std::forward<Args>(args)...);
  }

 private:
  using Function = std::function<void(Args...)>;
  static bool isThere(const std::function<void()>& function) { return function != nullptr; }
  void set(Function function) {
    if (function) function_ = std::make_shared<Function>(std::move(function));
  }
  std::shared_ptr<Function> function_;  // shared with the call that runs
};

/// Applies `x`, `y` and `anchorPoint` to a new node. An unset anchor point keeps the node's default.
template <class Params>
void place(pv::Node& node, const Params& params) {
  node.setPosition(params.x, params.y);
  if constexpr (std::same_as<decltype(params.anchorPoint), pv::Point>)
    node.setAnchorPoint(params.anchorPoint);
  else if (params.anchorPoint)
    node.setAnchorPoint(*params.anchorPoint);
}

/// The usual factory: makes a control from its parameters and positions it.
template <class Control, class Params, class... More>
std::shared_ptr<Control> newControl(const Params& params, More&&... more) {
  auto control = pv::make<Control>(params, std::forward<More>(more)...);
  place(*control, params);
  return control;
}

}  // namespace PVUI
