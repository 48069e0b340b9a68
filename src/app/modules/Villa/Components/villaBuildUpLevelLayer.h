#pragma once

#include "app/gamebase/mvc/Screen.h"

struct BuildingRow;

/// Offers the next upgrade of a building, or shows the one under way, which ingots can finish. It opens with
/// the kind of building.
class villaBuildUpLevelLayer : public Screen {
 public:
  villaBuildUpLevelLayer();

  void updateView(const std::any&) override;

 private:
  void setUp(const std::any& values) override;
  void showOffer(const BuildingRow& row, int level);
  void showWork(int level, std::int64_t upTime);
  void showPrice(std::int64_t secondsLeft);
  void upgrade() const;
  void speedUp() const;

  int curIndex_ = 0;             // the kind of building
  std::int64_t yuanbaoNum_ = 0;  // what it costs to finish now
  pv::Timer countDown_;
};
