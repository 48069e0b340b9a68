/*
 * Builds a board for a road of prizes and, around it, the next and final prize, the spending line
 * and the buttons. `setUp` reads the fixed data once, and its widgets must exist before `refresh`
 * fills them from the player's progress. `refresh` works out the position and the claimed cells
 * first, because the board, the distances and the buttons all depend on them. Positions count from
 * 1, with 0 for the start and `GridBoard::END` for past the road, so cell n lies at index n - 1 of
 * `cells_`.
 */
#include <algorithm>

#include "app/common/langReader.h"
#include "app/gamebase/pvui/extends/Particle.h"
#include "app/gamebase/pvui/public/GameButton.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/GridGame/GridBoard.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Activity/Kit/DiamondLine.h"
#include "app/modules/Activity/Kit/RewardButton.h"
#include "app/modules/Public/ViewEvents.h"

using langReader::getString;
using pv::Json;

namespace {

/// The road has no place for further ones.
std::vector<GridCell> cellsOf(const Json& data) {
  std::vector<GridCell> cells;
  for (const Json& entry : data.list()) {
    if (cells.size() == GridBoard::CELLS) break;
    // The cell is added before its type is known. An entry of another type, or an item without
    // rewards, thus stays an empty cell, and the entries after it keep their numbers.
    GridCell& cell = cells.emplace_back();
    const auto rewards = ActivityJson::rewardsOf(entry["rewards"]);
    if (entry["type"] == Json(1) && !rewards.empty())
      cell = {.type = GridCell::item, .reward = rewards.front()};
    else if (entry["type"] == Json(2))
      cell = {.type = GridCell::rebate, .percent = entry["rebate"].toNumber()};
  }
  return cells;
}

/// A road of prizes. Players earn their steps by spending diamonds, or by recharging.
class GridGameLayer : public ActivityPage {
 public:
  explicit GridGameLayer(ActivityPtr activity)
      : ActivityPage(std::move(activity), "0_UIEdit/activity_grid_game.layout") {}

 private:
  void setUp() override;
  void refresh() override;
  void addButtons();
  void showNextPrice(int position);
  // Decides both the word used in the texts and the window that the go button opens, so the two
  // agree.
  bool isSpending() const { return viewData()["type"] == Json(1); }
  std::string kindWord() const { return getString(isSpending() ? 120445 : 120446); }

  // The board gets a copy of its own; this one serves the search for the next prize and for
  // claimable cells.
  std::vector<GridCell> cells_;
  std::shared_ptr<GridBoard> board_;
  std::shared_ptr<ItemCell> next_;
  std::shared_ptr<PVUI::Label> percent_;
  std::shared_ptr<DiamondLine> spent_;
  pv::Node::Ptr go_, claim_;
};

void GridGameLayer::setUp() {
  cells_ = cellsOf(viewData()["data"]);
  ui.setText("title", getString(120440));  // title: a hunt for ingots
  ui.setChild("time", ActivityComs::newTimePlate({}, activity()));
  board_ = pv::make<GridBoard>(cells_);
  ui.setChild("board", board_);

  const std::string frame = ResManager::getRes(ResType::FIRST_RECHARE, "gift_frame");
  const auto addCell = [&](const char* place) {
    const auto cell = newItemCell();
    cell->setBgSrc(frame);
    ui.setChild(place, cell);
    return cell;
  };
  ui.setText("nextTitle", getString(120442));  // next prize
  next_ = addCell("next");
  percent_ = UIPublic::newFightUiLabel({.anchorPoint = PVUI::POINT_CENTER});
  ui.setChild("percent", percent_);
  ui.setText("finalTitle", getString(120443));  // final prize
  const auto last = addCell("final");
  // The final prize is filled in only if the list reaches the thirtieth cell and that cell holds
  // an item. A shorter list or a rebate at the end leaves the slot without one.
  if (cells_.size() == GridBoard::CELLS && cells_.back().type == GridCell::item)
    last->setItem(cells_.back().shown());

  // a step for every %s %s ingots
  ui.setText("cost", getString(120441, kindWord(), viewData()["cost"].toInteger()));
  spent_ = pv::make<DiamondLine>();
  ui.setChild("spent", spent_);
  addButtons();
}

void GridGameLayer::addButtons() {
  // The word is passed five times because the values fill the text by position; their order must
  // match the text.
  const std::string kind = kindWord();
  ui.setChild("help", UIPublic::newHelpButton(
                          {.width = 300,
                           .text = getString(120444, kind, viewData()["cost"].toInteger(),  // the rules
                                             viewData()["num"].toInteger(), kind, kind, kind, kind)}));
  go_ = newRowButton({.width = 140,
                      .height = 55,
                      .text = getString(2071014),  // go
                      .onClick = isSpending() ? openShop : openRecharge});
  ui.setChild("go", go_);
  // The empty record names no cell, so the claim is not tied to one place on the road.
  const auto claimAll = [this] { claim(Json::Record()); };
  claim_ = UIPublic::newButtonType3(
      {.anchorPoint = PVUI::POINT_CENTER, .text = getString(2081502), .onClick = claimAll});  // claim
  claim_->setScale(0.85);
  PVUI::newParticleSquare({.node = claim_});
  ui.setChild("claim", claim_);
}

void GridGameLayer::refresh() {
  const auto walked = Cache::activityCache().getDailyRecharge(activity().id);
  // The range is checked before the cast to int. A walked value of 30 stays 30, while 31 or -1
  // becomes `END`, which counts as having passed the whole road.
  const int position =
      walked.data >= 0 && walked.data <= GridBoard::CELLS ? static_cast<int>(walked.data) : GridBoard::END;
  const std::int64_t stepsLeft = viewData()["num"].toInteger() - walked.num;
  std::vector<int> claimed;
  for (const Json& cell : progress()["hadGet"].list()) claimed.push_back(ActivityJson::intOf(cell));

  board_->show(position, claimed);
  showNextPrice(position);
  // %s squares to go
  ui.setText("finalDistance", getString(120449, std::max(0, GridBoard::CELLS - position)));
  spent_->setText(getString(120447, kindWord(), walked.cost));  // %s in this round: %s
  ui.setText("steps", getString(120448, stepsLeft));            // %s steps left today
  // The price of a step matters only while the road goes on and steps are left today. Once none
  // are left, the line with the steps moves up or down into the place of the hidden one.
  ui.setVisible("cost", position < GridBoard::CELLS && stepsLeft > 0);
  ui.get("steps")->setPositionY(ui.get(stepsLeft > 0 ? "stepsPlace" : "cost")->getPositionY());

  bool canClaim = false;
  // The smaller bound keeps the index valid: at position 31 with 30 cells the loop ends at cell
  // 30, and with an empty list it doesn't run. One passed, unclaimed reward is enough.
  for (int cell = 1; cell <= std::min<int>(position, std::ssize(cells_)); ++cell)
    canClaim |= cells_[cell - 1].hasReward() && std::ranges::count(claimed, cell) == 0;
  // The two buttons take turns: claiming comes first, and go returns when nothing is left to
  // claim.
  claim_->setVisible(canClaim);
  go_->setVisible(!canClaim);
}

/// Shows the first reward ahead and its distance; without one, the distance of the last cell.
void GridGameLayer::showNextPrice(int position) {
  // From position 4, with cells 5 and 6 empty and an item on 7, the search stops at 7 and the
  // distance is 3.
  int next = position + 1;
  while (next <= std::ssize(cells_) && !cells_[next - 1].hasReward()) ++next;
  // At position 30 the search starts at 31 and falls back to 30, so a prize on the last cell stays
  // in view with distance 0.
  if (next > std::ssize(cells_)) next = GridBoard::CELLS;
  // The fallback can point past a list of fewer than thirty cells; an empty cell then hides the
  // prize.
  const GridCell cell = next <= std::ssize(cells_) ? cells_[next - 1] : GridCell();
  next_->setVisible(cell.hasReward());
  next_->setItem(cell.shown());
  percent_->setText(cell.type == GridCell::rebate ? numberText(cell.percent) + "%" : "");
  ui.setText("nextDistance", getString(120449, std::max(0, next - position)));  // %s squares to go
}

ACTIVITY_PAGE(GridGameLayer, {.activeTemplate = EActiveTemplate::EACtiveTemplateGridTreasure});

}  // namespace
