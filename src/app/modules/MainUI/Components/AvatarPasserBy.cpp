/*
 * Lets only records of type `enActor` through to `AvatarOther::select`; any other selection, or
 * one without a record, ends here without effect.
 */
#include "app/modules/MainUI/Components/AvatarPasserBy.h"

void AvatarPasserBy::select(const std::shared_ptr<EntityData>& entity, const SEntityInfo* record) {
  if (record && record->entityType == static_cast<int>(Define::EEntityType::enActor))
    AvatarOther::select(entity, record);
}

TargetAvatar::Menu AvatarPasserBy::menuOfTarget() const {
  using enum MenuTipType;
  return menuAbout(*target_, {CHECK_INFO, PRIVATE_CHAT, MAKE_FRIEND, DEFRIEND});
}
