// What tooltips hear, and what their buttons ask of features that this world does not have.
#pragma once

#include <variant>

#include "app/gamebase/item/ItemCellData.h"
#include "app/gamedefine/client/EventType.h"
#include "app/gamedefine/client/ManorType.h"
#include "app/gamedefine/client/ModuleType.h"
#include "app/modules/ToolTip/ToolTipData.h"

/// Changes the entry of that key in the tooltips on the screen.
struct EventType::TooltipUpdate {
  std::string key = {};
  EntryUpdate value = {};
};

/// The opening values of such a feature's module: each names its pages by one of the first three.
struct ModulePage {
  std::variant<std::monostate, int, std::string> index = {}, key = {};
  int selectedIndex = 0;
  std::string uid = {};               // the item that is used there
  std::optional<ItemData> data = {};  // the item that is worked on there
};

/// Owns the callbacks of requests, whose answers come after their tooltip has closed.
pv::Owner& toolTipRequests();

struct EventType::ManorOpenInnerModuleEvent {
  ManorType type = {};
  int index1 = 0, index2 = 0;
};
struct EventType::ManorOtherOpenManorEvent {
  std::int64_t playerId = 0;
};
struct EventType::MirrorOpenModuleEvent {};
struct EventType::DailyTargetOpenStrongWin {};
struct EventType::GuildLayerJump {
  int page = 0, subPage = 0;
};
struct EventType::TitleUpgrade {
  int titleCode = 0;
};
struct EventType::TreasureUseMapEvent {
  int itemCode = 0;
};
/// The flowers to give, or the player who is to get some.
struct EventType::FlowerOpenGiveEvent {
  ItemCellData::Ptr itemCellData = {};
  std::optional<Proto::Public::SPublicMiniPlayer> miniPlayer = {};
};
struct EventType::GiftOpenEvent {
  ItemCellData::Ptr itemCellData = {};
  int type = 0;
};

struct EventType::PetDressEquip {
  std::string uid = {};
};
struct EventType::PetLightSwallow {
  int type = 0;
};
struct EventType::PetSelectIllusion {
  int illusion = 0;
};
struct EventType::PetUpgradeColorSkill {
  int skillIndex = 0;
};
