/*
 * Turns the `<timeline>` element of a layout file into sorted keys and plays them on a tree of
 * nodes. The constructor groups the keys into tracks, one for each pair of node and property, and
 * `start()` resolves every track to a node at the same index. From then on `at()` turns elapsed
 * time into frames, sends the events it passes and lets `show()` write the values. Callbacks may
 * call `play()` or `pauseAt()` in the middle of this, so both raise `turn_`, which the running
 * loops compare.
 */
#include "engine/layout/Timeline.h"

#include "engine/core/App.h"
#include "engine/files/Xml.h"
#include "engine/layout/TimelineData.h"
#include "engine/widgets/ImageView.h"

namespace pv {
namespace {

constexpr double framesASecond = 60;
// At 60 frames a second, 36,000 frames are ten minutes. Frame numbers start at 0 and include the
// end, so a key can lie on the very last frame.
constexpr Range frameCount{1, 36'000}, frameNumber{0, frameCount.most};

struct Property {
  std::string_view name;
  void (*set)(Node& node, double value);
};
constexpr Property properties[] = {
    {"x", [](Node& node, double value) { node.setPositionX(value); }},
    {"y", [](Node& node, double value) { node.setPositionY(value); }},
    {"rot", [](Node& node, double value) { node.setRotation(value); }},
    {"scale", [](Node& node, double value) { node.setScale(value); }},
    {"sx", [](Node& node, double value) { node.setScaleX(value); }},
    {"sy", [](Node& node, double value) { node.setScaleY(value); }},
    {"opacity", [](Node& node, double value) { node.setOpacity(value); }},
    {"visible", [](Node& node, double value) { node.setVisible(value >= 1); }},
};

// Gives an empty function for an unknown name, which the parser turns into an error.
Ease::Curve curve(std::string_view name) {
  static const std::pair<std::string_view, Ease::Curve> curves[] = {
      {"expoIn", Ease::expoIn},           {"expoOut", Ease::expoOut}, {"expoInOut", Ease::expoInOut},
      {"sineOut", Ease::sineOut},         {"backOut", Ease::backOut}, {"elasticIn", Ease::elasticIn()},
      {"elasticOut", Ease::elasticOut()}, {"easeIn", Ease::easeIn(2)}};
  for (const auto& [known, function] : curves)
    if (known == name) return function;
  return {};
}

/// Shows another picture, if the node is a `Pictured<Base>`.
template <class Base>
void showPicture(Node& node, const std::string& path) {
  auto* picture = dynamic_cast<Pictured<Base>*>(&node);
  // `show()` runs on every step, so the source is set only when the path really changes.
  if (picture && picture->texture()->path() != path) picture->setSource(path);
}

}  // namespace

TimelineData::TimelineData(const XmlFile& file) {
  const auto timeline = file.root().child("timeline");
  frames = static_cast<int>(file.number(timeline, "frames", 60, frameCount));
  for (const auto node : timeline.children()) {
    if (std::string_view(node.name()) != "key") throw file.error(node, "a timeline holds only <key>");
    const std::string name = node.attribute("node").value();
    if (!name.empty() && file.root().find_node([&](pugi::xml_node other) {
          return other != node && name == other.attribute("name").value();
        }) == pugi::xml_node())
      throw file.error(node, "nothing in this file is called \"" + name + "\"");
    const int frame = static_cast<int>(file.number(node, "at", 0, frameNumber));
    Ease::Curve ease;
    if (const auto attribute = node.attribute("ease")) {
      ease = curve(attribute.value());
      if (!ease) throw file.error(node, std::string("there is no curve \"") + attribute.value() + "\"");
    }
    // One `<key>` may set several properties, and each becomes a key of its own track: `at="30"
    // x="10" opacity="0"` adds two keys at frame 30.
    for (const auto attribute : node.attributes()) {
      const std::string_view property = attribute.name();
      if (property == "node" || property == "at" || property == "ease") continue;
      if (property == "event") {
        events.push_back({frame, attribute.value()});
        continue;
      }
      Key key{frame, 0, {}, ease};
      if (property == "src") {
        key.text = attribute.value();
      } else if (std::any_of(std::begin(properties), std::end(properties),
                             [&](const auto& known) { return known.name == property; })) {
        const bool isScale = property == "scale" || property == "sx" || property == "sy";
        key.value = file.number(node, attribute.name(), 0, isScale ? Limit::scale : Limit::number);
      } else {
        throw file.error(node, "a key can't set \"" + std::string(property) + "\"");
      }
      auto track = std::find_if(tracks.begin(), tracks.end(), [&](const Track& other) {
        return other.node == name && other.property == property;
      });
      // Taking the iterator that `insert` returns matters, because growing the vector invalidates
      // the old one. A new track gets its first key right below, so no track is ever empty.
      if (track == tracks.end()) track = tracks.insert(track, {name, std::string(property), {}});
      // Keys of the same frame stay in file order. With 10 and then 50 at frame 30, the value runs
      // towards 10 and jumps to 50 on reaching the frame.
      const auto later = std::upper_bound(track->keys.begin(), track->keys.end(), frame,
                                          [](int at, const Key& other) { return at < other.frame; });
      track->keys.insert(later, std::move(key));
    }
  }
  // `tellEvents()` stops at the first event that is too late, so it needs this order. Events of
  // one frame keep their file order.
  std::stable_sort(events.begin(), events.end(),
                   [](const Event& a, const Event& b) { return a.frame < b.frame; });
}

int Timeline::frames() const { return data_->frames; }
double Timeline::seconds() const { return data_->frames / framesASecond; }

void Timeline::play(int from, bool loop) {
  ++turn_;
  frame_ = std::clamp(from, 0, data_->frames);
  playing_ = true;
  loop_ = loop;
  show();
}

void Timeline::pauseAt(int frame) {
  play(frame, false);
  playing_ = false;
}

// Leaves `frame_` and `playing_` as they are, so a `play()` given before the start still holds.
// Each track adds an entry to `nodes_`, since `show()` pairs the two by index.
void Timeline::start(Node& node) {
  seconds_ = 0;
  nodes_.clear();
  for (const auto& track : data_->tracks) {
    const auto found = track.node.empty() ? node.shared_from_this() : node.findByName(track.node);
    nodes_.push_back(found);
  }
  show();
}

void Timeline::at(Node& node, double seconds) {
  // The time is taken over even while paused, so a later `play()` doesn't jump ahead.
  double left = (seconds - std::exchange(seconds_, seconds)) * framesASecond;
  const double last = data_->frames;
  // Each round goes at most to the last frame. In a loop of 60 frames, 25 frames from frame 50 use
  // 10 to reach 60, and the next round spends the other 15 from frame 0.
  while (playing_ && left > 0) {
    const auto turn = turn_;
    const double from = frame_;
    frame_ = std::min(from + left, last);
    left -= frame_ - from;
    tellEvents(from, frame_);
    // A callback gave a new command, so `frame_` is no longer ours to judge; the remaining time
    // goes to the new play.
    if (turn != turn_) continue;
    if (frame_ + 1e-6 < last) break;
    show();
    // The state is settled before the callback runs, so that a `play()` inside it isn't
    // overwritten.
    if (loop_)
      frame_ = 0;
    else
      playing_ = false;
    if (const auto call = lastFrame_) guard(call);
    if (!node.isRunning()) return;
  }
  show();
}

// Sends the events after `from` up to and including `to`: from 10 to 12, those of 11 and 12. Only
// a stretch that starts at 0 includes its own first frame.
void Timeline::tellEvents(double from, double to) {
  const auto turn = turn_;
  for (const auto& event : data_->events) {
    if (event.frame > to + 1e-6) return;
    if (from > 0 && event.frame <= from + 1e-6) continue;
    // The copy keeps the function alive if the callback sets another one.
    const auto call = event_;
    if (call) guard([&] { call(event.text); });
    if (turn != turn_) return;
  }
}

void Timeline::show() {
  for (std::size_t i = 0; i < nodes_.size(); ++i) {
    const auto node = nodes_[i].lock();
    if (!node) continue;
    const auto& [name, property, keys] = data_->tracks[i];
    const auto next = std::upper_bound(keys.begin(), keys.end(), frame_ + 1e-6,
                                       [](double frame, const auto& key) { return frame < key.frame; });
    // Before the first key, its value already holds; after the last key, that one stays.
    const auto before = next == keys.begin() ? next : next - 1;
    if (property == "src") {
      showPicture<Node>(*node, before->text);
      showPicture<Widget>(*node, before->text);
      continue;
    }
    double value = before->value;
    if (next != keys.end() && next != before && property != "visible") {
      // `next` lies after the current frame and `before` doesn't, so the divisor is never 0.
      // Between 10 at frame 0 and 30 at frame 20, frame 5 has a share of 0.25 and gives 15.
      const double share = (frame_ - before->frame) / (next->frame - before->frame);
      value += (next->value - value) * (next->ease ? next->ease(share) : share);
    }
    for (const auto& known : properties)
      if (known.name == property) known.set(*node, value);
  }
}

}  // namespace pv
