#pragma once

#include "app/gamebase/mvc/Component.h"

/// A golden egg on its cushion. A hammer cracks it open, and a new one takes its place.
class GoldenEgg : public Component {
 public:
  GoldenEgg() : Component("0_UIEdit/activity_golden_egg.layout") {}

  /// Cracks the egg open. May be called again before the last animation is over.
  void crack();
  /// Where the prizes fly from, on the screen.
  pv::Point prizePoint() const;

 private:
  void setUp() override;
  void showWhole(bool isWhole) const;
  void breakOpen() const;
  void layNew() const;
};
