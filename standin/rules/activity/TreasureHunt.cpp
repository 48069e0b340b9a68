/*
 * Runs a board of closed cells under which each role has a chest of its own to find. A turn is
 * paid for, opens one cell and writes into it how many steps away the chest is. At distance 0 the
 * role gets credit and the whole board closes again. The board and the turns used are in the
 * role's progress, while the chest's cell is kept apart in its state.
 */
#include <cstdlib>

#include "rules/activity/Activities.h"
#include "rules/activity/Credit.h"
#include "schema/remote/activity.h"

using Proto::Game::IActivityProxy;

namespace standin {
namespace {

constexpr char CLOSED = '*';
constexpr std::int64_t CREDIT = 50;

/// The role's own board.
struct HiddenChest {
  // Counts from 0, row by row. -1 means that no chest is hidden, and the next turn hides one.
  std::int64_t cell = -1;
  SAVED(HiddenChest, cell);
};

/// What the next turn costs, of "free", "coins" and "ingots" in the client's numbering.
enum class Kind { free, inCoins, inIngots };
// Free turns are used up first, then those for coins. Turns for ingots have no limit.
Kind nextKind(const Activity& activity, const pv::Json& progress) {
  const auto hasLeft = [&](const char* key) {
    return activity.viewData()[key].toInteger() > progress[key].toInteger();
  };
  return hasLeft("free_time") ? Kind::free : hasLeft("gold_time") ? Kind::inCoins : Kind::inIngots;
}

std::vector<Cost> priceOf(const Activity& activity, Kind kind) {
  if (kind == Kind::free) return {};
  return {kind == Kind::inCoins ? coins(activity.viewData()["cost_gold"].toInteger())
                                : ingots(activity.viewData()["cost_diamond"].toInteger())};
}

/// Hides a chest under a closed cell, but in no corner: a hint is one digit, and from corner to corner it can
/// be ten cells. If no other cell is left, it lies under `last`.
std::int64_t hideChest(Dice& dice, const std::string& grid, std::int64_t width, std::int64_t last) {
  std::vector<std::int64_t> cells;
  const std::int64_t size = std::ssize(grid);
  for (std::int64_t cell = 0; cell < size; ++cell) {
    // A corner is at a side and also in the first or last row. With a width of 5 and 25 cells,
    // these are 0, 4, 20 and 24.
    const bool isAtSide = cell % width == 0 || cell % width == width - 1;
    const bool isCorner = isAtSide && (cell < width || cell >= size - width);
    if (grid[cell] == CLOSED && !isCorner) cells.push_back(cell);
  }
  return cells.empty() ? last : dice.pick(cells);
}

IActivityProxy::flipChest::Results flipChest(Role& role, const IActivityProxy::flipChest& ask) {
  const Activity& activity = runningActivity(role.server(), EActiveType::EActiveTypeTreasureHunt);
  const std::int64_t width = activity.viewData()["width"].toInteger(),
                     height = activity.viewData()["height"].toInteger();
  require(ask.row >= 1 && ask.row <= height && ask.col >= 1 && ask.col <= width, "没有这一格",
          Refusal::BAD_ARGUMENTS);
  pv::Json progress = progressOf(role, activity);
  std::string grid = progress["grid_data"].toText();
  // The client counts from 1: row 2, column 3 on a board 5 wide is cell 7.
  const std::int64_t cell = (ask.row - 1) * width + ask.col - 1;
  // The size is compared first, so that the cell is sure to lie within the text.
  require(std::ssize(grid) == width * height && grid[cell] == CLOSED, "这一格已经翻开了");
  const Kind kind = nextKind(activity, progress);
  // The client names the kind of price it expects. Checking this before taking anything keeps a
  // player from paying ingots for a turn he thought free.
  require(ask.type == kind, "翻格的价钱变了，请再试一次");
  take(role, priceOf(activity, kind));

  std::int64_t& chest = role.state<HiddenChest>().cell;
  // Also hides a new chest if the old cell is open or outside the board. The clicked cell is still
  // closed here, so it may be chosen.
  if (chest < 0 || chest >= std::ssize(grid) || grid[chest] != CLOSED)
    chest = hideChest(role.server().dice, grid, width, cell);
  // Steps along rows and columns: on a width of 5, chest 7 and cell 19 are 2 + 2 = 4 apart.
  const auto distance =
      static_cast<int>(std::abs(chest / width - cell / width) + std::abs(chest % width - cell % width));

  if (kind != Kind::inIngots) {
    const char* used = kind == Kind::free ? "free_time" : "gold_time";
    progress.set(used, progress[used].toInteger() + 1);
  }
  // One character per cell, so the distance must not exceed 9.
  grid[cell] = static_cast<char>('0' + distance);
  if (distance == 0) {
    changeCredit(role, CREDIT);
    grid.assign(grid.size(), CLOSED);  // the next chest
    chest = -1;
  }
  saveProgress(role, activity, progress.set("grid_data", grid));
  return {.dis = distance,
          .freeTime = static_cast<int>(progress["free_time"].toInteger()),
          .goldTime = static_cast<int>(progress["gold_time"].toInteger()),
          .credit = distance == 0 ? static_cast<int>(CREDIT) : 0};
}

}  // namespace

ACTIVITY_RULES(TreasureHunt) { server.on(flipChest); }

}  // namespace standin
