// Meditation, alone and in pairs. Whoever agrees to an invitation walks to the inviter and then gives the
// final answer. Of the sample people, one accepts invitations and one invites.
#include "Rules.h"
#include "app/gamedefine/server/RuleDef.h"
#include "config/Consts.h"
#include "config/Scenes.h"
#include "rules/Profile.h"
#include "rules/dungeon/Dungeons.h"
#include "rules/fight/Fights.h"
#include "rules/friends/Friends.h"
#include "rules/scene/Occupation.h"
#include "rules/scene/People.h"
#include "rules/scene/Riding.h"
#include "rules/scene/Stage.h"
#include "rules/scene/Walking.h"
#include "schema/remote/command.h"
#include "schema/remote/entityupdate.h"
#include "schema/remote/mappublic.h"
#include "schema/remote/role.h"

using Proto::Game::IRoleProxy;
using namespace Proto::Public;
using enum Proto::Command::EPublicCommand;

namespace standin {
namespace {

constexpr std::string_view ACCEPTING_PERSON = "半篙春水", INVITING_PERSON = "小满";
constexpr const char* DECLINED = "婉拒了你的邀请";                          // after the name
constexpr double GAIN_INTERVAL = 10, INVITATION_DELAY = 20, PATIENCE = 60;  // seconds
constexpr int HEALING_PERCENT = 10;  // of life and inner force, with each gain
constexpr int UPDATE_CODE = 5;       // "EUpdateCodeZazen" among the constants
constexpr int PARTNER_TILES = 3;     // the server knows a role's place only roughly

/// A role's meditation. The sample people have one too, for as long as the server runs.
struct Meditation {
  bool isSitting = false;
  std::int64_t partnerId = 0;
  Timers::Id gains = 0;
  std::map<std::string, std::int64_t> inviterByApplyId;
  bool wasVisited = false;  // by the person who invites
  std::int64_t hostId = 0;  // of a person: who is being visited
};

Meditation& meditationOf(Role& role) { return role.session<Meditation>(); }

/// The client only logs a refused call, so the reason also goes out as a tip.
void requireAloud(Role& role, bool condition, const std::string& reason) {
  if (condition) return;
  role.tip(reason);
  refuse(reason);
}

bool canSit(Role& role) {
  const bool isForbidden =
      stageOf(role).scene.restrictionType & number(EMapRestrictionType::EMapRestrictionTypeZazen);
  return !isForbidden && !isFighting(role) && !isRiding(role) && role.actor.hp > 0 &&
         role.actor.level >= ConstConfig::getConstValueByName("ZazenLevel");
}

bool canPair(Role& role) { return canSit(role) && meditationOf(role).partnerId == 0; }

/// Whether somebody else may draw the role into a meditation, which would break off a cast of the line.
bool isFree(Role& role) { return canPair(role) && (meditationOf(role).isSitting || !isOccupied(role)); }

/// Null unless that role is in the same scene and free to pair up.
Role* findFree(Role& role, std::int64_t id) {
  for (Role* const other : companyOf(role))
    if (other->id() == id && isFree(*other)) return other;
  return nullptr;
}

bool areClose(Role& one, const Role& other) {
  const Terrain& terrain = stageOf(one).terrain;
  return tilesBetween(terrain.tileOf(positionOf(one)), terrain.tileOf(positionOf(other))) <= PARTNER_TILES;
}

/// A person visits one role after the other.
bool canVisit(Role& person, const Role& role) {
  const std::int64_t hostId = meditationOf(person).hostId;
  return canPair(person) && (hostId == 0 || hostId == role.id());
}

// Sitting down and standing up

void gainExperience(Role& role) {
  int bonus = vipLevelOf(role) > 0 ? Define::VIP_ZAZEN_BONUS : 0;
  if (meditationOf(role).partnerId != 0) bonus += ConstConfig::getConstValueByName("DoubleZazenBonus");
  const int gain = role.actor.level * (100 + bonus) / 100;
  give(role, {experience(gain)});
  // The update names a giver. So the gain floats over the player, and no tip covers the screen each time.
  role.push(Proto::Command::EGateCommand::ECmdGateRoleUpdate,
            SSeqAttributeUpdate{.code = UPDATE_CODE,
                                .updates = {{.attribute = EEntityAttribute::EAttributeExperienceAdd,
                                             .value = gain,
                                             .valueStr = "meditation"}}});
}

void gain(Role& role) {
  gainExperience(role);
  const auto share = [](int maximum) { return std::max(1, maximum * HEALING_PERCENT / 100); };
  addAttributes(role, {{number(PropertyIndex::P_HP), share(role.actor.maxHp)},
                       {number(PropertyIndex::P_MP), share(role.actor.maxMp)}});
}

void standUp(Role& role);

void sit(Role& role, Role* partner) {
  Meditation& meditation = meditationOf(role);
  meditation.partnerId = partner ? partner->id() : 0;
  if (!std::exchange(meditation.isSitting, true)) {
    occupy(role, standUp);
    meditation.gains = role.every(GAIN_INTERVAL, gain);
  }
  setMoveStatus(role, partner ? EMoveStatus::EMoveStatusDoubleZazen : EMoveStatus::EMoveStatusZazen);
  if (partner) role.push(ECmdPublicDoubleZazenToPlayerInfo, playerCardOf(*partner));
}

void pair(Role& one, Role& other) {
  sit(one, &other);
  sit(other, &one);
}

/// Ends the meditation of a role. Its partner goes on alone, but a sample person strolls on.
void standUp(Role& role) {
  Meditation& meditation = meditationOf(role);
  if (!std::exchange(meditation.isSitting, false)) return;
  release(role);
  role.server().cancel(meditation.gains);
  setMoveStatus(role, EMoveStatus::EMoveStatusNormal);
  Role* const partner = role.world().findRole(std::exchange(meditation.partnerId, 0));
  if (!partner) return;
  if (!isSamplePerson(*partner)) return sit(*partner, nullptr);
  meditationOf(*partner).partnerId = 0;
  standUp(*partner);
  resumeStroll(*partner);
}

// Invitations

void sendInvitation(Role& from, Role& to) {
  auto& inviters = meditationOf(to).inviterByApplyId;
  std::erase_if(inviters, [&](const auto& each) { return each.second == from.id(); });
  const std::string applyId = std::to_string(to.world().newId());
  inviters[applyId] = from.id();
  to.push(ECmdPublicDoubleZazenInvite,
          SApplyZazen{.toEntityId = entityIdOf(to), .playerInfo = playerCardOf(from), .applyId = applyId});
}

/// A sample person walks up to the role and calls `meet`, if both are still free and near each other. Without
/// a partner the person strolls on after a while.
void visit(Role& person, Role& role, void (*meet)(Role& person, Role& role)) {
  meditationOf(person).hostId = role.id();
  const double seconds = walkUpTo(person, role);
  role.after(seconds, [id = person.id(), place = positionOf(role), meet](Role& host) {
    Role* const guest = findFree(host, id);
    // Somebody else may have called the guest away.
    if (guest && isFree(host) && positionOf(host) == place && areClose(*guest, host)) meet(*guest, host);
  });
  role.server().after(seconds + PATIENCE, [&world = role.world(), id = person.id()] {
    Role* const guest = world.findRole(id);
    if (!guest) return;
    meditationOf(*guest).hostId = 0;
    if (meditationOf(*guest).partnerId == 0 && !isRiding(*guest)) resumeStroll(*guest);
  });
}

/// Lets somebody invite a role that sits alone, once in a session. Players who are together are left to each
/// other.
void awaitInvitation(Role& role) {
  Meditation& meditation = meditationOf(role);
  if (!meditation.isSitting || meditation.wasVisited || !canPair(role)) return;
  if (std::ranges::any_of(companyOf(role), &Role::isOnline)) {
    role.after(INVITATION_DELAY, awaitInvitation);
    return;
  }
  for (Role* const person : companyOf(role)) {
    if (person->isOnline() || person->name() != INVITING_PERSON || !canPair(*person)) continue;
    if (!canVisit(*person, role)) {
      role.after(INVITATION_DELAY, awaitInvitation);
      return;
    }
    meditation.wasVisited = true;
    visit(*person, role, sendInvitation);
  }
}

/// False for a sample person who declines, and for who has blocked the role.
bool invite(Role& role, Role& other) {
  if (hasBlocked(other, role.id())) return false;
  if (other.isOnline())
    sendInvitation(role, other);
  else if (other.name() == ACCEPTING_PERSON && canVisit(other, role))
    visit(other, role, pair);
  else
    return false;
  return true;
}

Role& inviterOf(Role& role, const std::string& applyId) {
  const auto& inviters = meditationOf(role).inviterByApplyId;
  const auto found = inviters.find(applyId);
  Role* const inviter = found == inviters.end() ? nullptr : findFree(role, found->second);
  requireAloud(role, inviter && canPair(role), "这份邀请已经失效");
  return *inviter;
}

// Calls

/// The client also asks by itself after an idle minute, so a refusal is silent.
void start(Role& role, const IRoleProxy::startZazen&) {
  require(canSit(role) && !isOccupied(role), "现在不能打坐");
  sit(role, nullptr);
  role.after(INVITATION_DELAY, awaitInvitation);
}

void requireFree(Role& role) {
  requireAloud(role, meditationOf(role).partnerId == 0, "你已经在双修了");
  requireAloud(role, canPair(role), "现在不能双修");
}

void inviteOne(Role& role, const IRoleProxy::applyZazen& call) {
  requireFree(role);
  Role* const other = findFree(role, call.entityId.id);
  requireAloud(role, other, "对方现在不能双修");
  role.tip(invite(role, *other) ? "邀请已发出" : other->name() + DECLINED);
}

/// The client's list leaves them out without a word.
void explainAbsence(const Role& role, Role& other) {
  const int level = ConstConfig::getConstValueByName("ZazenLevel");
  if (other.actor.level < level)
    role.tip(other.name() + "满" + std::to_string(level) + "级才能双修");
  else if (const Role* const partner = role.world().findRole(meditationOf(other).partnerId))
    role.tip(other.name() + "正与" + partner->name() + "双修");
}

void inviteAll(Role& role, const IRoleProxy::applyZazenOneKey&) {
  requireFree(role);
  bool isSent = false;
  for (Role* const other : companyOf(role)) {
    isSent |= isFree(*other) && invite(role, *other);
    if (other->isOnline()) explainAbsence(role, *other);
  }
  role.tip(isSent ? "邀请已发出" : "附近没有人愿意双修");
}

void agree(Role& role, const IRoleProxy::canDoubleZazen& call) {
  Role& inviter = inviterOf(role, call.applyId);
  role.push(ECmdPublicDoubleZazenCanMove, SApplyZazen{.toEntityId = entityIdOf(inviter),
                                                      .playerInfo = playerCardOf(inviter),
                                                      .applyId = call.applyId});
}

void tellDeclined(Role& role, std::int64_t inviterId) {
  if (Role* const inviter = role.world().findRole(inviterId)) inviter->tip(role.name() + DECLINED);
}

void reply(Role& role, const IRoleProxy::replyZazen& call) {
  auto& inviters = meditationOf(role).inviterByApplyId;
  if (call.result != EZazenResult::EZazenResultAgree) {
    if (const auto declined = inviters.extract(call.applyId)) tellDeclined(role, declined.mapped());
    return;
  }
  Role& inviter = inviterOf(role, call.applyId);
  inviters.erase(call.applyId);
  requireAloud(role, areClose(role, inviter), "对方已经走远了");
  pair(role, inviter);
}

void rejectAll(Role& role, const IRoleProxy::rejectAllZazenRequest&) {
  for (const auto& [applyId, inviterId] : std::exchange(meditationOf(role).inviterByApplyId, {}))
    tellDeclined(role, inviterId);
}

}  // namespace

void addMeditationRules(GameServer& server) {
  server.on(start);
  server.on([](Role& role, const IRoleProxy::endZazen&) { standUp(role); });
  server.on(inviteOne);
  server.on(inviteAll);
  server.on(agree);
  server.on(reply);
  server.on(rejectAll);
}

}  // namespace standin
