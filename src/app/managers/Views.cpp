#include "app/managers/Views.h"

#include <map>

#include "app/modules/Login/Components/NoticeView.h"
#include "app/modules/Login/Components/PrologueLayer.h"
#include "engine/core/Runtime.h"

using pv::makeAs;

namespace {

struct State {
  std::map<UIMap, std::shared_ptr<View> (*)()> views = {
      {UIMap::PROLOGUE_LAYER, makeAs<View, PrologueLayer>},
      {UIMap::NOTICE_VIEW, makeAs<View, NoticeView>},
  };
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
