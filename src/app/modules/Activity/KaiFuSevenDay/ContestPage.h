#pragma once

#include <optional>

#include "app/gamebase/mvc/Component.h"
#include "app/modules/Activity/KaiFuSevenDay/Contests.h"
#include "app/modules/Rank/RankCache.h"

struct ItemRow;

/// The upper part of a contest's page: what the first place earns, who leads, and how long it takes. The
/// lower part differs from window to window.
class ContestPage : public Component {
 public:
  static constexpr pv::Size SIZE{726, 365};

  struct State {
    Contest contest = {};
    int day = 1;  // in the title
    ActivityPtr stages = {}, toplist = {};
    bool isOver = false;
  };

  ContestPage() : Component("0_UIEdit/seven_day_contest.layout") {}
  /// Stays hidden until the stages of the contest are known.
  void show(const State& state);

 protected:
  void setUp() override;
  /// Called when the page is shown, and after each change.
  virtual void showStages() = 0;
  const State& state() const { return state_; }
  void exited() override { cancelAll(); }

 private:
  void entered() override;
  void tick();
  void forgetToplist();
  void showPrize(const pv::Json& firstPlace);
  void showLeaders(const pv::Json& firstPlace);
  void showTip();

  /// What the rows of the leaders show. They are built anew only if it changes.
  struct Leaders {
    std::vector<RankEntry> entries = {};
    int threshold = 0;
    bool isOver = false;

    bool operator==(const Leaders&) const = default;
  };

  State state_;
  std::optional<Reward> prize_;
  std::optional<Leaders> leaders_;
};
