// The plates that the avatars of targets are made of.
#pragma once

#include <array>
#include <functional>
#include <optional>
#include <string>

#include "app/gamebase/pvui/basic/MultiProgressBar.h"
#include "app/gamebase/pvui/basic/ProgressBar.h"
#include "app/gamebase/pvui/custom/CustomPhoto.h"
#include "app/gamebase/pvui/public/Plates.h"
#include "schema/remote/broadcast.h"

namespace AvatarParts {

/// The head of whatever has no portrait.
std::string monsterHead();
/// A small round photo.
std::shared_ptr<PVUI::CustomPhoto> newPhoto(const std::string& defaultSrc);
/// What such a photo shows of a player.
PVUI::CustomPhoto::Info photoOf(const Proto::Public::SPublicMiniPlayer& player);

/// A background with a head in a button, and a name.
class Plate : public pv::Node {
 public:
  void setDisplayName(const std::string& name);

 protected:
  void addParts(const std::string& back, const Ptr& head, PVUI::Callback<pv::Node&> onHeadTap = {});
  std::shared_ptr<UIPublic::LevelLabel> addLevel();
  /// Bars are anchored at the middle of their left edge.
  void addBar(const Ptr& bar);

 private:
  std::shared_ptr<PVUI::Label> name_;
};

/// A player, a pet or an NPC.
class TargetPanel : public Plate {
 public:
  struct Params {
    std::string back;
    Ptr head;
    double lifeLabelSize = 14;
    PVUI::Callback<pv::Node&> onHeadTap = {};
  };
  explicit TargetPanel(const Params& params) : params_(params) {}
  void build() override;

  void fill(const Proto::BroadCast::SEntityInfo& record);
  /// An NPC has full life and no level.
  void fillNpc(const std::string& name);
  void setLife(int life, int maxLife) { life_->refresh(life, maxLife); }

 private:
  Params params_;
  std::shared_ptr<UIPublic::LevelLabel> level_;
  std::shared_ptr<PVUI::ProgressBar> life_;
};

/// A boss, whose life bar has several layers.
class BossView : public Plate {
 public:
  struct Layer {
    std::string fill, trail;
  };
  struct Skin {
    std::string back, head;
    std::array<Layer, 4> layers;  // from full life downwards; further layers repeat them
  };
  /// Unset fields are left unchanged.
  struct Info {
    struct Head {
      std::string src;
      double scale = 1;
    };
    std::optional<Head> head = {};
    std::optional<int> level = {};
    std::optional<std::string> name = {};
    std::optional<int> life = {}, maxLife = {};
    std::optional<int> bloodNum = {};  // the layers; 0 counts as 4
  };

  explicit BossView(Skin skin) : skin_(std::move(skin)) {}
  void build() override;
  void updateByInfo(const Info& info);

 private:
  std::shared_ptr<PVUI::MultiProgressBar> newBar() const;

  Skin skin_;
  std::shared_ptr<PVUI::Image> head_;
  std::shared_ptr<UIPublic::LevelLabel> level_;
  std::shared_ptr<PVUI::MultiProgressBar> bar_;
  int bloodNum_ = 0;
};

}  // namespace AvatarParts
