/*
 * Gathers the screens of one feature as rows, each a caption with an action that opens the screen,
 * and tries out a sample of them. Which modules get a row depends on what is open at the moment of
 * gathering. Taps are counted by the packets they add to the journal.
 */
#include "FeatureTest.h"

#include <ranges>

#include "Strain.h"
#include "Windows.h"
#include "app/gamebase/mvc/GameController.h"

// In a quick run the length of the name picks the height: even gives 1334, odd 1624, so "Meditate"
// with 8 letters runs at 1334.
std::vector<FeatureCase> featureCases() {
  std::vector<FeatureCase> all;
  for (const std::string& feature : Features::names())
    for (const int height : {1334, 1624})
      if (strain() > 0 || std::getenv("PICTURES") || (feature.size() % 2 == 0) == (height == 1334))
        all.push_back({feature, height});
  return all;
}

std::vector<Features::TestRow> FeatureTest::screens() {
  const auto described = feature();
  auto rows = described.testRows;
  if (GetParam().feature == "MainUI") rows.push_back({MAIN_UI, [] {}});
  for (const auto& makeRows : described.liveTestRows) std::ranges::move(makeRows(), std::back_inserter(rows));
  for (const auto& [moduleType, make] : described.controllers)
    if (!ModuleManager::isOpened(moduleType) && GameController::getCtrl(moduleType)->hasView())
      rows.push_back({"the module", [type = moduleType] { ModuleManager::open(type); }});
  return rows;
}

std::vector<Features::TestRow> FeatureTest::screensAndViews() {
  auto rows = screens();
  for (const auto& [viewPath, make] : feature().views)
    rows.push_back({std::string(viewName(viewPath)), [view = viewPath] { ModuleManager::showView(view); }});
  return rows;
}

void FeatureTest::forSomeOf(const std::vector<Features::TestRow>& screens,
                            const std::function<void(const Features::TestRow&)>& tryOut) {
  // Leaves five rows at most: 23 rows get a stride of 5, which tries 0, 5, 10, 15 and 20.
  const std::size_t stride = strain() > 0 ? 1 : screens.size() / 5 + 1;
  for (std::size_t i = 0; i < screens.size(); i += stride) {
    SCOPED_TRACE(screens[i].caption);
    tryOut(screens[i]);
  }
}

void FeatureTest::tap(pv::Point onScreen) {
  const std::size_t before = journal().size();
  GameTest::tap(onScreen);
  if (std::exchange(lastTap_, onScreen) == onScreen) return;  // would hide that the first was lost
  sentByTaps_ += std::ranges::count(journal() | std::views::drop(before), "packet", &pv::Log::Entry::kind);
}

void FeatureTest::expectTapsToArrive() const {
  if (GetParam().feature == "Meditate") EXPECT_GT(sentByTaps_, 0);
}

void FeatureTest::returnToTheMap() {
  if (!ModuleManager::isOpened(ModuleType::MAIN_UI) || has("combat")) return enterGame(demoRole());
  closeWindows();
  wait(0.2);
}

// Call it after the last tap: the destructor of `GameTest` compares whole lists, so a later error
// would be missing here. Errors of another kind are left out and still fail the test.
void FeatureTest::expectMissingPictures() {
  expectedErrors = errors();
  std::erase_if(expectedErrors, [](const std::string& error) {
    return !error.starts_with("no table of resources lists the picture ");
  });
}
