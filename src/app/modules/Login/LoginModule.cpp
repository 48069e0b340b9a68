#include "app/modules/Login/LoginModule.h"

#include "app/managers/LayerManager.h"

LoginModule::LoginModule() { setLayer(LayerManager::layers().windowLayer); }

pv::Node::Ptr LoginModule::_initRealView(const std::any&) {
  const auto root = pv::make<pv::Node>();
  root->setName("login");
  return root;
}
