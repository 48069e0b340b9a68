/*
 * Checks in which order listeners are called and what happens when they change the list during a
 * dispatch. Several ears write into one shared string, so its letters show who was called, in what
 * order and with which number. The fixture's dispatch empties that string first, and an ear's hook
 * runs after it has written, which lets a test interfere in the middle of a round.
 */
#include <gtest/gtest.h>

#include "Headless.h"
#include "app/gamebase/mvc/Listener.h"

namespace {

struct Note {
  int number = 7;
};
constexpr Event<Note> NOTE{"NOTE", 1};
constexpr Event<Note> OTHER{"OTHER", 2};

// Writes its letter and the number it heard, or its capital letter for a call without payload. The
// string belongs to the fixture and must outlive the ear.
struct Ear : Listener {
  explicit Ear(std::string& toldTo, char name) : told(toldTo), me(name) {}
  void hear(const Note& note) {
    told += me;
    told += std::to_string(note.number);
    if (then) then();
  }
  void hearNothing() { told += static_cast<char>(std::toupper(me)); }
  std::string& told;
  char me;
  std::function<void()> then;
};

struct Buses : testing::Test {
  // Declared first, so the app outlives the ears, which are destroyed before it.
  pv::Headless app;
  std::string told;
  Ear a{told, 'a'}, b{told, 'b'}, c{told, 'c'};

  std::string dispatch(int number = 1) {
    told.clear();
    EventDispatcher::dispatchEvent(NOTE, {.number = number});
    return told;
  }
};

}  // namespace

TEST_F(Buses, HighestPriorityFirstThenInOrderOfRegistration) {
  a.listen(NOTE, &Ear::hear);
  b.listen(NOTE, &Ear::hear, 10);
  c.listen(NOTE, &Ear::hear);
  // Owner and method together identify a registration, so this is a second one beside a's first.
  a.listen(NOTE, &Ear::hearNothing, -100);
  EXPECT_EQ(dispatch(), "b1a1c1A");
  a.listen(NOTE, &Ear::hear, 20);  // the same again moves it
  EXPECT_EQ(dispatch(), "a1b1c1A");
  // Back at the default priority, a comes before c again: it keeps its original place among
  // equals.
  a.listen(NOTE, &Ear::hear);  // and back before later ones
  EXPECT_EQ(dispatch(), "b1a1c1A");
  a.unlisten(NOTE, &Ear::hear);
  EXPECT_EQ(dispatch(), "b1c1A");
}

TEST_F(Buses, WithoutPayloadItsDefaultsArrive) {
  a.listen(NOTE, &Ear::hear);
  // Without a payload the number is the 7 from Note. Nobody listens to OTHER, which passes
  // silently.
  EventDispatcher::dispatchEvent(NOTE);
  EventDispatcher::dispatchEvent(OTHER);
  EXPECT_EQ(told, "a7");
}

TEST_F(Buses, ListenersMayChangeTheListWhileItIsCalled) {
  a.listen(NOTE, &Ear::hear);
  b.listen(NOTE, &Ear::hear);
  a.then = [&] {
    b.unlisten(NOTE, &Ear::hear);
    c.listen(NOTE, &Ear::hear);
  };
  EXPECT_EQ(dispatch(), "a1") << "one taken away isn't called, a new one waits for the next time";
  a.then = nullptr;
  EXPECT_EQ(dispatch(), "a1c1");

  a.then = [&] {
    c.unlisten(NOTE, &Ear::hear);
    c.listen(NOTE, &Ear::hear);
  };
  EXPECT_EQ(dispatch(), "a1c1") << "registered again, it keeps its turn";

  a.then = [&] {
    // Cleared before the inner dispatch, or the hook would call itself without end.
    a.then = nullptr;
    EventDispatcher::dispatchEvent(NOTE, {.number = 2});
  };
  EXPECT_EQ(dispatch(), "a1a2c2c1") << "an inner dispatch ends first";

  // Clearing also ends the round in progress: c is registered but no longer called.
  a.then = [] { EventDispatcher::clear(); };
  EXPECT_EQ(dispatch(), "a1");
  EXPECT_FALSE(EventDispatcher::hasEventListener(NOTE));
}

TEST_F(Buses, AnOwnerMayEndAmidItsOwnDispatch) {
  auto gone = std::make_unique<Ear>(told, 'g');
  a.listen(NOTE, &Ear::hear);
  gone->listen(NOTE, &Ear::hear);
  // The second ear dies before its turn and must not be called.
  a.then = [&] { gone.reset(); };
  EXPECT_EQ(dispatch(), "a1");

  auto bus = std::make_unique<Dispatcher>();
  b.listen(*bus, NOTE, &Ear::hear);
  c.listen(*bus, NOTE, &Ear::hear);
  // The bus is destroyed while it calls b. It must not touch its own list afterwards, so c hears
  // nothing.
  b.then = [&] { bus.reset(); };
  told.clear();
  bus->dispatch(EventDispatcher::keyOf(NOTE), nullptr);
  EXPECT_EQ(told, "b7");
}

TEST_F(Buses, WhatAListenerThrowsReachesTheCallerAndHarmsNothing) {
  a.listen(NOTE, &Ear::hear);
  b.listen(NOTE, &Ear::hear);
  // The first ear has already written when it throws, and b isn't reached. The next round must run
  // in full, with nothing left over from the broken one.
  a.then = [] { throw pv::Error("no"); };
  EXPECT_THROW(dispatch(), pv::Error);
  a.then = nullptr;
  EXPECT_EQ(dispatch(), "a1b1");
}
