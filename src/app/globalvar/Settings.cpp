/*
 * Fills the settings of the client from a file and keeps the few switches that the back end sets
 * across restarts. `Settings::read` starts from the defaults and lets the two `readFields`
 * overloads bind file keys to members, the nested `agent` included. The result is an ordinary
 * value; what the client runs with is the single object behind `settings()`, and `agentConfig()`
 * is a part of that same object. `storeSwitches` and `restoreSwitches` move four of its members to
 * and from the key-value store.
 */
#include "app/globalvar/Settings.h"

#include "config/Table.h"
#include "engine/files/EngineUtil.h"
#include "engine/files/KeyValueStore.h"

// Matches exactly, so "iOS" or an empty name throws rather than falling back to the desktop.
static pv::Device::Platform platformOf(const std::string& name) {
  if (name == "android") return pv::Device::Platform::Android;
  if (name == "ios") return pv::Device::Platform::IOS;
  if (name == "desktop") return pv::Device::Platform::Desktop;
  throw pv::Error("the settings' platform is neither desktop nor android nor ios");
}

static void readFields(config::Fields& field, AgentConfig& agent) {
  field("centerURL", agent.centerURL);
  field("loginURL", agent.loginURL);
  field("testCenterURL", agent.testCenterURL);
  field("logkey", agent.logkey);
  field("backupURLFormat", agent.backupURLFormat);
  field("realAgent", agent.realAgent);
  field("photoURL", agent.photoURL);
  field("speechUploadURL", agent.speechUploadURL);
  field("speechDownloadURL", agent.speechDownloadURL);
  field("yySKey", agent.yySKey);
  field("customService", agent.customService);
  field("inStoreReview", agent.inStoreReview);
}

static void readFields(config::Fields& field, Settings& s) {
  field("AGENT_CODE", s.AGENT_CODE);
  field("SDK_LOGIN", s.SDK_LOGIN);
  field("agent", s.agent);
  field("APP_VERSION", s.APP_VERSION);
  field("ENGINE_VERSION", s.ENGINE_VERSION);
  field("USE_TEST_URL", s.USE_TEST_URL);
  field("ENTRY_URL", s.ENTRY_URL);
  field("ENTRANCE_ID", s.ENTRANCE_ID);
  field("PRODUCT_CODE", s.PRODUCT_CODE);
  field("IGNORE_UPDATE", s.IGNORE_UPDATE);
  field("START_CHECK", s.START_CHECK);
  field("REMAP_RES", s.REMAP_RES);
  field("LOGIN_IP", s.LOGIN_IP);
  field("LOGIN_PORT", s.LOGIN_PORT);
  field("SRV_ID", s.SRV_ID);
  field("DEFAULT_PASSWORD", s.DEFAULT_PASSWORD);
  field("TEST_ACCOUTSLAT", s.TEST_ACCOUTSLAT);
  field("DEFAULT_USERNAME", s.DEFAULT_USERNAME);
  field("IGONRE_LOGIN", s.IGONRE_LOGIN);
  field("IGONRE_REQ_LOGIN_LIST", s.IGONRE_REQ_LOGIN_LIST);
  field("REMOTE_CALLS", s.REMOTE_CALLS);
  field("DEBUG", s.DEBUG);
  field("KVT_DEBUG", s.KVT_DEBUG);
  field("HIDE_TEST", s.HIDE_TEST);
  field("SHOW_MAP_GRID", s.SHOW_MAP_GRID);
  field("SHOW_MAP_OBSTACLE", s.SHOW_MAP_OBSTACLE);
  field("TEST_PAGES", s.TEST_PAGES);
  field("FNT_PATH", s.FNT_PATH);
  field("BAG_TEST", s.BAG_TEST);
  field("PRINT_TYPE", s.PRINT_TYPE);
  field("PRINT_WITH_FILE_LINE", s.PRINT_WITH_FILE_LINE);
  // Starts as "desktop" so that a file without the key still passes `platformOf`.
  std::string platform = "desktop";
  field("platform", platform);
  s.platform = platformOf(platform);
}

Settings Settings::read(const std::string& path) {
  Settings settings;
  if (EngineUtil::exists(path)) config::readFile(path.c_str(), settings);
  return settings;
}

std::string Settings::SCRIPT_VERSION() {
  const std::string text = EngineUtil::read("version.txt");
  // Keeps the first line only: "1.2.3\r\n" gives "1.2.3". Without a line break the search returns
  // `npos`, and `substr` then takes the whole text.
  return text.substr(0, text.find_first_of("\r\n"));
}

Settings& settings() { return pv::moduleState<Settings>(); }
// A reference into the settings, so assigning a new value to `settings()` replaces the channel's
// configuration too.
AgentConfig& agentConfig() { return settings().agent; }

namespace Store = pv::KeyValueStore;

// The keys and their types must stay the same as in `restoreSwitches`.
void storeSwitches() {
  const Settings& now = settings();
  Store::setText("__AGENT_SUFFIX__", now.AGENT_SUFFIX);
  Store::setText("__AGENT_LOGIN__", now.AGENT_LOGIN);
  Store::setBool("__IN_AUDITING__", now.IN_AUDITING);
  Store::setBool("__CLOSE_TRADE__", now.CLOSE_TRADE);
  Store::flush();
}

// Overwrites all four members: a key that was never stored resets its switch to empty or false,
// whatever it held before.
void restoreSwitches() {
  Settings& now = settings();
  now.AGENT_SUFFIX = Store::getText("__AGENT_SUFFIX__", "");
  now.AGENT_LOGIN = Store::getText("__AGENT_LOGIN__", "");
  now.IN_AUDITING = Store::getBool("__IN_AUDITING__", false);
  now.CLOSE_TRADE = Store::getBool("__CLOSE_TRADE__", false);
}
