/*
 * Settles which figure is drawn in front and which names give way in a crowd. thinOutHeadwears
 * gathers the visible names on the screen, sorts them by rank and distance and goes through them
 * once: a name stays if it hits none of the places kept so far, and then becomes such a place
 * itself. Each headwear remembers the verdict, and the next call reads it to treat hidden names
 * more strictly, which keeps them from flickering.
 */
#include "app/modules/Map/Crowding.h"

#include <algorithm>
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
constexpr double TOLERANCE = 4;  // by which two may touch; one that returns needs as much room besides
constexpr double LEAD = 40;      // pixels by which another one must be nearer to take over
// The order of declaration is the priority, as the sort compares these values. A new rank must be
// put in at its proper place.
enum Rank { FIXED, NPC, KING, FRIEND, PLAYER, OTHER };

struct Candidate {
  HeadwearBase* headwear;
  Rect place;
  Rank rank = OTHER;
  double distance = 0;
};

// The king is tested first, or he would be ranked as a player. Selection lifts another player to
// FRIEND only, while a selected monster or pet becomes FIXED.
Rank rankOf(const EntityData& entity) {
  if (entity.getIsKing()) return KING;
  if (entity.getEntityType() == EEntityType::enNpc) return NPC;
  const bool isSelected = EntityWorld::get().isSelected(entity);
  if (const auto* player = dynamic_cast<const PlayerEntityData*>(&entity))
    return isSelected || Cache::firendSystemCache().getFriendInfoById(player->getData()->actorId) ? FRIEND
                                                                                                  : PLAYER;
  return isSelected || entity.getEntityType() == EEntityType::enTeleport ? FIXED : OTHER;
}

// For a model 200 high this is a strip 44 wide that reaches from 90 below the headwear's position
// up to it. Without an SpxEntity the strip has no height.
Rect headOf(const BaseEntity& figure) {
  const auto* model = dynamic_cast<const SpxEntity*>(&figure);
  const double height = model ? model->getModelSize().height : 0;
  const double top = figure.getHeadwearPos().y;  // it flies at a jump
  return figure.toScreen().apply(
      Rect{-HEAD_WIDTH / 2, top - HEAD_SHARE * height, HEAD_WIDTH, HEAD_SHARE * height});
}

// With a tolerance of 4, spans 0 to 50 and 46 to 90 don't collide, but 45 to 90 would. With -4 a
// gap is needed: a start at 53 still collides, one at 54 doesn't.
bool collide(const Rect& one, const Rect& other, double tolerance) {
  return one.x + tolerance < other.right() && other.x + tolerance < one.right() &&
         one.y + tolerance < other.top() && other.y + tolerance < one.top();
}

}  // namespace

std::int64_t depthOf(const EntityData& entity, MapPoint position) {
  if (entity.getIsKing()) {
    MapPoint frontEdge = MapUtil::pixel2TilePos(position);
    frontEdge.y += 0.5;
    // Only the height is replaced; x stays where the figure stands.
    position.y = MapUtil::tile2PixelPos(frontEdge).y;
  }
  return MapUtil::getZOrderByPixelPos(position);
}

void thinOutHeadwears(const std::vector<std::shared_ptr<BaseEntity>>& entities) {
  const Rect screen{0, 0, winSize().width, winSize().height};
  const auto king = std::ranges::find_if(entities, [](const auto& entity) {
    return entity->getEntityData() && entity->getEntityData()->getIsKing();
  });
  const Point centre =
      king == entities.end() ? Point{screen.width / 2, screen.height / 2} : (*king)->convertToWorldSpace({});
  std::vector<Candidate> candidates, shown;
  for (const auto& entity : entities) {
    HeadwearBase& headwear = entity->nameHeadwear();
    const auto data = entity->getEntityData();
    if (!data) continue;
    const Rank rank = rankOf(*data);
    // Entered ahead of the visibility and screen tests, so the head is kept free even when the
    // king's own name is hidden.
    if (rank == KING) shown.push_back({.headwear = &headwear, .place = headOf(*entity)});
    // A talk hides the own name. None may take its place, or it would seem to be the player's.
    if (!headwear.isVisible() && rank != KING) continue;
    const Rect place = headwear.getScreenRect();
    if (place.intersection(screen).empty()) continue;
    const double distance = Point::distance(entity->convertToWorldSpace({}), centre);
    // A hidden name 100 away counts as 140, so it goes before a shown one of the same rank only if
    // that one is more than 140 away.
    candidates.push_back({.headwear = &headwear,
                          .place = place,
                          .rank = rank,
                          .distance = distance + (headwear.isCrowdedOut() ? LEAD : 0)});
  }
  // Stable, so that names with equal rank and distance keep the order of the entities and don't
  // swap at random.
  std::ranges::stable_sort(candidates, {},
                           [](const Candidate& each) { return std::tuple(each.rank, each.distance); });
  for (const Candidate& each : candidates) {
    const double tolerance = each.headwear->isCrowdedOut() ? -TOLERANCE : TOLERANCE;
    const bool isInTheWay = std::ranges::any_of(shown, [&](const Candidate& other) {
      // The king's head was entered with his own headwear, and this test keeps his name from
      // giving way to his own head.
      return other.headwear != each.headwear && collide(each.place, other.place, tolerance);
    });
    each.headwear->setCrowdedOut(isInTheWay);
    if (!isInTheWay) shown.push_back(each);
  }
}

}  // namespace MapDefines
