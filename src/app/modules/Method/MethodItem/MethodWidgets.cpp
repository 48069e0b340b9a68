/*
 * Fills named nodes of a layout that the caller passes in. The helpers keep no state of their own:
 * the data comes as arguments, and the player's own look is read from the player cache at each
 * call.
 */
#include "app/modules/Method/MethodItem/MethodWidgets.h"

#include "app/gamedefine/client/NameList.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Player/PlayerCache.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/ImageView.h"

void stretchBackdrop(const Layout& ui) {
  ui.get("Panel_1")->setContentSize({pv::winSize().width + 20, pv::winSize().height + 20});
}

std::string headPathOf(int modelId) {
  const PlayerCache& player = Cache::playerCache();
  // Any model other than the player's own is asked for with hair 0.
  return ResDefine::getHeadPath(modelId, modelId == player.getModelId() ? player.getPlayerHear() : 0);
}

void showPosition(const Layout& row, const Formation& formation, int position, const Occupants& occupants,
                  double headScale) {
  // Stripes follow the place in `posList`, not the position's number: indexes 0 and 2 count as
  // odd, 1 and 3 as even.
  const bool isOdd = (std::ranges::find(formation.posList, position) - formation.posList.begin()) % 2 == 0;
  row.setVisible("methodFiveLayerItem_bg", isOdd);
  row.setVisible("methodFiveLayerItem_bgTwo", !isOdd);
  row.setText("position", position);
  for (const Protos::CommZFPosData& occupant : occupants) {
    // A position that nobody holds still gets its stripe and number, just no head.
    if (occupant.posIdx != position) continue;
    const auto head = pv::make<pv::ImageView>();
    head->setSource(headPathOf(static_cast<int>(occupant.id)));
    head->setName("head_" + std::to_string(occupant.id));
    head->setScale(headScale);
    row.setChild("hero_node", head);
  }
}

void showBonus(const Layout& row, const std::string& prefix, const Formation::Bonus& bonus, int level) {
  row.setText(prefix + "_text", Define::PLAYER_PROPERTY_NAME(bonus.type));
  row.setText(prefix + "Num_text", "+" + std::to_string(bonus.at(level)));
}
