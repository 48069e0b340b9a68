// What one player can do with another: entries of menus and buttons of tooltips.
#pragma once

enum class MenuTipType {
  CHECK_INFO,
  PRIVATE_CHAT,
  SEND_EMAIL,
  SEND_FLOWER,
  MAKE_TEAM,
  APPLY_TEAM,
  MAKE_FRIEND,
  DEFRIEND,
  GUILD_INVITE,
  REMOVE_FRIEND,
  GOTO_MANOR,
  MARRY_PROPOSE,
  // For the inheritance feature, which the game does not have.
  INVITE_INHERIT,
  ACCEPT_INHERIT,
};
