// The scene that the player's character stands in.
#pragma once

#include "app/gamebase/mvc/View.h"

class MapView : public View {
 public:
  MapView();
  /// With the `ServerActorEnterScene` that tells where the character is.
  void updateView(const std::any& values) override;

 protected:
  pv::Node::Ptr _initRealView(const std::any& values) override;
};
