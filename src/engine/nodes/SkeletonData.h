// The data of skeletal animations: bones, slots, attachments and key frames.
#pragma once

#include <functional>
#include <map>
#include <span>
#include <vector>

#include "engine/core/Base.h"

namespace pv {

class Json;
struct SkeletonSkin;

/// The content of a skeleton file. Angles are degrees clockwise; positions are relative to the parent bone, y
/// up.
///   {"bones":[["root","",0,0,0],["arm","root",12,60,-20]],   name, parent, x, y, angle
///    "slots":[["weapon","arm",1,"sword"]],                   name, bone, body part 0 to 5, attachment
///    "attachments":{"sword":["sword.png",0,20,90]},          picture, x and y of its centre, angle
///    "animations":{"attack":{"length":0.5,"arm":{"rotate":[[0,-20],[0.2,70]]},
///                            "weapon":{"attachment":[[0,"sword"]]}}}}
/// Slots are drawn in order. An animation has key frames for bones (rotate, x, y, scaleX, scaleY) and slots
/// (alpha, attachment), interpolated linearly. A property without keys keeps its initial value.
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
    double angle = 0, scale = 1;
    /// The picture in more pixels, for figures that are shown large; may be empty.
    std::string finePicture = {};
    /// The transform from the lower left of the picture to the bone.
    Transform toBone(Size size) const;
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
  /// The state of a slot at one moment.
  struct Placed {
    Transform transform;  // from its bone to the figure
    const std::string* attachment = nullptr;
    double alpha = 1;
    double nearness = 0;  // higher is drawn later; ties keep the slot order
  };
  /// Generated figures have no bones or keys: this callback computes which slots show, and where.
  using Poser = std::function<void(double time, std::span<Placed> slots)>;
  struct Animation {
    double length = 0.5;
    std::vector<Curve> curves;
    std::vector<Change> changes;
    Poser pose;
  };

  std::vector<Bone> bones;  // parents before their children
  std::vector<Slot> slots;
  Attachments attachments;
  std::map<std::string, Animation, std::less<>> animations;
  Animation rest;  // the pose before any animation
  /// For generated people: paints the skin of a body part from the name of a look.
  std::function<SkeletonSkin(const std::string& look, int part)> paintSkin;

  SkeletonData() = default;
  /// Throws `Error` for invalid data.
  SkeletonData(const Json& file, const std::string& folder);

  /// Fills `placed` with an entry for each slot.
  void place(const Animation& animation, double time, std::vector<Placed>& placed) const;
};

/// Replacement pictures for attachments, by name:
///   {"folder":"axe/","attachments":{"sword":["axe.png",0,20,90]}}
/// The folder is relative to the file.
struct SkeletonSkin {
  SkeletonData::Attachments attachments;

  SkeletonSkin() = default;
  SkeletonSkin(const Json& file, const std::string& folder);
};

}  // namespace pv
