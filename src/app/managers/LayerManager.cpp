/*
 * Builds the running scene as a stack of layers and gives access to them. `init` makes every layer
 * new except `saveLayer`, which moves into the new scene; `clear` only empties them. `clear` and
 * the `add2…` functions use the layers unchecked, so `init` must come first.
 */
#include "app/managers/LayerManager.h"

#include "engine/core/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Touch.h"

using namespace pv;

namespace LayerManager {

using Layer = Node::Ptr Layers::*;
// Added in this order, so later ones lie on top. `saveLayer` is not listed, which is what spares
// it from `init` and `clear`.
static constexpr Layer REBUILT[] = {&Layers::mapLayer,     &Layers::fightLayer,   &Layers::mainUILayer,
                                    &Layers::navbarLayer,  &Layers::windowLayer,  &Layers::fullScreenLayer,
                                    &Layers::topLayer,     &Layers::messageLayer, &Layers::guideLayer,
                                    &Layers::loadingLayer, &Layers::effectLayer,  &Layers::eventLayer};

namespace {

/// What is added here comes to lie over other things.
class OpeningLayer : public Node {
 public:
  using Node::addChild;
  void addChild(const Ptr& child, std::int64_t z, std::int64_t tag) override {
    Node::addChild(child, z, tag);
    // Noted after the child is attached, when its place in the scene is known.
    TouchDispatch::noteChange(*child);
  }
};

}  // namespace

void init() {
  auto& layers = moduleState<Layers>();
  const Node::Ptr kept = layers.saveLayer ? layers.saveLayer : make<Node>();
  // A node can have just one parent, so it leaves the old scene before it joins the new one.
  kept->removeFromParent(false);

  const auto scene = make<Scene>();
  Scene::run(scene);
  // The guide only leads to controls, which have seen to this themselves.
  for (const Layer layer : REBUILT)
    scene->addChild(layers.*layer = layer == &Layers::guideLayer ? make<Node>() : make<OpeningLayer>());
  layers.saveLayer = kept;
  // Added last, and so above all the others.
  scene->addChild(kept);
}

void clear() {
  // The layer nodes themselves stay, so pointers to them remain valid.
  for (const Layer layer : REBUILT) (layers().*layer)->removeAllChildren();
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
