// Figures of parts that hang on bones.
#pragma once

#include <map>
#include <vector>

#include "engine/core/Base.h"

namespace pv {

class Json;

/// What a skeleton file says. Angles are degrees clockwise; places count from the parent bone, y up.
///   {"bones":[["root","",0,0,0],["arm","root",12,60,-20]],     name, parent, x, y, angle
///    "slots":[["weapon","arm",1,"sword"]],                     name, bone, body part 0 to 5, attachment;
///    drawn in order "attachments":{"sword":["sword.png",0,20,90]},            picture, x and y of its
///    centre, angle
///    "animations":{"attack":{"length":0.5,"arm":{"rotate":[[0,-20],[0.2,70]]},"weapon":{"attachment":[[0,"sword"]]}}}}
/// An animation gives values over time for bones (rotate, x, y, scaleX, scaleY) and slots (alpha,
/// attachment); between two keys they change evenly. What has no keys keeps its place.
struct SkeletonData {
  struct Bone {
    std::string name;
    int parent = -1;
    Point position;
    double angle = 0;
  };
  struct Slot {
    std::string name;
    int bone = 0;
    int part = 0;
    std::string attachment;
  };
  struct Attachment {
    std::string picture;
    Point position;
    double angle = 0;
  };
  using Attachments = std::map<std::string, Attachment, std::less<>>;

  enum Property { Rotate, X, Y, ScaleX, ScaleY, Alpha };
  struct Curve {
    std::size_t target;  // a bone, for Alpha a slot
    Property property;
    std::vector<std::pair<double, double>> keys;
    double at(double time) const;
  };
  struct Change {
    std::size_t slot;
    std::vector<std::pair<double, std::string>> keys;
    const std::string& at(double time) const;
  };
  struct Animation {
    double length = 0.5;
    std::vector<Curve> curves;
    std::vector<Change> changes;
  };

  std::vector<Bone> bones;  // parents before their children
  std::vector<Slot> slots;
  Attachments attachments;
  std::map<std::string, Animation, std::less<>> animations;

  SkeletonData() = default;
  /// Throws `Error` that says what is wrong.
  SkeletonData(const Json& file, const std::string& folder);
};

/// Other pictures for the attachments of the same names:
/// {"folder":"axe/","attachments":{"sword":["axe.png",0,20,90]}}. The folder lies beside the file.
struct SkeletonSkin {
  SkeletonData::Attachments attachments;

  SkeletonSkin() = default;
  SkeletonSkin(const Json& file, const std::string& folder);
};

}  // namespace pv
