// Career portraits, with or without a frame, and the player's own photo.
#pragma once

#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/custom/CustomPhoto.h"

namespace UIPublic {

struct HeadInfo {
  std::optional<int> career = {}, level = {};  // unset: unchanged
  int vip = 0;
};

struct PlayerHeadNodeParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  std::optional<int> career = {};
};

class PlayerHeadNode : public PVUI::Sprite {
 public:
  explicit PlayerHeadNode(const PlayerHeadNodeParams& params);
  void updateByInfo(const HeadInfo& info);
};
std::shared_ptr<PlayerHeadNode> newPlayerHeadNode(const PlayerHeadNodeParams& params = {});

struct HeadLevelNodeParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  std::optional<int> level = {};
  std::optional<std::string> bkSrc = {};
  std::optional<PVUI::TextStyle> style = {};
};

/// The plate under a level.
class HeadLevelNode : public PVUI::Sprite {
 public:
  explicit HeadLevelNode(const HeadLevelNodeParams& params);
  void updateByInfo(const HeadInfo& info);
  const std::shared_ptr<PVUI::Label>& getLabel() const { return label_; }

 private:
  std::shared_ptr<PVUI::Label> label_;
};
/// Add both to the same parent. They are separate so that another node can lie between them.
struct HeadLevel {
  std::shared_ptr<HeadLevelNode> decoration;
  std::shared_ptr<PVUI::Label> label;
};
HeadLevel newHeadLevelNode(const HeadLevelNodeParams& params);

struct PlayerHeadNodeWithBgParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  std::optional<int> career = {};
  double scale = 1;  // of the frame's size
  int vip = 0;
  std::optional<int> level = {};  // if unset, no level is ever shown
  pv::Point levelOffset = {};
  PVUI::Callback<PVUI::Image&> onClick = {};
};

class PlayerHeadNodeWithBg : public PVUI::Image {
 public:
  explicit PlayerHeadNodeWithBg(const PlayerHeadNodeWithBgParams& params);
  void build() override;

  void updateByInfo(const HeadInfo& info);
  void updateLevel(const HeadInfo& info);

 private:
  void fillFrame();
  void showVip(bool isShow);

  PlayerHeadNodeWithBgParams params_;
  std::shared_ptr<PlayerHeadNode> head_;
  std::shared_ptr<HeadLevelNode> level_;
  Ptr vip_;
};
std::shared_ptr<PlayerHeadNodeWithBg> newPlayerHeadNodeWithBg(const PlayerHeadNodeWithBgParams& params = {});

struct KingHeadParams {
  double x = 0, y = 0;
};
/// The player's own photo, circular and without a frame.
std::shared_ptr<PVUI::CustomPhoto> newKingHead(const KingHeadParams& params = {});

}  // namespace UIPublic
