/*
 * Closes the dialog at the return to the login and adds a test row that opens it.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/modules/Player/SweetDegree/SweetDegressNotEnoughView.h"

FEATURE(SweetDegree) {
  feature.onReturnToLogin(SweetDegressNotEnoughView::close);
  feature.testRow("甜蜜度不足", SweetDegressNotEnoughView::show);
}
