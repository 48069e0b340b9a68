#pragma once

#include "app/gamedefine/client/clientDefine.h"
#include "app/modules/Map/Components/Headwear/HeadwearBase.h"

namespace MapDefines {

/// An NPC's headwear. From the bottom up: the name on a plate, the title, the icon of its quests' state.
class HeadwearNpc : public HeadwearBase {
 public:
  /// The name of an NPC that fights (`isMonster`) has no plate.
  void setName(const std::string& name, bool isMonster);
  /// Takes markup.
  void setTitle(const Title& title) override;
  void setTaskStatus(Define::QuestState state) { change(taskStatus_, state, STATE | LAYOUT); }

 protected:
  void _undirtyViewPart(int dirty) override;
  void _undirtyName() override;
  void _undirtyLayout() override;

 private:
  void undirtyTaskStatus();

  std::string title_;
  bool isMonster_ = false;
  Define::QuestState taskStatus_ = Define::QUEST_STATE_NULL;
  Ptr plate_, titleView_, taskIcon_;
};

}  // namespace MapDefines
