// The one scene of the running game and its layers, from bottom to top.
#pragma once

#include "engine/scene/Node.h"

namespace LayerManager {

struct Layers {
  pv::Node::Ptr mapLayer;         // the world map
  pv::Node::Ptr fightLayer;       // turn-based fights
  pv::Node::Ptr mainUILayer;      // the main interface
  pv::Node::Ptr navbarLayer;      // the bottom menu bar
  pv::Node::Ptr windowLayer;      // windows of the modules
  pv::Node::Ptr fullScreenLayer;  // modules that fill the screen
  pv::Node::Ptr topLayer;         // tooltips and alerts
  pv::Node::Ptr messageLayer;     // floating tips
  pv::Node::Ptr guideLayer;       // the tutorial
  pv::Node::Ptr loadingLayer;     // loading and waiting
  pv::Node::Ptr effectLayer;      // effects over the whole screen
  pv::Node::Ptr eventLayer;
  pv::Node::Ptr saveLayer;  // the same node in every scene
};

/// Rebuilds the scene. Only `saveLayer` and its children are carried over.
void init();
/// Empties all layers except `saveLayer`.
void clear();
/// The current layers; null before the first `init`.
const Layers& layers();

void add2MapLayer(const pv::Node::Ptr& node);
void add2fightLayer(const pv::Node::Ptr& node);
void add2MainUILayer(const pv::Node::Ptr& node);
void add2NavbarLayer(const pv::Node::Ptr& node);
void add2WindowLayer(const pv::Node::Ptr& node);
void add2TopLayer(const pv::Node::Ptr& node);
void add2MessageLayer(const pv::Node::Ptr& node);
void add2GuideLayer(const pv::Node::Ptr& node);
void add2LoadingLayer(const pv::Node::Ptr& node);
void add2EffectLayer(const pv::Node::Ptr& node);

}  // namespace LayerManager
