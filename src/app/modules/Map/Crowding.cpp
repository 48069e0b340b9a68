#include "app/modules/Map/Crowding.h"

#include <algorithm>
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
  Rect place;       // where it isn't raised
  double line = 0;  // on the screen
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

/// A friend's name always finds a place. Those of strangers would pile up.
int maxLinesOf(Rank rank) {
  constexpr int ABOVE_ANOTHER = 4;  // from one tile in front of him, or from beside an NPC with a title
  return rank == FRIEND ? 2 * ABOVE_ANOTHER : rank == FIXED || rank == OTHER ? 0 : ABOVE_ANOTHER;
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

/// By how many lines it has to be raised to cover none of those who are placed; nothing if that doesn't help.
/// Names of people who pass each other would leap, so they don't get a new height. Only a friend's name may
/// stand where another's belongs, or one would take the other for him.
std::optional<int> findRoom(const Candidate& each, const std::vector<Candidate>& placed,
                            const std::vector<Candidate>& all) {
  bool isPassing = each.isWalking;
  for (int lines = 0; lines <= maxLinesOf(each.rank); ++lines) {
    const double height = lines * LINE, present = each.headwear->getRaise();
    if (isPassing && lines != 0 && height != present) continue;
    const double tolerance = each.headwear->isCrowdedOut() || height < present ? -TOLERANCE : TOLERANCE;
    Rect place = each.place;
    place.y += lines * each.line;
    const auto covers = [&](const Candidate& other) {
      return other.headwear != each.headwear && collide(place, other.place, tolerance);
    };
    const auto covered = std::ranges::find_if(placed, covers);
    if (covered != placed.end())
      isPassing |= covered->isWalking;
    else if (lines == 0 || each.rank == FRIEND || std::ranges::none_of(all, covers))
      return lines;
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
  std::vector<Candidate> candidates, placed;
  for (const auto& entity : entities) {
    HeadwearBase& headwear = entity->nameHeadwear();
    const auto data = entity->getEntityData();
    if (!data) continue;
    const Rank rank = rankOf(*data);
    const auto* walker = dynamic_cast<const MoveableEntityData*>(&*data);
    const bool isWalking = walker && walker->remainMovingPoint();
    if (rank == KING)
      placed.push_back({.headwear = &headwear, .place = headOf(*entity), .isWalking = isWalking});
    // A talk hides the names of both who talk, or they would cover a face. No friend's name becomes the own.
    if (!headwear.isVisible() && rank != KING) continue;
    Rect place = headwear.getScreenRect();
    if (place.intersection(screen).empty()) continue;
    const double line = headwear.toScreen().apply(Rect{0, 0, LINE, LINE}).height;
    place.y -= headwear.getRaise() / LINE * line;
    const double distance = Point::distance(entity->convertToWorldSpace({}), centre);
    const bool hasGivenWay = headwear.isCrowdedOut() || headwear.getRaise() != 0;
    candidates.push_back({.headwear = &headwear,
                          .place = place,
                          .line = line,
                          .rank = rank,
                          .distance = distance + (hasGivenWay ? LEAD : 0),
                          .isWalking = isWalking});
  }
  std::ranges::stable_sort(candidates, {},
                           [](const Candidate& each) { return std::tuple(each.rank, each.distance); });
  for (const Candidate& each : candidates) {
    const std::optional<int> lines = findRoom(each, placed, candidates);
    each.headwear->setCrowdedOut(!lines);
    if (!lines) continue;
    each.headwear->setRaise(*lines * LINE);
    placed.push_back(each);
    placed.back().place.y += *lines * each.line;
  }
}

}  // namespace MapDefines
