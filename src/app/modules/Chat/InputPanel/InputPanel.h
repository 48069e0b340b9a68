#pragma once

#include "app/gamebase/pvui/basic/LayerStack.h"

class InputBar;

/// The panel above the input bar, with a page each for emotes, items and phrases.
class InputPanel : public pv::Node {
 public:
  struct Params {
    double x = 0, y = 0, width = 710, height = 255;
    /// Gets the point on the screen. The touch then goes on to whatever lies there.
    PVUI::Callback<InputPanel&, pv::Point> touchOutSide = {};
  };

  static std::shared_ptr<InputPanel> create(const Params& params) { return pv::make<InputPanel>(params); }
  explicit InputPanel(Params params) : params_(std::move(params)) {}
  void build() override;

 private:
  void takeTouches();
  void addPages();

  Params params_;
  std::shared_ptr<PVUI::LayerStack> pages_;
};

/// Opens and closes the input panel of a window, as the emote button of its bar does.
class InputPanelSwitch {
 public:
  /// The panel opens at `position` in the bar's parent, at the bar's scale.
  void toggle(const InputBar& bar, pv::Point position);
  void close() { pv::removeNode(panel_); }

 private:
  std::shared_ptr<InputPanel> panel_;
};
