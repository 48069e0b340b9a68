/*
 * Builds a framed window with optional mask, titles, inner frame and buttons, and plays its
 * opening movement. The constructor completes the style, build then creates the nodes once, and
 * arrange places them, again after each change of size. Decoration hangs in frame_ and the
 * contents in content_; both lie in holder_, which is what gets scaled and moved. Optional parts
 * stay null when they are not wanted, so later code checks for them.
 */
#include "app/gamebase/pvui/basic/Window.h"

#include "app/gamebase/pvui/Beside.h"
#include "app/gamebase/pvui/basic/MaskLayer.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/custom/BorderFrame.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/gamedefine/client/ResType.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"
#include "app/managers/SoundManager.h"
#include "engine/scene/Action.h"
#include "engine/scene/Touch.h"

using namespace pv;

namespace PVUI {
namespace {

constexpr double maskOpacity = 0.5;
constexpr double titleIconHeight = 56;  // at most

std::string windowPicture(const char* name) { return ResManager::getUIRes(UIType::WINDOW, name); }

ButtonStyle pictureButton(const char* name) { return {.normal = {.skin = uiSkin(UIType::BUTTON, name)}}; }

}  // namespace

// made_ keeps the size asked for. The content size may change later, but the area that takes
// touches still follows made_.
Window::Window(const WindowParams& params) : params_(params), made_{params.width, params.height} {
  const bool orange = params_.isOrangeStyle;
  auto& style = params_.style;
  style.bgSkin = style.bgSkin.over(uiSkin(UIType::WINDOW, orange ? "win_bg3" : "win_bg1", {35, 35, 65, 30}));
  style.closeBtnSkin = style.closeBtnSkin.over(pictureButton(orange ? "btn_close3" : "close_normal"));
  style.backBtnSkin = style.backBtnSkin.over(pictureButton("back_normal"));
  // Both options are filled here because addBackground and arrange read them without a check.
  if (!params_.innerBorderFrameStyle) params_.innerBorderFrameStyle = orange ? 35 : 1;
  if (!params_.innerBorderFramePadding) params_.innerBorderFramePadding = orange ? 182 : 124;
  // Comes last, since the big frame drops any padding, even one given by the caller.
  if (params_.isBigInnerBorderFrame) params_.innerBorderFramePadding = 0;
}

void Window::build() {
  const Size screen = winSize();
  setPosition(params_.x.value_or(screen.width / 2), params_.y.value_or(screen.height / 2));
  setAnchorPoint(params_.anchorPoint);
  // The base version on purpose: the window's own setContentSize calls arrange, which needs nodes
  // that do not exist yet.
  Node::setContentSize(made_);
  // The mask is added before the holder, so it lies beneath, and outside it, so that neither the
  // scaling nor the opening movement affects it.
  if (params_.blackScreen) Node::addChild(mask_ = newMaskLayer({.alpha = maskOpacity}), 0, -1);
  Node::addChild(holder_ = newNode({.anchorPoint = POINT_CENTER}), 0, -1);
  holder_->addChild(frame_ = newLayer());
  holder_->addChild(content_ = newNode());
  addBackground();
  addTitles();
  addButtons();
  takeTouches();
  arrange();
  if (!params_.actionParams) return;
  // The movement starts at an edge of the screen, and where that lies is known only once the window has a
  // parent.
  setVisible(false);
  // Hidden until then, so that the window does not flash up at its resting place for one frame.
  onNextFrame([this] {
    setVisible(true);
    open();
  });
}

void Window::addBackground() {
  const SkinStyle& skin = params_.style.bgSkin;
  background_ = newScale9Sprite(
      {.style = {.src = skin.src.value_or(""), .scale9Rect = skin.scale9Rect.value_or(Insets{})}});
  background_->setName("background");
  frame_->addChild(background_);
  if (params_.isInnerBorderFrame || params_.isBigInnerBorderFrame) {
    innerFrame_ = newBorderFrame({{.x = 13 + *params_.innerBorderFramePadding,
                                   .y = 14,
                                   .style = *params_.innerBorderFrameStyle,
                                   .scale9Rect = Insets{10, 20, 10, 10}}});
    background_->addChild(innerFrame_);
  }
  if (params_.borderFrame) frame_->addChild(params_.borderFrame);
}

void Window::addTitles() {
  const bool left = params_.titleLayout == WinTitleLayout::LEFT;
  // An empty title creates no label, and setTitle has no effect on such a window later.
  if (const std::string title = params_.title.text(); !title.empty()) {
    if (left)
      frame_->addChild(
          decoration_ = newScale9Sprite(
              {.height = 40, .anchorPoint = POINT_LEFT_TOP, .style = {.src = windowPicture("win_bg_dec2")}}));
    title_ = UIPublic::newWindowTitleLabel(
        {.anchorPoint = left ? POINT_LEFT_CENTER : POINT_CENTER, .text = title});
    frame_->addChild(title_, 100);
  }
  if (const std::string title = params_.orangeTitle.text(); !title.empty()) {
    const auto label = newBMFontLabel(
        {.anchorPoint = POINT_CENTER,
         .text = title,
         .style = {.font = ResManager::getResSub(ResType::FONT, FontType::FNT, "title_ui_act")}});
    // The band reaches 80 beyond the label on either side, so the label has to be made and
    // measured first.
    band_ = newScale9Sprite({.width = label->getContentSize().width + 160,
                             .style = {.src = windowPicture("win_title3"), .scale9Rect = {30, 30, 0, 0}}});
    const Size size = band_->getContentSize();
    label->setPosition(size.width / 2, size.height / 2 - 6);
    band_->addChild(label);
    frame_->addChild(band_);
  }
  if (left && !params_.style.titleIcon.empty()) {
    titleIcon_ = newSprite({.anchorPoint = POINT_RIGHT_BOTTOM, .src = params_.style.titleIcon});
    // Only ever shrinks: a picture 112 high gets the scale 0.5, one 28 high keeps 1.
    titleIcon_->setScale(std::min(1.0, titleIconHeight / titleIcon_->getContentSize().height));
    frame_->addChild(titleIcon_);
  }
}

void Window::addButtons() {
  if (params_.showCloseBtn) {
    close_ = newButton({.style = params_.style.closeBtnSkin, .onClick = [this] {
                          params_.onClose(*this);
                          SoundManager::playSound("close");
                        }});
    close_->setName("close");
    close_->setOpacity(params_.style.closeBtnOpacity);
    // Above the title at 100 and the back button at 101.
    frame_->addChild(close_, 102);
  }
  if (params_.showBackBtn) {
    back_ = newButton({.style = params_.style.backBtnSkin, .onClick = [this] { params_.onBack(*this); }});
    back_->setName("back");
    frame_->addChild(back_, 101);
  }
}

void Window::takeTouches() {
  const auto listener = std::make_shared<TouchListener>();
  // The area has the size made_ and is centred in the current window. If a window made 600 wide
  // has grown to 800, x from 100 to 700 is claimed and the outer strips are not. There are no
  // handlers for later phases, as claiming the touch is all that is needed.
  listener->began = [this](Touch& touch) {
    const Size size = getContentSize();
    const Point point = background_->convertToNodeSpace(touch.point);
    return std::abs(point.x - size.width / 2) <= made_.width / 2 &&
           std::abs(point.y - size.height / 2) <= made_.height / 2;
  };
  background_->setTouchListener(listener);
}

// Works only after build, which creates the background and its listener.
void Window::setSwallowsTouches(bool flag) { background_->touchListener()->swallow = flag; }

void Window::setContentSize(Size size) {
  Node::setContentSize(size);
  arrange();
}

/// Puts everything where it belongs in a window of this size.
void Window::arrange() {
  // The frame sits in the middle of the window, so its children count from there: -x is the left
  // edge and y the top. In a window of 800 by 600, a left title at 74 - x stands at -326, which is
  // 74 from the left edge.
  const Size size = getContentSize();
  const double x = size.width / 2, y = size.height / 2;
  const Point anchor = getAnchorPoint();
  // Cancels the window's own offset, so that the mask starts at the parent's origin. With width
  // 800, anchor 0.5 and position 480 the window begins at 80, and the mask gets 400 - 480 = -80.
  if (mask_) mask_->setPosition(Point{anchor.x * size.width, anchor.y * size.height} - getPosition());
  holder_->setContentSize(size);
  holder_->setPosition(x, y);
  holder_->setScale(fitting());
  frame_->setPosition(x, y);
  background_->setContentSize(size);
  // The 27 are the 13 that addBackground puts before the padding and 14 for the other side. With
  // padding 124 and width 800 the frame starts at 137 and is 649 wide.
  if (innerFrame_)
    innerFrame_->setContentSize({size.width - *params_.innerBorderFramePadding - 27, size.height - 61});
  if (decoration_) decoration_->setPosition(7 - x, y - 6);
  if (title_) title_->setPosition(params_.titleLayout == WinTitleLayout::LEFT ? 74 - x : 0, y - 31);
  if (band_) band_->setPosition(0, y - 23);
  if (titleIcon_) titleIcon_->setPosition(70 - x, y - 48);
  if (close_) close_->setPosition(x - 28, y - 25);
  if (back_) {
    const Size button = back_->getContentSize();
    back_->setPosition(button.width / 2 + 5 - x, y - button.height / 2 - 5);
  }
}

// Only the width counts: a window of 1200 on a screen of 960 gets 0.8, and one that is narrower
// than the screen keeps 1.
double Window::fitting() const { return std::min(1.0, winSize().width / getContentSize().width); }

void Window::open() {
  // Taking the action out makes the opening happen once. It must be set, since value() throws on
  // an empty option.
  const WindowAction action = std::exchange(params_.actionParams, {}).value();
  const Point rest = holder_->getPosition();
  const Size size = getContentSize(), screen = winSize();
  // Half of the size as shown, after scaling. Added to a screen edge, it puts the middle of the
  // holder just far enough out to hide the whole window.
  const double x = size.width * fitting() / 2, y = size.height * fitting() / 2;
  // The screen's corners in the window's own coordinates, because the holder is positioned in
  // those.
  const Point lower = convertToNodeSpace({0, 0}), upper = convertToNodeSpace({screen.width, screen.height});
  Point start = rest;
  // The first flag that is set wins. With none of them the window just appears, and its mask does
  // not fade in.
  if (action.fromLeft)
    start.x = lower.x - x;
  else if (action.fromRight)
    start.x = upper.x + x;
  else if (action.fromBottom)
    start.y = lower.y - y;
  else if (action.fromTop)
    start.y = upper.y + y;
  else if (action.scale)
    grow(action);
  else
    return;
  // grow leaves start alone, so no slide is added to the growing.
  if (start != rest) {
    holder_->setPosition(start);
    holder_->runAction(Act::ease(Act::moveTo(action.duration, rest), Ease::expoOut));
  }
  if (mask_) {
    mask_->setOpacity(0);
    // maskOpacity is a share of one while opacity runs to 255, so the fade ends at 127.5.
    mask_->runAction(Act::fadeTo(0.25, maskOpacity * 255));
  }
}

void Window::grow(const WindowAction& action) {
  const double scale = fitting();
  // A given rect takes precedence over the node. The size passed on is the scaled one, as that is
  // what has to fit beside it.
  if (action.rect || action.referNode) {
    const Size size = getContentSize();
    const auto [place, anchor] = placeBeside(action.rect ? *action.rect : action.referNode->screenRect(),
                                             {size.width * scale, size.height * scale});
    // Scaling works around the anchor, so the window grows out of the point next to the rect.
    holder_->setAnchorPoint(anchor);
    holder_->setPosition(convertToNodeSpace(place));
  }
  holder_->setScale(0.01);
  // Ends at the fitting scale and not at 1, or a window wider than the screen would outgrow it.
  holder_->runAction(Act::ease(Act::scaleTo(action.duration, scale), Ease::expoOut));
}

void Window::setTitle(const Text& text) {
  if (title_) title_->setText(text);
}
void Window::setTitleIcon(const std::string& path) {
  // Without effect unless the window was made with the left title layout and an icon.
  if (titleIcon_) titleIcon_->setSource(path);
}

Window::InnerFrameRect Window::getInnerFrameRect() const {
  // Without an inner frame only cx is set, and the other values keep their defaults.
  InnerFrameRect rect{.cx = getContentSize().width / 2};
  if (innerFrame_) {
    const Size frame = innerFrame_->getContentSize();
    rect.width = frame.width - 3;
    rect.height = frame.height - 2;
    rect.right = rect.left + rect.width;
    rect.top = rect.bottom + rect.height;
    rect.cy = rect.bottom + rect.height / 2;
  }
  return rect;
}

std::shared_ptr<Window> newWindow(const WindowParams& params) { return make<Window>(params); }

}  // namespace PVUI
