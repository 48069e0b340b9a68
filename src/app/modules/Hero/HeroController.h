#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/modules/Hero/HeroCache.h"
#include "app/modules/Hero/HeroProxy.h"

class HeroModule;

/// Turns the events of the knight screens into requests, stores what the server reports, and refreshes the
/// screens that show knights.
class HeroController : public Controller {
  std::shared_ptr<View> _initViewClass() override;
  Proxy* _initProxyInstance() override;
  void _onInit() override;
  /// Null while the knight window is closed.
  HeroModule* window() const;

  /// Sends a request that is answered with the comments on its knight.
  template <class Request, void (HeroProxy::*send)(const Request&, const HeroProxy::OnComments&)>
  void askForComments(const Request& request) {
    commentedKnight_ = request.id;
    (getProxy<HeroProxy>().*send)(request, owned([this, id = request.id](const auto& reply) {
                                    showComments({id, reply.commentList});
                                  }));
  }
  void showComments(HeroCache::Comments comments);
  /// A list that comes unasked doesn't say whom it is about.
  void _RspCommentData(const Protos::ServerRspCommentData& unasked);

  void HeroMessagePushDown(const Protos::ServerRspKnightErrantList& message);
  void _sendHeroInfo(const Protos::ServerSendKnightErrantInfo& message);
  void _UpdataHeroList();
  void showEffectView();

  int commentedKnight_ = 0;  // whose comments were opened last
};
