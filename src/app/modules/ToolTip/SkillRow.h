#pragma once

#include "app/modules/ToolTip/ToolTipData.h"

/// The skill of a mount or a pet: its icon, with up to two lines beside it.
struct SkillRow {
  std::string icon = {};
  std::string upper = {}, lower = {};
  const char* upperColor = "text_normal1";
  bool isUsed = false;    // marks the icon
  bool noActive = false;  // greys it
};

void addSkillRow(ToolTipEntries& column, const SkillRow& skill);
