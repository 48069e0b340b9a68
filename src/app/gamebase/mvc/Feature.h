// How a feature becomes part of the game. Each describes itself in `modules/<Name>/<Name>Feature.cpp`:
//
//   FEATURE(Bell) {
//     feature.controller<BellController>(ModuleType::BELL);
//     feature.view<BellView>(UIMap::BELL_VIEW);
//   }
//
// No list names that file: linking it is enough. docs/feature.md shows a whole feature.
#pragma once

#include <any>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "app/gamedefine/client/ModuleType.h"
#include "app/gamedefine/client/UIMap.h"
#include "app/modules/Order.h"
#include "engine/core/Base.h"

class Controller;
class Proxy;
class ToolTip;
class View;
enum class ToolTipType;

namespace Features {

using Action = std::function<void()>;
template <class Base>
using Factory = std::shared_ptr<Base> (*)();

struct TestRow {
  std::string caption;
  Action open;
};

struct ToolTipSample {
  std::string caption;
  ToolTipType tipType;
  std::function<std::any()> input;
};

/// What features have registered, each list in the order in which it is used.
struct Catalogue {
  std::vector<std::pair<ModuleType, Factory<Controller>>> controllers;
  std::vector<std::pair<ModuleType, Factory<Proxy>>> proxies;
  std::map<UIMap, Factory<View>> views;
  std::map<ToolTipType, Factory<ToolTip>> toolTips;
  std::multimap<RequestOrder, Action> entryRequests;
  std::vector<Action> cacheClearers, entryHooks, returnHooks;
  std::vector<UIMap> lastingViews;  // over a new entry
  std::vector<TestRow> testRows;
  std::vector<std::function<std::vector<TestRow>()>> liveTestRows;
  std::vector<ToolTipSample> toolTipSamples;
};

/// The catalogue of all features. It is made on first use, and again after a restart of the client.
const Catalogue& all();
/// The names of all features, sorted. Features describe themselves in this order.
std::vector<std::string> names();
/// All rows of the page "界面", with those that depend on the game.
std::vector<TestRow> testRows();
/// The catalogue of one feature alone.
Catalogue describe(const std::string& name);

}  // namespace Features

/// The `feature` in the body of `FEATURE`. That body runs once the settings are known, so it may end early:
/// `if (!settings().REMOTE_CALLS) return;`. Registering a second class under the same key throws `Error`.
class Feature {
 public:
  explicit Feature(Features::Catalogue& catalogue) : catalogue_(catalogue) {}

  template <class T>
  void controller(ModuleType moduleType) {
    addController(moduleType, pv::makeAs<Controller, T>);
  }
  template <class T>
  void proxy(ModuleType moduleType) {
    addProxy(moduleType, pv::makeAs<Proxy, T>);
  }
  /// A view that is opened by path. A module's main view is named by its controller instead.
  template <class T>
  void view(UIMap viewPath) {
    addView(viewPath, pv::makeAs<View, T>);
  }
  template <class T>
  void toolTip(ToolTipType tipType) {
    addToolTip(tipType, pv::makeAs<ToolTip, T>);
  }
  /// A cache that has more to do than to begin anew: its `clear()` is called when another role enters the
  /// game. The others live in `Cache::ofRole`, and are not registered.
  template <class T>
  void cache(T& (*accessor)()) {
    catalogue_.cacheClearers.push_back([accessor] { accessor().clear(); });
  }

  /// Called at every entry into the game, a reconnection too, before the map and the HUD open.
  void onEntry(Features::Action hook);
  /// All views close at every entry, since they show what was there before it. This one stays, as it holds
  /// what would be lost with it, such as a letter that is being written.
  void staysAtEntry(UIMap viewPath);
  /// Called at every entry into the game, after the map and the HUD have opened.
  void requestAtEntry(Features::Action send, RequestOrder place = RequestOrder::last);
  /// Called when the client leaves the game, before the login scene opens.
  void onReturnToLogin(Features::Action hook);

  /// A row on the page "界面" of the test window. `open` shows a screen for the role being played.
  void testRow(std::string caption, Features::Action open);
  /// A row that opens a module.
  void testRow(std::string caption, ModuleType moduleType);
  /// A row that opens a view on a dark mask. `values` makes its opening values at the time of the tap.
  void testRow(std::string caption, UIMap viewPath, std::function<std::any()> values = {});
  /// Rows that follow from what the server has sent. `makeRows` is called when the page opens.
  void testRows(std::function<std::vector<Features::TestRow>()> makeRows);
  /// A button in the gallery of tooltips. `input` makes what that kind is shown with.
  void toolTipSample(std::string caption, ToolTipType tipType, std::function<std::any()> input);

 private:
  void addController(ModuleType moduleType, Features::Factory<Controller> make);
  void addProxy(ModuleType moduleType, Features::Factory<Proxy> make);
  void addView(UIMap viewPath, Features::Factory<View> make);
  void addToolTip(ToolTipType tipType, Features::Factory<ToolTip> make);

  Features::Catalogue& catalogue_;
};

/// Adds a feature's description before `main` starts. Two features of one name do not link.
struct FeatureRegistration {
  FeatureRegistration(const char* name, void (*describe)(Feature&));
};

#define FEATURE(Name)                                                                    \
  void describe##Name##Feature(Feature& feature);                                        \
  static const FeatureRegistration registrationOf##Name(#Name, describe##Name##Feature); \
  void describe##Name##Feature(Feature& feature)
