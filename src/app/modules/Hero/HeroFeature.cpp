/*
 * Registers the controller and its proxy under one module type, and two views under their own ids;
 * HeroModule is made by the controller.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/modules/Hero/Components/HeroGiveGiftView.h"
#include "app/modules/Hero/Components/HeroSkillStudyView.h"
#include "app/modules/Hero/HeroController.h"

FEATURE(Hero) {
  feature.controller<HeroController>(ModuleType::HERO);
  feature.proxy<HeroProxy>(ModuleType::HERO);
  feature.view<HeroGiveGiftView>(UIMap::HERO_GIVE_GIFT_VIEW);
  feature.view<HeroSkillStudyView>(UIMap::SKILL_HERO);
}
