/*
 * Holds stateless helpers for the dungeons: a check before entering, the parsing of reward texts
 * into item cells, a repeated check on a timer, and the search for small map pictures. The result
 * screens take their items from parseRewards directly or from getAllRewards, which builds on it.
 */
#include "app/modules/Copy/CopyUtil.h"

#include "app/common/StringUtil.h"
#include "app/common/langReader.h"
#include "app/gamebase/queries/MaterialCopyQueries.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/MsgManager.h"
#include "app/managers/ResManager.h"
#include "app/modules/Player/PlayerCache.h"
#include "config/Dungeons.h"

namespace CopyUtil {

static constexpr int EXPERIENCE_ITEM = 30310006, GOLD_ITEM = 30310009;
static constexpr std::size_t MOST_REWARDS = 100;  // each becomes a cell

bool checkMayEnter() {
  if (!Cache::playerCache().getIsFollow()) return true;
  MsgManager::showRollTipsMsg(langReader::getString(111435));  // not while following
  return false;
}

std::shared_ptr<const CopyResultData> getCopyResultViewData(const Protos::ServerSendFubenResult& info) {
  // Material dungeons alone supply rows of their own; any other kind gets null.
  if (Define::ECopyType{info.num7} != Define::ECopyType::ECopyMaterial) return nullptr;
  return featureQueries<MaterialCopyQueries>().getCopyResultViewData();
}

std::vector<CellItem> parseRewards(std::string_view text) {
  std::vector<CellItem> items;
  for (const std::string& piece : StringUtil::split(text, "#")) {
    const std::vector<std::string> fields = StringUtil::split(piece, ",");
    // Skips pieces without both fields, and everything after the hundredth item.
    if (fields.size() < 2 || items.size() == MOST_REWARDS) continue;
    const auto code = StringUtil::toNumber(fields[0]);
    // An amount that is not a number becomes 0 and fails the test below. From "28151,2#25120,x"
    // only the first item remains.
    const std::int64_t amount = StringUtil::toNumber(fields[1]).value_or(0);
    // The code is checked against the range of int before it is narrowed.
    if (code && std::in_range<int>(*code) && amount >= 1) items.emplace_back(static_cast<int>(*code), amount);
  }
  return items;
}

std::vector<CellItem> getAllRewards(const Protos::ServerSendFubenResult& info) {
  std::vector<CellItem> items = parseRewards(info.str1);
  if (info.num4 > 0) items.emplace_back(EXPERIENCE_ITEM, info.num4);
  if (info.num6 > 0) items.emplace_back(GOLD_ITEM, info.num6);
  return items;
}

void delayCall(pv::Owner& owner, std::function<void()> callback, std::function<bool()> condition,
               double interval, int repeatCount) {
  if (!callback || !condition || repeatCount <= 0) return;
  // The first check comes after one interval, not at once. Each failed check schedules the next
  // with one fewer left, so the defaults check at about 0.2, 0.4, 0.6, 0.8 and 1.0 seconds. The
  // owner is held by reference and carries the timer.
  owner.scheduleOnce(interval, [=, &owner] {
    if (condition()) return callback();
    delayCall(owner, callback, condition, interval, repeatCount - 1);
  });
}

std::string getSmallMapByCopyCode(int copyCode) {
  const DungeonRow* row = fubensReader::getFubenConfig(copyCode);
  if (!row) return {};
  const std::string listed = ResManager::getResSub(ResType::COPY, "smallMap", std::to_string(row->scene));
  // A picture listed in the resources wins; otherwise the path is built from the scene.
  return listed.empty() ? formatText("Map/%s/%s_mini.png", row->scene, row->scene) : listed;
}

std::string getSmallMapByCopyType(Define::ECopyType kind) {
  const auto rows = CopyConfig::getInfoByCopyType(static_cast<int>(kind));
  // The first row stands for the whole kind.
  return rows.empty() ? "" : getSmallMapByCopyCode(rows.front()->id);
}

}  // namespace CopyUtil
