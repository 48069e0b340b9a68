#pragma once

#include "app/modules/MainUI/Components/TargetAvatar.h"

/// The player who has dealt the most damage to a boss. A tap on the head selects them.
class TopDamageView : public AvatarParts::Plate {
 public:
  struct Info {
    Proto::Public::SPublicMiniPlayer miniPlayer;
    int life = 0, maxLife = 0;
  };
  void build() override;
  void updateByInfo(const Info& info);

 private:
  void selectPlayer() const;

  std::shared_ptr<PVUI::CustomPhoto> photo_;
  std::shared_ptr<PVUI::MultiProgressBar> life_;
  Proto::Public::SEntityId player_;
};

/// The target avatar of the lava boss's map. It shows only bosses with a big life bar.
class AvatarLavalBoss : public TargetAvatar {
 public:
  TopDamageView& getTopDamageView() const { return *topDamage_; }

 private:
  void setUp() override;
  void select(const std::shared_ptr<EntityData>& entity, const SEntityInfo* record) override;
  void selectMonster(const SEntityInfo& record);
  void hideBlood(bool hide);

  std::shared_ptr<PVUI::Image> head_;
  std::shared_ptr<TopDamageView> topDamage_;
};
