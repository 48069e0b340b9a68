/*
 * Sample answers that treat the screen as open: "strengthen" is tab 1, other names 2.
 */
#include "app/gamebase/queries/EquipScreenQueries.h"

EquipScreenQueries EquipScreenQueries::sample() {
  EquipScreenQueries screen;
  screen.getTabBarIndexByName = [](std::string_view tab) { return tab == "strengthen" ? 1 : 2; };
  screen.isEquipItemCanStrengthen.answer(true);
  return screen;
}
