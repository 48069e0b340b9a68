// The base of every screen: it builds a node tree when it is shown and drops it when it is hidden.
#pragma once

#include <any>
#include <optional>

#include "app/gamebase/mvc/Listener.h"
#include "app/gamedefine/client/clientDefine.h"
#include "engine/scene/Node.h"

/// A view lives as long as its nodes, and then until the end of the frame, so the callbacks of its nodes may
/// capture `this` and may close it. What it registers from `_initRealView` on (listeners, timers, callbacks)
/// ends when it is hidden or closed.
class View : public Listener, public std::enable_shared_from_this<View> {
 public:
  ~View() override;

  /// Shows the view under its layer. `values` is the struct that this view opens with, or nothing.
  void show(const std::any& values = {});
  /// The same on a mask that covers what lies beneath: for views opened by path.
  struct Mask {
    std::optional<Define::OpenType> openType = {};  // absent: the view's own
    bool isAddAlertBg = false;                      // dark, else invisible
    bool swallowTouch = true;
  };
  void showView(const Mask& mask, const std::any& values = {});
  /// Plays the closing animation, then removes the nodes and leaves the module manager.
  void closeView();
  /// Removes the nodes at once. An override does its own cleaning and then calls this one. `closeView` does
  /// not call it: cleaning for every way of closing belongs in `_onRealViewDestroy`.
  virtual void hide();
  bool isShow() const;
  bool isRealViewExist() const { return static_cast<bool>(_realView); }
  void dispose();

  pv::Node::Ptr getLayer() const { return parent_; }
  void setLayer(const pv::Node::Ptr& node);
  pv::Node::Ptr getRealView() const { return _realView; }
  pv::Node::Ptr addAlertBackground(double opacity = 0.7, bool swallowTouch = true);

  /// New data for this view, in a struct of its own.
  virtual void updateView(const std::any& /*values*/) {}
  virtual void updateRedPoint() {}

 protected:
  /// Builds the node tree. It may set `_winOpenType`.
  virtual pv::Node::Ptr _initRealView(const std::any& values);
  /// Called when the view is fully shown, after its opening animation.
  virtual void _showComplete() {}
  /// Called when the node tree is removed, by whatever means.
  virtual void _onRealViewDestroy() {}

  Define::OpenType _winOpenType = Define::OPEN_WINDOWS_NORMAL;

 private:
  void build(const std::any& values);
  void doOpenAction();
  void finishClosing();
  void removeNodes();
  void onCleanup();
  pv::Lifetime::Ptr lifetimeOfNewWork() override;

  pv::Node::Ptr parent_, _realView, colorlayer;
  bool closing_ = false;
  bool openedByPath_ = false;
};

/// The opening or update values of a view: those given, or the defaults when there are none.
template <class Values>
Values valuesOf(const std::any& values) {
  if (!values.has_value()) return {};
  if (const auto* given = std::any_cast<Values>(&values)) return *given;
  throw pv::Error(std::string("a view was given values of another kind: ") + values.type().name());
}
