// An underlined text link.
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
  double width = 0, height = 0;  // initial size; follows the text after any change
  pv::Point anchorPoint = POINT_CENTER;
  Text text = "";
  bool enabled = true;
  LinkLabelStyle style = {};  // default: white, pressed red, disabled grey
  bool hideLine = false;
  std::optional<double> zoomScale = {};  // growth while pressed
  Callback<LinkLabel&, pv::TouchPhase> onTouch = {};
  Callback<LinkLabel&> onClick = {};
};

class LinkLabel : public pv::Button {
 public:
  explicit LinkLabel(const LinkLabelParams& params);
  void build() override;

  void setText(const Text& content);
  void setEnabled(bool on) override;
  /// The size always follows the text.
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
