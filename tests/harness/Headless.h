// The client without a window: its clock moves only when told. Made for tests and for drawing screens into
// pictures.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/App.h"
#include "engine/core/Log.h"
#include "engine/draw/Pixels.h"
#include "engine/net/Http.h"
#include "engine/scene/Node.h"

namespace pv {

class Headless {
 public:
  struct Options {
    Size size = {750, 1334};
    std::string clock = "2020-01-01 08:00:00";
    std::string zone = "UTC";
    std::string writableFolder = {};     // empty: a new one, removed at the end
    std::function<void()> startup = {};  // the client to start; without one the scene is empty
    bool startAtOnce = true;             // else `App::start` is up to the caller
  };

  Headless() : Headless(Options{}) {}
  explicit Headless(Options options);
  virtual ~Headless();

  /// Frames of 1/60 s until `seconds` are over; `step` is a single frame of that length.
  void run(double seconds);
  void step(double seconds = 1.0 / 60);
  /// Waits, with the clock standing, until no worker owes an answer, and delivers what came.
  void settle();

  /// Input arrives inside a frame, and one more frame follows the last event, so that its effects show.
  /// What is tapped by its name has been seen, so it isn't tapped before it takes touches.
  /// Throws when a finger could not reach the node.
  void tap(std::string_view name);
  void tap(Point onScreen);
  /// The finger rests at the end, so that nothing is thrown.
  void drag(Point from, Point to, double seconds = 0.15);
  /// Runs a frame in whose input phase `events` happen, for fingers that do more than tap and drag.
  void input(std::function<void()> events);
  /// Types into the field that has the focus; "\n" is return, "\b" deletes.
  void type(std::string_view text);

  /// The visible node of that name, else of that caption; throws if there is none or several. Where names
  /// repeat, give a path: "list/btn_buy" looks at any depth below "list", "btn_buy[2]" is the second in
  /// reading order, and ".." is the parent, as in "碎玉/../btn_buy". `tap` and `has` take paths too.
  Node::Ptr find(std::string_view name) const;
  template <class T>
  std::shared_ptr<T> find(std::string_view name) const {
    auto node = std::dynamic_pointer_cast<T>(find(name));
    if (!node) throw Error("\"" + std::string(name) + "\" is of another kind");
    return node;
  }
  bool has(std::string_view name) const;
  std::string text(std::string_view name) const { return find(name)->caption(); }
  /// Where a finger would tap it, for those that do more than that.
  Point middleOf(std::string_view name) const;

  /// The screen as it looks now, a pixel for each design pixel times `scale`. Stepping does not draw.
  Pixels pixels(double scale = 1);
  /// The same as a PNG file, below the folder that the environment variable `PICTURES` names; without it
  /// nothing is drawn.
  void picture(const std::string& name);

  /// Answers requests and transfers to addresses that begin with `urlPrefix`, as a server would. Of several
  /// the newest counts; an empty one lets them out to a real server. Nothing else but this machine is
  /// reached.
  void answer(std::string urlPrefix, std::function<Http::Answer(const Http::Question&)> answer);

  /// Sounds, packets, requests and SDK calls in their order.
  std::vector<Log::Entry>& journal() { return Log::entries(); }
  /// Texts cut off, texts that overlap, touchable nodes that are covered or outside the screen: a line each.
  std::vector<std::string> problems() const;
  /// What the game threw, and what it asked for in vain; the fixture of the tests fails on any.
  std::vector<std::string> errors() const;

 protected:
  /// Called before each tap, while the player looks at the screen.
  virtual void beforeTap() {}
  /// Runs code of the client, such as a frame.
  virtual void runClient(const std::function<void()>& code) { code(); }

 private:
  std::vector<Node::Ptr> matching(std::string_view path) const;
  void touch(Point onScreen);

  std::string folder_;
  bool ownFolder_;
  std::function<void()> input_;
  std::unique_ptr<App> app_;
};

}  // namespace pv
