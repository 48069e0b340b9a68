/*
 * Plays the named animations of a figure and draws its slots as pictures. Clock and pose are kept
 * apart: update() advances the time, calls the listeners and marks the pose stale, and pose()
 * recomputes it when drawing, bounds or a snapshot ask for it. The pose names an attachment for
 * each slot, and dress() turns a changed name into pictures, looking in the skin of the body part
 * first. Listeners may give new commands or remove the figure, so update() checks turn_ and the
 * stage after calling them.
 */
#include "engine/nodes/SkeletonAnimation.h"

#include "engine/core/App.h"
#include "engine/draw/Artist.h"
#include "engine/draw/Canvas.h"
#include "engine/files/JsonFile.h"
#include "engine/scene/Stage.h"

namespace pv {
namespace {

// A play under a name that the figure lacks completes after this many seconds, so its listeners
// are still called.
constexpr double unknownLength = 0.5;

// A dot that has a slash after it belongs to a directory, not to an extension: "v1.2/body" becomes
// "v1.2/body/".
std::string folderOf(const std::string& sheet) {
  if (sheet.empty() || sheet.ends_with('/')) return sheet;
  const auto dot = sheet.rfind('.');
  return (dot == sheet.npos || sheet.find('/', dot) != sheet.npos ? sheet : sheet.substr(0, dot)) + "/";
}

}  // namespace

SkeletonAnimation::SkeletonAnimation(const std::string& file, const std::string& sheet)
    : data_(readOnce<SkeletonData>(file)), sheet_(folderOf(sheet)) {
  if (!data_) {
    data_ = Artist::current().figure(file);
    // findAttachment() puts sheet_ before the picture names; those of a generated figure must stay
    // as they are.
    sheet_.clear();
  }
}

SkeletonAnimation::SkeletonAnimation(std::shared_ptr<const SkeletonData> data, std::string folder)
    : data_(std::move(data)), sheet_(std::move(folder)) {}

void SkeletonAnimation::setAnimation(int, const std::string& name, bool loop) {
  // Keeps the figure alive until the method returns, since the end listener may drop the last
  // other reference to it.
  const auto self = weak_from_this().lock();
  ++turn_;
  // Must run before name_ changes, because the listener is given the name of the play that ends.
  endSinglePlay();
  const auto found = data_->animations.find(name);
  // Needs the old animation_ and time_. Once the unknown name is set, pose() returns early and
  // leaves placed_ as computed here.
  if (found == data_->animations.end()) pose();  // the one that it keeps
  animation_ = found == data_->animations.end() ? nullptr : &found->second;
  name_ = name;
  time_ = 0;
  playing_ = loop ? Forever : Once;
  posed_ = false;
}

void SkeletonAnimation::clearTracks() {
  const auto self = weak_from_this().lock();
  ++turn_;
  endSinglePlay();
  playing_ = Nothing;
}

void SkeletonAnimation::endSinglePlay() {
  if (playing_ != Once) return;
  // Cleared before the call, so that a command given by the listener does not end the same play
  // again.
  playing_ = Nothing;
  tell(end_);
}

void SkeletonAnimation::tell(const Listener& listener) {
  if (!listener) return;
  // Copies, because the listener may replace itself or start an animation, which overwrites name_.
  const auto call = listener;
  const auto name = name_;
  guard([&] { call(*this, name); });
}

void SkeletonAnimation::entered() { Stage::animate(*this); }

// Pause and play rate act only here, so a direct call of update() ignores both.
void SkeletonAnimation::animate(double seconds) {
  if (!paused_) update(seconds * rate_);
}

// Works off a long step cycle by cycle, with a completion call for each. A loop of 0.5 seconds
// that advances by 1.2 from its start completes twice and is left at 0.2.
void SkeletonAnimation::update(double seconds) {
  const auto self = weak_from_this().lock();
  // A figure that is updated off stage must not be cut short by the checks for removal below.
  const bool staged = isRunning();
  time_ += seconds;
  posed_ = false;
  while (playing_ != Nothing) {
    const double length = animation_ ? animation_->length : unknownLength;
    // The tolerance absorbs rounding: ten steps of 0.1 add up to slightly less than 1 and would
    // otherwise miss the end of a one-second animation.
    if (time_ + 1e-9 < length) break;
    const auto turn = turn_;
    const double left = time_ - length;
    if (playing_ == Forever)
      time_ = left;
    else
      time_ = length;
    tell(complete_);
    // A listener may have ordered something else, or removed the figure and all who would hear more of it.
    if (staged && !isRunning()) return;
    // setAnimation() has put time_ back to 0, so the new animation receives the rest of the step
    // and is then checked against its own length.
    if (turn != turn_) {
      time_ += left;
      continue;
    }
    if (playing_ == Once) {
      endSinglePlay();
      if (staged && !isRunning()) return;
      if (turn == turn_) break;
      time_ += left;
    }
  }
  posed_ = false;  // a listener may have asked for the pose
}

// Refreshes the cached pose at most once between changes. Pictures are looked up again only for
// visible slots whose attachment has changed.
void SkeletonAnimation::pose() const {
  if (std::exchange(posed_, true)) return;
  if (!animation_ && !name_.empty()) return;  // an unknown animation keeps the pose
  data_->place(animation_ ? *animation_ : data_->rest, time_, placed_);
  worn_.resize(placed_.size());
  shown_.clear();
  for (std::size_t i = 0; i < placed_.size(); ++i) {
    if (placed_[i].alpha <= 0) continue;
    // Compares addresses, not text; equal names from two key frames merely dress the slot again.
    if (std::exchange(worn_[i].name, placed_[i].attachment) != placed_[i].attachment) dress(i);
    const auto nearness = [this](std::size_t slot) { return placed_[slot].nearness; };
    // Inserting after equal values keeps the slot order for ties: nearness 0, 1, 0 gives the slots
    // 0, 2, 1.
    shown_.insert(std::ranges::upper_bound(shown_, nearness(i), {}, nearness), i);
  }
}

std::pair<const SkeletonData::Attachment*, std::string> SkeletonAnimation::findAttachment(
    std::size_t slot, const std::string& name) const {
  // The clamp keeps any part number from the file inside the array. Entry 0 never holds a skin, as
  // changeAllAttachment() takes only 1 to 5.
  if (const auto& skin = skins_[static_cast<std::size_t>(std::clamp(data_->slots[slot].part, 0, 5))].second) {
    if (const auto found = skin->attachments.find(name); found != skin->attachments.end())
      return {&found->second, ""};
  }
  const auto own = data_->attachments.find(name);
  return {own == data_->attachments.end() ? nullptr : &own->second, sheet_};
}

void SkeletonAnimation::dress(std::size_t slot) const {
  auto& worn = worn_[slot];
  const auto [attachment, folder] = findAttachment(slot, *worn.name);
  // Cleared first, so that a name without an attachment leaves the slot bare instead of showing
  // the previous picture.
  worn.picture = worn.fine = nullptr;
  if (!attachment || attachment->picture.empty()) return;
  worn.picture = TextureManager::load(folder + attachment->picture);
  if (!attachment->finePicture.empty()) worn.fine = TextureManager::load(attachment->finePicture);
  worn.transform = attachment->toBone(worn.picture->size());
}

// Goes by the initial attachments of the slots, not by those that animations switch to.
void SkeletonAnimation::prefetch() {
  prefetched_.clear();
  for (std::size_t slot = 0; slot < data_->slots.size(); ++slot) {
    const auto [attachment, folder] = findAttachment(slot, data_->slots[slot].attachment);
    if (!attachment || attachment->picture.empty()) continue;
    prefetched_.push_back(TextureManager::load(folder + attachment->picture));
    prefetched_.back()->prefetch();
  }
}

// Needed after a change of skin because pose() reacts only to new names. Hidden slots are
// included, as they may reappear under the same name. Before the first pose worn_ is empty and
// there is nothing to do.
void SkeletonAnimation::dressPart(int part) {
  for (std::size_t i = 0; i < worn_.size(); ++i)
    if (data_->slots[i].part == part && worn_[i].name) dress(i);
}

bool SkeletonAnimation::changeAllAttachment(const std::string& file, int part) {
  if (part < 1 || part > 5 || file.empty()) return false;
  auto skin = readOnce<SkeletonSkin>(file);
  if (!skin) skin = Artist::current().skin(*data_, file, part);
  if (!skin) return false;
  skins_[static_cast<std::size_t>(part)] = {file, std::move(skin)};
  dressPart(part);
  return true;
}

void SkeletonAnimation::resetAllAttachment(const std::string& file, int part) {
  // Only the skin worn now can be taken off: after "a" was replaced by "b", a reset of "a" changes
  // nothing.
  if (part < 1 || part > 5 || skins_[static_cast<std::size_t>(part)].first != file) return;
  skins_[static_cast<std::size_t>(part)] = {};
  dressPart(part);
}

Rect SkeletonAnimation::getBoundingBox() const {
  pose();
  Rect box;
  for (const std::size_t i : shown_) {
    const auto& worn = worn_[i];
    if (!worn.picture) continue;
    const Size size = worn.picture->size();
    const Rect part = (placed_[i].transform * worn.transform).apply(Rect{0, 0, size.width, size.height});
    if (part.empty()) continue;
    if (box.empty()) {
      box = part;
      continue;
    }
    // Taken before box.x and box.y move. Parts from 10 to 30 and from 0 to 15 give x 0 and width
    // 30.
    const double right = std::max(box.right(), part.right()), top = std::max(box.top(), part.top());
    box.x = std::min(box.x, part.x);
    box.y = std::min(box.y, part.y);
    box.width = right - box.x;
    box.height = top - box.y;
  }
  // With no picture to measure, a box 80 wide and 160 high stands centred on the feet.
  if (box.empty()) box = {-40, 0, 80, 160};
  return toParent().apply(box);
}

std::shared_ptr<SkeletonAnimation> SkeletonAnimation::snapshot() const {
  pose();
  auto still = make<SkeletonAnimation>(data_, sheet_);
  still->skins_ = skins_;
  still->placed_ = placed_;
  still->worn_ = worn_;
  still->shown_ = shown_;
  // The copy has no animation, so recomputing would put it in the rest pose; both flags keep the
  // copied one.
  still->posed_ = still->paused_ = true;
  return still;
}

/// Whether all pictures of the pose have been read. Requests those that have not.
bool SkeletonAnimation::arePicturesRead(bool large) const {
  // The loop does not stop at the first unread picture, so that all are requested at once. Missing
  // ones don't count as unread, or the figure would never appear.
  bool all = true;
  for (const std::size_t i : shown_) {
    const auto& worn = worn_[i];
    if (!worn.picture || (large && worn.fine && worn.fine->region())) continue;
    if (!worn.picture->region() && !worn.picture->missing()) all = false;
  }
  return all;
}

void SkeletonAnimation::draw(Canvas& canvas, const DrawState& state) {
  pose();
  // The length of the transformed x axis is the scale, whatever the rotation: 0.9 on a canvas of
  // scale 2 gives 1.8, which is large.
  const bool large = std::hypot(state.transform.a, state.transform.b) * canvas.scale() > 1.5;
  // The figure appears as a whole, not limb by limb.
  if (!hasAppeared_) hasAppeared_ = arePicturesRead(large);
  if (!hasAppeared_) return;
  for (const std::size_t i : shown_) {
    const auto& worn = worn_[i];
    if (!worn.picture) continue;
    const Region* region = large && worn.fine ? worn.fine->region() : nullptr;
    // Until the fine picture has been read, the ordinary one stands in for it.
    if (!region && !(region = worn.picture->region())) continue;
    DrawState own = state;
    own.transform = state.transform * placed_[i].transform * worn.transform;
    // An upright picture would snap to whole pixels, and tremble against its neighbours.
    if (std::abs(own.transform.b) < 1e-6) own.transform.b = 1e-6;
    own.opacity *= placed_[i].alpha;
    const Size size = worn.picture->size();
    // The target has the ordinary picture's size even when the fine one is drawn, so both cover
    // the same area and share worn.transform.
    const Rect whole{0, 0, size.width, size.height};
    canvas.picture(*region, {0, 0, 1.0 * region->width, 1.0 * region->height}, whole, own);
  }
}

}  // namespace pv
