/*
 * Gives the controller its view, a new `PromotionBuyShapeModule` for each call of
 * `_initViewClass`.
 */
#include "app/modules/Activity/ActivityPromotionBuyShape/ActivityPromotionBuyShapeController.h"

#include "app/modules/Activity/ActivityPromotionBuyShape/ActivityPromotionBuyShapeModule.h"

std::shared_ptr<View> PromotionBuyShapeController::_initViewClass() {
  return pv::make<PromotionBuyShapeModule>();
}
