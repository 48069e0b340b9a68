/*
 * Runs an app frame by frame from code, on a clock moved by hand. The constructor starts the app,
 * `step` and `run` let time pass, and `settle` waits for workers' answers while the clock stands
 * still. `find` and `has` search the running scene through `matching`, and `errors` reads the
 * journal that the constructor turns on.
 */
#include "engine/test/Headless.h"

#include <unistd.h>

#include <deque>
#include <filesystem>

#include "engine/core/Clock.h"
#include "engine/core/MainQueue.h"
#include "engine/scene/Scene.h"

namespace pv {
namespace {

std::string temporaryFolder() {
  // `mkdtemp` replaces the X's in place, so `path` then holds the real name.
  std::string path = (std::filesystem::temp_directory_path() / "game-XXXXXX").string();
  if (!mkdtemp(path.data())) throw Error("no temporary folder: " + path);
  return path + "/";
}

}  // namespace

Headless::Headless(Options options)
    : folder_(options.writableFolder.empty() ? temporaryFolder() : options.writableFolder),
      ownFolder_(options.writableFolder.empty()) {
  app_ = std::make_unique<App>(App::Options{.size = options.size, .writableFolder = folder_, .startup = options.startup});
  // Clock and journal are set before `start`, so that the startup already runs on the chosen time
  // and its errors are kept.
  Clock::setByHand(options.clock, options.zone);
  Log::keepJournal(true);
  app_->start();
}

Headless::~Headless() {
  // The app goes first, so that it is gone when its folder is deleted. A folder named by the
  // caller stays.
  app_.reset();
  if (ownFolder_) std::filesystem::remove_all(folder_);
}

void Headless::step(double seconds) {
  Clock::advance(seconds);
  app_->step(seconds);
}

void Headless::run(double seconds) {
  // Rounded to whole frames: 0.5 seconds give 30 steps, 0.005 give none.
  const auto frames = static_cast<long>(std::lround(seconds * 60));
  for (long i = 0; i < frames; ++i) step();
}

void Headless::settle() {
  // What arrives may ask for more.
  for (int round = 0; round < 1000; ++round) {
    if (!MainQueue::settle(20)) throw Error("a worker owes an answer for 20 seconds");
    if (!MainQueue::waiting()) return;
    // A frame of no length lets the app go on without moving the clock.
    app_->step(0);
  }
  throw Error("answers lead to new questions without end");
}

std::vector<std::string> Headless::errors() const {
  std::vector<std::string> texts;
  for (const auto& entry : Log::entries())
    if (entry.kind == "error") texts.push_back(entry.text);
  return texts;
}

std::vector<Node::Ptr> Headless::matching(std::string_view name) const {
  std::vector<Node::Ptr> named, titled;
  std::deque<Node::Ptr> level;
  if (const auto scene = Scene::running()) level.push_back(scene);
  while (!level.empty()) {
    const auto node = level.front();
    level.pop_front();
    // Skips the whole branch, since the children are not queued.
    if (!node->isVisible()) continue;
    if (node->getName() == name) named.push_back(node);
    // A button and the label inside it say the same: the outer one is meant.
    bool inside = false;
    for (const Node* above = node->getParent(); above && !inside; above = above->getParent())
      inside = above->caption() == name;
    if (!inside && node->caption() == name) titled.push_back(node);
    for (const auto& child : node->branch()) level.push_back(child);
  }
  // Captions count only if no visible node has the name itself.
  return named.empty() ? titled : named;
}

bool Headless::has(std::string_view name) const { return !matching(name).empty(); }

// Several matches are an error too, so `has` may be true where this throws.
Node::Ptr Headless::find(std::string_view name) const {
  const auto found = matching(name);
  if (found.size() == 1) return found.front();
  throw Error((found.empty() ? "nothing visible is called \"" : "several visible nodes are called \"") + std::string(name) +
              "\"");
}

}  // namespace pv
