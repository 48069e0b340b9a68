/*
 * Builds a stand-alone carriage view by filling monster data from a table row and binding it.
 */
#include "app/modules/Map/EntityClass/CarriageEntity.h"

#include "app/modules/Map/EntityData/MonsterEntityData.h"
#include "config/Monsters.h"

namespace MapDefines {

std::shared_ptr<CarriageEntity> CarriageEntity::create(int bossCode) {
  const MonsterRow* const row = monstersReader::getMonstersConfig(bossCode);
  auto record = std::make_shared<Proto::BroadCast::SEntityInfo>();
  record->entityType = Define::number(Define::EEntityType::enMonster);
  record->code = bossCode;
  // Without a row the model id is 0.
  record->modelId = row ? row->modelId : 0;
  record->hp = record->maxHp = 100;
  record->dir = static_cast<int>(ModelFaces::FACE_L);

  const auto data = std::make_shared<MonsterEntityData>();
  // With syncing off, showing the data never moves the view, so its window decides where it
  // stands.
  data->setSyncPos2View(false);
  data->setBossInfo(row);
  data->setData(std::move(record));
  data->setHeadwearVisible(false);
  data->setTouchable(false);
  auto carriage = pv::make<CarriageEntity>(data->getModelId());
  carriage->setEntityData(data);
  return carriage;
}

}  // namespace MapDefines
