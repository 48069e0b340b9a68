#pragma once

#include "app/modules/Copy/PassPanel.h"
#include "schema/remote/gamemsg.h"

/// The time, gold and drops of a run of the gold dungeon. A tap closes it and leaves the dungeon.
class GoldCopyEndLayer : public PassPanel {
 public:
  explicit GoldCopyEndLayer(Proto::Game::SGoldCopyEndInfo end)
      : PassPanel({500, 250}), end_(std::move(end)) {}

 private:
  void fill() override;
  void onMaskTapped() override;

  Proto::Game::SGoldCopyEndInfo end_;
};
