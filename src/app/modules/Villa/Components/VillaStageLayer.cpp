/*
 * Builds two places for each level of the practice stage, and dispatches an event when a place is
 * to be filled or its knight recalled. Who stands where is looked up in the villa cache by
 * position. places_ then remembers each layout by its knight, so that an update with a knight's id
 * can refresh one display of experience without building the rows anew.
 */
#include "app/modules/Villa/Components/VillaStageLayer.h"

#include <numeric>

#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Hero/HeroCache.h"
#include "app/modules/Hero/KnightWidgets.h"
#include "app/modules/Villa/Components/KnightGrid.h"
#include "app/modules/Villa/VillaCache.h"
#include "app/modules/Villa/VillaEvents.h"

using namespace EventType;
using Cache::villaCache;
using EventDispatcher::dispatchEvent;

namespace {

constexpr int STAGE = number(Define::EVILLAHOUSETYPE::stage);
constexpr int NOBODY = 1001;  // the model of the silhouette
constexpr RowOptions ROWS{.layout = ResDefine::VILLA_STAGEITEMVIEW_LAYOUT_PATH, .height = 314};

/// 0 for an empty place.
int knightAt(int pos) {
  int id = 0;
  for (const auto& posted : villaCache().getStageKnightData())
    if (posted.pos == pos) id = static_cast<int>(posted.id);
  return id;
}

void recall(int pos) {
  const int knightId = knightAt(pos);
  if (knightId == 0) return MsgManager::showRollTipsMsg("此位置未派遣侠客");
  dispatchEvent(VILLA_RECALLKNIGHT,
                {.knightId = knightId, .slot = villaCache().getSlotByBuildId(STAGE).value_or(0), .pos = pos});
}

void fillPlace(const Layout& place, int pos) {
  const int knightId = knightAt(pos);
  // An entry that carries the id of the silhouette counts as free, just like no entry at all.
  const bool isFree = knightId == 0 || knightId == NOBODY;
  place.setChild("figure", newKnightFigure(isFree ? NOBODY : knightId, !isFree, 1.2));
  place.setVisible("free", isFree);
  place.setVisible("practising", !isFree);
  place.setVisible("btn_recall", !isFree);
  place.onTap("btn_post", [pos] { dispatchEvent(VILLA_OPENMODULE, {.index = 4, .pos = pos}); });
  place.onTap("btn_recall", [pos] { recall(pos); });
}

}  // namespace

VillaStageLayer::VillaStageLayer() : Screen(ResDefine::VILLA_STAGELAYER_LAYOUT_PATH) {}

void VillaStageLayer::setUp(const std::any&) {
  ui.onTap("btn_close", [this] { closeView(); });
  updateView({});
}

void VillaStageLayer::updateView(const std::any& values) {
  if (values.has_value()) return showExperienceOf(valuesOf<int>(values));
  // Drops the layouts of the former rows, so that the id of a knight who has left no longer leads
  // to a place.
  places_.clear();
  const int level = villaCache().getVillLevelByBuildId(STAGE);
  std::vector<int> neededLevels(static_cast<std::size_t>(VillaCache::getLobbyMaxLevel()));
  // Each row holds the stage level that opens it, counted from 0: a highest lobby level of 3 gives
  // the rows 0, 1 and 2.
  std::iota(neededLevels.begin(), neededLevels.end(), 0);
  ui.setRows("rows", neededLevels, ROWS, [this, level](const Layout& row, int neededLevel) {
    const bool isOpen = level >= neededLevel;
    row.setVisible("shade", !isOpen);
    row.setVisible("open_text", !isOpen);
    row.setText("open_text", formatText("练武场%s开启", neededLevel));
    for (const int side : {1, 2}) {
      const Layout place = row.in("place_" + std::to_string(side));
      place.root()->setVisible(isOpen);
      if (!isOpen) continue;
      // Positions start at 1 and run on from row to row: level 0 has 1 and 2, level 2 has 5 and 6.
      const int pos = 2 * neededLevel + side;
      fillPlace(place, pos);
      // The place must be in the map before showExperienceOf() looks for it. Empty places share
      // the key 0, so the map keeps only the last of them.
      places_[knightAt(pos)] = place;
      showExperienceOf(knightAt(pos));
    }
  });
}

// An id that the hero cache doesn't know, or that has no place here, is passed over silently.
void VillaStageLayer::showExperienceOf(int knightId) {
  const Knight* knight = Cache::heroCache().getKnight(knightId);
  const auto place = places_.find(knightId);
  if (knight && place != places_.end()) showExperience(place->second, "exp", *knight);
}
