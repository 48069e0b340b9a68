// The head of a feature: it listens for the feature, shows and hides its main view, and asks its proxy to
// send.
#pragma once

#include <any>
#include <string>
#include <vector>

#include "app/gamebase/mvc/Listener.h"
#include "app/gamebase/mvc/Proxy.h"

class View;
enum class UIMap;

class Controller : public Listener {
 public:
  ~Controller() override;

  /// Shows the module's view; `values` are its opening values. A view that is shown already stays as it is.
  void show(const std::any& values = {});
  void hide();
  bool isShow() const;
  /// The module's own view; null before it was first shown.
  std::shared_ptr<View> getView() const { return _view; }
  /// The running view of that name, else the module's own.
  std::shared_ptr<View> getView(UIMap name) const;
  /// `getProxy<LoginProxy>().reqLogin(…)`
  template <class T = Proxy>
  T& getProxy() {
    return dynamic_cast<T&>(ownProxy());
  }
  /// Lets go of the view; the next `show` makes a new one.
  void dispose();

  /// Pictures and sheets to load before the first showing.
  virtual std::vector<std::string> getPreLoadRes() const { return {}; }

 protected:
  friend void finishMaking(Controller& controller);

  /// The module's view, new.
  virtual std::shared_ptr<View> _initViewClass() { return nullptr; }
  virtual Proxy* _initProxyInstance() { return nullptr; }
  /// Once, at the start: the place for `listen(…)`.
  virtual void _onInit() {}
  virtual void _onShow(const std::any& /*values*/) {}
  virtual void _onHide() {}

 private:
  Proxy& ownProxy();

  std::shared_ptr<View> _view;
  Proxy* _proxy = nullptr;
};

inline void finishMaking(Controller& controller) { controller._onInit(); }
