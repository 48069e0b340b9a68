// Widgets that count by themselves: times, numbers, dots, steps.
#pragma once

#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/basic/Widget.h"
#include "app/gamebase/pvui/other/KeyValueLabel.h"
#include "engine/scene/Action.h"

namespace UIPublic {

/// Shows in each frame the whole part of a value that moves evenly.
pv::Action::Ptr countAction(double seconds, double from, double to, std::function<void(std::int64_t)> show);

struct TimeRoll {
  double fromTime = 0, toTime = 0;        // seconds; both 0: nothing runs
  std::optional<double> actionTime = {};  // `fromTime`, so that it runs down like a clock
  std::string baseText = {};              // for hours, minutes and seconds
  std::function<std::string(std::int64_t seconds)> format = {};  // instead of that
};
/// A row whose value is a time that runs.
std::shared_ptr<KeyValueLabel> newTimeRollNode(const KeyValueLabelParams& params, const TimeRoll& roll);

/// Counts from the number that it shows, at first 0, to each new one.
class RollLabel : public PVUI::Label {
 public:
  RollLabel(const PVUI::LabelParams& labelData, double actionTime, std::string textEx)
      : Label(labelData), actionTime_(actionTime), format_(std::move(textEx)) {}
  /// What is no number changes nothing.
  void setText(const PVUI::Text& number) override;

 private:
  double actionTime_;
  std::string format_;
  std::int64_t shown_ = 0;
};
std::shared_ptr<RollLabel> createRollLabel(const PVUI::LabelParams& labelData, double actionTime = 0.5,
                                           std::string textEx = "%d");

struct GeneralDownTimeParams {
  PVUI::Callback<std::int64_t> timeOperate = {};  // with the seconds that are left, but never with 0
  PVUI::Callback<> callFun = {};                  // at 0
};
/// A count-down without a look of its own. It stops when it leaves the stage.
class GeneralDownTime : public pv::Node {
 public:
  explicit GeneralDownTime(GeneralDownTimeParams params) : params_(std::move(params)) {}
  /// A second that has begun counts whole.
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
/// One more dot each second; after the last one none.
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

  /// All at once.
  void showFootPrint(bool isHide = false);
  /// One after the other, within half a second.
  void startAction(const PVUI::Callback<FootPrintNode&>& onEnd = {});
  void setTexture(const std::optional<std::string>& src = {});

 private:
  void showFirst(std::int64_t count);

  FootPrintParams params_;
  std::vector<std::shared_ptr<PVUI::Sprite>> prints_;
};
std::shared_ptr<FootPrintNode> newFootPrintNode(const FootPrintParams& params = {});

}  // namespace UIPublic
