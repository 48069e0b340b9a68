#pragma once

#include <map>

#include "app/gamebase/mvc/Layout.h"
#include "engine/core/Owner.h"

/// The buildings on the map of the estate, each with its name, a menu, what it has made, and the count-down
/// of its construction or upgrade. They stand among the map's entities, which the map removes with its scene.
class VillaBuildLayer {
 public:
  /// Draws all buildings again from the cache.
  void creatr();
  /// Draws one building, in place of the one drawn for that kind. `endTime` is the end of its work in short
  /// time, 0 without any.
  void updateView(int modelId, pv::Point position, int buildType, std::int64_t endTime);
  /// Hides all menus.
  void setCircleLayerShow();
  /// Stops all count-downs, and leaves the nodes.
  void stopTime();
  /// Forgets nodes that the map has removed.
  void removeList();

 private:
  struct Drawn {
    pv::Node::Ptr node;
    Layout menu;
    pv::Timer countDown;
  };

  Layout newMenu(int buildType);
  void showMenu(int buildType);

  std::map<int, Drawn> drawn_;  // by kind
};
