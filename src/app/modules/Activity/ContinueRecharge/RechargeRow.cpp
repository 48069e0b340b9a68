/*
 * Fills a row of recharge rewards and lets the player claim them by tapping. RechargeRow makes a
 * fixed number of cells, places them in its layout in setUp and hands each its reward in setState.
 * A cell keeps a copy of what it shows, and the tap handler reads that copy, so the same cell can
 * serve one reward after another.
 */
#include "app/modules/Activity/ContinueRecharge/RechargeRow.h"

#include "app/gamebase/item/ItemCell.h"
#include "app/gamebase/pvui/extends/Particle.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Activity/Kit/ActivityPage.h"

void RechargeCell::build() {
  const auto claimIt = [this](ItemCell&) {
    // In any other state a tap sends no claim.
    if (content_.state == RewardState::claimable)
      claimReward(content_.code, pv::Json().set("condt", content_.condt));
    return false;  // the tooltip opens, too
  };
  cell_ = newItemCell({.size = size_, .onClick = claimIt});
  addChild(cell_);
  sparks_ = PVUI::newParticleSquare({.node = cell_});
  // The stamp grows with the cell: a size of 48 would give a scale of 0.5.
  stamp_ =
      PVUI::newSprite({.src = ResManager::getRes(ResType::PUBLIC, "text_word_claimed"), .scale = size_ / 96});
  addChild(stamp_);
}

void RechargeCell::show(const std::optional<RechargeReward>& content) {
  setVisible(content.has_value());
  // A hidden cell keeps its former content_, which the next reward replaces as a whole.
  if (!content) return;
  content_ = *content;
  cell_->setItem(content_.reward);
  cell_->setOpacity(content_.state == RewardState::claimed ? 90 : 255);
  sparks_->setVisible(content_.state == RewardState::claimable);
  stamp_->setVisible(content_.state == RewardState::claimed);
}

RechargeRow::RechargeRow(const char* layoutPath, std::size_t cells, double cellSize) : Component(layoutPath) {
  for (std::size_t i = 0; i < cells; ++i) cells_.push_back(pv::make<RechargeCell>(cellSize));
}

void RechargeRow::setUp() {
  // The places in the layout count from 1, so cells_[0] goes to "cell_1".
  for (std::size_t i = 0; i < cells_.size(); ++i) ui.setChild("cell_" + std::to_string(i + 1), cells_[i]);
}

void RechargeRow::setState(const RechargeRowData& row) {
  ui.setText("title", row.title);
  // Goes through the cells, not the rewards: with four cells, two rewards hide the last two cells,
  // and of six rewards the first four are shown.
  for (std::size_t i = 0; i < cells_.size(); ++i)
    cells_[i]->show(i < row.rewards.size() ? row.rewards[i] : std::nullopt);
}
