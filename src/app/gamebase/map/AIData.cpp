/*
 * Turns a job's data into the tile to walk to and compares jobs by what they aim at. The tile is
 * worked out once, in the constructor; afterwards only `setPoint` changes it, and `renew` leaves
 * it alone.
 */
#include "app/gamebase/map/AIData.h"

namespace MapDefines {

AIData::AIData(Params params) : params_(std::move(params)) { point_.setTo(findTarget()); }

std::shared_ptr<MapEntity> AIData::entity() const {
  if (const auto* partner = std::get_if<Partner>(&params_.data)) return partner->entityData;
  const auto* target = std::get_if<std::shared_ptr<MapEntity>>(&params_.data);
  return target ? *target : nullptr;
}

MapPoint AIData::findTarget() const {
  // `std::get` throws `std::bad_variant_access` if the data is of another kind than the type
  // demands.
  if (getType() == AITypes::NIL) return std::get<MapPoint>(params_.data);
  if (getType() == AITypes::FIND_BOSS_ATTACK) return std::get<BossCenter>(params_.data).tile;
  const auto target = entity();
  if (!target) throw pv::Error("[AIData] the job has no entity");
  MapPoint tile = target->getTilePos();
  // Diagonally beside the partner. Couples on the beach sit along the other diagonal.
  if (getType() == AITypes::ZAZEN) tile.offset(1, params_.isInBeach ? -1 : 1);
  return tile;
}

bool AIData::getIsAutoRun() const {
  using enum AITypes;
  const AITypes type = getType();
  return params_.isAutoRun.value_or(type == ATTACK || type == COLLECT || type == FIND_BOSS_ATTACK ||
                                    type == PASS_TEMP);
}

void AIData::excuteOnArrived() const {
  // Runs a copy, since the callback may destroy this job and `params_` with it.
  if (const auto callback = params_.onArrived) callback();
}

void AIData::renew(const AIData& order) {
  // Chosen before `params_` is overwritten, which would lose the old callback.
  auto onArrived = order.params_.onArrived ? order.params_.onArrived : params_.onArrived;
  params_ = order.params_;
  params_.onArrived = std::move(onArrived);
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
      // Neither entity is null here: the constructor throws for these kinds without one.
      return entity()->getUniqueKey() == other->entity()->getUniqueKey();
    case FIND_BOSS_ATTACK:
      return std::get<BossCenter>(getData()).bossCode == std::get<BossCenter>(other->getData()).bossCode;
    case DOUBLE_MOUNT:
    case NPC_OPEN_UI:
      // These two kinds never equal another job, not even themselves.
      break;
  }
  return false;
}

}  // namespace MapDefines
