// The events of meditation. ZAZEN_START and ZAZEN_END, which ask for it and end it, have no payload.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "app/gamedefine/client/EventType.h"
#include "app/modules/Meditate/MeditateData.h"

namespace Proto::Public {
enum class EZazenResult : std::int8_t;
}

/// The player's own meditation has begun, changed or ended.
struct EventType::ZazenStatusChange {
  bool isDouble = false;  // with a partner
  bool isEnd = false;
};
/// Answers an invitation to meditate together.
struct EventType::MeditateReplyPlayerEvent {
  std::string applyId;
  Proto::Public::EZazenResult result = {};
};
struct EventType::MeditateRecordMountEvent {
  int mount = 0;  // 0: on foot
};

// From the windows

/// The button of a row was tapped.
struct EventType::MeditateOperateTypeEvent {
  MeditateData entry;
};
struct EventType::MeditateInvitePlayerEvent {
  Proto::Public::SEntityId entityId;
};
/// Agrees to an invitation.
struct EventType::MeditateCanDoubleEvent {
  std::string applyId;
};
struct EventType::MeditateAcceptTipEvent {
  bool selected = false;
};
struct EventType::MeditateAutoAgreeTipEvent {
  bool selected = false;
};

// To the main interface

struct MeditateState {
  MeditateConfig::EMeditateState meditateState = MeditateConfig::EMeditateState::ENoVipNoUnion;
  std::string name = {};  // of the partner
  int vipLevel = 1;
  std::optional<int> vipAdd = {};  // the VIP bonus in percent
};

/// Updates the panel on the main interface.
struct EventType::MeditatePanelUpdateEvent {
  enum Reason { EExpAddUpdate = 1, EStateUpdate };
  Reason reason = EExpAddUpdate;
  std::int64_t exp = 0;      // for `EExpAddUpdate`
  MeditateState state = {};  // for `EStateUpdate`
};
