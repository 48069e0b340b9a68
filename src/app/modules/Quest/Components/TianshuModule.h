#pragma once

#include <optional>
#include <vector>

#include "app/gamebase/mvc/Component.h"
#include "app/gamebase/pvui/basic/TouchLayer.h"

class TianshuItemModule;

/// The heavenly book: a carousel of its eight kinds, and the chapters that the player has reached in the
/// chosen one. Changes of the quests don't refresh it.
class TianshuModule : public Component {
 public:
  TianshuModule();

 private:
  void setUp() override;
  /// Marks that kind and lists its chapters.
  void updateTask(int kind);

  void onDrag(double x, PVUI::LayerTouch phase);
  void dragTo(double x);
  void moveItems(double by);
  void centreNearestItem();

  std::vector<std::shared_ptr<TianshuItemModule>> items_;  // by kind, from 1
  int listedKind_ = 0;
  std::optional<double> dragStart_;  // of the current step
  pv::Timer centring_;
};
