/*
 * Checks and carries out a role's wish for another name or photo, and builds the card that shows
 * it to other players. The name lives in `role.actor`, while the photo is kept in the role's saved
 * `Profile`, where `photoOf` finds it for the card. `isUnseen` serves `isValidRoleName`, which
 * guards each new name here.
 */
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

// Counted in code points after decoding, so six Chinese characters fit although they take 18 bytes
// in UTF-8.
constexpr std::size_t MAX_NAME_LENGTH = 6;

struct Profile {
  int photo = 0;
  SAVED(Profile, photo);
};

ServerChangeShowName changeName(Role& role, const ClientChangeActorName& ask) {
  require(isValidRoleName(ask.name), "名字太长，或者有不能使用的字");
  // A name that differs from the present one in case alone skips the search, which could otherwise
  // find the role itself and refuse.
  require(differInCase(ask.name, role.name()) || !role.world().findRole(ask.name), "这个名字已经有人用了");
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

bool isUnseen(char32_t letter) {
  constexpr std::pair<char32_t, char32_t> RANGES[] = {
      {0, 0x1f},         {0x7f, 0xa0},     {0xad, 0xad},     {0x34f, 0x34f},   {0x61c, 0x61c},
      {0x115f, 0x1160},  {0x1680, 0x1680}, {0x17b4, 0x17b5}, {0x180b, 0x180f}, {0x2000, 0x200f},
      {0x2028, 0x202f},  {0x205f, 0x206f}, {0x2800, 0x2800}, {0x3000, 0x3000}, {0x3164, 0x3164},
      {0xe000, 0xf8ff},  {0xfe00, 0xfe0f}, {0xfeff, 0xfeff}, {0xffa0, 0xffa0}, {0xfff0, 0xfffb},
      {0xe0000, 0xe0fff}};
  return std::ranges::any_of(
      RANGES, [=](const auto& range) { return letter >= range.first && letter <= range.second; });
}

bool isValidRoleName(const std::string& name) {
  const std::u32string letters = pv::fromUtf8(name);
  // The check for an empty name comes first, since `front` and `back` need a letter. The plain
  // space is not among the unseen letters: it may stand inside a name, but not at either end.
  return !letters.empty() && letters.size() <= MAX_NAME_LENGTH && letters.front() != ' ' &&
         letters.back() != ' ' && std::ranges::none_of(letters, isUnseen);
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
