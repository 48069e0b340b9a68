#include "app/modules/Login/Components/ServerView.h"

#include "app/common/HttpUtil.h"
#include "app/common/langReader.h"
#include "app/gamebase/mvc/Listener.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/SpxSprite.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Login/Config.h"
#include "app/modules/Login/LoginCache.h"
#include "engine/layout/LayoutFile.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/ScrollView.h"

using namespace pv;

namespace {

constexpr double rowHeight = 120, listWidth = 500;
constexpr std::size_t fewestRows = 6;

void enterLoginView() { Config::enter(LoginView::module_login_view); }

void choose(const LoginCache::Server& server) {
  Cache::loginCache().setLoginServerInfo(server);
  EventDispatcher::dispatchEvent(EventType::LOGIN_HTTP_UPDATE_LOGIN_INFO);
  enterLoginView();
}

Node::Ptr newRow(const LoginCache::Server& server) {
  const auto row = LayoutFile::load(ResDefine::SERVER_LAYOUT_PATH_SERVER_ITEM);
  const auto part = [&](const char* name) { return LayoutFile::child(name, row); };
  const std::string state = server.record["state"].toText();
  for (const char* badge : {"1", "2", "3"})
    part((std::string("state_") + badge).c_str())->setVisible(state == badge);
  const bool hasRole = server.record["roleInfo"].size() > 0;
  part("server_role")->setVisible(hasRole);
  part("sever_bg_2")->setVisible(hasRole);
  part("server_item")->setVisible(!hasRole);
  part("server_newServer")->setVisible(false);
  part("sever_bg_3")->setVisible(server.id() == Cache::loginCache().getCurSelectServerId());
  LayoutFile::child<pv::Label>("server_name", row)->setString(server.name());
  return row;
}

/// Fills itself when the list comes.
class ServerView : public Node, public Listener {
 public:
  void build() override {
    view_ = LayoutFile::load(ResDefine::SERVER_LAYOUT_PATH_SERVER);
    view_->setAnchorPoint({0.5, 0.5});
    view_->setPosition(winSize().width / 2, winSize().height / 2);
    addChild(view_);
    LayoutFile::child<pv::Button>("close", view_)->onClick([](Widget&) { enterLoginView(); });
  }

 private:
  void entered() override {
    const Size size = view_->getContentSize();
    waiting_ = make<Node>();
    waiting_->setPosition(size.width / 2, size.height / 2);
    waiting_->addChild(PVUI::newLabel({.y = -10,
                                       .anchorPoint = PVUI::POINT_CENTER,
                                       .text = langReader::getString(101085),
                                       .style = {.size = 21, .color = parseColor("#a4beff")}}));
    waiting_->addChild(PVUI::newSpxSprite({.y = 40,
                                           .src = ResManager::getRes(ResType::CHAT, "voice_action"),
                                           .action = "yysc",
                                           .scale = 0.35}));
    view_->addChild(waiting_);
    listen(EventType::LOGIN_SERVER_LIST_UPDATED, &ServerView::fill);
    EventDispatcher::dispatchEvent(EventType::LOGIN_HTTP_SERVERLIST, {{.onFailed = [] {
                                     EventDispatcher::dispatchEvent(EventType::LOGIN_SHOW_TIPS,
                                                                    {langReader::getString(101079)});
                                   }}});
    HttpUtil::reportStep(ReportStepType::STEP_7);
  }
  void exited() override { unlistenAll(); }

  void fill() {
    removeNode(waiting_);
    const auto scroll = LayoutFile::child<pv::ScrollView>("ScrollView", view_);
    scroll->removeAllChildren();
    const auto& servers = Cache::loginCache().getServerList().serverList.front();
    const double height = rowHeight * static_cast<double>(std::max(servers.size(), fewestRows));
    scroll->setInnerContainerSize({listWidth, height});
    double y = height;
    for (const auto& server : servers) {
      y -= rowHeight;
      const auto row = newRow(server);
      row->setPosition(10, y);
      scroll->addChild(row);
      const auto area = make<Widget>();
      area->setName("server_" + std::to_string(server.id()));
      area->setAnchorPoint({0, 0});
      area->setContentSize({listWidth - 20, rowHeight - 10});
      area->setTouchEnabled(true);
      area->onClick([server](Widget&) { choose(server); });
      row->addChild(area);
    }
  }

  Node::Ptr view_, waiting_;
};

}  // namespace

Node::Ptr newServerView() { return make<ServerView>(); }
