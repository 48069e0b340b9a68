// The resource kinds, facing directions and attachments of entity models.
#pragma once

namespace ModelSkeleton {

inline constexpr const char* SKL_RES_PATH = "EntityModel/";

enum ModelRes { MODEL_RES_SKELETON, MODEL_RES_FRAME, MODEL_RES_IMAGE };

/// Each has its own skeleton file.
enum Face {
  SKL_FACE_TO_FRONT,
  SKL_FACE_TO_REAR,
  SKL_FACE_TO_SIDE_WALK,  // also in the previews of roles
  SKL_FACE_TO_FRONT_FIGHT,
  SKL_FACE_TO_REAR_FIGHT,
};
inline constexpr const char* SKL_FACE_NAME[] = {"front", "rear", "side", "front, fighting", "rear, fighting"};

/// The parts of a skeleton that can be swapped, with the number of their slot.
struct Attachment {
  const char* name;
  int key;
};
inline constexpr Attachment SKL_ATTACHMENT_WEAPON{"weapon", 1};
inline constexpr Attachment SKL_ATTACHMENT_CLOTHING{"body", 2};
inline constexpr Attachment SKL_ATTACHMENT_EYES{"eye", 3};
inline constexpr Attachment SKL_ATTACHMENT_MOUTH{"mouth", 4};
inline constexpr Attachment SKL_ATTACHMENT_HAIR{"hair", 5};

}  // namespace ModelSkeleton
