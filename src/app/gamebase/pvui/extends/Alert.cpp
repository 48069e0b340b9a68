/*
 * Builds a dialog with a title, a body, up to three answer buttons and a close button, and reports
 * which one was tapped. `show` makes the `Dialog` and adds it to its father. The constructor
 * settles flags and styles, `build` creates the parts, and `arrange` sizes the dialog around them,
 * so it has to run after them. Named parts can come from `itemTemplate`; otherwise they are made
 * from the caller's style, with defaults for what it leaves out. The buttons share `onClose`,
 * which names the answer, runs the callbacks and removes the dialog.
 */
#include "app/gamebase/pvui/extends/Alert.h"

#include "app/common/langReader.h"
#include "app/gamebase/pvui/Question.h"
#include "app/gamebase/pvui/basic/Box.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/MaskLayer.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/AlertManager.h"
#include "app/managers/LayerManager.h"
#include "engine/core/Log.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Touch.h"

using namespace pv;

namespace Alert {
namespace {

/// Moves a node so that the given fraction of its size lies on `spot`, whatever its anchor.
void put(const Node::Ptr& node, Point fraction, Point spot) {
  // Null is let through, so `arrange` can place parts that were not made. For a node 40 high with
  // anchor 0.5, putting its top at y = 300 gives 300 + (0.5 - 1) * 40 = 280.
  if (!node) return;
  const Size size = node->getContentSize();
  const Point anchor = node->getAnchorPoint();
  node->setPosition(spot.x + (anchor.x - fraction.x) * size.width,
                    spot.y + (anchor.y - fraction.y) * size.height);
}

Size sizeOf(const Node::Ptr& node) { return node ? node->getContentSize() : Size{}; }

}  // namespace

std::string ALERT_NO_AGAIN_TEXT() { return langReader::getString(100101); }  // not again today

// The fallback for what the caller leaves out. `build` and `newBody` dereference its `closeBtn`
// and `contentText` unchecked, so both must stay set.
Style ALERT_DEDAULT() {
  return {.yesBtn = PVUI::OrangeStyle(),
          .closeBtn = PVUI::ButtonStyle{.normal = {.skin = PVUI::uiSkin(UIType::BUTTON, "close_normal")}},
          .bgSkin = PVUI::uiSkin(UIType::WINDOW, "win_bg1", {35, 35, 65, 30}),
          .innerSkin = PVUI::uiSkin(UIType::WINDOW, "border_frame1", {10, 10, 10, 10}),
          .contentText = PVUI::RichTextStyle{.size = PVUI::FONT_SIZE_BIG},
          .title =
              PVUI::TextStyle{
                  .size = 26, .color = PVUI::COLOR_YELLOW, .halign = PVUI::TEXT_HALIGN_CENTER, .outline = 1},
          .no_again = {
              .label = {.normal = {.size = PVUI::FONT_SIZE_NORMAL, .color = PVUI::htmlColor2Rgb("#a3d983")},
                        .disabled = {.size = PVUI::FONT_SIZE_NORMAL}}}};
}

// Stands in only for the close button and the two pictures; the yes button and the body text still
// fall back on `ALERT_DEDAULT`.
Style ALERT_ORANGE() {
  return {.closeBtn = PVUI::ButtonStyle{.normal = {.skin = PVUI::uiSkin(UIType::BUTTON, "btn_close3")}},
          .bgSkin = PVUI::uiSkin(UIType::WINDOW, "win_bg3", {35, 35, 65, 30}),
          .innerSkin = PVUI::uiSkin(UIType::WINDOW, "border_frame35", {10, 20, 10, 10})};
}

Dialog::Dialog(const Params& params) : params_(params) {
  // The father will own this dialog as its child, so a reference kept here would form a ring that
  // keeps both alive.
  params_.father.reset();
  Style& style = params_.style;
  // Buttons without a style of their own share `allBtn`. If that is unset too, `addButtons` gives
  // yes the default style and the others a plain one.
  for (auto* const own : {&style.yesBtn, &style.noBtn, &style.cancelBtn})
    if (!*own) *own = style.allBtn;
  // The combined flags add to the single ones and never clear them: `yes_no` with `cancel` gives
  // all three buttons.
  params_.yes |= params_.yes_no || params_.yes_no_cancel || params_.yes_cancel;
  params_.no |= params_.yes_no || params_.yes_no_cancel || params_.no_cancel;
  params_.cancel |= params_.yes_no_cancel || params_.yes_cancel || params_.no_cancel;
  if (style.title && style.title->halign.value_or(HAlign::Center) == HAlign::Center)
    params_.titleCenter = true;
}

void Dialog::build() {
  // A given node becomes the body only without `contentText`; the text wins if both are set.
  body_ = params_.content && !params_.contentText ? params_.content : newBody();
  title_ = newTitle();
  const Style usual = ALERT_DEDAULT(), orange = params_.isOrangeStyle ? ALERT_ORANGE() : usual;
  const Style& own = params_.style;
  close_ = newButton(ALERT_CLOSE, {.style = *(own.closeBtn ? own.closeBtn : orange.closeBtn)});
  addButtons();
  if (params_.no_again) noAgain_ = newNoAgain();
  back_ = newPicture(ALERT_BACK, &Style::bgSkin);
  std::static_pointer_cast<pv::Widget>(back_)->setTouchEnabled(true);
  if (params_.isInnerBorderFrame) inner_ = newPicture(ALERT_INNER_SKIN, &Style::innerSkin);
  if (params_.mask) mask_ = PVUI::newMaskLayer();
  for (const Ptr& child :
       std::initializer_list<Ptr>{mask_, back_, inner_, row_, title_, close_, body_, noAgain_})
    if (child) addChild(child, 0);
  PVUI::endWithOwner(*this, params_.onClose);
  PVUI::endWithOwner(*this, params_.onYes);
  PVUI::endWithOwner(*this, params_.onNo);
  if (params_.onEnter) on(Enter, params_.onEnter);
  if (params_.onExit) on(Exit, params_.onExit);
  arrange();
}

Node::Ptr Dialog::fromTemplate(std::string_view name) const {
  return params_.itemTemplate ? params_.itemTemplate(name) : nullptr;
}

Node::Ptr Dialog::newBody() const {
  if (auto made = fromTemplate(ALERT_CONTENT)) return made;
  auto text = PVUI::newRichText({.width = params_.contentTextWidth,
                                 .anchorPoint = PVUI::POINT_CENTER,
                                 .text = params_.contentText.value_or(""),
                                 .style = params_.style.contentText.value_or(*ALERT_DEDAULT().contentText)});
  text->setHorizontalAlignment(HAlign::Center);
  // Laid out here, because `arrange` reads the text's size within the same `build`.
  text->formatText();
  return text;
}

Node::Ptr Dialog::newTitle() const {
  if (auto made = fromTemplate(ALERT_TITLE)) return made;
  return UIPublic::newWindowTitleLabel(
      {.anchorPoint = PVUI::POINT_CENTER,
       .text = params_.title ? *params_.title : langReader::getString(110035)});  // please confirm
}

std::shared_ptr<pv::Widget> Dialog::newButton(std::string_view name, const PVUI::ButtonParams& params) {
  // A template result that is not a widget counts as none. Either way the click leads to
  // `onClose`, which tells buttons apart by pointer, so one from a template may keep its own name.
  auto button = std::dynamic_pointer_cast<pv::Widget>(fromTemplate(name));
  if (!button) button = PVUI::newButton(params);
  if (button->getName().empty()) button->setName(std::string(name));
  button->setTouchEnabled(true);
  button->onClick([this](pv::Widget& sender) { onClose(&sender); });
  return button;
}

void Dialog::addButtons() {
  const auto make = [this](std::string_view name, bool wanted, const std::string& text,
                           const std::optional<PVUI::ButtonStyle>& style) {
    return wanted ? newButton(name, {.width = ALERT_BUTTON_WIDTH,
                                     .text = text,
                                     .style = style.value_or(PVUI::ButtonStyle{})})
                  : nullptr;
  };
  const Style& style = params_.style;
  yes_ = make(ALERT_YES, params_.yes, params_.yesText, style.yesBtn ? style.yesBtn : ALERT_DEDAULT().yesBtn);
  no_ = make(ALERT_NO, params_.no, params_.noText, style.noBtn);
  cancel_ = make(ALERT_CANCEL, params_.cancel, params_.cancelText, style.cancelBtn);
  if (!yes_ && !no_ && !cancel_) return;
  const auto row = PVUI::newHBox({.margin = params_.button_gap, .autoSize = true});
  // The row runs no, yes, cancel. Its layout is forced below so that `arrange` can read its size.
  for (const auto& button : {no_, yes_, cancel_})
    if (button) row->addChild(button);
  row->forceDoLayout();
  row_ = row;
}

std::shared_ptr<PVUI::CheckBox> Dialog::newNoAgain() const {
  if (auto made = std::dynamic_pointer_cast<PVUI::CheckBox>(fromTemplate(ALERT_NO_AGAIN))) return made;
  const auto& own = params_.style.no_again;
  const auto usual = ALERT_DEDAULT().no_again;
  auto box = PVUI::newCheckBox({.anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                                .text = params_.no_againText ? *params_.no_againText : ALERT_NO_AGAIN_TEXT(),
                                .style = {.skin = own.skin,
                                          .label = {own.label.normal.over(usual.label.normal),
                                                    own.label.disabled.over(usual.label.disabled)},
                                          .labelOffset = own.labelOffset}});
  // The box takes in its caption, so that the two are centred together.
  const Size size = box->getContentSize();
  // Takes the rightmost edge among the children, in the box's coordinates: a box 30 wide with a
  // caption from 36 to 120 becomes 120 wide.
  double width = size.width;
  for (const Ptr& child : box->getChildren())
    width = std::max(width, child->toParent().apply(Rect{0, 0, sizeOf(child).width, 0}).right());
  box->setContentSize({width, size.height});
  return box;
}

// `skin` selects the picture of the style that is wanted. A skin equal to a fresh `SkinStyle`
// counts as not given.
Node::Ptr Dialog::newPicture(std::string_view name, PVUI::SkinStyle Style::*skin) const {
  if (auto made = std::dynamic_pointer_cast<pv::ImageView>(fromTemplate(name))) return made;
  const PVUI::SkinStyle& own = params_.style.*skin;
  const Style usual = params_.isOrangeStyle ? ALERT_ORANGE() : ALERT_DEDAULT();
  return PVUI::newImage(
      {.anchorPoint = PVUI::POINT_LEFT_BOTTOM, .style = own == PVUI::SkinStyle{} ? usual.*skin : own});
}

void Dialog::arrange() {
  const Params& p = params_;
  const Size close = sizeOf(close_), title = sizeOf(title_), body = sizeOf(body_), row = sizeOf(row_),
             noAgain = sizeOf(noAgain_);
  // A centred title keeps the width of the close button free on both sides: 100 and 40 give (50 +
  // 40) * 2 = 180, against 140 for a title at the left.
  const double titleWidth = p.titleCenter ? (title.width / 2 + close.width) * 2 : close.width + title.width;
  const double titleHeight = std::max(close.height, title.height) + p.tm_gap;
  // The widest part sets the width, the stacked parts and gaps the height. From the bottom up
  // these are `bb_gap`, the buttons, `no_gap`, the check box, `mb_gap`, the body and the title.
  // The positions below rely on the same order, so change both together.
  const Size size{std::max({body.width + 2 * (p.blr_Gap + p.lr_gap), row.width + 2 * p.lr_gap,
                            noAgain.width + p.no_again_x + ALERT_LR_GAP, titleWidth + p.titleMargin.left}),
                  body.height + p.mb_gap + row.height + p.bb_gap + noAgain.height + p.no_gap + titleHeight};
  const double middle = size.width / 2, titleTop = size.height - p.titleMargin.top + p.titleMargin.bottom;

  if (p.titleCenter)
    put(title_, PVUI::POINT_CENTER_TOP, {middle, titleTop});
  else
    put(title_, PVUI::POINT_LEFT_TOP, {p.titleMargin.left, titleTop});
  put(close_, PVUI::POINT_CENTER, {size.width - 25, size.height - 25});
  put(body_, PVUI::POINT_CENTER_TOP, {middle, size.height - titleHeight});
  put(row_, PVUI::POINT_CENTER_BOTTOM, {middle, p.bb_gap});
  put(noAgain_, PVUI::POINT_CENTER_BOTTOM, {middle, row.height + p.bb_gap + p.no_gap});
  // Leaves 12 at each side, 10 below and 42 above: a dialog of 400 × 300 gets a frame of 376 ×
  // 248.
  if (inner_) inner_->setContentSize({size.width - 24, size.height - 52});
  put(inner_, PVUI::POINT_CENTER_BOTTOM, {middle, 10});
  back_->setContentSize(size);
  put(back_, PVUI::POINT_LEFT_BOTTOM, {0, 0});

  const Point centre{winSize().width / 2, winSize().height / 2},
      place{p.x.value_or(centre.x), p.y.value_or(centre.y)};
  setContentSize(size);
  setAnchorPoint(p.anchorPoint);
  setPosition(place);
  // Undoes the dialog's own offset, so that the mask starts at the father's origin. A 400 × 300
  // dialog centred on (400, 300) has its corner at (200, 150), so the mask goes to (-200, -150).
  if (mask_)
    mask_->setPosition(p.anchorPoint.x * size.width - place.x, p.anchorPoint.y * size.height - place.y);
}

void Dialog::onClose(const Node* sender) {
  // `node` also keeps the dialog alive to the end of this method, even if a callback removes it.
  Alert::Event event{.node = std::static_pointer_cast<Dialog>(shared_from_this())};
  // Buttons that were not made are null, hence the test of `sender`. An unknown sender leaves
  // `detail` as it was.
  for (const auto& [part, name] : {std::pair(close_, ALERT_CLOSE), std::pair(yes_, ALERT_YES),
                                   std::pair(no_, ALERT_NO), std::pair(cancel_, ALERT_CANCEL)})
    if (sender && part.get() == sender) event.detail = name;
  if (noAgain_) event.no_again = noAgain_->isSelected();
  if (event.no_again.value_or(false)) {
    if (params_.alertType.empty())
      Log::line("error! alertType expected in params!");
    else if (event.detail == ALERT_YES)  // or the next tap would go on unasked
      AlertManager::setTodayNoAlert(params_.alertType);
  }
  // Each answer reaches `onClose` first; yes and no then have a callback of their own, while
  // cancel and close have none. With `noClose` the dialog stays until someone else removes it.
  params_.onClose(event);
  if (event.detail == ALERT_YES) params_.onYes();
  if (event.detail == ALERT_NO) params_.onNo();
  if (!params_.noClose) removeFromParent();
}

std::shared_ptr<Dialog> show(const Params& params) {
  pv::TouchDispatch::guardTap();  // the second half of a double tap must not answer
  auto dialog = make<Dialog>(params);
  // With neither a father nor a top layer, the dialog is returned without a parent.
  if (const Node::Ptr father = params.father ? params.father : LayerManager::layers().topLayer)
    father->addChild(dialog);
  return dialog;
}

}  // namespace Alert
