#include "app/gamebase/map/AIData.h"

#include "app/gamebase/map/MapUtil.h"

namespace MapDefines {

/// A tile diagonally beside the partner's.
static MapPoint findSeat(const MapPoint& partner, bool isInBeach) {
  const auto beside = [&](pv::Point step) {
    return MapPoint{partner.mapId, partner.x + step.x, partner.y + step.y};
  };
  pv::Point chosen{1, -1};
  for (const pv::Point step : {pv::Point{1, 1}, pv::Point{-1, -1}, pv::Point{-1, 1}}) {
    if (!MapUtil::isCrossableTilePos(beside(step), CrossTypes::WALK)) continue;
    chosen = step;
    break;
  }
  if (isInBeach) chosen.y = -chosen.x;  // couples on the beach sit along the other diagonal
  return beside(chosen);
}

AIData::AIData(Params params) : params_(std::move(params)) { point_.setTo(findTarget()); }

std::shared_ptr<MapEntity> AIData::entity() const {
  if (const auto* partner = std::get_if<Partner>(&params_.data)) return partner->entityData;
  const auto* target = std::get_if<std::shared_ptr<MapEntity>>(&params_.data);
  return target ? *target : nullptr;
}

MapPoint AIData::findTarget() const {
  if (getType() == AITypes::NIL) return std::get<MapPoint>(params_.data);
  if (getType() == AITypes::FIND_BOSS_ATTACK) return std::get<BossCenter>(params_.data).tile;
  const auto target = entity();
  if (!target) throw pv::Error("[AIData] the job has no entity");
  if (getType() == AITypes::ZAZEN) return findSeat(target->getTilePos(), params_.isInBeach);
  return target->getTilePos();
}

bool AIData::getIsAutoRun() const {
  using enum AITypes;
  const AITypes type = getType();
  return params_.isAutoRun.value_or(type == ATTACK || type == COLLECT || type == FIND_BOSS_ATTACK ||
                                    type == PASS_TEMP);
}

void AIData::excuteOnArrived() const {
  if (const auto callback = params_.onArrived) callback();
}

bool AIData::isEqual(const AIData* other) const {
  if (!other || other->getType() != getType()) return false;
  switch (getType()) {
    using enum AITypes;
    case NIL:
    case ZAZEN:
      return point_ == other->point_;
    case ATTACK:
    case TALK_TO_NPC:
    case COLLECT:
    case PASS:
    case PASS_TEMP:
      return entity()->getUniqueKey() == other->entity()->getUniqueKey();
    case FIND_BOSS_ATTACK:
      return std::get<BossCenter>(getData()).bossCode == std::get<BossCenter>(other->getData()).bossCode;
    case DOUBLE_MOUNT:
    case NPC_OPEN_UI:
      break;
  }
  return false;
}

}  // namespace MapDefines
