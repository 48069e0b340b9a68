#include "rules/Profile.h"

#include "Rules.h"
#include "engine/core/Utf8.h"
#include "rules/scene/People.h"
#include "rules/scene/Stage.h"
#include "schema/binary/common.h"
#include "schema/remote/interactive.h"

using Proto::Public::SEntityId;
using Proto::Public::SPublicMiniPlayer;

namespace standin {
namespace {

constexpr std::size_t MAX_NAME_LENGTH = 6;

struct Profile {
  int photo = 0;
  SAVED(Profile, photo);
};

ServerChangeShowName changeName(Role& role, const ClientChangeActorName& ask) {
  require(isValidRoleName(ask.name), "名字须为一到六个字");
  require(!role.world().findRole(ask.name), "这个名字已经有人用了");
  role.actor.actorName = ask.name;
  reappear(role);
  role.notify(Renamed{});
  return {.name = ask.name};
}

void changePhoto(Role& role, const Proto::Game::IInteractiveProxy::updatePicDt& call) {
  require(call.dt >= 0, "没有这张头像");
  role.state<Profile>().photo = call.dt;
}

}  // namespace

bool isValidRoleName(const std::string& name) {
  return !name.empty() && pv::utf8Chars(name).size() <= MAX_NAME_LENGTH;
}

int photoOf(Role& role) { return role.state<Profile>().photo; }

SEntityId entityIdOf(const Role& role) {
  return {.type = static_cast<decltype(SEntityId::type)>(EEntityType::enActor),
          .id = static_cast<int>(role.id())};
}

SPublicMiniPlayer playerCardOf(Role& role) {
  SPublicMiniPlayer card{.entityId = entityIdOf(role), .name = role.name()};
  card.online = role.isOnline() || isSamplePerson(role);
  card.photo = photoOf(role);
  card.sex = static_cast<decltype(card.sex)>(role.actor.sex);
  card.career = static_cast<decltype(card.career)>(role.actor.job);  // 0: no school yet
  card.avatarId = static_cast<decltype(card.avatarId)>(headOf(role));
  card.level = static_cast<decltype(card.level)>(role.actor.level);
  return card;
}

void addProfileRules(GameServer& server) {
  server.on(changeName);
  server.on(changePhoto);
}

}  // namespace standin
