// Opens and closes modules and views. A module is a feature's controller with its main view. A view opened by
// path is a smaller window, created for each opening and shown on a mask.
#pragma once

#include <any>
#include <map>
#include <memory>
#include <vector>

#include "app/gamebase/mvc/View.h"
#include "app/gamedefine/client/ModuleType.h"
#include "app/gamedefine/client/UIMap.h"
#include "app/managers/LayerManager.h"
#include "app/managers/ModuleEvents.h"

namespace ModuleManager {

struct Opening {
  bool isResident = false;  // stays open beside others; the two below have no effect on it
  bool closeOthers = true;
  bool playSound = true;
  std::any values = {};  // for the controller's `show`
};
/// Does nothing for a module that is open or has no controller, nor for recharge and market while the
/// settings or a store review forbid them.
void open(ModuleType moduleType, const Opening& opening = {});
/// Closes what `open` opened.
void close(ModuleType moduleType);
void closeLast();
enum class Kind { All, Ordinary, Resident };
/// Also closes ordinary modules that are opened meanwhile, each kind once.
void closeAll(Kind kind = Kind::All);
bool isOpened(ModuleType moduleType);
bool isOpenedAny();  // residents don't count
void printOpened();

/// Opens a new view of that name; null, with a debug line, when no view is registered for it.
std::shared_ptr<View> showView(UIMap viewPath, const View::Mask& mask = {}, const std::any& values = {});
/// Shows a window that is a node of its own, which removes itself when the player closes it. `staysAtEntry`
/// is for one with something to lose, as in `Feature`.
void showWindow(const pv::Node::Ptr& window, const pv::Node::Ptr& layer = LayerManager::layers().windowLayer,
                bool staysAtEntry = false);
/// The one opened last under that name, while its nodes exist.
std::shared_ptr<View> getView(UIMap viewPath);
std::map<UIMap, std::shared_ptr<View>> getAllView();
void closeView(UIMap viewPath);
/// Closes what `showView` and `showWindow` opened.
void closeAllRunningLayer(const std::vector<UIMap>& except = {});
/// The same, but for what stays over an entry into the game.
void closeAtEntry();
/// Drops the views whose nodes are gone, and with the last one the modules that have no content of their own.
/// Views call it when they have closed.
void destoryView();
void updateView(UIMap viewPath, const std::any& values = {});
void updateRedPoint();

}  // namespace ModuleManager
