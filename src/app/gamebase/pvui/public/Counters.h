// Animated counters: times, numbers, dots, steps.
#pragma once

#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/basic/Widget.h"
#include "app/gamebase/pvui/other/KeyValueLabel.h"
#include "engine/scene/Action.h"

namespace UIPublic {

/// An action that interpolates from `from` to `to` and passes the integer part to `show` in each frame.
pv::Action::Ptr countAction(double seconds, double from, double to, std::function<void(std::int64_t)> show);

struct TimeRoll {
  double fromTime = 0, toTime = 0;        // seconds; both 0: nothing runs
  std::optional<double> actionTime = {};  // default: `fromTime`, so it runs in real time
  std::string baseText = {};              // format for hours, minutes and seconds
  std::function<std::string(std::int64_t seconds)> format = {};  // overrides `baseText`
};
/// A key-value row whose value is a running time.
std::shared_ptr<KeyValueLabel> newTimeRollNode(const KeyValueLabelParams& params, const TimeRoll& roll);

/// A label that counts from its current number, initially 0, to each new one.
class RollLabel : public PVUI::Label {
 public:
  RollLabel(const PVUI::LabelParams& labelData, double actionTime, std::string textEx)
      : Label(labelData), actionTime_(actionTime), format_(std::move(textEx)) {}
  /// Text that is not a number is ignored.
  void setText(const PVUI::Text& number) override;

 private:
  double actionTime_;
  std::string format_;
  std::int64_t shown_ = 0;
};
std::shared_ptr<RollLabel> createRollLabel(const PVUI::LabelParams& labelData, double actionTime = 0.5,
                                           std::string textEx = "%d");

struct GeneralDownTimeParams {
  PVUI::Callback<std::int64_t> timeOperate = {};  // gets the seconds left; not called for 0
  PVUI::Callback<> callFun = {};                  // called at 0
};
/// An invisible countdown. It stops when it leaves the stage.
class GeneralDownTime : public pv::Node {
 public:
  explicit GeneralDownTime(GeneralDownTimeParams params) : params_(std::move(params)) {}
  /// Rounds up to whole seconds.
  void startTime(double value);
  void stopTime() { clock_.stop(); }

 protected:
  void exited() override { stopTime(); }

 private:
  GeneralDownTimeParams params_;
  pv::Timer clock_;
};
std::shared_ptr<GeneralDownTime> createGeneralDownTime(const GeneralDownTimeParams& params);

struct DotNodeParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_LEFT_BOTTOM;
  int num = 5;
};
/// Shows one more dot each second, and starts over after the last.
std::shared_ptr<PVUI::Box> newDotNode(const DotNodeParams& params = {});

class FootPrintNode;
struct FootPrintParams {
  double x = 0, y = 0, width = 0, height = 0;
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  std::vector<pv::Point> data = {};  // a footprint at each
  bool isHide = false;
  PVUI::Callback<FootPrintNode&> onEnd = {};
};
class FootPrintNode : public PVUI::Widget {
 public:
  explicit FootPrintNode(FootPrintParams params) : params_(std::move(params)) {}
  void build() override;

  /// Shows or hides all footprints at once.
  void showFootPrint(bool isHide = false);
  /// Shows them one after the other, within half a second.
  void startAction(const PVUI::Callback<FootPrintNode&>& onEnd = {});
  void setTexture(const std::optional<std::string>& src = {});

 private:
  void showFirst(std::int64_t count);

  FootPrintParams params_;
  std::vector<std::shared_ptr<PVUI::Sprite>> prints_;
};
std::shared_ptr<FootPrintNode> newFootPrintNode(const FootPrintParams& params = {});

}  // namespace UIPublic
