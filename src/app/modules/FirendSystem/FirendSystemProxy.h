/*
 * Declares the friends' requests, which take either a bare id or the whole event that asked for
 * them.
 */
#pragma once

#include "app/gamebase/mvc/Proxy.h"
#include "app/modules/FirendSystem/FirendSystemEvents.h"

/// Sends the requests of the friends. It checks nothing.
class FirendSystemProxy : public Proxy {
 public:
  void reqRecommendList();
  void reqRefreshRecommendList();
  void getFirendListInfo();
  /// Accepts all applications.
  void getAllFirendList();
  void allRefuse();
  void addFirend(const EventType::AddFirend& player);
  // Answers a single application, while `getAllFirendList` and `allRefuse` settle all at once.
  void addResBack(const EventType::AddresbackFirend& answer);
  void addBlack(const EventType::AddblackFirend& player);
  void delFriend(std::int64_t actorId);
  void delBlack(std::int64_t actorId);
  void search(const EventType::SearchFirend& wanted);
  void reqLike(std::int64_t actorId);
  // The event must be complete, since nothing is added to it on the way.
  void privateChat(const EventType::Chatwithfirend& line);
  void searchFriendInfo(std::int64_t actorId);
  void searchReqGetKnightInfo(int knightId);
};
