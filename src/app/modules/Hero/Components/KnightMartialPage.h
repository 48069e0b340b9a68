#pragma once

#include "app/gamebase/mvc/Component.h"
#include "app/modules/Hero/HeroCache.h"

struct Skill;

/// Shows a knight's skills and its inner art, which can be practised or replaced.
class KnightMartialPage : public Component {
 public:
  KnightMartialPage(Knight knight, std::function<void()> onPractice);

 private:
  void setUp() override;
  void select(std::size_t index);
  void setSkillPropert(const Skill& skill);

  Knight knight_;
  std::function<void()> onPractice_;
  std::vector<const Skill*> skills_;  // the inner art is the last; null for an id without a row
};
