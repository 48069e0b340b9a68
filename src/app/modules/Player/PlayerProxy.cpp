/*
 * Turns the player's requests into network calls by two routes. `sendProto` sends a message and
 * expects nothing back here, while `Proxy::invoke` makes a remote call that can take callbacks.
 * Only the photo request uses them: if the line breaks, its number is kept per role in
 * `LostPhoto`, and `repeatCustomPhoto` sends it again.
 */
#include "app/modules/Player/PlayerProxy.h"

#include "app/common/HttpUtil.h"
#include "app/export/PimNetEngine.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/managers/Cache.h"
#include "engine/net/CPimCdeOutgoing.h"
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

namespace {

/// The server may have taken it, so that others see it already.
struct LostPhoto {
  // Optional, because 0 is a real value, the default head, and cannot stand for "nothing lost".
  std::optional<int> number;
};

}  // namespace

void PlayerProxy::GetServerTime() { sendProto(ClientGetServerTime{}); }

void PlayerProxy::ChangeActorName(const std::string& name) { sendProto(ClientChangeActorName{.name = name}); }

void PlayerProxy::StartMeditation() { sendProto(ClientStartMeditation{}); }

void PlayerProxy::ReqActiveTitle(const EventType::ActivaTitle& params) {
  // The fields are narrowed to the widths of the message. `type` goes out as 1 for on and 2 for
  // off.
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
  const auto fail = [photoId](int code, const std::string&) {
    // Without a connection the outcome is unknown, so neither success nor failure is raised. The
    // number waits for the next entry.
    if (code == pv::CPimCdeOutgoing::NO_CONNECTION) {
      Cache::ofRole<LostPhoto>().number = photoId;
      return;
    }
    // The listener tells why.
    dispatchEvent(EventType::CUSTOM_PHOTO_UPLOAD_RES, {.isSuccess = false, .data = code});
  };
  Proxy::invoke(IInteractiveProxy::updatePicDt{.dt = photoId},
                {.onSuccess = owned(succeed), .onFailed = owned(fail), .isSilent = true});
}

void PlayerProxy::repeatCustomPhoto() {
  // The slot is emptied before the call, so one loss is repeated once. If the line breaks again,
  // the failure callback fills it anew, and clearing it afterwards could wipe that number.
  if (const auto photo = std::exchange(Cache::ofRole<LostPhoto>().number, {})) updateCustomPhoto(*photo);
}

void PlayerProxy::learnSkill(int skillId) { Proxy::invoke(IRoleProxy::learnSkill{.skillId = skillId}); }

void PlayerProxy::upgradeSkill(int skillId) {
  // The server expects the id of the skill as it is before the upgrade.
  Proxy::invoke(IRoleProxy::upgradeSkill{.oldSkillId = skillId});
}

void PlayerProxy::upgradeLoverHeart() { Proxy::invoke(IPlayerProxy::upgradeLoverHeart{}); }
