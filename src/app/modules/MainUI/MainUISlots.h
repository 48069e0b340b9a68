// The places of the main interface that other code fills, and what the main interface asks of a component in
// each. A feature plugs in from its own folder:
//
//   feature.onEntry([] { MainUISlots::provide<ChatView>(MainUISlot::chatStrip); });
//
// A component is a node that places itself, in screen coordinates; those above the chat get their height from
// `MainUIModule::stackOnChat`. Where a slot has an interface below, its component also derives from that. An
// empty slot ignores what is asked of it.
#pragma once

#include <any>
#include <functional>
#include <string>

#include "app/gamedefine/client/ModuleType.h"
#include "engine/scene/Node.h"

enum class SkillBtnTypes;

enum class MainUISlot {
  // Created with the main interface, in this order, if provided.
  chatStrip,
  emotePicker,
  petAvatar,
  otherAvatar,
  attackerList,
  autoStatusView,
  giftBag,
  tipIconBox,
  wifi,
  infoTipIcon,
  nodeStack,
  modeSwitcher,
  navbar,
  smallMapBtnBox,
  skillButtons,
  hangupGainPanel,
  guajiView,     // hang-up button
  downChatView,  // chat input
  pakeView,      // bag list
  voiceView,     // voice buttons
  // Created and removed on demand.
  taskHangupPanel,
  meditatePanel,
  guildPartyPanel,
  ridePanel,  // under the panels that the player opens
};

namespace MainUISlots {

using Factory = std::function<pv::Node::Ptr()>;

/// Sets what fills the slot from now on. `MainUI::fill` fills one at once, and only until the next entry.
void provide(MainUISlot slot, Factory factory);
template <class T>
void provide(MainUISlot slot) {
  provide(slot, [] { return pv::make<T>(); });
}
/// Null if nothing is provided.
pv::Node::Ptr create(MainUISlot slot);

/// The base of the interfaces. They are found by `dynamic_cast` from the slot's node.
struct Interface {
  virtual ~Interface() = default;
};

struct IChatStrip : Interface {
  /// True while the strip is expanded.
  virtual bool getOpenState() const = 0;
};

struct IPetAvatar : Interface {
  virtual void updateAvatarPet() = 0;
  virtual void showPetAvatar() = 0;
  virtual pv::Node::Ptr getPetAvatar() const = 0;
};

struct IGiftBag : Interface {
  virtual void roleLevelUpdate() = 0;
  /// Makes room for the pet's avatar, or takes its place.
  virtual void updateGiftIcon() = 0;
  virtual void showActiveEffect(bool isShow, const std::string& iconType) = 0;
  virtual pv::Node::Ptr getIconByFuncType(const std::string& funcType) const = 0;
  virtual void addVipIcon() = 0;
  virtual void removeVipIcon() = 0;
  /// Shows or hides the dot of that item, if there is one.
  virtual void showTip(const std::string& funcType, bool shown) = 0;
};

struct ITipIconBox : Interface {
  /// The new icon; null if it was held back, queued or shown already.
  virtual pv::Node::Ptr addIcon(const std::string& iconType, const std::any& data) = 0;
  virtual void startBlinkIcon(const std::string& iconType, const std::any& data) = 0;
  virtual void stopBlinkIcon(const std::string& iconType) = 0;
  virtual void removeIcon(const std::string& iconType) = 0;
  virtual void roleLevelUpdate() = 0;
};

struct IInfoTipIcon : Interface {
  virtual void update() = 0;
};

struct INavbar : Interface {
  virtual void updateIcons() = 0;
  virtual void showIconByLevel() = 0;
  virtual void showIconByModuleName(const std::string& name) = 0;
  virtual void showUnVisibleIcon() = 0;
  virtual void showWarningByModuleType(ModuleType /*moduleType*/, bool /*shown*/) {}
  virtual pv::Node::Ptr getNodeByModuleName(const std::string& name) const = 0;
  virtual pv::Node::Ptr getNodeByModuleType(ModuleType moduleType) const = 0;
};

struct ISmallMapBtnBox : Interface {
  virtual void updateIcon() = 0;
  virtual void showIconByType(ModuleType moduleType) = 0;
  virtual pv::Node::Ptr getBtnByType(ModuleType moduleType) const = 0;
  virtual void setBtnsVisible(ModuleType /*moduleType*/) {}
  virtual void showNode() = 0;
  virtual void hideNode() = 0;
};

/// The skill buttons. No component exists for this slot, so its data have no types yet.
struct ISkillButtons : Interface {
  virtual void init() {}
  virtual void startCD(SkillBtnTypes /*btnType*/, int /*skillId*/) {}
  virtual void clearCD(SkillBtnTypes /*btnType*/, int /*skillId*/) {}
  virtual void clearAllSkillCD() {}
  virtual void updateSkillAtIndex(const std::any& /*skillInfo*/, int /*index*/, bool /*forceVisible*/) {}
  virtual void showExBtns(const std::any& /*dataProvider*/, const std::any& /*itemTemplate*/) {}
  virtual void hideExBtns() {}
  virtual void runExBtnFuncAtIndex(const std::string& /*funcName*/, int /*index*/, const std::any& /*data*/) {
  }
  virtual void setNormalBtnType(SkillBtnTypes /*btnType*/) {}
  virtual pv::Node::Ptr getSkillBtnAt(int /*index*/) const { return nullptr; }
  virtual void showOtherSkill() {}
};

}  // namespace MainUISlots
