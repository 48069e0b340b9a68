#pragma once

#include "app/gamebase/mvc/View.h"
#include "app/managers/LayerManager.h"

/// The module's view is empty: all that the player sees of a guide is on the `GuideLayer`.
class GuideModule : public View {
 public:
  GuideModule() { setLayer(LayerManager::layers().windowLayer); }

 private:
  pv::Node::Ptr _initRealView(const std::any&) override { return pv::make<pv::Node>(); }
};
