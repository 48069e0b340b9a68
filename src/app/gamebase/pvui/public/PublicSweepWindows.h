// The result of a sweep, which clears a dungeon several times without playing it.
#pragma once

#include <functional>
#include <optional>

#include "engine/scene/Node.h"
#include "schema/remote/gamemsg.h"

namespace PVUI {
class AdaptList;
}

namespace UIPublic {

struct SweepWindParams {
  struct Again {
    int times = 1;
    std::string text = {};
  };

  double width = 412, height = 495;
  std::optional<std::string> title = {};
  int selectedSweepTimes = 1;
  std::optional<std::string> sweepText = {};  // of the button that sweeps again
  // Asked when a sweep has been shown to its end.
  std::function<Again()> overCall = {};
  std::function<bool(int copyCode)> checkNextFunc = {};  // true hides that button
  std::function<std::int64_t()> getCostFunc = {};        // in ingots
};

/// A modal window in which the rewards of each pass pop in, one after the other. Its buttons only raise
/// `COPY_SWEEP_CLOSE_PANEL` and `COPY_SWEEP_OVER_NOTITY`: the owner closes or restarts it.
class SweepWind : public pv::Node {
 public:
  explicit SweepWind(SweepWindParams params) : params_(std::move(params)) {}
  void build() override;

  void notityRewardStart(const Proto::Game::SSweepInfo& record);
  /// Shows the drop in the current pass, and then the passes that follow.
  void updateReward(const Proto::Game::SSweepDrop& drop);
  /// Shows the rest of the current pass at once.
  void stopRewardAction();
  void disposeSweepOver();
  /// Empties the list for the next record.
  void sweepAgain();
  void showEndTip();
  void closeView() { removeAllChildren(); }
  int getArrivedFloor() const { return pass_; }
  const std::shared_ptr<PVUI::AdaptList>& getAdaptList() const { return list_; }

 private:
  class PassItem;

  void addPass(int number);
  void showNextPass();
  Ptr newEndItem();
  Ptr newAgainButton();
  void askToClose() const;

  SweepWindParams params_;
  Proto::Game::SSweepInfo record_;
  int pass_ = 0;
  Ptr window_, endTip_;
  std::shared_ptr<PVUI::AdaptList> list_;
  std::shared_ptr<PassItem> current_;
};

inline std::shared_ptr<SweepWind> createSweepWind(const SweepWindParams& params = {}) {
  return pv::make<SweepWind>(params);
}

}  // namespace UIPublic
