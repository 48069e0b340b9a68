/*
 * Builds player figures for use on screens and keeps them up to date. A given record is first cut
 * down to its looks, then put into entity data, and the figure is set up with that data. Later
 * changes go through the figure's methods into the same data object. For the player's own figure
 * the record comes from the player cache, and equipment events feed updateEquipment.
 */
#include "app/modules/Map/PublicMapEntity.h"

#include "app/gamebase/mvc/OnStage.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Player/PlayerCache.h"

using namespace MapDefines;
using Proto::BroadCast::SEntityInfo;

namespace UIPublic {

// Life is fixed at 100 of 100 and the type at actor, so neither a wounded nor a dead state of the
// given record carries over.
static std::shared_ptr<SEntityInfo> newRecord(const SEntityInfo& given, ModelFaces face) {
  auto record = std::make_shared<SEntityInfo>();
  record->entityType = static_cast<int>(Define::EEntityType::enActor);
  record->hp = record->maxHp = 100;
  record->dir = static_cast<int>(face);
  record->career = given.career;
  record->modelId = given.modelId;
  record->weapons = given.weapons;
  return record;
}

void PlayerFigure::updateFace(ModelFaces face) {
  playerData().setSpeedAngle(ModelUtil::getAngleByFace(face));
}

void PlayerFigure::updateStatus(ModelStatus status) { playerData().setModelStatus(status, {.replay = true}); }

void PlayerFigure::updateRiding(bool riding) { playerData().setIsRiding(riding); }

void PlayerFigure::updateEquipment(EntityProperty attr, int value) {
  playerData().updateProperty(attr, std::int64_t{value});
}

void PlayerFigure::updateData(const SEntityInfo& entityInfo) {
  auto& data = playerData();
  // Taken before setData and set again afterwards. Together with the face passed into the new
  // record, this keeps pose and direction while the looks change.
  const auto status = data.getModelStatus();
  data.setData(newRecord(entityInfo, data.getFace()));
  data.setModelStatus(status);
  changeModel(0);
  setEntityData(entityData_);
}

void PlayerFigure::updateKingData() { updateData(Cache::playerCache().getEntityInfo()); }

std::shared_ptr<PlayerFigure> newPlayerEntity(const SEntityInfo& entityInfo,
                                              const PlayerEntityParams& params) {
  const std::shared_ptr<PlayerEntityData> data =
      params.isKing ? std::make_shared<KingPlayerEntityData>() : std::make_shared<PlayerEntityData>();
  // The caller's x and y place the figure below, so the position in the data must not drive the
  // view.
  data->setSyncPos2View(false);
  data->setData(newRecord(entityInfo, params.face));
  data->setBindLife2View(true);
  data->setHeadwearVisible(false);
  data->setTouchable(false);
  data->setFootRingAddToEntity(true);
  data->setIsRiding(params.isRiding);
  data->setModelStatus(params.status);

  auto figure = pv::make<PlayerFigure>(data->getModelId());
  figure->setEntityData(data);
  figure->setPosition(params.x, params.y);
  figure->setScale(params.scale);
  return figure;
}

std::shared_ptr<PlayerFigure> newKingEntity(const PlayerEntityParams& params) {
  auto figure = newPlayerEntity(Cache::playerCache().getEntityInfo(), params);
  // The callback holds a bare pointer, because a shared one would keep the figure alive for as
  // long as the listener exists.
  OnStage::listen(*figure, EventType::PLAYER_EQUIP_UPDATED,
                  [self = figure.get()](const EventType::PlayerEquipUpdated& change) {
                    self->updateEquipment(change.attr, change.value);
                  });
  return figure;
}

}  // namespace UIPublic
