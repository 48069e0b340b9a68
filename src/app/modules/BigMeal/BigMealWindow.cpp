/*
 * Builds a framed window around one component that shows either the claim button or the claimed
 * mark. The button sends no request itself: it raises GET_BIG_MEAL, and the controller has the
 * proxy make the call. The result returns through the cache, which the component reads again at
 * each BIG_MEAL_UPDATE.
 */
#include "app/modules/BigMeal/BigMealWindow.h"

#include "app/common/langReader.h"
#include "app/gamebase/mvc/Component.h"
#include "app/gamebase/mvc/OnStage.h"
#include "app/gamebase/pvui/basic/Window.h"
#include "app/modules/BigMeal/BigMealCache.h"
#include "app/modules/Public/ViewEvents.h"

using EventDispatcher::dispatchEvent;
using langReader::getString;

namespace {

class Meal : public Component {
 public:
  Meal() : Component("0_UIEdit/big_meal.layout") {}

 private:
  void setUp() override {
    ui.setText("speech", getString(2076602));  // eat while it is hot
    ui.setText("note", getString(2076603));    // one a day, for stamina, life and force
    ui.setText("claim", getString(2076604));   // eat
    ui.onTap("claim", [] { dispatchEvent(EventType::GET_BIG_MEAL); });
    OnStage::follow(*this, EventType::BIG_MEAL_UPDATE, [this] { updateView(); });
  }

  // One cached flag decides both nodes, so exactly one of them is set visible, and a repeated
  // update does no harm.
  void updateView() {
    const bool isCanReward = Cache::bigMealCache().getIsCanReward();
    ui.setVisible("claim", isCanReward);
    ui.setVisible("claimed", !isCanReward);
  }
};

}  // namespace

pv::Node::Ptr BigMealWindow::create() {
  const auto window = PVUI::newWindow({.width = 605,
                                       .height = 458,
                                       .title = getString(2076601),  // the meal
                                       .titleLayout = PVUI::WinTitleLayout::CENTER,
                                       .blackScreen = true,
                                       .isBigInnerBorderFrame = true,
                                       .onClose = [] { closeModule(ModuleType::BIG_MEAL); }});
  window->addChild(pv::make<Meal>());
  return window;
}
