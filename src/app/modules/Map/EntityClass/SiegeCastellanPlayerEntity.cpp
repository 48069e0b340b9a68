/*
 * Shows the castellan of a city at the place of a stand, in two stages. setEntityData first binds
 * blank player data, then _receiveOccypyInfo asks for the castellan's looks as soon as one is
 * known, either at once or when the siege news arrives. The reply reaches _updateWeapon, which
 * builds full data and binds it in place of the blank.
 */
#include "app/modules/Map/EntityClass/SiegeCastellanPlayerEntity.h"

#include "app/gamebase/queries/SiegeQueries.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Map/EntityData/PlayerEntityData.h"
#include "app/modules/Player/MenuEvents.h"
#include "engine/widgets/ImageView.h"
#include "schema/remote/command.h"
#include "schema/remote/standin.h"

using namespace Proto::Public;

namespace MapDefines {
namespace {

/// The data of the castellan, alive and facing the viewer from the stand.
std::shared_ptr<PlayerEntityData> newCastellanData(const SPublicMiniPlayer& player, const EntityData& stand,
                                                   std::int64_t modelId) {
  const auto record = std::make_shared<Proto::BroadCast::SEntityInfo>();
  record->actorId = EntityUtil::getActorId(player);
  record->entityName = player.name;
  record->guildName = player.guildName;
  record->career = player.career;
  record->sex = player.sex;
  record->camp = player.camp;
  record->level = player.level;
  record->modelId = static_cast<int>(modelId);
  record->dir = static_cast<int>(ModelFaces::FACE_F);
  // Any equal, positive pair will do, as the figure only has to count as alive.
  record->hp = record->maxHp = 100;
  auto data = std::make_shared<PlayerEntityData>();
  data->setData(record);
  data->setPixelPos(stand.getPixelPos());
  return data;
}

}  // namespace

void SiegeCastellanPlayerEntity::setEntityData(const std::shared_ptr<EntityData>& stand) {
  if (!stand) return PlayerEntity::setEntityData(stand);  // throws
  preData_ = stand;
  // The base version is called by name, since the override would take player data for another
  // stand. The blank castellan is bound only the first time; a later stand replaces preData_
  // alone.
  if (!entityData_) PlayerEntity::setEntityData(newCastellanData({}, *stand, modelId_));
  _receiveOccypyInfo();
}

void SiegeCastellanPlayerEntity::_addListeners() {
  BaseEntity::_addListeners();  // a monument neither moves nor changes
  // The low priority lets the siege's cache take the news first.
  listen(Proto::Command::EPublicCommand::ECmdPublicOccupyingInfo,
         &SiegeCastellanPlayerEntity::_receiveOccypyInfo, -1000);
  listen(Proto::Command::EGateCommand::ECmdGateLookUpPlayerReply, &SiegeCastellanPlayerEntity::_updateWeapon);
}

void SiegeCastellanPlayerEntity::_receiveOccypyInfo() {
  const auto castellan = featureQueries<SiegeQueries>().getCastellan();
  // The order of the two tests matters: without a valid castellan the flag is not touched, so
  // later news can still trigger the lookup. Once it is set, further news sends no second one.
  if (!EntityUtil::isMiniPlayerValid(castellan) || std::exchange(sendLookupInfo_, true)) return;
  EventDispatcher::dispatchEvent(EventType::LOOK_SEND_LOOKINFO_EVENT, {.toEntityId = castellan.entityId});
}

void SiegeCastellanPlayerEntity::_updateWeapon(const Proto::Game::SLookUpPlayerReply& reply) {
  const auto& siege = featureQueries<SiegeQueries>();
  const auto castellan = siege.getCastellan();
  if (!EntityUtil::isMiniPlayerValid(castellan)) return;
  // The platform appears once there is a castellan, even if this reply is about another player.
  showBottom();
  if (!EntityUtil::isSameEntity(castellan.entityId, reply.toPlayer.entityId)) return;

  const auto data = newCastellanData(castellan, *preData_, modelId_);
  // The reply lists pairs of property and look, which go into the data before it is bound, so the
  // view starts with all of them.
  for (const auto& [property, look] : reply.weapons)
    data->updateProperty(static_cast<Define::PropActor>(property), std::int64_t{look});
  // The mount is taken from the siege's own information, not from the reply.
  data->updateProperty(EEntityAttribute::EAttributeMounts, std::int64_t{siege.getCastellanMountId()});
  PlayerEntity::setEntityData(data);
}

void SiegeCastellanPlayerEntity::showBottom() {
  // Replies can come repeatedly, but one platform is enough.
  if (bottom_) return;
  const auto bottom = pv::make<pv::ImageView>(ResManager::getRes(ResType::WAR, "bottom"));
  bottom->setPositionY(-50);
  bottom->setTouchEnabled(true);  // swallows the tap
  addChild(bottom, -100);
  bottom_ = bottom;
}

}  // namespace MapDefines
