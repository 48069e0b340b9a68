/*
 * Applications from the guild cache are listed here, and each can be answered alone or all at
 * once. A sort arrow reorders the cache, not the list itself, so the new order shows only when
 * `refill` reads the cache again. `rebuild` is for a new list and forgets the selection first. The
 * selection is kept as a player's id, which lets it survive a sort that moves the row.
 */
#include "app/modules/Guild/Components/GuildApplyPage.h"

#include <algorithm>
#include <set>

#include "app/gamebase/pvui/custom/LayoutRows.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Guild/Components/GuildOperate.h"
#include "app/modules/Guild/Components/GuildWidgets.h"
#include "app/modules/Guild/GuildController.h"

namespace Protos {

// Two entries count as the same applicant even if level or power differ. The function stands in
// `Protos` so that an unqualified call with these types can find it by argument-dependent lookup.
static bool isSameEntry(const CommApplyData& a, const CommApplyData& b) { return a.actorId == b.actorId; }

}  // namespace Protos

using Cache::guildCache;
using Protos::CommApplyData;

GuildApplyPage::GuildApplyPage() : Component("0_UIEdit/guild_apply_page.layout") {}

void GuildApplyPage::setUp() {
  list_ = PVUI::newTileList<CommApplyData>(
      {.height = ui.get("ScrollView")->getContentSize().height,
       .colCount = 1,
       .itemTemplate = PVUI::rowsFrom<CommApplyData>(
           ResDefine::GUILD_APPLY_ITEM_LAYOUT_PATH,
           [this](const Layout& row, const CommApplyData& player) { fillRow(row, player); })});
  ui.setChild("ScrollView", list_);
  GuildWidgets::onSortTap(ui, "arrow_lv",
                          [](SortDirection to) { guildCache().sortApplyList(GuildApplySort::level, to); });
  GuildWidgets::onSortTap(ui, "arrow_power",
                          [](SortDirection to) { guildCache().sortApplyList(GuildApplySort::fight, to); });
  // Both buttons for everybody pass 0 where an answer to one applicant would need an id.
  ui.onTap("btnAllOK", [] { GuildController::get().joinApplyResult(true, 0); });
  ui.onTap("btnAllRefuse", [] { GuildController::get().joinApplyResult(false, 0); });
  refill();
}

void GuildApplyPage::rebuild() {
  selectedId_ = 0;
  refill();
}

void GuildApplyPage::refill() {
  const auto& players = guildCache().getAppliList();
  list_->setDataProvider(players);
  PVUI::showFerryBelow(ui, *list_);
  ui.setVisible("emptyText", players.empty());
  const auto ids = players | std::views::transform(&CommApplyData::actorId);
  for (const char* answer : {"btnAllOK", "btnAllRefuse"}) {
    ui.setEnabled(answer, !players.empty());
    // `std::ranges::includes` needs sorted ranges. The set puts the ids in ascending order,
    // whichever way the player has sorted the list.
    ui.setMeaning(answer, std::set(ids.begin(), ids.end()), std::ranges::includes);
  }
}

void GuildApplyPage::fillRow(const Layout& row, const CommApplyData& player) {
  row.setVisible("img_selected", player.actorId == selectedId_);
  row.setText("txt_lv", "Lv." + std::to_string(player.level));
  row.setText("txt_name", player.name);
  row.setText("txt_power", player.fight);
  // The id is copied because the tap comes long after `player`, a mere reference, has served to
  // fill the row.
  row.onTapAt("img_bg", [this, id = player.actorId](pv::Point place) {
    selectedId_ = id;
    // All rows are filled again, since the row selected before must lose its mark as well.
    list_->updataAllItem();
    GuildOperate::open({.type = GuildOperate::Type::applicant, .id = id, .clickPos = place});
  });
}
