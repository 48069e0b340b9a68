/*
 * Adds up the offline award from the cache and lays it out: three currencies as totals, the rest
 * as a row of cells. The award is read once, while the window is set up, so a later push needs a
 * newly opened window. The harvest button raises an event that the controller turns into the
 * claim; closing by the other button claims nothing.
 */
#include "app/modules/AutoFight/Components/AutoFightLoginHang.h"

#include "app/common/GlobalUtil.h"
#include "app/common/Lang.h"
#include "app/common/StringUtil.h"
#include "app/gamebase/item/ItemCell.h"
#include "app/gamebase/item/ItemDetails.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/modules/AutoFight/AutoFightCache.h"
#include "app/modules/GameGuide/GuideEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "config/Items.h"

using EventDispatcher::dispatchEvent;
using Protos::CommAwardData;

namespace {

constexpr std::size_t MAX_CELLS = 200;  // the server's counts decide how many there are
constexpr int MAX_HOURS = 24;

bool isEquipment(std::int64_t itemId) {
  const ItemRow* row = srditemReader::getItemConfig(itemId);
  return row && row->isEquipment();
}

struct Harvest {
  std::int64_t silver = 0, experience = 0, studyPoints = 0;
  std::vector<CommAwardData> items;

  /// Each piece of equipment gets a cell of its own.
  void addItem(CommAwardData award) {
    // Three swords in one award become three cells of count 1, while five potions stay one cell
    // with the number 5. The exchange hands the old count to the loop and leaves 1 in the award
    // that is copied.
    int cells = 1;
    if (isEquipment(award.id) && award.count > 1) cells = std::exchange(award.count, 1);
    // Cells beyond the limit are left out of the display, so a huge count cannot flood the list.
    for (; cells > 0 && items.size() < MAX_CELLS; --cells) items.push_back(award);
  }
};

Harvest sumUp(const std::vector<CommAwardData>& awards) {
  using enum Define::EAwardType;
  Harvest harvest;
  for (const CommAwardData& award : awards) {
    // The currency types are tested before the id, so their amounts go into the totals and make no
    // cells. An award of another type without a positive id is left out.
    if (award.type == number(qatMoney))
      harvest.silver += award.count;
    else if (award.type == number(qatExp))
      harvest.experience += award.count;
    else if (award.type == number(qatLiLian))
      harvest.studyPoints += award.count;
    else if (award.id > 0)
      harvest.addItem(award);
  }
  return harvest;
}

std::string timeAwayText(std::int64_t seconds) {
  // A negative span, which a clock difference can give, counts as 0.
  std::int64_t minutes = std::max<std::int64_t>(seconds, 0) / 60;
  // Past the limit the minutes go as well: 1500 minutes, or 25 hours, become 1440 and are shown as
  // 24 hours and 0 minutes.
  if (minutes / 60 > MAX_HOURS) minutes = MAX_HOURS * 60;
  return formatText(Lang::ClientTexts("hang_offline_text"), minutes / 60, minutes % 60);
}

void fillItem(const Layout& cell, const CommAwardData& award) {
  // This layout also serves the drop list of the place chooser, which fills the name and the coin
  // picture. Neither is wanted here.
  cell.setVisible("goodsName_text", false);
  cell.setVisible("money_item", false);
  // The amount is written on the layout, while the cell itself is always given a count of 1.
  if (award.count > 1) cell.setText("item_num", award.count);
  const int itemId = static_cast<int>(award.id);
  const auto showDetails = [itemId](ItemCell&) {
    PVUI::showItemPreview(itemId);
    return true;  // no tooltip
  };
  cell.setChild("icon",
                newItemCell({.size = 92, .item = {itemId, 1}, .onClick = showDetails, .noSwallow = true}));
}

}  // namespace

AutoFightLoginHang::AutoFightLoginHang() : Screen(ResDefine::HANG_LAYOUT_PATH_OFFHARVEST) {}

void AutoFightLoginHang::setUp(const std::any&) {
  const AutoFightCache::HangAward& reward = Cache::autoFightCache().getHangAward();
  const Harvest harvest = sumUp(reward.awards);
  ui.setText("harvest_laber", timeAwayText(reward.secondsAway));
  ui.in("exp_node").setText("exp_text", harvest.experience);
  ui.in("money_node").setText("money_text", GlobalUtil::getCountLen(harvest.silver));
  ui.in("sp_node").setText("exp_text", harvest.studyPoints);
  ui.setVisible("no_items", harvest.items.empty());
  // As many columns as items puts them all in a single row.
  ui.setRows("ScrollView", harvest.items,
             {.layout = ResDefine::HANG_LAYOUT_PATH_OFFLINEITEM,
              .height = 116,
              .columns = harvest.items.size(),
              .width = 105},
             fillItem);

  ui.onTap("close_btn", [this] { closeView(); });
  ui.onTap("harvest_btn", [this] {
    dispatchEvent(EventType::AUTO_AWARD_GET);
    closeView();
  });
}

// Tied to the end of the view and not to the harvest button, so the guide's resumption does not
// depend on a claim.
void AutoFightLoginHang::_onRealViewDestroy() { dispatchEvent(EventType::GAME_GUIDE_RESUME); }
