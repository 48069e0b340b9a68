#pragma once

#include <optional>

#include "app/gamebase/mvc/Screen.h"

struct LearnedSkill;

/// Lists the player's inner arts, and passes one on to the knight that was chosen when it opened. It follows
/// the server's reports of knights.
class HeroSkillStudyView : public Screen {
 public:
  HeroSkillStudyView();

  void updateView(const std::any& values) override;

 private:
  void setUp(const std::any& values) override;
  void showStudyPoints();
  void fillHeading(const Layout& row, const LearnedSkill& art) const;
  void createBigItem();
  void fillList();
  /// Puts the detail panel in the place of that row, or takes it away again.
  void updataSkillTowView(std::size_t index);
  void updateCurSkillItem(std::size_t index);
  void study();

  int knightId_ = 0;
  std::vector<Layout> rows_;
  Layout detail_;
  std::optional<std::size_t> chosen_, expanded_;
};
