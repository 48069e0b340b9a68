#pragma once

#include "app/gamebase/mvc/Screen.h"

/// A closed red packet, which opens when the server tells what it held.
class GuildPocketOpen : public Screen {
 public:
  struct Money {
    int type = 0;  // `EMoneyType`
    std::int64_t count = 0;
  };

  GuildPocketOpen();

  void updateView(const std::any& values) override;

 private:
  void setUp(const std::any&) override;
  void tick(const Money& money);

  pv::Timer ticks_;
  int ticked_ = 0;
};
