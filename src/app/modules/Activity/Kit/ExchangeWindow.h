#pragma once

#include "app/gamebase/item/ItemCell.h"
#include "app/gamebase/mvc/Component.h"

class ExchangeWindow;

struct ExchangeWindowParams {
  CellItem item = {};                                      // what one exchange gives
  pv::Node::Ptr cost = {};                                 // shows what it takes, within `COST_SIZE`
  std::string amountText = {};                             // the caption of the amount
  std::int64_t most = 1;                                   // the amount begins there
  std::function<void(std::int64_t amount)> onAmount = {};  // at the start and after each key
  /// The amount is 1 or more. The window stays open.
  std::function<void(ExchangeWindow& window, std::int64_t amount)> onConfirm = {};
};

/// Asks how many exchanges to make at once.
class ExchangeWindow : public Component {
 public:
  static constexpr pv::Size COST_SIZE{350, 126};

  explicit ExchangeWindow(ExchangeWindowParams params) : params_(std::move(params)) {}
  void close() { removeFromParent(); }

 private:
  void setUp() override;
  void addKeypad();
  void showAmount(std::int64_t amount);
  void confirm();

  ExchangeWindowParams params_;
  std::int64_t amount_ = 0;
};
/// Opens the window above all others. It stays until it is closed.
std::shared_ptr<ExchangeWindow> openExchangeWindow(ExchangeWindowParams params);
