/*
 * Creates engine scroll views from a parameter struct, with the setup kept apart so that derived
 * controls can share it.
 */
#include "app/gamebase/pvui/basic/ScrollView.h"

using namespace pv;

namespace PVUI {

void setUp(pv::ScrollView& view, const ScrollViewParams& params) {
  place(view, params);
  view.setContentSize({params.width, params.height});
  // Follows the view's own size, because the inner area can't be smaller than that.
  view.setInnerContainerSize({params.innerWidth, params.innerHeight});
  view.setDirection(params.direction);
  view.setBounceEnabled(params.bounceEnabled);
  view.setPropagateTouchEvents(params.propagateTouchEvents);
  if (params.style.bgColor) {
    // The binding has to name all four parts, but only the colour is passed on, not `a`.
    const auto [r, g, b, a] = *params.style.bgColor;
    view.setBackgroundColor(Color{r, g, b});
  }
  if (params.style.bgSkin.src) view.setBackground(newSkin(params.style.bgSkin));
}

std::shared_ptr<pv::ScrollView> newScrollView(const ScrollViewParams& params) {
  auto view = make<pv::ScrollView>();
  setUp(*view, params);
  return view;
}

}  // namespace PVUI
