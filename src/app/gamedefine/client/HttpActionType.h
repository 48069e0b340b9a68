// Action names and codes of the back-end protocol. The back end relies on these exact values.
#pragma once

namespace HttpActionType {

inline constexpr const char* GET_VERSION = "get_version";
inline constexpr const char* GET_RECOMMEND_SERVER = "get_recommend_server";
inline constexpr const char* GET_SERVER = "get_server";
inline constexpr const char* UPDATE_PLAYER = "update_player";
inline constexpr const char* REPORT_BUG = "report_bug";
inline constexpr const char* GET_GOLD_TAG = "get_gold_tag";
inline constexpr const char* PACKAGE_LOG = "package_log";
inline constexpr const char* GAME_NOTICE = "game_notice";
inline constexpr const char* VERSION_NOTICE = "version_notice";
inline constexpr const char* REGISTER = "register";
inline constexpr const char* PHONE = "user_phone";
inline constexpr const char* PASSWORD = "user_password";
inline constexpr const char* USER_CHECK = "user_check";

}  // namespace HttpActionType

/// The steps from startup to entering the game, as reported to the back end.
enum class ReportStepType {
  STEP_1 = 1,  // the base environment is ready
  STEP_2,      // the update scene is entered
  STEP_3,      // the version request succeeded and its reply was valid
  STEP_4,      // the update is finished and the game environment is loaded
  STEP_5,      // the login screen is reached
  STEP_6,      // the channel SDK login succeeded
  STEP_7,      // the server-selection view is shown
  STEP_8,      // the create-role view is reached
  STEP_9,      // the game is entered
};

/// The categories of error reports.
enum class BugInfoType {
  PIM_ERROR = 1,  // an uncaught error
  RES_UPDATE_FAILED,
  GET_SERVER_LIST_FAILED,
  LOGIN_SDK_FAILED,
  LOGIN_LOGIN_SERVER_FAILED,
  LOGIN_GAME_SERVER_FAILED,
  CREATE_ROLE_FAILED,
  LONG_TIME_NOT_RECEIVED_KING_INFO,  // the player's own character does not come after a map change
  JUMPED_TO_UNREACHABLE_GRID,
  GET_RECHARGE_LIST_FAILED,
  NATIVE_INFO,
};
