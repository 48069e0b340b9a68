// Labels that update themselves or format their text.
#pragma once

#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"

namespace UIPublic {

/// The name of the player's role, through `format` if there is one.
std::shared_ptr<PVUI::Label> newPlayerNameLabel(
    const PVUI::LabelParams& params = {}, std::function<PVUI::Text(const std::string& name)> format = {});

/// A label with animated trailing dots, for showing that something is in progress.
class DotActionLabel : public PVUI::Label {
 public:
  DotActionLabel(const PVUI::LabelParams& params, int dotNum, std::string dot)
      : Label(params), base_(params.text.text()), dot_(std::move(dot)), dotNum_(dotNum) {}

  /// Shows the label and starts the dots, optionally with a new text.
  void startAction(const std::optional<std::string>& str = {});
  /// Stops the dots and hides the label.
  void stopAction();

 private:
  std::string base_, dot_;
  int dotNum_;
};
std::shared_ptr<DotActionLabel> newDotActionLabel(const PVUI::LabelParams& params = {}, int dotNum = 3,
                                                  std::string dot = "。");

struct ProportionColors {
  std::string lessColor = "#ff4949", moreColor = "#1eba16";
};
/// Colours the 3 of each "3/5" by whether it is enough.
class ProportionLabel : public PVUI::RichText {
 public:
  ProportionLabel(const PVUI::RichTextParams& params, ProportionColors colors)
      : RichText(params), colors_(std::move(colors)) {}
  void setText(const PVUI::Text& text = "") override;

 private:
  ProportionColors colors_;
};
std::shared_ptr<ProportionLabel> newProportionLabel(PVUI::RichTextParams params = {},
                                                    ProportionColors colors = {});

/// Unset fields are left unchanged.
struct CountDownInfo {
  std::optional<std::string> text = {};      // "%s" is the time
  std::optional<std::int64_t> seconds = {};  // default 10
  std::optional<bool> isOffset = {};         // `seconds` is the end time by the server's clock
  std::optional<bool> isUp = {};
  PVUI::Callback<> onEnd = {};
};
/// Counts from its creation until it leaves the stage.
class CountDownLabel : public PVUI::Label {
 public:
  using Label::Label;
  /// Restarts the countdown.
  void updateLabel(const CountDownInfo& info);

 protected:
  void exited() override;

 private:
  std::string format_ = "%s";
  std::int64_t seconds_ = 10;
  bool isOffset_ = false, isUp_ = false;
  PVUI::Callback<> onEnd_;
  pv::Timer timer_;
};
std::shared_ptr<CountDownLabel> newCountDownLabel(const PVUI::LabelParams& params = {},
                                                  CountDownInfo info = {});

}  // namespace UIPublic
