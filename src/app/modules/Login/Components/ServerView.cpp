/*
 * Asks for the server list when it opens, shows a waiting sign meanwhile, and swaps the sign for
 * rows once the list is there. The list itself travels through the cache; the event only tells
 * that it has been updated. A tap on a row stores that server as the one to log in to, announces
 * the change and returns to the login form.
 */
#include "app/modules/Login/Components/ServerView.h"

#include "app/common/HttpUtil.h"
#include "app/common/langReader.h"
#include "app/gamebase/mvc/Component.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/SpxSprite.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Login/Config.h"
#include "app/modules/Login/LoginCache.h"

using EventDispatcher::dispatchEvent;

namespace {

void choose(const LoginCache::Server& server) {
  Cache::loginCache().setLoginServerInfo(server);
  dispatchEvent(EventType::LOGIN_HTTP_UPDATE_LOGIN_INFO);
  Config::enter(LoginView::module_login_view);
}

void fillRow(const Layout& row, const LoginCache::Server& server) {
  const std::string state = server.record["state"].toText();
  const bool hasRole = server.record["roleInfo"].size() > 0;
  row.root()->setName("server_" + std::to_string(server.id()));
  row.setText("server_name", server.name());
  // State "2" shows only `state_2`; a value other than these three hides all the badges.
  for (const std::string badge : {"1", "2", "3"}) row.setVisible("state_" + badge, state == badge);
  row.setVisible("server_role", hasRole);
  row.setVisible("sever_bg_2", hasRole);
  row.setVisible("server_item", !hasRole);
  row.setVisible("server_newServer", false);
  row.setVisible("sever_bg_3", server.id() == Cache::loginCache().getCurSelectServerId());
  // The server is copied into the handler, because the cached list may be replaced while the row
  // can still be tapped.
  row.onTap([server] { choose(server); });
}

pv::Node::Ptr newWaitingSign() {
  const auto sign = pv::make<pv::Node>();
  sign->addChild(PVUI::newLabel({.y = -10,
                                 .anchorPoint = PVUI::POINT_CENTER,
                                 .text = langReader::getString(101085),  // fetching the list
                                 .style = {.size = 21, .color = pv::parseColor("#a4beff")}}));
  sign->addChild(PVUI::newSpxSprite(
      {.y = 40, .src = ResManager::getRes(ResType::CHAT, "voice_action"), .action = "yysc", .scale = 0.35}));
  return sign;
}

class ServerView : public Component {
 public:
  ServerView() : Component(ResDefine::SERVER_LAYOUT_PATH_SERVER) {}

 private:
  void setUp() override {
    ui.centre();
    ui.onTap("close", [] { Config::enter(LoginView::module_login_view); });
    ui.setChild("waiting", newWaitingSign());
    // Registered before the request below goes out, so that an answer that comes at once is not
    // missed.
    listen(EventType::LOGIN_SERVER_LIST_UPDATED, &ServerView::showServers);

    // Captures nothing of the view, so it can still run after the view has closed.
    const auto failed = [] {
      dispatchEvent(EventType::LOGIN_SHOW_TIPS, {langReader::getString(101079)});  // no server information
    };
    dispatchEvent(EventType::LOGIN_HTTP_SERVERLIST, {{.onFailed = failed}});
    HttpUtil::reportStep(ReportStepType::STEP_7);
  }

  void showServers() {
    ui.setChild("waiting", nullptr);
    // Only the first element of `serverList` is turned into rows, all of the same height.
    ui.setRows("ScrollView", Cache::loginCache().getServerList().serverList.front(),
               {.layout = ResDefine::SERVER_LAYOUT_PATH_SERVER_ITEM, .height = 120, .left = 10}, fillRow);
  }
};

}  // namespace

pv::Node::Ptr newServerView() { return pv::make<ServerView>(); }
