/*
 * Converts angles to facings and back, facings to skeleton views, and states and facings to the
 * names of animations. An angle is floored to whole degrees, then rounded to a sector, and the
 * sector picks the facing. The names come from tables indexed by the enums' numbers, so the order
 * of both must stay in step. Nothing here keeps state.
 */
#include "app/common/ModelUtil.h"

#include <cmath>
#include <iterator>

namespace MapDefines::ModelUtil {

using enum ModelFaces;
using enum ModelSkeleton::Face;

static bool isWalkingFace(ModelFaces face) { return face >= FACE_B && face <= FACE_BL; }

// Floors first, so -0.5 becomes -1 and then 359. Only a floored value of exactly 360 stays 360;
// 720 becomes 0. `fmod` runs before the cast to keep huge angles within an int. Infinite and NaN
// angles count as 0.
int formatAngle(double angle) {
  if (!std::isfinite(angle)) return 0;
  const double whole = std::floor(angle);
  if (whole == 360) return 360;
  return (static_cast<int>(std::fmod(whole, 360)) + 360) % 360;
}

/// The nearest of `count` directions, counted counter-clockwise from the right. A tie goes to the later one.
static int sectorOf(double angle, int count) { return (formatAngle(angle) * count + 180) / 360 % count; }

double getFormatedAngle16(double angle) { return sectorOf(angle, 16) * 22.5; }

ModelFaces getFaceByAngle(double angle, FaceCount faces) {
  // Counter-clockwise from the right, unlike the enum, which runs clockwise from the back.
  static constexpr ModelFaces bySector[] = {FACE_R, FACE_BR, FACE_B, FACE_BL,
                                            FACE_L, FACE_FL, FACE_F, FACE_FR};
  // With four facings the sector is doubled to skip the diagonals: 50° is sector 1 of 4, so entry
  // 2, `FACE_B`, while with eight it is sector 1, `FACE_BR`.
  return bySector[faces == FaceCount::eight ? sectorOf(angle, 8) : sectorOf(angle, 4) * 2];
}

int getAngleByFace(ModelFaces face) {
  if (face == FACE_FIGHT_F) return 315;
  if (face == FACE_FIGHT_B) return 135;
  const int value = static_cast<int>(face);
  // Turns the clockwise enum into counter-clockwise degrees: `FACE_B` (0) gives 450 % 360 = 90,
  // `FACE_BL` (7) gives 135. The 450 keeps the difference positive for each walking facing.
  return isWalkingFace(face) ? (450 - 45 * value) % 360 : value;
}

std::optional<std::array<ModelFaces, 2>> getNearFacesByAngle(double angle) {
  const int centre = getAngleByFace(getFaceByAngle(angle, FaceCount::eight));
  // `centre` is a multiple of 45, and the multiples of 90 are the straight facings, which have no
  // pair.
  if (centre % 90 == 0) return std::nullopt;
  const ModelFaces lower = getFaceByAngle(centre - 45, FaceCount::eight);
  const ModelFaces upper = getFaceByAngle(centre + 45, FaceCount::eight);
  // For 30° the centre is 45, with right below and back above; 30 < 45 puts right first. An angle
  // exactly on the diagonal puts the upper one first. No diagonal sector reaches across 0°, so the
  // plain comparison holds.
  return formatAngle(angle) < centre ? std::array{lower, upper} : std::array{upper, lower};
}

// Only `FACE_L` is mirrored: it reuses the side view of the right.
SkeletonView faceValueToModelFace(ModelFaces face) {
  switch (face) {
    case FACE_L:
      return {.face = SKL_FACE_TO_SIDE_WALK, .mirrored = true};
    case FACE_FR:
    case FACE_R:
      return {.face = SKL_FACE_TO_SIDE_WALK};
    case FACE_B:
    case FACE_BL:
    case FACE_BR:
      return {.face = SKL_FACE_TO_REAR};
    case FACE_FIGHT_F:
      return {.face = SKL_FACE_TO_FRONT_FIGHT};
    case FACE_FIGHT_B:
      return {.face = SKL_FACE_TO_REAR_FIGHT};
    // `FACE_F`, `FACE_FL` and numbers that are no facing.
    default:
      return {.face = SKL_FACE_TO_FRONT};
  }
}

ModelStatus getAdjustedStatus(ModelStatus status, ModelFaces face) {
  using enum ModelStatus;
  const ModelSkeleton::Face view = faceValueToModelFace(face).face;
  // Must come before the fighting views are handled: a `REST` seen in one becomes `STAY` here and
  // `FIGHT_STAY` below.
  if (status == REST && view != SKL_FACE_TO_FRONT) status = STAY;
  if (view == SKL_FACE_TO_FRONT_FIGHT || view == SKL_FACE_TO_REAR_FIGHT)
    return status == STAY || status == RUN ? FIGHT_STAY : status;
  return status == FIGHT_STAY || status == ATTACK || status == SKILL_ATTACK ? STAY : status;
}

std::string getFaceNameByFace(ModelFaces face) {
  static constexpr const char* names[] = {"b", "br", "r", "fr", "f", "fl", "l", "bl"};
  // The check also guards the index, so the fighting facings give an empty name.
  return isWalkingFace(face) ? names[static_cast<int>(face)] : "";
}

std::string getFaceNameByAngle(double angle, FaceCount faces) {
  return getFaceNameByFace(getFaceByAngle(angle, faces));
}

std::string getRoleAction(std::string_view action, double angle) {
  return std::string(action) + "_" + getFaceNameByAngle(angle, FaceCount::eight);
}

std::string getNoIdAction(ModelStatus status, ModelFaces face) {
  return getStatusNameByStatus(status) + "_" + getFaceNameByFace(face);
}

std::string getHasIdAction(ModelStatus status, ModelFaces face, std::int64_t modelId) {
  return std::to_string(modelId) + "_" + getNoIdAction(status, face);
}

std::string getStatusNameByStatus(ModelStatus status, ModelSkeleton::ModelRes modelType) {
  static constexpr const char* names[] = {
      "stay",          "attack",        "attack1",       "attack2",       "attack3",      "attack4",
      "attack5",       "move",          "die",           "fight_idle",    "skill_attack", "skill_attack1",
      "skill_attack2", "skill_attack3", "skill_attack4", "skill_attack5", "rest",         "attacked"};
  if (modelType == ModelSkeleton::MODEL_RES_SKELETON) {
    if (status == ModelStatus::STAY) return "idle";
    if (status == ModelStatus::REST) return "sit";
  }
  // `STAY` is 1, hence the shift. `NONE` (-1) wraps to a huge unsigned index and fails the range
  // check.
  const auto index = static_cast<std::size_t>(status) - 1;
  return index < std::size(names) ? names[index] : "";
}

}  // namespace MapDefines::ModelUtil
