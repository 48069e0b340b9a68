/*
 * Assembles a window from the login pictures: a stretched frame, a decorated strip near its top
 * and, as the parameters ask, an inner background, a button at the bottom and a title picture.
 * Everything is placed from the window's width and height, so one set of offsets serves panels of
 * different sizes. The window's own close button is switched off, so without `closeText` the
 * caller has to remove the window himself.
 */
#include "app/gamebase/pvui/public/LoginWindow.h"

#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "engine/core/Utf8.h"

using namespace pv;

namespace UIPublic {

static std::string res(const char* name) { return ResManager::getRes(ResType::LOGIN, name); }

// The strip is as wide as the window, so `middle` is also right for the flower, which is placed in
// the strip's own coordinates. At the default height of 636 the strip's lower edge is at 625.
static Node::Ptr newDecoration(const LoginWindowParams& params) {
  const double middle = params.width / 2;
  auto strip = PVUI::newImage({.x = middle,
                               .y = params.height - 11,
                               .width = params.width,
                               .height = 4,
                               .anchorPoint = PVUI::POINT_CENTER_BOTTOM,
                               .style = {.src = res("win_back_flower")}});
  strip->addChild(PVUI::newSprite({.x = middle,
                                   .y = -2,
                                   .anchorPoint = PVUI::POINT_CENTER_BOTTOM,
                                   .src = res("win_back_flower_decoration")}));
  return strip;
}

// Needs `closeText` to be set, as it is read without a check.
static void addClose(const std::shared_ptr<PVUI::Window>& window, const LoginWindowParams& params) {
  PVUI::ButtonStyle style;
  // Counts characters, not bytes: two Chinese characters take six bytes in UTF-8 but still get the
  // wider spacing.
  if (utf8Chars(*params.closeText).size() == 2)
    style.normal.label.additionalKerning = PVUI::BUTTON_ADDITIONKERNING;
  // The window owns the button and the button owns this callback, so a strong pointer to the
  // window would form a ring that is never freed. `onClose` is copied because `params` may be gone
  // by the time of the click.
  window->addChild(PVUI::newButton({.x = params.width / 2,
                                    .y = 22,
                                    .width = PVUI::BUTTON_SIZE.width,
                                    .height = PVUI::BUTTON_SIZE.height,
                                    .anchorPoint = PVUI::POINT_CENTER_BOTTOM,
                                    .text = *params.closeText,
                                    .style = style,
                                    .onClick = [weak = std::weak_ptr(window), onClose = params.onClose] {
                                      // The locked pointer keeps the window alive until the
                                      // callback ends, even if it is removed meanwhile.
                                      const auto shown = weak.lock();
                                      if (!shown) return;
                                      // A given `onClose` replaces the removal, so it has to
                                      // remove the window itself if the window is to go.
                                      if (onClose)
                                        onClose(*shown);
                                      else
                                        shown->removeFromParent();
                                    }}));
}

std::shared_ptr<PVUI::Window> newLoginWindow(const LoginWindowParams& params) {
  const double middle = params.width / 2;
  auto window =
      PVUI::newWindow({.x = params.x,
                       .y = params.y,
                       .width = params.width,
                       .height = params.height,
                       .anchorPoint = params.anchorPoint,
                       .showCloseBtn = false,
                       .blackScreen = params.blackScreen,
                       .style = {.bgSkin = {.src = res("win_back"), .scale9Rect = Insets{60, 60, 70, 60}}}});
  window->addChild(newDecoration(params));
  // At the default size this is 891 by 586, which leaves 10 at the sides and below, and 40 above
  // for the strip and the title.
  if (params.innerBack)
    window->addChild(
        PVUI::newScale9Sprite({.x = middle,
                               .y = 10,
                               .width = params.width - 20,
                               .height = params.height - 50,
                               .anchorPoint = PVUI::POINT_CENTER_BOTTOM,
                               .style = {.src = res("win_right_back"), .scale9Rect = {16, 16, 16, 16}}}));
  if (params.closeText) addClose(window, params);
  if (params.titleSrc)
    window->addChild(PVUI::newSprite({.x = middle,
                                      .y = params.height - 26,  // the middle of the frame's band
                                      .anchorPoint = PVUI::POINT_CENTER,
                                      .src = *params.titleSrc}));
  return window;
}

}  // namespace UIPublic
