/*
 * Places the meal's view on the window layer and leaves its content to BigMealWindow.
 */
#include "app/modules/BigMeal/BigMealModule.h"

#include "app/managers/LayerManager.h"
#include "app/modules/BigMeal/BigMealWindow.h"

BigMealModuler::BigMealModuler() { setLayer(LayerManager::layers().windowLayer); }

pv::Node::Ptr BigMealModuler::_initRealView(const std::any&) { return BigMealWindow::create(); }
