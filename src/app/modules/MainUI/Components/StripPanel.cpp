#include "app/modules/MainUI/Components/StripPanel.h"

#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/MainUI/MainUI.h"
#include "app/modules/MainUI/SlotArea.h"
#include "engine/scene/Scene.h"

using namespace pv;
using EventType::Showhangdazuo;

void StripPanel::addStrip() {
  setContentSize(SIZE);
  setAnchorPoint(PVUI::POINT_CENTER_BOTTOM);
  const MainUI* mainUI = MainUI::shown();
  standAbove({mainUI && mainUI->getChatPanelIsOpen() ? Showhangdazuo::expanded : Showhangdazuo::collapsed});
  listen(EventType::SHOWHANGDAZUO, &StripPanel::standAbove);
  addChild(PVUI::newScale9Sprite({.width = SIZE.width,
                                  .height = SIZE.height,
                                  .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                                  .style = {.src = ResManager::getRes(ResType::PUBLIC, "operate_tip_bk"),
                                            .scale9Rect = {15, 15, 15, 15}}}));
}

void StripPanel::standAbove(const Showhangdazuo& chat) {
  const double y = chat.value == Showhangdazuo::expanded ? 357 : 127;  // above the hang-up buttons
  setPosition(SlotArea::fromBottom(winSize().width / 2 - 15, y));
}

std::shared_ptr<PVUI::Label> StripPanel::createLabel(Point place, const PVUI::Text& text,
                                                     const TextStyle& style) {
  return PVUI::newLabel({.x = place.x,
                         .y = place.y,
                         .anchorPoint = PVUI::POINT_LEFT_CENTER,
                         .text = text,
                         .style = style.over({.size = PVUI::FONT_SIZE_SMALLER})});
}

std::shared_ptr<PVUI::RichText> StripPanel::createRichText(Point place, const std::string& markup) {
  return PVUI::newRichText({.x = place.x,
                            .y = place.y,
                            .anchorPoint = PVUI::POINT_LEFT_CENTER,
                            .text = markup,
                            .style = {.size = PVUI::FONT_SIZE_SMALLER}});
}
