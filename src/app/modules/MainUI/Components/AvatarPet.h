#pragma once

#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/ProgressBar.h"
#include "app/modules/MainUI/MainUISlots.h"
#include "app/modules/MainUI/MultiModeContainer.h"

class MoveableEntityData;

/// The button that opens the pet's window. It shows the pet's head and life, and the wait after its death.
class AvatarPet : public MultiModeContainer, public MainUISlots::IPetAvatar {
 public:
  /// Shows the avatar if the player has come as far as pets, else hides it.
  void updateAvatarPet() override;
  /// Fades it in, for the guide.
  void showPetAvatar() override;
  Ptr getPetAvatar() const override { return face_; }

 private:
  void setUp() override;
  void buildFace();
  void onEnterScene() override;
  void onEnterMode(MainUIModes) override { updateAvatarPet(); }
  void setNodeVisible(bool visible);
  void showLife(const MoveableEntityData& pet);

  Ptr face_;
  std::shared_ptr<PVUI::Image> head_;
  std::shared_ptr<PVUI::Label> level_, dead_;
  std::shared_ptr<PVUI::ProgressBar> life_;
  std::shared_ptr<pv::ProgressTimer> sweep_;
};
