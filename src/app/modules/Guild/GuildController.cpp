/*
 * Turns the server's guild messages and the windows' events into changes of guildCache and of the
 * windows. Most handlers registered in _onInit follow one path: they store the answer, then
 * refresh the window concerned, so that a window reading the cache finds the new data. Being
 * thrown out, whether reported directly or noticed when the main actor arrives, runs through
 * forgetGuild. A change of post runs through onPostChanged, which drops pending answers and closes
 * windows that the new post has no use for.
 */
#include "app/modules/Guild/GuildController.h"

#include "app/common/langReader.h"
#include "app/gamebase/mvc/EmptyModule.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Chat/ChatEvents.h"
#include "app/modules/Guild/Components/CreateGuild.h"
#include "app/modules/Guild/Components/GuildPocketOpen.h"
#include "app/modules/Guild/Components/GuildRedpocket.h"
#include "app/modules/Guild/Components/GuildWidgets.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/draw/SheetCache.h"

using namespace EventType;
using namespace Protos;
using Cache::guildCache;
using EventDispatcher::dispatchEvent;

namespace {

void refuse(int textId) { MsgManager::showRollTipsMsg(langReader::getString(textId)); }

}  // namespace

// The result is dereferenced at once, so the controller must be registered under ModuleType::GUILD
// before the first call.
GuildController& GuildController::get() {
  return *GameController::getCtrl<GuildController>(ModuleType::GUILD);
}

std::shared_ptr<View> GuildController::_initViewClass() { return pv::make<EmptyModule>(); }

Proxy* GuildController::_initProxyInstance() { return GameProxy::getProxy(ModuleType::GUILD); }

// Handlers given without an event name are told apart by their parameter type, so changing a
// signature changes which message reaches the method.
void GuildController::_onInit() {
  using Self = GuildController;
  pv::SheetCache::load(ResDefine::GUILD_PLIST);
  listen(GUILD_OPEN_CREATE_OR_JOIN_GUILD, &Self::openCreateOrJoinGuild);
  // Forwarded events go straight to the proxy with no step here. Their fields stand in the order
  // of the proxy method's parameters, and as these are all strings, a swap on one side would still
  // compile.
  forward<&GuildProxy::createGuild>(GUILD_CREATE_GUILD);
  forward<&GuildProxy::sendGuildEmail>(GUILD_SEND_EMAIL);
  listen(GUILD_CHECK_NAME, &Self::checkGuildName);
  listen(&Self::onCreateGuild);
  listen(&Self::onGetGuildList);
  listen(&Self::onGetGuildinfo);
  listen(&Self::onGetGuildMember);
  listen(&Self::onGetApplyList);
  listen(&Self::onGuildUpgrade);
  listen(&Self::onGuildMemberOnline);
  listen(&Self::onGetGuildLog);
  listen(&Self::onLeaveGuild);
  listen(&Self::onUpdateGuildInfo);
  listen(&Self::onBeKickout);
  listen(&Self::onMainActor);
  listen(&Self::onSendGuildEmailSucc);
  listen(&Self::onFindGuildResult);
  listen(&Self::onChangeGuildName);
  listen(&Self::onGetFeteInfo);
  listen(&Self::onGetGuildPlayerPocketInfo);
  listen(&Self::onGetGuildPocketInfo);
  listen(&Self::onOpenPocket);
}

// Founding and joining

void GuildController::openCreateOrJoinGuild() {
  // The cache decides which window opens. Each branch sends its request first, but the answer
  // comes later, so the window must cope with what the cache holds now until a handler refreshes
  // it.
  if (guildCache().hasGuild()) {
    getGuildInfo();
    return openDimmedView(UIMap::GUILD_INFO);
  }
  getGuildList();
  openDimmedView(UIMap::JOIN_GUILD);
}

void GuildController::checkGuildName(const GuildCheckName& check) {
  // The name is copied into the callback, because the event behind the reference may be gone when
  // the server answers.
  proxy().CheckGuildName(
      check.guildName, owned([name = check.guildName](const ServerReqCheckGuildNameResult& reply) {
        // The window is looked up when the answer comes. It may have been closed by then, and the
        // cast then gives null.
        const auto window =
            std::dynamic_pointer_cast<CreateGuild>(ModuleManager::getView(UIMap::CREATE_GUILD));
        // Another name may have been typed meanwhile.
        if (window && window->getName() == name) window->updateAccord(reply.result == 0);
      }));
}

void GuildController::onCreateGuild(const ServerAddGuild& reply) {
  // Any error ends the matter here, with the window still open and no guild id stored.
  if (reply.error != 0) return;
  MsgManager::showGainGodsRollTipsMsg(langReader::getString(2082112));  // founded
  // GuildProxy::getGuildPlayerInfo sends the id from the player cache, so it has to be set before
  // anything asks for the members' looks.
  Cache::playerCache().setGuildId(reply.guildId);
  closeView(UIMap::CREATE_GUILD);
  getGuildInfo();
  openDimmedView(UIMap::GUILD_INFO);
}

void GuildController::onGetGuildList(const ServerGuildList& reply) {
  guildCache().addGuildList(reply.guild_list);
  refreshView(UIMap::JOIN_GUILD);
}

void GuildController::onFindGuildResult(const ServerRepFindGuildResult& reply) {
  // An empty result leaves the cached list and the window as they were.
  if (reply.guild_data.empty()) return refuse(2082135);  // no such guild
  guildCache().addGuildList(reply.guild_data);
  refreshView(UIMap::JOIN_GUILD);
}

// The player's guild

void GuildController::onGetGuildinfo(const ServerGuildInfo& info) {
  // The old post has to be compared before setGuildInfo replaces it. With a stored pos of 2 and an
  // arriving pos of 1, onPostChanged(1) runs. An equal pos, or no stored info at all, is no
  // change.
  const auto* before = guildCache().getGuildInfo();
  if (before && before->pos != info.pos) onPostChanged(info.pos);
  guildCache().setGuildInfo(info);
  closeView(UIMap::JOIN_GUILD);
  closeView(UIMap::CREATE_GUILD);
  refreshView(UIMap::GUILD_INFO, GuildInfoUpdate::info);
  refreshView(UIMap::GUILD_EMAIL);
  dispatchEvent(GUILD_INFO_CHANGED, {});
}

void GuildController::onGetGuildMember(const ServerGuildMember& members) {
  // One clearing serves both additions: without it former members would stay, and a second one in
  // between would drop those who are online. The flag tells the two lists apart.
  guildCache().clearMemberList();
  guildCache().addMemberList(members.online_member_data_list, true);
  guildCache().addMemberList(members.offline_member_data_list, false);
  refreshView(UIMap::GUILD_INFO, GuildInfoUpdate::members);
  dispatchEvent(GUILD_MEMBERS_CHANGED, {});
}

void GuildController::onGetApplyList(const ServerJoinApplyMsgList& reply) {
  guildCache().setApplyList(reply.apply_guild_list);
  refreshView(UIMap::GUILD_INFO, GuildInfoUpdate::applications);
}

void GuildController::onGetGuildLog(const ServerSendGuildLog& log) {
  guildCache().setGuildLogList(log.guild_log_list);
  refreshView(UIMap::GUILD_INFO, GuildInfoUpdate::log);
}

void GuildController::onGuildUpgrade(const ServerUpgrade&) { pv::Log::line("the guild has levelled up"); }

void GuildController::onGuildMemberOnline(const ServerNotifyGuildMemberOnLine&) {
  pv::Log::line("a member of the guild is online");
}

void GuildController::onUpdateGuildInfo(const ServerUpdateGuildInfo& update) {
  // The message names only the part that changed. The part itself is requested again and reaches
  // its own handler, and other types are ignored.
  switch (Define::GuildPart{update.type}) {
    case Define::GuildPart::info:
      return getGuildInfo();
    case Define::GuildPart::members:
      return getGuildMemberList();
    case Define::GuildPart::applications:
      return getJoinApplyMsgList();
    default:
      return;
  }
}

void GuildController::onLeaveGuild(const ServerRepLeaveGuild&) {
  // Whoever leaves loses the rights of his post too, so pending answers are dropped and the
  // leader's renaming window closes.
  onPostChanged(Define::number(GuildPost::member));
  closeView(UIMap::GUILD_INFO);
  dispatchEvent(CHAT_LEAVE_GUILD_PUSHDOWN);
}

void GuildController::onBeKickout(const ServerBeKickout&) { forgetGuild(); }

/// The player may have been thrown out during a lost line.
void GuildController::onMainActor(const ServerCreateMainActor& actor) {
  // This also runs for players who never had a guild, so forgetGuild has to work when nothing was
  // stored.
  if (actor.guildId == 0) forgetGuild();
}

void GuildController::forgetGuild() {
  // Emptied before the event goes out, so that its listeners no longer find the old guild.
  guildCache().clear();
  onPostChanged(Define::number(GuildPost::member));
  using enum UIMap;
  for (const UIMap window : {GUILD_FATE_VIEW, GUILD_POCKET_OPEN, GUILD_RED_POCKET_VIEW, GUILD_INFO})
    closeView(window);
  dispatchEvent(CHAT_LEAVE_GUILD_PUSHDOWN);
}

/// Closes what was offered or asked for the sake of the former post. A member who asked to leave would end
/// the guild as its last leader.
void GuildController::onPostChanged(int post) {
  // Drops the functions wrapped by ownedByPost, whether the player rose or fell.
  post_.cancelAll();
  closeView(UIMap::GUILD_OPERATE_VIEW);
  // An officer who is not the leader loses the renaming window but keeps the one for emails.
  if (post != Define::number(GuildPost::leader)) closeView(UIMap::GUILD_CHANGE_NAME);
  if (!GuildWidgets::isOfficer(post)) closeView(UIMap::GUILD_EMAIL);
}

void GuildController::onSendGuildEmailSucc(const ServerRepSendEmail&) {
  // The reply is not read: the moment of its arrival counts as the time of sending.
  guildCache().setEmailTime(ServerTimeCache::timeToSecondTime(pv::Clock::now()));
  closeView(UIMap::GUILD_EMAIL);
}

void GuildController::onChangeGuildName(const ServerRepChangeGuildName& reply) {
  const Define::GuildRenaming result{reply.code};
  // Only success closes the window, so after a refusal the player can try another name.
  if (result == Define::GuildRenaming::changed) closeView(UIMap::GUILD_CHANGE_NAME);
  if (result == Define::GuildRenaming::taken) refuse(2082140);    // a forbidden or taken name
  if (result == Define::GuildRenaming::tooPoor) refuse(2082141);  // too few ingots
}

// Rites and red packets

void GuildController::onGetFeteInfo(const ServerRepFeteInfo& info) {
  guildCache().setFeteInfo(info);
  refreshView(UIMap::GUILD_FATE_VIEW);
}

void GuildController::onGetGuildPlayerPocketInfo(const ServerRepGuildPlayerPacketInfo& info) {
  // Lists and counts are all stored before the single refresh, which tells the window that only
  // the players' part has changed.
  guildCache().setPlayerPocketInfo(info.guildPlayerPacketList);
  guildCache().setPlayerRecordInfo(info.guildPlayerPacketLogs);
  guildCache().setPocketCount({.sent = info.sendCount, .taken = info.obtainCount});
  refreshView(UIMap::GUILD_RED_POCKET_VIEW, GuildRedpocket::Update::playerPocket);
}

void GuildController::onGetGuildPocketInfo(const ServerRepGuildPacketInfo& info) {
  guildCache().setGuildPocketInfo(info.guildPacketList);
  refreshView(UIMap::GUILD_RED_POCKET_VIEW, GuildRedpocket::Update::guildPocket);
}

void GuildController::onOpenPocket(const ServerRepGuildRedPacketMoneyInfo& money) {
  // The amount is not cached. It goes directly to the window and is lost if that is not open.
  refreshView(UIMap::GUILD_POCKET_OPEN, GuildPocketOpen::Money{money.type, money.count});
}
