#include "rules/Login.h"

#include <random>

#include "GameServer.h"
#include "engine/core/Utf8.h"
#include "schema/binary/common.h"
#include "schema/binary/login.h"

using namespace Protos;

namespace {

// Results, told to the player by the texts "accountErr" + number.
enum Result {
  ACCEPTED = 0,
  WRONG_PASSWORD = 1,
  NAME_TAKEN = 2,
  BAD_NAME = 3,
  TOO_MANY_ROLES = 4,
  NO_ROLE = 5
};

constexpr std::size_t mostRoles = 4;

std::string randomName(int sex) {
  static std::minstd_rand chance(std::random_device{}());
  static const char* const families[] = {"卢", "石", "葛", "苗", "钱", "孟", "何", "陆",
                                         "温", "方", "沈", "祁", "莫", "乔", "岑", "雷"};
  static const char* const boys[] = {"横舟", "守田", "听涛", "问樵", "青锄", "望川", "三斗", "归帆"};
  static const char* const girls[] = {"小铛", "素弦", "采苇", "晚晴", "鸥生", "折桃", "巧云", "听雪"};
  return std::string(families[chance() % std::size(families)]) +
         (sex == 2 ? girls[chance() % std::size(girls)] : boys[chance() % std::size(boys)]);
}

UserTypeDefine::CommSelectActorInfo summary(const Role& role) {
  const auto& actor = role.actor;
  return {.actorId = actor.actorId,
          .actorName = actor.actorName,
          .level = actor.level,
          .job = actor.job,
          .fight = actor.fightValue,
          .modelId = actor.modelId,
          .hair = actor.hair,
          .eyes = actor.eyes,
          .mouth = actor.mouth,
          .clothes = actor.clothes,
          .weapon = actor.weapon};
}

int create(Player& player, const ClientCreateActor& wish, Role*& role) {
  const auto letters = pv::utf8Chars(wish.actorName).size();
  if (letters == 0 || letters > 6) return BAD_NAME;
  if (player.account->roles.size() >= mostRoles) return TOO_MANY_ROLES;
  role = player.world().create(*player.account, wish.actorName);
  if (!role) return NAME_TAKEN;
  auto& actor = role->actor;
  actor.sex = wish.sex;
  actor.modelId = wish.sex == 2 ? 1004 : 1001;
  actor.hair = wish.hair;
  actor.eyes = wish.eyes;
  actor.mouth = wish.mouth;
  actor.clothes = wish.clothes;
  return ACCEPTED;
}

}  // namespace

void addLoginRules(GameServer& server) {
  server.on<ClientLoginAuth>([](Player& player, const ClientLoginAuth& ask) {
    player.account = player.world().open(ask.accountName, ask.accountPwd);
    if (player.account) player.server().closeOthers(player);
    player.send(ServerLoginAuth{.result = player.account ? ACCEPTED : WRONG_PASSWORD});
  });

  server.on<ClientSelectActorList>([](Player& player, const ClientSelectActorList&) {
    if (!player.account) return player.close();
    ServerSelectActorList list;
    for (const Role& role : player.account->roles) list.actorList.push_back(summary(role));
    list.defaultId = list.actorList.empty() ? 0 : 1;
    player.send(list);
  });

  server.on<ClientSelectRandName>([](Player& player, const ClientSelectRandName& ask) {
    player.send(ServerSelectRandName{.result = ACCEPTED, .actorName = randomName(ask.sex)});
  });

  server.on<ClientCreateActor>([](Player& player, const ClientCreateActor& wish) {
    if (!player.account) return player.close();
    Role* role = nullptr;
    const int result = create(player, wish, role);
    player.send(ServerCreateActor{.result = result,
                                  .actorId = role ? role->actor.actorId : 0,
                                  .createtime = role ? role->createtime : 0});
  });

  server.on<ClientDeleteActor>([](Player& player, const ClientDeleteActor& ask) {
    if (!player.account || player.role) return player.close();
    player.send(ServerDeleteActor{.result = player.world().remove(*player.account, ask.actorId) ? ACCEPTED
                                                                                                : NO_ROLE});
  });

  server.on<ClientReqEnterGame>([](Player& player, const ClientReqEnterGame& ask) {
    Role* const role = player.account ? player.world().find(*player.account, ask.actorId) : nullptr;
    player.send(ServerReqEnterGame{.result = role ? ACCEPTED : NO_ROLE});
    if (role) player.server().enter(player, *role);
  });

  server.onEntry([](Player& player) {
    player.send(player.role->actor);
    player.send(player.role->place);
    player.role->place.firstLogin = 0;
  });

  server.on<ClientGetServerTime>([](Player& player, const ClientGetServerTime&) {
    player.send(ServerSendServerTime{.current_time = shortTime()});
  });
}
