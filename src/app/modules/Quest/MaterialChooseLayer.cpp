/*
 * Lets the player pick which bag item to hand in for a quest. Opening it reads the quest's id from
 * the values, turns its target items into needs and asks the bag for candidates, which fill a grid
 * of four columns. A tap stores an index in `selected_`, and the submit button dispatches that
 * candidate and closes the window. It also closes by itself once the quest needs no items.
 */
#include "app/modules/Quest/MaterialChooseLayer.h"

#include "app/common/Lang.h"
#include "app/gamebase/pvui/basic/TouchLayer.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/LayerManager.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Quest/QuestEvents.h"
#include "app/modules/Quest/QuestExecution.h"
#include "config/Quests.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/ScrollView.h"

namespace {

constexpr std::size_t COLUMNS = 4;
constexpr double ROW_HEIGHT = 117.5;
constexpr const char* GRID = "ScrollView_1";

PackRoleCache& bag() { return Cache::packCache().rolePackCache; }

}  // namespace

MaterialChooseLayer::MaterialChooseLayer() { setLayer(LayerManager::layers().windowLayer); }

pv::Node::Ptr MaterialChooseLayer::_initRealView(const std::any& values) {
  const auto shade = PVUI::newTouchLayer(
      {.width = pv::winSize().width, .height = pv::winSize().height, .showColor = {0, 0, 0, 128}});
  shade->setName("material_chooser");
  ui_ = Layout::load(ResDefine::TASK_LAYOUT_PATH_MATERIAL_LAYER);
  ui_.centre();
  shade->addChild(ui_.root());
  ui_.onTap("Material_btn_close", [this] { closeView(); });
  ui_.onTap("Material_btn", [this] { submitBtnFunc(); });

  // Set before listening, because `onQuestsChanged` checks this quest.
  questId_ = valuesOf<EventType::QuestOpenMaterial>(values).questId;
  listen(EventType::QUEST_PANEL_UPDATE, &MaterialChooseLayer::onQuestsChanged);
  std::vector<PackRoleCache::Need> needs;
  for (const Cost& item : QuestReader::getTaskTargetItem(questId_))
    needs.push_back({item.id, static_cast<int>(item.count)});
  updateTask(bag().getQuestSubmitItemInfo(needs));
  return shade;
}

void MaterialChooseLayer::updateTask(std::vector<Candidate> candidates) {
  // Stored before the rows are built, since the row builder and later the taps find candidates by
  // index in this member.
  candidates_ = std::move(candidates);
  std::vector<std::size_t> rowStarts;
  // Nine candidates give the row starts 0, 4 and 8. The last row then shows `item1` and hides the
  // other three cells.
  for (std::size_t first = 0; first < candidates_.size(); first += COLUMNS) rowStarts.push_back(first);

  ui_.setRows(GRID, rowStarts, {.layout = ResDefine::TASK_LAYOUT_PATH_MATERIAL_ITEM, .height = ROW_HEIGHT},
              [this](const Layout& row, std::size_t first) {
                for (std::size_t index = first; index < first + COLUMNS; ++index) {
                  const Layout cell = row.in("item" + std::to_string(index - first + 1));
                  cell.root()->setVisible(index < candidates_.size());
                  if (index >= candidates_.size()) continue;
                  // `selectItem` and `submitBtnFunc` use one index for `cells_` and `candidates_`,
                  // so cells are appended in the candidates' order and hidden ones are left out.
                  createItem(cells_.emplace_back(cell), candidates_[index].data);
                  cell.onTap([this, index] { selectItem(index); });
                }
              });
  const auto grid = ui_.get<pv::ScrollView>(GRID);
  // The grid bounces only if its rows fill at least its visible height.
  grid->setBounceEnabled(ROW_HEIGHT * static_cast<double>(rowStarts.size()) >= grid->getContentSize().height);
  ui_.setVisible("no_items", candidates_.empty());
  ui_.get("Material_btn")->setDiscolored(candidates_.empty());
}

void MaterialChooseLayer::createItem(const Layout& cell, const BagRecord& item) {
  const ItemRow& row = *item.row;
  // Without a frame for the colour, the cell keeps the picture from its layout.
  if (const std::string frame = Define::ITEM_COLOR_FRAME_BG(row.color); !frame.empty())
    cell.setPicture("frameBg", frame);
  cell.setPicture("itemIcon", ResDefine::getItemPath(row.icon));
  cell.setText("lvText", row.isEquipment() ? "Lv." + std::to_string(row.level) : "");
  // Items other than equipment get -1, which hides the gem icon. Equipment with 0 gems still shows
  // one, with the picture for 0.
  const int gems = row.isEquipment() ? bag().getEquipGemCountByGuid(item.guid) : -1;
  cell.setVisible("lvIcon", gems >= 0);
  if (gems >= 0) cell.setPicture("lvIcon", formatText(ResDefine::COMMON_IMG_GEM, gems));
}

void MaterialChooseLayer::selectItem(std::size_t index) {
  // A touch that lands while the grid is scrolling does not change the choice.
  if (ui_.get<pv::ScrollView>(GRID)->isScrolling()) return;
  selected_ = index;
  for (std::size_t i = 0; i < cells_.size(); ++i) cells_[i].setVisible("selectImg", i == index);
}

void MaterialChooseLayer::submitBtnFunc() {
  // Without a choice the window stays open and only a tip appears.
  if (!selected_) return MsgManager::showRollTipsMsg(Lang::ClientTexts("quest_turn_item_nil"));
  const Candidate& chosen = candidates_[*selected_];
  // Dispatched before closing, while `chosen` still refers to an element of this window's
  // `candidates_`.
  EventDispatcher::dispatchEvent(EventType::QUEST_TURNIN_ITEM, {chosen.data.guid, chosen.needCount});
  closeView();
}

void MaterialChooseLayer::onQuestsChanged() {
  // Runs on each `QUEST_PANEL_UPDATE`, so the window doesn't linger when the quest has moved on by
  // other means.
  if (!needsItems(questId_)) closeView();
}
