// A frame as `Window::run` makes it, measured by the CPU time of the game's own thread: on a busy machine the
// clock on the wall tells nothing.
#pragma once

#include <ctime>

#include "engine/draw/Frame.h"
#include "engine/draw/TextureManager.h"

inline double threadMilliseconds() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

class WindowFrame {
 public:
  /// Runs `step` and draws what has come of it. Returns the milliseconds.
  template <class Step>
  double run(const Step& step) {
    const double start = threadMilliseconds();
    step();
    frame_.draw(750);
    if (TextureManager::finishReading(0.25)) {
      ++waits_;
      frame_.draw(750);
    }
    return threadMilliseconds() - start;
  }
  /// How many frames have waited for pictures.
  int waits() const { return waits_; }
  int batches() const { return frame_.batches(); }

 private:
  pv::Frame frame_;
  int waits_ = 0;
};
