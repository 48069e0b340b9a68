/*
 * Reads skeleton and skin files into plain data and computes where each slot is at a given time.
 * The constructor resolves the names of bones and slots to indices and rejects what place() could
 * not handle, so that place() can index without checks. For a figure with bones, place() starts
 * from the initial values, overwrites those that have curves, and chains the bones from parent to
 * child. A generated figure leaves all this to its own callback.
 */
#include "engine/nodes/SkeletonData.h"

#include <array>
#include <numbers>

#include "engine/core/Limits.h"
#include "engine/files/Json.h"

namespace pv {
namespace {

constexpr Range boneCount{1, 256}, slotCount{0, 256};

double numberAt(const Json& list, std::size_t index) {
  return Limit::number.check(list.at(index).toNumber(), "a number");
}

// Returns the first entry of that name, or -1 if there is none.
template <class List>
int indexOf(const List& list, std::string_view name) {
  const auto found =
      std::find_if(list.begin(), list.end(), [&](const auto& entry) { return entry.name == name; });
  return found == list.end() ? -1 : static_cast<int>(found - list.begin());
}

SkeletonData::Attachments readAttachments(const Json& list, const std::string& folder) {
  SkeletonData::Attachments attachments;
  for (const auto& [name, entry] : list.record()) {
    if (!entry.at(0).isText()) throw Error("the attachment \"" + name + "\" has no picture");
    // Scale and fine picture keep their defaults; the files read here don't set them.
    attachments[name] = {
        folder + entry.at(0).toText(), {numberAt(entry, 1), numberAt(entry, 2)}, numberAt(entry, 3)};
  }
  return attachments;
}

/// Two neighbours of `time` among the keys, the same one twice at the ends.
template <class Value>
auto around(const std::vector<std::pair<double, Value>>& keys, double time) {
  const auto next = std::upper_bound(keys.begin(), keys.end(), time,
                                     [](double t, const auto& key) { return t < key.first; });
  return std::pair(next == keys.begin() ? next : next - 1, next == keys.end() ? next - 1 : next);
}

Transform placedAt(Point position, double angle, double scaleX, double scaleY) {
  // Negated because the files count clockwise while the matrix turns counterclockwise with y up.
  // At 90 degrees the x axis (1, 0) becomes (0, -1), pointing down.
  const double radians = -angle * std::numbers::pi / 180, cos = std::cos(radians), sin = std::sin(radians);
  return {cos * scaleX, sin * scaleX, -sin * scaleY, cos * scaleY, position.x, position.y};
}

}  // namespace

Transform SkeletonData::Attachment::toBone(Size size) const {
  // The right-hand transform acts first: it moves the picture's centre to the origin, so that
  // scaling and turning happen around the centre. A picture of 40 by 100 is shifted by (-20, -50).
  return placedAt(position, angle, scale, scale) * Transform{1, 0, 0, 1, -size.width / 2, -size.height / 2};
}

// For the keys [0, -20] and [0.2, 70], time 0.1 gives a share of 0.5 and the value 25. Outside the
// keys the nearest one holds.
double SkeletonData::Curve::at(double time) const {
  const auto [before, after] = around(keys, time);
  // Also prevents a division by zero when both neighbours are the same key.
  if (time <= before->first || after->first <= before->first) return before->second;
  const double share = (time - before->first) / (after->first - before->first);
  return before->second + (after->second - before->second) * std::min(share, 1.0);
}

// Names can't be blended, so the earlier key holds until the next one is reached. The reference
// points into the keys and lives only as long as they do.
const std::string& SkeletonData::Change::at(double time) const { return around(keys, time).first->second; }

SkeletonData::SkeletonData(const Json& file, const std::string&) {
  boneCount.check(file["bones"].list().size(), "the number of bones");
  slotCount.check(file["slots"].list().size(), "the number of slots");
  for (const Json& entry : file["bones"].list()) {
    Bone bone{entry.at(0).toText(), -1, {numberAt(entry, 2), numberAt(entry, 3)}, numberAt(entry, 4)};
    if (const std::string parent = entry.at(1).toText(); !parent.empty()) {
      // Only the bones read so far are searched, so a parent always precedes its children and no
      // bone can hang on itself, directly or in a circle.
      bone.parent = indexOf(bones, parent);
      if (bone.parent < 0)
        throw Error("the bone \"" + bone.name + "\" hangs on \"" + parent + "\", which must stand before it");
    }
    bones.push_back(std::move(bone));
  }
  for (const Json& entry : file["slots"].list()) {
    const std::string bone = entry.at(1).toText();
    Slot slot{entry.at(0).toText(), indexOf(bones, bone), static_cast<int>(numberAt(entry, 2)),
              entry.at(3).toText()};
    if (slot.bone < 0) throw Error("the slot \"" + slot.name + "\" needs the bone \"" + bone + "\"");
    slots.push_back(std::move(slot));
  }
  // No folder is added here, because SkeletonAnimation puts its own before the names when it loads
  // them.
  attachments = readAttachments(file["attachments"], "");
  for (const auto& [name, entry] : file["animations"].record()) {
    Animation animation;
    // The minimum keeps SkeletonAnimation::update() from looping endlessly on a cycle that takes
    // no time.
    animation.length = std::max(Limit::seconds.check(entry["length"].toNumber(0.5), "length"), 0.05);
    for (const auto& [target, values] : entry.record()) {
      // Passes over plain values such as "length", which stand beside the targets.
      if (!values.isRecord()) continue;
      // A bone and a slot may share a name; the property decides which of them is meant.
      const int bone = indexOf(bones, target), slot = indexOf(slots, target);
      for (const auto& [property, keys] : values.record()) {
        // The order must match the enum Property, since the position found here is cast to it.
        static constexpr std::array<std::string_view, 6> names = {"rotate", "x",      "y",
                                                                  "scaleX", "scaleY", "alpha"};
        const auto known = std::find(names.begin(), names.end(), property);
        const int owner = property == "attachment" || property == "alpha" ? slot : bone;
        // Empty key lists are refused because around() needs a key to return.
        if (owner < 0 || (known == names.end() && property != "attachment") || keys.list().empty()) {
          throw Error("the animation \"" + name + "\" can't change " + property + " of \"" + target + "\"");
        }
        const auto index = static_cast<std::size_t>(owner);
        // Whatever is not in the table can only be "attachment" here; other names have thrown
        // above.
        if (known == names.end()) {
          Change change{index, {}};
          for (const Json& key : keys.list()) change.keys.emplace_back(numberAt(key, 0), key.at(1).toText());
          animation.changes.push_back(std::move(change));
        } else {
          Curve curve{index, static_cast<Property>(known - names.begin()), {}};
          for (const Json& key : keys.list()) curve.keys.emplace_back(numberAt(key, 0), numberAt(key, 1));
          animation.curves.push_back(std::move(curve));
        }
      }
    }
    animations.emplace(name, std::move(animation));
  }
}

void SkeletonData::place(const Animation& animation, double time, std::vector<Placed>& placed) const {
  placed.clear();
  // The entries point to names inside this object, so they must not outlive it. Slots of a
  // generated figure start invisible, and its callback shows those that it needs.
  for (const Slot& slot : slots) placed.push_back({{}, &slot.attachment, animation.pose ? 0.0 : 1.0});
  if (animation.pose) return animation.pose(time, placed);

  // Alpha is the last property and belongs to slots, so its value equals the number of bone
  // properties. The initial values below follow the order of the enum.
  std::vector<std::array<double, Alpha>> values;  // of each bone, by property
  for (const Bone& bone : bones) values.push_back({bone.angle, bone.position.x, bone.position.y, 1, 1});
  for (const Curve& curve : animation.curves) {
    if (curve.property == Alpha)
      placed[curve.target].alpha = std::clamp(curve.at(time), 0.0, 1.0);
    else
      values[curve.target][curve.property] = curve.at(time);
  }
  for (const Change& change : animation.changes) placed[change.slot].attachment = &change.at(time);
  // One pass is enough because parents come first. A root at (5, 0) with an unturned child at (12,
  // 60) puts the child at (17, 60).
  std::vector<Transform> toFigure;
  for (std::size_t i = 0; i < bones.size(); ++i) {
    const auto [angle, x, y, scaleX, scaleY] = values[i];
    const Transform own = placedAt({x, y}, angle, scaleX, scaleY);
    toFigure.push_back(bones[i].parent < 0 ? own : toFigure[static_cast<std::size_t>(bones[i].parent)] * own);
  }
  // This is the transform of the bone alone; the attachment's own offset is in
  // Attachment::toBone().
  for (std::size_t i = 0; i < slots.size(); ++i)
    placed[i].transform = toFigure[static_cast<std::size_t>(slots[i].bone)];
}

SkeletonSkin::SkeletonSkin(const Json& file, const std::string& folder)
    : attachments(readAttachments(file["attachments"], folder + file["folder"].toText())) {}

}  // namespace pv
