/*
 * Gives component tests one fixture that sets the role's level, enters the game and hands
 * components to the shown interface, which exists only after entering.
 */
#pragma once

#include "GameTest.h"
#include "Heard.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/queries/SlotQueries.h"
#include "app/modules/MainUI/MainUI.h"
#include "rules/Properties.h"
#include "rules/Quests.h"

using EventDispatcher::dispatchEvent;

/// A game whose tests put components into the slots of the main interface.
class SlotTest : public GameTest {
 protected:
  void enterAtLevel(int level) {
    standin::raiseToLevel(role(), level);
    enterGame();
  }
  void raiseTo(int level) {
    standin::raiseToLevel(role(), level);
    wait(0.2);
    // Not each raise brings up this window; where it does, it is tapped away so that it does not
    // lie over what is tested.
    if (!has("level_up")) return;
    tap("level_up/Panel_1");
    wait(0.2);
  }
  void finishFirstQuest() {
    standin::skipQuest(role(), 1);
    wait(0.2);
  }
  template <class T, class... Args>
  static std::shared_ptr<T> fill(MainUISlot slot, Args... args) {
    const auto component = pv::make<T>(args...);
    MainUI::shown()->fill(slot, component);
    return component;
  }
  static SlotQueries& queries() { return featureQueries<SlotQueries>(); }
};
