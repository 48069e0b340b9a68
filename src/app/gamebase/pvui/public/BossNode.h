// Previews of bosses and mounts.
#pragma once

#include "app/gamebase/pvui/basic/SpxSprite.h"
#include "app/gamebase/pvui/basic/Widget.h"

namespace UIPublic {

class ShowEntity;

/// An id without a model shows the default boss.
class BossSprite : public PVUI::SpxSprite {
 public:
  using SpxSprite::SpxSprite;
  void setSourceById(std::int64_t id);
};
struct BossSpriteParams {
  double x = 0, y = 0;
  std::int64_t id = 0;
  double scale = 1;
  std::string action = {};
};
std::shared_ptr<BossSprite> newSpxSpriteByBossId(const BossSpriteParams& params);

/// The boss stands on the node's origin.
class BossNode : public PVUI::Widget {
 public:
  struct Info {
    struct Offset {
      double x = 0, y = 0, scale = 1;
    };
    std::int64_t id = 0;
    std::string src = {};  // overrides the id's model
    std::optional<Offset> offset = {};
    std::string action = {};
  };

  explicit BossNode(std::shared_ptr<BossSprite> boss) : boss_(std::move(boss)) {}
  void build() override { addChild(boss_, 1); }
  void updateByInfo(const Info& info);

 private:
  std::shared_ptr<BossSprite> boss_;
};

struct BossNodeParams {
  double x = 0, y = 0, width = 0, height = 0;
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  std::int64_t id = 0;
  double scale = 1, bgScale = 1;
  bool hideDecBoss = false;  // hides the mark on the base
};
/// The boss on a base.
std::shared_ptr<BossNode> newBossNodeById(const BossNodeParams& params);
/// The base alone.
std::shared_ptr<PVUI::Widget> newBossBg(const BossNodeParams& params = {});
/// The boss alone, in its own size.
std::shared_ptr<BossNode> newBossOnlyById(const BossNodeParams& params);

class MountModel : public PVUI::Widget {
 public:
  void build() override;
  /// An id without a model shows the default mount.
  void setModel(std::int64_t modelId);

 private:
  std::shared_ptr<ShowEntity> mount_;
};
struct MountModelParams {
  double x = 0, y = 0;
  std::int64_t modelId = 0;
  bool isHideBg = false;
};
std::shared_ptr<MountModel> newMountModel(const MountModelParams& params = {});

}  // namespace UIPublic
