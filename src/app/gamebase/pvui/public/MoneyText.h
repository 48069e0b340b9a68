// Prices, balances and rewards.
#pragma once

#include "app/gamebase/pvui/basic/Box.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "engine/nodes/DrawNode.h"
#include "schema/remote/gamedef.h"

namespace UIPublic {

using Proto::Public::EPriceUnit;
/// Experience: displayed like a currency, but never paid with.
inline constexpr EPriceUnit UNIT_EXP{0};

struct MoneyTextParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_LEFT_BOTTOM;
  EPriceUnit unit = EPriceUnit::EPriceUnitGoldBind;
  std::int64_t price = 0;
  bool isConvert = false;  // "12.3万" from `convertValue` on
  std::int64_t convertValue = 10000;
  bool isColon = false, isName = false;
  bool isRight = false;  // puts the icon on the right
  double iconScale = 1;
  bool isRedLine = false;  // struck through, as an old price
  double margin = 0;
  struct Style {
    PVUI::TextStyle moneyTextStyle = {};
  } style = {};
  bool autoUpdate = false;  // shows the player's balance
};

/// Name, icon and amount in a row. Its size is fixed at construction.
class MoneyText : public PVUI::Box {
 public:
  struct Info {
    bool name = false;
    std::optional<EPriceUnit> unit = {};  // changes only the icon
    std::optional<std::int64_t> price = {};
  };

  explicit MoneyText(const MoneyTextParams& params);
  void build() override;

  void updateByInfo(const Info& info);
  void updateStyle(const PVUI::TextStyle& style) { amount_->updateStyle(style); }
  const std::string& getString() const { return amount_->getString(); }

 private:
  void showPrice(std::int64_t price);

  MoneyTextParams params_;
  std::shared_ptr<PVUI::Label> name_, amount_;
  std::shared_ptr<PVUI::Image> icon_;
  std::shared_ptr<pv::DrawNode> line_;
};
std::shared_ptr<MoneyText> newMoneyText(const MoneyTextParams& params = {});

struct DiamondNodeParams {
  double x = 0, y = 0, width = 117, height = 32;
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  std::optional<EPriceUnit> type = {};
  std::int64_t value = 1234567;
  bool isLeft = false;  // puts the amount on the left
  bool noAutoUpdate = false;
  std::optional<PVUI::SkinStyle> bkStyle = {};
  struct Style {
    PVUI::TextStyle textStyle = {};
  } style = {};
};

/// A plate with the player's balance of one currency.
class DiamondNode : public PVUI::Image {
 public:
  explicit DiamondNode(const DiamondNodeParams& params);
  void build() override;

  void setValue(std::int64_t value = 0);
  std::int64_t getValue() const { return params_.value; }
  void updateStyle(const PVUI::TextStyle& style) { amount_->updateStyle(style); }

 private:
  DiamondNodeParams params_;
  std::shared_ptr<PVUI::Label> amount_;
};
std::shared_ptr<DiamondNode> newDiamondNode(const DiamondNodeParams& params = {});

struct ExpCoinParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_LEFT_BOTTOM;
  bool isHideCoin = false;
};

/// The experience and coins earned in a dungeon.
class ExpCoin : public PVUI::Box {
 public:
  struct Info {
    std::optional<std::int64_t> exp = {}, money = {};
  };

  explicit ExpCoin(const ExpCoinParams& params);
  void build() override;
  void updateByInfo(const Info& info);

 private:
  std::shared_ptr<MoneyText> exp_, money_;
};
std::shared_ptr<ExpCoin> createExpCoin(const ExpCoinParams& params = {});

}  // namespace UIPublic
