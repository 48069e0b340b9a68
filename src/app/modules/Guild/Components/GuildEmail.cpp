/*
 * A title and a text are sent off as one event, and a line above tells whether today's mail is
 * still to be had. That number comes from the time of the last mail in the cached guild record.
 */
#include "app/modules/Guild/Components/GuildEmail.h"

#include "app/common/Date.h"
#include "app/common/langReader.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Guild/GuildCache.h"
#include "app/modules/Guild/GuildEvents.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"

// The answer is 1 or 0, by calendar day and not by 24 hours: after a mail at 23:50 another is left
// at 00:10. The year is compared too, as the day of the year alone repeats.
static int mailsLeftToday() {
  const auto* info = Cache::guildCache().getGuildInfo();
  if (!info || info->emailTime == 0) return 1;
  const Date last = createDate(ServerTimeCache::secondTimeToTime(info->emailTime)), now = createDate();
  return last.year == now.year && last.yday == now.yday ? 0 : 1;
}

GuildEmail::GuildEmail() : Screen(ResDefine::GUILD_EMAIL_LAYOUT_PATH) {}

void GuildEmail::updateView(const std::any&) {
  ui.setText("txt_tips", langReader::getString(2082129, mailsLeftToday()));  // %s mails left today
}

void GuildEmail::setUp(const std::any&) {
  updateView({});
  ui.onTap("close", [this] { closeView(); });
  ui.onTap("btn_send", [this] {
    EventDispatcher::dispatchEvent(EventType::GUILD_SEND_EMAIL,
                                   {ui.getText("TextField"), ui.getText("TextField2")});
  });
}
