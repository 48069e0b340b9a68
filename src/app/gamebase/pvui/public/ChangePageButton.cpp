/*
 * Keeps a current page between 1 and a maximum, and offers an arrow for each direction that is
 * still open. Taps and the owner's updates both end in `turnTo`, which checks the range, stores
 * the page, sets the arrows and then reports the page.
 */
#include "app/gamebase/pvui/public/ChangePageButton.h"

#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"

using namespace pv;

namespace UIPublic {

static Node::Ptr newArrowButton(const char* name, const std::function<void()>& onClick) {
  auto button = PVUI::newButton({.onClick = onClick});
  button->setName(name);
  const Size size = button->getContentSize();
  button->addChild(PVUI::newSprite(
      {.x = size.width / 2, .y = size.height / 2, .src = ResManager::getRes(ResType::PUBLIC, "page_arrow")}));
  return button;
}

ChangePageButton::ChangePageButton(const ChangePageButtonParams& params)
    : Box(Row, PVUI::centeredRow(params.margin)), onChange_(params.onChange) {}

void ChangePageButton::build() {
  left_ = newArrowButton("left", [this] { turnTo(std::max(index_ - 1, 1)); });
  right_ = newArrowButton("right", [this] { turnTo(std::min(index_ + 1, max_)); });
  left_->setRotation(180);
  addChild(left_);
  addChild(right_);
}

void ChangePageButton::updateByInfo(const Info& info) {
  // The callback may drop the last outside reference to this control, so it is held until both
  // turns are done.
  const Ptr self = shared_from_this();
  if (info.max) {
    max_ = *info.max;
    // Page 5 with a new maximum of 3 becomes page 3. Before a first page is set the index is 0,
    // which `turnTo` ignores, so a maximum alone reports nothing then.
    index_ = std::min(index_, max_);
    turnTo(index_);
  }
  if (info.curIndex) turnTo(*info.curIndex);
}

void ChangePageButton::turnTo(int index) {
  if (index < 1 || index > max_) return;
  index_ = index;
  left_->setVisible(index > 1);
  right_->setVisible(index < max_);
  onChange_(*this, index);
}

std::shared_ptr<ChangePageButton> newChangePageButton(const ChangePageButtonParams& params) {
  return PVUI::newControl<ChangePageButton>(params);
}

}  // namespace UIPublic
