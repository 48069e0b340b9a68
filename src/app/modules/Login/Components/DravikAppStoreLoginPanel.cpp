#include "app/modules/Login/Components/DravikAppStoreLoginPanel.h"

#include "app/common/langReader.h"
#include "app/gamebase/mvc/Listener.h"
#include "app/globalvar/AgentConfig.h"
#include "app/managers/FileCacheManager.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Login/Components/SmallComponent.h"
#include "app/modules/Login/LoginCache.h"
#include "app/modules/Login/LoginEvents.h"
#include "engine/core/Runtime.h"
#include "engine/files/Json.h"

using namespace pv;

namespace DravikAppStoreLoginPanel {
namespace {

constexpr const char* accountKey = "appstore_account_info";
constexpr double width = 480, height = 350;

/// The password is never kept.
class Panel : public Node, public Listener {
 public:
  explicit Panel(const Params& params) : params_(params) {}

  void build() override {
    const auto window = PVUI::newWindow({.width = width,
                                         .height = height,
                                         .title = "登录",
                                         .titleLayout = PVUI::WinTitleLayout::CENTER,
                                         .blackScreen = true,
                                         .onClose = hide});
    addChild(window);
    const auto add = [&](double y, bool isAccount) {
      auto box = SmallComponent::newAcountInputBox(
          {.x = width / 2, .y = y, .anchorPoint = PVUI::POINT_CENTER, .isAccount = isAccount});
      window->addChild(box);
      return box;
    };
    account_ = add(230, true);
    password_ = add(145, false);
    const auto addButton = [&](double x, const char* text, const char* kind) {
      const auto button = PVUI::newButton(
          {.x = x, .y = 60, .width = 160, .text = text, .onClick = [this, kind] { askSdk(kind); }});
      button->setName(kind);
      window->addChild(button);
    };
    addButton(130, "登录", AgentConfig::SDK_LOGIN_SDK);
    addButton(350, "注册", AgentConfig::SDK_REGISTER_ACCOUNTS);

    // It stays with the SDK when the panel is closed: an answer that comes late counts, too.
    UserSystemManager::getInstance().registerLoginCallback(
        [weak = weak_from_this(), callback = params_.callback](const UserSystemManager::Result& result) {
          Cache::loginCache().setGettingUsername(false);
          if (const auto panel = std::static_pointer_cast<Panel>(weak.lock()); panel && panel->isRunning()) {
            panel->remember();
            panel->removeFromParent();
          }
          if (callback) callback(result);
        });
  }

 private:
  void entered() override {
    listen(EventType::LOGIN_SDK_REGISTER_SUCCESS, &Panel::remember);
    if (const auto kept = jsonDecode(FileCacheManager::getStringForKey(accountKey, "")))
      account_->setText((*kept)["username"].toText());
  }
  void exited() override { unlistenAll(); }

  void remember() {
    FileCacheManager::setStringForKey(accountKey, Json().set("username", account_->getText()).print());
  }

  void askSdk(const std::string& kind) {
    const std::string &name = account_->getText(), &password = password_->getText();
    if (name.empty() || password.empty())
      return EventDispatcher::dispatchEvent(EventType::LOGIN_SHOW_TIPS, {langReader::getString(101048)});
    if (kind == AgentConfig::SDK_REGISTER_ACCOUNTS) Cache::loginCache().setGettingUsername(true);
    UserSystemManager::getInstance().extraAPI(kind,
                                              Json().set("username", name).set("password", password).print());
  }

  Params params_;
  std::shared_ptr<SmallComponent::AcountInputBox> account_, password_;
};

struct State {
  std::weak_ptr<Node> panel;
};

}  // namespace

void show(const Params& params) {
  auto& shown = moduleState<State>().panel;
  if (const auto panel = shown.lock(); panel && panel->isRunning()) return;
  const auto panel = make<Panel>(params);
  shown = panel;
  LayerManager::add2TopLayer(panel);
}

void hide() {
  if (const auto panel = moduleState<State>().panel.lock()) panel->removeFromParent();
}

}  // namespace DravikAppStoreLoginPanel
