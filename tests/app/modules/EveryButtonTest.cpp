// Plays through the whole game as a curious player does, without the test window, and presses every button.
// None may end in "not open yet". New windows and buttons are found from their first day.
#include "ScreenCheck.h"
#include "StoryTest.h"
#include "Strain.h"
#include "Windows.h"
#include "app/gamebase/item/ItemDetails.h"
#include "app/gamebase/pvui/basic/Tips.h"
#include "app/modules/MainUI/MainUI.h"
#include "app/modules/Map/MapGotoEvents.h"
#include "config/Scenes.h"
#include "engine/scene/Touch.h"
#include "rules/scene/Stage.h"

using namespace standin;

namespace {

enum class Player { newcomer, ofLevel40 };

struct EveryButton : StoryTest, testing::WithParamInterface<Player> {
  struct Button {
    std::string name = {};
    Button* door = nullptr;  // the button or person that was pressed when this one came into view
    int number = 0;          // the later ones lie deeper
    bool isPressed = false;
    bool isDue = true;  // neither pressed nor given up
    int due = 0;        // of itself and all behind it
    int inVain = 0;     // presses since the last one that led on

    bool isWorthATap() const { return !isPressed || due > 0; }
    std::string way() const { return (door ? door->way() + " > " : "") + name; }
  };

  Role& player() { return GetParam() == Player::newcomer ? role() : demoRole(); }

  /// Longer than a double tap, in few frames.
  void pause() {
    for (int frame = 0; frame < 2; ++frame) {
      settle();
      step(0.2);
    }
    settle();
  }

  /// Of equal buttons one is pressed, but in a strain test all.
  static std::string keyOf(const pv::Node& button) {
    const pv::Rect place = button.screenRect();
    const std::string where =
        std::to_string(std::lround(place.x)) + "," + std::to_string(std::lround(place.y));
    return pv::ScreenCheck::kind(button) + (strain() > 0 ? where : "");
  }
  /// Not what closes a window, or keeps touches from what lies beneath.
  static bool isButton(const pv::Node& widget) {
    const std::string& name = widget.getName();
    return name.find("close") == name.npos && (!name.empty() || widget.screenRect().height < 300);
  }

  struct Target {
    Button* button = nullptr;
    pv::Node::Ptr node = nullptr;
  };
  /// Of all buttons on the screen the best to press next. What `last` has brought into view goes first.
  Target choose(Button* last) {
    const auto rank = [last](const Button& button) {
      return std::tuple(last && button.door == last, !button.isPressed, button.number);
    };
    Target best;
    for (const pv::Node::Ptr& node : pv::ScreenCheck::widgets(/*ofMainUI=*/true)) {
      if (!isButton(*node)) continue;
      const std::string key = keyOf(*node);
      const auto known = buttons_.find(key);
      const bool isNew = known == buttons_.end();
      if (!isNew && !known->second.isWorthATap()) continue;
      if (!isNew && best.button && rank(known->second) < rank(*best.button)) continue;
      if (!pv::ScreenCheck::obstacle(*node).empty()) continue;
      Button& button =
          isNew ? discover(key, node->getName() + " " + pv::ScreenCheck::words(*node), last) : known->second;
      if (!best.button || rank(button) > rank(*best.button)) best = {&button, node};
    }
    return best;
  }

  Button& discover(const std::string& key, const std::string& name, Button* door) {
    Button& button = buttons_[key];
    button = {.name = name, .door = door, .number = static_cast<int>(buttons_.size())};
    for (Button* each = &button; each; each = each->door) ++each->due;
    return button;
  }
  static void tickOff(Button& button) {
    if (!std::exchange(button.isDue, false)) return;
    for (Button* each = &button; each; each = each->door) {
      --each->due;
      each->inVain = 0;
    }
  }
  /// Some buttons never come back, such as those of a gift that has been claimed. After the second time in
  /// vain all behind the door are given up.
  void open(Button& door) {
    if (std::exchange(door.isPressed, true) && ++door.inVain > 1)
      for (auto& [key, button] : buttons_)
        for (const Button* each = &button; each; each = each->door)
          if (each == &door) tickOff(button);
    tickOff(door);
  }

  static bool tellsNotOpen(const pv::Node& tips) {
    return tips.caption() == "暂未开放" ||
           std::ranges::any_of(tips.branch(), [](const auto& tip) { return tellsNotOpen(*tip); });
  }
  /// A name in a private talk has a menu with entries for mail, flowers and teams, which the game lacks.
  static bool isKnown(const Button& button) {
    return std::ranges::any_of(std::array{"发送邮件", "赠送鲜花", "邀请组队"},
                               [&](const char* text) { return button.name.ends_with(text); });
  }

  void press(const Target& target) {
    open(*target.button);
    while (pv::TouchDispatch::isSurprise(*target.node)) pause();  // the player has a look at what has opened
    PVUI::dropQueuedTips();
    const pv::Rect place = target.node->screenRect();
    tap(pv::Point{place.x + place.width / 2, place.y + place.height / 2});
    pause();
    const pv::Node& tips = *LayerManager::layers().messageLayer;
    if (!tellsNotOpen(tips)) return;
    EXPECT_TRUE(isKnown(*target.button)) << target.button->way();
    while (tellsNotOpen(tips)) pause();
  }

  /// Presses all that can be reached from here, and then from the map.
  void explore(Button* last) {
    for (bool isAtHome = false;;) {
      const Target target = choose(last);
      if (target.button) {
        press(target);
        last = target.button;
        isAtHome = false;
      } else if (std::exchange(isAtHome, true)) {
        return;
      } else {
        goHome();
        last = nullptr;
      }
    }
  }

  void goHome() {
    if (!ModuleManager::isOpened(ModuleType::MAIN_UI) || has("combat")) enterGame(player());
    closeWindows();
    PVUI::close();
    LayerManager::layers().messageLayer->removeAllChildren();  // alerts
    MainUI::shown()->foldPanels();
    do pause();
    while (has("scene_loading"));
  }

  /// As the lists of quests do it.
  void talkTo(const NpcRow& npc) {
    goHome();
    standin::moveToScene(player(), npc.scene, {static_cast<double>(npc.x), npc.y + 2.0});
    do pause();
    while (has("scene_loading"));
    EventDispatcher::dispatchEvent(EventType::MAP_GOTO_AND_TALK, {MapPlace::of(npc)});
    for (int waited = 0; waited < 10 && !has("npc_dialog"); ++waited) pause();
  }

  std::map<std::string, Button> buttons_;
};

}  // namespace

TEST_P(EveryButton, LeadsSomewhere) {
  demoRole().account = "player";  // that of the demo also gets activities for what the game lacks
  enterGame(player());
  explore(nullptr);
  for (const SceneRow* scene : scenesReader::getScenes())
    for (const NpcRow* npc : scenesReader::getNpcs(scene->id)) {
      if (npc->dynamic || npc->hasType(Define::NPC_TYPE_FIGHT)) continue;
      Button& person = discover(std::to_string(npc->id), npc->name, nullptr);
      while (person.isWorthATap()) {
        open(person);
        talkTo(*npc);
        explore(&person);
      }
    }
  EXPECT_GT(buttons_.size(), 300) << "something bars the way";
}

INSTANTIATE_TEST_SUITE_P(As, EveryButton, testing::Values(Player::newcomer, Player::ofLevel40),
                         [](const auto& test) {
                           return test.param == Player::newcomer ? "ANewcomer" : "Level40";
                         });
