#pragma once

#include "app/gamebase/mvc/Screen.h"
#include "app/modules/Villa/VillaEvents.h"

/// Settles a knight in a building, or takes leave of the one who lives there. It opens with the kind of
/// building, and is updated with the id of a knight that was chosen.
class VillaSettledLayer : public Screen {
 public:
  VillaSettledLayer();

  void updateView(const std::any& values) override;

 private:
  using Type = EventType::VillaBuildsettled::Type;

  void setUp(const std::any& values) override;
  void showKnight(bool isThere);
  void confirm();

  int buildType_ = 0;
  int knightId_ = 0;
  Type settledType_ = Type::settle;
};
