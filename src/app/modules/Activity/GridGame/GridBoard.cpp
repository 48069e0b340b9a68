/*
 * Draws a road of numbered cells with their rewards and walks the player's marker along it.
 * build() places the rewards and the marker; show() then marks the rewards as reached or claimed
 * and sends the marker to the player's position. Cell numbers index PLACES, where 0 is the start.
 * build() must come before show(), which needs the marker.
 */
#include "app/modules/Activity/GridGame/GridBoard.h"

#include <algorithm>

#include "app/gamebase/item/HuntForTreasureItemCell.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/custom/CustomPhoto.h"
#include "app/gamebase/pvui/extends/Particle.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Activity/ActivityComs.h"
#include "app/modules/Player/PlayerCache.h"
#include "engine/scene/Action.h"

using ActivityComs::picture;
using ResManager::getRes;

namespace {

constexpr int REBATE_ITEM = 30311055;
constexpr double STEP = 0.25;  // seconds for a cell

/// The places of the cells on the picture of the map, from the start to the end.
constexpr pv::Point PLACES[GridBoard::END + 1] = {
    {52, 425},  {50, 360},  {50, 290},  {50, 215},  {50, 145},  {55, 66},   {138, 59},  {221, 64},
    {221, 142}, {146, 155}, {146, 225}, {146, 295}, {144, 362}, {158, 440}, {237, 446}, {308, 446},
    {382, 446}, {446, 446}, {518, 430}, {522, 355}, {522, 278}, {522, 203}, {522, 130}, {537, 53},
    {605, 54},  {679, 64},  {680, 150}, {614, 180}, {614, 256}, {614, 336}, {614, 408}, {616, 463}};

// The marker's position is 100 above the cell because its picture hangs down from there.
pv::Point aboveCell(int number) { return PLACES[number] + pv::Point{0, 100}; }

}  // namespace

CellItem GridCell::shown() const {
  if (type == item) return reward;
  if (type == empty) return {};
  ItemData rebateItem(REBATE_ITEM);
  rebateItem.setBindState(false);
  return rebateItem;
}

void GridBoard::build() {
  addChild(PVUI::newSprite({.anchorPoint = PVUI::POINT_LEFT_BOTTOM, .src = picture("gridGame_map")}));
  int number = 0;
  for (const GridCell& cell : cells_) {
    // Counts before the test, so the first entry is cell 1 and cells without a reward still take
    // up a number.
    ++number;
    if (cell.hasReward()) addCell(number, cell);
  }
  addMarker();
}

void GridBoard::addCell(int number, const GridCell& cell) {
  const ItemCellParams params{.x = PLACES[number].x, .y = PLACES[number].y, .item = cell.shown()};
  // A rebate cell also gets its percentage. The last cell differs in size and background only.
  const auto node =
      cell.type == GridCell::rebate ? newHuntForTreasureItemCell(params, cell.percent) : newItemCell(params);
  const bool isLast = number == CELLS;
  node->setScale(isLast ? 0.9 : 0.8);
  node->setBgSrc(isLast ? getRes(ResType::PUBLIC, "active_item_bg") : picture("gridGame_kuan"));
  // A claimed item fades, and its stamp would be lost on the road.
  addChild(PVUI::newSprite({.x = PLACES[number].x,
                            .y = PLACES[number].y,
                            .src = picture("gridGame_kuan"),
                            .scale = isLast ? 0.9 : 0.8}));
  addChild(node);
  const auto stamp = PVUI::newSprite({.x = PLACES[number].x,
                                      .y = PLACES[number].y,
                                      .src = getRes(ResType::PUBLIC, "text_word_claimed"),
                                      .scale = 0.7});
  addChild(stamp, 1);
  // The number is stored because `marks_` skips cells without a reward, so an index there is not a
  // cell number.
  marks_.push_back({number, node, PVUI::newParticleSquare({.node = node}), stamp});
  // Sparks and stamp stay hidden until show() knows the position and the claims.
  marks_.back().sparks->setVisible(false);
  stamp->setVisible(false);
}

/// Adds the player's marker. Its picture hangs from the marker's position, so that its tip points at the
/// cell.
void GridBoard::addMarker() {
  const auto ring =
      PVUI::newSprite({.anchorPoint = PVUI::POINT_CENTER_BOTTOM, .src = picture("gridGame_light")});
  // The ring is anchored at the middle of its lower edge. Half a turn around that point makes it
  // hang below its position.
  ring->setRotation(180);
  const pv::Point middle{ring->getContentSize().width / 2, 42};
  const PlayerCache& player = Cache::playerCache();
  const auto photo = PVUI::CustomPhoto::createCircular({.x = middle.x,
                                                        .y = middle.y,
                                                        .scale = 0.82,
                                                        .isKingNode = true,
                                                        .defaultSrc = player.getHeadPath(),
                                                        .actorId = player.getActorId(),
                                                        .serverId = player.getServerId(),
                                                        .playerName = player.getRoleName(),
                                                        .photo = player.getPhoto(),
                                                        .backStyle = {.src = ""},
                                                        .maskStyle = {.src = ""}});
  const auto tip =
      PVUI::newSprite({.x = middle.x, .y = middle.y + 30, .src = getRes(ResType::ANSWER, "my_here_tip")});
  // The photo and the tip turn with the ring, so another 180 degrees bring them upright again.
  photo->setRotation(180);
  tip->setRotation(180);
  ring->addChild(
      PVUI::newSprite({.x = middle.x, .y = middle.y, .src = getRes(ResType::ANSWER, "position_bk")}));
  ring->addChild(photo);
  ring->addChild(tip);
  marker_ = ring;
  addChild(marker_, 2);
}

void GridBoard::show(int position, const std::vector<int>& claimed) {
  for (const Marks& marks : marks_) {
    const bool isClaimed = std::ranges::count(claimed, marks.cell) > 0;
    marks.item->setOpacity(isClaimed ? 90 : 255);  // the stamp is faint on light items
    marks.stamp->setVisible(isClaimed);
    // Sparks mark rewards that are reached but not claimed. At position 5 with cell 3 claimed,
    // cell 3 has the stamp, cell 5 sparkles and cell 8 shows neither.
    marks.sparks->setVisible(marks.cell <= position && !isClaimed);
  }
  moveTo(position);
}

void GridBoard::moveTo(int position) {
  // Holds the goal of the walk, not the place that the marker has reached so far. It is empty
  // until the first call.
  const auto last = std::exchange(position_, position);
  // An unchanged position returns before the actions are stopped, so a refresh during a walk does
  // not interrupt it.
  if (last == position) return;
  marker_->stopAllActions();
  // The first showing and a move back, as at the start of a new round, put the marker in place
  // without a walk.
  if (!last || position < *last) return marker_->setPosition(aboveCell(position));
  std::vector<pv::Action::Ptr> way;
  // Goes cell by cell so that the marker follows the bends of the road. From 4 to 7 there are
  // three moves, to 5, 6 and 7, in 0.75 seconds. The position must lie within PLACES.
  for (int cell = *last + 1; cell <= position; ++cell) way.push_back(pv::Act::moveTo(STEP, aboveCell(cell)));
  marker_->runAction(pv::Act::sequence(way));
}
