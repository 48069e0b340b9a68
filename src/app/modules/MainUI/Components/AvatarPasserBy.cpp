#include "app/modules/MainUI/Components/AvatarPasserBy.h"

#include "app/modules/FirendSystem/FirendSystemCache.h"

void AvatarPasserBy::select(const std::shared_ptr<EntityData>& entity, const SEntityInfo* record) {
  if (record && record->entityType == static_cast<int>(Define::EEntityType::enActor))
    AvatarOther::select(entity, record);
}

TargetAvatar::Menu AvatarPasserBy::menuOfTarget() const {
  using enum MenuTipType;
  Menu menu{{CHECK_INFO, *target_}, {TALK, *target_}, {SPAR, *target_}};
  const auto& friends = Cache::firendSystemCache();
  if (!friends.getFriendInfoById(target_->actorId)) menu.push_back({MAKE_FRIEND, *target_});
  const auto isTarget = [this](const auto& blocked) { return blocked.actorId == target_->actorId; };
  if (std::ranges::none_of(friends.getBlackList(), isTarget)) menu.push_back({DEFRIEND, *target_});
  return menu;
}
