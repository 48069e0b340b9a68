#pragma once

#include <bitset>

#include "app/gamebase/mvc/Component.h"
#include "app/modules/Player/Pack/BagRecord.h"
#include "app/modules/Player/Pack/PackEvents.h"

namespace pv {
class PageView;
}

/// The pages of the main bag, with tabs that filter them. A tap on a cell opens the item's detail panel.
/// A page gets its items when it first comes into view, so a full bag opens as fast as an empty one.
class PlayerPackLayer : public Component {
 public:
  static constexpr std::size_t PAGES = 36, CELLS_PER_PAGE = 18;

  PlayerPackLayer();

  /// Shows what a tab, counted from 0, holds now. The page stays, so that the next tap hits what the player
  /// sees.
  void updataBagView(int index);

 private:
  void setUp() override;
  void addPages();
  void observeTouches();
  void btnBagClick(int index);
  void showItem(const EventType::PackShowItem& wanted);
  void onCellTapped(std::size_t cell);

  void showPageNumber();
  void showPagesInView();
  void fillPage(std::size_t page);

  std::shared_ptr<pv::PageView> pageView_;
  std::vector<pv::Node::Ptr> cells_;  // in running order
  pv::Node::Ptr highlight_;
  std::vector<BagRecord> clickData_;  // the tab's records, in the order of the cells
  std::bitset<PAGES> filledPages_;
};
