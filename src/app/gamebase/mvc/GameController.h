// The controllers of all features, one each. A new feature adds its row in GameController.cpp.
#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/gamedefine/client/ModuleType.h"

namespace GameController {

/// Makes them all; from then on they listen.
void init();
/// In place of the one that this kind had.
void add(ModuleType moduleType, std::shared_ptr<Controller> controller);
/// Null for a kind that nobody has built.
Controller* getCtrl(ModuleType moduleType);
/// `getCtrl<PlayerController>(ModuleType::PLAYER)`; null also when it is of another class.
template <class T>
T* getCtrl(ModuleType moduleType) {
  return dynamic_cast<T*>(getCtrl(moduleType));
}
void clear();

}  // namespace GameController
