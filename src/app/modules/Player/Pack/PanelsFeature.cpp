/*
 * Adds two test rows: one opens a window with the role panel and the item panel side by side and
 * asks for the player's equipment, the other raises the event for a bag without enough room.
 */
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/gamebase/pvui/basic/Window.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/Player/Pack/ItemUsePanel.h"
#include "app/modules/Player/Pack/RoleEquipPanel.h"

static void showBothPanels() {
  const auto window = PVUI::newWindow({.width = 830,
                                       .height = 660,
                                       .title = "背包",
                                       .titleLayout = PVUI::WinTitleLayout::CENTER,
                                       .blackScreen = true,
                                       .onClose = [](PVUI::Window& self) { self.removeFromParent(); }});
  // The panels start 410 apart within a width of 830, so a change to one offset affects the room
  // of both.
  window->addChild(RoleEquipPanel::create({.x = 24, .y = 26}));
  window->addChild(ItemUsePanel::create({.x = 434, .y = 26}));
  ModuleManager::showWindow(window);
  EventDispatcher::dispatchEvent(EventType::EQUIPINFO_PLAYER_INFO, {.id = 0});
}

// Nothing in the game leads to these.
FEATURE(BagPanels) {
  feature.testRow("旧版背包", showBothPanels);
  feature.testRow("背包已满",
                  [] { EventDispatcher::dispatchEvent(EventType::PACK_BACK_PACK_CAPACITY_NOT_ENOUGH); });
}
