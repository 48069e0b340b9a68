/*
 * Shows a window with an account box and a password box and passes their contents to the SDK as
 * JSON, to log in or to register. The SDK answers through the callback registered in setUp(),
 * which closes the panel and then informs the caller. A weak reference in the module state lets
 * show() refuse a second panel and lets hide() find the open one.
 */
#include "app/modules/Login/Components/DravikAppStoreLoginPanel.h"

#include "app/common/langReader.h"
#include "app/gamebase/mvc/Component.h"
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

/// Stores the account name for the next time, never the password.
class LoginPanel : public Component {
 public:
  explicit LoginPanel(const Params& params) : params_(params) {}

 private:
  void setUp() override {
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
    // kind serves twice: it names the button's node, and it is the command that askSdk() gives to
    // the SDK.
    const auto addButton = [&](double x, const char* text, const char* kind) {
      const auto button = PVUI::newButton(
          {.x = x, .y = 60, .width = 160, .text = text, .onClick = [this, kind] { askSdk(kind); }});
      button->setName(kind);
      window->addChild(button);
    };
    addButton(130, "登录", AgentConfig::SDK_LOGIN_SDK);
    addButton(350, "注册", AgentConfig::SDK_REGISTER_ACCOUNTS);

    listen(EventType::LOGIN_SDK_REGISTER_SUCCESS, &LoginPanel::remember);
    // If the stored text does not decode, the box stays as it is. The key and the device flag must
    // match those in remember(), or the name would not be found again.
    if (const auto kept = jsonDecode(FileCacheManager::getStringForKey(accountKey, "", /*useDeviceId=*/true)))
      account_->setText((*kept)["username"].toText());

    // The SDK keeps the callback after the panel has closed, and a late answer still counts.
    const auto close = owned([this] {
      remember();
      removeFromParent();
    });
    // The caller's callback is copied into the lambda and not reached through the panel, so it can
    // still be called when the panel is gone.
    UserSystemManager::getInstance().registerLoginCallback(
        [close, callback = params_.callback](const UserSystemManager::Result& result) {
          // Clears the flag that askSdk() sets for a registration. This comes before the caller's
          // callback, which therefore sees it cleared.
          Cache::loginCache().setGettingUsername(false);
          close();
          if (callback) callback(result);
        });
  }

  void remember() {
    FileCacheManager::setStringForKey(accountKey, Json().set("username", account_->getText()).print(),
                                      /*useDeviceId=*/true);
  }

  void askSdk(const std::string& kind) {
    const std::string &name = account_->getText(), &password = password_->getText();
    if (name.empty() || password.empty())
      return EventDispatcher::dispatchEvent(EventType::LOGIN_SHOW_TIPS,
                                            {langReader::getString(101048)});  // type both
    // Set before the request goes out. If the SDK answered during the call, setting it afterwards
    // would leave it true with no answer to come.
    if (kind == AgentConfig::SDK_REGISTER_ACCOUNTS) Cache::loginCache().setGettingUsername(true);
    UserSystemManager::getInstance().extraAPI(kind,
                                              Json().set("username", name).set("password", password).print());
  }

  Params params_;
  std::shared_ptr<SmallComponent::AcountInputBox> account_, password_;
};

struct State {
  // Weak, so that the state does not keep a removed panel and its typed password in memory.
  std::weak_ptr<Node> panel;
};

}  // namespace

void show(const Params& params) {
  // A reference into the module state, so the assignment below is what hide() and the next show()
  // will find.
  auto& shown = moduleState<State>().panel;
  if (const auto panel = shown.lock(); panel && panel->isRunning()) return;
  const auto panel = make<LoginPanel>(params);
  shown = panel;
  LayerManager::add2TopLayer(panel);
}

void hide() {
  if (const auto panel = moduleState<State>().panel.lock()) panel->removeFromParent();
}

}  // namespace DravikAppStoreLoginPanel
