#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/modules/Skill/SkillEvents.h"
#include "schema/binary/buff.h"
#include "schema/binary/skill.h"

class SkillProxy;

/// Turns the skill events of screens into requests, and puts the server's skills and buffs into their caches.
class SkillController : public Controller {
  Proxy* _initProxyInstance() override;
  void _onInit() override;
  SkillProxy& proxy();

  void onGetInfo();
  void onAskColumn(const EventType::SkillColumnInfoSkill& ask);
  void onSwitchColumn(const EventType::SkillColumnSwitch& ask);
  void onLoad(const EventType::SkillLoadedSkill& ask);
  void onUnload(const EventType::SkillUnloadSkill& ask);
  void onSwitchSkill(const EventType::SkillSwitchSkill& ask);
  void onUpLevel(const EventType::SkillUplevelSkill& ask);
  void onRetrain(const EventType::SkillRetrainSkill& ask);
  void onExercise(const EventType::SkillExercisesSkill& ask);
  void onBreakThrough(const EventType::SkillBreakThrough& ask);

  void onSkillList(const Protos::ServerSendUserSkillList& list);
  void onSkillUpdate(const Protos::ServerUpdateSkillInfo& update);
  void onColumnInfo(const Protos::ServerRepSkillColumnInfo& column);

  void onInitBuff(const Protos::ServerInitBuff& push);
  void onAddBuff(const Protos::ServerAddBuff& push);
  void onDeleteBuff(const Protos::ServerDeleteBuff& push);
  void onDeleteBuffByType(const Protos::ServerDeleteBuffByType& push);
};
