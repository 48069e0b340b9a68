/*
 * Connects the game's events and the server's messages with the friend proxy and the friend cache.
 * Requests go from an event to the proxy, and answers come back as messages whose handlers store
 * them in the cache, which then tells the windows. A few handlers also switch notices, show tips
 * or open windows, and there the order of the steps matters.
 */
#include "app/modules/FirendSystem/FirendSystemController.h"

#include "app/common/Lang.h"
#include "app/common/StringUtil.h"
#include "app/gamebase/mvc/EmptyModule.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Chat/ChatEvents.h"
#include "app/modules/MainUI/MainUIEvents.h"
#include "app/modules/Player/MenuEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "engine/draw/SheetCache.h"

using namespace EventType;
using namespace Protos;
using Cache::firendSystemCache;
using EventDispatcher::dispatchEvent;

FirendSystemController& FirendSystemController::get() {
  return *GameController::getCtrl<FirendSystemController>(ModuleType::FIREND);
}

std::shared_ptr<View> FirendSystemController::_initViewClass() { return pv::make<EmptyModule>(); }
Proxy* FirendSystemController::_initProxyInstance() { return GameProxy::getProxy(ModuleType::FIREND); }

void FirendSystemController::_onInit() {
  using Self = FirendSystemController;
  // The sheet is loaded at the start, before any event can open one of the windows.
  pv::SheetCache::load(ResDefine::FIREND_PLIST);
  listen(FIREND_OPEN_VIEW, &Self::openView);
  // A forwarded event goes straight to the proxy. Those with a method of this class need another
  // step, such as a change to the cache or a different form of the request.
  forward<&FirendSystemProxy::reqRefreshRecommendList>(RECOMMEND);
  forward<&FirendSystemProxy::getAllFirendList>(REGIST_ALLFIREND);
  forward<&FirendSystemProxy::allRefuse>(ALLREFUSE_FIREND);
  forward<&FirendSystemProxy::search>(SEARCH_FIREND);
  forward<&FirendSystemProxy::addFirend>(ADD_FIREND);
  forward<&FirendSystemProxy::delFriend>(DELETE_FIREND);
  listen(ADDRESBACK_FIREND, &Self::answer);
  forward<&FirendSystemProxy::addBlack>(ADDBLACK_FIREND);
  forward<&FirendSystemProxy::delBlack>(DELBLACK_FIREND);
  forward<&FirendSystemProxy::reqLike>(SENDLIKEID);
  forward<&FirendSystemProxy::privateChat>(CHATWITHFIREND);
  forward<&FirendSystemProxy::searchFriendInfo>(SEARCHFRIEND);
  listen(LOOK_INFO_OPEN_MODULE_EVENT, &Self::lookAt);
  listen(FRIEND_APPLY_FRIEND, &Self::addByName);
  listen(FRIEND_ADD_IN_BACK_LIST, &Self::addBlackByName);

  // No event is named here; the parameter type of the handler decides which message it gets.
  listen(&Self::onList);
  listen(&Self::onNewFriend);
  listen(&Self::onDeleted);
  listen(&Self::onApplication);
  listen(&Self::onFound);
  listen(&Self::onRecommended);
  listen(&Self::onLoginOrOut);
  listen(&Self::onBlocked);
  listen(&Self::onUnblocked);
  listen(&Self::onPrivateLine);
  listen(SHOW_NOTIFICATION_FLAG, &Self::onNews);
  listen(&Self::onHistory);
  listen(&Self::onDetails);
}

// Requests

void FirendSystemController::openView() {
  // The window does not wait for an answer: it opens with what the cache holds, and
  // `onRecommended` brings newer players later.
  clientRecommend();
  openDimmedView(UIMap::FIREND_LIST);
}

// An accepted applicant stays until the server tells of the new friend.
void FirendSystemController::answer(const AddresbackFirend& answer) {
  // Dropping the last application also hides the notice, without waiting for the server.
  if (!answer.agree) firendSystemCache().deleteApplyInfo(answer.actorId);
  proxy().addResBack(answer);
}

void FirendSystemController::lookAt(const LookInfoOpenModuleEvent& player) {
  // No window opens yet; that happens in `onDetails` once the reply has come.
  proxy().searchFriendInfo(player.actorId);
}

void FirendSystemController::addByName(const FriendApplyFriend& player) {
  // Only the name is known here, whereas the player's details window sends an id with the same
  // kind of request.
  proxy().addFirend({.name = player.name});
}

void FirendSystemController::addBlackByName(const FriendAddInBackList& player) {
  proxy().addBlack({.name = player.name});
}

// Answers

void FirendSystemController::onList(const ServerFriendSendList& lists) {
  firendSystemCache().setFirendList(lists.friend_list);
  firendSystemCache().setApplyList(lists.apply_list);
}

void FirendSystemController::onNewFriend(const ServerAddFriendOK& message) {
  firendSystemCache().addFirendInfo(message.fData);
  // The application is settled, whichever side had asked for the friendship.
  firendSystemCache().deleteApplyInfo(message.fData.actorId);
}

void FirendSystemController::onDeleted(const ServerDelFriend& message) {
  firendSystemCache().delFirendInfo(message.actorId);
  firendSystemCache().deleteApplyInfo(message.actorId);
}

void FirendSystemController::onApplication(const ServerSendReq& request) {
  // The cache only ever hides this notice, when the last application goes, so it has to be
  // switched on here.
  dispatchEvent(SHOW_ADDFRIEND, {.shown = true});
  firendSystemCache().setOtherApplyList(request);
}

void FirendSystemController::onFound(const ServerSearch& result) {
  constexpr int FOUND = 1;
  // A failed search leaves the player found before in the cache.
  if (result.result != FOUND) return MsgManager::showRollTipsMsg(Lang::ClientTexts("searchNotFriend"));
  firendSystemCache().setSearchData(result);
}

void FirendSystemController::onRecommended(const ServerRepRecommentList& reply) {
  // The count is stored first, so that the announcement made by `setRecommendList` shows the new
  // list and the new count together.
  firendSystemCache().setRecommendCount(reply.count, reply.nextTime);
  firendSystemCache().setRecommendList(reply.recommend_list);
}

void FirendSystemController::onLoginOrOut(const ServerLoginOrOut& message) {
  // This concerns any partner in a conversation, friend or not; the tip below is for friends
  // alone.
  firendSystemCache().setPartnerOnline(message.actorId, message.isOnline == 1);
  const auto* known = firendSystemCache().getFriendInfoById(message.actorId);
  // Values above 1 count as offline in the conversation but give no tip; 1 announces a login and 0
  // a logout.
  if (!known || message.isOnline > 1) return;
  const char* text = message.isOnline == 1 ? "friend_onLine" : "friend_offLine";
  MsgManager::showGainGodsRollTipsMsg(Lang::ClientTexts(text, literal(known->name)));
}

void FirendSystemController::onBlocked(const ServerAddBlackOK& player) {
  firendSystemCache().addBlackInfo({player.actorId, player.name});
  // Blocking a player also settles an application that is still waiting.
  firendSystemCache().deleteApplyInfo(player.actorId);
}

void FirendSystemController::onUnblocked(const ServerDelBlack& player) {
  firendSystemCache().delBlackInfo(player.actorId);
}

void FirendSystemController::onPrivateLine(const ServerPrivateChat& line) {
  // Only a line without a partnerId, whose sender is the partner, raises the notice. It goes up
  // before the line is stored: a window that reads the line at once makes `onNews` hide the
  // notice, and raising it afterwards would leave it on.
  if (line.partnerId == 0) dispatchEvent(SHOW_CHATFRIEND, {.shown = true});
  firendSystemCache().setChatWithOnlyData(line);
}

void FirendSystemController::onNews(const ShowNotificationFlag& news) {
  // This merely switches the notice off, once no private conversation is unread. News of other
  // channels is ignored.
  if (news.channelType == ChatType::EChatTypePrivate && !news.isShow)
    dispatchEvent(SHOW_CHATFRIEND, {.shown = false});
}

void FirendSystemController::onHistory(const ServerRepHistoryChatInfo& history) {
  firendSystemCache().setChatWithData(history.chat_list);
}

void FirendSystemController::onDetails(const ServerRepGetRoleResult& details) {
  // The details must be stored before the window opens, since its `setUp` takes them from the
  // cache.
  firendSystemCache().setFriendAllInfo(details);
  closeView(UIMap::SEARCH_FIREND);  // of whom an impatient player has tapped before
  openDimmedView(UIMap::SEARCH_FIREND);
}
