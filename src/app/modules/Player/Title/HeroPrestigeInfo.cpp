#include "app/modules/Player/Title/HeroPrestigeInfo.h"

#include <array>

#include "app/gamedefine/client/NameList.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Public/ViewEvents.h"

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
             });
}
