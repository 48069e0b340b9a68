// The running client: its frame loop, its two runtimes, and the handling of exceptions from the game.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Base.h"
#include "engine/core/Runtime.h"
#include "engine/core/Traceback.h"

namespace pv {

class Artist;
class Canvas;

/// Calls into the game. An exception goes to the error handler, and the loop goes on.
void guard(const std::function<void()>& call);

/// Keeps `object` alive until the end of this frame; between frames, until the end of the next. So a callback
/// may remove the node or close the view that it runs in.
void keepUntilFrameEnd(std::shared_ptr<const void> object);

class App {
 public:
  struct Options {
    Size size = {750, 1334};         // design pixels
    std::string writableFolder;      // empty: the user's own folder for this program
    std::function<void()> startup;   // called at the start and after each restart
    const Artist* artist = nullptr;  // paints what has no file; must outlive the app
  };

  explicit App(Options options);
  ~App();
  App(const App&) = delete;
  App& operator=(const App&) = delete;

  static App& current();  // throws `Error` when none runs
  static bool exists();

  /// Calls `startup`, at the start and again after each restart.
  void start();
  /// Runs one frame without drawing it.
  void step(double seconds);
  /// Splits `seconds` of real time into frames as the window does: steps of 1/60 s, at most four. After a
  /// pause the first one takes the rest, up to 10 s, so that a tip which comes with it is still seen.
  void advance(double seconds);

  /// At the end of this frame: drops the scene, timers, pending answers and the game's runtime, then starts
  /// again.
  void restart() { restarting_ = true; }
  void quit() { quitting_ = true; }
  bool quitting() const { return quitting_; }

  /// Set by the window; false when headless. Only a watched app preloads pictures and plays audible sound.
  void setWatched(bool on) { watched_ = on; }
  bool isWatched() const { return watched_; }

  const Options& options() const { return options_; }
  std::uint64_t frame() const { return frame_; }
  /// The length of the current frame.
  double frameSeconds() const { return frameSeconds_; }

  /// Callback for every exception that the game throws. A restart clears it.
  using ErrorHandler = std::function<void(const std::string& message, const Traceback& traceback)>;
  void setErrorHandler(ErrorHandler handler) { errorHandler_ = std::move(handler); }

 private:
  friend Runtime& engineRuntime();
  friend Runtime& gameRuntime();
  friend void guard(const std::function<void()>& call);
  friend void keepUntilFrameEnd(std::shared_ptr<const void> object);
  void purge();
  void releaseKept();

  Options options_;
  Runtime engine_, game_;
  ErrorHandler errorHandler_;
  std::vector<std::shared_ptr<const void>> kept_;  // until the end of the frame
  bool tearingDown_ = false;                       // nothing is kept: it would outlive the game's runtime
  double owed_ = 0, frameSeconds_ = 0;
  std::uint64_t frame_ = 0;
  bool restarting_ = false, quitting_ = false, watched_ = false;
};

/// Hooks by which engine modules run in a fixed phase of the frame, or on a purge. Registered once for each
/// `App`.
namespace Phases {
enum Phase { Input, Layout, Purge };
void add(Phase phase, std::function<void(double seconds)> work);
void run(Phase phase, double seconds);
}  // namespace Phases

/// Life-cycle calls and events of the device.
namespace PVEngine {
void purgeGame();
/// `listener(true)` when the app returns to the foreground, `listener(false)` when it leaves it.
void addEnterForeBackGroundEventListener(std::function<void(bool)> listener);
void setForeground(bool foreground);
}  // namespace PVEngine

}  // namespace pv

namespace PVEngine = pv::PVEngine;
