#pragma once

#include "app/gamebase/mvc/View.h"
#include "app/managers/LayerManager.h"

/// The main view of a module whose screens are all opened by path. It shows nothing.
class EmptyModule : public View {
 public:
  EmptyModule() { setLayer(LayerManager::layers().windowLayer); }

 private:
  pv::Node::Ptr _initRealView(const std::any&) override { return pv::make<pv::Node>(); }
};
