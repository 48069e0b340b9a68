#pragma once

#include <array>

#include "app/gamebase/pvui/basic/CheckBox.h"
#include "app/gamedefine/server/RuleDef.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Activity/Kit/PrizeWheel.h"

/// The base of pages with a wheel of eight prizes, which are drawn one or ten at a time. The first prize is a
/// share of a pool. The layout has the nodes "title", "wheel", "skip", "free", "once" and "ten".
class PrizeWheelPage : public ActivityPage {
 protected:
  static constexpr int STAR_CODE = 30311052, DIAMOND_CODE = 30311053, CREDIT_CODE = 30311054;

  /// The question before a paid draw, which the player can silence for the day.
  struct Question {
    const char* alertType = "";
    int textId = 0;  // with the price
  };
  struct Kind {
    int poolCode = DIAMOND_CODE;  // the item that stands for the share of the pool
    int secondCode = 0;           // of the second prize; 0: as configured
    std::array<int, Define::WHEEL_PRIZES> places = {5, 1, 3, 4, 2, 6, 7, 8};  // of the prizes on the wheel
    Question once, ten;
    bool hasFreeDraws = true;
  };

  PrizeWheelPage(ActivityPtr activity, const char* layoutPath, const Kind& kind)
      : ActivityPage(std::move(activity), layoutPath), kind_(kind) {}

  // A page that overrides these calls them too.
  void setUp() override;
  void shown() override;
  void refresh() override;
  void left() override;

  std::int64_t freeDraws() const;
  /// Shows the pool, the purse and whatever else would tell the prize before the wheel rests.
  virtual void showResults() {}
  /// To be called at news of these. During a draw they wait for its end, unless the player has claimed
  /// something since it began.
  void onNews() {
    if (hasClaimed_ || !isBusy()) showResults();
  }
  /// To be called when a claim or an exchange has been accepted.
  void onClaimed();
  /// Sends the draw, and passes its answer to `showDrawn` or `onRefused`, also after the page was left. Until
  /// then there is no other draw, since nobody knows how many are still free.
  virtual void requestDraw(int times) = 0;
  ActivityFailed onRefused();
  /// Turns the wheel to the best of these prizes, counted from 0, and then hands out all of them.
  void showDrawn(const std::vector<int>& drawn);

 private:
  /// Whether a draw is being made.
  bool isBusy() const { return isAwaited_ || wheel_->isSpinning(); }

  struct Prize {
    int code = 0;
    std::int64_t num = 0;
  };

  void showPrizes();
  std::int64_t priceOfTen() const;
  void drawOnce();
  void drawTen();
  bool refuseWhileBusy() const;
  void startDraw(int times);
  void endRequest();
  void ask(const Question& question, std::int64_t price, int times);
  void handOut(const std::vector<int>& drawn);

  Kind kind_;
  pv::Json rewards_;  // from which the prizes were made
  std::vector<Prize> prizes_;
  std::shared_ptr<PrizeWheel> wheel_;
  bool isAwaited_ = false;   // the answer to a draw
  bool hasClaimed_ = false;  // since the last draw began
  std::shared_ptr<PVUI::CheckBox> skip_;
  std::shared_ptr<UIPublic::PictureButton> once_;
};
