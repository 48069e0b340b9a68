/*
 * Builds a grid of radio buttons, five to a column, inside a horizontal scroll view of fixed
 * width. `create` hands all button centres to one radio group, then fetches each button back by
 * its index to add icon and caption, and wraps the view in a plain node of the same size. A change
 * in the group reaches the caller through `itemOnTap`.
 */
#include "app/gamebase/pvui/custom/RadioGroupComponent.h"

#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/RadioButton.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"
#include "engine/widgets/ScrollView.h"

using namespace pv;

namespace RadioGroupComponent {
namespace {

constexpr int rows = 5;
constexpr double viewWidth = 150;

}  // namespace

Node::Ptr create(const Params& params) {
  const auto picture = [](const std::string& own, const char* usual) {
    return own.empty() ? ResManager::getUIRes(UIType::RADIO_BUTTON, usual) : own;
  };
  const double stepX = params.btnWidth + params.xoffset, stepY = params.btnHeight + params.yoffset;
  // Rounds up, so a partly filled column counts: 12 entries give (12 + 4) / 5 = 3 columns.
  const int count = static_cast<int>(params.data.size()), columns = (count + rows - 1) / rows;
  const double height = rows * stepY - params.yoffset;

  PVUI::RadioGroupParams group{
      .style = {.skin = {.bgNormal = picture(params.style.normalStyle, "defaultRadioButtonBg2"),
                         .cross = picture(params.style.selectedStyle, "defaultRadioButtonSelectedBg2")}},
      .onChange = [tap = params.itemOnTap](PVUI::RadioButton&, int index, PVUI::RadioEvent) { tap(index); }};
  // `i / rows` must stay an integer division. With the default sizes, entry 6 gets x = 1 * 116 +
  // 54 = 170 and y = 260 - 53 - 24 = 183.
  for (int i = 0; i < count; ++i)
    group.dataProvider.push_back(
        {.x = i / rows * stepX + params.btnWidth / 2, .y = height - i % rows * stepY - params.btnHeight / 2});
  const auto buttons = PVUI::newRadioGroup(group);
  for (int i = 0; i < count; ++i) {
    const auto& [labelName, iconImg] = params.data[static_cast<std::size_t>(i)];
    const auto button = buttons->getRadioButtonByIndex(i + 1);
    button->setContentSize({params.btnWidth, params.btnHeight});
    // An icon is given a square as high as the button, and the caption is centred in the rest: 48
    // to 108 gives x = 78.
    const double y = params.btnHeight / 2, icon = iconImg.empty() ? 0 : params.btnHeight;
    if (icon > 0) button->addChild(PVUI::newSprite({.x = icon / 2, .y = y, .src = iconImg}));
    button->addChild(PVUI::newLabel(
        {.x = (params.btnWidth + icon) / 2, .y = y, .anchorPoint = PVUI::POINT_CENTER, .text = labelName}));
  }

  const auto view = make<ScrollView>();
  view->setDirection(ScrollView::Horizontal);
  view->setContentSize({viewWidth, height});
  view->setInnerContainerSize({columns * stepX - params.xoffset, height});
  view->addChild(buttons);
  const auto node = PVUI::newNode({.width = viewWidth, .height = height});
  node->addChild(view);
  return node;
}

}  // namespace RadioGroupComponent
