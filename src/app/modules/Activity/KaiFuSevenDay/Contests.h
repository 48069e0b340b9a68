// The contests of the seven days after a server has opened. On each day players raise another kind of mount,
// look or pet.
#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "app/common/queries/ActivityQueries.h"
#include "app/modules/Activity/ActivityInfo.h"
#include "app/modules/Rank/RankKind.h"

struct Contest {
  int kind = 0;           // 1 to 8; it also says what is raised
  EActiveType code = {};  // of the staged rewards
  int tCode = 0;          // of the toplist
  int wCode = 0;          // of the day's welfare
  RankKind toplistCode = {};
  int nameId = 0;  // of its text
  const char* iconSrc = "";

  std::string name() const;
  /// Of its picture.
  std::string icon() const;
};

namespace Contests {

enum EActiveState { ENotOpen = 1, EOpenning, EClosed };

/// Null for an unknown kind or code.
const Contest* ofKind(int kind);
const Contest* ofCode(EActiveType code);

/// The contest of each day. By default day k has the kind k; the server may deal them out differently.
std::map<int, Contest>& upgrade_open_list();

/// The day whose contest among the type's activities has started today; 1 without one.
int getDayCanClick(std::string_view activityType);
bool isCurDay(int day = 1);
EActiveState getActiveState(int day);

/// Opens the screen where that kind is raised. Another kind than 1 to 8 throws.
void jumpDiffrentModel(int kind);
/// Where the player stands in that kind.
ActivityQueries::StageStarExp getStageStarExp(int kind);

}  // namespace Contests
