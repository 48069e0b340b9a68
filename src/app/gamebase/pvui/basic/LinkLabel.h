// Underlined words to tap.
#pragma once

#include "app/gamebase/pvui/Style.h"
#include "engine/widgets/Button.h"

namespace PVUI {

class LinkLabel;

struct LinkLabelStyle {
  TextStyle normal = {}, pressed = {}, disabled = {};
};

struct LinkLabelParams {
  double x = 0, y = 0;
  double width = 0, height = 0;  // until the text or its look changes; then it is as large as the text
  pv::Point anchorPoint = POINT_CENTER;
  Text text = "";
  bool enabled = true;
  LinkLabelStyle style = {};  // white, red while pressed, grey while disabled
  bool hideLine = false;
  std::optional<double> zoomScale = {};  // how much it grows under the finger
  Callback<LinkLabel&, pv::TouchPhase> onTouch = {};
  Callback<LinkLabel&> onClick = {};
};

class LinkLabel : public pv::Button {
 public:
  explicit LinkLabel(const LinkLabelParams& params);
  void build() override;

  void setText(const Text& content);
  void setEnabled(bool on) override;
  /// It stays as large as its text, whatever the size.
  void setContentSize(pv::Size size) override;

 protected:
  void exited() override;

 private:
  void apply(const TextStyle& style);
  const TextStyle& resting() const { return isEnabled() ? params_.style.normal : params_.style.disabled; }

  LinkLabelParams params_;
  TextStyle shown_;
};
std::shared_ptr<LinkLabel> newLinkLabel(const LinkLabelParams& params = {});

}  // namespace PVUI
