#include "app/modules/Map/Crowding.h"

#include <algorithm>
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
constexpr double TOLERANCE = 4;  // by which two may touch; one that is hidden needs as much room besides
constexpr double LEAD = 40;      // pixels by which another one must be nearer to take over

struct Candidate {
  HeadwearBase* headwear;
  Rect place;
  int rank;
  double distance;
};

int rankOf(const EntityData& entity) {
  if (EntityWorld::get().isSelected(entity)) return 0;
  if (entity.getIsKing()) return 2;
  switch (entity.getEntityType()) {
    case EEntityType::enNpc:
    case EEntityType::enTeleport:
      return 1;
    case EEntityType::enActor:
      return 3;
    default:
      return 4;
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
    if (!entity->getEntityData() || !headwear.isVisible()) continue;
    const Rect place = headwear.getScreenRect();
    if (place.intersection(screen).empty()) continue;
    const double distance = Point::distance(entity->convertToWorldSpace({}), centre);
    candidates.push_back({&headwear, place, rankOf(*entity->getEntityData()),
                          distance + (headwear.isCrowdedOut() ? LEAD : 0)});
  }
  std::ranges::stable_sort(candidates, {},
                           [](const Candidate& each) { return std::tuple(each.rank, each.distance); });

  std::vector<Rect> taken;
  const Rect head = king == entities.end() ? Rect{} : headOf(**king);
  const HeadwearBase* const own = king == entities.end() ? nullptr : (*king)->getHeadwear().get();
  for (const Candidate& each : candidates) {
    const double tolerance = each.headwear->isCrowdedOut() ? -TOLERANCE : TOLERANCE;
    const bool isFree =
        (each.headwear == own || !collide(each.place, head, tolerance)) &&
        std::ranges::none_of(taken, [&](const Rect& other) { return collide(each.place, other, tolerance); });
    if (isFree) taken.push_back(each.place);
    each.headwear->setCrowdedOut(!isFree);
  }
}

}  // namespace MapDefines
