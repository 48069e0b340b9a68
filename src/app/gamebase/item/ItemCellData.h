#pragma once

#include <functional>
#include <variant>

#include "app/common/UIDUtil.h"
#include "app/gamebase/item/ItemsUtil.h"
#include "app/gamedefine/client/ItemCellType.h"
#include "app/managers/FocusManager.h"
#include "app/managers/TopTipManager.h"

class Dispatcher;
class ItemCell;
struct FashionOffer;
struct FeedingPanel;

/// What a cell shows in place of an item.
enum class ItemDataType {
  EMPTY,
  LOCKED,           // the slot is not opened
  LOCKED_OPENING,   // its countdown runs
  LOCKED_CAN_OPEN,  // its countdown has ended
  DISABLED,         // not opened and not usable
  ADD,              // a plus sign
};

/// An item or a marker. It converts from all that names an item: `{21001, 3}`, an `ItemData`, a `Cost`, a
/// `Reward`, a `CommAwardData`, a `CommEquipData`. What has no item, such as a skill, becomes `EMPTY`.
class CellItem {
 public:
  CellItem(ItemDataType marker = ItemDataType::EMPTY) : value_(marker) {}
  CellItem(int itemCode, std::int64_t amount = 0) : value_(ItemData(itemCode, amount)) {}
  CellItem(ItemData item) : value_(std::move(item)) {}
  CellItem(std::optional<ItemData> item) : CellItem(item ? CellItem(std::move(*item)) : CellItem()) {}
  template <class Source>
  requires requires(const Source& source) { ItemsUtil::toItemData(source); }
  CellItem(const Source& source) : CellItem(ItemsUtil::toItemData(source)) {}

  /// Null for a marker.
  const ItemData* get() const { return std::get_if<ItemData>(&value_); }
  ItemData* get() { return std::get_if<ItemData>(&value_); }
  bool is(ItemDataType marker) const { return !get() && std::get<ItemDataType>(value_) == marker; }

 private:
  std::variant<ItemDataType, ItemData> value_;
};

/// Where a cell stands, for the cell itself and for its tooltip.
struct ItemCellContext {
  std::optional<ItemCellType> cellType = {};
  std::weak_ptr<Dispatcher> dispatcher = {};  // gets `ITEM_CELL_TAPPED` for taps on markers
  bool isItemAmountAll = false;               // shows how many the bag holds, not the item's own amount
  bool isShowUpArrow = false;                 // marks component equipment that beats the worn piece
  std::int64_t amount = 0;                    // what an `ItemCellNum` requires
  bool showSmelt = true;                      // the tooltip may offer smelting
  std::shared_ptr<const FeedingPanel> feedingPanel = {};  // answers the tooltips of drugs
  std::shared_ptr<const FashionOffer> fashionOffer = {};  // chooses the button of a look
  std::optional<int> senderCareer = {};                   // of the player who linked it in the chat
};

/// The content and state of one cell. Screens and caches keep these records and cells only show them, so a
/// selection survives the scrolling of a list. A change shows at the next `ItemCell::setData`.
struct ItemCellData {
  using Ptr = std::shared_ptr<ItemCellData>;

  CellItem itemData = {};
  ItemCellContext exData = {};
  TopTipManager::Id id = UIDUtil::getUID();  // of its tooltip
  bool enabled = true;                       // accepts taps
  bool selected = false;                     // framed, whichever cell has the focus
  bool busy = false;                         // held by an operation such as a trade
  /// Runs first on every tap; true ends the tap.
  std::function<bool(ItemCellData&, ItemCell&)> onClick = {};
  bool hideTip = false;
  bool isDisplayUseBtn = true;  // false: the tooltip has no buttons

  int focusType = FocusManager::CELL_1;
  bool noFocus = false;
  /// True if a tap must not take the focus.
  std::function<bool(const ItemCellData&)> noFocusCondiction = [](const ItemCellData& data) {
    return !data.isTrueItemData();
  };

  // For the slots of a bag
  std::optional<int> posType = {};                  // `EPlayerItemPosType`
  std::int64_t coldTime = 100, passColdTime = 100;  // the opening countdown, and how much of it is done

  // Kept by the cell
  std::optional<int> focus = {};  // the focus id that it last received
  std::weak_ptr<ItemCell> target = {};

  /// Null for a marker.
  const ItemData* getItemData() const { return itemData.get(); }
  bool isTrueItemData() const { return getItemData() != nullptr; }
  ToolTipType getTipType(ItemData::Compare compare = ItemData::Compare::withWorn) const;
  bool isNoFocus() const { return noFocus || (noFocusCondiction && noFocusCondiction(*this)); }
  /// Whether it is selected or has the focus of its group.
  bool getSelectedState() const;
  void clearSelectedState();
  /// Taps the cell that shows this record, if one does.
  void triggerClick() const;
  /// A new record with a copy of the item and of the flags `selected` and `busy`.
  Ptr clone() const;
};

/// Whether two records show the same thing. Lists ask this, since records are made anew when the bag changes.
bool isSameEntry(const ItemCellData::Ptr& a, const ItemCellData::Ptr& b);

/// `newItemCellData({.itemData = item, .hideTip = true})`
ItemCellData::Ptr newItemCellData(ItemCellData data = {});
