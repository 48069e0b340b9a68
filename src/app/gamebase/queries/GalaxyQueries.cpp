/*
 * Fills the galaxy with fixed sample answers. They ignore the level asked for, so totals, step and
 * price do not change from one level to the next.
 */
#include "app/gamebase/queries/GalaxyQueries.h"

GalaxyQueries GalaxyQueries::sample() {
  GalaxyQueries galaxy;
  galaxy.getStarName.answer("天枢");
  galaxy.getGalaxyAttributeByLevel.answer({{9, 2600}, {15, 312}, {16, 208}, {26, 130}, {17, 520}, {34, 78}});
  galaxy.getStarSoulAttributeByLevel.answer({{9, 1700}, {15, 170}, {16, 119}, {26, 68}, {35, 51}});
  galaxy.getGalaxyStepAttribute.answer({{9, 100}, {15, 12}, {16, 8}});
  galaxy.getGalaxyItemByLevel.answer(Step{.cost = 12000, .nimbus = 360});
  return galaxy;
}
