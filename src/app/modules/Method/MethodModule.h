#pragma once

#include "app/gamebase/mvc/View.h"
#include "app/managers/LayerManager.h"

/// The module's own view is empty: the formation screens are opened by path.
class MethodModule : public View {
 public:
  MethodModule() { setLayer(LayerManager::layers().windowLayer); }

 private:
  pv::Node::Ptr _initRealView(const std::any&) override { return pv::make<pv::Node>(); }
};
