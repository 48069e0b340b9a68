#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/modules/MainUI/SkillBtnEvents.h"
#include "app/modules/Skill/SkillEvents.h"
#include "schema/binary/buff.h"
#include "schema/binary/skill.h"

class SkillConsultView;
class SkillLyaerView;

/// Turns the skill events of screens into requests, puts the server's skills and buffs into their caches, and
/// refreshes the skill window and the consult view.
class SkillController : public Controller {
  std::shared_ptr<View> _initViewClass() override;
  Proxy* _initProxyInstance() override;
  void _onInit() override;
  // Both are null unless that screen is open.
  SkillLyaerView* window() const;
  std::shared_ptr<SkillConsultView> consultView() const;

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
