// The events of the main interface's skill buttons.
#pragma once

#include <any>
#include <optional>
#include <string>

#include "app/gamedefine/client/EventType.h"
#include "schema/remote/gamepublic.h"

struct Skill;

enum class SkillBtnTypes { SKILL = 1, COLLECT, LOOK, TALK, ITEM };

/// Starts a button's cool-down.
struct EventType::SkillBtnStartCd {
  SkillBtnTypes type = SkillBtnTypes::SKILL;
  int skillId = 0;
};
/// Ends a button's cool-down early.
struct EventType::SkillBtnClearCd {
  SkillBtnTypes type = SkillBtnTypes::SKILL;
  int skillId = 0;
};
struct EventType::SkillUpdateSkillAtIndex {
  std::any skillInfo = {};
  int index = 0;
};
struct EventType::SkillBtnTapped {
  std::optional<SkillBtnTypes> type = {};
  const Skill* skillInfo = nullptr;  // for `SKILL` and `COLLECT`
  int itemCode = 0;                  // for `ITEM`: a potion
};

// What a tap on such a button asks of others.

struct EventType::LookupPlayerInfoReq {
  Proto::Public::SEntityId entityId = {};
  bool openWindow = false;
};
struct EventType::PlayerUseItemReq {
  std::string uid;
};
