/*
 * Lists the knights who suit the building type given as the opening value. A tap runs choose,
 * which stores the id and shows that knight in place of the hint. The choose button hands the
 * stored id to the SETTLED_VILLA window through refreshView, and closes this one.
 */
#include "app/modules/Villa/Components/VillaEnterKnight.h"

#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Hero/HeroCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/Villa/Components/KnightGrid.h"
#include "app/modules/Villa/VillaCache.h"

VillaEnterKnight::VillaEnterKnight() : Screen(ResDefine::VILLA_SELECTKNIGHTLAYER_LAYOUT) {}

void VillaEnterKnight::setUp(const std::any& values) {
  const auto& estate = Cache::villaCache();
  const auto knights = estate.getSettledKnightList(estate.getVillBuildHobby(valuesOf<int>(values)));
  ui.onTap("btn_back", [this] { closeView(); });
  ui.onTap("btn_choose", [this] {
    refreshView(UIMap::SETTLED_VILLA, selectKnightId_);
    closeView();
  });
  ui.setVisible("chosen_knight", false);
  ui.setVisible("nobody", knights.empty());
  ui.setVisible("choose_hint", !knights.empty());
  listKnights(ui, "knights", knights, [this](int id) { choose(id); });
}

// Runs again for each tap, so the last knight tapped is the one that is handed over.
void VillaEnterKnight::choose(int knightId) {
  selectKnightId_ = knightId;
  ui.setVisible("choose_hint", false);
  ui.setVisible("chosen_knight", true);
  ui.setText("chosen_name", HeroCache::getKnightNameById(knightId));
  ui.setPicture("chosen_head", ResDefine::getHeadPath(knightId));
}
