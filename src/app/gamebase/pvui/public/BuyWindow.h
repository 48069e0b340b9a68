// The dialog for choosing how many of an article to buy. It sends nothing: its owner makes the purchase and
// removes it.
#pragma once

#include "app/gamebase/pvui/basic/Window.h"
#include "app/gamebase/pvui/extends/NumericKeypad.h"
#include "app/gamebase/pvui/other/MallItem.h"
#include "app/gamebase/queries/ShopQueries.h"

namespace UIPublic {

inline constexpr int BUY_AND_USE_CATEGORY = 1, BUY_PROMOTION_CATEGORY = 2;

struct BuyWindowParams {
  MallArticle value = {};
  bool isDiscount = false;  // offers the player's discount cards
  bool enableInput = true;  // of the keypad
  int buyCategory = 0;
  /// Gets the article shown, with its amount (at least 1) and the discount card filled in.
  PVUI::Callback<PVUI::Button&, const MallArticle&> onBuy = {};
  PVUI::Callback<PVUI::Window&> onClose = {};
};

/// Add it at the origin of a layer; the window is then centred on the screen.
class BuyWindow : public pv::Node {
 public:
  explicit BuyWindow(const BuyWindowParams& params) : params_(params) {}
  void build() override;

  /// Shows another article; the discount card stays chosen.
  void updateItem(const MallArticle& value = {});
  const std::shared_ptr<PVUI::Button>& getGuideButton() const { return buy_; }

 private:
  std::shared_ptr<PVUI::Label> addLabel(int text, double y);
  void addCount();
  void addTotal();
  void addKeypad();
  void addCardChooser();

  bool usesCard() const { return card_ && !card_->isNoUsed && card_->effect < 100; }
  std::int64_t proposedCount() const;
  std::int64_t mostPayable() const;
  void showCount(std::int64_t count);
  void onTyped(const std::string& digits);
  void onBuyTapped();
  void purchase();
  void withdrawQuestion();

  BuyWindowParams params_;  // `value` is the article that is shown
  std::optional<DiscountCard> card_;
  std::int64_t unitPrice_ = 0, count_ = 1;
  std::shared_ptr<PVUI::Window> window_;
  std::shared_ptr<MallItem> item_;
  std::shared_ptr<PVUI::Label> countLabel_, totalLabel_;
  std::shared_ptr<PVUI::Image> unitIcon_;
  std::shared_ptr<PVUI::Keypad> keypad_;
  std::shared_ptr<PVUI::Button> buy_;
  std::weak_ptr<pv::Node> question_;  // the alert that confirms spending the card
};
std::shared_ptr<BuyWindow> newBuyWindow(const BuyWindowParams& params = {});

}  // namespace UIPublic
