#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/modules/MainUI/SkillBtnEvents.h"
#include "app/modules/Skill/SkillEvents.h"
#include "schema/binary/buff.h"
#include "schema/binary/skill.h"

class SkillConsultView;
class SkillLyaerView;
class SkillProxy;

/// Turns the skill events of screens into requests, puts the server's skills and buffs into their caches, and
/// refreshes the skill window and the consult view.
class SkillController : public Controller {
  std::shared_ptr<View> _initViewClass() override;
  Proxy* _initProxyInstance() override;
  void _onInit() override;
  SkillProxy& proxy();
  // Both are null unless that screen is open.
  SkillLyaerView* window() const;
  std::shared_ptr<SkillConsultView> consultView() const;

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

  void showConsultView(const EventType::SkillShowConsultView& tutor);
  void updateConsultView(const EventType::SkillUpdateConsultView& update);
  void closeConsultView();
  void onCoolDownStart(const EventType::SkillBtnStartCd& start);
  void onCoolDownClear(const EventType::SkillBtnClearCd& clear);
};
