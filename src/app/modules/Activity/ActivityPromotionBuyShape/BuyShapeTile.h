#pragma once

#include "app/gamebase/mvc/Component.h"
#include "schema/remote/gamemsg.h"

/// A look or a pet on offer: what it looks like, its prices, and how many are left.
class BuyShapeTile : public Component {
 public:
  using Offer = Proto::Game::SPanicBuyItemMsg;

  explicit BuyShapeTile(const Offer& offer)
      : Component("0_UIEdit/activity_buy_shape_tile.layout"), offer_(offer) {}

  /// Shows whether and how many can still be bought. The prices stay.
  void refresh(const Offer& offer);

 private:
  void setUp() override;
  void showPreview();
  void onBuy();

  Offer offer_;
  bool isPet_ = true;
};
