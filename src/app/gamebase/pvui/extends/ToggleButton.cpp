/*
 * Shows one of two stacked buttons, depending on a state kept in the parameters, which also serve
 * as the live data after building. Both buttons lead to the same tap handler, which flips the
 * state unless the caller has reserved that for itself, and then calls back. Setting the state
 * from outside takes the same path without the callback.
 */
#include "app/gamebase/pvui/extends/ToggleButton.h"

#include "app/gamebase/pvui/basic/TabBar.h"

using namespace pv;

namespace PVUI {
namespace {

BaseButtonStyle usualStyle(const SkinStyle& skin) {
  return {.normal = {.skin = skin},
          .pressed = {.skin = skin},
          .disabled = {.skin = TABBAR_DEFAULT_HB_DISABLED_SKIN()}};
}

}  // namespace

void ToggleButton::build() {
  const auto& [toggle, distoggle] = params_.style;
  on_ = newItem(toggle ? *toggle : usualStyle(TABBAR_DEFAULT_HB_SELECTED_SKIN()), params_.toggleNode);
  off_ = newItem(distoggle ? *distoggle : usualStyle(TABBAR_DEFAULT_HB_NORMAL_SKIN()), params_.distoggleNode);
  // Both buttons must exist by now, as these setters use them without a check.
  setToggle(params_.isToggle);
  setToggleEnable(params_.enabled);
}

std::shared_ptr<SimpleButton> ToggleButton::newItem(const BaseButtonStyle& style, const Node::Ptr& node) {
  auto item = newSimpleButton(
      {.width = params_.width, .height = params_.height, .style = style, .onClick = [this] { tapped(); }});
  if (node) item->addChild(node);
  addChild(item);
  return item;
}

// The state is read after the possible flip: a tap on a button that is on reports false, then the
// off node, then the on node. With `noAutoChange` it reports the unchanged state.
void ToggleButton::tapped() {
  if (!params_.noAutoChange) setToggle(!params_.isToggle);
  const Node::Ptr on = params_.toggleNode, off = params_.distoggleNode;
  const bool now = params_.isToggle;
  params_.onClick(*this, now, now ? on : off, now ? off : on);
}

// The widget takes the size of the button on view, so its size can change with the state.
void ToggleButton::setToggle(bool isToggle) {
  params_.isToggle = isToggle;
  on_->setVisible(isToggle);
  off_->setVisible(!isToggle);
  setContentSize((isToggle ? on_ : off_)->getContentSize());
}

void ToggleButton::setToggleEnable(bool isEnable) {
  params_.enabled = isEnable;
  on_->setEnabled(isEnable);
  off_->setEnabled(isEnable);
}

std::shared_ptr<ToggleButton> newToggleButton(const ToggleButtonParams& params) {
  return newControl<ToggleButton>(params);
}

}  // namespace PVUI
