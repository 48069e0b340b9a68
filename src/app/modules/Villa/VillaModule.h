#pragma once

#include "app/gamebase/mvc/View.h"
#include "app/managers/LayerManager.h"

/// The module's main view, which is empty: every window of the estate is opened by path.
class VillaModule : public View {
 public:
  VillaModule() { setLayer(LayerManager::layers().windowLayer); }

 private:
  pv::Node::Ptr _initRealView(const std::any&) override { return pv::make<pv::Node>(); }
};
