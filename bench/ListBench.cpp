// Each list with 20 items, the yardstick, and with 10,000: both should cost the same.
#include <benchmark/benchmark.h>

#include "Headless.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/PageTileView.h"
#include "app/gamebase/pvui/basic/TileList.h"
#include "app/gamebase/pvui/extends/AdaptList.h"
#include "app/managers/ResManager.h"
#include "engine/draw/Canvas.h"
#include "engine/scene/Scene.h"

using namespace pv;

namespace {

constexpr double speed = 30;  // pixels in a frame

// Pairs a label with the function that puts a number into it, so the same row can show another
// item. The function shares ownership of the label.
PVUI::Tile<int> newRow() {
  const auto label = PVUI::newLabel({.text = "一行文字 10000"});
  return {label, [label](int number) { label->setText(number); }};
}

/// Walks the tree as drawing does, without pixels.
struct Paper final : Canvas {
  void picture(const Region&, const Rect&, const Rect&, const DrawState&, Color, bool, bool) override {}
  void picture(const Region&, const Rect&, const Rect&, std::span<const Point>, const DrawState&) override {}
  void fill(const Rect&, Color, const DrawState&) override {}
  void polygon(std::span<const Point>, Color, const DrawState&) override {}
  void pushClip(const Rect&, const DrawState&) override {}
  void popClip() override {}
  // The callback is not called, so whatever it would draw is left out of the walk.
  void pushStencil(const std::function<void(Canvas&)>&, bool) override {}
  void popStencil() override {}
  double scale() const override { return 1; }
};

// Fills the data before any list exists. The lists share this one provider, so a benchmark can
// change their contents through it.
struct Bench {
  explicit Bench(benchmark::State& state) {
    ResManager::init();
    Scene::run(scene);
    std::vector<int> numbers;
    for (int i = 0; i < state.range(0); ++i) numbers.push_back(i);
    data->setData(numbers);
  }
  // The height holds 600 / 50 = 12 rows, so even 20 items overflow it and the yardstick has
  // something to scroll.
  auto newList() {
    return PVUI::newTileList<int>(
        {.height = 600, .colCount = 1, .itemHeight = 50, .itemTemplate = newRow, .dataProvider = data});
  }
  void frame() {
    app.step();
    Scene::drawAll(paper);
  }

  // Comes before the scene for the sake of construction order: the app must be there when the
  // scene is made.
  Headless app;
  Paper paper;
  std::shared_ptr<Scene> scene = make<Scene>();
  std::shared_ptr<PVUI::TileListData<int>> data = std::make_shared<PVUI::TileListData<int>>();
};

/// Scrolls up and down between the ends, a frame at a time.
void scroll(benchmark::State& state, Bench& bench, ScrollView& view) {
  double way = speed;
  for (auto _ : state) {
    const Point at = view.getInnerContainerPosition();
    view.setInnerContainerPosition(at + Point{0, way});
    // An unchanged position means that the end is reached. At 30 pixels a frame and rows of 50,
    // five frames pass three rows, so the timing covers frames with and without a new row.
    if (view.getInnerContainerPosition() == at) way = -way;
    bench.frame();
  }
}

void fill(benchmark::State& state) {
  Bench bench(state);
  // The list is made, shown for one frame and removed in each iteration, so all three are timed,
  // while filling the data is not.
  for (auto _ : state) {
    const auto list = bench.newList();
    bench.scene->addChild(list);
    bench.frame();
    list->removeFromParent();
  }
}

void scrollTileList(benchmark::State& state) {
  Bench bench(state);
  const auto list = bench.newList();
  bench.scene->addChild(list);
  scroll(state, bench, *list);
}

void insert(benchmark::State& state) {
  Bench bench(state);
  bench.scene->addChild(bench.newList());
  // The removal takes back the insertion, so the data does not grow with the number of iterations.
  // Each change gets its own frame, so one iteration is two frames.
  for (auto _ : state) {
    bench.data->insert(1, 3);
    bench.frame();
    bench.data->remove(3);
    bench.frame();
  }
}

void turnPages(benchmark::State& state) {
  Bench bench(state);
  const auto view = PVUI::newPageTileView<int>(
      {.itemWidth = 100, .itemHeight = 50, .itemTemplate = newRow, .dataProvider = bench.data});
  bench.scene->addChild(view);
  for (auto _ : state) {
    // Goes to and fro between pages 1 and 2. The 20 frames after it are timed as well, so the
    // result is for a whole turn, not for a frame.
    view->scrollToPage(view->getCurPageIndex() == 1 ? 2 : 1);
    for (int i = 0; i < 20; ++i) bench.frame();
  }
}

void scrollAdaptList(benchmark::State& state) {
  Bench bench(state);
  const auto list = PVUI::newAdaptList({.width = 300.0, .height = 600.0});
  bench.scene->addChild(list);
  // This list takes finished nodes instead of a provider, so all labels, up to 10,000, are made
  // before the timing starts.
  for (const int number : bench.data->getData())
    list->addItemToLeft(PVUI::newLabel({.text = number, .style = {.size = 40}}));
  // The first child must be the ScrollView, since the cast does not check it.
  scroll(state, bench, static_cast<ScrollView&>(*list->getChildren().front()));
}

}  // namespace

BENCHMARK(fill)->Arg(20)->Arg(10'000)->Unit(benchmark::kMicrosecond);
BENCHMARK(scrollTileList)->Arg(20)->Arg(10'000)->Unit(benchmark::kMicrosecond);
BENCHMARK(insert)->Arg(20)->Arg(10'000)->Unit(benchmark::kMicrosecond);
BENCHMARK(turnPages)->Arg(20)->Arg(10'000)->Unit(benchmark::kMicrosecond);
BENCHMARK(scrollAdaptList)->Arg(20)->Arg(10'000)->Unit(benchmark::kMicrosecond);
