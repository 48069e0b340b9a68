/*
 * Draws one item record as layers on a button and turns taps into focus, callbacks and a tooltip.
 * Building makes the background and the button first, since the marks are attached to the button,
 * and then binds the record or item from the params. Each binding hides the marks of the previous
 * record, stores the new one and shows what that needs, reusing nodes made earlier. Selection,
 * focus and the busy flag live in the record, so a cell without a record ignores them. A tap
 * passes the record's callback, the cell's callback and the tap manager before it opens the
 * tooltip.
 */
#include "app/gamebase/item/ItemCell.h"

#include <algorithm>

#include "app/common/langReader.h"
#include "app/gamebase/item/ItemCellParts.h"
#include "app/gamebase/item/ItemCellTapManager.h"
#include "app/gamebase/item/ItemConfig.h"
#include "app/gamebase/item/ItemStageNode.h"
#include "app/gamebase/mvc/OnStage.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/extends/Particle.h"
#include "app/gamebase/queries/ComponentEquipQueries.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Player/PlayerCache.h"
#include "engine/scene/Action.h"
#include "engine/scene/Touch.h"

using namespace pv;
using namespace ItemCellParts;

// Mark positions such as 67 for the right edge of the amount count in the unscaled square, and
// `setSize` divides by the default size. If the two constants differed, the shared parts and the
// marks placed here would no longer fit together.
static_assert(side == ITEM_CELL_DEFAULT_SIZE);

namespace {

// Layers within the button
constexpr std::int64_t iconZ = -99, openingLabelZ = -98, openingMaskZ = -97, frameZ = -96, markZ = -95,
                       amountZ = -72, selectionZ = -71;

constexpr double AMOUNT_SIZE = 18;  // larger in a small cell, to stay readable

std::string amountText(std::int64_t amount) {
  if (amount < 100'000) return std::to_string(amount);
  // The integer division drops the rest: 99,999 is still written out, 100,000 becomes 10 with the
  // unit, and 259,999 becomes 25.
  return formatText("%d%s", amount / 10'000, langReader::getString(102315));  // ten thousand
}

}  // namespace

void ItemCell::build() {
  face_ = newSquare("face", picture("itemBg"));
  PVUI::ControlButtonParams button{
      .isTouchAction = params_.isTouchAction, .curFaceNode = face_, .onClick = [this] { triggerClick(); }};
  // The handler is installed only if the caller wants long presses, so `onLongClick` can call the
  // callback without testing it.
  if (params_.onLongClick) button.onLongClick = [this] { onLongClick(); };
  button_ = addButton(*this, std::move(button));
  button_->setSwallowTouches(!params_.noSwallow);
  setSize(params_.size);

  // A cell also has to lose its frame when another one takes the focus. Each change in the
  // record's group therefore compares the focus id in the record with the current one again.
  OnStage::listen(*this, EventType::FOCUSMANAGE_CHANGE, [this](const EventType::FocusmanageChange& change) {
    if (data_ && data_->focusType == change.type) showSelected();
  });

  // A record takes precedence over `item`. Either is moved out of the params, so that they do not
  // hold on to the first content after a rebinding. With an `EMPTY` item no record is made and
  // `getData` stays null.
  if (params_.data)
    setData(std::move(params_.data));
  else if (!params_.item.is(ItemDataType::EMPTY))
    setItem(std::exchange(params_.item, {}));
}

void ItemCell::entered() {
  Widget::entered();
  clearSelectedState();
}

void ItemCell::exited() {
  Widget::exited();
  clearSelectedState();
}

// Binding

void ItemCell::setItem(CellItem item) { setData(newItemCellData({.itemData = std::move(item)})); }

// The order matters: the reset clears what the old record showed, and `data_` must be in place
// before the selection and the two halves read it.
void ItemCell::setData(ItemCellData::Ptr data) {
  _reset();
  data_ = std::move(data);
  showSelected();
  if (const ItemData* item = getItemData())
    _setUnnilData(*item);
  else
    _setNilData();
  // The record finds its cell through this pointer. If two cells show the same record, it points
  // to the one bound last. `shared_from_this` needs a cell that a shared pointer already owns, so
  // binding cannot happen in the constructor.
  if (data_) data_->target = std::static_pointer_cast<ItemCell>(shared_from_this());
}

// Enabled state and greying return to their defaults because a null record sets neither
// afterwards. The sparks are not hidden here: `showTimeOutNode` and `_setNilData` remove them if
// they no longer apply, and otherwise the effect runs on without a restart.
void ItemCell::_reset() {
  hide(icon_, amount_, frame_, openingLabel_, openingMask_, stage_, bind_, arrow_, timeLimit_, selection_);
  setEnabled(true);
  setDiscolored(false);
}

// Called only when the record holds an item, so `data_` is not null here. An override has to call
// this one for the icon and the marks to appear.
void ItemCell::_setUnnilData(const ItemData& item) {
  setIconSrc(ItemInfoUtil::getIconURL(item.getItemInfo()));
  if (params_.isOnlyImg) return;
  setEnabled(data_->enabled);
  showItemColorNode(framePicture(item.getColor()));
  showAmountOf(item);
  if (const auto stage = item.getStageInfo()) showStageNode(*stage);
  if (item.isBind()) showBindNode();
  if (data_->exData.isShowUpArrow && ItemsUtil::is(item, ItemGroup::componentEquip))
    showGreenUpArrow(featureQueries<ComponentEquipQueries>().isHighPowerWithCur(item),
                     ArrowStyle::stillBottomRight);
  // Runs for items without a time limit too, since it also removes the sparks that the previous
  // item left.
  showTimeOutNode(item);
}

void ItemCell::_setNilData() {
  showSparks(false);
  if (!data_) return;
  setEnabled(data_->enabled);
  const CellItem& marker = data_->itemData;
  using enum ItemDataType;
  // A marker has one value, so at most one of these tests holds. `EMPTY` passes none and leaves
  // the bare background; `LOCKED_OPENING` gets a label and a mask in place of an icon.
  if (marker.is(LOCKED)) setIconSrc(picture("itemIconLock"));
  if (marker.is(DISABLED)) setIconSrc(picture("itemIconDisabled"));
  if (marker.is(LOCKED_CAN_OPEN)) setIconSrc(picture("itemIconLockCanOpen"));
  if (marker.is(ADD)) setIconSrc(picture("add_icon"));
  if (marker.is(LOCKED_OPENING)) showOpeningCountdown();
}

// Focus and selection

void ItemCell::add2FocusManager() {
  if (data_ && !data_->isNoFocus()) FocusManager::setFocus(this, data_->focusType);
}

// The id goes into the record, not the cell, so the focus frame follows the record when another
// cell binds it.
void ItemCell::setFocus(int id) {
  if (data_) data_->focus = id;
  showSelected();
}

void ItemCell::setSelected(bool selected) {
  if (data_) data_->selected = selected;
  showSelected();
}

// Clears the flags in the record itself, so whoever else holds the record sees the selection and
// the focus gone as well.
void ItemCell::clearSelectedState() {
  if (data_) data_->clearSelectedState();
  showSelected();
}

void ItemCell::showSelected() {
  if (!getSelectedState()) return hide(selection_);
  if (!selection_) button_->addChild(selection_ = newMark("selection", selectionPicture()), selectionZ);
  selection_->setVisible(true);
}

// Taps

void ItemCell::triggerClick() {
  if (params_.add2Focus) add2FocusManager();
  // Any callback may bind another record, or replace itself.
  if (const auto data = data_; data && data->onClick) {
    // The function is copied because assigning a new `onClick` from within the callback would
    // otherwise destroy the function while it runs. The local `data` likewise keeps the record
    // alive if the cell is bound anew.
    const auto onClick = data->onClick;
    if (onClick(*data, *this)) return;
  }
  if (params_.onClick && params_.onClick(*this)) return;
  // From here on `data_` may be another record than the one tapped, or null. A tap that the
  // manager takes opens no tooltip but can still complete a double tap.
  if (!ItemCellTapManager::processTapped(data_)) defaultProcess();
  if (params_.onDoubleClick && TouchDispatch::isDoubleTap(lastTap_)) {
    // The callback gets a pointer of its own, so the record outlives a rebinding during the call.
    // The tooltip is hidden afterwards because the single taps of the pair may have opened it.
    params_.onDoubleClick(ItemCellData::Ptr(data_));
    ToolTipManager::hide();
  }
}

void ItemCell::onLongClick() {
  add2FocusManager();
  ToolTipManager::hide();
  params_.onLongClick(*this);
}

void ItemCell::defaultProcess() {
  // A callback earlier in the same tap may have taken the cell off the stage or bound a marker.
  // Testing the item first also guarantees that `data_` is set when `hideTip` is read. A tooltip
  // already open for this record is not opened again.
  if (!isRunning() || !getItemData() || data_->hideTip || ToolTipManager::isShow(getId())) return;
  ToolTipManager::show({.cell = shared_from_this(), .father = getTipFather()});
}

std::optional<ToolTipType> ItemCell::getTipType() const {
  return data_ ? std::optional(data_->getTipType()) : std::nullopt;
}

TopTipManager::Id ItemCell::getId() const { return data_ ? data_->id : TopTipManager::Id(); }

// State

void ItemCell::setEnabled(bool enabled) { button_->setEnabled(enabled); }

bool ItemCell::getEnabled() const { return button_->isEnabled(); }

void ItemCell::setBusy(bool busy) {
  if (data_) data_->busy = busy;
  setEnabled(!getBusy());
  // Without a record `getBusy` is false, so even `setBusy(true)` ends here and leaves the cell
  // unshaded.
  if (!getBusy()) return removeNode(busy_);
  if (busy_) return;
  addChild(busy_ = newSquare("busy", picture("black")), 1);
  // Three quarters of the full 255, about 191, so the item still shows through.
  busy_->setOpacity(255 * 0.75);
}

// Reaches only the marks that exist at the time of the call, so greying belongs after the binding.
// With `ifApplyFrame` false the frame gets its colours back even if an earlier call greyed it.
void ItemCell::setDiscolored(bool on, bool ifApplyFrame) {
  discolored_ = on;
  if (icon_) icon_->setDiscolored(on);
  if (bind_) bind_->setDiscolored(on);
  if (frame_) frame_->setDiscolored(on && ifApplyFrame);
}

// Look

void ItemCell::setBgSrc(const std::string& src) { face_->setSource(src.empty() ? picture("itemBg") : src); }

const std::shared_ptr<PVUI::Sprite>& ItemCell::getIconImg() {
  if (!icon_) button_->addChild(icon_ = newMark("icon"), iconZ);
  return icon_;
}

void ItemCell::setIconSrc(const std::string& src) {
  // `getIconImg` creates the sprite if needed, which is why `icon_` can be used directly in the
  // next step.
  setIcon(*getIconImg(), src);
  icon_->setVisible(true);
}

// Without an icon the result is an empty node, not null.
Node::Ptr ItemCell::clone() const { return icon_ ? icon_->clone() : make<Node>(); }

void ItemCell::addChildToBgNode(const Ptr& node, std::int64_t z) { button_->addChild(node, z); }

// Marks

const std::shared_ptr<PVUI::Label>& ItemCell::amountLabel() {
  if (amount_) return amount_;
  // Offsets the scaling of small cells: at size 50 the text gets 18 * 70 / 50 = 25.2, which the
  // cell's scale brings back to 18 on the screen. Size 45 would give 28 and is capped at 26; size
  // 100 would give 12.6 and stays at 18. The value is fixed at creation, so a later `setSize` only
  // scales it.
  const double size = std::clamp(AMOUNT_SIZE * ITEM_CELL_DEFAULT_SIZE / params_.size, AMOUNT_SIZE, 26.0);
  amount_ = PVUI::newLabel({.x = 67,
                            .anchorPoint = PVUI::POINT_RIGHT_BOTTOM,
                            .style = {.size = size, .color = PVUI::COLOR_WHITE_F3, .outline = 2}});
  amount_->setName("amount");
  button_->addChild(amount_, amountZ);
  return amount_;
}

void ItemCell::showAmountOf(const ItemData& item) {
  // The item's own amount decides whether a number appears: by default 2 is the least that shows.
  // `isItemAmountAll` changes only which number is drawn.
  if (item.getItemAmount() < (params_.isNeedAmount ? 1 : 2)) return;
  showAmountLabelNode(data_->exData.isItemAmountAll ? Cache::packCache().getBagAmount(item.getItemCode())
                                                    : item.getItemAmount());
}

void ItemCell::showAmountLabelNode(std::int64_t amount) {
  if (params_.isHideAmount) return;
  amountLabel()->setText(amountText(amount));
  amount_->setVisible(true);
}

void ItemCell::showStringLabelNode(const std::string& text) {
  if (params_.isHideAmount) return;
  amountLabel()->updateStyle({.size = 24});
  amount_->setText(text);
  amount_->setVisible(true);
}

void ItemCell::hideAmountLabelNode() { hide(amount_); }

void ItemCell::showItemColorNode(const std::string& frameSrc) {
  if (!frame_) button_->addChild(frame_ = newSquare("frame"), frameZ);
  frame_->setSource(frameSrc);
  frame_->setVisible(true);
}

void ItemCell::hideItemColorNode() { hide(frame_); }

void ItemCell::showBindNode() {
  if (!bind_) {
    bind_ =
        PVUI::newSprite({.x = 6, .y = 64, .anchorPoint = PVUI::POINT_LEFT_TOP, .src = picture("bind_icon")});
    bind_->setName("bind");
    button_->addChild(bind_, markZ);
  }
  bind_->setVisible(true);
}

void ItemCell::hideBindNode() { hide(bind_); }

void ItemCell::showStageNode(const StageInfo& info) {
  if (!stage_) button_->addChild(stage_ = make<ItemStageNode>(), markZ);
  stage_->show(info);
}

void ItemCell::hideStageNode() { hide(stage_); }

void ItemCell::showGreenUpArrow(bool isShow, ArrowStyle style) {
  if (!isShow) return hide(arrow_);
  if (!arrow_) {
    const std::string src = ResManager::getRes(ResType::MOUNT, "arrow_prom");
    if (style == ArrowStyle::bobbingTopLeft) {
      arrow_ = PVUI::newSprite({.x = 4, .y = 66, .anchorPoint = PVUI::POINT_LEFT_TOP, .src = src});
      // The two relative moves cancel out after 1.4 seconds, so the arrow does not drift however
      // often they repeat.
      arrow_->runAction(
          Act::repeatForever(Act::sequence({Act::moveBy(0.7, {0, 5}), Act::moveBy(0.7, {0, -5})})));
    } else {
      arrow_ = PVUI::newSprite({.x = 66, .y = 4, .anchorPoint = PVUI::POINT_RIGHT_BOTTOM, .src = src});
    }
    arrow_->setName("upArrow");
    button_->addChild(arrow_);
  }
  arrow_->setVisible(true);
}

void ItemCell::showOpeningCountdown() {
  // Label and mask are created together, so testing the mask covers both.
  if (!openingMask_) {
    openingLabel_ = PVUI::newLabel({.x = middle,
                                    .y = middle,
                                    .anchorPoint = PVUI::POINT_CENTER,
                                    .text = langReader::getString(102033),  // opening
                                    .style = {.size = 18, .color = Color{194, 186, 120}, .outline = 1}});
    openingMask_ = PVUI::newProgressTimer({.x = middle,
                                           .y = middle,
                                           .anchorPoint = PVUI::POINT_CENTER,
                                           .style = {.src = picture("pub_time_mask")},
                                           .isReverse = true});
    openingMask_->setName("opening");
    button_->addChild(openingLabel_, openingLabelZ);
    button_->addChild(openingMask_, openingMaskZ);
  }
  const auto total = static_cast<double>(data_->coldTime);
  // With a `coldTime` of 200 and a `passColdTime` of 50 the mask stands at 25. A total of zero
  // counts as finished, which avoids a division by zero. The value is read once per binding;
  // progress shows only after the next `setData`.
  openingMask_->setPercentage(total > 0 ? static_cast<double>(data_->passColdTime) / total * 100 : 100);
  openingLabel_->setVisible(true);
  openingMask_->setVisible(true);
}

void ItemCell::showTimeOutNode(const ItemData& item) {
  const bool expired = ItemsUtil::isTimeOutItem(item);
  // An item that has neither expired nor any time left to count needs no label; the reset has
  // already hidden an old one.
  if (!expired && item.getExistTime() <= 0) return showSparks(false);
  if (!timeLimit_) {
    timeLimit_ = PVUI::newLabel(
        {.x = 67, .y = 67, .anchorPoint = PVUI::POINT_RIGHT_TOP, .style = {.size = 14, .outline = 1}});
    button_->addChild(timeLimit_, markZ);
  }
  timeLimit_->setText(langReader::getString(expired ? 2073005 : 2073004));  // expired : time-limited
  // Red is too dark for a dark cell unless its outline is light.
  timeLimit_->updateStyle({.color = expired ? PVUI::COLOR_GRAY_9 : PVUI::COLOR_RED,
                           .outlineColor = expired ? PVUI::COLOR_BLACK : Color{255, 240, 214}});
  timeLimit_->setVisible(true);
  // Free gifts make an item sparkle only before it expires, whereas upgrade props with a time
  // limit sparkle in both states.
  const bool isFree = !expired && Cache::playerCache().getFreeGiftTimes() > 0;
  showSparks(isFree || ItemsUtil::is(item, ItemGroup::upgradeProp));
}

// Switching off removes the effect instead of hiding it. Switching on while it runs changes
// nothing, so rebinding neither restarts nor doubles it.
void ItemCell::showSparks(bool on) {
  if (!on) return removeNode(sparks_);
  if (sparks_) return;
  sparks_ = PVUI::newParticleSquare({.node = button_});
  sparks_->setName("sparks");
}

std::shared_ptr<ItemCell> newItemCell(const ItemCellParams& params) {
  return PVUI::newControl<ItemCell>(params);
}
