/*
 * Registers the quest controller and proxy under one module type, and the material chooser as a
 * separate view.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/modules/Quest/MaterialChooseLayer.h"
#include "app/modules/Quest/QuestController.h"
#include "app/modules/Quest/QuestProxy.h"

FEATURE(Quest) {
  feature.controller<QuestController>(ModuleType::GAME_QUEST);
  feature.proxy<QuestProxy>(ModuleType::GAME_QUEST);
  feature.view<MaterialChooseLayer>(UIMap::MATERIAL_CHOOSE);
}
