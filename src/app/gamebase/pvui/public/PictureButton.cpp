/*
 * Makes buttons whose face is a picture with a caption in an art font or, for activities, a
 * picture of the caption. The five numbered types share one path: a face is made, the label is
 * centred on it and the button is wrapped around both, so they differ only in picture, font,
 * spacing and offset. Activity buttons have a face class of their own, whose caption can be
 * changed later through the button.
 */
#include "app/gamebase/pvui/public/PictureButton.h"

#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/gamedefine/client/ResType.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"

using namespace pv;

namespace UIPublic {
namespace {

using Made = std::shared_ptr<PictureButton>;
using Params = PictureButtonParams;

std::string buttonPicture(std::string_view name) { return ResManager::getUIRes(UIType::BUTTON, name); }

// Takes the font as a finished name: the numbered types pass it through `artFont` first, the
// activity face hands over its parameter unchanged.
std::shared_ptr<PVUI::Label> newCaption(Point at, const PVUI::Text& text, const std::string& font,
                                        double kerning) {
  return PVUI::newBMFontLabel({.x = at.x,
                               .y = at.y,
                               .anchorPoint = PVUI::POINT_CENTER,
                               .text = text,
                               .style = {.font = font, .additionalKerning = kerning}});
}

/// `offset` makes up for the room that a font leaves around its letters.
Made newPictureButton(const Params& params, const Node::Ptr& face, std::string_view font, double kerning,
                      Point offset = {}) {
  // Read back from the face and not from the parameters, where width and height may be unset.
  const Size size = face->getContentSize();
  const auto label =
      newCaption(Point{size.width / 2, size.height / 2} + offset, params.text, artFont(font), kerning);
  face->addChild(label);
  // The label is a child of the face and is also handed to the button.
  auto button =
      make<PictureButton>(PVUI::ControlButtonParams{.curFaceNode = face, .onClick = params.onClick}, label);
  PVUI::place(*button, params);
  return button;
}

// Scales the whole picture to the given size, without fixed borders. The letters are moved
// together by 2.
Made newStretched(const Params& params, std::string_view picture, std::string_view font) {
  const auto face =
      PVUI::newSprite({.width = params.width, .height = params.height, .src = buttonPicture(picture)});
  return newPictureButton(params, face, font, -2);
}

}  // namespace

Made newButtonType1(const Params& params) { return newStretched(params, "btn_rec_sp3", "button_desc"); }
Made newButtonType2(const Params& params) { return newStretched(params, "btn_rec_sp4", "button_desc2"); }
Made newButtonType3(const Params& params) { return newStretched(params, "btn_rec_sp5", "button_desc3"); }

Made newButtonType4(const Params& params) {
  // The insets keep the picture's borders unstretched: 30 left and right, 12 at the top and 17 at
  // the bottom. At the default 150 by 50 the caption's centre lies at (75 + 13, 25 - 4) = (88,
  // 21).
  const auto face = PVUI::newImage({.width = params.width.value_or(150),
                                    .height = params.height.value_or(50),
                                    .style = {.src = ResManager::getRes(ResType::MANOR, "stw_btn_bk"),
                                              .scale9Rect = Insets{30, 30, 12, 17}}});
  return newPictureButton(params, face, "button_new1", 22, {13, -4});
}

Made newButtonType5(const Params& params) {
  const auto face = PVUI::newImage(
      {.width = params.width, .height = params.height, .style = {.src = buttonPicture("btn_rec_sp4")}});
  return newPictureButton(params, face, "button_new2", 18, {11, -4});
}

// The caption is either a picture or a label, never both: `textSrc` wins over `font`, and with
// neither the face stays bare. The parts are only made here; `build` adds them.
ActivityFace::ActivityFace(const ActivityButtonParams& params)
    : Image({.width = params.width,
             .height = params.height,
             .style = {.src = params.src.value_or(buttonPicture("btn_rec_sp5"))}}) {
  const Point at = Point{params.width / 2, params.height / 2} + params.textOffset;
  if (!params.textSrc.empty())
    picture_ = PVUI::newSprite({.x = at.x, .y = at.y, .src = params.textSrc});
  else if (!params.font.empty())
    label_ = newCaption(at, params.text, params.font, params.additionalKerning);
}

void ActivityFace::build() {
  Image::build();
  if (picture_) addChild(picture_);
  if (label_) addChild(label_);
}

// Changes the picture of the caption, not the background, and does nothing on a face whose caption
// is a label or missing.
void ActivityFace::setFace(const std::string& src) {
  if (picture_) picture_->setSource(src);
}

// The counterpart for labels: a caption that is a picture ignores the text.
void ActivityFace::setText(const PVUI::Text& text) {
  if (label_) label_->setText(text);
}

// Null if the button's current face is of another kind, so callers have to check it.
std::shared_ptr<ActivityFace> ActivityButton::getActivityFace() const {
  return std::dynamic_pointer_cast<ActivityFace>(getCurFaceNode());
}

void ActivityButton::setText(const PVUI::Text& text) {
  if (const auto face = getActivityFace()) face->setText(text);
}

// The face is made from the same parameters as the button, which is then placed by them.
std::shared_ptr<ActivityButton> newActivityButton(const ActivityButtonParams& params) {
  auto button = make<ActivityButton>(
      PVUI::ControlButtonParams{.curFaceNode = make<ActivityFace>(params), .onClick = params.onClick});
  PVUI::place(*button, params);
  return button;
}

}  // namespace UIPublic
