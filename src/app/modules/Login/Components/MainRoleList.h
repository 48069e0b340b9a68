// The account's roles as a list of rows. Until the account has a main role, a tap on a row asks twice whether
// that role is to be it, and then enters the game with it.
#pragma once

#include "app/gamebase/pvui/Style.h"
#include "engine/scene/Node.h"

struct MainRoleListParams {
  double x = 0, y = 0, height = 400;
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  bool hasMainRole = false;  // then a tap only selects the row
};
pv::Node::Ptr newMainRoleList(const MainRoleListParams& params = {});
