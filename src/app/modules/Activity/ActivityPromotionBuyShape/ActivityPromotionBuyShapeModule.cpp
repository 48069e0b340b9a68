/*
 * Builds the window around the limited-time offer. The layer inside gets no arguments and reads
 * the offer from the cache by itself, so the values passed on opening are ignored. The close
 * button goes through `closeModule`, so closing is left to the module system and not done on the
 * window directly.
 */
#include "app/modules/Activity/ActivityPromotionBuyShape/ActivityPromotionBuyShapeModule.h"

#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Window.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Activity/ActivityPromotionBuyShape/ActivityPromotionBuyShapeLayer.h"
#include "app/modules/Public/ViewEvents.h"

PromotionBuyShapeModule::PromotionBuyShapeModule() { setLayer(LayerManager::layers().windowLayer); }

pv::Node::Ptr PromotionBuyShapeModule::_initRealView(const std::any&) {
  const auto window = PVUI::newWindow({.width = 759,
                                       .height = 640,
                                       .title = langReader::getString(111406),  // limited-time offer
                                       .titleLayout = PVUI::WinTitleLayout::CENTER,
                                       .blackScreen = true,
                                       .onClose = [] { closeModule(ModuleType::PROMOTION_BUY_SHAPE); }});
  const auto offer = pv::make<ActivityPromotionBuyShapeLayer>();
  offer->setPosition(17, 15);
  window->addChild(offer);
  return window;
}
