#pragma once

#include <string>
#include <vector>

#include "app/modules/Activity/ActivityEvents.h"
#include "app/modules/Rank/RankCache.h"

/// A toplist that compares stages, such as that of wings. It keeps nothing but the id: each call reads the
/// caches anew.
class RankItem {
 public:
  explicit RankItem(std::int64_t id) : id_(id) {}

  /// The player's own stage.
  std::string getMyInfoText() const;
  /// The places with an extra reward, a gap, and the usual ones. Each list ends before the first place that
  /// earns nothing.
  std::vector<ActivityRow> getNodeItemData() const;
  /// Whether the player holds a place with a reward, and has the stage for it.
  bool isReach() const;
  struct MyRank {
    int rank = 0;  // 0: none
    std::string text, noReachText;
  };
  MyRank getMyRank() const;

 private:
  ActivityPtr getActivity() const;
  const RankList* getRankData() const;

  std::int64_t id_;
};

/// A place of a toplist, as its row shows it.
struct RankRowValue {
  int rank = 0;
  std::string roleName = "--", powerTarget = {};
  std::vector<Reward> reward = {};
};
ActivityRow newToplistRow(RankKind kind, RankRowValue value);

/// "10阶5星" of 1005.
std::string stageText(double condt);
