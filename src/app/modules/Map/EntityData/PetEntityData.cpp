/*
 * Derives what depends on a pet's owner at the moment it is asked for, through EntityWorld.
 */
#include "app/modules/Map/EntityData/PetEntityData.h"

#include "app/common/HtmlUtil.h"
#include "app/common/StringUtil.h"
#include "app/modules/Map/EntityData/EntityWorld.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "config/Colors.h"

bool PetEntityData::getShieldable() const {
  const auto king = EntityWorld::get().getKing();
  // Without a king no pet can be his, so a pet may then be hidden.
  return !king || !king->isMyPet(getEntityId());
}

std::string PetEntityData::getName() const {
  if (getData()->entityName.empty()) return {};
  // Swapping the type in a copy of the pet's id gives the owner's id.
  Proto::Public::SEntityId ownerId = getEntityId();
  ownerId.type = Define::number(Define::EEntityType::enActor);
  const auto owner =
      std::dynamic_pointer_cast<MoveableEntityData>(EntityWorld::get().getEntityDataByEntityId(ownerId));
  const std::string& color = owner ? owner->getNameColor() : ColorStyle::get("main_name2");
  return HtmlUtil::formatString(literal(getData()->entityName), color, /*size=*/20, /*outline=*/1);
}
