// How this build behaves, and whom it talks to. The values here are those of a developer's build.
#pragma once

#include <string>

#include "app/globalvar/AgentConfig.h"
#include "engine/device/Device.h"

struct Settings {
  // Channel
  std::string AGENT_CODE = "noplatform";  // main distribution channel
  bool SDK_LOGIN = false;                 // by the channel's SDK instead of the account form
  AgentConfig agent;

  // Versions
  std::string APP_VERSION = "1.0.0";
  int ENGINE_VERSION = 1;
  /// Of the tables, texts and layouts: the newest installed package brings its own.
  static std::string SCRIPT_VERSION();

  // Back end
  bool USE_TEST_URL = true;  // it is a test back end, and the update screen says so
  std::string ENTRY_URL;     // list of the ways in; ends in "?"
  int ENTRANCE_ID = 1;
  std::string PRODUCT_CODE = "qomb";

  // Update
  bool IGNORE_UPDATE = true;
  bool START_CHECK = false;  // asks for emergency switches first
  bool REMAP_RES = true;     // phones load the textures made for them

  // What the back end decides: see `storeSwitches`. A file can't set it.
  std::string AGENT_SUFFIX;  // channel below the main one
  std::string AGENT_LOGIN;   // channel for login and new roles
  bool IN_AUDITING = false;  // under review by a store
  bool CLOSE_TRADE = false;

  // Login
  std::string LOGIN_IP = "127.0.0.1";  // for the channel "test" alone, like the next four
  int LOGIN_PORT = 9001;
  int SRV_ID = 20;
  std::string DEFAULT_PASSWORD;
  std::string TEST_ACCOUTSLAT;  // key of the server list
  std::string DEFAULT_USERNAME;
  bool IGONRE_LOGIN = false;          // straight into the game, without a server
  bool IGONRE_REQ_LOGIN_LIST = true;  // the login needs no word on the server's state

  bool REMOTE_CALLS = false;  // the features that talk by them

  // For developers
  bool DEBUG = true;
  bool KVT_DEBUG = true;  // errors show on the screen
  bool HIDE_TEST = false;
  bool SHOW_MAP_GRID = false;
  bool SHOW_MAP_OBSTACLE = false;
  bool TEST_PAGES = false;  // the test window lists all its pages, not the first alone
  int PRINT_TYPE = 0;       // above 0: only lines of this type are printed
  bool PRINT_WITH_FILE_LINE = false;

  pv::Device::Platform platform = pv::Device::Platform::Desktop;
  /// Desktops get all resource packages with the program.
  bool FULL_PACKAGE() const { return platform == pv::Device::Platform::Desktop; }
  bool USE_HTTPS() const { return platform == pv::Device::Platform::IOS && ENGINE_VERSION > 0; }

  /// What a file sets, given by its full path, and the values above for all else. A missing file sets
  /// nothing; one with a mistake throws `Error`.
  static Settings read(const std::string& path);
};

/// Those of the running client. Whoever starts it sets them first.
Settings& settings();

/// Keeps what the back end decided, for the next start and for after the update.
void storeSwitches();
void restoreSwitches();
