// Progress bars.
#pragma once

#include "app/gamebase/pvui/Style.h"
#include "engine/widgets/Widget.h"

namespace pv {
class LoadingBar;
class Sprite;
}  // namespace pv

namespace PVUI {

class Label;

/// Shares of a bar that differ by less than this count as equal.
inline constexpr double ROUNDING_ERROR = 1e-12;
/// The percentage rounded up, so that the last bit of life still reads "1%".
std::string percentText(double value, double max);

struct ProgressBarStyle {
  TextStyle label = {};
  SkinStyle bgSkin = {}, progressSkin = {};  // background (none for `.src = ""`) and fill
  SkinStyle addSkin = {};                    // an optional second fill under the first
};

struct ProgressBarParams {
  struct BloodStyle {
    double x = 0, size = 20;
  };
  double x = 0, y = 0;
  double width = 0, height = 0;  // 0: the size of the background, else of the fill
  pv::Point anchorPoint = POINT_CENTER;
  double value = 100, maxValue = 100;
  bool showLabel = false;                         // shows the percentage
  bool showBlood = false;                         // shows the number of layers left
  std::optional<BloodStyle> bloodStyle = {};      // for that number
  std::optional<pv::Point> progressPadding = {};  // around the fill; default 6, with custom pictures 0
  pv::Point progressOffset = {};
  pv::Point addProgressPadding = {}, addProgressOffset = {};  // the same for the second fill
  ProgressBarStyle style = {};
  std::function<std::string(double value, double maxValue)> labelFormater = {};  // instead of the percentage
  std::optional<double> labelOffsetX = {}, labelOffsetY = {};                    // positions of the labels
  double labelPyx = 0, labelPyy = 0;  // offset from their default positions
  bool toRight = false;               // fills from the right end
  bool isFrame = false;               // the pictures are frames of loaded sheets
};

class ProgressBar : public pv::Widget {
 public:
  /// Unset fields are left unchanged.
  struct Info {
    std::optional<double> value = {}, max = {};
    std::optional<int> bloodNum = {};
    /// A preview of an amount to be added. The second fill shows it, and flashes if it would fill the bar.
    std::optional<double> add = {};
  };

  explicit ProgressBar(const ProgressBarParams& params) : params_(params) {}
  void build() override;

  double getValue() const { return value_; }
  void setValue(double value);  // clamped to 0 and the maximum
  double getMaxValue() const { return max_; }
  void setMaxValue(double value);
  double getPercent() const { return max_ > 0 ? value_ / max_ : 1; }  // 0 to 1
  void setPercent(double part);
  int getBloodNum() const { return layers_; }
  void setBloodNum(int layers = 1);
  void refresh(double value, double maxValue);
  void setValueByInfo(const Info& info);
  /// Refreshes the labels, for a formatter that depends on more than the value.
  void updateLabels();

  void setDirection(bool toRight);
  /// Replaces the pictures of fill and background, keeping sizes and borders.
  void updateStyle(const ProgressBarStyle& style);
  const std::shared_ptr<pv::Sprite>& getBgNode() const { return ground_; }
  const std::shared_ptr<pv::LoadingBar>& getFrontNode() const { return fill_; }

 private:
  std::shared_ptr<pv::LoadingBar> newFill(const SkinStyle& skin, pv::Point padding, pv::Point offset);
  void buildLabels();
  void show();
  void flash(bool on);

  ProgressBarParams params_;
  std::shared_ptr<pv::Sprite> ground_;
  std::shared_ptr<pv::LoadingBar> fill_, addFill_;
  std::shared_ptr<Label> label_, blood_;
  double value_ = 100, max_ = 100, add_ = 0;
  int layers_ = 1;
  bool flashing_ = false;
};
std::shared_ptr<ProgressBar> newProgressBar(const ProgressBarParams& params = {});

}  // namespace PVUI
