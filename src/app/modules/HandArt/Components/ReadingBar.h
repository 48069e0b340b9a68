#pragma once

#include "app/gamebase/mvc/Component.h"

namespace pv {
class ProgressTimer;
}

enum class Reading { changeFace = 1, fishing };

/// The ring that fills while a face is put on or the line is in the water. Its end sends nothing: the server
/// ends the action.
class ReadingBar : public Component {
 public:
  ReadingBar() : Component("0_UIEdit/hand_art_reading.layout") {}

  /// Starts from 0, also while it runs.
  void start(Reading type);
  void stop();
  bool isReading() const { return timer_.isRunning(); }
  /// What the bar shows, or has shown last.
  Reading type() const { return type_; }

 private:
  void setUp() override;
  void tick();
  void standOnChat();

  std::shared_ptr<pv::ProgressTimer> ring_;
  pv::Timer timer_;
  Reading type_ = Reading::changeFace;
  double elapsed_ = 0, duration_ = 0;
};
