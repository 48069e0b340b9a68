/*
 * Keeps track of the modules, views and windows on the screen, and opens and closes them. A module
 * is checked in `open`, may wait there for its resources, and then goes through `show`, which
 * closes the other ordinary modules if asked, shows the controller and lists the module. `close`
 * takes it off the list and hides it. Views can also close by themselves, so a list may lag behind
 * the screen; `closeOrdinary` and `allRunning` drop dead entries before they use one.
 */
#include "app/managers/ModuleManager.h"

#include <algorithm>
#include <set>

#include "app/common/langReader.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/globalvar/Settings.h"
#include "app/managers/MsgManager.h"
#include "app/managers/SoundManager.h"
#include "app/managers/Views.h"
#include "app/modules/GameGuide/GuideEvents.h"
#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "engine/scene/Node.h"

namespace ModuleManager {
namespace {

/// The open views with their names. A name that was opened again has several.
using Views = std::vector<std::pair<UIMap, std::shared_ptr<View>>>;

struct Window {
  // Weak, because the layer owns the window: one that has removed itself must not be kept alive by
  // this list.
  std::weak_ptr<pv::Node> node;
  bool staysAtEntry;
};

struct State {
  std::set<ModuleType> resident;
  std::vector<ModuleType> opened;  // the latest last
  Views running;
  std::vector<Window> windows;
};

State& state() { return pv::moduleState<State>(); }

// Returns a copy, so that callers can close views in a loop. Closing a view leads back to
// `destoryView`, which erases from `running`.
Views allRunning() {
  destoryView();  // a view may lose its nodes without `closeView`
  return state().running;
}

bool isForbidden(ModuleType moduleType) {
  if (moduleType == ModuleType::RECHARGE) return settings().CLOSE_TRADE || agentConfig().isInStoreReview();
  return moduleType == ModuleType::MARKET && settings().IN_AUDITING;
}

bool isShown(ModuleType moduleType) {
  const auto* controller = GameController::getCtrl(moduleType);
  return controller && controller->isShow();
}

/// Whether a shown module has no content of its own: it only stands for its windows, which are opened by
/// path.
bool isEmpty(ModuleType moduleType) {
  // The pointer isn't checked: only modules from `opened` are passed in, and `show` lists none
  // without a controller.
  const auto* controller = GameController::getCtrl(moduleType);
  return controller->isShow() && controller->getView()->getRealView()->getChildrenCount() == 0;
}

// Closes from the latest to the first and looks at the list anew after each step. With A and B
// listed, B goes first; if that opens C beside the others, C is next and A last. A module that is
// opened a second time meanwhile stays open.
void closeOrdinary() {
  auto& opened = state().opened;
  // Closing a module may open others. Each kind is closed once, or two that open each other would never end.
  std::set<ModuleType> closed;
  while (true) {
    // `close` ignores a module that isn't shown, so entries whose views closed themselves have to
    // be dropped here.
    std::erase_if(opened, [](ModuleType moduleType) { return !isShown(moduleType); });
    const auto last = std::find_if(opened.rbegin(), opened.rend(),
                                   [&](ModuleType moduleType) { return !closed.contains(moduleType); });
    if (last == opened.rend()) return;
    closed.insert(*last);
    close(*last);
  }
}

void hide(ModuleType moduleType) {
  if (auto* controller = GameController::getCtrl(moduleType)) controller->hide();
  EventDispatcher::dispatchEvent(EventType::PUBLIC_MODULE_CLOSED, {moduleType});
}

// May run long after `open`, when the resources have been loaded, and therefore looks the
// controller up again.
void show(ModuleType moduleType, const Opening& opening) {
  auto* controller = GameController::getCtrl(moduleType);
  if (!controller) return;
  // A resident is registered before its controller shows it, and taken out again below if nothing
  // appeared. An ordinary module is listed only once it is shown, so closing the others here can't
  // hit its new entry.
  if (opening.isResident)
    state().resident.insert(moduleType);
  else if (opening.closeOthers)
    closeAll(Kind::Ordinary);
  controller->show(opening.values);
  // Erasing before the `push_back` below keeps one entry for each module and puts it at the end,
  // where `closeLast` looks.
  std::erase(state().opened, moduleType);  // still listed if its view closed itself
  if (!controller->isShow()) {             // it had nothing to show
    state().resident.erase(moduleType);
    return;
  }
  if (!opening.isResident) {
    if (opening.playSound) SoundManager::playSound("open");
    state().opened.push_back(moduleType);
  }
  EventDispatcher::dispatchEvent(EventType::PUBLIC_MODULE_OPENED, {moduleType});
}

}  // namespace

void open(ModuleType moduleType, const Opening& opening) {
  auto* controller = GameController::getCtrl(moduleType);
  if (!controller || !controller->hasView()) {
    pv::Log::line("there is no window for " + std::string(moduleName(moduleType)));
    return MsgManager::showRollTipsMsg(langReader::getString(110804));  // not open yet
  }
  if (controller->isShow() || isForbidden(moduleType)) return;
  EventDispatcher::dispatchEvent(EventType::PUBLIC_MODULE_OPENING, {moduleType});
  const auto resources = controller->getPreLoadRes();
  if (resources.empty()) return show(moduleType, opening);
  // The lambda holds copies of `moduleType` and `opening`, since it may be called after `open` has
  // returned. The module is shown only when the loader calls it.
  EventDispatcher::dispatchEvent(EventType::LOAD_RESOURCE_BEFORE_SHOW_WINDOW,
                                 {.src = resources, .callBack = [=] { show(moduleType, opening); }});
}

// The entry is erased before `hide` runs, so whatever reacts to the closing already finds the
// module off the list, and can open it again without losing the new entry.
void close(ModuleType moduleType) {
  if (!isShown(moduleType)) return;
  auto& opened = state().opened;
  if (const auto found = std::find(opened.begin(), opened.end(), moduleType); found != opened.end()) {
    opened.erase(found);
    hide(moduleType);
  }
  if (state().resident.erase(moduleType) > 0) hide(moduleType);
}

void closeLast() {
  if (!state().opened.empty()) close(state().opened.back());
}

// Residents are closed from a copy of the set, because `close` erases from the set itself.
void closeAll(Kind kind) {
  if (kind != Kind::Resident) closeOrdinary();
  if (kind != Kind::Ordinary)
    for (const auto moduleType : std::set(state().resident)) close(moduleType);
}

bool isOpened(ModuleType moduleType) {
  const auto& opened = state().opened;
  return state().resident.contains(moduleType) ||
         std::find(opened.begin(), opened.end(), moduleType) != opened.end();
}

// Asks the controllers, since a module whose view closed itself can still be listed.
bool isOpenedAny() { return std::ranges::any_of(state().opened, isShown); }

void printOpened() {
  for (const auto moduleType : state().opened) pv::Log::line(std::string(moduleName(moduleType)));
}

std::shared_ptr<View> showView(UIMap viewPath, const View::Mask& mask, const std::any& values) {
  auto view = newView(viewPath);
  if (!view) {
    pv::Log::line("there is no view " + std::string(viewName(viewPath)));
    return nullptr;
  }
  view->showView(mask, values);
  // Recorded before the guide event is sent, so that a listener can already find the view with
  // `getView`.
  state().running.emplace_back(viewPath, view);
  EventDispatcher::dispatchEvent(EventType::GAME_GUIDE_CHECK, {Define::GAME_GUIDE_TRIGGER_TYPE::OPEN_VIEW,
                                                               static_cast<std::int64_t>(viewPath)});
  return view;
}

void showWindow(const pv::Node::Ptr& window, const pv::Node::Ptr& layer, bool staysAtEntry) {
  layer->addChild(window);
  // Windows that players have closed leave expired entries, which are cleared at each new window
  // so that the list doesn't keep growing.
  std::erase_if(state().windows, [](const Window& shown) { return shown.node.expired(); });
  state().windows.push_back({window, staysAtEntry});
}

// Searches from the back: after A, B and A were opened, it returns the second A, and the first one
// again once the second is gone.
std::shared_ptr<View> getView(UIMap viewPath) {
  const auto running = allRunning();
  const auto found = std::ranges::find(running.rbegin(), running.rend(), viewPath, &Views::value_type::first);
  return found == running.rend() ? nullptr : found->second;
}

std::map<UIMap, std::shared_ptr<View>> getAllView() {
  std::map<UIMap, std::shared_ptr<View>> latest;
  // Later entries overwrite earlier ones, so each name ends up with the view opened last.
  for (const auto& [viewPath, view] : allRunning()) latest[viewPath] = view;
  return latest;
}

void closeView(UIMap viewPath) {
  if (const auto view = getView(viewPath)) view->closeView();
}

void closeAllRunningLayer(const std::vector<UIMap>& except) {
  for (const auto& [viewPath, view] : allRunning())
    if (std::find(except.begin(), except.end(), viewPath) == except.end()) view->closeView();
  // The list is emptied before the first window is removed, so a window that is shown during the
  // loop doesn't disturb it. `except` applies to views only.
  for (const Window& shown : std::exchange(state().windows, {}))
    if (const auto window = shown.node.lock()) window->removeFromParent();
}

// `closeAllRunningLayer` can spare views but not windows. The windows that stay are therefore
// taken out of the list before the call and put back after it.
void closeAtEntry() {
  std::vector<Window> lasting;
  std::ranges::copy_if(state().windows, std::back_inserter(lasting), &Window::staysAtEntry);
  std::erase_if(state().windows, &Window::staysAtEntry);
  closeAllRunningLayer(Features::all().lastingViews);
  state().windows = std::move(lasting);
}

void destoryView() {
  const auto closed =
      std::erase_if(state().running, [](const auto& running) { return !running.second->isRealViewExist(); });
  // Goes on only when this very call has dropped the last view. While one of two views remains, or
  // when nothing was dropped, the modules are left alone.
  if (closed == 0 || !state().running.empty()) return;
  // Walks over a copy, because `close` erases from `opened`.
  for (const auto moduleType : std::vector(state().opened))
    if (isEmpty(moduleType)) close(moduleType);
}

void updateView(UIMap viewPath, const std::any& values) {
  if (const auto view = getView(viewPath)) view->updateView(values);
}

void updateRedPoint() {
  for (const auto& [viewPath, view] : allRunning()) view->updateRedPoint();
}

}  // namespace ModuleManager
