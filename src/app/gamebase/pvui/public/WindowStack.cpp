/*
 * Turns the open and close events of one module into a stack of page holders ordered by z. The
 * holders with the highest z order are visible and the rest are hidden, so closing the top page
 * uncovers the one below.
 */
#include "app/gamebase/pvui/public/WindowStack.h"

#include "app/gamebase/mvc/OnStage.h"
#include "app/modules/Public/ViewEvents.h"

using namespace pv;

namespace UIPublic {

void WindowStack::build() {
  setContentSize({params_.width, params_.height});
  OnStage::listen(*this, EventType::PUBLIC_OPEN_WINDOW_LAYER,
                  [this](const EventType::PublicOpenWindowLayer& asked) {
                    if (asked.moduleType == params_.moduleType) push({asked.key, asked.values});
                  });
  OnStage::listen(*this, EventType::PUBLIC_CLOSE_WINDOW_LAYER,
                  [this](const EventType::PublicCloseWindowLayer& asked) {
                    if (asked.moduleType == params_.moduleType) pop(asked.key);
                  });
  OnStage::listen(*this, EventType::PUBLIC_OPEN_MODULE, [this](const EventType::PublicOpenModule& asked) {
    // The payload may be of any type. The cast gives null for other types, and the event is then
    // ignored here.
    const auto* args = std::any_cast<WindowPageArgs>(&asked.opening.values);
    if (args && asked.moduleType == params_.moduleType) push(*args);
  });
  push(params_.args);
}

void WindowStack::push(const WindowPageArgs& args) {
  const auto found = params_.dataProvider.find(args.key);
  if (found == params_.dataProvider.end()) return;
  const WindowPage& page = found->second;
  Ptr holder = getChildByName(args.key);
  // An open page is raised again, not rebuilt, so its creator does not see the new arguments.
  if (!holder) {
    holder = make<Node>();
    holder->setName(args.key);
    holder->addChild(page.creator(args));
    addChild(holder);
  }
  // If A and B hide others, they get 1 and 2. C, which does not, shares 2 with B, and both are
  // visible.
  const std::int64_t z = page.hideOther ? nextZ_++ : topZ();
  // Lowered from above, the page lies over those that have the same z order.
  holder->setLocalZOrder(z + 1);
  holder->setLocalZOrder(z);
  showTop();
}

void WindowStack::pop(const std::string& key) {
  const Ptr holder = getChildByName(key);
  if (!holder) return;
  removeChild(holder);
  // Has to be tested before `showTop`, because `topZ` reads the last child.
  if (rawChildren().empty())
    closeModule(params_.moduleType);
  else
    showTop();
}

std::int64_t WindowStack::topZ() const { return getChildren().back()->getLocalZOrder(); }

void WindowStack::showTop() {
  const std::int64_t top = topZ();
  for (const Ptr& holder : getChildren()) holder->setVisible(holder->getLocalZOrder() == top);
}

std::shared_ptr<WindowStack> newWindowStack(const WindowStackParams& params) {
  return PVUI::newControl<WindowStack>(params);
}

}  // namespace UIPublic
