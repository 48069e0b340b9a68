#pragma once

#include "app/gamebase/mvc/Layout.h"

/// A layout's row of tabs named "<prefix>1", "<prefix>2" and so on, each with two captions. A tab is a button
/// with a pressed look, or a panel with a picture for each of its states.
struct LayoutTabs {
  const char* prefix;
  int count;
  const char *dimCaption, *brightCaption;
  const char *dimPicture = nullptr, *brightPicture = nullptr;  // of a panel

  /// The callback gets the number of the tab.
  void onTap(const Layout& ui, const std::function<void(int)>& callback) const;
  void select(const Layout& ui, int chosen) const;
  void setVisible(const Layout& ui, bool visible) const;
};
