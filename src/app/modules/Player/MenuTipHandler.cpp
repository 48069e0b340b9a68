/*
 * Turns a chosen menu entry into the event or call that carries it out. The handler accepts a map
 * entity or a player card, brings both to the form of a card and passes it on with the level. A
 * single switch then picks the action by type, and only the marriage proposal has conditions of
 * its own.
 */
#include "app/modules/Player/MenuTipHandler.h"

#include "app/common/langReader.h"
#include "app/gamebase/map/EntityUtil.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/queries/MarryQueries.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Chat/ChatEvents.h"
#include "app/modules/FirendSystem/FirendSystemCache.h"
#include "app/modules/Guild/GuildController.h"
#include "app/modules/Player/MenuEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/ToolTip/ToolTipEvents.h"

namespace MenuTipHandler {
namespace {

using namespace EventType;
using EventDispatcher::dispatchEvent;
using Proto::BroadCast::SEntityInfo;
using Proto::Public::SPublicMiniPlayer;

// Each failed condition shows its message and returns, so the marriage module opens only for an
// unmarried player who proposes to a friend.
void propose(const SPublicMiniPlayer& player) {
  if (featureQueries<MarryQueries>().isMarry())
    return MsgManager::showRollTipsMsg(langReader::getString(2080119));  // married already
  if (!Cache::firendSystemCache().isFriend(player))
    return MsgManager::showRollTipsMsg(langReader::getString(2080118));  // only friends can marry
  openModule(ModuleType::MARRY, {.values = ModulePage{.key = 1}});
  dispatchEvent(MARRY_PROPOSE_OPEN, {player});
}

/// `level` is apart since the card holds it in one byte.
void act(MenuTipType type, const SPublicMiniPlayer& player, int level) {
  using enum MenuTipType;
  // The actions identify the player in different ways: mail, friend request and block list by
  // name, team actions by entity id, the guild invitation by the number inside that id, and chat,
  // flowers and marriage by the whole card. A type without a case ends in the default and has no
  // effect.
  switch (type) {
    case CHECK_INFO:
      // The level comes from the parameter and not from the card. The player is reported as online
      // without a check, since neither kind of data is asked for it here.
      return dispatchEvent(LOOK_INFO_OPEN_MODULE_EVENT,
                           {.entityId = player.entityId,
                            .actorId = MapDefines::EntityUtil::getActorId(player),
                            .level = level,
                            .online = true});
    case PRIVATE_CHAT:
      return dispatchEvent(OPEN_CHAT_VIEW, {.viewType = ChatConfig::privateChatView, .miniPlayer = player});
    case SEND_EMAIL:
      return dispatchEvent(MAIL_OUT_WRITE_EVENT, {player.name});
    case SEND_FLOWER:
      return dispatchEvent(FLOWER_OPEN_GIVE_EVENT, {.miniPlayer = player});
    case MAKE_TEAM:
      return dispatchEvent(TEAM_INVITE_PLAYER_EVENT, {.entityId = player.entityId});
    case APPLY_TEAM:
      return dispatchEvent(TEAM_APPLY_TEAM_EVENT, {player.entityId});
    case MAKE_FRIEND:
      return dispatchEvent(FRIEND_APPLY_FRIEND, {player.name});
    case DEFRIEND:
      return dispatchEvent(FRIEND_ADD_IN_BACK_LIST, {player.name});
    case GUILD_INVITE:
      return GuildController::get().invitePlayer(player.entityId.id);
    case MARRY_PROPOSE:
      return propose(player);
    default:
      return;
  }
}

}  // namespace

void handler(const ManuItemTip& args) {
  // The level is read from the entity itself, as one byte ends at 255 and a level of 300 would not
  // survive in the card. If the variant holds no player, neither branch runs.
  if (const auto* entity = std::get_if<SEntityInfo>(&args.data))
    act(args.type, MapDefines::EntityUtil::toSPublicMiniPlayer(*entity), entity->level);
  else if (const auto* card = std::get_if<SPublicMiniPlayer>(&args.data))
    act(args.type, *card, card->level);
}

}  // namespace MenuTipHandler
