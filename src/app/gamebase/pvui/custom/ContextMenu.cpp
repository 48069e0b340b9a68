/*
 * Builds a column of buttons on a stretched background and hands it to `TopTipManager`, which
 * shows it beside a node or at a point. `show` builds the whole menu first: `newMenu` gets each
 * button from `newItem`, then lays them out in a narrow or a wide form. Every button keeps its own
 * copy of its item, so the caller's `Params` need not outlive the call.
 */
#include "app/gamebase/pvui/custom/ContextMenu.h"

#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/ControlButton.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/ResType.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"

using namespace pv;

namespace PVUI::ContextMenu {
namespace {

constexpr double gap = 5, margin = 10, itemHeight = 50, zoom = 0.02;

std::shared_ptr<pv::Widget> newItem(const MenuItemData& data, double width) {
  // Hides the menu before the callback runs, so a menu or tip that the callback opens is not
  // closed again by this tap.
  const auto choose = [data] {
    TopTipManager::hide();
    data.onSelect(data);
  };
  if (data.face)
    return newControlButton(
        {.anchorPoint = POINT_CENTER, .zoomScale = zoom, .curFaceNode = data.face(data), .onClick = choose});
  // Special items are recognised by their translated text, so the caption must equal one of these
  // strings exactly.
  const std::string caption = data.caption.text();
  // give flowers
  const bool special = caption == langReader::getString(106021) || caption == langReader::getString(103340);
  return newButton(
      {.width = width,
       .height = itemHeight,
       .text = caption,
       .zoomScale = zoom,
       .style = {.normal = {{.color = special ? getColorType("text_title1") : htmlColor2Rgb("#c0c3a6")},
                            uiSkin(UIType::WINDOW, "border_frame26", {20, 20, 20, 20})}},
       .onClick = choose});
}

Node::Ptr newMenu(const Params& params) {
  const bool narrow = params.miniPlayer;
  auto menu = newScale9Sprite({.anchorPoint = POINT_LEFT_TOP,
                               .style = {.src = ResManager::getUIRes(UIType::TOOLTIP, "tip_back_1"),
                                         .scale9Rect = {30, 30, 10, 30}}});
  std::vector<std::shared_ptr<pv::Widget>> items;
  for (const MenuItemData& data : params.items) {
    items.push_back(newItem(data, narrow ? 128 : 175));
    const int place = static_cast<int>(items.size());
    menu->addChild(items.back(), place, place);
  }
  // Room for one row more than there are items: three give 55 * 4 - 5 = 215, with positions at
  // 171, 116 and 61.
  if (narrow) {
    const double step = itemHeight + gap, height = step * static_cast<double>(items.size() + 1) - gap;
    menu->setContentSize({160, height});
    double y = height + 11;
    for (const auto& item : items) item->setPosition(80, y -= step);
    return menu;
  }

  // Two items 50 high give 30 + 2 * 55 = 140, with positions at 105 and 50.
  Size size{200, 30};
  for (const auto& item : items) {
    size.width = std::max(size.width, item->getContentSize().width + 2 * margin);
    size.height += item->getContentSize().height + gap;
  }
  menu->setContentSize(size);
  menu->setOpacity(216);
  double y = size.height - margin;
  for (const auto& item : items) {
    const double height = item->getContentSize().height;
    item->setContentSize({size.width - 2.5 * margin, height});
    item->setPosition(size.width / 2, y - height / 2);
    y -= height + gap;
  }
  return menu;
}

}  // namespace

void show(const Params& params) {
  TopTipManager::show({.showNode = newMenu(params),
                       .referNode = params.referNode,
                       .id = params.tipId,
                       .curPos = params.curPos,
                       .onShow = params.onShow});
}

}  // namespace PVUI::ContextMenu
