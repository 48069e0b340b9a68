#pragma once

#include "app/gamebase/mvc/Component.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/modules/Activity/ActivityInfo.h"
#include "app/modules/Activity/Kit/RewardButton.h"

class ItemCell;

struct RechargeReward {
  Reward reward;
  RewardState state = RewardState::inProgress;
  EActiveType code = {};
  pv::Json condt;
  bool operator==(const RechargeReward&) const = default;
};

/// A cell that claims its reward when it is tapped. Sparks run round it while that is possible.
class RechargeCell : public pv::Node {
 public:
  explicit RechargeCell(double size) : size_(size) {}
  void build() override;
  /// Shows a reward. Without one the cell is hidden.
  void show(const std::optional<RechargeReward>& content);

 private:
  double size_;
  RechargeReward content_;
  std::shared_ptr<ItemCell> cell_;
  Ptr sparks_, stamp_;
};

struct RechargeRowData {
  std::string title;
  std::vector<std::optional<RechargeReward>> rewards;  // by cell; further cells are empty
  bool operator==(const RechargeRowData&) const = default;
};

/// A row of either list of the continuous recharge: what it takes, and the cells "cell_1", "cell_2" and so on
/// of its layout.
class RechargeRow : public Component {
 public:
  RechargeRow(const char* layoutPath, std::size_t cells, double cellSize);
  void setState(const RechargeRowData& row);

 private:
  void setUp() override;

  std::vector<std::shared_ptr<RechargeCell>> cells_;
};
