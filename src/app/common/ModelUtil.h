// What a model is doing, where it faces, and how its files call that. Angles are degrees, counter-clockwise:
// 0 is right, 90 up.
#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "app/gamedefine/client/ModelSkeleton.h"

namespace MapDefines {

enum class ModelStatus {
  NONE = -1,
  STAY = 1,
  ATTACK,
  ATTACK_1,  // by the kind of weapon
  ATTACK_2,
  ATTACK_3,
  ATTACK_4,
  ATTACK_5,
  RUN,
  DIE,
  FIGHT_STAY,
  SKILL_ATTACK,
  SKILL_ATTACK_1,
  SKILL_ATTACK_2,
  SKILL_ATTACK_3,
  SKILL_ATTACK_4,
  SKILL_ATTACK_5,
  REST,
  HURT
};

/// Clockwise from the top of the screen: back, right, front, left. The server sends these numbers.
enum class ModelFaces {
  FACE_NULL = 0,
  FACE_B = 0,
  FACE_BR,
  FACE_R,
  FACE_FR,
  FACE_F,
  FACE_FL,
  FACE_L,
  FACE_BL,
  FACE_FIGHT_F = 9,
  FACE_FIGHT_B,
};

namespace ModelUtil {

enum class FaceCount { four = 4, eight = 8 };

/// A whole angle from 0 to 360, both included.
int formatAngle(double angle);
/// The nearest multiple of 22.5 below 360.
double getFormatedAngle16(double angle);
ModelFaces getFaceByAngle(double angle, FaceCount faces);
/// A value that is no facing comes back unchanged.
int getAngleByFace(ModelFaces face);
/// The two straight facings beside a diagonal angle, the nearer one first.
std::optional<std::array<ModelFaces, 2>> getNearFacesByAngle(double angle);

struct SkeletonView {
  ModelSkeleton::Face face = ModelSkeleton::SKL_FACE_TO_FRONT;
  bool mirrored = false;
  bool operator==(const SkeletonView&) const = default;
};
/// The skeleton that shows a facing.
SkeletonView faceValueToModelFace(ModelFaces face);
/// The state itself if the facing's skeleton can show it, else that skeleton's way of standing.
ModelStatus getAdjustedStatus(ModelStatus status, ModelFaces face);

/// "br"; empty unless it is a walking facing.
std::string getFaceNameByFace(ModelFaces face);
std::string getFaceNameByAngle(double angle, FaceCount faces);
/// "move_br"
std::string getRoleAction(std::string_view action, double angle);
/// "stay_f": the animations of player parts, mounts, weapons and wings.
std::string getNoIdAction(ModelStatus status, ModelFaces face);
/// "514001_move_l": the animations of pets and monsters.
std::string getHasIdAction(ModelStatus status, ModelFaces face, std::int64_t modelId);

/// The name of the animation; empty for `NONE`.
std::string getStatusNameByStatus(ModelStatus status,
                                  ModelSkeleton::ModelRes modelType = ModelSkeleton::MODEL_RES_FRAME);

}  // namespace ModelUtil
}  // namespace MapDefines
