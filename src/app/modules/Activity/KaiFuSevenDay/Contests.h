// The contests of the seven days after a server has opened. On each day players raise another kind of mount,
// look or pet.
#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "app/gamebase/queries/ActivityQueries.h"
#include "app/gamedefine/server/Rankings.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/Activity/ActivityInfo.h"

struct Contest {
  int kind = 0;            // 1 to 8; it also says what is raised. 0: there is no contest
  EActiveType code = {};   // of the staged rewards
  EActiveType tCode = {};  // of the toplist
  int nameId = 0;          // of its text
  const char* iconSrc = "";

  /// The ranking behind the toplist; none without one.
  RankKind ranking() const { return Define::rankingOf(tCode); }
  std::string name() const;
  /// The path of the contest's picture; empty without a contest.
  std::string icon() const;
};

namespace Contests {

enum EActiveState { ENotOpen = 1, EOpenning, EClosed };

constexpr int DAYS = 7;

/// The kinds 1 to 8. Null for an unknown kind or code.
const Contest* ofKind(int kind);
const Contest* ofCode(EActiveType code);

/// The contest of power, which the third window adds. Its kind is 9, and its stages are amounts of power.
const Contest& power();

/// The contest of each day, as the server has dealt them out. Until then day k has the kind k, and there is
/// an eighth. A day may have none.
std::map<int, Contest> upgrade_open_list();
Contest ofDay(int day);

/// The day whose contest among the type's activities has started today; 1 without one.
int getDayCanClick(std::string_view activityType);
/// False for all days once the last one is over.
bool isCurDay(int day = 1);
EActiveState getActiveState(int day);

/// Opens the screen where that kind is raised; `opening` says how. An unknown kind throws.
void jumpDiffrentModel(int kind, ModuleManager::Opening opening = {});
/// "3阶5星" of 305.
std::string stageText(std::int64_t value);
/// Where the player stands in that kind.
ActivityQueries::StageStarExp getStageStarExp(int kind);

}  // namespace Contests
