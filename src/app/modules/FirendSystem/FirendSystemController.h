#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/modules/FirendSystem/FirendSystemCache.h"
#include "app/modules/FirendSystem/FirendSystemProxy.h"
#include "schema/binary/chat.h"

/// Sends what the friends' windows and other players' menus ask for, and stores what the server tells. The
/// main interface blinks for a new application, and for a private line until it was read.
class FirendSystemController : public Controller {
 public:
  static FirendSystemController& get();

  void clientRecommend() { proxy().reqRecommendList(); }

 private:
  std::shared_ptr<View> _initViewClass() override;
  Proxy* _initProxyInstance() override;
  void _onInit() override;
  FirendSystemProxy& proxy() { return getProxy<FirendSystemProxy>(); }

  // Requests
  void openView();
  void answer(const EventType::AddresbackFirend& answer);
  void lookAt(const EventType::LookInfoOpenModuleEvent& player);
  void addByName(const EventType::FriendApplyFriend& player);
  void addBlackByName(const EventType::FriendAddInBackList& player);

  // Answers
  void onList(const Protos::ServerFriendSendList& lists);
  void onNewFriend(const Protos::ServerAddFriendOK& message);
  void onDeleted(const Protos::ServerDelFriend& message);
  void onApplication(const Protos::ServerSendReq& request);
  void onFound(const Protos::ServerSearch& result);
  void onRecommended(const Protos::ServerRepRecommentList& reply);
  void onLoginOrOut(const Protos::ServerLoginOrOut& message);
  void onBlocked(const Protos::ServerAddBlackOK& player);
  void onUnblocked(const Protos::ServerDelBlack& player);
  void onPrivateLine(const Protos::ServerPrivateChat& line);
  /// All private lines were read.
  void onNews(const EventType::ShowNotificationFlag& news);
  void onHistory(const Protos::ServerRepHistoryChatInfo& history);
  void onDetails(const Protos::ServerRepGetRoleResult& details);
};
