/*
 * Shows a selector with the player and the team, and next to it the figure and attributes of the
 * one chosen. The choice is kept in the hero cache, not in the panel: a tap stores the id there,
 * rebuilds the rows so that the highlight follows, redraws the figure and tells the knight window
 * which row was picked. Id 0 stands for the player throughout.
 */
#include "app/modules/Hero/Components/PlainRolePanel.h"

#include "app/common/Lang.h"
#include "app/gamebase/pvui/public/ShowEntity.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Hero/HeroCache.h"
#include "app/modules/Hero/HeroHost.h"
#include "app/modules/Player/PlayerCache.h"

using Cache::heroCache;
using Cache::playerCache;

namespace {

constexpr RowOptions ROWS{.layout = "0_UIEdit/hero_plain_role_item.layout", .height = 96};

struct Entry {
  int knightId = 0;  // 0: the player
  std::string name, head;
  int level = 0;
};

// The player has to come first and the team after it in cache order, because
// HeroHost::showKnightView counts its rows the same way.
std::vector<Entry> listEntries() {
  const PlayerCache& player = playerCache();
  std::vector<Entry> entries{{0, player.getRoleName(),
                              ResDefine::getHeadPath(player.getModelId(), player.getPlayerHear()),
                              player.getLevel()}};
  for (const Knight& knight : heroCache().getTeamHeroData())
    entries.push_back({knight.id, knight.row->name, ResDefine::getHeadPath(knight.id), knight.level});
  return entries;
}

}  // namespace

PlainRolePanel::PlainRolePanel() : Component("0_UIEdit/hero_plain_role.layout") {}

void PlainRolePanel::setUp() {
  // Comes before the table is built, since each row compares its id with the cached one to decide
  // on the highlight.
  heroCache().setClickHeroId(0);
  updataHeroTable();
  showCharacter(0);
}

void PlainRolePanel::updataHeroTable() {
  int position = 0;
  ui.setRows("selector", listEntries(), ROWS, [&](const Layout& row, const Entry& entry) {
    row.setText("role_name", entry.name);
    row.setText("role_level", "LV " + std::to_string(entry.level));
    row.setPicture("head", entry.head);
    row.setVisible("chosen", entry.knightId == heroCache().getClickHeroId());
    // The increment runs while the handler is being made, so each row keeps its own number: 1 for
    // the player, 2 for the first knight. The handler outlives this call and must hold copies, not
    // references to position or entry.
    row.onTap([this, position = ++position, id = entry.knightId] { choose(position, id); });
  });
}

void PlainRolePanel::choose(int position, int knightId) {
  heroCache().setClickHeroId(knightId);
  updataHeroTable();
  showCharacter(knightId);
  // The host is null while the knight window is closed; the panel has updated itself by then and
  // needs nothing from it.
  if (HeroHost* host = HeroHost::shown()) host->showKnightView(position);
}

void PlainRolePanel::showCharacter(int knightId) {
  const PlayerCache& player = playerCache();
  // An id without a knight, such as the player's 0, gives null, and everything below then falls
  // back to the player.
  const Knight* knight = heroCache().getKnight(knightId);
  const auto model = UIPublic::newShowEntity({.modelId = knight ? knight->id : player.getModelId(),
                                              .face = ModelSkeleton::SKL_FACE_TO_SIDE_WALK,
                                              .scale = 2.2,
                                              .isNotTouch = true});
  if (!knight) model->updataModule(player.getPlayerModuleList());
  ui.setChild("hero_node", model);
  ui.setText("hero_name", knight ? knight->row->name : player.getRoleName());
  ui.setText("hero_xiuwei", Lang::ClientTexts("common_quality_text") +
                                std::to_string(knight ? knight->fightValue : player.getFightValue()));

  PropertList attributes = knight ? heroCache().getKnightProperyList(knightId) : player.getPropertList();
  for (int label = 1; label <= 9; ++label) {
    // Labels 1 to 9 map to nine consecutive slots starting at hp, so reordering PropertSlot would
    // put values under the wrong labels.
    const auto slot = static_cast<PropertSlot>(static_cast<int>(PropertSlot::hp) + label - 1);
    const auto value = static_cast<double>(attributes[slot]);
    // Slots from critRate on hold hundredths of a percent: 1250 becomes 12.5 with a percent sign.
    // The value is already a double, so the division keeps its fraction.
    ui.setText("property_text_" + std::to_string(label),
               slot >= PropertSlot::critRate ? numberText(value / 100) + "%" : numberText(value));
  }
}
