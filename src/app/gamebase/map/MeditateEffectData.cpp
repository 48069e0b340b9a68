/*
 * Finds where the left and right meditation effects sit for a job and a facing, by scanning a
 * constant table. For `enVocSS` and `FACE_BR`, the left one is at (-40, 42) and the right one at
 * (20, 18).
 */
#include "app/gamebase/map/MeditateEffectData.h"

namespace MapDefines::MeditateEffectData {

std::optional<PosInfo> getPosInfo(Define::EJobType job, ModelFaces face) {
  using enum Define::EJobType;
  using enum ModelFaces;
  static constexpr struct {
    Define::EJobType job;
    ModelFaces face;
    PosInfo place;
  } rows[] = {
      {enVocTL, FACE_BR, {{-42, 64}, {36, 32}}}, {enVocTL, FACE_BL, {{-78, 36}, {0, 60}}},
      {enVocTL, FACE_FL, {{-80, 52}, {0, 20}}},  {enVocTL, FACE_FR, {{-44, 20}, {35, 50}}},
      {enVocSS, FACE_BR, {{-40, 42}, {20, 18}}}, {enVocSS, FACE_BL, {{-70, 18}, {-2, 45}}},
      {enVocSS, FACE_FL, {{-68, 34}, {0, 0}}},   {enVocSS, FACE_FR, {{-45, -2}, {20, 34}}},
      {enVocYH, FACE_BR, {{-50, 40}, {20, 2}}},  {enVocYH, FACE_BL, {{-60, 4}, {-10, 30}}},
      {enVocYH, FACE_FL, {{-60, 20}, {0, 0}}},   {enVocYH, FACE_FR, {{-45, 4}, {20, 20}}},
      {enVocYY, FACE_BR, {{-46, 60}, {29, 36}}}, {enVocYY, FACE_BL, {{-75, 36}, {-6, 65}}},
      {enVocYY, FACE_FL, {{-75, 54}, {6, 25}}},  {enVocYY, FACE_FR, {{-46, 26}, {32, 52}}},
  };
  // Each pair of job and facing has one row, so the order of rows does not matter. A pair without
  // a row falls through to the empty result, which callers must handle.
  for (const auto& row : rows)
    if (row.job == job && row.face == face) return row.place;
  return std::nullopt;
}

}  // namespace MapDefines::MeditateEffectData
