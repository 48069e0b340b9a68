// Switches and server addresses. The defaults are those of a developer's build.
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
  /// The version of the tables, texts and layouts. The newest installed package brings its own.
  static std::string SCRIPT_VERSION();

  // Back end
  bool USE_TEST_URL = true;  // it is a test back end, and the update screen says so
  std::string ENTRY_URL;     // URL of the entrance list; ends in "?"
  int ENTRANCE_ID = 1;
  std::string PRODUCT_CODE = "qomb";

  // Update
  bool IGNORE_UPDATE = true;
  bool START_CHECK = false;  // asks for emergency switches first
  bool REMAP_RES = true;     // phones load the textures made for them

  // Set by the back end, never by a file: see `storeSwitches`.
  std::string AGENT_SUFFIX;  // channel below the main one
  std::string AGENT_LOGIN;   // channel for login and new roles
  bool IN_AUDITING = false;  // under review by a store
  bool CLOSE_TRADE = false;

  // Login
  std::string LOGIN_IP = "127.0.0.1";  // for the channel "test" alone, like the next four
  int LOGIN_PORT = 9001;
  int SRV_ID = 20;
  std::string DEFAULT_PASSWORD;  // sent for whatever the player types
  std::string TEST_ACCOUTSLAT;   // key of the server list
  std::string DEFAULT_USERNAME;
  bool IGONRE_LOGIN = false;          // straight into the game, without a server
  bool IGONRE_REQ_LOGIN_LIST = true;  // logs in without asking for the server's status

  bool REMOTE_CALLS = false;  // enables the features that use remote calls

  // For developers
  bool DEBUG = true;
  bool KVT_DEBUG = true;  // errors show on the screen
  bool HIDE_TEST = false;
  bool SHOW_MAP_GRID = false;
  bool SHOW_MAP_OBSTACLE = false;
  bool TEST_PAGES = false;                   // the test window lists all its pages, not the first alone
  std::string FNT_PATH = "font/ledger.fnt";  // what the font editor of the test window opens first
  bool BAG_TEST = false;                     // the remote calls of the bag are played locally
  int PRINT_TYPE = 0;                        // above 0: only lines of this type are printed
  bool PRINT_WITH_FILE_LINE = false;

  pv::Device::Platform platform = pv::Device::Platform::Desktop;
  /// Desktops get all resource packages with the program.
  bool FULL_PACKAGE() const { return platform == pv::Device::Platform::Desktop; }
  bool USE_HTTPS() const { return platform == pv::Device::Platform::IOS && ENGINE_VERSION > 0; }

  /// Reads a settings file, given by its absolute path, over the defaults. A missing file gives the defaults;
  /// an invalid one throws `Error`.
  static Settings read(const std::string& path);
};

/// The running client's settings. Set them before starting it.
Settings& settings();

/// Saves the switches set by the back end, so that they survive a restart.
void storeSwitches();
void restoreSwitches();
