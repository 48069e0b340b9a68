// Two roles on one device, one after the other. The second finds the client as if it had just been installed.
#include <sqlite3.h>

#include "GameTest.h"
#include "ScreenCheck.h"
#include "Windows.h"
#include "app/gamebase/mvc/Dispatcher.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/managers/FlowManager.h"
#include "app/modules/Setting/SettingCache.h"
#include "engine/core/Clock.h"
#include "engine/core/Timers.h"
#include "engine/device/Device.h"
#include "engine/files/EngineUtil.h"
#include "engine/files/KeyValueStore.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/ImageView.h"

namespace {

/// `STRAIN=1 ./test NextRole` plays with all screens and taps everything there, which takes some minutes.
bool isThorough() { return std::getenv("STRAIN") != nullptr; }

constexpr const char* ROADS[] = {"login", "account", "lost_line", "fast_login"};

struct Sight {
  std::vector<std::string> lines;  // what the player sees and the client has sent
  std::size_t timers = 0, listeners = 0;
};
using Sights = std::map<std::string, Sight>;  // by screen

/// Volumes and the like, which all roles share.
bool isOfDevice(const std::string& key) {
  constexpr const char* RAW[] = {"musicNum", "musicNumm", "boolNum", "boolNumm"};
  return std::ranges::count(RAW, key) > 0 ||
         std::ranges::any_of(SettingConfig::KEY_LIST, [&](const SettingConfig::Row& row) {
           return row.s == 0 && key == pv::Device::id() + "_" + row.c;
         });
}

/// Those of one role, whose keys begin with its id, or of all.
void forgetStoredValues(const std::string& start = "") {
  pv::KeyValueStore::flush();
  std::vector<std::string> keys;
  const auto keep = [](void* found, int, char** row, char**) {
    static_cast<std::vector<std::string>*>(found)->emplace_back(*row);
    return SQLITE_OK;
  };
  sqlite3* db = nullptr;
  sqlite3_open((pv::EngineUtil::writableFolder() + "store.db").c_str(), &db);
  sqlite3_exec(db, "SELECT name FROM entries", keep, &keys, nullptr);
  sqlite3_close(db);
  for (const std::string& key : keys)
    if (key.starts_with(start) && !isOfDevice(key)) pv::KeyValueStore::remove(key);
}

template <class Base>
std::string pictureIn(const pv::Node& node) {
  const auto* shown = dynamic_cast<const pv::Pictured<Base>*>(&node);
  return shown && shown->texture() ? shown->texture()->path() : "";
}

/// A line for each visible node that has a name, a picture or a text.
void describe(const pv::Node& node, const std::string& above, std::vector<std::string>& lines) {
  if (!node.isVisible() || node.getName() == "hint") return;  // each loading has another one
  const bool isNumbered = node.getName().find_first_not_of("-0123456789") == std::string::npos;
  const std::string place = isNumbered ? above : above + "/" + node.getName();
  const std::string line =
      place + " " + pictureIn<pv::Node>(node) + pictureIn<pv::Widget>(node) + " " + node.caption();
  if (line != above + "  ") lines.push_back(line);
  for (const auto& child : node.branch()) describe(*child, place, lines);
}

class Device : public GameTest {
 public:
  Device(std::string road, bool isNewForNextRole)
      : road_(std::move(road)), isNewForNextRole_(isNewForNextRole), next_(newRole("新人")) {
    standin::raiseToLevel(next_, 40);
  }
  /// A tap may ask for pictures and models that only exist on a real server.
  ~Device() override { expectedErrors = errors(); }
  void TestBody() override {}

  Sights playBothRoles() {
    enterGame(demoRole());
    const std::vector<Features::TestRow> played = screens();
    for (std::size_t i = 0; i < played.size(); ++i) {
      playWith(played[i]);
      if (i % 10 != 9 && i + 1 != played.size()) continue;
      changeRoles();
      look("the map after " + played[i].caption);
      if (i + 1 != played.size()) enterGame(demoRole());
    }
    for (const auto& screen : played) {
      openAnew(screen, next_);
      look(screen.caption);
    }
    return seen_;
  }

 private:
  /// All that features have registered, or the sample of this road. Rows of the login leave the game, and the
  /// test window keeps its page for the developer.
  std::vector<Features::TestRow> screens() {
    std::vector<Features::TestRow> all = Features::testRows();
    for (const auto& row : Features::describe("Login").testRows)
      std::erase_if(all, [&row](const auto& each) { return each.caption == row.caption; });
    for (const auto& [view, make] : Features::all().views)
      all.push_back({std::string(viewName(view)), [view] { ModuleManager::showView(view); }});
    for (const auto& [type, make] : Features::all().controllers)
      if (type != ModuleType::LOGIN && type != ModuleType::TEST)
        all.push_back({std::string(moduleName(type)), [type] { ModuleManager::open(type); }});
    if (isThorough()) return all;
    std::vector<Features::TestRow> sample;
    for (std::size_t i = std::ranges::find(ROADS, road_) - ROADS; i < all.size(); i += 24)
      sample.push_back(all[i]);
    return sample;
  }

  /// Whatever the last tap has done: a fight, another map, the way back to the login.
  void returnToTheMap(standin::Role& role) {
    if (!ModuleManager::isOpened(ModuleType::MAIN_UI) || has("combat")) return enterGame(role);
    closeWindows();
    wait(0.2);
  }

  void openAnew(const Features::TestRow& screen, standin::Role& role) {
    returnToTheMap(role);
    screen.open();
    wait(UNTIL_TOUCHABLE);
  }

  void playWith(const Features::TestRow& screen) {
    openAnew(screen, demoRole());
    const auto targets = pv::ScreenCheck::targets();
    const std::size_t stride = isThorough() ? 1 : targets.size() / 3 + 1;
    for (std::size_t i = 0; i < targets.size(); i += stride) {
      tap(targets[i].second);
      wait(0.1);
      if (i + stride >= targets.size()) break;  // the role may leave from there
      openAnew(screen, demoRole());
    }
  }

  void changeRoles() {
    if (road_ == "account") FlowManager::switchAccount();
    if (road_ == "lost_line" || road_ == "fast_login") {
      server().drop();
      wait();
      if (has("LinkBackLayer")) tap(road_ == "lost_line" ? "返回登录" : "快速重连");
      wait();
    }
    if (!ModuleManager::isOpened(ModuleType::LOGIN)) FlowManager::backToLogin();
    wait();
    forgetStoredValues(std::to_string(next_.id()) + "_");  // it has been here after earlier screens
    if (isNewForNextRole_) {
      forgetStoredValues();
      start();
      wait();
    }
    // A start takes some frames more, so both go on at the full hour.
    skipTime(3600 - std::fmod(pv::millisecondNow() / 1000, 3600));
    journal().clear();
    enterGame(next_);
    wait();
  }

  void look(const std::string& name) {
    auto& [lines, timers, listeners] = seen_[name];
    describe(*pv::Scene::running(), "", lines);
    for (const auto& [kind, text] : std::exchange(journal(), {}))
      if (kind == "packet" || kind == "request") lines.push_back(kind + " " + text);
    timers = pv::Timers::size();
    listeners = Dispatcher::live();
  }

  const std::string road_;
  const bool isNewForNextRole_;
  standin::Role& next_;
  Sights seen_;
};

Sights playBothRoles(const std::string& road, bool isNewForNextRole) {
  return Device(road, isNewForNextRole).playBothRoles();
}

std::string linesWithout(const std::vector<std::string>& lines, const std::vector<std::string>& others) {
  std::string rest;
  for (const std::string& line : lines)
    if (std::ranges::count(others, line) == 0) rest += "\n  " + line;
  return rest;
}

struct NextRole : testing::TestWithParam<const char*> {};

}  // namespace

TEST_P(NextRole, SeesNothingOfTheLastOne) {
  const Sights expected = playBothRoles(GetParam(), true), seen = playBothRoles(GetParam(), false);
  for (const auto& [screen, usual] : expected) {
    SCOPED_TRACE(screen);
    const Sight& found = seen.at(screen);
    EXPECT_EQ(linesWithout(found.lines, usual.lines), "") << "is left of the last role";
    EXPECT_EQ(linesWithout(usual.lines, found.lines), "") << "is missing";
    EXPECT_LE(found.timers, usual.timers);
    EXPECT_LE(found.listeners, usual.listeners);
  }
}

INSTANTIATE_TEST_SUITE_P(By, NextRole, testing::ValuesIn(ROADS), [](const auto& test) { return test.param; });
