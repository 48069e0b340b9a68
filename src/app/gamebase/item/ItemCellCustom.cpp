/*
 * Draws a record defined by a screen in the look of an item cell. All nodes are created while
 * building, so a binding only changes sources, texts and visibility. A tap requests the focus of
 * the shared group, and the change event then shows or hides the selection by comparing the
 * group's id with the one this cell received. Empty and locked records are not kept, so a tap on
 * such a cell hands null to the callback.
 */
#include "app/gamebase/item/ItemCellCustom.h"

#include "app/gamebase/item/ItemCellParts.h"
#include "app/gamebase/mvc/OnStage.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"

using namespace ItemCellParts;

void ItemCellCustom::build() {
  button_ = addButton(
      *this, {.curFaceNode = newSquare("face", picture("itemBg")), .onClick = [this] { _onTapCell(); }});
  button_->setSwallowTouches(!params_.noSwallow);
  button_->addChild(frame_ = newSquare("frame"));
  button_->addChild(lock_ = newMark("lock", picture("itemIconLock")));
  button_->addChild(icon_ = newMark("icon"));
  button_->addChild(
      level_ = PVUI::newLabel(
          {.x = 67, .y = -2, .anchorPoint = PVUI::POINT_RIGHT_BOTTOM, .style = {.size = 18, .outline = 1}}));
  button_->addChild(
      arrow_ = newMark("upArrow", ResManager::getResSub(ResType::COPY, ResType::COPYDEFENSE, "upgrade")));
  arrow_->setPosition(58, 58);
  button_->addChild(selection_ = newMark("selection", picture("itemSelected")));
  // The border is a child of the selection mark, so one visibility switch covers both. Its
  // position is half the mark's own size, which centres it there.
  const auto border = PVUI::newSprite({.src = selectionPicture()});
  border->setPosition(selection_->getContentSize().width / 2, selection_->getContentSize().height / 2);
  selection_->addChild(border);
  // Has to follow the creation of the nodes, since it hides them: until a record arrives only the
  // background shows.
  _reset();

  OnStage::listen(*this, EventType::FOCUSMANAGE_CHANGE, [this](const EventType::FocusmanageChange& change) {
    selection_->setVisible(change.type == FocusManager::CELL_1 && change.value == focusId_);
  });
}

void ItemCellCustom::setData(ItemCellCustomDataBase::Ptr data) {
  if (!data || data->locked) {
    _reset();
    // The reset hides the lock too, so it is shown afterwards, and only for a locked record, not
    // for null.
    lock_->setVisible(data != nullptr);
    return;
  }
  data_ = std::move(data);
  hide(lock_);
  icon_->setVisible(!data_->icon.empty());
  if (icon_->isVisible()) setIcon(*icon_, data_->icon, data_->iconScale);
  // Tests whether a level is present, not its value, so a level of 0 shows as "Lv.0".
  level_->setVisible(params_.showLevel && data_->level);
  if (level_->isVisible()) level_->setText(formatText("Lv.%d", *data_->level));
  frame_->setVisible(data_->color >= 1 && data_->color <= 7);
  if (frame_->isVisible()) frame_->setSource(framePicture(data_->color));
  showUpgradeArrow(data_->showUpgradeArrow);
  icon_->setDiscolored(data_->discolored);
  setDiscolored(data_->discolored);
}

void ItemCellCustom::setDiscolored(bool on) {
  button_->setColor(on ? PVUI::COLOR_GRAY_9 : PVUI::COLOR_WHITE);
}

void ItemCellCustom::_reset() {
  data_.reset();
  setDiscolored(false);
  hide(icon_, frame_, selection_, lock_, arrow_, level_);
}

void ItemCellCustom::_onTapCell() {
  FocusManager::setFocus(this, FocusManager::CELL_1);
  // The temporary pointer keeps the record alive if the callback binds the cell anew.
  params_.onClick(ItemCellCustomDataBase::Ptr(data_));
}

std::shared_ptr<ItemCellCustom> newItemCellCustom(const ItemCellCustomParams& params) {
  return PVUI::newControl<ItemCellCustom>(params);
}
