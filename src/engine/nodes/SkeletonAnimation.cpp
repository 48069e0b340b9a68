#include "engine/nodes/SkeletonAnimation.h"

#include "engine/core/App.h"
#include "engine/draw/Canvas.h"
#include "engine/files/JsonFile.h"
#include "engine/nodes/PaintedFigure.h"
#include "engine/scene/Stage.h"

namespace pv {
namespace {

constexpr double unknownLength = 0.5;

Transform placed(Point position, double angle, double scaleX = 1, double scaleY = 1) {
  const double radians = -angle * std::numbers::pi / 180, cos = std::cos(radians), sin = std::sin(radians);
  return {cos * scaleX, sin * scaleX, -sin * scaleY, cos * scaleY, position.x, position.y};
}

std::string folderOf(const std::string& sheet) {
  if (sheet.empty() || sheet.ends_with('/')) return sheet;
  const auto dot = sheet.rfind('.');
  return (dot == sheet.npos || sheet.find('/', dot) != sheet.npos ? sheet : sheet.substr(0, dot)) + "/";
}

}  // namespace

SkeletonAnimation::SkeletonAnimation(const std::string& file, const std::string& sheet)
    : data_(readOnce<SkeletonData>(file)), sheet_(folderOf(sheet)) {
  if (!data_) {
    data_ = paintedFigure(file);
    sheet_.clear();
  }
  pose();
}

void SkeletonAnimation::setAnimation(int, const std::string& name, bool loop) {
  const auto self = weak_from_this().lock();
  ++turn_;
  endSinglePlay();
  const auto found = data_->animations.find(name);
  animation_ = found == data_->animations.end() ? nullptr : &found->second;
  name_ = name;
  time_ = 0;
  playing_ = loop ? Forever : Once;
  pose();
}

void SkeletonAnimation::clearTracks() {
  const auto self = weak_from_this().lock();
  ++turn_;
  endSinglePlay();
  playing_ = Nothing;
}

void SkeletonAnimation::endSinglePlay() {
  if (playing_ != Once) return;
  playing_ = Nothing;
  tell(end_);
}

void SkeletonAnimation::tell(const Listener& listener) {
  if (!listener) return;
  const auto call = listener;
  const auto name = name_;
  guard([&] { call(*this, name); });
}

void SkeletonAnimation::entered() { Stage::animate(*this); }

void SkeletonAnimation::animate(double seconds) {
  if (!paused_) update(seconds);
}

void SkeletonAnimation::update(double seconds) {
  const auto self = weak_from_this().lock();
  const bool staged = isRunning();
  time_ += seconds;
  while (playing_ != Nothing) {
    const double length = animation_ ? animation_->length : unknownLength;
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
  pose();
}

void SkeletonAnimation::pose() {
  if (!animation_ && !name_.empty()) return;  // an unknown animation keeps the pose
  const auto& bones = data_->bones;
  struct Place {
    Point position;
    double angle, scaleX = 1, scaleY = 1;
  };
  std::vector<Place> places;
  places.reserve(bones.size());
  for (const auto& bone : bones) places.push_back({bone.position, bone.angle});
  std::vector<const std::string*> names;
  names.reserve(data_->slots.size());
  for (const auto& slot : data_->slots) names.push_back(&slot.attachment);
  worn_.resize(names.size());
  for (auto& worn : worn_) worn.alpha = 1;
  if (animation_) {
    for (const auto& curve : animation_->curves) {
      const double value = curve.at(time_);
      switch (curve.property) {
        case SkeletonData::Rotate:
          places[curve.target].angle = value;
          break;
        case SkeletonData::X:
          places[curve.target].position.x = value;
          break;
        case SkeletonData::Y:
          places[curve.target].position.y = value;
          break;
        case SkeletonData::ScaleX:
          places[curve.target].scaleX = value;
          break;
        case SkeletonData::ScaleY:
          places[curve.target].scaleY = value;
          break;
        case SkeletonData::Alpha:
          worn_[curve.target].alpha = std::clamp(value, 0.0, 1.0);
          break;
      }
    }
    for (const auto& change : animation_->changes) names[change.slot] = &change.at(time_);
  }
  bones_.clear();
  for (std::size_t i = 0; i < bones.size(); ++i) {
    const auto& place = places[i];
    const Transform own = placed(place.position, place.angle, place.scaleX, place.scaleY);
    bones_.push_back(bones[i].parent < 0 ? own : bones_[static_cast<std::size_t>(bones[i].parent)] * own);
  }
  for (std::size_t i = 0; i < names.size(); ++i) {
    if (worn_[i].name && *worn_[i].name == *names[i]) continue;
    worn_[i].name = names[i];
    dress(i);
  }
}

void SkeletonAnimation::dress(std::size_t slot) {
  auto& worn = worn_[slot];
  const auto& skin = skins_[static_cast<std::size_t>(std::clamp(data_->slots[slot].part, 0, 5))].second;
  const auto wear = [&](const SkeletonData::Attachments& all, const std::string& folder) {
    const auto found = all.find(*worn.name);
    if (found == all.end()) return false;
    const auto& [picture, position, angle] = found->second;
    worn.picture = TextureManager::load(folder + picture);
    const std::string fine = finePicture(worn.picture->path());
    worn.fine = fine.empty() ? nullptr : TextureManager::load(fine);
    const Size size = worn.picture->size();
    worn.transform = placed(position, angle) * Transform{1, 0, 0, 1, -size.width / 2, -size.height / 2};
    return true;
  };
  if (!(skin && wear(skin->attachments, "")) && !wear(data_->attachments, sheet_)) worn.picture = nullptr;
}

void SkeletonAnimation::dressPart(int part) {
  for (std::size_t i = 0; i < worn_.size(); ++i)
    if (data_->slots[i].part == part) dress(i);
}

bool SkeletonAnimation::changeAllAttachment(const std::string& file, int part) {
  if (part < 1 || part > 5 || file.empty()) return false;
  auto skin = readOnce<SkeletonSkin>(file);
  if (!skin) skin = paintedSkin(*data_, file, part);
  if (!skin) return false;
  skins_[static_cast<std::size_t>(part)] = {file, std::move(skin)};
  dressPart(part);
  return true;
}

void SkeletonAnimation::resetAllAttachment(const std::string& file, int part) {
  if (part < 1 || part > 5 || skins_[static_cast<std::size_t>(part)].first != file) return;
  skins_[static_cast<std::size_t>(part)] = {};
  dressPart(part);
}

Rect SkeletonAnimation::getBoundingBox() const {
  Rect box;
  for (std::size_t i = 0; i < worn_.size(); ++i) {
    const auto& worn = worn_[i];
    if (!worn.picture || worn.alpha == 0) continue;
    const Size size = worn.picture->size();
    const Rect part = (bones_[static_cast<std::size_t>(data_->slots[i].bone)] * worn.transform)
                          .apply(Rect{0, 0, size.width, size.height});
    if (part.empty()) continue;
    if (box.empty()) {
      box = part;
      continue;
    }
    const double right = std::max(box.right(), part.right()), top = std::max(box.top(), part.top());
    box.x = std::min(box.x, part.x), box.y = std::min(box.y, part.y);
    box.width = right - box.x, box.height = top - box.y;
  }
  if (box.empty()) box = {-40, 0, 80, 160};
  return toParent().apply(box);
}

void SkeletonAnimation::draw(Canvas& canvas, const DrawState& state) {
  const bool large = std::hypot(state.transform.a, state.transform.b) * canvas.scale() > 1.5;
  for (std::size_t i = 0; i < worn_.size(); ++i) {
    const auto& worn = worn_[i];
    const Region* region = worn.picture && worn.alpha > 0 ? worn.picture->region() : nullptr;
    if (!region) continue;
    if (const Region* fine = large && worn.fine ? worn.fine->region() : nullptr) region = fine;
    DrawState own = state;
    own.transform = state.transform * bones_[static_cast<std::size_t>(data_->slots[i].bone)] * worn.transform;
    own.opacity *= worn.alpha;
    const Size size = worn.picture->size();
    const Rect whole{0, 0, size.width, size.height};
    canvas.picture(*region, {0, 0, 1.0 * region->width, 1.0 * region->height}, whole, own);
  }
}

}  // namespace pv
