#include "app/gamebase/mvc/LayoutTabs.h"

#include "engine/widgets/Button.h"

void LayoutTabs::onTap(const Layout& ui, const std::function<void(int)>& callback) const {
  for (int tab = 1; tab <= count; ++tab)
    ui.onTap(prefix + std::to_string(tab), [callback, tab] { callback(tab); });
}

void LayoutTabs::select(const Layout& ui, int chosen) const {
  for (int tab = 1; tab <= count; ++tab) {
    const auto button = ui.get<pv::Button>(prefix + std::to_string(tab));
    button->setBrightStyle(tab == chosen ? 1 : 0);
    Layout(button).setVisible(dimCaption, tab != chosen);
    Layout(button).setVisible(brightCaption, tab == chosen);
  }
}

void LayoutTabs::setVisible(const Layout& ui, bool visible) const {
  for (int tab = 1; tab <= count; ++tab) ui.setVisible(prefix + std::to_string(tab), visible);
}
