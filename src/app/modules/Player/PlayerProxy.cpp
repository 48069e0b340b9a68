#include "app/modules/Player/PlayerProxy.h"

#include "app/common/HttpUtil.h"
#include "app/export/PimNetEngine.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "schema/binary/achieve.h"
#include "schema/binary/common.h"
#include "schema/binary/title.h"
#include "schema/remote/interactive.h"
#include "schema/remote/player.h"
#include "schema/remote/role.h"

using namespace Proto::Game;
using namespace Protos;
using EventDispatcher::dispatchEvent;
using PimNetEngine::sendProto;

void PlayerProxy::GetServerTime() { sendProto(ClientGetServerTime{}); }

void PlayerProxy::ChangeActorName(const std::string& name) { sendProto(ClientChangeActorName{.name = name}); }

void PlayerProxy::StartMeditation() { sendProto(ClientStartMeditation{}); }

void PlayerProxy::ReqActiveTitle(const EventType::ActivaTitle& params) {
  sendProto(ClientReqActiveTitle{.titleId = static_cast<std::uint32_t>(params.titleId),
                                 .type = static_cast<std::uint8_t>(params.type)});
}

void PlayerProxy::SetTitleDisplay(const EventType::ShowHeroTitle& params) {
  sendProto(ClientSetTitleDisplay{.titleId = static_cast<std::uint32_t>(params.titleId),
                                  .type = static_cast<std::uint8_t>(params.type)});
}

void PlayerProxy::ReqAchieveList() { sendProto(ClientReqAchieveList{}); }

void PlayerProxy::ReqGetReward(const EventType::AchievementAward& params) {
  sendProto(ClientReqGetReward{.achieveType = static_cast<std::uint8_t>(params.achieveType),
                               .id = static_cast<std::uint32_t>(params.id)});
}

void PlayerProxy::updateCustomPhoto(int photoId) {
  const auto succeed = [photoId] {
    dispatchEvent(EventType::CUSTOM_PHOTO_UPLOAD_RES, {.isSuccess = true, .data = photoId});
    HttpUtil::updatePlayer();
  };
  // The listener tells why.
  const auto fail = [](int code, const std::string&) {
    dispatchEvent(EventType::CUSTOM_PHOTO_UPLOAD_RES, {.isSuccess = false, .data = code});
  };
  Proxy::invoke(IInteractiveProxy::updatePicDt{.dt = photoId},
                {.onSuccess = owned(succeed), .onFailed = fail, .isSilent = true});
}

void PlayerProxy::learnSkill(int skillId) { Proxy::invoke(IRoleProxy::learnSkill{.skillId = skillId}); }

void PlayerProxy::upgradeSkill(int skillId) {
  Proxy::invoke(IRoleProxy::upgradeSkill{.oldSkillId = skillId});
}

void PlayerProxy::upgradeLoverHeart() { Proxy::invoke(IPlayerProxy::upgradeLoverHeart{}); }
