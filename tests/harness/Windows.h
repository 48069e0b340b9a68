#pragma once

#include "app/managers/LayerManager.h"
#include "app/managers/ModuleManager.h"

/// How long a window that has opened by itself takes no touches, and a little more.
inline constexpr double UNTIL_TOUCHABLE = 0.5;  // seconds

/// Closes all windows at once, whatever they are. Run some frames afterwards.
inline void closeWindows() {
  ModuleManager::closeAll(ModuleManager::Kind::Ordinary);
  ModuleManager::closeAllRunningLayer();
  const auto& layers = LayerManager::layers();
  for (const auto& layer : {layers.windowLayer, layers.fullScreenLayer, layers.topLayer, layers.effectLayer})
    layer->removeAllChildren();
}
