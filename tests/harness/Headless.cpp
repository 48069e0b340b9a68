/*
 * Drives the app frame by frame on a clock set by hand, and plays the finger and the keyboard.
 * Touches and typing wait in `input_` until the input phase of the next frame runs them. `step`
 * moves the clock and runs one frame, while `settle` runs frames without time until no answers
 * wait. Nodes are found by name, caption or path through `matching`, on which `has`, `find` and
 * the taps by name rest. Client code goes through `runClient`, so that a fixture can wrap it.
 */
#include "Headless.h"

#include <unistd.h>

#include <charconv>
#include <deque>
#include <filesystem>
#include <ranges>

#include "ScreenCheck.h"
#include "TestArtist.h"
#include "engine/core/Clock.h"
#include "engine/core/MainQueue.h"
#include "engine/device/Device.h"
#include "engine/draw/Raster.h"
#include "engine/scene/Keyboard.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Touch.h"

namespace pv {
namespace {

std::string temporaryFolder() {
  // `mkdtemp` replaces the X's in place, so `path` holds the real name afterwards.
  std::string path = (std::filesystem::temp_directory_path() / "game-XXXXXX").string();
  if (!mkdtemp(path.data())) throw Error("no temporary folder: " + path);
  return path + "/";
}

/// The visible nodes of that name, else of that caption, among these and below them.
std::vector<Node::Ptr> findIn(std::deque<Node::Ptr> level, std::string_view name) {
  // Searches breadth first and skips an invisible node with everything below it. Captions count
  // only if no node has the name.
  std::vector<Node::Ptr> named, titled;
  while (!level.empty()) {
    const auto node = level.front();
    level.pop_front();
    if (!node->isVisible()) continue;
    if (node->getName() == name) named.push_back(node);
    // A button and the label inside it say the same: the outer one is meant.
    bool inside = false;
    for (const Node* above = node->getParent(); above && !inside; above = above->getParent())
      inside = above->caption() == name;
    if (!inside && node->caption() == name) titled.push_back(node);
    for (const auto& child : node->branch()) level.push_back(child);
  }
  return named.empty() ? titled : named;
}

/// The reading order: from top to bottom, and within a line from left to right.
bool readsBefore(const Node::Ptr& a, const Node::Ptr& b) {
  // Heights grow upwards, hence the minus. Rounding puts middles at 120.2 and 119.8 on one line,
  // where x decides.
  const auto place = [](const Rect& rect) {
    return std::pair(-std::lround(rect.y + rect.height / 2), rect.x);
  };
  return place(a->screenRect()) < place(b->screenRect());
}

/// The nodes to which one step of a path leads: "name", "name[2]" or "..".
std::vector<Node::Ptr> follow(const std::vector<Node::Ptr>& from, std::string_view step) {
  // 0 stands for no number. In "name[2]" the 2 is split off and counts from 1 in reading order;
  // "name[x]" holds no number, so its brackets stay part of the name.
  std::size_t number = 0;
  if (const auto open = step.rfind('['); open != step.npos && step.ends_with(']')) {
    std::from_chars(step.data() + open + 1, step.data() + step.size(), number);
    if (number > 0) step = step.substr(0, open);
  }
  std::deque<Node::Ptr> next;
  for (const Node::Ptr& node : from) {
    if (step != "..")
      for (const auto& child : node->branch()) next.push_back(child);
    else if (node->getParent())
      next.push_back(node->getParent()->shared_from_this());
  }
  std::vector<Node::Ptr> found;
  // Siblings share a parent, and a node can be reached from two starting points, so repeats are
  // dropped before the numbering.
  for (const Node::Ptr& node : step == ".." ? std::vector(next.begin(), next.end()) : findIn(next, step))
    if (std::ranges::find(found, node) == found.end()) found.push_back(node);
  if (number == 0) return found;
  if (number > found.size()) return {};
  std::ranges::stable_sort(found, readsBefore);
  return {found[number - 1]};
}

struct Drawing {
  Frame frame;
  Raster raster;
};

}  // namespace

// Clock, journal, device and net are set up before the app starts, so that the startup code
// already meets them. Requests to https are answered with status 0.
Headless::Headless(Options options)
    : folder_(options.writableFolder.empty() ? temporaryFolder() : options.writableFolder),
      ownFolder_(options.writableFolder.empty()) {
  app_ = std::make_unique<App>(App::Options{
      .size = options.size, .writableFolder = folder_, .startup = options.startup, .artist = &testArtist()});
  Clock::setByHand(options.clock, options.zone);
  Log::keepJournal(true);
  Device::answers() = {.battery = 80, .browser = [](const std::string&) {}};
  answer("https:", [](const Http::Question&) { return Http::Answer{.status = 0}; });
  Phases::add(Phases::Input, [this](double) {
    // Taken out before it runs, so an event happens in one frame only.
    if (const auto event = std::exchange(input_, nullptr)) event();
  });
  if (options.startAtOnce) app_->start();
}

// The app goes first, as it may use the folder until its end. A folder that the caller named is
// kept.
Headless::~Headless() {
  app_.reset();
  if (ownFolder_) std::filesystem::remove_all(folder_);
}

void Headless::answer(std::string urlPrefix, std::function<Http::Answer(const Http::Question&)> answer) {
  Http::serve(std::move(urlPrefix), std::move(answer));
}

void Headless::step(double seconds) {
  Clock::advance(seconds);
  runClient([&] { app_->step(seconds); });
}

void Headless::run(double seconds) {
  // Rounds to whole frames: 0.12 seconds give 7, and less than half a frame gives none.
  const auto frames = static_cast<long>(std::lround(seconds * 60));
  for (long i = 0; i < frames; ++i) step();
}

void Headless::settle() {
  // Several rounds, since an answer may ask for more.
  for (int round = 0; round < 1000; ++round) {
    if (!MainQueue::settle(20)) throw Error("a worker owes an answer for 20 seconds");
    if (!MainQueue::waiting()) return;
    // A frame of length 0 handles the answers without using up game time.
    runClient([&] { app_->step(0); });
  }
  throw Error("answers lead to new questions without end");
}

Pixels Headless::pixels(double scale) {
  auto& [frame, raster] = engineState<Drawing>();
  runClient([&] { frame.draw(static_cast<int>(std::lround(winSize().width * scale))); });
  raster.draw(frame);
  return raster.pixels();
}

void Headless::picture(const std::string& name) {
  const char* folder = std::getenv("PICTURES");
  if (!folder) return;
  const auto path = std::filesystem::path(folder) / name;
  std::filesystem::create_directories(path.parent_path());
  if (!writePng(pixels(), path.string())) throw Error("the picture can't be written: " + path.string());
}

std::vector<std::string> Headless::problems() const {
  auto problems = ScreenCheck::texts();
  for (auto& problem : ScreenCheck::touches()) problems.push_back(std::move(problem));
  return problems;
}

std::vector<std::string> Headless::errors() const {
  std::vector<std::string> texts;
  for (const auto& entry : Log::entries())
    if (entry.kind == "error") texts.push_back(entry.text);
  return texts;
}

std::vector<Node::Ptr> Headless::matching(std::string_view path) const {
  const Node::Ptr scene = Scene::running();
  if (!scene) return {};
  // A caption may look like a path: "3/5".
  if (auto found = findIn({scene}, path); !found.empty() || path.find_first_of("/[") == path.npos)
    return found;
  std::vector<Node::Ptr> found{scene};
  // A step may pass over levels: "a/b" finds b at any depth below a.
  for (const auto step : std::views::split(path, '/')) found = follow(found, {step.begin(), step.end()});
  return found;
}

bool Headless::has(std::string_view name) const { return !matching(name).empty(); }

Node::Ptr Headless::find(std::string_view name) const {
  const auto found = matching(name);
  if (found.size() == 1) return found.front();
  throw Error((found.empty() ? "nothing visible is called \"" : "several visible nodes are called \"") +
              std::string(name) + "\"");
}

Point Headless::middleOf(std::string_view name) const {
  const auto node = find(name);
  const Size size = node->getContentSize();
  return node->convertToWorldSpace({size.width / 2, size.height / 2});
}

// Lets frames pass while the node counts as a surprise. It is looked up anew after each frame,
// since it may have been replaced; if it vanishes or is no longer the only match, `find` throws.
void Headless::tap(std::string_view name) {
  beforeTap();
  while (TouchDispatch::isSurprise(*find(name))) step();
  const auto node = find(name);
  // As a player's finger may, it taps the waiting layer, too.
  if (const std::string why = ScreenCheck::obstacle(*node); !why.empty() && !why.ends_with("\"waiting\""))
    throw Error("\"" + std::string(name) + "\" can't be tapped: it " + why);
  touch(middleOf(name));
}

void Headless::tap(Point onScreen) {
  beforeTap();
  touch(onScreen);
}

// Down and up fall into separate frames, and a third lets the client go on from there.
void Headless::touch(Point onScreen) {
  input([&] { TouchDispatch::down(0, onScreen); });
  input([&] { TouchDispatch::up(0, onScreen); });
  step();
}

// The events run before this returns, so they may capture locals by reference. There is room for
// one function at a time.
void Headless::input(std::function<void()> events) {
  input_ = std::move(events);
  step();
}

void Headless::drag(Point from, Point to, double seconds) {
  input([&] { TouchDispatch::down(0, from); });
  // Half a second makes 30 moves. Even a drag of 0 seconds makes one, which ends exactly at `to`.
  const int frames = std::max(1, static_cast<int>(std::lround(seconds * 60)));
  for (int i = 1; i <= frames; ++i)
    input([&] { TouchDispatch::move(0, from + (to - from) * (static_cast<double>(i) / frames)); });
  // The finger rests at the goal for 7 frames, so that no movement comes right before the release.
  run(0.12);
  input([&] { TouchDispatch::up(0, to); });
  step();
}

void Headless::type(std::string_view text) {
  if (!Keyboard::focused()) throw Error("no field has the focus");
  input([&] {
    while (!text.empty()) {
      // "ab\nc" types ab, presses return and types c, all within one frame. Without a further
      // control character `plain` is the rest of the text, and the last `min` keeps the cut inside
      // it.
      const std::size_t plain = std::min(text.find_first_of("\n\b"), text.size());
      if (plain > 0) Keyboard::type(text.substr(0, plain));
      if (plain < text.size()) text[plain] == '\n' ? Keyboard::enter() : Keyboard::backspace();
      text.remove_prefix(std::min(plain + 1, text.size()));
    }
  });
  step();
}

}  // namespace pv
