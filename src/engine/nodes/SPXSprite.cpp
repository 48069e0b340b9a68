#include "engine/nodes/SPXSprite.h"

#include "engine/core/App.h"
#include "engine/core/Limits.h"
#include "engine/draw/Brush.h"
#include "engine/draw/GeneratedPictures.h"
#include "engine/files/EngineUtil.h"
#include "engine/files/JsonFile.h"
#include "engine/scene/Stage.h"

namespace pv {

// The checks guarantee at least one action, and one frame in each, which `play` and the frame
// arithmetic of the sprite rely on.
struct SpxData {
  static constexpr Range actionCount{1, 256}, frameCount{1, 1000}, frameNumber{0, 1e6};

  struct Play {
    double frameTime = 0.1;
    std::vector<std::string> frames;
    std::optional<Point> foot;
  };
  std::map<std::string, Play, std::less<>> actions;

  SpxData() = default;
  SpxData(const Json& file, const std::string& folder) {
    actionCount.check(file["actions"].record().size(), "the number of actions");
    for (const auto& [name, action] : file["actions"].record()) {
      Play play;
      // The clamp keeps a frame between 1/60 second and 10 seconds. It is never 0, which would
      // keep the loop in `animate` from ending.
      play.frameTime = 1 / std::clamp(action["fps"].toNumber(10), 0.1, 60.0);
      const Json& frames = action["frames"];
      const std::string pattern = frames.at(0).toText(), below = folder + file["folder"].toText();
      const auto number = pattern.find("%d");
      if (number == pattern.npos || frames.size() != 3) {
        throw Error("the frames of \"" + name + "\" must read [\"name_%d.png\", first, last]");
      }
      // Checked before the loop, which can build up to 1000 names of this length.
      Limit::pathBytes.check(below.size() + pattern.size(), "the length of a frame's name");
      const auto first = static_cast<int>(frameNumber.check(frames.at(1).toNumber(), "the first frame"));
      const auto last = static_cast<int>(frameNumber.check(frames.at(2).toNumber(), "the last frame"));
      frameCount.check(last - first + 1, "the number of frames");
      // "walk_%d.png" with 1 and 3 gives walk_1.png, walk_2.png and walk_3.png; only the first %d
      // is replaced.
      for (int i = first; i <= last; ++i)
        play.frames.push_back(below + std::string(pattern).replace(number, 2, std::to_string(i)));
      if (const Json& foot = action["foot"]; foot.size() == 2) {
        play.foot = {Limit::number.check(foot.at(0).toNumber(), "foot"),
                     Limit::number.check(foot.at(1).toNumber(), "foot")};
      }
      actions.emplace(name, std::move(play));
    }
  }

  // An unknown name plays the first action in the order of names, so callers always get frames.
  const Play& play(std::string_view name) const {
    const auto found = actions.find(name);
    return found == actions.end() ? actions.begin()->second : found->second;
  }
};

namespace {

constexpr int rings = 10;
constexpr const char* ringPrefix = "painted/ring_";

/// A ring of breath that widens and fades, for animations that nobody has drawn yet.
Pixels paintRing(int index) {
  art::Sheet sheet(128, 128);
  // The radius grows from about 24 to 59 and stays within the half width of 64. The square root
  // makes it widen quickly at first.
  const float t = (static_cast<float>(index) + 0.5f) / rings, radius = 14 + 46 * std::sqrt(t);
  const auto ring = [&](float width) {
    return sheet.mask(art::Path().ring({64, 64}, radius, radius - width));
  };
  // Half a sine wave: faint on the first and last ring, strongest in the middle.
  const float strength = std::sin(t * std::numbers::pi_v<float>);
  sheet.fill(ring(12).soft(5), art::ink(0x74c3a6), 0.7f * strength);
  sheet.fill(ring(4).soft(1.5f), art::ink(0xd4f3e2), 0.9f * strength);
  return sheet.finish();
}

// The last resort when no file can be read. It registers the painter of the rings and offers them
// as the frames of one action.
struct StandIn {
  std::shared_ptr<const SpxData> data;
  StandIn() {
    GeneratedPictures::provide(
        ringPrefix, [](const std::string& path) -> std::optional<GeneratedPictures::Work> {
          const int index = std::atoi(path.c_str() + std::string_view(ringPrefix).size());
          return GeneratedPictures::Work{{128, 128}, [index] { return paintRing(index); }};
        });
    SpxData made;
    auto& frames = made.actions[""].frames;
    for (int i = 0; i < rings; ++i) frames.push_back(ringPrefix + std::to_string(i));
    data = std::make_shared<const SpxData>(std::move(made));
  }
};

}  // namespace

SPXSprite::SPXSprite(const std::string& path) : path_(path) {}

void SPXSprite::build() { load(); }

void SPXSprite::setSource(const std::string& path) {
  path_ = path;
  load();
}

// Tries the sprite's own file, then the default one, then the painted rings. Only the first counts
// as the real thing; otherwise `animate` goes on looking for it.
void SPXSprite::load() {
  data_ = readOnce<SpxData>(path_);
  standsIn_ = !data_;
  sought_ = 0;
  if (!data_) data_ = readOnce<SpxData>(TextureManager::defaultSPXSprite());
  if (!data_) data_ = moduleState<StandIn>().data;
  if (!asked_) action_ = data_->actions.begin()->first;
  gotoAndPlay(0);
}

void SPXSprite::setAction(const std::string& name) {
  asked_ = true;
  // Repeating the name of a running action does not restart it, so this may be called on every
  // frame. An action that has ended starts again.
  if (name == action_ && playing_) return;
  action_ = name;
  gotoAndPlay(0);
}

bool SPXSprite::hasAction(std::string_view name) const { return data_->actions.contains(name); }

int SPXSprite::getFrameCount() const { return static_cast<int>(data_->play(action_).frames.size()); }

void SPXSprite::gotoAndPlay(int frame) {
  // Lets `animate` notice that a handler has restarted the playback.
  ++turn_;
  plays_ = 0;
  passed_ = 0;
  playing_ = true;
  show(frame);
  if (App::current().isWatched()) {
    for (const std::string& picture : data_->play(action_).frames) TextureManager::load(picture)->prefetch();
  }
}

void SPXSprite::gotoAndStop(int frame) {
  gotoAndPlay(frame);
  // With playback off the loop in `animate` does not run, so the handlers of this frame are not
  // called.
  playing_ = false;
}

void SPXSprite::show(int frame) {
  const auto& play = data_->play(action_);
  frame_ = std::clamp(frame, 0, getFrameCount() - 1);
  // The handlers of the new frame are due at the next pass of the loop in `animate`.
  told_ = false;
  setTexture(TextureManager::load(play.frames[static_cast<std::size_t>(frame_)]));
  const Size size = getContentSize();
  if (play.foot && !Rect{0, 0, size.width, size.height}.empty()) {
    // The foot is in pixels and the anchor a share of the size: 64, 16 in a picture of 128 by 64
    // gives 0.5, 0.25.
    setAnchorPoint({play.foot->x / size.width, play.foot->y / size.height});
  }
}

std::shared_ptr<Sprite> SPXSprite::getSpxFrameNode(const std::string& action, int frame) const {
  const auto& frames = data_->play(action).frames;
  const int last = static_cast<int>(frames.size()) - 1;
  auto sprite = make<Sprite>(frames[static_cast<std::size_t>(std::clamp(frame, 0, last))]);
  sprite->setAnchorPoint(getAnchorPoint());
  return sprite;
}

void SPXSprite::addFrameEventHandler(FrameHandler handler, std::string action, int frame) {
  if (handler)
    handlers_.push_back(
        std::make_shared<const Handler>(Handler{std::move(handler), std::move(action), frame}));
}

void SPXSprite::entered() { Stage::animate(*this); }

// A frame of -1 stands for the end of a pass, and the handlers then receive the index of the last
// frame.
void SPXSprite::tell(int frame) {
  // Copies, because a handler may add others or change the action during the loop.
  const auto handlers = handlers_;
  const auto action = action_;
  const int index = frame < 0 ? getFrameCount() - 1 : frame;
  for (const auto& handler : handlers) {
    if (handler->frame != frame || (!handler->action.empty() && handler->action != action)) continue;
    guard([&] { handler->call(*this, action, index); });
    if (!isRunning()) return;
  }
}

void SPXSprite::animate(double seconds) {
  if (standsIn_ && (sought_ += seconds) >= 1) {
    sought_ = 0;
    if (!EngineUtil::resourcePath(path_).empty()) load();
  }
  passed_ += seconds * rate_;
  while (playing_ && isRunning()) {
    const auto turn = turn_;
    // Marked before the call, so a frame is told once. The loop then starts over, as a handler may
    // have stopped the sprite.
    if (!std::exchange(told_, true)) {
      tell(frame_);
      continue;
    }
    const double frameTime = data_->play(action_).frameTime;
    // The margin absorbs rounding when many small steps add up to one frame.
    if (passed_ + 1e-9 < frameTime) return;
    // The rest is kept: 0.25 seconds at 0.1 per frame advances two frames and leaves 0.05.
    passed_ -= frameTime;
    if (frame_ + 1 < getFrameCount()) {
      show(frame_ + 1);
      continue;
    }
    ++plays_;
    tell(-1);
    // A handler has started something else, whose first frame must not be replaced by the wrap
    // below.
    if (turn != turn_) continue;
    // A loop count of 0 repeats without end. When the loops are used up, the last frame stays
    // visible.
    if (loopCount_ > 0 && plays_ >= loopCount_)
      playing_ = false;
    else
      show(0);
  }
}

}  // namespace pv
