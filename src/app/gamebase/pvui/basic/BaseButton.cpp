/*
 * Keeps a button's picture, caption style and size in step with its current face. The constructor
 * fills the gaps in the style, so later code can rely on each state having a caption style. A
 * change of face runs through `setFace` to `updateTextStyle` and on to `updateContentSize`,
 * because another picture or font may need another size. The subclasses turn touch phases into
 * faces in `respond`, and `rest` brings back the face for an untouched button. The factories at
 * the end create the buttons.
 */
#include "app/gamebase/pvui/basic/BaseButton.h"

#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/TabBar.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/client/ResType.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"
#include "engine/nodes/Sprite.h"

using namespace pv;

namespace PVUI {
namespace {

using namespace BASEBUTTON_DEFAULT;

// The normal state has to be completed first, since the others copy it. They keep their own skin
// even if it is unset, because `createFace` takes an unset picture to mean that the state has no
// face of its own.
BaseButtonStyle completed(BaseButtonStyle style) {
  FaceStyle& normal = style.normal;
  if (!normal.hasCaption()) normal.label = {.color = htmlColor2Rgba("#b5c8df")};
  if (normal.skin == SkinStyle{}) normal.skin = uiSkin(UIType::BUTTON, "btn_base_blue", {30, 30, 12, 17});
  for (FaceStyle* state : {&style.pressed, &style.disabled, &style.selected})
    if (!state->hasCaption()) {
      const SkinStyle skin = state->skin;
      *state = normal;
      state->skin = skin;
    }
  return style;
}

/// The default text style of a caption.
TextStyle usualCaption(const Key& key) {
  return {.size = FONT_SIZE_NORMAL,
          .color = key == Key(disabledKey) ? COLOR_GRAY_C : htmlColor2Rgba("#b5c8df"),
          .halign = TEXT_HALIGN_CENTER};
}

// The offset has no unset value, so the given one is taken as it is, even when it is 0.
BaseButtonStyle over(const BaseButtonStyle& given, const BaseButtonStyle& defaults) {
  return {given.normal.over(defaults.normal),
          given.pressed.over(defaults.pressed),
          given.disabled.over(defaults.disabled),
          given.selected.over(defaults.selected),
          given.x,
          given.y};
}

BaseButtonStyle artStyle() {
  const auto look = [](Color color, const char* picture) {
    return FaceStyle{.label = {.color = color}, .skin = uiSkin(UIType::BUTTON, picture, {10, 10, 10, 10})};
  };
  // The looks stand for normal, pressed and disabled, in this order. The selected state stays
  // empty and later gets the normal caption. Only the normal state names the art font;
  // `updateTextStyle` lends it to the others.
  BaseButtonStyle style{look(COLOR_WHITE, "default_normal"), look(COLOR_YELLOW, "default_selected"),
                        look(COLOR_GRAY_C, "default_disabled")};
  style.normal.artFont = ResManager::getResSub(ResType::FONT, FontType::FNT, "arial");
  return style;
}

// There is no pressed look here, since `SelectedButton` uses the selected caption while it is
// held.
BaseButtonStyle selectedStyle() {
  return {.normal = {.label = {.color = COLOR_WHITE}, .skin = TABBAR_DEFAULT_HT_NORMAL_SKIN()},
          .disabled = {.label = {.color = COLOR_GRAY_C}, .skin = TABBAR_DEFAULT_HT_DISABLED_SKIN()},
          .selected = {.label = {.color = COLOR_YELLOW}, .skin = TABBAR_DEFAULT_HT_SELECTED_SKIN()}};
}

}  // namespace

// Each field is decided by itself, so a style may set just a width and inherit the font.
FaceStyle FaceStyle::over(const FaceStyle& defaults) const {
  return {label.over(defaults.label), artFont.empty() ? defaults.artFont : artFont,
          artWidth ? artWidth : defaults.artWidth, artHeight ? artHeight : defaults.artHeight,
          skin.over(defaults.skin)};
}

// The base is initialised before `params_`, so it still reads the parameters before they are
// moved.
BaseButton::BaseButton(BaseButtonParams params)
    : ControlButton({.isTouchAction = params.isTouchAction,
                     .zoomScale = params.zoomScale,
                     .zoomTime = params.zoomTime,
                     .curFace = normalKey,
                     .curFaceNode = params.normalNode,
                     .onTouch = params.onTouch,
                     .onClick = params.onClick,
                     .onLongClick = params.onLongClick,
                     .onControlTouch = params.onControlTouch,
                     .isPlaySound = params.isPlaySound}),
      params_(std::move(params)) {
  params_.style = completed(params_.style);
}

void BaseButton::build() {
  // The caption does not exist until this returns, which is why `caption` and `updateContentSize`
  // accept a null `caption_`.
  ControlButton::build();
  if (params_.sharedNode) {
    params_.sharedNode->setAnchorPoint(POINT_CENTER);
    addChild(params_.sharedNode, 0);
  }
  caption_ = make<pv::Label>(params_.text.text(), newTextStyle({.halign = TEXT_HALIGN_CENTER}));
  caption_->setAnchorPoint(POINT_CENTER);
  addChild(caption_, 1);
  // The calls name `BaseButton::setFace` because an override may do nothing, as in `ArtButton`.
  // Each also gives the caption the style of its key, so the normal face must come last to restore
  // it.
  for (const auto& [key, node] : {std::pair(pressedKey, params_.pressedNode),
                                  {disabledKey, params_.disabledNode},
                                  {selectedKey, params_.selectedNode}})
    if (node) BaseButton::setFace(key, node);
  BaseButton::setFace(normalKey);
}

// An unknown key yields null: it has no picture, and its caption keeps the present style.
const FaceStyle* BaseButton::styleOf(const Key& key) const {
  const auto& [normal, pressed, disabled, selected, x, y] = params_.style;
  return key == Key(normalKey)     ? &normal
         : key == Key(pressedKey)  ? &pressed
         : key == Key(disabledKey) ? &disabled
         : key == Key(selectedKey) ? &selected
                                   : nullptr;
}

Node::Ptr BaseButton::createFace(const Key& key) {
  const FaceStyle* style = styleOf(key);
  if (!style || !style->skin.src) return nullptr;
  // All pictures are cut alike, so that the button does not jump.
  const Skin normal = newSkin(params_.style.normal.skin);
  // A source that is set but empty still makes a sprite, unlike an unset one, which ended the
  // method above.
  auto face = make<pv::Sprite>(style->skin.src->empty() ? ResDefine::UNPACK_NULL_EMPTY : *style->skin.src);
  face->setInsets(normal.insets);
  face->setContentSize(normal.size());
  return face;
}

void BaseButton::setFace(const Key& key, const Node::Ptr& node) {
  ControlButton::setFace(key, node);
  updateTextStyle(key);
}

std::string BaseButton::caption() const { return caption_ ? caption_->getString() : ""; }

// The normal state's art font decides the mode for all states. Without it, the state's label is
// laid over the usual caption. With it, only font, colour and box size count, and a state without
// its own art font borrows the missing values from the normal one.
void BaseButton::updateTextStyle(const Key& key) {
  const FaceStyle* style = styleOf(key);
  if (style && !caption().empty()) {
    const FaceStyle& normal = params_.style.normal;
    TextStyle look;
    if (normal.artFont.empty()) {
      look = newTextStyle(style->label.over(usualCaption(key)));
    } else {
      const FaceStyle own = style->artFont.empty() ? style->over(normal) : *style;
      look = {.font = own.artFont, .color = style->label.color.value_or(COLOR_WHITE)};
      caption_->setContentSize({own.artWidth.value_or(0), own.artHeight.value_or(0)});
    }
    // `captionStyle_` must hold the style applied last, as it is passed here as the old one.
    changeStyle(*caption_, captionStyle_, look);
    captionStyle_ = look;
  }
  updateContentSize();
}

void BaseButton::setTitleText(const Text& text) {
  caption_->setString(text.text());
  updateContentSize();
}

void BaseButton::updateContentSize() {
  if (const auto face = getCurFaceNode()) {
    // Measuring the normal face by default keeps the button from changing size with pictures of
    // different sizes.
    const Size base = (params_.useCurrentFace ? face : getFace(normalKey))->getContentSize();
    Size size = base;
    if (!caption().empty()) {
      // Keeps the picture's length while the text leaves the padding free on both sides. With a
      // picture of 100 and a padding of 15, a text of 60 leaves 20 and the result is 100; a text
      // of 80 leaves only 10, so it becomes 80 + 30 = 110.
      const auto fit = [](double picture, double text, double padding) {
        return picture > text && (picture - text) / 2 >= padding ? picture : text + 2 * padding;
      };
      const Size text = caption_->getContentSize();
      size = {fit(base.width, text.width, params_.paddingX), fit(base.height, text.height, params_.paddingY)};
    }
    // A fixed width or height wins over the fitted one, each independently.
    size = {params_.width.value_or(size.width), params_.height.value_or(size.height)};
    if (size != face->getContentSize()) face->setContentSize(size);
  }
  // Comes after the face has its size and before the container's position is read, which then
  // serves as the centre for caption and shared node.
  ControlButton::updateContentSize();
  const Point centre = getInnerContainer()->getPosition();
  if (caption_) caption_->setPosition(centre + Point{params_.style.x, params_.style.y});
  if (params_.sharedNode) params_.sharedNode->setPosition(centre);
}

// Fixes both lengths for good: later captions no longer alter the size.
void BaseButton::setContentSize(Size size) {
  params_.width = size.width;
  params_.height = size.height;
  updateContentSize();
}

void BaseButton::setEnabled(bool value) {
  if (value == isEnabled()) return;
  // Must precede `rest`, which picks the face from the new value.
  ControlButton::setEnabled(value);
  rest();
}

// `restingKey` lets a selected button return to its selected face when it is enabled again.
void BaseButton::rest() { BaseButton::setFace(isEnabled() ? restingKey() : disabledKey); }

// The base gets a copy without `onClick`, so that the click is reported once, by `respond`.
SimpleButton::SimpleButton(BaseButtonParams params)
    : BaseButton([&] {
        BaseButtonParams own = params;
        own.onClick = nullptr;
        return own;
      }()),
      onClick_(std::move(params.onClick)) {}

// The face is restored before the callback runs, so a face that the callback sets, for example by
// disabling the button, remains. A touch that counted as a long click does not click as well.
void SimpleButton::respond(TouchPhase phase) {
  if (phase == TouchPhase::Began) BaseButton::setFace(pressedKey);
  if (phase == TouchPhase::Ended || phase == TouchPhase::Cancelled) rest();
  if (phase == TouchPhase::Ended && !wasLongClick()) onClick_(*this);
}

SelectedButton::SelectedButton(const SelectedButtonParams& params)
    : BaseButton({.width = params.width,
                  .height = params.height,
                  .text = params.text,
                  .style = over(params.style, selectedStyle()),
                  .normalNode = params.normalNode,
                  .disabledNode = params.disabledNode,
                  .selectedNode = params.selectedNode,
                  .sharedNode = params.sharedNode,
                  .isTouchAction = false,
                  .isPlaySound = params.isPlaySound}),
      onChange_(params.onChange) {}

void SelectedButton::respond(TouchPhase phase) {
  if (selected_) return;
  // Only the caption changes while it is held; the picture follows on release. A cancelled touch
  // restores the caption through `rest`.
  if (phase == TouchPhase::Began) updateTextStyle(selectedKey);
  if (phase == TouchPhase::Ended) select(true, true);
  if (phase == TouchPhase::Cancelled) rest();
}

// The value is stored before the callback, which therefore sees the new state and may set the same
// value again without recursion.
void SelectedButton::select(bool value, bool isClick) {
  if (value == selected_) return;
  selected_ = value;
  BaseButton::setFace(value ? selectedKey : normalKey);
  onChange_({*this, value, isClick});
}

std::shared_ptr<BaseButton> newBaseButton(const BaseButtonParams& params) {
  return newControl<BaseButton>(params);
}

std::shared_ptr<SimpleButton> newSimpleButton(const BaseButtonParams& params) {
  return newControl<SimpleButton>(params);
}

std::shared_ptr<ArtButton> newArtButton(const ArtButtonParams& params) {
  // Position and anchor are not among the values copied here, so `place` takes them from the
  // caller's parameters.
  auto button = make<ArtButton>(BaseButtonParams{.width = params.width,
                                                 .height = params.height,
                                                 .text = params.text,
                                                 .style = over(params.style, artStyle()),
                                                 .onTouch = params.onTouch,
                                                 .onClick = params.onClick});
  place(*button, params);
  return button;
}

std::shared_ptr<SelectedButton> newSelectedButton(const SelectedButtonParams& params) {
  return newControl<SelectedButton>(params);
}

}  // namespace PVUI
