// The base of every view that is drawn in a layout file. It loads the file at each showing and centres it, so
// a subclass holds only its behaviour. A view that is built in code derives from `View`.
#pragma once

#include "app/gamebase/mvc/Layout.h"
#include "app/gamebase/mvc/View.h"

class Screen : public View {
 protected:
  /// The screen opens in the window layer, unless the subclass's constructor calls `setLayer`.
  explicit Screen(const char* layoutPath);

  /// Called at each showing, with a fresh `ui` that is not on stage yet: the place for taps, texts and
  /// `listen`. `values` are the opening values; read them with `valuesOf`.
  virtual void setUp(const std::any& values) = 0;

  /// Stays usable after the screen has closed.
  Layout ui;

 private:
  pv::Node::Ptr _initRealView(const std::any& values) final;

  const char* layoutPath_;
};
