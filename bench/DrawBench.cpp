// Building a frame, without putting it on pixels.
#include <benchmark/benchmark.h>

#include "Headless.h"
#include "art/Painter.h"
#include "engine/draw/Frame.h"
#include "engine/nodes/ClippingNode.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Action.h"
#include "engine/scene/Scene.h"

using namespace pv;

namespace {

// Numbers 60 apart share a picture: 61 gives bench/1.png again, so 2,000 sprites draw on only 60
// names.
std::string icon(int number) {
  const std::string name = "bench/" + std::to_string(number % 60) + ".png";
  Painter::add(name, {"icon", {92, 92}});
  return name;
}

// Scatters by remainders, so every run has the same layout. Number 20 lands at x = 20 + 740 % 710
// = 50 and y = 20 + 1820 % 1290 = 550.
std::shared_ptr<Node> placed(const std::shared_ptr<Node>& node, int number) {
  node->setPosition(20 + number * 37 % 710, 20 + number * 91 % 1290);
  return node;
}

/// 2,000 sprites on their way and 200 labels: one step of the game and the frame that shows it.
void movingSprites(benchmark::State& state) {
  Headless app;
  const auto scene = make<Scene>();
  Scene::run(scene);
  for (int i = 0; i < 2000; ++i) {
    const auto sprite = placed(make<Sprite>(icon(i)), i);
    // The second move undoes the first, so however long the benchmark runs, the sprites stay near
    // their places and the load does not drift.
    sprite->runAction(
        Act::repeatForever(Act::sequence({Act::moveBy(1, {40, 30}), Act::moveBy(1, {-40, -30})})));
    scene->addChild(sprite);
  }
  for (int i = 0; i < 200; ++i)
    scene->addChild(placed(make<Label>("第" + std::to_string(i) + "号 青石剑"), i * 7));
  Frame frame;
  // Drawn once before the loop, so that work needed only for the first frame is not timed.
  frame.draw(750);
  for (auto _ : state) {
    app.step();
    frame.draw(750);
    benchmark::ClobberMemory();
  }
  state.counters["batches"] = frame.batches();
}

/// The yardstick: the corners of as many quads, turned by hand.
void bareQuads(benchmark::State& state) {
  struct Quad {
    double x, y, side;
  };
  std::vector<Quad> quads;
  // One quad for each sprite and eight for each label, 3,600 in all. The label texts have seven to
  // nine characters, counting the space.
  for (int i = 0; i < 2000 + 200 * 8; ++i) quads.push_back({i * 37 % 710 + 0.5, i * 91 % 1290 + 0.5, 92});
  std::vector<Frame::Vertex> vertices;
  for (auto _ : state) {
    // Clearing keeps the capacity, so later passes measure the arithmetic and not the allocation.
    vertices.clear();
    for (auto& [x, y, side] : quads) {
      x += 0.01;
      for (const auto& [u, v] : {std::pair{0.f, 0.f}, {1.f, 0.f}, {1.f, 1.f}, {0.f, 1.f}})
        vertices.push_back({static_cast<float>(x + u * side), static_cast<float>(y + v * side), {}, u, v});
    }
    benchmark::DoNotOptimize(vertices.data());
  }
}

/// 300 pictures and 200 labels in three lists; the fewer batches, the better for the card.
void clippedLists(benchmark::State& state) {
  Headless app;
  const auto scene = make<Scene>();
  Scene::run(scene);
  for (int list = 0; list < 3; ++list) {
    const auto clip = make<ClippingRectangleNode>();
    clip->setContentSize({230, 1200});
    clip->setPosition(10 + list * 245, 60);
    for (int i = 0; i < 100; ++i) {
      const auto sprite = make<Sprite>(icon(list * 100 + i));
      // Two columns of 50 rows reach down to 49 * 30 = 1470, past the clip's height of 1,200, so
      // the last rows lie outside it.
      sprite->setPosition(50 + i % 2 * 100, i / 2 * 30);
      clip->addChild(sprite);
      // Leaves 33 of the 100 pictures without a label, so a list has 67 labels and the three have
      // 201.
      if (i % 3 == 2) continue;
      const auto label = make<Label>("第" + std::to_string(i) + "件");
      label->setPosition(60 + i % 2 * 100, i / 2 * 30);
      clip->addChild(label);
    }
    scene->addChild(clip);
  }
  Frame frame;
  for (auto _ : state) frame.draw(750);
  state.counters["batches"] = frame.batches();
}

}  // namespace

BENCHMARK(movingSprites)->Unit(benchmark::kMillisecond);
BENCHMARK(bareQuads)->Unit(benchmark::kMillisecond);
BENCHMARK(clippedLists)->Unit(benchmark::kMillisecond);
