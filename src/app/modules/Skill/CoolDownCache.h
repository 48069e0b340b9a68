#pragma once

#include <map>

struct Skill;

/// When the player may next use a skill on the map. Turn-based fights count rounds instead.
class CoolDownCache {
 public:
  /// Milliseconds after any skill in which no other can be used.
  static constexpr double SHARED_TIME = 500;

  void start(int skillId);
  /// Ends a cool-down, since the server has refused the use.
  void stop(int skillId);

  // Both are true once the cool-down is over.
  bool isPubSkillCoolDown() const;
  bool isSkillCoolDown(const Skill& skill) const;

 private:
  // The ends of the cool-downs, in steady milliseconds.
  double sharedEnd_ = 0;
  std::map<int, double> endBySkill_;
};

namespace Cache {
CoolDownCache& coolDownCache();
}
