#pragma once

#include "app/gamebase/mvc/Controller.h"

/// Shows the limited-time offer in a window of its own. `ActivityController` keeps the offer.
class PromotionBuyShapeController : public Controller {
 private:
  std::shared_ptr<View> _initViewClass() override;
};
