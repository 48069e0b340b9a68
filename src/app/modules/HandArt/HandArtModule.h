#pragma once

#include "app/gamebase/mvc/View.h"
#include "app/managers/LayerManager.h"

/// The module's own view. It shows nothing: the windows are opened by path.
class HandArtModule : public View {
 public:
  HandArtModule() { setLayer(LayerManager::layers().windowLayer); }

 private:
  pv::Node::Ptr _initRealView(const std::any&) override { return pv::make<pv::Node>(); }
};
