/*
 * Registers the worship controller and proxy under the same module type, and the window under its
 * view id.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/modules/FeteSky/Components/FeteSkyView.h"
#include "app/modules/FeteSky/FeteSkyController.h"

FEATURE(FeteSky) {
  feature.controller<FeteSkyController>(ModuleType::FETE_SKY);
  feature.proxy<FeteSkyProxy>(ModuleType::FETE_SKY);
  feature.view<FeteSkyView>(UIMap::FETE_SKY_VIEW);
}
