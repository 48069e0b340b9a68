#pragma once

#include "app/gamebase/mvc/Screen.h"

/// The nine life skills as cards, which lead to their windows.
class HandArtView : public Screen {
 public:
  HandArtView();

  /// Rewrites the levels.
  void updateView(const std::any&) override;

 private:
  void setUp(const std::any&) override;

  std::vector<Layout> cards_;
};
