#include "app/modules/Map/Crowding.h"

#include <algorithm>
#include <optional>
#include <tuple>

#include "app/gamebase/map/MapUtil.h"
#include "app/modules/Map/Components/Headwear/HeadwearBase.h"
#include "app/modules/Map/EntityClass/SpxEntity.h"
#include "app/modules/Map/EntityData/EntityData.h"
#include "app/modules/Map/EntityData/EntityWorld.h"
#include "engine/scene/Scene.h"

using namespace pv;
using Define::EEntityType;

namespace MapDefines {
namespace {

constexpr double HEAD_SHARE = 0.45;  // of a figure's height
constexpr double HEAD_WIDTH = 44;
/// Pixels by which two may touch. One that moves or returns needs as much room besides.
constexpr double TOLERANCE = 4;
constexpr double LEAD = 40;  // pixels by which another one must be nearer to take over
constexpr double LINE = 32;  // a player's lines are raised by this height, to above those of another player
constexpr int MAX_LINES = 2;
enum Rank { SELECTED, LANDMARK, KING, PLAYER, OTHER };

struct Candidate {
  HeadwearBase* headwear;
  Rect place;   // where it isn't raised
  double line;  // on the screen
  Rank rank;
  double distance;
};

Rank rankOf(const EntityData& entity) {
  if (EntityWorld::get().isSelected(entity)) return SELECTED;
  if (entity.getIsKing()) return KING;
  switch (entity.getEntityType()) {
    case EEntityType::enNpc:
    case EEntityType::enTeleport:
      return LANDMARK;
    case EEntityType::enActor:
      return PLAYER;
    default:
      return OTHER;
  }
}

Rect headOf(const BaseEntity& figure) {
  const auto* model = dynamic_cast<const SpxEntity*>(&figure);
  const double height = model ? model->getModelSize().height : 0;
  const double top = figure.getHeadwearPos().y;  // it flies at a jump
  return figure.toScreen().apply(
      Rect{-HEAD_WIDTH / 2, top - HEAD_SHARE * height, HEAD_WIDTH, HEAD_SHARE * height});
}

bool collide(const Rect& one, const Rect& other, double tolerance) {
  return one.x + tolerance < other.right() && other.x + tolerance < one.right() &&
         one.y + tolerance < other.top() && other.y + tolerance < one.top();
}

/// By how many lines it has to be raised to cover neither those nor the head; nothing if that doesn't help.
/// Only players make room for each other: two who stand together want to know who is who.
std::optional<int> findRoom(const Candidate& each, const std::vector<Candidate>& taken, const Rect& head) {
  for (int lines = 0; lines <= (each.rank == PLAYER ? MAX_LINES : 0); ++lines) {
    const bool isMove = each.headwear->isCrowdedOut() || lines * LINE < each.headwear->getRaise();
    const double tolerance = isMove ? -TOLERANCE : TOLERANCE;
    Rect place = each.place;
    place.y += lines * each.line;
    bool isFree = head.empty() || !collide(place, head, tolerance);
    for (const Candidate& other : taken) {
      if (!collide(place, other.place, tolerance)) continue;
      if (other.rank != KING && other.rank != PLAYER) return std::nullopt;
      isFree = false;
    }
    if (isFree) return lines;
  }
  return std::nullopt;
}

}  // namespace

std::int64_t depthOf(const EntityData& entity, const MapPoint& position) {
  return MapUtil::getZOrderByPixelPos(position) + (entity.getIsKing() ? 1 : 0);
}

void thinOutHeadwears(const std::vector<std::shared_ptr<BaseEntity>>& entities) {
  const Rect screen{0, 0, winSize().width, winSize().height};
  const auto king = std::ranges::find_if(entities, [](const auto& entity) {
    return entity->getEntityData() && entity->getEntityData()->getIsKing();
  });
  const Point centre =
      king == entities.end() ? Point{screen.width / 2, screen.height / 2} : (*king)->convertToWorldSpace({});
  std::vector<Candidate> candidates;
  for (const auto& entity : entities) {
    HeadwearBase& headwear = entity->nameHeadwear();
    if (!entity->getEntityData()) continue;
    const Rank rank = rankOf(*entity->getEntityData());
    // A talk hides the names of both who talk, or they would cover a face. Others don't take their place.
    if (!headwear.isVisible() && rank != SELECTED && rank != KING) continue;
    Rect place = headwear.getScreenRect();
    if (place.intersection(screen).empty()) continue;
    const double line = headwear.toScreen().apply(Rect{0, 0, LINE, LINE}).height;
    place.y -= headwear.getRaise() / LINE * line;
    const double distance = Point::distance(entity->convertToWorldSpace({}), centre);
    candidates.push_back({&headwear, place, line, rank, distance + (headwear.isCrowdedOut() ? LEAD : 0)});
  }
  std::ranges::stable_sort(candidates, {},
                           [](const Candidate& each) { return std::tuple(each.rank, each.distance); });

  std::vector<Candidate> taken;
  const Rect head = king == entities.end() ? Rect{} : headOf(**king);
  const HeadwearBase* const own = king == entities.end() ? nullptr : (*king)->getHeadwear().get();
  for (Candidate& each : candidates) {
    const std::optional<int> lines = findRoom(each, taken, each.headwear == own ? Rect{} : head);
    each.headwear->setCrowdedOut(!lines);
    if (!lines) continue;
    each.headwear->setRaise(*lines * LINE);
    each.place.y += *lines * each.line;
    taken.push_back(each);
  }
}

}  // namespace MapDefines
