#pragma once

#include "app/gamebase/item/ItemCellReward.h"
#include "app/gamebase/mvc/Component.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "app/modules/Activity/ActivityInfo.h"
#include "app/modules/Activity/CollectWord/WordGoal.h"

/// One goal: how far the player is, what it earns, and the button that leads there or claims it.
class WordRow : public Component {
 public:
  /// `code` is that of the activity.
  explicit WordRow(EActiveType code) : Component("0_UIEdit/activity_word_row.layout"), code_(code) {}

  void setState(const WordGoal& goal);

 private:
  void setUp() override;
  void claim() const;

  EActiveType code_;
  WordGoal goal_;
  std::shared_ptr<PVUI::RichText> description_, progress_, online_;
  std::shared_ptr<ItemCellReward> cell_;
  std::shared_ptr<PVUI::Button> go_, get_;
};
