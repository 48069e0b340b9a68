// A yes/no dialog in the orange style of activities.
#pragma once

#include "app/gamebase/pvui/basic/Window.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"

namespace UIPublic {

struct ActivityAlertWindowParams {
  std::optional<std::string> title = {};
  std::optional<PVUI::RichTextStyle> contentStyle = {};
  std::string content = {};        // markup
  pv::OwnedCallback<> onYes = {};  // the owner must close the window
  pv::OwnedCallback<> onNo = {};   // not called for the close button
};

class ActivityAlertWindow : public PVUI::Window {
 public:
  explicit ActivityAlertWindow(const ActivityAlertWindowParams& params);
  void build() override;

  void close() { removeFromParent(); }

 private:
  void addAnswer(double x, int text, const std::function<void()>& onClick);

  ActivityAlertWindowParams question_;
};
std::shared_ptr<ActivityAlertWindow> newActivityAlertWindow(const ActivityAlertWindowParams& params);

}  // namespace UIPublic
