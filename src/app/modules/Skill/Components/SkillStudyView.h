#pragma once

#include "app/gamebase/mvc/Screen.h"

enum class BookTab;

/// Lists the secret books in the bag and their fragments, on two tabs. The skill cache holds whether it is
/// open, and its tab.
class SkillStudyView : public Screen {
 public:
  SkillStudyView();

  /// Lists the current tab again.
  void updateView(const std::any& values) override;

 private:
  void setUp(const std::any& values) override;
  void skillbtnClick(BookTab tab);
  void _onRealViewDestroy() override;
};
