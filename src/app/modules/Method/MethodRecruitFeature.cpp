/*
 * Makes the recruit screen known under its path, with a test row.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/modules/Method/MethodItem/MethodRecruit.h"

FEATURE(MethodRecruit) {
  feature.view<MethodRecruit>(UIMap::METHODRECRUIT);
  feature.testRow("招募侠客", UIMap::METHODRECRUIT);
}
