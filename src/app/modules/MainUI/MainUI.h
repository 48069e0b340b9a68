#pragma once

#include <memory>

#include "app/modules/MainUI/MainUISlots.h"

/// What other features and the components may ask of the main interface, without including its view:
///
///     if (auto* mainUI = MainUI::shown()) mainUI->setNewItemSign(false);
class MainUI {
 public:
  /// Null outside the game scene. Do not keep the pointer.
  static MainUI* shown();

  /// The screen that `showHangupPanel` opens.
  enum class HangupScreen { speedUp = 1, offline = 2 };

  // The top bar and the experience bar read their caches again.
  virtual void updataPlayerInfo() = 0;
  virtual void updataTime() = 0;
  virtual void updataHeroExp() = 0;
  virtual void updataMinMap(int mapId) = 0;

  /// The mark on the bag button.
  virtual void setNewItemSign(bool visible) = 0;
  /// Collapses the function buttons and hides the channel list.
  virtual void foldPanels() = 0;
  /// The height of the bottom bar's upper edge, on which its neighbours stand. Known to a slot's factory.
  virtual double getDownHeight() const = 0;
  /// True while the chat strip is expanded.
  virtual bool getChatPanelIsOpen() const = 0;
  /// How much higher the chat reaches while its strip is expanded, or the emotes cover it. The field of a
  /// fight rises with it.
  virtual double getChatRise() const = 0;
  /// The place of a ring that fills, above all that stands on the chat.
  virtual double getRingHeight() const = 0;

  /// Shows the experience per minute of the hang-up record.
  virtual void setExpText() = 0;
  /// Shows the three hang-up buttons.
  virtual void setHnagShow() = 0;
  virtual void showHangupPanel(HangupScreen screen) = 0;

  /// The gathering ring, in seconds: (t, t) starts it, (0, 0) ends it.
  virtual void updateSchedule(double value, double maxValue) = 0;

  // For the guide and for features that take the whole screen.
  virtual void showOnlyPlayerAvatar() = 0;
  virtual void restore() = 0;
  virtual void hideView() = 0;
  virtual void showView() = 0;

  /// Replaces the component of a slot until the next entry. Null empties the slot.
  virtual void fill(MainUISlot slot, const pv::Node::Ptr& component) = 0;
  /// Null if the slot is empty.
  virtual pv::Node::Ptr component(MainUISlot slot) const = 0;

  // The components by their interfaces; null if the slot is empty.
  MainUISlots::IPetAvatar* getAvatarPet() const { return as<MainUISlots::IPetAvatar>(MainUISlot::petAvatar); }
  MainUISlots::IGiftBag* getGiftBag() const { return as<MainUISlots::IGiftBag>(MainUISlot::giftBag); }
  MainUISlots::ITipIconBox* getTipIconBox() const {
    return as<MainUISlots::ITipIconBox>(MainUISlot::tipIconBox);
  }
  MainUISlots::INavbar* getNavbar() const { return as<MainUISlots::INavbar>(MainUISlot::navbar); }
  MainUISlots::ISmallMapBtnBox* getSmallMapLeftBtn() const {
    return as<MainUISlots::ISmallMapBtnBox>(MainUISlot::smallMapBtnBox);
  }
  MainUISlots::ISkillButtons* getSkillButtons() const {
    return as<MainUISlots::ISkillButtons>(MainUISlot::skillButtons);
  }

 protected:
  ~MainUI() = default;

  template <class Interface>
  Interface* as(MainUISlot slot) const {
    return dynamic_cast<Interface*>(component(slot).get());
  }
};
