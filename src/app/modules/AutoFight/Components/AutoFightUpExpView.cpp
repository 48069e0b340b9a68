/*
 * Leads the player from a dungeon to a tier of floors and on to a preview of its drops, and
 * collects the choice in `place_`. Choosing a dungeon also chooses its first tier, and choosing a
 * tier shows its drops, so each step runs the ones after it. Nothing is sent until the confirm
 * button raises the event with `place_`; the close and cancel buttons drop the choice.
 */
#include "app/modules/AutoFight/Components/AutoFightUpExpView.h"

#include "app/common/Lang.h"
#include "app/common/StringUtil.h"
#include "app/gamebase/item/ItemCell.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/SceneTier/SceneTierCache.h"
#include "config/Dungeons.h"
#include "config/Items.h"

using Define::EAwardType;
using EventDispatcher::dispatchEvent;
using Lang::ClientTexts;

namespace {

constexpr RowOptions CHOICE_ROWS{.layout = ResDefine::HANG_LAYOUT_PATH_OFFSELECTITEM, .height = 50};

/// Dungeon 0 is the first row, which stands for no choice.
std::string nameOf(int fubenId) {
  return fubenId == 0 ? ClientTexts("hang_text_name") : fubensReader::getFubenNameById(fubenId);
}

/// One piece of equipment stands for all of its level.
std::string umbrellaNameOf(int itemId) {
  const ItemRow* row = srditemReader::getItemConfig(itemId);
  // An item without a row gets an empty name, but its cell is still shown.
  if (!row) return "";
  return row->isEquipment() ? formatText(ClientTexts("hang_equip_name"), row->level) : row->name;
}

void fillDrop(const Layout& cell, const Cost& drop) {
  // Id 0 means a currency, told apart by its type; the coin picture belongs to those drops alone.
  cell.setVisible("money_item", drop.id == 0);
  if (drop.id != 0) {
    cell.setChild("icon", newItemCell({.size = 92, .item = {drop.id, 1}, .noSwallow = true}));
    return cell.setText("goodsName_text", umbrellaNameOf(drop.id));
  }
  const bool isSilver = drop.type == Define::number(EAwardType::qatMoney);
  if (!isSilver && drop.type != Define::number(EAwardType::qatYuanbao)) return;
  cell.setText("goodsName_text", isSilver ? "银币" : "元宝");
  cell.setPicture("money_item", ResDefine::getCoinPath(drop.type));
  cell.get("money_item")->setScale(1.8);  // these two pictures are small
}

}  // namespace

AutoFightUpExpView::AutoFightUpExpView() : Component(ResDefine::HANG_LAYOUT_PATH_OFFLINE) {}

void AutoFightUpExpView::setUp() {
  ui.centre();
  ui.onTap("OffLine_btn_help", [this] { toggle("hang_explain"); });
  ui.onTap("duplicateChoose_btn", [this] {
    // The list is filled at each tap, before it is shown or hidden, so it follows the floors
    // passed since and marks the current row.
    listDungeons();
    toggle("ListView_duplicate");
  });
  ui.onTap("tierChoose_btn", [this] {
    listTiers();
    toggle("ListView_tier");
  });
  ui.onTap("close_btn", [] { closeModule(ModuleType::AUTO_FIGHT); });
  ui.onTap("OffLine_btn_cancle", [] { closeModule(ModuleType::AUTO_FIGHT); });
  ui.onTap("OffLine_btn_ensure", [this] {
    // The event goes out before the module closes, while this view and its `place_` still exist.
    dispatchEvent(EventType::AUTO_UPLOADDATA, place_);
    closeModule(ModuleType::AUTO_FIGHT);
  });
}

void AutoFightUpExpView::toggle(std::string_view name) { ui.setVisible(name, !ui.get(name)->isVisible()); }

void AutoFightUpExpView::listDungeons() {
  std::vector<int> dungeons{0};
  for (const auto& [fubenId, floor] : Cache::sceneChooseCache().getFuBenData()) dungeons.push_back(fubenId);
  ui.setRows("ListView_duplicate", dungeons, CHOICE_ROWS, [this](const Layout& row, int fubenId) {
    row.setText("sence_text", nameOf(fubenId));
    // An empty `selectedRow_` equals no id, not even 0, so no row is marked until the player has
    // picked one.
    row.setVisible("sence_bg", selectedRow_ == fubenId);
    row.onTap([this, fubenId] { chooseDungeon(fubenId); });
  });
}

void AutoFightUpExpView::listTiers() {
  // The tiers are those of the dungeon in `place_`, the one that would be sent, and not of the
  // marked row.
  ui.setRows("ListView_tier", AutoFightCache::getTierByMaxLayer(place_.fubenId), CHOICE_ROWS,
             [this](const Layout& row, const AutoFightCache::TierRow& tier) {
               row.setText("sence_text", tier.text);
               row.setVisible("sence_bg", place_.floorIdx == tier.floorIdx);
               // The tier is copied into the handler, because the list it comes from is a
               // temporary and a tap comes later.
               row.onTap([this, tier] { chooseTier(tier); });
             });
}

void AutoFightUpExpView::chooseDungeon(int fubenId) {
  // Kept apart from `place_` because a row without tiers, such as one that stands for no choice,
  // can be marked without becoming a place to send.
  selectedRow_ = fubenId;
  ui.setVisible("ListView_duplicate", false);
  ui.setText("duplicateChoose_imgText", nameOf(fubenId));
  ui.setVisible("fuben_node", true);
  const auto tiers = AutoFightCache::getTierByMaxLayer(fubenId);
  if (tiers.empty()) return;  // the choice before stays
  place_.fubenId = fubenId;
  // Starting again at the first tier keeps the pair valid: an index of 5 from the dungeon before
  // might not exist in this one.
  chooseTier(tiers.front());
}

void AutoFightUpExpView::chooseTier(const AutoFightCache::TierRow& tier) {
  place_.floorIdx = tier.floorIdx;
  ui.setVisible("ListView_tier", false);
  ui.setText("tierChoose_imgText", tier.text);
  showDrops(tier.scriptdropId);
}

void AutoFightUpExpView::showDrops(int dropId) {
  const std::vector<Cost> drops = AutoFightCache::getHangMapInfoByUid(dropId);
  if (drops.empty()) return;
  ui.setVisible("no_drops", false);
  // One column for each drop gives a single row, so the list grows sideways.
  ui.setRows("ScrollView_get", drops,
             {.layout = ResDefine::HANG_LAYOUT_PATH_OFFLINEITEM,
              .height = 140,
              .columns = drops.size(),
              .width = 130},
             fillDrop);
}
