#include "app/modules/Method/MethodCache.h"

#include "engine/core/Runtime.h"

using namespace Protos;

MethodCache& Cache::methodCache() { return pv::moduleState<MethodCache>(); }

void MethodCache::setMethodData(const ServerRetBattleArrayInfo& message) {
  state_ = message;
  attackers_ = message.zfPosList;
  hasState_ = true;
  lineUpType_ = LineUpType::attack;
}

void MethodCache::setOnlyMethod(const ServerSendBattleArrayInfo& message) {
  if (!hasState_) return;
  auto& list = state_.zfList;
  const auto known =
      std::ranges::find(list.rbegin(), list.rend(), message.battleArrayInfo.id, &CommZFData::id);
  if (known == list.rend())
    list.push_back(message.battleArrayInfo);
  else
    *known = message.battleArrayInfo;
}

void MethodCache::setZfPosList(const ServerRetBattleArrayPosInfo& message) {
  if (!hasState_) return;
  state_.zfPosList = message.zfPosList;
  state_.battleArrayId = message.battleArrayId;
  state_.actorPosIdx = message.actorPosIdx;
  lineUpType_ = expectedType_;
  if (lineUpType_ == LineUpType::attack) attackers_ = message.zfPosList;
}

const CommZFData* MethodCache::getOnlyMethod(std::int64_t id) const {
  const auto learned = std::ranges::find(state_.zfList, id, &CommZFData::id);
  return learned == state_.zfList.end() ? nullptr : &*learned;
}

bool MethodCache::isInLineUp(std::int64_t knightId) const {
  return std::ranges::count(attackers_, knightId, &CommZFPosData::id) > 0;
}
