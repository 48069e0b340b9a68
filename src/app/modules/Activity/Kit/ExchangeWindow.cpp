/*
 * Builds a window around a loaded layout, in which a keypad sets how many exchanges to make. Each
 * key passes through `showAmount`, which keeps the number, displays it and tells the caller, who
 * can then refresh the cost node. The confirm button hands the kept number to the caller's
 * `onConfirm`; closing is left to the close button or to that callback.
 */
#include "app/modules/Activity/Kit/ExchangeWindow.h"

#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Window.h"
#include "app/gamebase/pvui/extends/NumericKeypad.h"
#include "app/managers/ModuleManager.h"
#include "app/managers/MsgManager.h"

using langReader::getString;

void ExchangeWindow::setUp() {
  const auto window = PVUI::newWindow({.width = 720,
                                       .height = 380,
                                       .title = getString(113320),  // exchange
                                       .titleLayout = PVUI::WinTitleLayout::CENTER,
                                       .blackScreen = true,
                                       .onClose = [this] { close(); }});
  addChild(window);
  ui = Layout::load("0_UIEdit/activity_exchange_window.layout");
  window->addChild(ui.root());
  ui.setChild("item", newItemCell({.item = params_.item, .isNeedAmount = true}));
  // Without an item the name keeps whatever text and colour the layout gives it.
  if (const ItemData* item = params_.item.get()) {
    ui.setText("name", item->getName());
    ui.setColor("name", item->getNameColor());
  }
  ui.setChild("cost", params_.cost);
  ui.setText("caption", params_.amountText);
  ui.setText("confirm", getString(113320));  // exchange
  ui.onTap("confirm", [this] { confirm(); });
  addKeypad();
  // The starting amount takes the same path as a key, so `onAmount` also hears of it and the cost
  // is right before the first key.
  showAmount(params_.most);
}

void ExchangeWindow::addKeypad() {
  const auto onKey = [this](PVUI::Keypad&, const std::string& digits) {
    // Input that gives no number counts as 0, which `confirm` turns down.
    showAmount(StringUtil::toNumber(digits).value_or(0));
  };
  ui.setChild("keypad", PVUI::newKeypad({.anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                                         .gap = pv::Size{14, 14},
                                         .keySize = pv::Size{70, 76},
                                         .enableInput = true,
                                         .maxValue = params_.most,
                                         .onClick = onKey}));
}

void ExchangeWindow::showAmount(std::int64_t amount) {
  amount_ = amount;
  ui.setText("times", amount);
  if (params_.onAmount) params_.onAmount(amount);
}

void ExchangeWindow::confirm() {
  if (amount_ <= 0) return MsgManager::showRollTipsMsg(getString(105310));  // enter an amount
  // Called without a test, unlike `onAmount`, so the caller must always set it.
  params_.onConfirm(*this, amount_);
}

std::shared_ptr<ExchangeWindow> openExchangeWindow(ExchangeWindowParams params) {
  const auto window = pv::make<ExchangeWindow>(std::move(params));
  ModuleManager::showWindow(window, LayerManager::layers().topLayer);
  return window;
}
