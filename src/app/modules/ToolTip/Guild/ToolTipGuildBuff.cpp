/*
 * Lists the guild's buffs under a heading, followed by who gets them and, below a divider, how to
 * win them. The texts around the list are fixed; the buffs are read anew at each fill.
 */
#include "app/modules/ToolTip/Guild/ToolTipGuildBuff.h"

#include "app/common/langReader.h"
#include "app/gamebase/queries/GuildWarQueries.h"

using langReader::getString;

void ToolTipGuildBuff::fill(const NoInput&, ToolTipProvider& tip) {
  auto& content = tip.content;
  content.label({.text = getString(116555), .style = tipStyle("text_normal2")});  // the guild's buffs

  const auto buffs = featureQueries<GuildWarQueries>().getGuildBuff();
  // %s: %s, + %s
  for (const auto& [point, effect, value] : buffs)
    content.richText({.text = getString(116558, point, effect, value), .style = richTipStyle("text_normal1")},
                     INDENTED);
  // This line takes the place of the list, so the heading never stands over nothing.
  if (buffs.empty())
    content.label({.text = getString(116553), .style = tipStyle("text_normal1")}, INDENTED);  // none

  content.label({.text = getString(116557), .style = tipStyle("text_normal3")});  // who gets them
  content.divider();
  content.label({.text = getString(116556), .style = tipStyle("text_normal2")});  // how to win them
}
