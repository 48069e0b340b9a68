#pragma once

#include "app/gamebase/mvc/Component.h"

class BuyShapeTile;

/// Looks and a pet, on offer for a while. It shows the offer that the server has pushed, and only that part
/// of it that the player's career can use.
class ActivityPromotionBuyShapeLayer : public Component {
 public:
  ActivityPromotionBuyShapeLayer() : Component("0_UIEdit/activity_buy_shape.layout") {}

 private:
  void setUp() override { update(); }
  void entered() override;
  void exited() override { cancelAll(); }
  void update();
  void addTiles();

  struct Place {
    std::size_t index;  // in the offer
    std::shared_ptr<BuyShapeTile> tile;
  };
  std::vector<Place> tiles_;
};
