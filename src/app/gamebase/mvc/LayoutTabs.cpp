/*
 * Applies one action to each tab of a row by building its name from the prefix and a number from 1
 * up. Tapping only reports the number; the caller has to call `select` to change the look.
 */
#include "app/gamebase/mvc/LayoutTabs.h"

#include "engine/widgets/Button.h"

void LayoutTabs::onTap(const Layout& ui, const std::function<void(int)>& callback) const {
  for (int tab = 1; tab <= count; ++tab)
    ui.onTap(prefix + std::to_string(tab), [callback, tab] { callback(tab); });
}

// A number outside 1 to `count`, such as 0, leaves all tabs dim.
void LayoutTabs::select(const Layout& ui, int chosen) const {
  for (int tab = 1; tab <= count; ++tab) {
    const Layout item = ui.in(prefix + std::to_string(tab));
    item.setVisible(dimCaption, tab != chosen);
    item.setVisible(brightCaption, tab == chosen);
    // `dimPicture` alone decides the kind, so set both pictures or neither; without them each tab
    // must be a `Button`.
    if (dimPicture) {
      item.setVisible(dimPicture, tab != chosen);
      item.setVisible(brightPicture, tab == chosen);
    } else {
      std::dynamic_pointer_cast<pv::Button>(item.root())->setBrightStyle(tab == chosen ? 1 : 0);
    }
  }
}

void LayoutTabs::setVisible(const Layout& ui, bool visible) const {
  for (int tab = 1; tab <= count; ++tab) ui.setVisible(prefix + std::to_string(tab), visible);
}
