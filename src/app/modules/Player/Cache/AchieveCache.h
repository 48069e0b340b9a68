#pragma once

#include <cstdint>
#include <map>
#include <vector>

namespace Protos {
inline namespace UserTypeDefine {
struct CommAchieveData;
}
}  // namespace Protos

struct AchieveInfo {
  enum class State { unmet = 1, reached, claimed };

  State state = State::unmet;
  int type = 0;
  std::int64_t count = 0;  // the progress; 0 once claimed
  std::int64_t value = 0;  // the progress needed; 0 once claimed
  std::int64_t time = 0;   // of the claim

  bool operator==(const AchieveInfo&) const = default;
};

/// The player's progress on the achievements: a part of `PlayerCache`.
class AchieveCache {
 public:
  /// Merges the server's report, and updates the achievement window.
  void setAchieveData(const std::vector<Protos::CommAchieveData>& list);
  /// All achievements of the table by reward index, unmet until the server reports otherwise.
  std::map<int, AchieveInfo> getAchieveData() const;

 protected:
  void clearAchieves() { reported_.clear(); }

 private:
  std::map<int, AchieveInfo> reported_;
};
