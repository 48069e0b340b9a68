/*
 * Lets the player mark items from the bag and break them down for points. The visibility of each
 * cell's mark is the selection itself; there is no second record of it. Whatever changes a mark
 * must therefore call updateValues, which rebuilds composeList_ and the shown total from the
 * marks. decompose sends that list, after a question if something precious is in it.
 */
#include "app/modules/HandArt/Components/EquipCompose.h"

#include "app/common/Lang.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/AlertManager.h"
#include "app/modules/HandArt/Components/HandArtWidgets.h"
#include "app/modules/HandArt/HandArtController.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Player/PlayerCache.h"

namespace {

constexpr int ALL_GRADES = 7;  // the box after those of the grades 0 to 6
constexpr int PURPLE = 3;

int skillLevel() { return Cache::handArtCache().getProgress(LifeSkill::DECOMPOSE).level; }

// Goes through the item table and not the bag, so the records come in the table's order. One item
// can be held several times, and each holding becomes a cell of its own.
std::vector<BagRecord> decomposableRecords() {
  std::vector<BagRecord> records;
  for (const ItemRow& item : srditemReader::all()) {
    if (!resolveitems::accepts(item, skillLevel())) continue;
    const auto held = Cache::packCache().rolePackCache.getAllIdItemList(item.id);
    records.insert(records.end(), held.begin(), held.end());
  }
  return records;
}

}  // namespace

EquipCompose::EquipCompose() : Screen(ResDefine::EQUIP_COMPOSE_LAYOUT_PATH) {}

void EquipCompose::setUp(const std::any&) {
  ui.onTap("close", [this] { closeView(); });
  ui.onTap("btn_decompose", [this] { decompose(); });
  for (int box = 0; box <= ALL_GRADES; ++box) qualityBox(box).onTap([this, box] { toggleQuality(box); });

  const auto progress = Cache::handArtCache().getProgress(LifeSkill::DECOMPOSE);
  HandArtWidgets::showProgress(ui, progress);
  // Comes after showProgress, which would otherwise have the last word on the bar.
  if (progress.level == 0) ui.setPercent("bar_exp", 0);
  ui.setText("txt_level", formatText("Lv.%s", progress.level));
  // The cells must exist before updateValues adds them up.
  initComposeItemList();
  updateValues();
}

void EquipCompose::initComposeItemList() {
  ui.setRows("ScrollView", decomposableRecords(),
             {.layout = ResDefine::HAND_ART_EQUIP_COMPOSE_ITEM,
              .height = 170,
              .left = 25,
              .columns = 4,
              .width = 127},
             [this](const Layout& cell, const BagRecord& record) {
               cell.setPicture("img_iconBg", ResDefine::getItemImgFrame(record.row->color));
               cell.setPicture("img_icon", ResDefine::getItemPath(record.row->icon));
               cell.setText("txt_name", record.row->name);
               cell.setText("txt_level", formatText("Lv.%s", record.row->level));
               // Taken before the cell is added, so it is this cell's own index.
               cell.onTap("img_iconBg", [this, index = cells_.size()] { toggleCell(index); });
               cells_.push_back({record, cell.get("img_selected")});
             });
  ui.setVisible("empty", cells_.empty());
}

void EquipCompose::toggleCell(std::size_t index) {
  pv::Node& mark = *cells_[index].mark;
  mark.setVisible(!mark.isVisible());
  updateValues();
}

void EquipCompose::toggleQuality(int box) {
  // The tapped box's new state is given to all that it covers. Box 3 changes itself and the cells
  // of colour 3; box 7 changes every box and every cell. Tapping a single grade leaves box 7 as it
  // was.
  const bool marks = !qualityBox(box).get("img_selected")->isVisible();
  const auto covers = [box](int grade) { return box == ALL_GRADES || box == grade; };
  for (int other = 0; other <= ALL_GRADES; ++other)
    if (covers(other)) qualityBox(other).setVisible("img_selected", marks);
  for (const Cell& cell : cells_)
    if (covers(cell.record.row->color)) cell.mark->setVisible(marks);
  updateValues();
}

/// Asks first if there is something precious among the marked items.
void EquipCompose::decompose() {
  // Reads composeList_ when it runs, not when the question is asked.
  const auto send = [this] { HandArtController::get().reqComposeEquip(composeList_); };
  // Colours from 3 upwards count as precious, and one marked item is enough.
  const bool isPrecious = std::ranges::any_of(
      cells_, [](const Cell& cell) { return cell.mark->isVisible() && cell.record.row->color >= PURPLE; });
  if (!isPrecious) return send();
  // The function uses this screen, so it is wrapped in owned in case the answer comes after the
  // screen has gone.
  AlertManager::showDefault(
      {.contentText = Lang::ClientTexts("hand_art_ask_to_resolve"), .onYes = owned(send)});
}

void EquipCompose::updateValues() {
  // Starts from the points already held, so the text shows the total afterwards and not the gain.
  // With 500 held and marked items worth 20 and 30, it shows 550.
  std::int64_t pointsAfterwards = Cache::playerCache().getRootExp();
  composeList_.clear();
  for (const auto& [record, mark] : cells_) {
    if (!mark->isVisible()) continue;
    composeList_.push_back(record.guid);
    pointsAfterwards += resolveitems::yieldOf(*record.row, skillLevel());
  }
  ui.setText("txt_getValue", Lang::ClientTexts("hand_art_resolve_value", pointsAfterwards));
}
