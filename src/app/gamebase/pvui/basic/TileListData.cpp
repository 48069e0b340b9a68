/*
 * Keeps the shared selection in step with the items and passes each change on to the grids that
 * show them. The data and the selection are changed before the grids are told, because they read
 * both when they refill.
 */
#include "app/gamebase/pvui/basic/TileListData.h"

#include "app/gamebase/pvui/basic/AutoHideNode.h"
#include "engine/core/Log.h"

namespace PVUI {

TileData::Grids TileData::grids() const {
  Grids grids;
  // Grids are held weakly, and those that are gone are skipped. The strong copies keep the rest
  // alive during a loop.
  for (const auto& weak : grids_)
    if (auto grid = weak.lock()) grids.push_back(std::move(grid));
  return grids;
}

void TileData::setSelected(int pos) {
  const int last = std::exchange(selected_, has(pos) ? pos : 0);
  // Both positions are refreshed, so the old item loses its mark and the new one gets it.
  updated(last);
  updated(selected_);
}

void TileData::setMinViewPos(int pos) const {
  if (!has(pos)) return refuse(pos);
  for (const auto& grid : grids()) grid->setMinViewPos(pos);
}

void TileData::inserted(int pos) {
  // The selection stays with its item: with 3 selected, an insertion at 2 makes it 4.
  if (selected_ >= pos) ++selected_;
  for (const auto& grid : grids()) grid->insert(pos);
}

void TileData::remove(int pos, bool isAction) {
  if (!has(pos)) return;
  erase(pos);
  // With 5 selected, removing 3 makes it 4, and removing 5 makes it 0.
  if (selected_ >= pos) selected_ = selected_ == pos ? 0 : selected_ - 1;
  for (const auto& grid : grids()) grid->remove(pos, isAction);
}

void TileData::updated(int pos) const {
  for (const auto& grid : grids()) grid->update(pos);
}

void TileData::replaced(int selected) {
  selected_ = selected;
  for (const auto& grid : grids()) grid->reset();
}

void TileData::refuse(int pos) { pv::Log::line("error pos: " + std::to_string(pos)); }

}  // namespace PVUI
