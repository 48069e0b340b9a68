/*
 * Hands pushed properties straight to the record update, and sets the row's name, as a literal,
 * into a text template.
 */
#include "app/modules/Map/EntityData/CollectEntityData.h"

#include "app/common/StringUtil.h"
#include "app/gamedefine/client/clientDefine.h"

void CollectEntityData::updateProperty(EntityProperty property, const PropertyValue& value) {
  _updateProperty(property, value);
}

std::string CollectEntityData::getName() const {
  return formatText(Define::COLLECT_NAME_STR, literal(getData().name));
}
