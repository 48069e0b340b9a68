/*
 * Declares one method for each skill request. They return nothing, so a caller learns the outcome
 * from the server's later messages, which SkillController handles.
 */
#pragma once

#include "app/gamebase/mvc/Proxy.h"

/// Sends the requests about skills. Slots are numbered 0 to 5.
class SkillProxy : public Proxy {
 public:
  void reqSkillList();
  void reqColumnInfo(int columnId);
  void switchColumn(int columnId);
  void loadSkill(int skillId, int columnId, int slotId);
  void unloadSkill(int skillId, int columnId, int slotId);
  void switchSkill(int actSkillId, int passSkillId);
  void upLevel(int skillId);
  void retrain(int skillId);
  void exercise(int skillId);
  void breakThrough(int skillId);
};
