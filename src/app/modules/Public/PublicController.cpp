/*
 * Connects game-wide events to short handlers, most of which pass the work on. Prompts go to the
 * prompt cache, server errors to the message manager, and a level-up to the SDK record, the player
 * update and the cache in turn. Requests for features the game lacks share one handler that shows
 * a rolling tip. The controller keeps no state of its own, so `_onInit` is where its behaviour is
 * decided.
 */
#include "app/modules/Public/PublicController.h"

#include "app/common/HttpUtil.h"
#include "app/common/langReader.h"
#include "app/globalvar/AgentConfig.h"
#include "app/managers/MsgManager.h"
#include "app/managers/SDKUtil.h"
#include "app/modules/Public/Cache/PromptCache.h"
#include "schema/remote/command.h"
#include "schema/remote/gamepublic.h"

void PublicController::_onInit() {
  listen(Proto::Command::EPublicCommand::ECmdPublicErrorMsg, &PublicController::errorMsgPushDown);
  listen(EventType::PLAYER_LEVEL_UPDATED, &PublicController::playerLevelUpdatedHandler);
  listen(EventType::MONEY_DIAMOND_NOT_ENOUGH, &PublicController::tellTooFewIngots);
  // Buttons for features that the game does not have. A feature that answers one of these takes it out.
  listen(EventType::BEACH_OPEN_ASK_EVENT, &PublicController::tellNotOpen);
  // `tellNotOpen` takes no payload, which lets events with quite different contents share it. If a
  // feature handles its event while the line here remains, the player gets the tip as well.
  listen(EventType::FLOWER_OPEN_GIVE_EVENT, &PublicController::tellNotOpen);
  listen(EventType::GIFT_OPEN_EVENT, &PublicController::tellNotOpen);
  listen(EventType::GUILD_OPEN_BOSS_EVENT, &PublicController::tellNotOpen);
  listen(EventType::MAIL_OUT_WRITE_EVENT, &PublicController::tellNotOpen);
  listen(EventType::MALL_QUICK_SHOP, &PublicController::tellNotOpen);
  listen(EventType::MANOR_OPEN_INNER_MODULE_EVENT, &PublicController::tellNotOpen);
  listen(EventType::MANOR_OTHER_OPEN_MANOR_EVENT, &PublicController::tellNotOpen);
  listen(EventType::MIRROR_OPEN_MODULE_EVENT, &PublicController::tellNotOpen);
  listen(EventType::OPEN_TEAM_MODULE_EVENT, &PublicController::tellNotOpen);
  listen(EventType::PACK_ITEM_SELL, &PublicController::tellNotOpen);
  listen(EventType::PATROL_GOTO_CASTELLAN_EVENT, &PublicController::tellNotOpen);
  listen(EventType::TEAM_APPLY_TEAM_EVENT, &PublicController::tellNotOpen);
  listen(EventType::TEAM_INVITE_PLAYER_EVENT, &PublicController::tellNotOpen);
  listen(EventType::TITLE_UPGRADE, &PublicController::tellNotOpen);
  listen(EventType::TREASURE_GOTO_TRANSFER_EVENT, &PublicController::tellNotOpen);
  listen(EventType::TREASURE_USE_MAP_EVENT, &PublicController::tellNotOpen);
  // First, so that others find the prompt cache as it is then.
  listen(EventType::PUBLIC_ADD_PROMPT, &PublicController::addPrompt, 10);
  listen(EventType::PUBLIC_REMOVE_PROMPT, &PublicController::removePrompt, 10);
}

// Neither changes nor filters the error: the code and the message both go to the message manager,
// which decides what to show.
void PublicController::errorMsgPushDown(const Proto::Public::SErrorMsg& error) {
  MsgManager::systemException(error.code, error.message);
}

// Takes no level from the event. The cache comes last and dispatches prompts that were added
// earlier, since an icon that appears with the new level has missed their first dispatch.
void PublicController::playerLevelUpdatedHandler() {
  SDKUtil::recordRoleInfo(AgentConfig::SDK_RECORD_LEVEL_UPDATE);
  HttpUtil::updatePlayer();
  Cache::promptCache().updateDelayInfo();
}

// too few ingots
void PublicController::tellTooFewIngots() { MsgManager::showRollTipsMsg(langReader::getString(2082141)); }

// not open yet
void PublicController::tellNotOpen() { MsgManager::showRollTipsMsg(langReader::getString(110804)); }

// Runs with priority 10, as does the removal, so a listener of the same event that asks the cache
// sees the change already made.
void PublicController::addPrompt(const EventType::PublicAddPrompt& prompt) {
  Cache::promptCache().addPrompt(prompt);
}
void PublicController::removePrompt(const EventType::PublicRemovePrompt& prompt) {
  Cache::promptCache().removePrompt(prompt);
}
