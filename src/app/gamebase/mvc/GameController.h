// The registry of controllers: one instance for each module, for the whole run.
#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/gamedefine/client/ModuleType.h"

namespace GameController {

/// Creates the controllers that features have registered. Their listeners are active from then on.
void init();
/// Replaces the controller of that module.
void add(ModuleType moduleType, std::shared_ptr<Controller> controller);
/// Null for a module without a controller.
Controller* getCtrl(ModuleType moduleType);
/// `getCtrl<PlayerController>(ModuleType::PLAYER)`; null also when it is of another class.
template <class T>
T* getCtrl(ModuleType moduleType) {
  return dynamic_cast<T*>(getCtrl(moduleType));
}
/// Drops the views that are closed, so that nothing chosen or typed there is left.
void disposeViews();
/// Hides, disposes and drops every controller.
void clear();

}  // namespace GameController
