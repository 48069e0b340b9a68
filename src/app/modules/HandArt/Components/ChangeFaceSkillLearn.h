#pragma once

#include <map>

#include "app/gamebase/mvc/Screen.h"

struct FaceRow;

/// The faces that one NPC teaches, with what they require and cost.
class ChangeFaceSkillLearn : public Screen {
 public:
  struct Opening {
    int npcId = 101;
  };

  ChangeFaceSkillLearn();

  /// Sorts the cards anew. The selection stays with its face.
  void updateView(const std::any&) override;

 private:
  void setUp(const std::any& values) override;
  void showStudyPoints();
  void select(const FaceRow& face);
  void learn();

  int npcId_ = 0;
  std::map<int, Layout> cards_;  // by face
  const FaceRow* selected_ = nullptr;
};
