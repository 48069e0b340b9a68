/*
 * Opens and closes the detail panels and keeps what they share: the panel on show, a default
 * equipment record and the knight's id. The public functions lead to the `show` template, which
 * closes the former panel, looks up the row, builds the new panel and hands it to the message
 * layer. Calling `close` first is what keeps it to one panel at a time.
 */
#include "app/gamebase/item/ItemDetails.h"

#include "app/gamebase/item/EquipDetailPanel.h"
#include "app/gamebase/item/ItemDetailPanel.h"
#include "app/managers/Cache.h"
#include "app/managers/LayerManager.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "config/Items.h"
#include "engine/core/Log.h"

namespace PVUI {
namespace {

struct DetailsState {
  // Weak, so that this state doesn't keep a panel alive after it has left the screen.
  std::weak_ptr<pv::Node> panel;
  EquipRecord defaultRecord;
  int knightId = 0;
};

DetailsState& state() { return Cache::ofRole<DetailsState>(); }

template <class Panel, class Record, class... Options>
void show(const Record& record, Options... options) {
  // This comes before the lookup, so an unknown item still closes the panel that was open.
  close();
  const ItemRow* row = srditemReader::getItemConfig(record.wItemId);
  if (!row) return pv::Log::line("there is no item " + std::to_string(record.wItemId) + " to show");
  const auto panel = pv::make<Panel>(*row, record, options...);
  state().panel = panel;
  ModuleManager::showWindow(panel, LayerManager::layers().messageLayer);  // a fight closes all windows
}

}  // namespace

EquipRecord ownedPiece(const BagRecord& record) {
  return {
      .isHave = true, .wItemId = record.wItemId, .guid = record.guid, .inlayCanCount = record.inlayCanCount};
}

ItemRecord ownedItem(const BagRecord& record) {
  return {.isHave = true, .wItemId = record.wItemId, .count = record.count};
}

void equipBtnClick(const EquipRecord& record, EquipMode mode) { show<EquipDetailPanel>(record, mode); }

// Until `setEquipUpdataInfo` has been called, this passes a default record: not owned and with
// item id 0.
void equipBtnClick(EquipMode mode) { equipBtnClick(state().defaultRecord, mode); }

void setEquipUpdataInfo(const EquipRecord& record) { state().defaultRecord = record; }

void itemUseView(const ItemRecord& record) { show<ItemDetailPanel>(record); }

void showItemPreview(int itemId) {
  const ItemRow* row = srditemReader::getItemConfig(itemId);
  // An unknown id takes the second branch, where `show` logs it. Neither record sets `isHave`,
  // which makes the panel a preview.
  if (row && row->isEquipment())
    equipBtnClick({.wItemId = itemId});
  else
    itemUseView({.wItemId = itemId});
}

void close() {
  if (const auto panel = state().panel.lock()) panel->removeFromParent();
}

void setKnightId(int id) { state().knightId = id; }

int getKnightId() { return state().knightId; }

}  // namespace PVUI
