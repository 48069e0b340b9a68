#pragma once

#include <functional>
#include <optional>

#include "app/gamebase/mvc/Component.h"
#include "app/modules/MainUI/MainUIModes.h"

/// The base of a component that takes the screen mode when it enters the stage, and can slide or fade. It
/// does not follow later changes of the mode: those reach the main interface through its controller. Handlers
/// that are added with `on(Enter, …)` run after the hooks below.
class MultiModeContainer : public Component {
 public:
  static constexpr int MOVE_ACTION_TAG = 1;
  static constexpr int FADE_ACTION_TAG = 2;

  struct Transition {
    bool hideOnFinish = false;
    bool showOnStart = true;
    std::function<void()> onFinish = {};  // not called if the transition is stopped or replaced
  };

  /// Absent before the first mode.
  std::optional<MainUIModes> getMode() const { return mode_; }
  /// Calls `onEnterMode` if the mode differs.
  void setMode(MainUIModes value);

  /// Takes a second. A node that is there already finishes at once.
  void moveTo(pv::Point location, const Transition& transition);
  void moveTo(pv::Point location) { moveTo(location, {}); }
  /// Takes a second. `alpha` goes from 0 to 1.
  void fadeTo(double alpha, const Transition& transition);
  void fadeTo(double alpha) { fadeTo(alpha, {}); }
  void stopActions();

 protected:
  using Component::Component;

  /// Every component overrides it; this one throws.
  virtual void onEnterMode(MainUIModes mode);
  virtual void onEnterScene() {}
  virtual void onExitScene() {}

 private:
  void entered() final;
  void exited() final;
  void finish(const Transition& transition);

  std::optional<MainUIModes> mode_;
};
