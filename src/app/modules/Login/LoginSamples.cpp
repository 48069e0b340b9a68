/*
 * Opens pieces of the login from rows of the test window. The server list takes its servers from
 * fixed samples and goes, like the preload layer, straight into the window layer. The main roles
 * and the career choice need a real account: they go back to the login screen, where a helper node
 * logs in again and opens the piece only once the role list has arrived. The last row clears a
 * flag and returns to the login.
 */
#include "app/modules/Login/LoginSamples.h"

#include "app/gamebase/mvc/Component.h"
#include "app/gamebase/mvc/Controller.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/ControlButton.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/MaskLayer.h"
#include "app/gamebase/pvui/basic/TileList.h"
#include "app/managers/FlowManager.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Login/Components/MainRoleList.h"
#include "app/modules/Login/Components/PreloadLayer.h"
#include "app/modules/Login/Components/ServerWidgets.h"
#include "app/modules/Login/Config.h"
#include "engine/scene/Scene.h"

using namespace pv;
using Server = LoginCache::Server;

namespace {

/// Covers the screen until its button is tapped.
Node::Ptr newCover() {
  const Node::Ptr cover = PVUI::newMaskLayer({.alpha = 0.85});
  // The button is a child of the cover, so its callback holds a raw pointer. A shared one would
  // make a ring in which the cover keeps itself alive.
  cover->addChild(PVUI::newButton({.x = winSize().width - 90,
                                   .y = winSize().height - 94,
                                   .text = "关闭",
                                   .onClick = [cover = cover.get()] { cover->removeFromParent(); }}),
                  1);
  return cover;
}

/// One list for each region, with every state among them.
std::vector<std::vector<Server>> sampleServers() {
  using enum ServerStatus;
  // Builds a server from the same Json fields that a real entry is read by. Without a role,
  // `roleInfo` is an empty Json.
  const auto server = [](int id, const char* name, ServerStatus status, const Json& role = {}) {
    return Server{Json()
                      .set("serverid", id)
                      .set("servername", name)
                      .set("status", static_cast<int>(status))
                      .set("roleInfo", role)};
  };
  const Json role = Json().set("career", 3).set("name", "汀上客").set("level", 40);
  // The order matters: the lists match the three tabs, and `setUp` takes the first server of the
  // first list (25) as the recommended one and the last (20), which has a role, as the last login.
  return {{server(25, "听雪", server_state_recommended), server(24, "望川", server_state_smooth),
           server(23, "归帆", server_state_smooth), server(22, "芦汀", server_state_fixed),
           server(21, "白石", server_state_hot), server(20, "汀上", server_state_hot, role)},
          {server(21, "白石", server_state_hot), server(20, "汀上", server_state_hot, role)},
          {server(1, "渡口", server_state_smooth)}};
}

/// The server list by regions, and below it the server-info button.
class RegionSample : public Component {
  void setUp() override {
    constexpr double width = 730, height = 520, listTop = 440;
    // The sample is added directly to its cover, so closing the window removes the parent, and
    // with it the cover and this component.
    const auto window = PVUI::newWindow({.y = winSize().height / 2 + 80,
                                         .width = width,
                                         .height = height,
                                         .style = ServerWidgets::win_style(),
                                         .onClose = [this] { getParent()->removeFromParent(); }});
    addChild(window);
    window->addChild(PVUI::newLabel({.x = width / 2,
                                     .y = height - 36,
                                     .anchorPoint = PVUI::POINT_CENTER,
                                     .text = "选择服务器",
                                     .style = ServerWidgets::font_server_title()}));
    // Starts without text; `showState` fills it when a server is selected.
    state_ = PVUI::newLabel({.x = width - 30,
                             .y = 115,
                             .anchorPoint = PVUI::POINT_RIGHT_CENTER,
                             .style = ServerWidgets::font_recommended()});
    window->addChild(state_);
    list_ = PVUI::newTileList<Server>(
        {.x = 172,
         .y = listTop,
         .height = 280,
         .anchorPoint = PVUI::POINT_LEFT_TOP,
         .colCount = 2,
         .itemRowGap = 10,
         .itemColGap = 10,
         .itemTemplate = ServerWidgets::serverItemTemplate,
         .onSelectedIndexChange = [this](const auto& change) { showState(change.selected.value); }});
    window->addChild(list_);
    // The list gets its servers only through `showRegion`, which this callback runs. That method
    // uses both `list_` and `state_`, so both are made before the tab bar.
    window->addChild(
        PVUI::newTabBar({.x = 22,
                         .y = listTop,
                         .anchorPoint = PVUI::POINT_LEFT_TOP,
                         .dataProvider = {"新服", "火爆", "合服"},
                         .direction = PVUI::TABBAR_DIRECTION_VL,
                         .itemWidth = 136,
                         .itemHeight = 60,
                         .style = ServerWidgets::server_area_style(),
                         .onChange = [this](PVUI::TabBar&, int region, auto&&...) { showRegion(region); }}));

    const auto recommended = ServerWidgets::newRecommendNode({.x = 176, .y = 115});
    recommended->setText(servers_.front().front().name());
    window->addChild(recommended);
    const auto lastLogin = ServerWidgets::newLastLoginNode({.x = 176, .y = 55});
    lastLogin->updateByInfo(servers_.front().back().roleInfo());
    window->addChild(lastLogin);
    addServerInfoButton();
  }

  void addServerInfoButton() {
    const auto face = ServerWidgets::newServerInfoFace();
    face->updateStatus(101085);  // fetching the server list
    face->updateServerInfo();
    // The button holds the face, so the callback keeps only a raw pointer to it. A tap makes the
    // face work out its display again.
    addChild(PVUI::newControlButton({.x = winSize().width / 2,
                                     .y = winSize().height / 2 - 280,
                                     .anchorPoint = PVUI::POINT_CENTER,
                                     .curFaceNode = face,
                                     .onClick = [face = face.get()] { face->updateServerInfo(); }}));
  }

  // Tabs count from 1 and the lists from 0, so tab 3 shows `servers_[2]`. A number outside 1 to 3
  // makes `at` throw. The state text is emptied because it belonged to a server of the region
  // shown before.
  void showRegion(int region) {
    list_->setDataProvider(servers_.at(static_cast<std::size_t>(region - 1)), true);
    showState(std::nullopt);
  }

  // Without a server, as when nothing is selected, the text is empty.
  void showState(const std::optional<Server>& server) {
    state_->setString(server ? ServerWidgets::stateText(server->status()) : "");
  }

  // Filled when the component is constructed, so it is ready when `setUp` reads its first list.
  const std::vector<std::vector<Server>> servers_ = sampleServers();
  std::shared_ptr<PVUI::TileList<Server>> list_;
  std::shared_ptr<PVUI::Label> state_;
};

/// Shows the preload layer for a moment, since it has no button.
class PreloadSample : public Component {
  // This node draws nothing itself. It is in the layer only to carry the timer that closes the
  // preload layer and then removes the node.
  void setUp() override {
    PreloadLayer::show();
    scheduleOnce(3, [this] {
      PreloadLayer::close();
      removeFromParent();
    });
  }
};

/// Logs in again, and calls back when the account's roles are listed.
class Relogin : public Component {
 public:
  explicit Relogin(std::function<void(Node& screen)> onListed) : onListed_(std::move(onListed)) {}

 private:
  // Listens before it asks for the login, so that the answer cannot come too early to be heard.
  // The node then waits for whichever is first, the role list or the timer; both remove it.
  void setUp() override {
    listen(&Relogin::onSelectActorList);
    scheduleOnce(5, [this] { removeFromParent(); });  // the login has failed
    EventDispatcher::dispatchEvent(EventType::LOGIN_COMMON, {LoginCommand::login});
  }

  // The callback runs before the removal: it needs the parent, which is the login screen, and the
  // removal may destroy this node together with `onListed_`.
  void onSelectActorList(const Protos::ServerSelectActorList&) {
    onListed_(*getParent());
    removeFromParent();
  }

  std::function<void(Node& screen)> onListed_;
};

/// Opens a piece on the login screen: those that create or enter a role must not do so in a running game.
void openOnLogin(std::function<void(Node& screen)> open) {
  // Goes back first, so that the view fetched next is that of the login just opened. As a child of
  // that screen, the waiting node also goes when the screen goes.
  FlowManager::backToLogin();
  const auto screen = GameController::getCtrl(ModuleType::LOGIN)->getView()->getRealView();
  screen->addChild(make<Relogin>(std::move(open)));
}

// Needs no login, since its servers are samples, and so it can open over a running game.
void showRegions() {
  const auto cover = newCover();
  cover->addChild(make<RegionSample>());
  LayerManager::add2WindowLayer(cover);
}

// Runs once the roles are listed. The cover is added to the login screen, not to the window layer,
// so it does not outlive that screen.
void showMainRoles(Node& screen) {
  const auto cover = newCover();
  cover->setName("main_roles");
  cover->addChild(newMainRoleList({.x = winSize().width / 2, .y = winSize().height / 2}));
  screen.addChild(cover);
}

// Takes the screen only to fit `openOnLogin`; the view is entered through the login's own
// configuration.
void showCareers(Node&) { Config::enter(LoginView::module_career_role_view); }

}  // namespace

void addLoginSamples(Feature& feature) {
  feature.testRow("分区选服", showRegions);
  feature.testRow("主角色", [] { openOnLogin(showMainRoles); });
  feature.testRow("选择职业", [] { openOnLogin(showCareers); });
  feature.testRow("预加载", [] { LayerManager::add2WindowLayer(make<PreloadSample>()); });
  // The flag is cleared before the return, so that the login screen already starts with it false.
  feature.testRow("启动标志", [] {
    FlowManager::setISPlayNotice(false);
    FlowManager::backToLogin();
  });
}
