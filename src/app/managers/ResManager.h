// Maps the names of pictures, fonts and icons to paths. A missing icon shows the placeholder for its kind.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

namespace ResManager {

/// Lists all named pictures with the painter, so that those without a file exist. Called once at the start.
void init();

// By group (`ResType`) and name, from `tables/resources/`. Empty when the group lacks the name: callers
// then show nothing. A missing group is an error.
std::string getRes(std::string_view resType, std::string_view resName);
std::string getResSub(std::string_view resType, std::string_view subType, std::string_view resName);
std::string getUIRes(std::string_view uiType, std::string_view resName);
/// Paths by name; empty when there is no such group.
std::map<std::string, std::string> getResTable(std::string_view resType, std::string_view subType = {});

std::string getEmptyImg();
std::string getMoneyIcon(int priceUnit);
std::string getActivityIcon(std::string_view iconType);
std::string getPlayerFullIcon(int career);

/// An icon's name, given as text or number.
class Icon {
 public:
  Icon(std::int64_t id) : name_(std::to_string(id)) {}
  Icon(int id) : name_(std::to_string(id)) {}
  Icon(std::string name) : name_(std::move(name)) {}
  Icon(std::string_view name) : name_(name) {}
  Icon(const char* name) : name_(name) {}
  const std::string& name() const { return name_; }

 private:
  std::string name_;
};

std::string getBustImg(const Icon& id);
std::string getHeadIcon(const Icon& icon, const std::string& byDefault = "Icon/Head/default.png");
std::string getCareerHeadIcon(int career);
std::string getItemIcon(const Icon& icon);
std::string getSkillIcon(const Icon& icon);
std::string getMallItemIcon(const Icon& icon);
/// Empty without an icon, or for 0.
std::string getBufferIcon(const Icon& icon);
/// Empty without an icon.
std::string getTitleIcon(const Icon& icon);
std::string getActivityToGoFunctionIcon(const Icon& icon);
std::string getMainUiFontIcon(const Icon& key);
std::string getVipIconByid(const Icon& id);
std::string getFieldBossIcon(const Icon& id);
std::string getHolisonBkIcon(const Icon& id);
std::string getHolisonLevelIcon(const Icon& modValue, const Icon& level);
std::string getAtrIconByType(const Icon& type);

/// A button's icon and the picture of its caption; those of `defaultIcon` when one of them is missing.
struct FunctionIcon {
  std::string icon, text;
};
FunctionIcon getFunctionIcon(const std::string& icon, const std::string& defaultIcon = {},
                             const std::string& textIcon = {});

}  // namespace ResManager
