#pragma once

#include "app/gamebase/mvc/Layout.h"
#include "app/gamebase/mvc/View.h"
#include "app/modules/Player/Pack/PackRoleCache.h"

/// Lets the player choose the stack of the bag to turn in for a quest. It opens with a `QuestOpenMaterial`,
/// and shows the bag as it was at that moment. It closes when the quest needs nothing more.
class MaterialChooseLayer : public View {
 public:
  MaterialChooseLayer();

 private:
  using Candidate = PackRoleCache::Submission;

  pv::Node::Ptr _initRealView(const std::any& values) override;
  void updateTask(std::vector<Candidate> candidates);
  void createItem(const Layout& cell, const BagRecord& item);
  void selectItem(std::size_t index);
  void submitBtnFunc();
  void onQuestsChanged();

  int questId_ = 0;
  Layout ui_;
  std::vector<Candidate> candidates_;
  std::vector<Layout> cells_;  // one for each candidate
  std::optional<std::size_t> selected_;
};
