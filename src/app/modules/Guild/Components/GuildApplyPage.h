#pragma once

#include "app/gamebase/mvc/Component.h"
#include "app/gamebase/pvui/basic/TileList.h"
#include "schema/binary/comm.h"

/// The players who ask to join. A tap on one opens the menu with the answers.
class GuildApplyPage : public Component {
 public:
  GuildApplyPage();

  /// Shows the cache's list with nobody selected.
  void rebuild();
  /// Shows the same list in its new order.
  void refill();

 private:
  void setUp() override;
  void fillRow(const Layout& row, const Protos::CommApplyData& player);

  std::shared_ptr<PVUI::TileList<Protos::CommApplyData>> list_;
  std::int64_t selectedId_ = 0;
};
