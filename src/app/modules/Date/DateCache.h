#pragma once

#include <optional>
#include <vector>

#include "engine/core/Base.h"
#include "engine/core/Clock.h"
#include "schema/remote/task.h"

/// The love date: who could be invited, the pair, its carriage, the ride and the heart that is drawn on it.
/// It keeps what the server has told.
class DateCache {
 public:
  using Player = Proto::Public::SPublicMiniPlayer;

  /// A player whom the server proposes.
  struct FoundPartner {
    Player player;
    bool beInvited = false;  // and has not answered yet
    bool operator==(const FoundPartner&) const = default;
    friend bool isSameEntry(const FoundPartner& a, const FoundPartner& b) {
      return a.player.entityId == b.player.entityId;
    }
  };

  int restInviteTime = 0;  // how many invitations the player may still accept
  int selectedCar = 0;     // `ELoveTaskFlowerCarType`; 0: none is booked
  int dateStage = 0;       // `ELoveTaskStage`
  bool inCurise = false;

  // The pair. `fromPlayer` is the inviter.
  std::optional<Proto::Game::SPartnerReply> partner;
  /// Null without a pair.
  const Player* getPartnerPlayer() const;
  /// False without a pair.
  bool isInviter() const;
  /// Ignores ids that are not of the pair.
  void updatePartner(int actorId, bool online);

  // Proposed partners, and the players who have been invited and have not answered
  const std::vector<FoundPartner>& getFoundPartners() const { return foundPartners_; }
  void setFoundPartners(const std::vector<Player>& players);
  /// The position of the proposed player from 1, or 0.
  int setInvited(int actorId, bool beInvited);
  bool isPlayerInInviteQueue(int actorId) const;
  void setInviteeQueue(std::vector<int> actorIds) { invitePartners_ = std::move(actorIds); }
  void add2InviteQueue(int actorId);
  void removeFromInviteQueue(int actorId) { std::erase(invitePartners_, actorId); }
  int refreshTimes = 0;              // free refreshes left
  std::int64_t lastRefreshTime = 0;  // server time
  /// Seconds until the players nearby can be asked for again.
  std::int64_t getRefreshCD() const;

  /// Counts down by itself.
  void setDateRestTime(int seconds) { rideEnd_ = pv::Deadline(seconds); }
  std::int64_t getDateRestTime() const { return rideEnd_.secondsLeft(); }

  // The ride
  std::optional<Proto::Game::SInteractInfo> interactiveInfo;
  /// Seconds until this interaction is possible again.
  std::int64_t getInteractCd(Proto::Game::ELoveTaskInteractType type) const;
  std::optional<std::vector<pv::Point>> selfDots;  // the half heart that the player has sent
  bool drawStatus = false;                         // the heart is complete
  bool receiveInvitation = false;                  // the player draws the left half, as the second

  /// Either side has given up. Only the number of invitations that may still be accepted stays.
  void partnerGiveup();
  void clear();

 private:
  std::vector<FoundPartner> foundPartners_;
  std::vector<int> invitePartners_;
  pv::Deadline rideEnd_;
};

namespace Cache {
DateCache& dateCache();
}
