// A scroll bar.
#pragma once

#include "app/gamebase/pvui/Style.h"
#include "engine/widgets/ScrollView.h"

namespace pv {
class Button;
class ImageView;
}  // namespace pv

namespace PVUI {

class ScrollBar;

struct ScrollBarParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = POINT_LEFT_BOTTOM;
  double minLength = 250, maxLength = 500;  // viewport length and content length
  double curPercent = 0;
  pv::ScrollView::Direction direction = pv::ScrollView::Vertical;
  bool autoHide = false;                               // stays hidden after the first change of a length
  Callback<ScrollBar&, double, double> onChange = {};  // gets the new and the old percentage
};

/// A thumb on a track between two buttons. It is not linked to a view: its owner keeps the two in sync.
/// Hidden while the content fits. Percentages outside 0 to 100 and negative lengths are refused.
class ScrollBar : public pv::Widget {
 public:
  explicit ScrollBar(ScrollBarParams params);
  void build() override;

  void registerScrollBarChangeHandler(Callback<ScrollBar&, double, double> handler) {
    params_.onChange = std::move(handler);
  }
  /// Calls `onChange` unless `noTrigger` is set, even if the value is the same.
  void setCurPercent(double percent, bool noTrigger = false);
  double getCurPercent() const { return params_.curPercent; }
  void setMaxLength(double length);
  double getMaxLength() const { return params_.maxLength; }
  void setMinLength(double length);
  double getMinLength() const { return params_.minLength; }

 private:
  bool isVertical() const { return params_.direction == pv::ScrollView::Vertical; }
  std::shared_ptr<pv::Button> newStep(double by);
  void lengthChanged();
  void showThumb();
  void drag(pv::TouchPhase phase);
  void moveBy(double percent);

  ScrollBarParams params_;
  std::shared_ptr<pv::Widget> bar_;  // holds all visible parts
  std::shared_ptr<pv::ImageView> track_, thumb_;
  double trackLength_ = 0, travel_ = 0;
  pv::Point finger_;
};
std::shared_ptr<ScrollBar> newScrollBar(const ScrollBarParams& params);

}  // namespace PVUI
