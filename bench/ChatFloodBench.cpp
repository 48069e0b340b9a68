// A flood of 100 chat lines a second for ten minutes of game time, from the socket to the drawn frame. After
// the first minute memory and node count should stay flat, and no frame should take more than 16 ms.
#include <benchmark/benchmark.h>
#include <malloc.h>

#include <chrono>

#include "GameTest.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/modules/Chat/ChatEvents.h"
#include "engine/draw/Frame.h"

namespace {

constexpr int FRAMES_PER_MINUTE = 3600, LINES_PER_MINUTE = 6000;

struct Game : GameTest {
  explicit Game(bool withRows) {
    enterGame(demoRole());
    if (!withRows) return;
    EventDispatcher::dispatchEvent(EventType::OPEN_CHAT_VIEW, {.viewType = ChatConfig::largeChatView});
  }
  void TestBody() override {}

  /// No two lines are alike, so that caches of texts and senders fill up.
  void pushLine() {
    static constexpr const char* texts[] = {"第%d次喊话：渡口的灰獾又下山了，哪位大侠得空来帮一把",
                                            "|emjoy|7", "收了%d斤菜#12", "<MsgObj>COORD,1,%d,25</MsgObj>"};
    ++lines;
    server().push(Protos::ServerSendChat{.actorId = 1000 + lines % 300,
                                         .channelId = static_cast<std::uint8_t>(lines % 3),
                                         .content = formatText(texts[lines % 4], lines % 30000),
                                         .job = 1,
                                         .level = 30,
                                         .name = formatText("侠客%d", lines % 300)});
  }

  /// Returns the slowest frame, in milliseconds.
  double floodAMinute() {
    std::chrono::duration<double, std::milli> slowest{};
    const int first = lines;
    for (int step = 1; step <= FRAMES_PER_MINUTE; ++step) {
      while (lines - first < step * LINES_PER_MINUTE / FRAMES_PER_MINUTE) pushLine();
      const auto start = std::chrono::steady_clock::now();
      Headless::step();
      frame.draw(750);
      slowest = std::max<decltype(slowest)>(slowest, std::chrono::steady_clock::now() - start);
      journal().clear();  // only tests keep one
    }
    return slowest.count();
  }

  pv::Frame frame;
  int lines = 0;
};

double usedKilobytes() {
  const auto heap = mallinfo2();
  return static_cast<double>(heap.uordblks + heap.hblkhd) / 1024;
}

/// The flood with the chat strip alone, and with the world channel building rows as for the large window.
void chatFlood(benchmark::State& state) {
  for (auto _ : state) {
    Game game(state.range(0) != 0);
    game.floodAMinute();
    const double kilobytes = usedKilobytes();
    const auto nodes = static_cast<double>(pv::Node::live());
    double slowest = 0;
    for (int minute = 1; minute < 10; ++minute) slowest = std::max(slowest, game.floodAMinute());
    state.counters["grown_kB"] = usedKilobytes() - kilobytes;
    state.counters["grown_nodes"] = static_cast<double>(pv::Node::live()) - nodes;
    state.counters["slowest_ms"] = slowest;
  }
}

}  // namespace

BENCHMARK(chatFlood)->ArgName("rows")->Arg(0)->Arg(1)->Iterations(1)->Unit(benchmark::kSecond);
