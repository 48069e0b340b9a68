#pragma once

#include "app/gamebase/mvc/Screen.h"
#include "app/modules/Hero/ChosenStacks.h"
#include "app/modules/Hero/Components/GiftEffect.h"
#include "config/Knights.h"

struct BagRecord;

/// Lets the player choose gifts from the bag for one knight, and previews the friendliness that they would
/// bring. It opens with the knight's id, an `int`.
class HeroGiveGiftView : public Screen {
 public:
  /// The server has reported a knight. The choice is forgotten.
  struct Update {
    bool hasLevelRisen = false;
  };

  HeroGiveGiftView();
  void updateView(const std::any& values) override;
  /// Takes all chosen gifts back.
  void upDataGiftLayer();

 private:
  struct Cell {
    Layout ui;
    std::int64_t guid = 0;
    int owned = 0;
    int value = 0;  // the friendliness of one unit
  };

  void setUp(const std::any& values) override;
  void updataBagGiftView();
  void addCell(const BagRecord& gift, pv::Point centre);
  void updataUpFriendly();
  void showPreview();
  void previewUnit(int value);
  void previewUnitTakenBack(int value);
  void showChoice(const Cell& cell);
  void addUnit(std::size_t index);
  void cancelCheck(std::size_t index);
  void give();
  void close();
  void playAnimation(GiftEffect step);

  int heroId_ = 0;
  std::vector<Cell> cells_;
  ChosenStacks giftList_;
  Friendship preview_;  // as the chosen gifts would leave it
  bool hasPlayedEffect_ = false;
};
