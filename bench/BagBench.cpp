// The main bag with 18 stacks, the yardstick, and with all 648.
// From its packets to the caches, a stack should cost about the same in both, and the full bag less than a
// frame. Opening the window should cost at most 1.5 times as much with the full bag, and less than a frame.
#include <benchmark/benchmark.h>

#include "GameTest.h"
#include "app/gamebase/mvc/NetDispatcher.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Player/PlayerEvents.h"
#include "engine/net/NetPacket.h"

using namespace pv;
using Protos::ServerInitBagItem;

namespace {

constexpr int PAGE_SIZE = 50;

struct Game : GameTest {
  Game() { enterGame(); }
  void TestBody() override {}

  /// The bodies of the pages of a bag with all kinds of items, in no order.
  std::vector<std::string> pagesOf(int stacks) {
    std::vector<int> itemIds;
    for (const ItemRow& row : srditemReader::all()) itemIds.push_back(row.id);
    std::vector<std::string> bodies;
    for (int start = 0; start < stacks; start += PAGE_SIZE) {
      ServerInitBagItem page{.totalCount = stacks, .startIdx = start};
      for (int i = start; i < std::min(start + PAGE_SIZE, stacks); ++i)
        page.userItem_list.push_back(standin::newStack(server().world, server().dice.pick(itemIds)));
      NetPacket packet;
      Record::write(packet, page);
      bodies.push_back(packet.body());
    }
    return bodies;
  }
};

void deliver(const std::vector<std::string>& bodies) {
  for (const std::string& body : bodies) {
    NetPacket packet = NetPacket::ToNP(body);
    NetDispatcher::dispatchEvent(Record::read<ServerInitBagItem>(packet));
  }
}

void bagArrives(benchmark::State& state) {
  Game game;
  const std::vector<std::string> bodies = game.pagesOf(static_cast<int>(state.range(0)));
  for (auto _ : state) deliver(bodies);
  if (std::ssize(Cache::packCache().rolePackCache.getitemInfo()) != state.range(0))
    state.SkipWithError("the bag did not arrive");
  state.SetItemsProcessed(state.iterations() * state.range(0));
}

/// Opening the bag window, with the frame in which it appears.
void bagOpens(benchmark::State& state) {
  Game game;
  deliver(game.pagesOf(static_cast<int>(state.range(0))));
  for (auto _ : state) {
    EventDispatcher::dispatchEvent(EventType::PLAYER_OPEN_VIEW);
    game.step();
    state.PauseTiming();
    if (!game.has("item_num")) state.SkipWithError("the bag shows no item");
    ModuleManager::close(ModuleType::PLAYER);
    game.step();
    state.ResumeTiming();
  }
}

BENCHMARK(bagOpens)->Arg(18)->Arg(648)->Unit(benchmark::kMicrosecond);
BENCHMARK(bagArrives)->Arg(18)->Arg(648)->Unit(benchmark::kMicrosecond);

}  // namespace
