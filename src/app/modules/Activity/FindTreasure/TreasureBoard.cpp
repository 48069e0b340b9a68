/*
 * Lays out a ring of prizes and runs a light along it to the one that was drawn. refresh() decides
 * what the button does, and press() acts on that. Both kinds of dig end in find(), which starts a
 * timer; step() moves the light at each tick, and on the last cell it stops the timer, claims the
 * reward and lets the prize fly. Cells are numbered alike throughout: the number gives the place,
 * the entry in `cells_` and the server's index.
 */
#include "app/modules/Activity/FindTreasure/TreasureBoard.h"

#include <algorithm>

#include "app/common/StringUtil.h"
#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/gamedefine/client/UIType.h"
#include "app/gamedefine/server/RuleDef.h"
#include "app/managers/MsgManager.h"
#include "app/managers/ResManager.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/ActivityComs.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Activity/Kit/Prizes.h"
#include "app/modules/Public/ViewEvents.h"
#include "engine/scene/Action.h"

using ActivityComs::picture;
using EventDispatcher::dispatchEvent;
using langReader::getString;
using MsgManager::showRollTipsMsg;

namespace {

// The border of a grid of 8 by 4 has 2 * 8 + 2 * 4 - 4 = 20 cells. A change to one of these
// numbers needs the others to match.
constexpr std::size_t CELLS = 20, COLUMNS = 8, ROWS = 4;
constexpr int PRESSES_BEFORE_ALL = 3;
constexpr double STEP = 0.01;  // seconds for each cell that the light passes

/// The middle of a cell, clockwise from the upper left corner.
pv::Point placeOf(std::size_t cell) {
  constexpr double left = 47, top = 372, across = 633.0 / (COLUMNS - 1), down = 317.0 / (ROWS - 1);
  // The last cells of the top, right and bottom sides: 7, 10 and 17.
  constexpr std::size_t right = COLUMNS - 1, bottom = right + ROWS - 1, corner = bottom + COLUMNS - 1;
  const auto at = [&](std::size_t column, std::size_t row) {
    return pv::Point{left + across * static_cast<double>(column), top - down * static_cast<double>(row)};
  };
  // Each side starts after the corner that ends the one before. Cell 9 is column 7, row 2; cell 12
  // is column 17 - 12 = 5 in the bottom row; cell 19 is column 0, row 1, just below the start.
  if (cell <= right) return at(cell, 0);
  if (cell <= bottom) return at(right, cell - right);
  if (cell <= corner) return at(corner - cell, ROWS - 1);
  return at(0, CELLS - cell);
}

pv::Node::Ptr newLight() {
  return PVUI::newSprite({.x = placeOf(0).x, .y = placeOf(0).y, .src = picture("findTreasure_select")});
}

}  // namespace

void TreasureBoard::setUp() {
  for (std::size_t cell = 0; cell < CELLS; ++cell)
    addChild(
        PVUI::newSprite({.x = placeOf(cell).x, .y = placeOf(cell).y, .src = picture("findTreasure_grid")}));
  light_ = newLight();
  light_->setName("light");
  addChild(light_);
  const pv::Json& entries = activity_->viewData()["data"];
  // Runs over the cells, not over the entries, so `cells_` has 20 members and find() can check
  // indexes against CELLS.
  for (std::size_t cell = 0; cell < CELLS; ++cell) addPrize(entries.at(cell).toText());

  amount_ = pv::make<DiamondLine>();
  ui.setChild("amount", amount_);
  button_ = UIPublic::newActivityButton({.width = 158,
                                         .height = 63,
                                         .src = ResManager::getUIRes(UIType::BUTTON, "btn_rec_sp4"),
                                         .font = UIPublic::artFont("button_desc2"),
                                         .onClick = [this] { press(); }});
  ui.setChild("button", button_);
}

void TreasureBoard::exited() { cancelAll(); }

/// An entry has seven fields; the second is the item, the third its amount.
void TreasureBoard::addPrize(const std::string& entry) {
  const auto fields = StringUtil::split(entry, ",");
  const auto field = [&](std::size_t index) {
    return index < fields.size() ? StringUtil::toNumber(fields[index]).value_or(0) : 0;
  };
  // the prizes are set up wrongly
  if (!entry.empty() && fields.size() != 7) showRollTipsMsg(getString(120245));
  // The place follows from the number of cells added so far, so the entries must be added in
  // order.
  const pv::Point place = placeOf(cells_.size());
  const auto cell = newItemCell({.x = place.x, .y = place.y});
  // Code 0, which a missing or unreadable field also gives, leaves the cell empty. fly() then
  // finds no item there and does nothing.
  if (const int code = ActivityJson::intOf(pv::Json(field(1))))
    cell->setItem({code, pv::Json(field(2)).toInteger()});
  addChild(cells_.emplace_back(cell), 1);
  cell->setName("prize_" + std::to_string(cells_.size()));
}

bool TreasureBoard::isRecharge() const {
  return activity_->code == EActiveType::EActiveTypeFindTreasureCharge;
}

void TreasureBoard::refresh() {
  const auto digs = Cache::activityCache().getTreaSureNum(activity_->id);
  // A missing total counts as 0, and the button then leads to where digs are earned.
  digsLeft_ = digs.totalNum.value_or(0) - digs.drawNum;
  press_ = digsLeft_ <= 0 ? Press::go : pressCount_ < PRESSES_BEFORE_ALL ? Press::dig : Press::digAll;
  button_->setText(getString(press_ == Press::dig      ? 120572
                             : press_ == Press::digAll ? 120573
                             : isRecharge()            ? 120574
                                                       : 120575));
  ui.setText("left", getString(120569, digsLeft_));  // %s hunts left
  const pv::Json& progress = Cache::activityCache().getActivityMsgById(activity_->id);
  amount_->setText(getString(isRecharge() ? 120570 : 120571, progress["inNum"].toInteger()));
  // Centres the line on 0: at a width of 200 it starts at -100. The width depends on the text, so
  // this comes after setText().
  amount_->setPositionX(-amount_->width() / 2);
}

void TreasureBoard::press() {
  if (press_ == Press::go) return openModule(isRecharge() ? ModuleType::RECHARGE : ModuleType::MALL_LIMITBUY);
  if (run_.isRunning()) return showRollTipsMsg(getString(120244));  // the hunt is under way
  if (press_ == Press::dig) return dig();
  digAll();
}

void TreasureBoard::dig() {
  ++pressCount_;
  dispatchEvent(EventType::ACTIVITY_BEGIN_FIND_TREASURE,
                {.activeCode = activity_->code,
                 .onSuccess = owned([this](const auto& drawn) { find({drawn.index}); })});
}

void TreasureBoard::digAll() {
  ++pressCount_;
  // A batch has an upper limit. Digs beyond it stay for another press.
  dispatchEvent(EventType::ACTIVITY_BEGIN_BATCH_FIND_TREASURE,
                {.activeCode = activity_->code,
                 .num = static_cast<int>(std::min<std::int64_t>(digsLeft_, Define::MOST_DIGS)),
                 .onSuccess = owned([this](const auto& drawn) { find(drawn.returnIndex); })});
}

void TreasureBoard::find(std::vector<int> prizes) {
  // Each number becomes an index into `cells_`, so -1 or 20 must go. If none is left, there is no
  // run and no claim.
  std::erase_if(prizes, [](int prize) { return prize < 0 || std::cmp_greater_equal(prize, CELLS); });
  if (prizes.empty()) return;
  steps_ = 0;
  // One full round, then on to the prize: for prize 5 the last step is 25, and 25 % 20 = 5.
  lastStep_ = CELLS + static_cast<std::size_t>(prizes.front());
  run_ = schedule([this] { step(); }, STEP);
  for (auto prize = prizes.begin() + 1; prize != prizes.end(); ++prize) fly(static_cast<std::size_t>(*prize));
}

void TreasureBoard::step() {
  const std::size_t cell = steps_ % CELLS;
  light(cell);
  // Compares the step just shown, then counts on. With a last step of 25 the light is placed 26
  // times, from step 0 to 25, which takes about a quarter of a second.
  if (steps_++ < lastStep_) return;
  run_.stop();
  // One claim is sent for a run, after a batch too. It names the activity and not the prizes.
  claimReward(activity_->code, pv::Json().set("code", static_cast<int>(activity_->code)));
  fly(cell);
}

/// The light leaves a trail behind.
void TreasureBoard::light(std::size_t cell) {
  const auto trace = newLight();
  // The trace takes the light's old place, so this must happen before the light moves on.
  trace->setPosition(light_->getPosition());
  // Each trace removes itself after 0.2 seconds. With a step every 0.01 seconds, about 20 of them
  // are visible at once.
  trace->runAction(pv::Act::sequence({pv::Act::fadeOut(0.2), pv::Act::removeSelf()}));
  addChild(trace);
  light_->setPosition(placeOf(cell));
}

void TreasureBoard::fly(std::size_t cell) const {
  if (const ItemData* prize = cells_[cell]->getItemData())
    flyPrize(prize->getItemCode(), cells_[cell]->convertToWorldSpace({}));
}
