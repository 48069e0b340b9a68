/*
 * Assembles an icon from two pictures, the symbol and its caption, and adds a red dot and a
 * circling light if there is a prompt to follow. `build` creates the parts, so it must run before
 * the opacity is read or set.
 */
#include "app/gamebase/pvui/public/FunctionIcon.h"

#include "app/gamebase/pvui/public/CircleEffectNode.h"
#include "app/gamebase/pvui/public/RedDot.h"
#include "app/managers/ResManager.h"

using namespace pv;

namespace UIPublic {

void FunctionIcon::build() {
  std::string caption = params_.textIcon.empty() ? params_.icon : params_.textIcon;
  if (caption == "navbar_wing_new") caption = "navbar_wing";
  const auto pictures = ResManager::getFunctionIcon(params_.icon, params_.defaultIcon, caption);

  auto& [icon, text] = parts_;
  text = PVUI::newSprite({.anchorPoint = PVUI::POINT_CENTER_BOTTOM, .src = pictures.text});
  // A caption 28 high lifts the icon by 10, so the two overlap by 18. An icon 60 high then makes
  // the whole 70 high.
  const double lift =
      text->getContentSize().height / 2 - 4;  // of the icon, whose lower rim the caption covers
  icon = PVUI::newSprite({.y = lift, .anchorPoint = PVUI::POINT_LEFT_BOTTOM, .src = pictures.icon});
  const double width = icon->getContentSize().width, height = icon->getContentSize().height + lift;
  text->setPositionX(width / 2);
  addProtectedChild(icon);
  addProtectedChild(text, 1);
  setContentSize({width, height});

  const std::string& key = params_.tipKey;
  // Without a key there is neither dot nor light.
  if (key.empty()) return;
  icon->addChild(newRedDot({.x = 54, .y = 57, .key = key, .isDot = true}));
  if (params_.notCreateCircleEffectNode) return;
  const auto light = newCircleEffectNode({.x = width / 2, .y = height / 2 + 5, .key = key, .isCircle = true});
  light->setName("light");
  addProtectedChild(light);  // so that it lies under the caption
}

void FunctionIcon::setOpacity(double value) {
  parts_.icon->setOpacity(value);
  parts_.text->setOpacity(value);
}

std::shared_ptr<FunctionIcon> newFunctionIcon(const FunctionIconParams& params) {
  return PVUI::newControl<FunctionIcon>(params);
}

std::shared_ptr<PVUI::ControlButton> newFunctionIconBtn(PVUI::ControlButtonParams params,
                                                        const FunctionIconParams& icon) {
  // Replaces any face the caller has set; `params` is a copy, so the caller's own stays unchanged.
  params.curFaceNode = newFunctionIcon(icon);
  return PVUI::newControlButton(params);
}

}  // namespace UIPublic
