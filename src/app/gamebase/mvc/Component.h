// The base of a piece of screen that has behaviour of its own but is no view: a page behind a tab, a panel, a
// cell. It is a node, made with `pv::make`. Its listeners and timers end when it is removed.
#pragma once

#include "app/gamebase/mvc/Layout.h"
#include "app/gamebase/mvc/Listener.h"

class Component : public pv::Node, public Listener {
 public:
  void build() final;

 protected:
  /// For a component that is built in code. It has no `ui`.
  Component() = default;
  /// The layout lies at the component's origin and gives it its size.
  explicit Component(const char* layoutPath) : layoutPath_(layoutPath) {}

  /// Called once, before the component is on stage: the place for taps, texts and `listen`.
  virtual void setUp() = 0;

  Layout ui;

 private:
  const char* layoutPath_ = nullptr;
};
