#include "app/modules/Login/Components/AccountViews.h"

#include "app/common/GlobalUtil.h"
#include "app/common/langReader.h"
#include "app/gamebase/mvc/Component.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamedefine/client/ResType.h"
#include "app/globalvar/Settings.h"
#include "app/managers/ResManager.h"
#include "app/modules/Login/Components/SmallComponent.h"
#include "app/modules/Login/Config.h"
#include "app/modules/Login/LoginCache.h"
#include "config/Channels.h"
#include "engine/core/Utf8.h"
#include "engine/device/UserSystemManager.h"
#include "engine/files/Json.h"

using namespace pv;

namespace {

// Ids of the captions and prompts.
constexpr int accountCaption = 101002;
constexpr int passwordCaption = 101003;
constexpr int codeCaption = 101006;
constexpr int accountPrompt = 101008;
constexpr int passwordPrompt = 101009;
constexpr int oldPasswordCaption = 101012;
constexpr int newPasswordCaption = 101013;
constexpr int repeatCaption = 101014;
constexpr int repeatPrompt = 101015;
constexpr int newPasswordPrompt = 101016;
constexpr int codePrompt = 101020;
constexpr int phoneCaption = 101022;
constexpr int phonePrompt = 101023;
constexpr int rememberHint = 101024;
constexpr int noteCodeHint = 101026;

void tip(const std::string& text) { EventDispatcher::dispatchEvent(EventType::LOGIN_SHOW_TIPS, {text}); }

std::function<void()> enters(LoginView view) {
  return [view] { Config::enter(view); };
}

/// The base of the account views: a window with a column of captioned inputs.
class AccountForm : public Component {
 protected:
  using Box = std::shared_ptr<SmallComponent::LoginInputBox>;

  AccountForm(const char* title, LoginView back, int rows, double left)
      : title_(title), back_(back), rows_(rows), left_(left) {}

  void setUp() override {
    window_ = SmallComponent::newAcountWindow({.titleSrc = ResManager::getRes(ResType::LOGIN, title_),
                                               .onReturn = enters(back_),
                                               .onYes = [this] { confirm(); }});
    addChild(window_);
  }
  virtual void confirm() = 0;

  /// `row` counts from the top, from 0.
  Box add(int row, int caption, SmallComponent::LoginInputBoxParams params) {
    params.x = left_;
    params.y = rowY(row);
    params.anchorPoint = PVUI::POINT_LEFT_CENTER;
    params.text = langReader::getString(caption);
    params.textNum = static_cast<int>(utf8Chars(params.text).size());
    const Box box = newLoginInputBox(params);
    window_->addChild(box);
    return box;
  }
  static std::string prompt(int text) { return langReader::getString(text); }
  /// Below the last row.
  void addHint(int text) {
    window_->addChild(PVUI::newLabel({.x = window_->getContentSize().width / 2,
                                      .y = (rowY(rows_ - 1) - 10) / 2,
                                      .anchorPoint = PVUI::POINT_CENTER,
                                      .text = langReader::getString(text),
                                      .style = {.size = 22, .color = parseColor("#f6e0ab"), .outline = 0}}));
  }

  /// Adds the button that requests a verification code, beside `box`.
  void addGetCode(int row, const Box& box, std::function<void()> onClick) {
    window_->addChild(SmallComponent::newGetBtn({.x = left_ + box->getContentSize().width + 10,
                                                 .y = rowY(row),
                                                 .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                                 .onClick = std::move(onClick)}));
  }

  /// Locks the screen until the request is answered. Whoever left the form before that would not learn what
  /// has become of the account.
  AccountRequest locking(AccountRequest request) {
    const auto unlock = lock();
    request.onSuccess = [unlock, finish = std::move(request.onSuccess)](const std::string& result) {
      unlock();
      finish(result);
    };
    request.onFailed = unlock;
    return request;
  }
  /// Returns what unlocks the screen again.
  OwnedCallback<> lock() {
    Config::lockScreen(true);
    return owned([] { Config::lockScreen(false); });
  }

  /// The callback for a successful answer: it calls `store` in any case, then goes to the login form if this
  /// view is still shown.
  std::function<void(const std::string&)> finish(std::function<void()> store = {}) {
    const auto leave = owned(enters(LoginView::module_login_view));
    return [leave, store = std::move(store)](const std::string&) {
      if (store) store();
      leave();
    };
  }

 private:
  double rowY(int row) const { return 160 + 40 * rows_ - 80 * row; }

  const char* title_;
  LoginView back_;
  int rows_;
  double left_;
  std::shared_ptr<PVUI::Window> window_;
};

class RegisterAccountView : public AccountForm {
 public:
  RegisterAccountView() : AccountForm("skin_icon_register_account", LoginView::module_login_view, 3, 110) {}

 private:
  void setUp() override {
    AccountForm::setUp();
    account_ =
        add(0, accountCaption,
            {.maxLength = Config::account_max_len, .onFocusOut = [this] { check(); }, .useFlag = true});
    password_ =
        add(1, passwordCaption, {.maxLength = Config::password_max_len, .password = true, .useFlag = true});
    again_ =
        add(2, repeatCaption, {.maxLength = Config::password_max_len, .password = true, .useFlag = true});
    listen(EventType::LOGIN_REGISTER_COMMON, &RegisterAccountView::checked);
    setUpdate([this](double) { showMarks(); });
    addHint(rememberHint);  // the suggested password is stored nowhere
    account_->setString(GlobalUtil::randomUserName());
    const std::string password = GlobalUtil::randomPassword();
    password_->showPassword(password);
    again_->showPassword(password);
    check();
  }

  void check() {
    account_->setFlag(true);
    const std::string name = account_->getString();
    const auto answered = owned([this, name](const std::string& result) {
      if (name == account_->getString())  // the player may have typed another one since
        EventDispatcher::dispatchEvent(EventType::LOGIN_REGISTER_COMMON, {.value = result.empty()});
    });
    EventDispatcher::dispatchEvent(EventType::LOGIN_HTTP_CHECK_ACCOUNT_VALID,
                                   {{.userName = name, .onSuccess = answered}});
  }
  void checked(const EventType::LoginRegisterCommon& answer) { account_->setFlag(answer.value); }

  void showMarks() {
    if (account_->getString().empty()) account_->setFlag(false);
    const std::string &password = password_->getString(), &again = again_->getString();
    if (password.empty() || again.empty()) {
      password_->hideFlag();
      return again_->hideFlag();
    }
    password_->setFlag(true);
    again_->setFlag(password == again);
  }

  void confirm() override {
    const std::string &name = account_->getString(), &password = password_->getString();
    // Whoever has left the form may be playing with another account when the answer comes.
    const auto keep = owned([name, password] {
      auto& cache = Cache::loginCache();
      cache.setUserName(name);
      cache.setPassword(password);
      cache.setLoginAccountInfo({.userName = name});
    });
    if (!Channels::registersBySdk(settings().AGENT_CODE)) {
      const auto logIn = owned([keep](const std::string&) {
        keep();
        EventDispatcher::dispatchEvent(EventType::LOGIN_COMMON, {LoginCommand::login});
      });
      return EventDispatcher::dispatchEvent(
          EventType::LOGIN_HTTP_REGISTER,
          {locking({.userName = name, .password = password, .onSuccess = logIn})});
    }
    if (name.empty() || password.empty()) return tip(langReader::getString(101048));  // type both
    auto& sdk = UserSystemManager::getInstance();
    sdk.registerLoginCallback(
        [unlock = lock(), keep, done = finish()](const UserSystemManager::Result& result) {
          unlock();
          const Json answer = jsonDecode(result.c2pim_json).value_or(Json());
          if (const std::string message = answer["message"].toText(); !message.empty()) tip(message);
          if (answer["code"] != Json(1)) return;
          keep();
          done({});
        });
    sdk.extraAPI(AgentConfig::SDK_REGISTER_ACCOUNTS,
                 Json().set("username", name).set("password", password).print());
  }

  Box account_, password_, again_;
};

class AccountBindView : public AccountForm {
 public:
  explicit AccountBindView(bool bound)
      : AccountForm(bound ? "skin_icon_account_remove" : "skin_icon_account_bind",
                    LoginView::module_account_safe_view, bound ? 3 : 4, bound ? 40 : 70),
        bound_(bound) {}

 private:
  void setUp() override {
    AccountForm::setUp();
    const double width = bound_ ? 296 : 256;
    int row = 0;
    account_ = add(row++, accountCaption,
                   {.placeHolder = prompt(accountPrompt),
                    .inputText = Cache::loginCache().getLoginAccountInfo().userName,
                    .width = width});
    password_ = add(row++, passwordCaption,
                    {.placeHolder = prompt(passwordPrompt), .width = width, .password = true});
    if (!bound_) phone_ = add(row++, phoneCaption, {.placeHolder = prompt(phonePrompt), .width = width});
    code_ = add(row, codeCaption, {.placeHolder = prompt(codePrompt), .width = width});
    addGetCode(row, code_, [this] { askCode(); });
    if (!bound_) listen(EventType::LOGIN_BIND_CODE_COMMON, &AccountBindView::takeCode);
  }

  void takeCode(const EventType::LoginBindCodeCommon& answer) {
    if (answer.code.empty()) return;  // it comes to the phone
    code_->setString(answer.code);
    if (!std::exchange(hinted_, true)) addHint(noteCodeHint);
  }

  AccountRequest request() const {
    return {.userName = account_->getString(),
            .password = password_->getString(),
            .phoneNum = phone_ ? phone_->getString() : "",
            .validationCode = code_->getString()};
  }
  void askCode() {
    AccountRequest asked = request();
    if (bound_) return EventDispatcher::dispatchEvent(EventType::LOGIN_HTTP_PHONE_UNBIND_CODE, {asked});
    asked.onSuccess = [](const std::string& code) {
      EventDispatcher::dispatchEvent(EventType::LOGIN_BIND_CODE_COMMON, {code});
    };
    EventDispatcher::dispatchEvent(EventType::LOGIN_HTTP_PHONE_BIND_CODE, {asked});
  }
  void confirm() override {
    AccountRequest asked = request();
    asked.onSuccess = finish([name = asked.userName, bound = !bound_] {
      Cache::loginCache().setLoginAccountInfo({.userName = name, .hasBind = bound});
    });
    if (bound_)
      EventDispatcher::dispatchEvent(EventType::LOGIN_HTTP_PHONE_UNBIND, {locking(asked)});
    else
      EventDispatcher::dispatchEvent(EventType::LOGIN_HTTP_PHONE_BIND, {locking(asked)});
  }

  bool bound_, hinted_ = false;
  Box account_, password_, phone_, code_;
};

/// Sets a new password, typed twice. The player gives the old one or, if it is forgotten, a verification
/// code.
class NewPasswordView : public AccountForm {
 public:
  explicit NewPasswordView(bool forgotten)
      : AccountForm(forgotten ? "skin_icon_find_code" : "skin_icon_change_code",
                    LoginView::module_account_safe_view, 4, 70),
        forgotten_(forgotten) {}

 private:
  void setUp() override {
    AccountForm::setUp();
    account_ = add(0, accountCaption, {.placeHolder = prompt(accountPrompt)});
    if (forgotten_) {
      proof_ = add(1, codeCaption, {.placeHolder = prompt(codePrompt)});
      addGetCode(1, proof_, [this] {
        EventDispatcher::dispatchEvent(EventType::LOGIN_HTTP_FIND_PASSWORD_CODE,
                                       {{.userName = account_->getString(),
                                         .password = password_->getString(),
                                         .newPassword = password_->getString()}});
      });
    } else {
      proof_ = add(1, oldPasswordCaption, {.placeHolder = prompt(passwordPrompt), .password = true});
    }
    password_ = add(2, newPasswordCaption, {.placeHolder = prompt(newPasswordPrompt), .password = true});
    again_ = add(3, repeatCaption, {.placeHolder = prompt(repeatPrompt), .password = true});
    account_->setString(Cache::loginCache().getLoginAccountInfo().userName);
  }

  void confirm() override {
    const std::string &name = account_->getString(), &password = password_->getString();
    if (!Config::checkPassword(password, again_->getString())) return;
    const auto fillLoginForm = owned([name, password] {
      Cache::loginCache().setUserName(name);
      Cache::loginCache().setPassword(password);
    });
    if (forgotten_)
      EventDispatcher::dispatchEvent(EventType::LOGIN_HTTP_FIND_PASSWORD,
                                     {locking({.userName = name,
                                               .password = password,
                                               .newPassword = password,
                                               .validationCode = proof_->getString(),
                                               .onSuccess = finish(fillLoginForm)})});
    else
      EventDispatcher::dispatchEvent(EventType::LOGIN_HTTP_CHANGE_PASSWORD,
                                     {locking({.userName = name,
                                               .password = proof_->getString(),
                                               .newPassword = password,
                                               .onSuccess = finish(fillLoginForm)})});
  }

  bool forgotten_;
  Box account_, proof_, password_, again_;
};

}  // namespace

Node::Ptr newRegisterAccountView() { return make<RegisterAccountView>(); }
Node::Ptr newAccountBindView() {
  return make<AccountBindView>(Cache::loginCache().getLoginAccountInfo().hasBind);
}
Node::Ptr newChangeCodeView() { return make<NewPasswordView>(false); }
Node::Ptr newFindCodeView() { return make<NewPasswordView>(true); }

Node::Ptr newAccountSafeView() {
  const auto back = enters(LoginView::module_login_view);
  const auto window = SmallComponent::newAcountWindow(
      {.titleSrc = ResManager::getRes(ResType::LOGIN, "skin_icon_account_safe"),
       .width = 390,
       .height = 438,
       .onReturn = back,
       .onYes = back});
  const auto add = [&](double y, int text, LoginView view) {
    window->addChild(
        PVUI::newButton({.x = 195,
                         .y = y,
                         .width = 266,
                         .height = 68,
                         .text = langReader::getString(text),
                         .style = {.normal = {.skin = {.src = ResManager::getRes(ResType::LOGIN, "list_back"),
                                                       .scale9Rect = Insets{10, 10, 10, 10}}}},
                         .onClick = enters(view)}));
  };
  add(300, 101017, LoginView::module_change_code_view);  // change the password
  add(200, 101018, LoginView::module_find_code_view);    // recover the password
  add(100, Cache::loginCache().getLoginAccountInfo().hasBind ? 101031 : 101019,
      LoginView::module_account_bind_view);  // unbind or bind a phone
  return window;
}
