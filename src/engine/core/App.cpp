/*
 * Runs the frame loop of the one app and tears its state down in order. `advance` cuts real time
 * into steps, and a step ends by freeing kept objects and then doing a requested restart. Hooks
 * and listeners are called through `guard`, so an exception in one doesn't stop the others.
 */
#include "engine/core/App.h"

#include <array>
#include <vector>

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/MainQueue.h"
#include "engine/core/Timers.h"
#include "engine/scene/Action.h"
#include "engine/scene/Ending.h"
#include "engine/scene/Scene.h"

namespace pv {
namespace {

App* running = nullptr;

constexpr double frameTime = 1.0 / 60;

struct Device {
  std::vector<std::function<void(bool)>> listeners;
};

// The values of `Phases::Phase` index this array, so its size must follow the enum.
struct Work {
  std::array<std::vector<std::function<void(double)>>, 3> phases;
};

}  // namespace

void guard(const std::function<void()>& call) {
  try {
    call();
  } catch (const std::exception& error) {
    Log::journal("error", error.what());
    if (!running || !running->errorHandler_) return Log::line(error.what());
    // A copy, because the handler may replace itself while it runs.
    const auto handler = running->errorHandler_;
    // Errors of the language don't know where they arose: then this call stands for the place.
    const auto* own = dynamic_cast<const Error*>(&error);
    // A failure of the handler is only logged; passing it to the handler again could go on
    // forever.
    try {
      handler(error.what(), own ? own->traceback() : Traceback::here());
    } catch (const std::exception& second) {
      Log::line(std::string(error.what()) + "\nand in the error handler: " + second.what());
    }
  }
}

void keepUntilFrameEnd(std::shared_ptr<const void> object) {
  if (running && !running->tearingDown_) running->kept_.push_back(std::move(object));
}

// Each batch is moved out first, so a destructor can add to `kept_` while the batch is cleared.
void App::releaseKept() {
  // Destructors may remove further nodes.
  while (!kept_.empty()) std::exchange(kept_, {}).clear();
}

App::App(Options options) : options_(std::move(options)) {
  if (running) throw Error("an app runs already");
  running = this;
}

App::~App() {
  // Set before anything is freed, so that `keepUntilFrameEnd` takes nothing more. `running` is
  // reset last, as destructors may still ask for the app.
  tearingDown_ = true;
  releaseKept();
  Scene::run(nullptr);
  game_.clear();
  engine_.clear();
  running = nullptr;
}

App& App::current() {
  if (!running) throw Error("no app is running");
  return *running;
}

bool App::exists() { return running != nullptr; }

void App::start() {
  if (options_.startup) guard(options_.startup);
}

void App::step(double seconds) {
  ++frame_;
  frameSeconds_ = seconds;
  MainQueue::deliver();
  Phases::run(Phases::Input, seconds);
  Timers::tick(seconds);
  stepActions(seconds);
  Ending::step(seconds);
  Scene::update(seconds);
  Phases::run(Phases::Layout, seconds);
  releaseKept();
  if (std::exchange(restarting_, false)) purge();
}

void App::advance(double seconds) {
  constexpr double lastFrames = 3 * frameTime;
  owed_ += seconds;
  // After 1 s with nothing owed, one step takes 0.95 s and three of 1/60 s follow. What exceeds
  // the 10 s is dropped. The 1e-9 absorbs rounding, which could delay a due frame.
  if (owed_ + 1e-9 >= lastFrames + frameTime) {
    step(std::min(owed_ - lastFrames, 10.0));
    owed_ = lastFrames;
  }
  for (; owed_ + 1e-9 >= frameTime; owed_ -= frameTime) step(frameTime);
}

// Unlike the destructor it leaves `engine_` alone, so the phase hooks stay registered. They run
// before the game's state goes. `tearingDown_` must be false again before `start`, or the new
// game's objects would not be kept.
void App::purge() {
  tearingDown_ = true;
  Scene::run(nullptr);
  Timers::clear();
  MainQueue::forget();
  Phases::run(Phases::Purge, 0);
  engineState<Device>().listeners.clear();
  errorHandler_ = nullptr;
  game_.clear();
  tearingDown_ = false;
  start();
}

void Phases::add(Phase phase, std::function<void(double)> work) {
  engineState<Work>().phases[phase].push_back(std::move(work));
}

void Phases::run(Phase phase, double seconds) {
  // Runs over a copy, so work may add hooks; those join at the next run.
  const auto works = engineState<Work>().phases[phase];
  for (const auto& work : works) guard([&] { work(seconds); });
}

void PVEngine::purgeGame() { App::current().restart(); }

void PVEngine::addEnterForeBackGroundEventListener(std::function<void(bool)> listener) {
  engineState<Device>().listeners.push_back(std::move(listener));
}

void PVEngine::setForeground(bool foreground) {
  const auto listeners = engineState<Device>().listeners;
  for (const auto& listener : listeners) guard([&] { listener(foreground); });
}

}  // namespace pv
