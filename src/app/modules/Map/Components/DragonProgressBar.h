#pragma once

#include <optional>

#include "app/gamebase/pvui/Style.h"
#include "engine/scene/Node.h"

namespace PVUI {
class ProgressBar;
}
namespace UIPublic {
class DotActionLabel;
}

namespace MapDefines {

/// A bar that fills while an action on the map takes its time, under a caption with moving dots. It is
/// centred on its origin, and stops when it leaves the stage.
class DragonProgressBar : public pv::Node {
 public:
  explicit DragonProgressBar(std::optional<double> width = {}) : width_(width.value_or(0)) {}
  void build() override;

  /// Starts again from 0. `onUpdate` is called in every frame, and `onComplete` after `duration` seconds: at
  /// once for 0. An empty `descSrc` shows no caption.
  void run(double duration, std::function<void()> onComplete = {}, const std::string& descSrc = {},
           std::function<void()> onUpdate = {});
  void stop();
  bool getIsRunning() const { return ticker_.isRunning(); }

 private:
  void exited() override { stop(); }
  void tick();

  double width_;
  std::shared_ptr<PVUI::ProgressBar> bar_;
  std::shared_ptr<UIPublic::DotActionLabel> tip_;
  double startTime_ = 0;  // steady milliseconds
  PVUI::Callback<> onComplete_, onUpdate_;
  pv::Timer ticker_;
};

}  // namespace MapDefines
