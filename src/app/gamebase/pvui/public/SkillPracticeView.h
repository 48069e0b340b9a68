#pragma once

#include <functional>

#include "app/gamebase/mvc/Component.h"
#include "app/modules/Skill/SkillCache.h"

/// Shows one skill of the player or of a companion, and offers its next level and its breakthrough. It checks
/// the conditions and raises the request; its opener refreshes it when the server has answered.
class SkillPracticeView : public Component {
 public:
  struct Params {
    LearnedSkill skill;
    int knightId = 0;                    // the companion whose skill it is; 0: the player
    std::function<void()> onClose = {};  // after its close button has removed it
  };
  /// The node's anchor is its middle.
  static std::shared_ptr<SkillPracticeView> create(Params params);
  explicit SkillPracticeView(Params params);

  int getSkillId() const { return params_.skill.uid; }
  void updataPracticeView(const LearnedSkill& skill);

 private:
  /// What the next breakthrough needs.
  struct Needs {
    std::int64_t level = 0, lilian = 0;
    bool hasItems = true;
  };

  void setUp() override;
  void showTags(const std::vector<int>& features);
  void showLightSkill();
  void setScrollwItem();
  /// Greys the button while something is missing.
  void showBreakThrough();
  std::int64_t levelUpCost() const;
  void levelUp();
  /// The key of the tip that says what is missing, or null.
  const char* whyNoBreakThrough() const;
  void breakThrough();
  void close();

  Params params_;
  Needs needs_;
};

/// Lights the nodes "Image_method_1" to "Image_method_9" of the cells that a skill strikes.
void showStruckCells(const Layout& grid, const std::set<int>& cells);
