/*
 * Builds text plates, badges, ornamented frames and a few layout helpers from skinned pictures and
 * labels. Most text factories turn their parameters into picture parameters with pictureAt and
 * hand them to newPlate together with a label, which Plate::build puts in the middle. That
 * centring is a plain position, not a layout rule, so code that resizes a plate later has to
 * centre the label again, as GrowingPlate does. Flags and frames first create the picture and then
 * place their children by its real size, so an unset width or height works too.
 */
#include "app/gamebase/pvui/public/Plates.h"

#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/basic/SpxSprite.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/gamedefine/client/ResType.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"

using namespace pv;
using ResManager::getRes;

namespace UIPublic {
namespace {

// Params can be any struct with these position, size and anchor fields; plates, frames and
// LabelParams all pass through here.
template <class Params>
PVUI::ImageParams pictureAt(const Params& params, PVUI::SkinStyle style) {
  // The initialiser is positional, so its order has to match the fields of PVUI::ImageParams.
  return {params.x, params.y, params.width, params.height, params.anchorPoint, std::move(style)};
}

// Kind needs a constructor from a picture and a label; subclasses get it by inheriting Plate's
// constructors.
template <class Kind = Plate>
std::shared_ptr<Kind> newPlate(const PVUI::ImageParams& picture, std::shared_ptr<PVUI::Label> label) {
  return PVUI::newControl<Kind>(picture, std::move(label));
}

// The two colours come from different sources: colorKey is looked up by name, while outline is an
// HTML colour such as #074d9f.
TextStyle outlined(std::string_view colorKey, std::string_view outline) {
  return {.size = 20,
          .color = PVUI::getColorType(colorKey),
          .outline = 1,
          .outlineColor = PVUI::htmlColor2Rgba(outline)};
}

// Takes the parameters by value because the size is overwritten: a width or height from the caller
// has no effect.
std::shared_ptr<Plate> newChapter(PlateParams params, const TextStyle& style) {
  params.width = 212;
  params.height = 35;
  auto plate = newPlate(pictureAt(params, {getRes(ResType::PUBLIC, "text_title_bg6"), Insets{40, 40, 5, 5}}),
                        PVUI::newLabel({.text = params.text, .style = style}));
  // Overrides the y from centerLabel, which would be 35 / 2 = 17.5, and so lowers the text by 2.
  // Calling centerLabel afterwards would undo this.
  plate->label().setPositionY(15.5);
  return plate;
}

// A plate whose picture takes its size from the text, leaving 25 at the left and right and 15
// above and below.
class GrowingPlate : public Plate {
 public:
  using Plate::Plate;
  // The order matters: the label must hold the new text before it is measured, and the plate must
  // have its new size before the label is centred. A text of 100 × 24 gives a plate of 150 × 54
  // with the label at 75, 27. Plate::setText also ends here, since setString is virtual.
  void setString(const PVUI::Text& str) override {
    Plate::setString(str);
    const Size text = label().getContentSize();
    setSize(text.width + 50, text.height + 30);
    centerLabel();
  }
};

/// Adds a corner piece, whose picture has an ornament at the upper right.
std::shared_ptr<PVUI::Image> addCorner(Node& frame, Point middle, Size size) {
  // The piece is stretched over the given size with its corners kept, and is returned so that the
  // caller can turn or mirror it to bring the ornament to another corner.
  const auto corner =
      PVUI::newImage({.x = middle.x,
                      .y = middle.y,
                      .width = size.width,
                      .height = size.height,
                      .style = PVUI::uiSkin(UIType::WINDOW, "border_dec1", {20, 20, 20, 20})});
  frame.addChild(corner);
  return corner;
}

}  // namespace

// The label gets a centre anchor because centerLabel sets only a position. This also keeps a text
// of another length in the middle without centring it again, as long as the plate keeps its size.
void Plate::build() {
  Image::build();
  label_->setAnchorPoint(PVUI::POINT_CENTER);
  centerLabel();
  addProtectedChild(label_);
}

void Plate::centerLabel() { label_->setPosition(getContentSize().width / 2, getContentSize().height / 2); }

std::shared_ptr<Plate> newChapterNode(const PlateParams& params) {
  return newChapter(params, outlined("text_sp1", "#074d9f"));
}

// Differs from newChapterNode only in the colours of text and outline.
std::shared_ptr<Plate> newChapterNode2(const PlateParams& params) {
  return newChapter(params, outlined("text_normal5", "#0b458b"));
}

std::shared_ptr<Plate> newBroadCastStyleTip(const PlateParams& params) {
  auto picture = pictureAt(params, {getRes(ResType::MAIN_UI, "broadcast_bg"), Insets{5, 5, 5, 5}});
  // Width gets a value here at the latest, which the dereference below relies on. Without one from
  // the caller it is 233, and the decoration sits at x = 116.5, near the upper edge of the 50 high
  // plate.
  picture.width = params.width.value_or(233);
  picture.height = 50;
  auto plate =
      newPlate(picture, PVUI::newLabel({.text = params.text,
                                        .style = {.size = 22, .color = PVUI::getColorType("text_title2")}}));
  plate->addChild(PVUI::newSprite(
      {.x = *picture.width / 2, .y = 48, .src = getRes(ResType::MAIN_UI, "broadcast_bg_decoration")}));
  return plate;
}

std::shared_ptr<Plate> newTitleYellowLabelBg(const PlateParams& params) {
  return newPlate(pictureAt(params, {getRes(ResType::PUBLIC, "title_yel_bg"), Insets{10, 10, 10, 10}}),
                  newTitleYellowLabel({.text = params.text}));
}

// A given style replaces the default as a whole; fields left out of it are not filled from the
// outlined one.
std::shared_ptr<Plate> newTextWithTextBg1(const PlateParams& params,
                                          const std::optional<TextStyle>& paramsTextStyle) {
  return newPlate(pictureAt(params, {getRes(ResType::PUBLIC, "text_bg1")}),
                  PVUI::newLabel({.text = params.text,
                                  .style = paramsTextStyle.value_or(outlined("text_normal5", "#0b458b"))}));
}

// Position and anchor go to the picture, and only the style goes to the label. The text is set
// afterwards through setString, so that GrowingPlate sizes the picture to it; a width or height in
// params is therefore replaced.
std::shared_ptr<Plate> newMainUIPowerLabel(PVUI::LabelParams params, WithBack, bool isMinus) {
  auto plate = newPlate<GrowingPlate>(
      pictureAt(params, {getRes(ResType::MAIN_UI, "power_value_back"), Insets{5, 5, 5, 5}}),
      newMainUIPowerLabel({.style = params.style}, isMinus));
  plate->setString(params.text);
  return plate;
}

std::shared_ptr<LevelLabel> newLevelLabelWithBg(const LevelLabelParams& params) {
  auto plate =
      newPlate<LevelLabel>({.x = params.x,
                            .y = params.y,
                            .style = {params.src.value_or(getRes(ResType::MAIN_UI, "level_back_common"))}},
                           PVUI::newLabel({.style = {.size = 16, .color = PVUI::htmlColor2Rgb("#dde1ef")}}));
  // Setting the level last stores the number for getLevel and writes it on the label in one step.
  // Calling setString or setText directly would change the text but not the stored level.
  plate->setLevel(params.level);
  return plate;
}

// Rebuilds the badge from nothing, so other children added to it are lost as well. The plate is
// anchored at its lower left and the badge takes over its size, so both cover the same area. With
// gray set, params.color is ignored.
void HuaBiao::update(const HuaBiaoParams& params) {
  removeAllChildren();
  const auto plate = newPlate(
      {.anchorPoint = PVUI::POINT_LEFT_BOTTOM,
       .style = {ResManager::getUIRes(UIType::SMALL_COMPONENT,
                                      params.gray ? "huabiao_gray" : "huabiao_bright")}},
      PVUI::newLabel({.text = params.text,
                      .style = {.size = params.size,
                                .color = PVUI::htmlColor2Rgb(params.gray ? "#b1b7be" : params.color)}}));
  setContentSize(plate->getContentSize());
  addChild(plate);
}

std::shared_ptr<HuaBiao> createHuaBiao(const HuaBiaoParams& params) {
  auto badge = make<HuaBiao>();
  badge->setAnchorPoint(PVUI::POINT_CENTER);
  badge->update(params);
  return badge;
}

std::shared_ptr<PVUI::Image> newActiveFlag(const ActiveFlagParams& params) {
  auto flag = PVUI::newImage({.x = params.x,
                              .y = params.y,
                              .anchorPoint = params.anchorPoint,
                              .style = {getRes(ResType::PUBLIC, "text_act_bg1")}});
  // The caption is placed from the middle of the picture: on one of 100 × 40 it lies at 36, 26.
  const auto [width, height] = flag->getContentSize();
  flag->addChild(PVUI::newSprite(
      {.x = width / 2 - 14,
       .y = height / 2 + 6,
       .src = getRes(ResType::PUBLIC, params.canActive ? "text_word_act" : "text_word_already_active")}));
  return flag;
}

std::shared_ptr<PVUI::Box> newAdornText(const AdornTextParams& params) {
  auto row = PVUI::newHBox(PVUI::centeredRow(params.margin, params.x, params.y, params.anchorPoint));
  const PVUI::ImageParams ornament{.style = {getRes(ResType::VIP, "title_adorn")}};
  // Each end needs a node of its own; the right one is mirrored so that the two ornaments face
  // each other.
  const auto right = PVUI::newImage(ornament);
  right->setFlippedX(true);
  for (const auto& part : {PVUI::newImage(ornament), PVUI::newImage({.style = {params.src}}), right})
    row->addChild(part);
  row->forceDoLayout();
  return row;
}

// The light is added before the title picture, so the title is drawn over it.
Node::Ptr newTitleEffectWithText(const PVUI::NodeParams& params, const std::string& src) {
  auto title = PVUI::newNode(params);
  title->addChild(PVUI::newSpxSprite({.src = getRes(ResType::PUBLIC, "hdwp")}));
  title->addChild(PVUI::newSprite({.src = src}));
  return title;
}

std::shared_ptr<PVUI::Image> newAngleFrame(const FrameParams& params, bool border) {
  auto frame =
      PVUI::newImage(pictureAt(params, PVUI::uiSkin(UIType::WINDOW, "border_frame45", {10, 10, 10, 10})));
  const Size size = frame->getContentSize();
  // Each piece covers the whole frame, so half a turn about the middle moves its ornament from the
  // upper right to the lower left.
  if (border)
    for (const double turn : {0, 180})
      addCorner(*frame, {size.width / 2, size.height / 2}, size)->setRotation(turn);
  return frame;
}

std::shared_ptr<PVUI::Image> newFrame25(const FrameParams& params) {
  auto frame =
      PVUI::newImage(pictureAt(params, PVUI::uiSkin(UIType::WINDOW, "border_frame25", {50, 50, 20, 20})));
  const auto [width, height] = frame->getContentSize();
  // Mirroring instead of turning keeps both ornaments at the top. In a frame of 300 × 200 the
  // pieces are 296 wide with their middles at 150, 96 and 152, 96: the right one spans 2 to 298,
  // the mirrored one 4 to 300.
  addCorner(*frame, {width / 2, height / 2 - 4}, {width - 4, height});
  addCorner(*frame, {width / 2 + 2, height / 2 - 4}, {width - 4, height})->setFlippedX(true);
  return frame;
}

// The picture is a horizontal line turned by a quarter, so width becomes its length on screen and
// the fixed height of 10 its thickness. Style and height from the caller are overwritten.
std::shared_ptr<PVUI::Image> newSepLine11(PVUI::ImageParams params) {
  params.style = PVUI::uiSkin(UIType::WINDOW, "sep_line11", {7, 7, 4, 4});
  params.height = 10;
  auto line = PVUI::newImage(params);
  line->setRotation(-90);
  return line;
}

// Position is fixed for this window layout, so x and y from the caller are ignored; the other
// parameters pass through.
std::shared_ptr<PVUI::LayerStack> newFixPosLayerStack(PVUI::LayerStackParams params) {
  params.x = 140;
  params.y = 15;
  return PVUI::newLayerStack(params);
}

}  // namespace UIPublic
