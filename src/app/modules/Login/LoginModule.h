// The login screen: one component at a time on a common ground, with the notices, a waiting sign and a line
// of tips above.
#pragma once

#include "app/gamebase/Scheduler.h"
#include "app/gamebase/mvc/View.h"
#include "app/modules/Login/LoginEvents.h"

namespace PVUI {
class Label;
}

/// Each component makes its node anew when it is shown. A new one adds its row in LoginModule.cpp.
class LoginModule : public View {
 public:
  LoginModule();
  ~LoginModule() override;

  /// One that is shown already stays as it is.
  void showComponentView(LoginView view);
  void showNoticeView(bool isVisible);
  /// Fills the name field, when a role is being created.
  void showRandName(const std::string& randName);
  /// Keeps all touches away while the server is asked, 10 s at the most.
  void showCircleLockScreen(bool show);
  /// A line at the top for 3 s.
  void showTopTips(const std::string& text);

 protected:
  pv::Node::Ptr _initRealView(const std::any& values) override;
  void _onRealViewDestroy() override;

 private:
  void stopTimers();

  pv::Node::Ptr component_, circle_, tipBack_;
  std::shared_ptr<PVUI::Label> tip_;
  std::optional<LoginView> shown_;
  Scheduler::Id circleTimer_ = 0, tipTimer_ = 0;
};

/// A component that can take a name that the server has found.
class RandNameTaker {
 public:
  virtual ~RandNameTaker() = default;
  virtual void setRandName(const std::string& name) = 0;
};
