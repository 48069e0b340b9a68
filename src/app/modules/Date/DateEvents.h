// The events of the love date. Each but the last is a request to the server. Ids are role ids in 32 bits.
#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "app/gamedefine/client/EventType.h"
#include "engine/core/Base.h"
#include "schema/remote/task.h"

struct EventType::DateFindPartner {
  Proto::Game::ELoveTaskFindPartnerRecoType findType = {};
};
struct EventType::DateInvitePartner {
  Proto::Game::ELoveTaskInviteType inviteType = {};
  int actorId = 0;  // 0 for the whole guild
};
/// Answers an invitation.
struct EventType::DatePartnerReply {
  enum Reply { agree = 1, refuse, refuseAll };
  std::optional<int> actorId = {};  // absent for `refuseAll`
  Reply reply = agree;
};
struct EventType::DateChooseCarriage {
  int actorId = 0;  // the invitee
  int type = 0;     // `ELoveTaskFlowerCarType`
};
struct EventType::DateStartCurise {
  int partnerId = 0;
};
/// Asks the partner to come to the carriage.
struct EventType::DateCallPartner {
  int actorId = 0;
};
/// Answers such a call.
struct EventType::DateReplyPartner {
  int actorId = 0;
  DatePartnerReply::Reply reply = DatePartnerReply::agree;
};
struct EventType::DateGiveupCruise {
  std::function<void()> onSuccess = {};
};
struct EventType::DateInteractive {
  int toPlayerId = 0;
  Proto::Game::ELoveTaskInteractType inviteType = {};
  std::function<void()> onSuccess = {};
};
/// Sends the player's half of the heart.
struct EventType::DateTelepathy {
  int toPlayerId = 0;
  std::vector<pv::Point> points = {};
};
