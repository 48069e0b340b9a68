#pragma once

#include <optional>

#include "app/gamebase/mvc/Screen.h"
#include "app/modules/Skill/SkillCache.h"

/// The skills that a tutor teaches, as an accordion with one open row, and buttons for one or ten levels of
/// that skill. It opens with a `ConsultList`, which is empty for an NPC that teaches nothing.
class SkillConsultView : public Screen {
 public:
  SkillConsultView();

  int getNpcId() const { return list_.npcId; }
  void updateLiLan(std::int64_t lilian);
  /// Refreshes the rows that it has; it adds and removes none.
  void updateAll(const ConsultList& list);

 private:
  void setUp(const std::any& values) override;
  void addRows();
  void updateSingleSkillItem(const ConsultEntry& entry);
  void updateList(std::size_t index);
  void updateCurSkillItem();
  void onceBtnClick();
  void tenBtnClick();
  void askForLevels(int levels, std::int64_t cost);

  ConsultList list_;
  std::optional<std::size_t> selected_;
  std::vector<Layout> rows_;
  Layout detailRow_;
};
