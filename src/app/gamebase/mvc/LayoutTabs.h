#pragma once

#include "app/gamebase/mvc/Layout.h"

/// A layout's row of tab buttons named "<prefix>1", "<prefix>2" and so on, each with two captions.
struct LayoutTabs {
  const char* prefix;
  int count;
  const char *dimCaption, *brightCaption;

  /// The callback gets the number of the tab.
  void onTap(const Layout& ui, const std::function<void(int)>& callback) const;
  void select(const Layout& ui, int chosen) const;
  void setVisible(const Layout& ui, bool visible) const;
};
