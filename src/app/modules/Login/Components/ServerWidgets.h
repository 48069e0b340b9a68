// The pieces of a server list that is built with the toolkit: regions as a vertical tab bar, their servers as
// a tile list, and below them the recommended server and the role played last.
#pragma once

#include "app/gamebase/pvui/basic/TabBar.h"
#include "app/gamebase/pvui/basic/Tile.h"
#include "app/gamebase/pvui/basic/Window.h"
#include "app/modules/Login/LoginCache.h"

namespace PVUI {
class CustomPhoto;
class Label;
}  // namespace PVUI

namespace ServerWidgets {

inline constexpr pv::Size sever_name_back_size{263, 77};

PVUI::TextStyle font_server_title();
PVUI::TextStyle font_recommended();
PVUI::TextStyle font_yellow();
PVUI::TextStyle font_green();
PVUI::TextStyle font_server_name();
PVUI::WindowStyle win_style();
/// The style of the tabs of the regions.
PVUI::TabBarStyle server_area_style();

/// The state of a server in words; empty for a recommended server and for unknown states.
std::string stateText(ServerStatus status);

/// A row of the tile list: state badge, name, a mark if the player has a role there, and the selection frame.
PVUI::Tile<LoginCache::Server> serverItemTemplate();

struct NodeParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_LEFT_CENTER;
};

/// Names the recommended server.
class RecommendNode : public pv::Node {
 public:
  explicit RecommendNode(const NodeParams&) {}
  void build() override;
  void setText(const std::string& value);

 private:
  std::shared_ptr<PVUI::Label> value_;
};
std::shared_ptr<RecommendNode> newRecommendNode(const NodeParams& params = {});

/// Photo, name and level of the role that was played last.
class LastLoginNode : public pv::Node {
 public:
  explicit LastLoginNode(const NodeParams&) {}
  void build() override;
  /// Shows another role. Without one nothing changes.
  void updateByInfo(const std::optional<LoginCache::RoleInfo>& role);

 private:
  std::shared_ptr<PVUI::CustomPhoto> photo_;
  std::shared_ptr<PVUI::Label> name_, level_;
};
std::shared_ptr<LastLoginNode> newLastLoginNode(const NodeParams& params = {});

/// The face of a button that changes the server: the chosen one with the player's photo, or a status line
/// while none is chosen.
class ServerInfoFace : public pv::Node {
 public:
  explicit ServerInfoFace(const NodeParams&) {}
  void build() override;
  void setContentSize(pv::Size size) override;

  /// Asks the back end for the login information, and shows the server that is chosen now.
  void updateServerInfo();
  void updateStatus(int textId);

 private:
  Ptr back_, server_, change_, arrow_;
  std::shared_ptr<PVUI::CustomPhoto> photo_;
  std::shared_ptr<PVUI::Label> status_, caption_;
};
std::shared_ptr<ServerInfoFace> newServerInfoFace(const NodeParams& params = {});

}  // namespace ServerWidgets
