/*
 * Lists five schools and shows renown progress on the row of the player's own. The levels come
 * from the achievement table, which supplies both their names and their thresholds. The rows are
 * filled once, when the window opens.
 */
#include "app/modules/Player/Title/HeroPrestigeInfo.h"

#include <array>
#include <map>

#include "app/common/Lang.h"
#include "app/gamedefine/client/NameList.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "config/Achieves.h"

namespace {

/// The name of each level, by the renown that it takes: those of the achievements that ask for renown.
std::map<std::int64_t, std::string> renownLevels() {
  // The entry at 0 gives every renown from 0 up a level at or below it, which the step back in
  // showRenown relies on.
  std::map<std::int64_t, std::string> levels{{0, Lang::ClientTexts("player_renown_lowest")}};
  for (const Achieve& row : achieveReader::all())
    if (Define::ECondType{row.cond.type} == Define::ECondType::ctRenown) levels[row.cond.value] = row.name;
  return levels;
}

void showRenown(const Layout& row, std::int64_t renown) {
  const auto levels = renownLevels();
  // Finds the first level above the renown, so an exact hit counts as reached. With levels at 0,
  // 100 and 500, a renown of 100 shows the name of level 100, "100/500" and 20 percent. From 500
  // on there is no next level, and the goal stays 500.
  const auto next = levels.upper_bound(renown);
  const std::int64_t goal = next == levels.end() ? levels.rbegin()->first : next->first;
  row.setText("nameText", std::prev(next)->second);
  row.setText("numText", std::to_string(renown) + "/" + std::to_string(goal));
  row.setPercent("LoadingBar_1", 100.0 * static_cast<double>(renown) / static_cast<double>(goal));
}

}  // namespace

HeroPrestigeInfo::HeroPrestigeInfo() : Screen(ResDefine::HEROINFOPRESTIGE_LAYOUT_PATH) {}

void HeroPrestigeInfo::setUp(const std::any&) {
  ui.setVisible("tipBg", false);
  ui.onTap("tipBtn", [this] { ui.setVisible("tipBg", true); });
  ui.onTap("Panel_2", [this] { ui.setVisible("tipBg", false); });
  ui.onTap("closeBtn", [this] {
    closeView();
    openDimmedView(UIMap::HERO_INFO);
  });
  updateInfo();
}

void HeroPrestigeInfo::updateInfo() {
  // The job number picks the school's picture and name, and is compared with the player's job.
  constexpr std::array JOBS{1, 2, 3, 4, 5};
  ui.setRows("ScrollView_1", JOBS, {.layout = ResDefine::HEROINFOPREITEM_LAYOUT_PATH, .height = 76},
             [](const Layout& row, int job) {
               row.setVisible("itemBg1", job % 2 == 0);
               row.setVisible("itemBg2", job % 2 == 1);
               row.setPicture("itemImg", "Frame/heroinfo/school_" + std::to_string(job) + ".png");
               row.setText("schoolText", Define::MARTITLLAYER(job));
               const PlayerCache& player = Cache::playerCache();
               if (job == player.getHeroJob()) showRenown(row, player.getRenown());
             });
}
