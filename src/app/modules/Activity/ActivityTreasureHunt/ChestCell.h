#pragma once

#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Label.h"

/// A field of the treasure hunt: closed, or open with its distance from the chest.
class ChestCell : public pv::Node {
 public:
  static constexpr double SIDE = 75;
  static constexpr int CLOSED = '*' - '0';  // as the board's text has it
  static constexpr int CHEST = 0;

  explicit ChestCell(std::function<void()> onTap) : onTap_(std::move(onTap)) {}
  void build() override;

  /// Shows the distance, or the closed side. During a turn it waits for its end.
  void show(int distance);
  void turnTo(int distance, std::function<void()> onEnd);
  bool isClosed() const { return distance_ == CLOSED; }

 private:
  void showFace();

  std::function<void()> onTap_;
  std::shared_ptr<PVUI::Image> face_;
  std::shared_ptr<PVUI::Label> number_;
  std::optional<int> distance_;  // unknown before the first board
  bool isTurning_ = false;
};
