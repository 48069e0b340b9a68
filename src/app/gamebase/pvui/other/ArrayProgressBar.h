// Ratings and levels as a row of stars, of which the last may be partly lit.
#pragma once

#include "app/gamebase/pvui/basic/Box.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/basic/Widget.h"

namespace UIPublic {

struct ArrayProgressImageParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_LEFT_BOTTOM;
  std::string normal_res = {}, bright_res = {};  // default: the grey and the golden star
};

class ArrayProgressImage : public PVUI::Widget {
 public:
  explicit ArrayProgressImage(const ArrayProgressImageParams& params);
  void build() override;

  /// The share that is lit, from the left: 0 to 1.
  void setBrightPercent(double percent);
  double getBrightPercent() const { return percent_; }

 private:
  std::shared_ptr<PVUI::Sprite> bright_, grey_;
  double percent_ = 0;
};
std::shared_ptr<ArrayProgressImage> newArrayProgressImage(const ArrayProgressImageParams& params = {});

struct ArrayProgressBarParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_LEFT_BOTTOM;
  double margin = 10;
  int starNum = 10;
  std::string normal_res = {}, bright_res = {};
};

class ArrayProgressBar : public PVUI::Box {
 public:
  using Star = std::shared_ptr<ArrayProgressImage>;
  explicit ArrayProgressBar(const ArrayProgressBarParams& params);
  void build() override;

  /// The value is in stars; a non-number counts as 0. With `isAction`, a gain of at least one star or a reset
  /// to 0 is shown after a burst on the first grey star.
  void setBrightPercent(const PVUI::Text& percent, bool isAction = false);
  /// With `isAction` the new star is lit first and then bursts. 0 lights the whole row for one burst.
  void setBrightPercent2(const PVUI::Text& percent, bool isAction = false);
  double getStarValue() const { return value_; }

  // Null when there is no such star.
  Star getNodeByIndex(int index) const;  // from 1
  Star getFirstUnBrightNode() const;
  Star getLastBrightNode() const;

 protected:
  void cleanedUp() override { finishBurst(); }

 private:
  void show(double value);
  void setPlainly(double value);
  void burst(const Star& star, double target, double meanwhile, double afterwards);
  void finishBurst();

  ArrayProgressBarParams params_;
  std::vector<Star> stars_;
  double value_ = 0;
  Ptr burst_;
  double target_ = 0, afterwards_ = 0;  // of the burst
};
std::shared_ptr<ArrayProgressBar> newArrayProgressBar(const ArrayProgressBarParams& params = {});

}  // namespace UIPublic
