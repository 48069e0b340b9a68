/*
 * Answers questions about an NPC from two sources: the entity's record supplies name, level and
 * map, while the scene tables, looked up by NPC id, supply the title and tell whether it fights.
 */
#include "app/modules/Map/EntityData/NpcEntityData.h"

#include "app/common/StringUtil.h"
#include "app/gamedefine/client/clientDefine.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "config/Scenes.h"

namespace {

constexpr int DEFAULT_MAP_ID = 1100001;

}  // namespace

void NpcEntityData::updateProperty(EntityProperty property, const PropertyValue& value) {
  // The record changes before the event goes out, so a listener that reads it back sees the new
  // value.
  _updateProperty(property, value);
  dispatchEvent(EventType::MAP_UPDATE_ENTITY_PROPERTY, {property, value});
}

std::string NpcEntityData::getName() const {
  const std::string name = literal(getData().name);
  if (!isFightNPC()) return formatText(Define::NPC_NAME_STR, name);
  return formatText(Define::MONSTER_NAME_STR, formatText("LV.%s %s", getData().level, name));
}

EntityData::Title NpcEntityData::getTitle() const {
  const NpcRow* row = scenesReader::findNpcInfo(getNpcId());
  return row && !row->title.empty() ? formatText(Define::ENTITY_TITLE_STR, row->title) : "";
}

int NpcEntityData::getMapId() const {
  // Map id 0 counts as not set.
  return getData().pos.mapId != 0 ? getData().pos.mapId : DEFAULT_MAP_ID;
}

bool NpcEntityData::isFightNPC() const {
  const NpcRow* row = scenesReader::findNpcInfo(getNpcId());
  return row && row->hasType(Define::NPC_TYPE_FIGHT);
}
