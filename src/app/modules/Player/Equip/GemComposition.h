#pragma once

#include "app/gamebase/mvc/Screen.h"
#include "app/modules/Player/Equip/GemGrid.h"

/// Composes three gems of one item into one of the next level, as often as the player asks. It opens with the
/// `PVUI::ItemRecord` of a stack, which it selects.
class GemComposition : public Screen {
 public:
  GemComposition();

  /// After an answer: lists the gems again, and selects none.
  void updateView(const std::any& values) override;

 private:
  void setUp(const std::any& values) override;
  void updateGemSort();
  void iconKuangCallBack(const BagRecord& gem);
  /// Null empties the recipe.
  void showRecipe(const ItemRow* gem);
  void compose();

  // The count of gems to make
  void setUpCount();
  void minBtnClick();
  void maxBtnClick();
  void reduceBtnClick();
  void addBtnClick();
  void onTyped();
  void showMax(bool flag);
  /// Greys the buttons that would change nothing.
  void showSteps();
  /// What the field holds; nothing if that is no whole number.
  std::optional<std::int64_t> typedCount() const;
  /// The largest count that the gems suffice for; nothing while no gem is selected.
  std::optional<std::int64_t> largestCount() const;
  void setCount(std::int64_t count);
  /// Sets the count, but no higher than possible, and shows the mark at the largest.
  void raiseCount(std::int64_t count);

  GemGrid bagGems_;
};
