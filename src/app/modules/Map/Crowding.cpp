#include "app/modules/Map/Crowding.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <tuple>

#include "app/gamebase/map/MapUtil.h"
#include "app/modules/FirendSystem/FirendSystemCache.h"
#include "app/modules/Map/Components/Headwear/HeadwearBase.h"
#include "app/modules/Map/EntityClass/SpxEntity.h"
#include "app/modules/Map/EntityData/EntityWorld.h"
#include "app/modules/Map/EntityData/PlayerEntityData.h"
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
constexpr double LINE = 32;  // a name is raised by multiples of this height
enum Rank { FIXED, NPC, KING, FRIEND, PLAYER, OTHER };

struct Candidate {
  HeadwearBase* headwear;
  Rect place;  // where it isn't raised
  double scale = 1;
  double feet = 0;  // how far it has to sink to stand below them
  Rank rank = OTHER;
  double distance = 0;
  bool isWalking = false;
};

Rank rankOf(const EntityData& entity) {
  if (entity.getIsKing()) return KING;
  if (entity.getEntityType() == EEntityType::enNpc) return NPC;
  const bool isSelected = EntityWorld::get().isSelected(entity);
  if (const auto* player = dynamic_cast<const PlayerEntityData*>(&entity))
    return isSelected || Cache::firendSystemCache().getFriendInfoById(player->getEntityId().id) ? FRIEND
                                                                                                : PLAYER;
  return isSelected || entity.getEntityType() == EEntityType::enTeleport ? FIXED : OTHER;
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

/// Where a name may stand, the best place first: above another's, below the own feet, or high above others. A
/// friend's always finds a place. Those of strangers would pile up.
std::vector<double> heightsFor(const Candidate& each) {
  if (each.rank == FIXED || each.rank == OTHER) return {0};
  std::vector<double> heights{0, LINE, 2 * LINE, -each.feet};
  for (int lines = 3; lines <= (each.rank == FRIEND ? 8 : 4); ++lines) heights.push_back(lines * LINE);
  return heights;
}

/// How far it has to be raised to cover none of those who are placed; nothing if that doesn't help. Names of
/// people who pass each other would leap, so they don't get a new height. Only a friend's name may stand
/// where another's belongs, or one would take the other for him.
std::optional<double> findRoom(const Candidate& each, const std::vector<double>& heights,
                               const std::vector<Candidate>& placed, const std::vector<Candidate>& all) {
  const double present = each.headwear->getRaise();
  bool isPassing = each.isWalking, isReturn = true;
  for (const double height : heights) {
    if (height == present) isReturn = each.headwear->isCrowdedOut();
    if (isPassing && height != 0 && height != present) continue;
    const double tolerance = isReturn ? -TOLERANCE : TOLERANCE;
    Rect place = each.place;
    place.y += height * each.scale;
    const auto covers = [&](const Candidate& other) {
      return other.headwear != each.headwear && collide(place, other.place, tolerance);
    };
    const auto covered = std::ranges::find_if(placed, covers);
    if (covered != placed.end())
      isPassing |= covered->isWalking;
    else if (height == 0 || each.rank == FRIEND || std::ranges::none_of(all, covers))
      return height;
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
  std::vector<Candidate> candidates, placed, faces;
  for (const auto& entity : entities) {
    HeadwearBase& headwear = entity->nameHeadwear();
    const auto data = entity->getEntityData();
    if (!data) continue;
    const Rank rank = rankOf(*data);
    const auto* walker = dynamic_cast<const MoveableEntityData*>(&*data);
    const bool isWalking = walker && walker->remainMovingPoint();
    if (rank == KING)
      placed.push_back({.headwear = &headwear, .place = headOf(*entity), .isWalking = isWalking});
    if (rank == FRIEND && !isWalking) faces.push_back({.headwear = &headwear, .place = headOf(*entity)});
    // A talk hides the names of both who talk, or they would cover a face. No friend's name becomes the own.
    if (!headwear.isVisible() && rank != KING) continue;
    Rect place = headwear.getScreenRect();
    if (place.intersection(screen).empty()) continue;
    const double scale = headwear.toScreen().apply(Rect{0, 0, 1, 1}).height;
    place.y -= headwear.getRaise() * scale;
    double feet = entity->getHeadwearPos().y + place.height / scale;
    if (std::abs(feet + headwear.getRaise()) < 1) feet = -headwear.getRaise();  // stays there
    const double distance = Point::distance(entity->convertToWorldSpace({}), centre);
    const bool hasGivenWay = headwear.isCrowdedOut() || headwear.getRaise() != 0;
    candidates.push_back({.headwear = &headwear,
                          .place = place,
                          .scale = scale,
                          .feet = feet,
                          .rank = rank,
                          .distance = distance + (hasGivenWay ? LEAD : 0),
                          .isWalking = isWalking});
  }
  std::ranges::stable_sort(candidates, {},
                           [](const Candidate& each) { return std::tuple(each.rank, each.distance); });
  for (const Candidate& each : candidates) {
    std::optional<double> height;
    if (each.rank == KING) {  // rather below the feet than over the face of a friend right behind the player
      std::vector<Candidate> obstacles = placed;
      obstacles.insert(obstacles.end(), faces.begin(), faces.end());
      height = findRoom(each, {0, -each.feet}, obstacles, candidates);
    }
    if (!height) height = findRoom(each, heightsFor(each), placed, candidates);
    each.headwear->setCrowdedOut(!height);
    if (!height) continue;
    each.headwear->setRaise(*height);
    placed.push_back(each);
    placed.back().place.y += *height * each.scale;
  }
}

}  // namespace MapDefines
