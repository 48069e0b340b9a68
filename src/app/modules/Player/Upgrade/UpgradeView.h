#pragma once

#include "app/gamebase/mvc/View.h"

/// Celebrates a new level with four attributes before and after. It opens with a `LevelUpInfo`, and closes
/// itself at a tap or after two seconds; several may be open at once.
class UpgradeView : public View {
 public:
  UpgradeView();

 private:
  pv::Node::Ptr _initRealView(const std::any& values) override;
  void _onRealViewDestroy() override;
  void dismiss();

  int soundId_;
};
