#pragma once

#include <map>

#include "app/gamebase/item/ItemCellData.h"
#include "app/gamebase/pvui/basic/PageTileView.h"
#include "app/gamebase/pvui/basic/TabBar.h"
#include "app/gamebase/pvui/public/MoneyText.h"
#include "app/modules/Player/Pack/PanelEvents.h"

struct ItemUsePanelParams {
  double x = 0, y = 0;                           // of the lower left corner
  double oneKeyNodeX = -200, oneKeyNodeY = 283;  // the middle of the one-key panel
};

/// A bag built from the toolkit's controls: balances, a paged grid with five tabs, three action buttons, and
/// a "one-key" panel of the items that can be used at once. The bag window doesn't use it.
class ItemUsePanel : public pv::Node {
 public:
  static std::shared_ptr<ItemUsePanel> create(const ItemUsePanelParams& params = {});
  explicit ItemUsePanel(const ItemUsePanelParams& params) : params_(params) {}
  void build() override;

  void updateWealth(const std::map<UIPublic::EPriceUnit, std::int64_t>& values);
  void updateAllTableItem();
  void updateOneKeyTabel();
  /// Refreshes both grids.
  void updateByVIPFreeTimes();
  void update(const EventType::PackInfo& change);

  // For guides
  /// In screen coordinates; nothing unless that cell is in sight.
  std::optional<pv::Rect> getPackItemCellGRect(int index) const;
  /// Null if no action button has that name. They have none until a host names them.
  Ptr getGuideButtonByName(std::string_view name) const;

 private:
  using Grid = PVUI::PageTileView<ItemCellData::Ptr>;

  void addActionButtons();
  void addPlates();
  void addGrid();
  void addOneKeyPanel();
  void onTabSelected(int tab, bool hadSelection);
  void showOneKeyPanel(bool isShown);
  void useAll();

  ItemUsePanelParams params_;
  std::map<UIPublic::EPriceUnit, std::shared_ptr<UIPublic::DiamondNode>> plates_;
  std::shared_ptr<Grid> grid_, oneKeyGrid_;
  std::shared_ptr<PVUI::TabBar> tabs_;
  Ptr actions_, oneKeyPanel_;
};
