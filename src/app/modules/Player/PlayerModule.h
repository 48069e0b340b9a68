#pragma once

#include "app/gamebase/mvc/View.h"

class PlayerPackLayer;

/// The bag window: the role equipment panel, and below it the bag pages if it is opened with
/// `PlayerOpenView::BAG`.
class PlayerModule : public View {
 public:
  PlayerModule();

  /// Null while the window is closed. It counts as open from the start of its building.
  static PlayerModule* shown();
  /// The guide's index of a role page. The pages need level 100.
  static std::optional<int> getTabBarIndex(std::string_view name);

  /// The root, whose origin is the middle of the screen.
  const pv::Node::Ptr& win() const { return win_; }
  /// Repaints the bag pages on their selected tab.
  void updataCreatorNode();
  /// The shield covers the bag pages while pieces are repaired.
  void setShieldShow(bool value);

 private:
  pv::Node::Ptr _initRealView(const std::any& values) override;
  void _onRealViewDestroy() override;
  void addBagPages();

  pv::Node::Ptr win_, shieldImg_;
  std::shared_ptr<PlayerPackLayer> pages_;
};
