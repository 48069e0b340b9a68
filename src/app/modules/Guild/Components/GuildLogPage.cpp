/*
 * Each log entry becomes a row of markup in a scroll view, built anew on every `rebuild`. Rows
 * have two heights, so the total is summed before any is placed. They are then stacked downwards
 * in the order of the cache, and the view ends at the top.
 */
#include "app/modules/Guild/Components/GuildLogPage.h"

#include "app/common/Date.h"
#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Guild/Components/GuildWidgets.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "engine/widgets/ScrollView.h"

using GuildWidgets::postName;
using Protos::CommGuildLogData;

namespace {

/// The line as markup; players' names are shown literally.
std::string lineOf(const CommGuildLogData& entry) {
  const auto type = static_cast<GuildLogType>(entry.type);
  const std::string name1 = literal(entry.name1), name2 = literal(entry.name2);
  // A higher number is a higher post. With `param2` 2 and `param1` 3 the line names post 2, says
  // "升" and then names post 3; the reverse says "降".
  if (type == GuildLogType::postChanged)
    return GuildCache::formatGuildStr(type, name2, postName(entry.param2),
                                      entry.param1 > entry.param2 ? "升" : "降", postName(entry.param1));
  // The names change places here: `name2` fills the first gap of the text and `name1` the second.
  if (type == GuildLogType::impeached) return GuildCache::formatGuildStr(type, name2, name1);
  return GuildCache::formatGuildStr(type, name1, std::to_string(entry.param1));
}

// The height, the extra line and the shift of the texts all depend on this answer, so a new tall
// type needs to be added only here.
bool isTall(const CommGuildLogData& entry) {
  const auto type = static_cast<GuildLogType>(entry.type);
  return type == GuildLogType::levelUp || type == GuildLogType::impeached;
}
double heightOf(const CommGuildLogData& entry) { return isTall(entry) ? 60 : 40; }

Layout newRow(const CommGuildLogData& entry) {
  const Layout row = Layout::load(ResDefine::GUILD_MESSAGE_LAYOUT_PATH);
  const Date date = createDate(ServerTimeCache::secondTimeToTime(entry.time));
  // year, month, day
  row.setText("txt_date", langReader::getString(2082128, date.year, date.month, date.day));
  row.setChild("txt_content",
               PVUI::newRichText({.anchorPoint = PVUI::POINT_LEFT_CENTER,
                                  .text = lineOf(entry),
                                  .style = {.size = 22, .color = pv::Color{0xf0, 0xea, 0xd8}}}));
  row.setVisible("line", isTall(entry));
  // Y grows upwards. The shift of 20 is the difference between the heights 60 and 40, and keeps
  // the texts as far from the upper edge as in a low row.
  if (isTall(entry))
    for (const char* part : {"txt_date", "txt_content"})
      row.get(part)->setPositionY(row.get(part)->getPositionY() + 20);
  return row;
}

}  // namespace

void GuildLogPage::rebuild() {
  const auto& log = Cache::guildCache().getGuildLogList();
  const auto view = ui.get<pv::ScrollView>("ScrollView");
  double height = 0;
  for (const auto& entry : log) height += heightOf(entry);
  // The old rows must go first, or each new log would be laid over the last.
  view->removeAllChildren();
  view->setInnerContainerSize({view->getContentSize().width, height});
  // The start is read back from the view and not taken from `height`, so the rows hang from the
  // top of the size that the view really has.
  double y = view->getInnerContainerSize().height;
  for (const auto& entry : log) {
    const Layout row = newRow(entry);
    // The height is subtracted before placing, as a row is placed by its lower edge. Heights of
    // 40, 60 and 40 in a container of 140 give 100, 40 and 0.
    row.placeAt({0, y -= heightOf(entry)});
    view->addChild(row.root());
  }
  view->jumpToTop();
}
