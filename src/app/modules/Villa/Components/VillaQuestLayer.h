#pragma once

#include <array>
#include <memory>

#include "app/gamebase/mvc/Screen.h"
#include "app/modules/Villa/Components/villaKnightLayer.h"
#include "app/modules/Villa/VillaCache.h"

/// The quests of the estate: those on offer, those with knights on them, and the roster of knights. A tap
/// on a quest unfolds it. There the player fills up to three places with free knights and sends them out, or
/// claims what they have done.
class VillaQuestLayer : public Screen {
 public:
  VillaQuestLayer();

  void updateView(const std::any& values) override;

 private:
  enum Tab { QUEST_LAYER_ALL = 1, QUEST_LAYER_OTHER, QUEST_LAYER_HERO };

  void setUp(const std::any& values) override;
  void selectTab(int tab);
  void showTopBar();

  // The list
  void listQuests();
  void awaitNextEnd();
  void toggle(std::size_t position);
  void fillTop(const Layout& row, const VillaQuest& quest) const;
  void fillRow(const Layout& row, const VillaQuest& quest, std::size_t position);

  // The unfolded quest
  void fillOpenQuest(const Layout& panel, const VillaQuest& quest);
  void fillSlot(const Layout& slot, std::size_t place);
  void cancelKnight(std::size_t place);
  std::int64_t getSucceed(const VillaQuest& quest) const;
  void act(const VillaQuest& quest) const;

  // The picker
  void openPicker(std::size_t place);
  void closePicker();
  void listFreeKnights(std::size_t most);
  void listMoreKnights();
  void pickKnight(int knightId);

  int tab_ = QUEST_LAYER_ALL;
  std::vector<VillaQuest> quests_;     // of the tab
  std::optional<std::size_t> opened_;  // the position of the unfolded one
  pv::Timer nextEnd_;
  std::array<int, 3> slots_ = {};  // the knights on it; 0: none
  Layout picker_;
  std::optional<std::size_t> pickerFor_;  // the place that it fills; none while it is away
  std::size_t listedKnights_ = 0;
  std::unique_ptr<villaKnightLayer> roster_;
};
