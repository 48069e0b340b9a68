// The login screen. It shows one component at a time on a common background, and above it the notices, a
// waiting sign and a line for tips. Until the publisher's logo has been played, it shows that alone.
#pragma once

#include "app/gamebase/mvc/View.h"
#include "app/modules/Login/LoginEvents.h"

namespace pv {
class Texture;
}
namespace PVUI {
class Image;
class Label;
}  // namespace PVUI

/// A component is created each time it is shown. LoginModule.cpp lists them.
class LoginModule : public View {
 public:
  LoginModule();

  /// Replaces the current component, unless that one is already shown. Any but the form closes the notices.
  void showComponentView(LoginView view);
  void showNoticeView(bool isVisible);
  /// Fills the name field, if the role creation is shown.
  void showRandName(const std::string& randName);
  /// Blocks all touches while the server is asked. The lock times out 10 s after it first appeared.
  void showCircleLockScreen(bool show);
  /// Covers the screen with the preload layer, or removes it.
  void showLoading(bool show);
  /// Shows a line of text at the top for 3 s.
  void showTopTips(const std::string& text);
  /// Shows the bottom tip line.
  void changeToLoginBack();
  /// Hides the bottom tip line.
  void changeToCreateRoleBack();

 protected:
  pv::Node::Ptr _initRealView(const std::any& values) override;
  void _onRealViewDestroy() override;

 private:
  pv::Node::Ptr component_, circle_, tipBack_, bottomTips_;
  std::shared_ptr<PVUI::Image> background_;
  std::shared_ptr<pv::Texture> loadingGround_;
  std::shared_ptr<PVUI::Label> tip_;
  std::optional<LoginView> shown_;
  pv::Timer circleTimer_, tipTimer_;
};

/// A component that shows the random name suggested by the server.
class RandNameTaker {
 public:
  virtual ~RandNameTaker() = default;
  virtual void setRandName(const std::string& name) = 0;
};
