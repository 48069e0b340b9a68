#pragma once

#include <utility>
#include <vector>

#include "app/gamebase/mvc/Screen.h"

struct BuildingRow;

namespace pv {
class Widget;
enum class TouchPhase;
}  // namespace pv

/// The plan of the estate with its 23 slots, and a list of buildings by category. One builds by dragging a
/// building from the list onto a slot. A tap on a building of the plan shows what can be done with it.
class VillaHouseLayer : public Screen {
 public:
  VillaHouseLayer();

  void updateView(const std::any& values) override;

 private:
  void setUp(const std::any& values) override;
  void showBalances();
  void showCategory(int category);
  void showObstacles();
  /// How many buildings of the chosen category the lobby allows; nothing if it does not limit them.
  std::optional<int> getCap() const;
  bool isFull() const;
  /// Whether the chosen category has a building that could be begun now.
  bool canBuild() const;
  void showHint();
  void onHandleTouch(int buildType, pv::Widget& handle, pv::TouchPhase phase);
  void drop(int buildType, pv::Point onScreen) const;
  void build(int buildType, int slot) const;
  void selectSlot(int slot);

  int category_ = 1;
  std::vector<std::pair<Layout, const BuildingRow*>> items_;  // of the list
  pv::Node::Ptr dragged_;                                     // the picture under the finger
  const pv::Widget* draggedHandle_ = nullptr;
};
