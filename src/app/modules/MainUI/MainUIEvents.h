// What others may ask of the main interface.
#pragma once

#include <optional>
#include <string>

#include "app/gamedefine/client/EventType.h"
#include "app/gamedefine/client/ModuleType.h"
#include "app/modules/MainUI/MainUIModes.h"

/// Sets the mode that fits what the player is doing. Raise it when a fight, a dialog or a dungeon has begun
/// or ended, after its own state has changed.
FEATURE_EVENT(MAIN_UI_UPDATE_MODE, MainUiUpdateMode);
struct EventType::MainUiUpdateMode {};
/// Raised by the cache after a change of mode.
struct EventType::MainScreenSwitchMode {
  MainUIModes mode = MainUIModes::NORMAL;
};

/// Shows or hides the quest tracker.
struct EventType::MainUiUpdateVisible {
  bool visible = true;
};
/// Offers to leave the dungeon if its id is above 1.
struct EventType::MainUiShowExitcopy {
  int fubenId = 0;
};
/// The goal in a dungeon. Its window is only shown in the mode `QIYU_FUBEN`.
struct EventType::MainUpateFubenProgress {
  std::string text;
  int curNum = 0;
  int MaxNum = 0;
  bool isSuccess = false;
};

/// The blinking button for a friend's request.
struct EventType::ShowAddfriend {
  bool shown = false;
};
/// The blinking button for a friend's message.
struct EventType::ShowChatfriend {
  bool shown = false;
};
struct EventType::ShowJoystick {
  std::optional<bool> shown = {};  // absent: as the player has set it
};
/// Closes or opens the activity panel.
struct EventType::Showactivebg {
  bool collapsed = false;
};
/// Moves the buttons at the left edge above the chat strip.
struct EventType::Showhangdazuo {
  enum Strip { collapsed = 1, expanded = 2 };
  Strip value = collapsed;
};
struct EventType::PunishEnterUpdateEvent {
  std::optional<bool> visible = {};  // absent: the event is ignored
};
struct EventType::VipGainUpdateEvent {
  std::optional<bool> isCanGain = {};  // absent: ask the cache
};

/// Opens the team window.
struct EventType::OpenTeamModuleEvent {
  int page = 0;
};

struct EventType::GuildPartyMainUiPanelShow {
  bool shown = false;
};
struct EventType::MeditatePanelVisibleEvent {
  bool visible = false;
};
struct EventType::AutoHuangupGainEvent {
  bool visible = false;
};

/// A warning on an icon of the navigation bar.
struct EventType::MainUiShowWarning {
  ModuleType moduleType = {};
  bool shown = false;
};
/// Adds the icon of that guide item to the navigation bar.
struct EventType::GuideAddNavbarModule {
  std::string name;
};
/// The dot on an icon of the gift row.
struct EventType::GiftItemTipShow {
  std::string funcType;
  bool shown = false;
};
