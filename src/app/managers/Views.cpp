/*
 * Creates views from a map of factories that is copied from the features when the module state is
 * made, so a replacement by `addView` leaves the features' own table as it was.
 */
#include "app/managers/Views.h"

#include <map>

#include "app/gamebase/mvc/Feature.h"
#include "engine/core/Runtime.h"

namespace {

struct State {
  std::map<UIMap, Features::Factory<View>> views = Features::all().views;
};

}  // namespace

std::shared_ptr<View> newView(UIMap viewPath) {
  const auto& views = pv::moduleState<State>().views;
  const auto found = views.find(viewPath);
  return found == views.end() ? nullptr : found->second();
}

void addView(UIMap viewPath, std::shared_ptr<View> (*make)()) {
  pv::moduleState<State>().views[viewPath] = make;
}
