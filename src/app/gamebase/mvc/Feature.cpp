/*
 * Collects what the features register in one catalogue. Before `main`, each FeatureRegistration
 * stores a describe function under its feature's name; State later runs them all, sorted by name,
 * and each fills the same catalogue through a Feature. A second controller, proxy, view or tooltip
 * for a key throws, while hooks, requests and rows simply add up.
 */
#include "app/gamebase/mvc/Feature.h"

#include <span>

#include "app/managers/ModuleManager.h"
#include "engine/core/Runtime.h"

using Features::Action;
using Features::Factory;

namespace {

/// Filled before `main`, so it outlasts a restart of the client.
std::map<std::string, void (*)(Feature&)>& descriptions() {
  // A local static exists from the first call on. Registrations run during the static
  // initialisation of several files, whose order is not fixed, so a global map might not be
  // constructed yet.
  static std::map<std::string, void (*)(Feature&)> all;
  return all;
}

[[noreturn]] void refuseSecond(const char* what, std::string_view key) {
  throw pv::Error(std::string("two features register the ") + what + " " + std::string(key));
}

/// Keeps `list` in the given order. Returns false if it has that module already.
template <class Base>
bool insertInOrder(std::vector<std::pair<ModuleType, Factory<Base>>>& list, std::span<const ModuleType> order,
                   ModuleType moduleType, Factory<Base> make) {
  const auto place = [order](ModuleType type) { return std::ranges::find(order, type); };
  if (std::ranges::any_of(list, [&](const auto& row) { return row.first == moduleType; })) return false;
  // Finds the first entry that belongs after the new one. With the order A, B, C and a list of A,
  // C, module B goes in before C. A module that `order` lacks has its place at the end, so it goes
  // behind all others, and several such modules keep the order in which they came.
  const auto later =
      std::ranges::find_if(list, [&](const auto& row) { return place(row.first) > place(moduleType); });
  list.emplace(later, moduleType, make);
  return true;
}

}  // namespace

FeatureRegistration::FeatureRegistration(const char* name, void (*describe)(Feature&)) {
  descriptions()[name] = describe;
}

void Feature::addController(ModuleType moduleType, Factory<Controller> make) {
  if (!insertInOrder(catalogue_.controllers, CONTROLLER_ORDER, moduleType, make))
    refuseSecond("controller", moduleName(moduleType));
}

void Feature::addProxy(ModuleType moduleType, Factory<Proxy> make) {
  if (!insertInOrder(catalogue_.proxies, PROXY_ORDER, moduleType, make))
    refuseSecond("proxy", moduleName(moduleType));
}

void Feature::addView(UIMap viewPath, Factory<View> make) {
  // `emplace` leaves an existing entry as it is and reports false, so the first view is not
  // overwritten before the error is thrown.
  if (!catalogue_.views.emplace(viewPath, make).second) refuseSecond("view", viewName(viewPath));
}

void Feature::addToolTip(ToolTipType tipType, Factory<ToolTip> make) {
  if (!catalogue_.toolTips.emplace(tipType, make).second)
    refuseSecond("tooltip", std::to_string(static_cast<int>(tipType)));
}

void Feature::onEntry(Action hook) { catalogue_.entryHooks.push_back(std::move(hook)); }

void Feature::staysAtEntry(UIMap viewPath) { catalogue_.lastingViews.push_back(viewPath); }

void Feature::requestAtEntry(Action send, RequestOrder place) {
  // Requests of equal `place` keep the order in which they were added, as a multimap inserts
  // behind equal keys.
  catalogue_.entryRequests.emplace(place, std::move(send));
}

void Feature::onReturnToLogin(Action hook) { catalogue_.returnHooks.push_back(std::move(hook)); }

void Feature::testRow(std::string caption, Action open) {
  catalogue_.testRows.push_back({std::move(caption), std::move(open)});
}

void Feature::testRow(std::string caption, ModuleType moduleType) {
  testRow(std::move(caption), [moduleType] { ModuleManager::open(moduleType); });
}

void Feature::testRow(std::string caption, UIMap viewPath, std::function<std::any()> values) {
  testRow(std::move(caption), [viewPath, values = std::move(values)] {
    // An empty `values` function must not be called, as that would throw, so the view gets an
    // empty `any` instead.
    ModuleManager::showView(viewPath, {.openType = Define::OPEN_WINDOWS_SCALE, .isAddAlertBg = true},
                            values ? values() : std::any());
  });
}

void Feature::testRows(std::function<std::vector<Features::TestRow>()> makeRows) {
  catalogue_.liveTestRows.push_back(std::move(makeRows));
}

void Feature::toolTipSample(std::string caption, ToolTipType tipType, std::function<std::any()> input) {
  catalogue_.toolTipSamples.push_back({std::move(caption), tipType, std::move(input)});
}

namespace Features {
namespace {

struct State {
  State() {
    Feature feature(catalogue);
    // An error thrown by one description leaves the constructor, so no half-filled catalogue
    // remains.
    for (const auto& [name, describe] : descriptions()) describe(feature);
  }
  Catalogue catalogue;
};

}  // namespace

const Catalogue& all() { return pv::moduleState<State>().catalogue; }

std::vector<TestRow> testRows() {
  // A copy, so that the live rows, made anew on each call, do not pile up in the catalogue.
  std::vector<TestRow> rows = all().testRows;
  for (const auto& makeRows : all().liveTestRows) std::ranges::move(makeRows(), std::back_inserter(rows));
  return rows;
}

std::vector<std::string> names() {
  std::vector<std::string> sorted;
  for (const auto& [name, describe] : descriptions()) sorted.push_back(name);
  return sorted;
}

Catalogue describe(const std::string& name) {
  Catalogue catalogue;
  Feature feature(catalogue);
  // An unknown name throws `std::out_of_range`. Since the catalogue is a fresh one, a key that two
  // features share goes unnoticed here and shows up only in `all`.
  descriptions().at(name)(feature);
  return catalogue;
}

}  // namespace Features
