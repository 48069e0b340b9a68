#pragma once

#include <vector>

#include "app/gamebase/item/ItemCell.h"
#include "app/gamebase/mvc/Component.h"
#include "app/gamebase/pvui/public/PictureButton.h"
#include "app/modules/Activity/ActivityInfo.h"
#include "app/modules/Activity/Kit/DiamondLine.h"

/// Twenty prizes around a button. For each dig a light runs along them, and stops on the prize that the
/// server has drawn.
class TreasureBoard : public Component {
 public:
  explicit TreasureBoard(ActivityPtr activity)
      : Component("0_UIEdit/activity_treasure_board.layout"), activity_(std::move(activity)) {}

  /// Shows the activity's progress.
  void refresh();

 private:
  enum class Press { go, dig, digAll };

  void setUp() override;
  void exited() override;
  void addPrize(const std::string& entry);
  void press();
  void dig();
  void digAll();
  /// Prizes count from 0. Only the first gets the light; the others fly at once.
  void find(std::vector<int> prizes);
  void step();
  void light(std::size_t cell);
  void fly(std::size_t cell) const;
  bool isRecharge() const;

  ActivityPtr activity_;
  std::vector<std::shared_ptr<ItemCell>> cells_;
  Ptr light_;
  std::shared_ptr<DiamondLine> amount_;
  std::shared_ptr<UIPublic::ActivityButton> button_;

  Press press_ = Press::go;
  std::int64_t digsLeft_ = 0;
  int pressCount_ = 0;
  pv::Timer run_;
  std::size_t steps_ = 0, lastStep_ = 0;
};
