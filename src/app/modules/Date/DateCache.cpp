/*
 * Keeps the state of the love date and derives from it who the partner is, which proposed players
 * have an open invitation, and how long the pauses still last. The proposed players and the queue
 * of invited ones are separate lists; `setFoundPartners` marks the first from the second, so a
 * later change of the queue needs `setInvited` as well. Pauses are worked out from server times at
 * each call, so no timer runs here.
 */
#include "app/modules/Date/DateCache.h"

#include "app/gamebase/map/EntityUtil.h"
#include "app/gamedefine/server/RuleDef.h"
#include "app/managers/Cache.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"

using Proto::Game::ELoveTaskInteractType;

/// The seconds since a time of the server; below 0 for a time to come.
static std::int64_t secondsSince(std::int64_t time) {
  // Both bounds keep the subtraction from overflowing on an extreme time.
  constexpr std::int64_t latest = 1'000'000'000'000;
  return Cache::serverTimeCache().getServerTime() - std::clamp<std::int64_t>(time, 0, latest);
}

// The pointer leads into `partner`, so it is invalid once the pair is replaced or reset.
const DateCache::Player* DateCache::getPartnerPlayer() const {
  if (!partner) return nullptr;
  return isInviter() ? &partner->toPlayer : &partner->fromPlayer;
}

bool DateCache::isInviter() const {
  return partner && MapDefines::EntityUtil::isSameEntity(partner->fromPlayer.entityId,
                                                         Cache::playerCache().getEntityId());
}

void DateCache::updatePartner(int actorId, bool online) {
  if (!partner) return;
  for (Player* const player : {&partner->fromPlayer, &partner->toPlayer})
    if (player->entityId.id == actorId) {
      player->online = online;
      return;
    }
}

void DateCache::setFoundPartners(const std::vector<Player>& players) {
  foundPartners_.clear();
  // Taking the mark from the queue keeps open invitations visible when a refresh brings the same
  // player again.
  for (const Player& player : players)
    foundPartners_.push_back({player, isPlayerInInviteQueue(player.entityId.id)});
}

int DateCache::setInvited(int actorId, bool beInvited) {
  const auto found = std::ranges::find(foundPartners_, actorId,
                                       [](const FoundPartner& each) { return each.player.entityId.id; });
  if (found == foundPartners_.end()) return 0;
  found->beInvited = beInvited;
  return static_cast<int>(found - foundPartners_.begin()) + 1;
}

bool DateCache::isPlayerInInviteQueue(int actorId) const {
  return std::ranges::count(invitePartners_, actorId) > 0;
}

void DateCache::add2InviteQueue(int actorId) {
  if (!isPlayerInInviteQueue(actorId)) invitePartners_.push_back(actorId);
}

// A refresh 10 seconds ago leaves the pause less 10. The initial time 0 lies so far back that the
// result is 0, and a time ahead of the server's clock can't give more than one full pause.
std::int64_t DateCache::getRefreshCD() const {
  return std::clamp<std::int64_t>(Define::NEARBY_PAUSE - secondsSince(lastRefreshTime), 0,
                                  Define::NEARBY_PAUSE);
}

// The stored times are taken as the moments when the pause ends: one 30 seconds ahead makes
// `secondsSince` -30 and the result 30, a past one gives 0. Any type other than the two named
// reads the third time.
std::int64_t DateCache::getInteractCd(ELoveTaskInteractType type) const {
  if (!interactiveInfo) return 0;
  const auto& info = *interactiveInfo;
  const std::int64_t last = type == ELoveTaskInteractType::ELoveTaskInteractTypeAmuse ? info.lastInteractDt1
                            : type == ELoveTaskInteractType::ELoveTaskInteractTypePraise
                                ? info.lastInteractDt2
                                : info.lastInteractDt3;
  return std::max<std::int64_t>(0, -secondsSince(last));
}

// Ends the validity of pointers from `getPartnerPlayer`, so callers must use the partner's name
// before this.
void DateCache::partnerGiveup() {
  rideEnd_ = {};
  foundPartners_.clear();
  invitePartners_.clear();
  interactiveInfo.reset();
  selfDots.reset();
  receiveInvitation = false;
  inCurise = false;
  partner.reset();
  selectedCar = 0;
  drawStatus = false;
  dateStage = 0;
  lastRefreshTime = 0;
  refreshTimes = 0;
}

void DateCache::clear() {
  partnerGiveup();
  restInviteTime = 0;
}

DateCache& Cache::dateCache() { return ofRole<DateCache>(); }
