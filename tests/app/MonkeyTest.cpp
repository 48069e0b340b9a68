// A monkey plays the demo role. Whatever it does, the game lives on and leads back to a walk on the map.
#include <iostream>
#include <random>
#include <sstream>

#include "AtLoginForm.h"
#include "ScreenCheck.h"
#include "Strain.h"
#include "Tampering.h"
#include "WorldTest.h"
#include "app/gamebase/mvc/Dispatcher.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/managers/ModuleManager.h"
#include "app/managers/ToolTipManager.h"
#include "engine/core/App.h"
#include "engine/core/MainQueue.h"
#include "engine/core/Timers.h"
#include "engine/scene/Keyboard.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Touch.h"
#include "rules/fight/Fights.h"

using namespace pv;

/// Of the sanitisers; null without them.
extern "C" std::size_t __sanitizer_get_current_allocated_bytes() __attribute__((weak));

namespace {

class Monkey : public AtLoginForm<WorldTest>, public testing::WithParamInterface<int> {
 protected:
  Monkey() : random_(static_cast<unsigned>(GetParam())) {}
  ~Monkey() override {
    if (!HasFailure()) return;
    std::cout << "seed " << GetParam() << ", last it did:\n" << lastDeeds();
    picture("monkey_" + std::to_string(GetParam()) + ".png");
  }

  void beginAtTheForm() {
    server().transient<standin::Tampering>().delayOf = [this](RecordRef message) { return delayOf(message); };
    // The back end answers in real time, and a seed shall repeat its run.
    Phases::add(Phases::Input, [](double) { MainQueue::settle(20); });
    start();
    wait();
    goHome();
  }

  /// Two hundred deeds take a good minute of game time.
  void play(int deeds) {
    for (; deeds > 0; --deeds) act();
    isLineSlow_ = false;
    goHome();
  }

  /// Closes, answers, logs in and reconnects as a player would, until a tap on the ground moves the role.
  void goHome() {
    note("goes home");
    for (int tries = 0; tries < 100; ++tries) {
      wait(0.5);
      checkErrors();
      if (!isInTheGame())
        enterAsAPlayer();
      else if (!has("LinkBackLayer") && (isFighting() || has("scene_loading")))
        runLong(5);
      else if (walks())
        return;
      else
        tapAWayOut();
    }
    throw Error("there is no way back to the map; " + stateOfKing());
  }

  /// So that most layouts and figures are loaded, which are then kept.
  void seeEveryScreen() {
    for (const auto& row : Features::testRows()) {
      note("sees " + row.caption);
      input(row.open);
      goHome();
    }
  }

  struct Weight {
    const char* what;
    std::size_t amount;
    std::size_t slack;
  };
  /// What is alive after the level-40 role has entered the village.
  std::vector<Weight> weigh() {
    if (auto* const role = played()) standin::moveToScene(*role, VILLAGE, {20, 20});
    server().drop();
    wait();
    GameTest::tap("返回登录");
    needsStrongRole_ = true;
    goHome();
    needsStrongRole_ = false;
    if (auto* const role = played()) standin::moveToScene(*role, VILLAGE, {20, 20});
    ToolTipManager::clear();  // one of each kind that was shown
    runLong(10);
    server().received = {};
    // Nodes differ by who stands nearby, and by the map's grid, which a tap may have switched on.
    std::vector<Weight> weights = {
        {"nodes", Node::live(), 300}, {"timers", Timers::size(), 5}, {"listeners", Dispatcher::live(), 30}};
    if (__sanitizer_get_current_allocated_bytes)
      weights.push_back({"bytes", __sanitizer_get_current_allocated_bytes(), 7'000'000});
    return weights;
  }

 private:
  struct Deed {
    int weight;
    const char* name;
    void (Monkey::*act)();
  };

  std::size_t pick(std::size_t count) { return random_() % count; }
  /// Each time in so many.
  bool once(std::size_t in) { return pick(in) == 0; }

  void act() {
    static constexpr Deed DEEDS[] = {
        {40, "taps", &Monkey::tapSomewhere},
        {5, "taps twice in a frame", &Monkey::tapTwice},
        {5, "puts two fingers down", &Monkey::useTwoFingers},
        {8, "drags", &Monkey::dragSomewhere},
        {4, "presses long", &Monkey::pressLong},
        {6, "types", &Monkey::typeSomething},
        {2, "presses a key", &Monkey::pressKey},
        {2, "turns the wheel", &Monkey::turnWheel},
        {12, "opens", &Monkey::openScreen},
        {5, "goes on", &Monkey::goOn},
        {3, "sees a window close by itself", &Monkey::closeByServer},
        {3, "is sent to another scene", &Monkey::changeScene},
        {2, "has another line", &Monkey::changeLine},
        {3, "gets an answer again", &Monkey::repeatAnswer},
        {1, "loses the line", &Monkey::loseLine},
        {1, "leaves the app for a while", &Monkey::leaveApp},
        {1, "fights", &Monkey::fight},
    };
    std::vector<double> weights;
    for (const Deed& deed : DEEDS) weights.push_back(deed.weight);
    const Deed& deed =
        DEEDS[std::discrete_distribution<std::size_t>(weights.begin(), weights.end())(random_)];
    note(deed.name);
    (this->*deed.act)();
    // Often too soon for an animation or an answer.
    for (std::size_t frames = once(3) ? pick(60) : pick(8); frames > 0; --frames) step();
    if (once(2)) settle();
    checkErrors();
  }

  static bool isInTheGame() { return ModuleManager::isOpened(ModuleType::MAIN_UI); }
  standin::Role* played() {
    const auto online = server().world.onlineRoles();
    return online.empty() ? nullptr : online.front();
  }

  bool isFighting() { return played() && standin::isFighting(*played()); }

  // Fingers

  /// On a control more often than not.
  Point somewhere() {
    const auto targets = ScreenCheck::targets();
    if (targets.empty() || once(3)) {
      const Size screen = winSize();
      const Point point{static_cast<double>(pick(static_cast<std::size_t>(screen.width))),
                        static_cast<double>(pick(static_cast<std::size_t>(screen.height)))};
      deeds_.back() +=
          " at " + std::to_string(std::lround(point.x)) + ", " + std::to_string(std::lround(point.y));
      return point;
    }
    const auto& [name, place] = targets[pick(targets.size())];
    deeds_.back() += " " + name;
    return place;
  }
  void tapSomewhere() { GameTest::tap(somewhere()); }
  void tapTwice() {
    const Point first = somewhere(), second = once(2) ? first : somewhere();
    input([&] {
      for (const Point point : {first, second}) {
        TouchDispatch::down(0, point);
        TouchDispatch::up(0, point);
      }
    });
  }
  void useTwoFingers() {
    const Point first = somewhere(), second = somewhere();
    input([&] { TouchDispatch::down(1, first); });
    input([&] { TouchDispatch::down(2, second); });
    const bool lifted = once(2);
    input([&] { TouchDispatch::up(lifted ? 1 : 2, lifted ? first : second); });
    if (once(4)) return input(TouchDispatch::cancelAll);  // the window loses the focus
    input([&] { TouchDispatch::up(lifted ? 2 : 1, lifted ? second : first); });
  }
  void dragSomewhere() {
    const Point from = somewhere();
    drag(from, somewhere());
  }
  void pressLong() {
    const Point place = somewhere();
    input([&] { TouchDispatch::down(0, place); });
    run(1.5);
    input([&] { TouchDispatch::up(0, place); });
  }
  void turnWheel() {
    const Point place = somewhere();
    input([&] { TouchDispatch::wheel(place, {0, once(2) ? 3.0 : -3.0}); });
  }

  // Keys

  void typeSomething() {
    if (!Keyboard::focused()) tapSomewhere();
    if (!Keyboard::focused()) return;
    static constexpr const char* TEXTS[] = {
        "1",
        "0",
        "99999999999999999999",
        "-1",
        "在吗",
        "汀上客",
        "%s%d%n",
        "<font style={color='#ff0000'}>",
        "</font>",
        "'; --",
        "\xF0\x9F\x98\x80",
        "\b\b\b",
        " ",
        "一二三四五六七八九十一二三四五六七八九十一二三四五六七八九十一二三四五六七八九十"};
    const char* const text = TEXTS[pick(std::size(TEXTS))];
    deeds_.back() += std::string(" ") + text;
    type(text);
    if (once(2) && Keyboard::focused()) type("\n");
  }
  void pressKey() {
    const auto key = static_cast<Key>(pick(static_cast<std::size_t>(Key::Escape) + 1));
    input([&] { Keyboard::key(key, true); });
    input([&] { Keyboard::key(key, false); });
  }

  // The game and its server

  void openScreen() {
    if (!isInTheGame()) return;
    const auto rows = Features::testRows();
    const auto& row = rows[pick(rows.size())];
    deeds_.back() += " " + row.caption;
    input(row.open);
  }
  void closeByServer() {
    if (isInTheGame())
      input([this] { once(2) ? ModuleManager::closeLast() : ModuleManager::closeAllRunningLayer(); });
  }
  void changeScene() {
    const int scenes[] = {VILLAGE, HILL, CAVERN};
    if (auto* const role = played()) standin::moveToScene(*role, scenes[pick(3)], {20, 20});
  }
  void changeLine() { isLineSlow_ = !isLineSlow_; }
  void repeatAnswer() {
    if (repeated_ && server().hasClient()) server().push(*repeated_);
  }
  /// A slow line keeps the order of the messages.
  double delayOf(RecordRef message) {
    // A gathering that begins again would never end, and a place in the last scene may be a rock in this one.
    const bool isMove = message.type().key.system == SystemId::enMoveSystemID;
    if (once(8) && !isMove && !message.get<Protos::ServerChangeGather>()) {
      NetPacket packet(message.type().key);
      Record::write(packet, message);
      packet = NetPacket::ToNP(packet.body());
      repeated_ = Record::read(packet, message.type());
    }
    const double now = millisecondNow() / 1000;
    if (!isLineSlow_ && now > arrival_ + 0.1) return 0;
    const double delay = isLineSlow_ && once(3) ? 0.1 * static_cast<double>(pick(20)) : 0.02;
    arrival_ = std::max(arrival_ + 1e-5, now + delay);
    return arrival_ - now;
  }
  void loseLine() { server().drop(); }
  void leaveApp() {
    input([] { PVEngine::setForeground(false); });
    skipTime(once(4) ? 86400 : 60);
    input([] { PVEngine::setForeground(true); });
  }
  void fight() {
    auto* const role = played();
    if (!role) return;
    try {
      standin::startFight(*role, {.monsterIds = {BADGER}});
    } catch (const standin::Refusal&) {  // it fights already, or is dead
    }
  }

  // The way home

  /// Or it would spend half its life at the login.
  void goOn() {
    if (!isInTheGame()) enterAsAPlayer();
  }

  void enterAsAPlayer() {
    wait(0.1);
    try {
      if (reaches("btn_state_game")) {
        if (needsStrongRole_ || once(2))
          GameTest::tap("role_hand_bg_2/btn_roleAdd");  // another account may have none there
        if (reaches("btn_state_game")) GameTest::tap("btn_state_game");
        wait(3);  // the loading view
      } else if (reaches("accout_TextField")) {
        logIn("demo");
      } else {
        tapAWayOut();
      }
    } catch (const Error&) {  // a late answer has led on meanwhile
    }
  }

  bool reaches(std::string_view name) const {
    return has(name) && ScreenCheck::obstacle(*find(name)).empty();
  }

  void tapAWayOut() {
    // A guide takes the touches of all that seems to be in reach.
    if (reaches("guide/跳过")) return GameTest::tap("guide/跳过");
    // A panel of the main interface counts as part of it, and is no target.
    if (reaches("main_ui/close_btn[1]")) return GameTest::tap("main_ui/close_btn[1]");
    const auto targets = ScreenCheck::targets();
    // Some windows close by a tap beside them.
    if (targets.empty() || once(4)) {
      note("taps beside it");
      return GameTest::tap(Point{static_cast<double>(pick(750)), winSize().height - 5});
    }
    static constexpr const char* WORDS[] = {"lose",   "cancel", "exit", "quit", "btn_back",
                                            "return", "取消",   "关闭", "返回", "离开",
                                            "yes",    "是",     "确定", "跳过", "退出"};
    std::vector<std::pair<std::string, Point>> ways;
    for (const auto& target : targets)
      if (std::ranges::any_of(WORDS,
                              [&](const char* word) { return target.first.find(word) != std::string::npos; }))
        ways.push_back(target);
    if (ways.empty() || once(4)) ways = targets;
    const auto& [name, place] = ways[pick(ways.size())];
    note("tries " + name);
    GameTest::tap(place);
  }

  /// Taps the ground somewhere near the role.
  bool walks() {
    const std::optional<MapPoint> tile = reachableGround();
    if (!tile) return false;
    const MapPoint from = king().getPixelPos();
    tapTile(*tile);
    wait(1);
    return king().getPixelPos() != from;
  }
  /// Not always the same: what lies there, such as a building of the estate, may take the tap.
  std::optional<MapPoint> reachableGround() {
    if (!Cache::mapCache().getCurSceneInfo() || !has("map") || !has("king")) return std::nullopt;
    const Node::Ptr map = find("map");
    const MapPoint from = king().getTilePos();
    for (int tries = 0; tries < 200; ++tries) {
      const MapPoint tile{from.mapId, from.x + static_cast<int>(pick(15)) - 7,
                          from.y + static_cast<int>(pick(15)) - 7};
      const Point place = onScreen(scene().tile2PixelPos(tile));
      if (tile != from && isBareGround(tile) &&
          Rect{0, 0, winSize().width, winSize().height}.contains(place) &&
          !TouchDispatch::coverOf(*map, place) && !scene().findPath(from, tile).empty())
        return tile;
    }
    return std::nullopt;
  }

  /// All that may keep it from walking.
  std::string stateOfKing() {
    if (!Cache::mapCache().kingEntityData) return "there is no king";
    const KingPlayerEntityData& role = king();
    std::ostringstream text;
    text << "the king stands at " << role.getPixelPos().point().text() << ", life " << role.getData()->hp
         << ", speed " << role.getSpeedLength() << ", move status " << role.getData()->status
         << ", points to go " << role.getMovingPath().size();
    if (const auto* known = played()) text << ", for the server at " << standin::positionOf(*known).text();
    if (role.getIsAttacking()) text << ", attacks";
    if (role.getIsPassing()) text << ", passes a teleport";
    if (role.getIsJumping() || role.getIsReady2Jump()) text << ", jumps";
    if (role.getIsTeleporting()) text << ", dashes";
    return text.str();
  }

  void runLong(double seconds) {
    for (double run = 0; run < seconds; run += 0.1) {
      step(0.1);
      settle();
    }
  }

  // What is told of a failure

  void note(std::string deed) {
    deeds_.push_back(std::move(deed));
    if (deeds_.size() > 40) deeds_.pop_front();
  }
  std::string lastDeeds() const {
    std::string text;
    for (const std::string& deed : deeds_) text += "  " + deed + "\n";
    return text;
  }
  void checkErrors() {
    for (const std::string& error : errors())
      if (told_.insert(error).second) ADD_FAILURE() << error << "\nafter:\n" << lastDeeds();
    journal().clear();
  }

  std::mt19937 random_;
  bool needsStrongRole_ = false;
  std::deque<std::string> deeds_;
  /// Errors. The gallery of widgets shows a missing picture on purpose.
  std::set<std::string> told_ = {"no table of resources lists the picture tip1.png"};
  bool isLineSlow_ = false;
  double arrival_ = 0;  // of the last message
  AnyRecord repeated_;
};

}  // namespace

/// `STRAIN=50 ./test Monkey` plays more than an hour with each of fifty seeds. The name of a test ends in its
/// seed.
TEST_P(Monkey, FindsBackToTheMapAndLeavesNothingBehind) {
  beginAtTheForm();
  if (strain() == 0) return play(40);
  seeEveryScreen();
  std::vector<Weight> early;
  for (int stretch = 1; stretch <= 60; ++stretch) {
    play(200);
    if (stretch == 10) early = weigh();
  }
  const auto late = weigh();
  for (std::size_t i = 0; i < early.size(); ++i)
    EXPECT_LE(late[i].amount, early[i].amount + early[i].slack) << late[i].what;
}

INSTANTIATE_TEST_SUITE_P(Seed, Monkey, testing::Range(1, 1 + std::max(1, strain())),
                         testing::PrintToStringParamName());
