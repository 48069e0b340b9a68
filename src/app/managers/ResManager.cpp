/*
 * Turns names into picture paths, in two ways. `getRes` and its relatives look them up in the
 * configured resource table, while the icon functions build them from a fixed pattern and also
 * tell the texture manager which picture to show while loading. `init` registers pictures with the
 * painter under the same kind of paths.
 */
#include "app/managers/ResManager.h"

#include "app/common/StringUtil.h"
#include "app/gamedefine/client/ResType.h"
#include "art/Painter.h"
#include "config/Models.h"
#include "config/Resources.h"
#include "engine/draw/TextureManager.h"

namespace ResManager {
namespace {

const config::Resources& resources() { return config::record<config::Resources>(); }

// An unknown group is an error, thrown with the caller's text, which names what was asked for.
const config::Resources::Group& group(std::string_view name, const std::string& error) {
  const auto found = resources().groups.find(std::string(name));
  if (found == resources().groups.end()) throw pv::Error(error);
  return found->second;
}

// An unknown name, unlike an unknown group, gives an empty path, so callers of `getRes` have to
// expect one.
std::string find(const config::Resources::Names& names, std::string_view name) {
  const auto found = names.find(std::string(name));
  return found == names.end() ? "" : found->second.path;
}

// The placeholder serves twice: as the picture shown during loading, and as the result for an
// empty name. An item icon named "5" gives "Icon/Item/5.png", an empty one "Icon/icon.png". The
// loading image is set for the whole texture manager, not just for this path.
std::string icon(const char* format, const Icon& icon, const std::string& placeholder = {}) {
  if (placeholder.empty())
    TextureManager::getDefaultLoadingImage();
  else
    TextureManager::setDefaultLoadingImage(placeholder);
  return icon.name().empty() ? placeholder : formatText(format, icon.name());
}

}  // namespace

void init() {
  // First, so that a listed picture of the same path replaces it.
  for (const Model* model : modelResReader::getFigures()) {
    // The same pattern as in `getHeadIcon`, so a model's id works there as a name.
    pv::Painter::add(formatText("Icon/Head/%s.png", model->id),
                     {.kind = "portrait", .size = {100, 100}, .about = "EntityModel/" + model->src});
  }
  resources().each([](const config::Resources::Entry& entry) {
    // Entries other than PNG pictures aren't drawn and are passed over.
    if (entry.path.ends_with(".png"))
      pv::Painter::add(entry.path, pv::Painter::describe(entry.path, entry.description));
  });
  // Carriages with any two players in them, too many to list.
  pv::Painter::addAll("Model/Date/ride_", {.kind = "dateCarriage", .size = {240, 220}});
}

std::string getRes(std::string_view resType, std::string_view resName) {
  TextureManager::getDefaultLoadingImage();
  return find(
      group(resType, formatText("ResManager.getRes ERROR: can't found: %s.%s", resType, resName)).names,
      resName);
}

// Throws for an unknown group or subgroup, but returns an empty path for an unknown name within
// them.
std::string getResSub(std::string_view resType, std::string_view subType, std::string_view resName) {
  TextureManager::getDefaultLoadingImage();
  const auto& subs =
      group(resType, formatText("ResManager.getRes ERROR: can't found: %s.%s", resType, subType)).subs;
  const auto sub = subs.find(std::string(subType));
  if (sub == subs.end())
    throw pv::Error(
        formatText("ResManager.getResSub error: can't found: %s.%s.%s", resType, subType, resName));
  return find(sub->second, resName);
}

std::string getUIRes(std::string_view uiType, std::string_view resName) {
  return getResSub(ResType::UI, uiType, resName);
}

// Never throws for unknown types, unlike the single lookups: the result is just empty. An empty
// `subType` asks for the names directly in the group.
std::map<std::string, std::string> getResTable(std::string_view resType, std::string_view subType) {
  std::map<std::string, std::string> paths;
  const auto& groups = resources().groups;
  const auto found = groups.find(std::string(resType));
  if (found == groups.end()) return paths;
  const auto sub = found->second.subs.find(std::string(subType));
  // `sub` may point past the end when `subType` is empty; the loop below then doesn't use it.
  if (!subType.empty() && sub == found->second.subs.end()) return paths;
  for (const auto& [name, entry] : subType.empty() ? found->second.names : sub->second)
    paths[name] = entry.path;
  return paths;
}

std::string getEmptyImg() { return getRes(ResType::PUBLIC, "empty"); }
// Unit 3 looks up "icon_money_3" in the public group.
std::string getMoneyIcon(int priceUnit) {
  return getRes(ResType::PUBLIC, "icon_money_" + std::to_string(priceUnit));
}
std::string getActivityIcon(std::string_view iconType) { return getRes(ResType::ACTIVITY_ICON, iconType); }
std::string getPlayerFullIcon(int career) {
  return getRes(ResType::LOGIN, "player_" + std::to_string(career));
}

std::string getBustImg(const Icon& id) { return icon("Icon/Bust/%s.png", id, "Icon/Bust/default.png"); }
std::string getHeadIcon(const Icon& name, const std::string& byDefault) {
  return icon("Icon/Head/%s.png", name, byDefault);
}
// Career 2 gives "Icon/Head/career_2.png".
std::string getCareerHeadIcon(int career) { return getHeadIcon("career_" + std::to_string(career)); }
std::string getItemIcon(const Icon& name) { return icon("Icon/Item/%s.png", name, "Icon/icon.png"); }
std::string getSkillIcon(const Icon& name) { return icon("Icon/Skill/%s.png", name, "Icon/icon.png"); }
std::string getMallItemIcon(const Icon& name) { return icon("Mall/ItemTip/%s.png", name, "Icon/icon.png"); }

std::string getBufferIcon(const Icon& name) {
  // "0" counts as no icon, too. Returning here also leaves the loading image as it was.
  if (name.name().empty() || name.name() == "0") return {};
  return icon("Icon/Item/%s.png", name, "Icon/Item/40690228.png");
}

std::string getTitleIcon(const Icon& name) {
  const std::string path = icon("Icon/Title/%s.png", name);
  return name.name().empty() ? "" : path;
}

std::string getActivityToGoFunctionIcon(const Icon& name) {
  return icon("Activity/ToGoFunction/%s.png", name);
}
std::string getMainUiFontIcon(const Icon& key) { return icon("MainUI/MainUiVip/%s.png", key); }
std::string getVipIconByid(const Icon& id) { return icon("Vip/VipIcon/%s.png", id); }
std::string getFieldBossIcon(const Icon& id) { return icon("Boss/BossFieldIcon/%s.png", id); }
std::string getHolisonBkIcon(const Icon& id) { return icon("Copy/HeroExpedition/bk_%s.png", id); }
std::string getHolisonLevelIcon(const Icon& modValue, const Icon& level) {
  // The joined name holds at least the underscore, so `icon` never takes it for empty: "2" and "3"
  // give "level_2_3.png".
  return icon("Copy/HeroExpedition/level_%s.png", modValue.name() + "_" + level.name());
}
std::string getAtrIconByType(const Icon& type) { return icon("Copy/Temple/atr_%s.png", type); }

// Returns the picture and its lettering as a pair. Without `textIcon`, both use the same name.
FunctionIcon getFunctionIcon(const std::string& icon, const std::string& defaultIcon,
                             const std::string& textIcon) {
  const auto paths = [](const std::string& name, const std::string& text) {
    return FunctionIcon{"Icon/Function/" + name + ".png", "Icon/Function/Text/" + text + ".png"};
  };
  FunctionIcon found = paths(icon, textIcon.empty() ? icon : textIcon);
  // Done before the check for existence, which has to test the files that will really be used.
  if (TextureManager::isReMap())
    found = {TextureManager::imageRemap(found.icon), TextureManager::imageRemap(found.text)};
  const bool complete = TextureManager::exists(found.icon) && TextureManager::exists(found.text);
  // If either file is missing, both are replaced, so that a picture never stands beside another
  // function's lettering. The default paths are neither remapped nor checked. Without a default,
  // the found paths are returned even if their files don't exist.
  return defaultIcon.empty() || complete ? found : paths(defaultIcon, defaultIcon);
}

}  // namespace ResManager
