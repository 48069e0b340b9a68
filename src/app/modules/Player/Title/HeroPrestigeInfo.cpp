#include "app/modules/Player/Title/HeroPrestigeInfo.h"

#include <algorithm>
#include <array>

#include "app/common/Lang.h"
#include "app/gamedefine/client/NameList.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"

static void showRenown(const Layout& row, std::int64_t renown) {
  constexpr std::array<std::int64_t, 4> LEVELS{0, 100, 1000, 5000};
  const auto next = std::ranges::upper_bound(LEVELS, renown);
  const std::int64_t goal = next == LEVELS.end() ? LEVELS.back() : *next;
  row.setText("nameText", Lang::ClientTexts("player_renown_" + std::to_string(next - LEVELS.begin())));
  row.setText("numText", std::to_string(renown) + "/" + std::to_string(goal));
  row.setPercent("LoadingBar_1", 100.0 * static_cast<double>(renown) / static_cast<double>(goal));
}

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
