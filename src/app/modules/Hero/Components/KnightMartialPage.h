#pragma once

#include "app/gamebase/mvc/Component.h"
#include "app/modules/Hero/HeroCache.h"

struct Skill;

/// Shows a knight's skills and its inner art, which can be practised or replaced.
class KnightMartialPage : public Component {
 public:
  KnightMartialPage(Knight knight, std::function<void()> onPractice);

  /// Writes the name and the level of the selected art again, since practice raises the inner art.
  void showTitle();

 private:
  void setUp() override;
  void select(std::size_t index);
  bool isInnerArt(std::size_t index) const { return index + 1 == skills_.size(); }
  void setSkillPropert(const Skill& skill);

  Knight knight_;
  std::function<void()> onPractice_;
  std::vector<const Skill*> skills_;  // the inner art is the last; null for an id without a row
  std::size_t selected_ = 0;
};
