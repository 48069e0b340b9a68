// The base of a feature's controller: it handles the feature's events and messages, shows and hides its main
// view, and sends requests through its proxy.
#pragma once

#include <any>
#include <string>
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

  /// Pictures and sheets to load before the first showing.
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

 private:
  pv::Lifetime::Ptr lifetimeOfNewWork() override;
  Proxy& ownProxy();

  std::shared_ptr<View> _view;
  Proxy* _proxy = nullptr;
};

inline void finishMaking(Controller& controller) { controller._onInit(); }
