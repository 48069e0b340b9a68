/*
 * Tells which level, quest and guide belong to a feature, looked up by its name.
 */
#include "config/Features.h"

#include "config/Table.h"

static void readFields(config::Fields& field, GuideItem& row) {
  field("level", row.level);
  field("taskCode", row.taskCode);
  field("guideId", row.guideId);
  field("needGuide", row.needGuide);
  field("view", row.view);
  field("icon", row.icon);
}

namespace GuideConfig {
namespace {

struct State {
  // The file is one map from feature names to entries, so it is read straight into `byName` when
  // the cached state is constructed.
  State() { config::readFile("tables/features.json", byName); }
  std::map<std::string, GuideItem> byName;
};

}  // namespace

const GuideItem* getGuideItemByName(std::string_view name) {
  const auto& byName = config::cached<State>().byName;
  const auto found = byName.find(std::string(name));
  return found == byName.end() ? nullptr : &found->second;
}

// A known feature returns its stored level, even 0; only an unknown name gives 1.
int getLevel(std::string_view name) {
  const GuideItem* item = getGuideItemByName(name);
  return item ? item->level : 1;
}

}  // namespace GuideConfig
