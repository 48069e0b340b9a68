/*
 * Turns taps on the channel buttons into the player's current chat channel. A tap runs through
 * `pick`, which checks level and guild, stores the channel in the player cache and then has
 * `setSelectVocie` rearrange the buttons and inform the view. Leaving the guild takes the same
 * path with the channel for all.
 */
#include "app/modules/MainUI/Components/ChatIcon.h"

#include "app/common/Lang.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Chat/ChatEvents.h"
#include "app/modules/MainUI/MainUIModule.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Skill/SkillCache.h"

using Define::EChannelId;
using enum Define::EChannelId;

namespace {

constexpr EChannelId CHANNELS[] = {ciChannelAll, ciChannelWorld, ciChannelGuild, ciChannelDanmaku};
// One height fewer than there are channels, since the selected one takes no slot. A new entry in
// `CHANNELS` needs a height here too, or `setSelectVocie` would read past the end.
constexpr double SLOT_HEIGHTS[] = {240.58, 151.92, 59.34};
constexpr int WORLD_CHANNEL_LEVEL = 60;

std::string buttonOf(EChannelId channel) { return "btn_voice_" + std::to_string(static_cast<int>(channel)); }

}  // namespace

ChatIcon::ChatIcon(MainUIModule& view, double downHeight)
    : Component(ResDefine::MAINCHATLAYER_LAYOUT_PATH_MAINCHATLAYER), view_(view) {
  setPosition(0, downHeight - 10);
}

void ChatIcon::setUp() {
  for (const EChannelId channel : CHANNELS) ui.onTap(buttonOf(channel), [this, channel] { pick(channel); });
  listen(EventType::CHAT_LEAVE_GUILD_PUSHDOWN, &ChatIcon::onLeaveGuild);
}

/// Whoever is out of the guild would go on writing to it, and each line would be refused.
void ChatIcon::onLeaveGuild() {
  if (Cache::playerCache().getCurChannel() != ciChannelGuild) return;
  Cache::skillCache().setChatBool(false);  // so that the choice hides the list, whether or not it was open
  pick(ciChannelAll);
}

void ChatIcon::pick(EChannelId channel) {
  PlayerCache& player = Cache::playerCache();
  // Both checks stand before the first change, so a refused tap leaves the channel and the list as
  // they were. Level 60 itself passes.
  if (channel == ciChannelWorld && player.getLevel() < WORLD_CHANNEL_LEVEL)
    return MsgManager::showRollTipsMsg(Lang::ClientTexts("record_voice_need_level"));
  if (channel == ciChannelGuild && player.getGuildId() == 0)
    return MsgManager::showRollTipsMsg(Lang::ClientTexts("no_banghui_tips"));
  player.setCurChannel(channel);
  setSelectVocie(channel);
}

void ChatIcon::setSelectVocie(EChannelId selected) {
  const double* height = SLOT_HEIGHTS;
  for (const EChannelId channel : CHANNELS) {
    const Ptr button = ui.get(buttonOf(channel));
    button->setVisible(channel != selected);
    // With the world channel selected, all gets 240.58, guild 151.92 and danmaku 59.34; the height
    // advances only for a shown button.
    if (channel != selected) button->setPositionY(*height++);
  }
  view_.setSelectVoice(selected);
}
