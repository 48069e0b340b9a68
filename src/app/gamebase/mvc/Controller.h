// The base of a feature's controller: it handles the feature's events and messages, shows and hides its main
// view, and sends requests through its proxy.
#pragma once

#include <any>
#include <string>
#include <type_traits>
#include <vector>

#include "app/gamebase/mvc/Listener.h"
#include "app/gamebase/mvc/Proxy.h"

class View;
enum class UIMap;

/// What `_onShow` registers (listeners, timers, callbacks) ends when the view is hidden, and so does what
/// those callbacks register in turn. Everything else lasts as long as the controller, also when a handler
/// from `_onInit` registers it while the view happens to be open.
class Controller : public Listener {
 public:
  ~Controller() override;

  /// Shows the module's view; `values` are its opening values. A view that is shown already stays as it is.
  void show(const std::any& values = {});
  /// An override does its own cleaning and then calls this one.
  virtual void hide();
  bool isShow() const;
  /// False for a service, which only handles events.
  bool hasView();
  /// The module's own view; null before it was first shown.
  std::shared_ptr<View> getView() const { return _view; }
  /// The running view of that name, else the module's own.
  std::shared_ptr<View> getView(UIMap name) const;
  /// `getProxy<LoginProxy>().reqLogin(…)`
  template <class T = Proxy>
  T& getProxy() {
    return dynamic_cast<T&>(ownProxy());
  }
  /// Drops the view; the next `show` makes a new one.
  void dispose();

  /// Pictures and sheets to load before the first showing. The module then opens only when somebody who
  /// hears `LOAD_RESOURCE_BEFORE_SHOW_WINDOW` has loaded them. Nobody does, so leave it empty.
  virtual std::vector<std::string> getPreLoadRes() const { return {}; }

 protected:
  friend void finishMaking(Controller& controller);

  /// Creates the module's view.
  virtual std::shared_ptr<View> _initViewClass() { return nullptr; }
  virtual Proxy* _initProxyInstance() { return nullptr; }
  /// Called once after construction: the place for listeners that are always needed.
  virtual void _onInit() {}
  /// Called after the view was shown: the place for listeners and timers that only the open view needs.
  virtual void _onShow(const std::any& /*values*/) {}
  virtual void _onHide() {}

  /// Passes an event on to the proxy: `forward<&MailBoxProxy::readSend>(MAIL_READ_SEND_EVENT)`. The request
  /// takes the payload, or the payload's fields in their order, or nothing.
  template <auto request, class Payload>
  void forward(const Event<Payload>& event) {
    if constexpr (Request<decltype(request)>::arguments == 0)
      listen(event, &Controller::send<request>);
    else
      listen(event, &Controller::sendPayload<request, Payload>);
  }

 private:
  template <class Function>
  struct Request;
  template <class T, class... Arguments>
  struct Request<void (T::*)(Arguments...)> {
    using Sender = T;
    static constexpr int arguments = sizeof...(Arguments);
  };

  template <auto request>
  void send() {
    (getProxy<typename Request<decltype(request)>::Sender>().*request)();
  }
  template <auto request, class Payload>
  void sendPayload(const Payload& payload) {
    using Wanted = Request<decltype(request)>;
    auto& proxy = getProxy<typename Wanted::Sender>();
    if constexpr (std::is_invocable_v<decltype(request), decltype(proxy), const Payload&>) {
      (proxy.*request)(payload);
    } else if constexpr (Wanted::arguments == 1) {
      const auto& [only] = payload;
      (proxy.*request)(only);
    } else if constexpr (Wanted::arguments == 2) {
      const auto& [first, second] = payload;
      (proxy.*request)(first, second);
    } else {
      const auto& [first, second, third] = payload;
      (proxy.*request)(first, second, third);
    }
  }

  pv::Lifetime::Ptr lifetimeOfNewWork() override;
  Proxy& ownProxy();

  std::shared_ptr<View> _view;
  Proxy* _proxy = nullptr;
};

inline void finishMaking(Controller& controller) { controller._onInit(); }
