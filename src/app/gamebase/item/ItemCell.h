// The square that shows an item wherever the game shows one.
//
//   newItemCell({.x = 60, .y = 60, .item = {21001, 3}})
//   ui.setChild("price", newItemCell({.item = row.cost}));
//   cell->setItem(reward);
#pragma once

#include "app/gamebase/item/ItemCellData.h"
#include "app/gamebase/pvui/Style.h"
#include "app/managers/ToolTipManager.h"

namespace pv {
class ProgressTimer;
}
namespace PVUI {
class ControlButton;
class Label;
class Sprite;
}  // namespace PVUI
class ItemStageNode;

inline constexpr double ITEM_CELL_DEFAULT_SIZE = 70;

/// A button that a cell adds to its tooltip.
struct ItemCellButton {
  std::string text = {};
  std::function<void()> onClick = {};
};

struct ItemCellParams {
  double x = 0, y = 0;
  double size = ITEM_CELL_DEFAULT_SIZE;  // scales the cell
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  CellItem item = {};           // shown through a new record
  ItemCellData::Ptr data = {};  // a record of the caller's, in place of `item`
  bool isOnlyImg = false;       // the icon without frame and marks
  bool isHideAmount = false;
  bool isNeedAmount = false;  // shows an amount of 1 too
  /// Runs after the record's `onClick`; true ends the tap, so that no tooltip opens.
  std::function<bool(ItemCell&)> onClick = {};
  PVUI::Callback<const ItemCellData::Ptr&> onDoubleClick = {};
  PVUI::Callback<ItemCell&> onLongClick = {};
  std::vector<ItemCellButton> exBtn = {};
  std::weak_ptr<pv::Node> tipFather = {};  // default: the top layer
  bool add2Focus = true;
  bool noSwallow = false;     // touches also reach what lies below
  bool isTouchAction = true;  // grows while pressed
};

/// Draws an `ItemCellData`: icon, quality frame and marks. A tap takes the focus of the record's group and
/// opens the item's tooltip, unless a callback or `ItemCellTapManager` takes it. Marks are created on first
/// use and then reused, so that rebinding a cell in a scrolling list creates no nodes.
class ItemCell : public pv::Widget, public ItemCellNode, public FocusManager::Target {
 public:
  enum class ArrowStyle { bobbingTopLeft, stillBottomRight };

  explicit ItemCell(ItemCellParams params) : params_(std::move(params)) {}
  void build() override;

  /// Shows the record; null shows nothing.
  void setData(ItemCellData::Ptr data);
  /// Shows an item or a marker through a new record.
  void setItem(CellItem item);
  const ItemCellData::Ptr& getData() const { return data_; }
  /// Null if it shows no item.
  const ItemData* getItemData() const { return data_ ? data_->getItemData() : nullptr; }

  // Focus and selection. Entering or leaving the stage clears both.
  void add2FocusManager();
  void setFocus(int id) override;
  void setSelected(bool selected);
  bool getSelected() const { return data_ && data_->selected; }
  /// Whether it is framed: selected, or focused.
  bool getSelectedState() const { return data_ && data_->getSelectedState(); }
  void clearSelectedState();

  // Taps and the tooltip
  void triggerClick();
  /// Opens the item's tooltip.
  void defaultProcess();
  std::optional<ToolTipType> getTipType() const override;
  TopTipManager::Id getId() const override;
  bool onShow(TopTipManager::Phase phase) override { return phase == TopTipManager::Phase::BEFORE_HIDE; }
  const std::vector<ItemCellButton>& getExBtn() const { return params_.exBtn; }
  void setExBtn(std::vector<ItemCellButton> buttons) { params_.exBtn = std::move(buttons); }

  // State. `setData` takes the enabled state from the record and ends the greying.
  void setEnabled(bool enabled) override;
  bool getEnabled() const;
  /// A busy cell is shaded and takes no taps.
  void setBusy(bool busy);
  bool getBusy() const { return data_ && data_->busy; }
  /// Greys icon and bind mark.
  void setDiscolored(bool on) override { setDiscolored(on, false); }
  void setDiscolored(bool on, bool ifApplyFrame);
  bool getDiscolored() const { return discolored_; }

  // Look
  /// Empty: the usual background.
  void setBgSrc(const std::string& src);
  void setIconSrc(const std::string& src);
  const std::shared_ptr<PVUI::Sprite>& getIconImg();
  /// A copy of the icon, for dragging.
  Ptr clone() const;
  /// Adds a node that grows with the cell while it is pressed.
  void addChildToBgNode(const Ptr& node, std::int64_t z = 0);
  void setSize(double side) { setScale(side / ITEM_CELL_DEFAULT_SIZE); }
  double getWidth() const { return getContentSize().width * getScaleX(); }
  double getHeight() const { return getContentSize().height * getScaleY(); }

  // Single marks. They last until the next `setData`.
  /// From 100,000 on in ten thousands.
  void showAmountLabelNode(std::int64_t amount);
  /// Any text in place of the amount.
  void showStringLabelNode(const std::string& text);
  void hideAmountLabelNode();
  void showItemColorNode(const std::string& frameSrc);
  void hideItemColorNode();
  void showBindNode();
  void hideBindNode();
  void showStageNode(const StageInfo& info);
  void hideStageNode();
  /// The first showing fixes the style.
  void showGreenUpArrow(bool isShow, ArrowStyle style = ArrowStyle::bobbingTopLeft);

 protected:
  // The halves of `setData`
  virtual void _reset();
  virtual void _setUnnilData(const ItemData& item);
  void _setNilData();

  const std::shared_ptr<PVUI::Label>& amountLabel();
  virtual Ptr getTipFather() const { return params_.tipFather.lock(); }
  void entered() override;
  void exited() override;

 private:
  void showAmountOf(const ItemData& item);
  void showOpeningCountdown();
  void showTimeOutNode(const ItemData& item);
  void showSparks(bool on);
  void showSelected();
  void onLongClick();

  ItemCellParams params_;
  ItemCellData::Ptr data_;
  double lastTap_ = 0;
  bool discolored_ = false;

  std::shared_ptr<PVUI::ControlButton> button_;
  std::shared_ptr<PVUI::Sprite> face_, icon_, frame_, bind_, selection_, arrow_, busy_;
  std::shared_ptr<PVUI::Label> amount_, timeLimit_, openingLabel_;
  std::shared_ptr<pv::ProgressTimer> openingMask_;
  std::shared_ptr<ItemStageNode> stage_;
  Ptr sparks_;
};

std::shared_ptr<ItemCell> newItemCell(const ItemCellParams& params = {});
