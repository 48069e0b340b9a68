// Which features are open. A module is a feature's controller with its main view; a view opened by name is a
// smaller window, made new each time and shown on a mask.
#pragma once

#include <any>
#include <map>
#include <memory>
#include <vector>

#include "app/gamebase/mvc/View.h"
#include "app/gamedefine/client/EventType.h"
#include "app/gamedefine/client/ModuleType.h"
#include "app/gamedefine/client/UIMap.h"

struct EventType::PublicModuleOpening {
  ModuleType moduleType;
};
struct EventType::PublicModuleOpened {
  ModuleType moduleType;
};
struct EventType::PublicModuleClosed {
  ModuleType moduleType;
};
/// A controller wants resources first: whoever loads them calls `callBack`.
struct EventType::LoadResourceBeforeShowWindow {
  std::vector<std::string> src;
  std::function<void()> callBack;
};

namespace ModuleManager {

struct Opening {
  bool isResident = false;  // stays open beside others; the two below have no effect on it
  bool closeOthers = true;
  bool playSound = true;
  std::any values = {};  // for the controller's `show`
};
/// Does nothing for a module that is open or that nobody has built.
void open(ModuleType moduleType, const Opening& opening = {});
/// Closes what `open` opened.
void close(ModuleType moduleType);
void closeLast();
enum class Kind { All, Ordinary, Resident };
void closeAll(Kind kind = Kind::All);
bool isOpened(ModuleType moduleType);
bool isOpenedAny();  // residents don't count
void printOpened();

/// Opens a new view of that name; null, with a debug line, when nobody has built it.
std::shared_ptr<View> showView(UIMap viewPath, const View::Mask& mask = {}, const std::any& values = {});
/// The one opened last under that name, while its nodes exist.
std::shared_ptr<View> getView(UIMap viewPath);
std::map<UIMap, std::shared_ptr<View>> getAllView();
void closeView(UIMap viewPath);
void closeAllRunningLayer(const std::vector<UIMap>& except = {});
/// Drops the views whose nodes are gone. Views call it when they have closed.
void destoryView();
void updateView(UIMap viewPath, const std::any& values = {});
void updateRedPoint();

}  // namespace ModuleManager
