#pragma once

#include "app/gamebase/mvc/Screen.h"
#include "schema/binary/knighterrant.h"

/// What the server tells of another player: attributes, skills, figure and equipment.
class SearchFirendView : public Screen {
 public:
  SearchFirendView();

 private:
  void setUp(const std::any& values) override;
  void showAttributes(const Protos::CommRoleInfo& role);
  void showSkills(const std::vector<Protos::CommSkillData>& skills);
  void showFigure(const Protos::ServerRepGetRoleResult& details);
};
