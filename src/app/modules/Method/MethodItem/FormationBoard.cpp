/*
 * Shows a formation as circles with the figures of the player and the knights on them, and lets
 * the user rearrange them by dragging. A line-up is laid out by arrange(), which yields a position
 * for each figure, and place() then moves the figure there and records it in units_. A drag lives
 * in drag_ from beginDrag() to endDrag(), whether it started on the board or in the knight column.
 * The player can change places but cannot leave the board or be replaced. Position 0 means no
 * position throughout.
 */
#include "app/modules/Method/MethodItem/FormationBoard.h"

#include "app/gamebase/pvui/public/ShowEntity.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Hero/HeroCache.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Villa/VillaCache.h"
#include "config/Models.h"
#include "engine/core/Log.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Action.h"
#include "engine/scene/Touch.h"
#include "engine/widgets/ImageView.h"

using Protos::CommZFPosData;

namespace {

// The smart fill sets at most this many knights; the player comes on top.
constexpr std::size_t SMART_FILL_KNIGHTS = 4;
constexpr double FIGURE_SCALE = 1.5;  // makes a person end just below the badge of the attack order
constexpr int DRAGGED_Z = 50;
constexpr double SETTLE_SECONDS = 0.08;
// A finger that has moved less than this between touch and release counts as a tap.
constexpr double TAP_SLOP = 10;
constexpr double LIT_OPACITY = 150, AIMED_OPACITY = 255;
constexpr const char* ORDER_BADGE = "order_badge";

int playerId() { return Cache::playerCache().getModelId(); }

CommZFPosData entry(int id, int position) {
  return {.id = static_cast<std::uint32_t>(id), .posIdx = static_cast<std::uint8_t>(position)};
}

/// The places of a line-up without unknown knights, and with each knight once.
Occupants validKnights(const Occupants& knights) {
  Occupants valid;
  for (const CommZFPosData& knight : knights) {
    // Of a repeated knight the first place counts. Skipped entries are logged and the rest of the
    // line-up stays usable.
    if (knighterrantconfig::find(knight.id) && std::ranges::count(valid, knight.id, &CommZFPosData::id) == 0)
      valid.push_back(knight);
    else
      pv::Log::line("the line-up names an unknown or repeated knight " + std::to_string(knight.id));
  }
  return valid;
}

// Gives the figures their positions. In the formation the line-up was saved for, everyone keeps
// the saved one. In any other formation those numbers may not exist, so positions are dealt out
// anew.
Occupants arrange(int formationId, const MethodCache::LineUp& lineUp) {
  Occupants all = validKnights(lineUp.zfPosList);
  // The player stands first in the list: the code below relies on it, and when positions run short
  // the player is the last to lose one.
  all.insert(all.begin(), entry(playerId(), lineUp.actorPosIdx));
  if (std::cmp_equal(formationId, lineUp.battleArrayId)) {
    const auto isOnPlayer = [position = all.front().posIdx](const auto& each) {
      return each.posIdx == position;
    };
    // The search starts after the player, so a knight on the player's position gives way and the
    // player stays.
    all.erase(std::remove_if(all.begin() + 1, all.end(), isOnPlayer), all.end());
    return all;
  }
  const std::vector<int>& positions = battlearrayReader::getPosListById(formationId);
  // With positions 2, 5 and 8 and a player with four knights, the player gets 2, the first two
  // knights get 5 and 8, and the other two are left out.
  all.resize(std::min(all.size(), positions.size()));
  for (std::size_t i = 0; i < all.size(); ++i) all[i].posIdx = static_cast<std::uint8_t>(positions[i]);
  return all;
}

// A knight whose speed is not known counts as 0.
int speedOf(int id) {
  return id == playerId() ? Cache::playerCache().getHeroSpeed()
                          : Cache::heroCache().getAttackSpeed(id).value_or(0);
}

pv::Node::Ptr newOrderBadge(int rank) {
  const auto badge = pv::make<pv::ImageView>();
  badge->setSource(ResDefine::METHOD_ORDER);
  // showOrder() finds the badge by this name when it has to take it off again.
  badge->setName(ORDER_BADGE);
  badge->setAnchorPoint({0.5, 0.75});
  badge->setPosition(8, 250);
  badge->setScale(3);
  const auto number = pv::make<pv::Label>(std::to_string(rank), pv::TextStyle{.size = 40});
  number->setColor({0, 255, 255});
  number->setAnchorPoint({0.5, 0.5});
  number->setPosition(40, 20);
  number->setScale(0.42);
  badge->addChild(number);
  return badge;
}

}  // namespace

// Circles and units

pv::Node::Ptr FormationBoard::circle(const char* look, int position) const {
  // The circles are looked up by look and number, such as "pen3"; the looks in use are "pen",
  // "dark" and "bright".
  return ui_.get(look + std::to_string(position));
}

// The circle's position is relative to its parent, while the figures are children of the root. The
// parent's transform brings the point into the coordinates that the figures use.
pv::Point FormationBoard::centreOf(int position) const {
  const pv::Node::Ptr node = circle("pen", position);
  return node->getParent()->toParent().apply(node->getPosition());
}

// Only circles of the current formation are tested; a touch outside them gives 0.
int FormationBoard::positionAt(pv::Point touch) const {
  for (const int position : formation().posList)
    if (circle("pen", position)->hitTest(touch)) return position;
  return 0;
}

int FormationBoard::positionOf(int id) const {
  for (const auto& [position, unit] : units_)
    if (unit.id == id) return position;
  return 0;
}

bool FormationBoard::isPlayerAt(int position) const {
  return units_.contains(position) && units_.at(position).id == playerId();
}

// A figure picked up from the board is still listed at its old position until it is dropped, and
// one from the knight column is not listed before that.
Occupants FormationBoard::everybody() const {
  Occupants list;
  for (const auto& [position, unit] : units_) list.push_back(entry(unit.id, position));
  return list;
}

Occupants FormationBoard::knights() const {
  Occupants list = everybody();
  std::erase_if(list, [](const CommZFPosData& each) { return std::cmp_equal(each.id, playerId()); });
  return list;
}

void FormationBoard::updateStanceBg() {
  // Goes through all positions, not just those of the formation, so that circles left from an
  // earlier one are switched too.
  for (int position = 1; position <= Formation::POSITIONS; ++position) {
    circle("pen", position)->setVisible(formation().hasPosition(position));
    circle("dark", position)->setVisible(!formation().hasPosition(position));
  }
}

// Creates the figure and adds it to the scene, but not to units_; that is left to place(), since a
// figure from the column may never be dropped on the board.
FormationBoard::Unit FormationBoard::newUnit(int id, pv::Point foot) {
  const auto model = UIPublic::newShowEntity({.x = foot.x,
                                              .y = foot.y,
                                              .modelId = id,
                                              .face = ModelSkeleton::SKL_FACE_TO_FRONT_FIGHT,
                                              .status = MapDefines::ModelStatus::FIGHT_STAY,
                                              .scale = FIGURE_SCALE,
                                              .isNotTouch = true});
  // The player's own figure gets the player's current module list as well.
  if (id == playerId()) model->updataModule(Cache::playerCache().getPlayerModuleList());
  model->setScale(modelResReader::getMethodModelScale(id));
  model->setName("model_" + std::to_string(id));
  ui_.root()->addChild(model);
  return {id, model};
}

// Overwrites the entry at the position without removing a model, so the caller must have freed the
// position, or the old figure would stay on screen unrecorded.
void FormationBoard::place(Unit unit, int position) {
  unit.model->stopAllActions();
  unit.model->runAction(pv::Act::moveTo(SETTLE_SECONDS, centreOf(position)));
  // Lower positions are drawn in front: position 1 gets 9 and position 9 gets 1, all below a
  // dragged figure at 50.
  unit.model->setLocalZOrder(10 - position);
  units_[position] = std::move(unit);
}

// Does nothing for an empty position.
void FormationBoard::remove(int position) {
  if (const auto gone = units_.extract(position)) gone.mapped().model->removeFromParent();
}

// Laying out

void FormationBoard::updataMethodHeroBgData(int formationId, const MethodCache::LineUp& lineUp) {
  // A figure dragged from the column is not in units_, so clearing the board would leave it
  // behind; it has to be taken away here.
  if (drag_) endDrag().unit.model->removeFromParent();
  while (!units_.empty()) remove(units_.begin()->first);
  // The new figures carry no badges, so the attack order starts switched off.
  clickOrder_ = false;
  formationId_ = formationId;
  lineUp_ = lineUp;
  updateStanceBg();
  for (const auto& [id, position] : arrange(formationId, lineUp)) {
    if (!formation().hasPosition(position)) continue;
    remove(position);  // of two on one position the last one stays
    place(newUnit(static_cast<int>(id), centreOf(position)), position);
  }
}

// Starts from the line-up laid out last, not from units_, so moves made by dragging since then are
// dropped. Knights who are away are left out, and the others are taken in team order. With
// positions 1, 3, 5 and 7, the player on 3 and six knights at hand, three knights go to 1, 5 and
// 7.
void FormationBoard::smartBtnClick() {
  std::vector<Knight> team = Cache::heroCache().getTeamHeroData();
  std::erase_if(team, [](const Knight& knight) { return Cache::villaCache().isAway(knight.id); });
  std::vector<int> free = formation().posList;
  std::erase(free, lineUp_.actorPosIdx);
  MethodCache::LineUp chosen = lineUp_;
  chosen.zfPosList.clear();
  for (std::size_t i = 0; i < std::min({SMART_FILL_KNIGHTS, team.size(), free.size()}); ++i)
    chosen.zfPosList.push_back(entry(team[i].id, free[i]));
  updataMethodHeroBgData(formationId_, chosen);
}

// The attack order

void FormationBoard::orderBtnClick() {
  clickOrder_ = !clickOrder_;
  showOrder();
}

void FormationBoard::showOrder() {
  // Equal speeds need a multimap, which keeps them in the order of insertion: speeds of 120, 90
  // and 90 get the ranks 1, 2 and 3.
  std::multimap<int, pv::Node::Ptr, std::greater<>> fastestFirst;
  for (const auto& [position, unit] : units_) {
    // Old badges go first in either case, so a repeated call does not stack them and switching off
    // needs nothing more.
    if (const auto badge = unit.model->getChildByName(ORDER_BADGE)) badge->removeFromParent();
    fastestFirst.emplace(speedOf(unit.id), unit.model);
  }
  if (!clickOrder_) return;
  for (int rank = 1; const auto& [speed, model] : fastestFirst) model->addChild(newOrderBadge(rank++), 100);
}

// Dragging

void FormationBoard::beginDrag(Drag drag) {
  // Comes before the move, which leaves the parameter without its model.
  drag.unit.model->setLocalZOrder(DRAGGED_Z);
  drag_ = std::move(drag);
  for (const int position : formation().posList) {
    // The player's circle stays unlit because nothing can be dropped there.
    circle("bright", position)->setVisible(!isPlayerAt(position));
    circle("bright", position)->setOpacity(LIT_OPACITY);
  }
}

// Needs a drag under way. The figure may still be settling from an earlier move, and that action
// would pull it away from the finger.
void FormationBoard::follow(pv::Point touch) {
  drag_->unit.model->stopAllActions();
  drag_->unit.model->setPosition(ui_.root()->convertToNodeSpace(touch));
  const int aimed = positionAt(touch);
  for (const int position : formation().posList)
    circle("bright", position)->setOpacity(position == aimed ? AIMED_OPACITY : LIT_OPACITY);
}

// Empties drag_ and hands its content to the caller, who has to place or remove the figure.
// Without a drag there is nothing to return, so callers check first.
FormationBoard::Drag FormationBoard::endDrag() {
  for (const int position : formation().posList) circle("bright", position)->setVisible(false);
  return *std::exchange(drag_, std::nullopt);
}

void FormationBoard::liftKnight(int id, pv::Point touch) {
  // The figure is made under the finger, and units_ does not change before the drop. A second drag
  // cannot start while one is running.
  if (!drag_ && canMove_()) beginDrag({.unit = newUnit(id, ui_.root()->convertToNodeSpace(touch))});
}

void FormationBoard::moveKnight(int id, pv::Point touch) {
  if (isFromColumn(id)) follow(touch);
}

void FormationBoard::returnKnight(int id) {
  if (isFromColumn(id)) endDrag().unit.model->removeFromParent();
}

void FormationBoard::dropKnight(int id, pv::Point touch) {
  if (!isFromColumn(id)) return;
  const int position = positionAt(touch);
  // The formation NONE has a limit on figures. When it is reached, a drop is still accepted on an
  // occupied position, because it replaces a knight and adds none.
  const bool isFull = formationId_ == Formation::NONE && std::ssize(units_) >= Formation::MOST_UNITS_OF_NONE;
  if (position == 0 || isPlayerAt(position) || (isFull && !units_.contains(position)))
    return returnKnight(id);
  // Frees the position for place(); the knight who stood there leaves the board.
  remove(position);
  place(endDrag().unit, position);
  // The newcomer can shift every rank, so all badges are made again.
  showOrder();
}

void FormationBoard::setMethodChange(std::function<void()> onTouchEnded) {
  const auto listener = std::make_shared<pv::TouchListener>();
  listener->began = [this](pv::Touch& touch) {
    if (!drag_ && canMove_()) pick(touch.point);
    // The touch is accepted even if no figure was hit, so its end can still reach onTouchEnded().
    return true;
  };
  listener->moved = [this](pv::Touch& touch) {
    if (isFromBoard()) follow(touch.point);
  };
  listener->ended = [this, onTouchEnded](pv::Touch& touch) {
    if (isFromBoard()) {
      // A model is taller than its circle, and a mere tap on its head must not take it off the board.
      const pv::Point way = touch.point - touch.start;
      // A way of 6 across and 7 up is about 9.2 long and counts as a tap, so the figure returns to
      // its position. With 6 and 8 it is exactly 10, and the circle under the finger decides.
      dropPicked(std::hypot(way.x, way.y) < TAP_SLOP ? drag_->from : positionAt(touch.point));
      showOrder();
    }
    onTouchEnded();
  };
  listener->cancelled = [this](pv::Touch&) {
    // A cancelled touch puts the figure back where it came from and does not call onTouchEnded().
    if (isFromBoard()) dropPicked(drag_->from);
  };
  ui_.root()->setTouchListener(listener);
}

/// Picks up the model under the finger; of two, the one in front.
void FormationBoard::pick(pv::Point touch) {
  const pv::Point point = ui_.root()->convertToNodeSpace(touch);
  // The first hit is taken, so the walk has to go from low positions to high ones, as place()
  // draws the lower ones in front.
  for (const auto& [position, unit] : units_) {
    const pv::Point fromFoot = point - centreOf(position);
    // The area is measured from the feet: 25 to either side, 4 below and 88 above.
    if (std::abs(fromFoot.x) <= 25 && fromFoot.y >= -4 && fromFoot.y <= 88)
      return beginDrag({unit, position});
  }
}

// Ends a drag that began on the board. Dropped outside the circles or on the player, a knight
// leaves the board, while the player goes back to the old position.
void FormationBoard::dropPicked(int position) {
  const auto [unit, from] = endDrag();
  if (position == 0 || isPlayerAt(position)) return isPlayerAt(from) ? place(unit, from) : remove(from);
  // The old entry is erased first, so both positions are free when place() writes to them. A
  // knight moved from 2 to an occupied 5 sends the other one to 2. If old and new position are the
  // same, nobody is found there and the figure just settles again.
  units_.erase(from);
  if (const auto other = units_.extract(position)) place(other.mapped(), from);
  place(unit, position);
}
