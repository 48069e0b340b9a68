// What a feature registers is used at the right time and in the right order.
#include "GameTest.h"
#include "app/gamebase/mvc/Controller.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/managers/ModuleManager.h"

using testing::ElementsAre;
using testing::Key;

namespace {

/// The probe registers nothing outside these tests.
std::vector<std::string>* journalOfProbe = nullptr;

// Asks at the moment of the call whether the map is open, so each entry also records on which side
// of that opening a hook ran. The journal must be set.
void note(const std::string& step) {
  journalOfProbe->push_back(step + (ModuleManager::isOpened(ModuleType::MAP) ? " on the map" : ""));
}

struct ProbeCache {
  static ProbeCache& instance() { return pv::moduleState<ProbeCache>(); }
  void clear() { note("clear"); }
};

struct Registration : GameTest {
  Registration() { journalOfProbe = &steps; }
  // Runs before the member steps is destroyed, so the pointer never refers to a dead journal.
  ~Registration() override { journalOfProbe = nullptr; }
  std::vector<std::string> steps;
};

}  // namespace

FEATURE(Probe) {
  if (!journalOfProbe) return;
  feature.cache(ProbeCache::instance);
  feature.requestAtEntry([] { note("request"); });
  feature.onEntry([] { note("entry"); });
  feature.onReturnToLogin([] { note("return"); });
}

// The same role entering again keeps the caches, and another role clears them between the return
// to login and the new entry. Entry hooks run before the map is open, requests after.
TEST_F(Registration, HooksFollowTheFlowAndOnlyAnotherRoleClearsTheCaches) {
  enterGame();
  steps.clear();
  enterGame();  // by way of the login scene
  EXPECT_THAT(steps, ElementsAre("return", "entry", "request on the map"));

  steps.clear();
  enterGame(demoRole());
  EXPECT_THAT(steps, ElementsAre("return", "clear", "entry", "request on the map"));
}

// The types are added out of order and come out sorted. Controllers and proxies have separate
// orders: PLAYER stands before CHAT among the controllers and after it among the proxies. A second
// controller for one type throws instead of replacing the first.
TEST(Catalogue, ControllersFallIntoTheirPlaceAndEachKeyIsTakenOnce) {
  using enum ModuleType;
  Features::Catalogue catalogue;
  Feature feature(catalogue);
  for (const auto moduleType : {VIP, SHOP, LOGIN, PLAYER, CHAT}) {
    feature.controller<Controller>(moduleType);
    feature.proxy<Proxy>(moduleType);
  }
  EXPECT_THAT(catalogue.controllers, ElementsAre(Key(LOGIN), Key(PLAYER), Key(CHAT), Key(SHOP), Key(VIP)));
  EXPECT_THAT(catalogue.proxies, ElementsAre(Key(LOGIN), Key(CHAT), Key(PLAYER), Key(SHOP), Key(VIP)));
  EXPECT_THROW(feature.controller<Controller>(SHOP), pv::Error);
}
