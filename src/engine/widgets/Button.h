// A button with a picture for each state and a title.
#pragma once

#include <array>

#include "engine/widgets/Skin.h"
#include "engine/widgets/Widget.h"

namespace pv {

class Label;

/// Without pictures it is an invisible touch area. A state without a picture shows the normal one: darker
/// while pressed, grey while disabled. Tests find a button by its title.
class Button : public Widget {
 public:
  enum State { Normal, Pressed, Disabled };

  explicit Button(Skin normal = {}, Skin pressed = {}, Skin disabled = {});
  void setSkin(State state, Skin skin);
  const Skin& skin(State state) const { return skins_[state]; }
  /// The default size is that of the normal picture.
  void setContentSize(Size size) override;

  void setTitleText(const std::string& text);
  std::string getTitleText() const;
  /// The centred title label, created on first use.
  const std::shared_ptr<Label>& getTitleRenderer();
  std::string caption() const override { return getTitleText(); }

  /// The fraction by which pictures and title grow while pressed; 0 turns the zoom off.
  void setZoomScale(double part) { zoomScale_ = part; }
  double getZoomScale() const { return zoomScale_; }
  void setEnabled(bool on) override;
  /// Changes only the look: 1 shows the button as pressed, as for a selected tab.
  void setBrightStyle(int style) { brightStyle_ = style; }

  void draw(Canvas& canvas, const DrawState& state) override;

 protected:
  void highlightChanged() override;
  void sizeChanged() override;
  void exited() override;
  void animate(double seconds) override;

 private:
  std::array<Skin, 3> skins_;
  std::shared_ptr<Label> title_;
  double zoomScale_ = 0.1;
  double held_ = 0;  // progress of the zoom, 0 to 1
  int brightStyle_ = 0;
  bool ownSize_ = false;
};

}  // namespace pv
