#include "app/managers/LayerManager.h"

#include "engine/core/Runtime.h"
#include "engine/scene/Scene.h"

using namespace pv;

namespace LayerManager {

void init() {
  auto& layers = moduleState<Layers>();
  const Node::Ptr kept = layers.saveLayer ? layers.saveLayer : make<Node>();
  kept->removeFromParent(false);

  const auto scene = make<Scene>();
  Scene::run(scene);
  for (auto* layer : {&layers.mapLayer, &layers.fightLayer, &layers.mainUILayer, &layers.navbarLayer,
                      &layers.windowLayer, &layers.fullScreenLayer, &layers.topLayer, &layers.messageLayer,
                      &layers.guideLayer, &layers.loadingLayer, &layers.effectLayer, &layers.eventLayer}) {
    *layer = make<Node>();
    scene->addChild(*layer);
  }
  layers.saveLayer = kept;
  scene->addChild(kept);
}

const Layers& layers() { return moduleState<Layers>(); }

void add2MapLayer(const Node::Ptr& node) { layers().mapLayer->addChild(node); }
void add2fightLayer(const Node::Ptr& node) { layers().fightLayer->addChild(node); }
void add2MainUILayer(const Node::Ptr& node) { layers().mainUILayer->addChild(node); }
void add2NavbarLayer(const Node::Ptr& node) { layers().navbarLayer->addChild(node); }
void add2WindowLayer(const Node::Ptr& node) { layers().windowLayer->addChild(node); }
void add2TopLayer(const Node::Ptr& node) { layers().topLayer->addChild(node); }
void add2MessageLayer(const Node::Ptr& node) { layers().messageLayer->addChild(node); }
void add2GuideLayer(const Node::Ptr& node) { layers().guideLayer->addChild(node); }
void add2LoadingLayer(const Node::Ptr& node) { layers().loadingLayer->addChild(node); }
void add2EffectLayer(const Node::Ptr& node) { layers().effectLayer->addChild(node); }

}  // namespace LayerManager
