#pragma once

#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "app/modules/MainUI/MultiModeContainer.h"

/// The base of an avatar that is assembled from parts. A subclass overrides the creators of the parts that it
/// has, places them in `_initViewPartPosition`, and supplies `onEnterMode`.
class AvatarBase : public MultiModeContainer {
 public:
  // These do nothing for a part that the avatar lacks.
  void setAvatarLv(int level);
  /// The name is shown literally.
  void setAvatarName(const std::string& name);
  void hideCurrentSkin() { setShown(skin2_, false); }
  void showCurrentSkin() { setShown(skin2_, true); }
  void hideManaBar() { setShown(manaBar_, false); }
  void showManaBar() { setShown(manaBar_, true); }

 protected:
  virtual Ptr _createSkin() { return nullptr; }
  virtual Ptr _createHPBar() { return nullptr; }
  virtual Ptr _createManaBar() { return nullptr; }
  virtual Ptr _createAvatar() { return nullptr; }
  /// The frame that marks the current avatar; hidden at first.
  virtual Ptr _createSkin2();
  virtual std::shared_ptr<PVUI::RichText> _createNameLabel();
  virtual Ptr _createLevelBg();
  virtual std::shared_ptr<PVUI::Label> _createLevelLabel();
  virtual void _initViewPartPosition() {}

  Ptr skin_, hpBar_, manaBar_, avatar_, skin2_, levelBg_;
  std::shared_ptr<PVUI::RichText> nameLabel_;
  std::shared_ptr<PVUI::Label> levelLabel_;

 private:
  void setUp() final;
  static void setShown(const Ptr& part, bool shown);
};
