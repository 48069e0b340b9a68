#pragma once

#include "app/gamebase/pvui/basic/TileList.h"
#include "app/modules/Activity/ActivityLuckyStar/PrizeWheelPage.h"

/// The wheel of the lucky star, paid in diamonds or in credit. The stars that it gives unlock three rewards.
/// The page also shows the pool, and what others have drawn.
class LuckyStarPage : public PrizeWheelPage {
 protected:
  struct Look {
    const char* heading = "";   // the picture that names the pool
    const char* poolText = "";  // the key of the line that tells who got a share of it
    int poolReward = 0;         // the `EReward` of such a share
  };
  LuckyStarPage(ActivityPtr activity, const Kind& kind, const Look& look)
      : PrizeWheelPage(std::move(activity), "0_UIEdit/activity_lucky_star.layout", kind),
        look_(look),
        poolCode_(kind.poolCode) {}

  void setUp() override;
  void showResults() override;

  void showPool(std::int64_t amount) const { ui.setText("pool", amount); }
  /// Takes either kind of record.
  template <class Record>
  void showRecords(const std::vector<Record>& records) {
    std::vector<std::string> rows;
    for (const Record& record : records)
      for (const auto& reward : record.rewards)
        if (const std::string row = rowOf(record.name, reward); !row.empty()) rows.push_back(row);
    records_->setDataProvider(rows);
  }

  /// Sends the claim. It names the stage, and its success is told here.
  virtual void requestStage(const ActivityClaim& claim) = 0;

 private:
  const pv::Json& stageReward(int stage) const;
  int stageCode(int stage) const;
  void addStage(int stage);
  void showStage(int stage) const;
  void claimStage(int stage);
  std::string rowOf(const std::string& name, const Proto::Public::SReward& reward) const;

  Look look_;
  int poolCode_;
  std::shared_ptr<PVUI::TileList<std::string>> records_;
};
