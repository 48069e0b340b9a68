/*
 * Builds icon paths from ids and asks TextureManager whether the picture exists, so that a missing
 * one is replaced by a fallback. The getters by id go through iconOr, which treats 0 as no id and
 * leaves the check to pictureOr. Fallback paths are returned without a check of their own.
 */
#include "app/gamedefine/client/ResDefine.h"

#include "app/gamedefine/server/RoleDef.h"
#include "config/Items.h"
#include "engine/draw/SheetCache.h"

namespace ResDefine {
namespace {

std::string pictureOr(const std::string& path, const char* fallback) {
  return TextureManager::exists(path) ? path : fallback;
}

std::string iconOr(const char* folder, std::int64_t id, const char* fallback) {
  return id ? pictureOr(folder + std::to_string(id) + ".png", fallback) : fallback;
}

}  // namespace

// Goes from the special to the general. Model 42 with hair 3 tries 42_3.png, then 42.png, then
// 1108.png; hair 0 skips the first step.
std::string getHeadPath(std::int64_t modelId, int hairIndex) {
  if (modelId && hairIndex > 0) {
    const auto path = "Icon/Head/" + std::to_string(modelId) + "_" + std::to_string(hairIndex) + ".png";
    if (TextureManager::exists(path)) return path;
  }
  return iconOr("Icon/Head/", modelId, "Icon/Head/1108.png");
}

// Numbers up to HAIRSTYLES are hairstyles on the model of that sex, larger ones are head ids. The
// cast therefore only meets small positive numbers, or values that getHeadPath treats as no
// hairstyle.
std::string getPlayerHead(int sex, std::int64_t head) {
  return head > Define::HAIRSTYLES ? getHeadPath(head)
                                   : getHeadPath(Define::modelOf(sex), static_cast<int>(head));
}

std::string getItemPath(std::int64_t itemId) {
  const std::string own = iconOr("Icon/Item/", itemId, "");
  if (!own.empty()) return own;
  const ItemRow* row = srditemReader::getItemConfig(itemId);  // a bound item looks like the unbound one
  return iconOr("Icon/Item/", row ? row->icon : 0, "Icon/Item/11121.png");
}

std::string getAchievePath(std::int64_t id) {
  return iconOr("Icon/achievechain/", id, "Icon/achievechain/1001.png");
}

std::string getSkillPath(std::int64_t skillId) {
  return iconOr("Icon/skill/", skillId, "Icon/skill/35005.png");
}

std::string getBuffIconPath(std::int64_t id) { return iconOr("Icon/buff/", id, "Icon/buff/1.png"); }

// The temporary string behind c_str() lives until the whole return expression is evaluated, which
// covers the call to iconOr.
std::string getModelPath(std::int64_t modelId) {
  return iconOr(("EntityModel/" + std::to_string(modelId) + "/").c_str(), modelId,
                "EntityModel/6009/6009.png");
}

std::string getMinMapPath(std::string_view mapIcon) {
  const char* fallback = "Map/minimap/minimap_shan.png";
  return mapIcon.empty() ? fallback : pictureOr("Map/minimap/" + std::string(mapIcon) + ".png", fallback);
}

std::string getCoinPath(int moneyType) {
  return moneyType == Define::EMoneyType::mtYuanbao ? COMMON_COIN_YUANBAO : COMMON_COIN_COINS;
}

std::string getItemImgFrame(int color) {
  // The grade is the index, so the order is fixed: 4 gives orange.
  const char* const frames[] = {COMMON_WHITE_FRAME,  COMMON_GREEN_FRAME,  COMMON_BLUE_FRAME,
                                COMMON_PURPLE_FRAME, COMMON_ORANGE_FRAME, COMMON_RED_FRAME,
                                COMMON_GOLD_FRAME};
  return frames[color >= 0 && color <= 6 ? color : 0];
}

pv::TexturePtr getItemFrame(int color) { return SheetCache::frame(getItemImgFrame(color)); }

}  // namespace ResDefine
