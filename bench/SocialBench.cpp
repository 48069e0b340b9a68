// Lists of 20 friends or mails, the yardstick, and of 1,000: both should cost the same.
#include <benchmark/benchmark.h>

#include "Headless.h"
#include "app/managers/LayerManager.h"
#include "app/managers/ResManager.h"
#include "app/modules/FirendSystem/Components/AddFirendView.h"
#include "app/modules/FirendSystem/Components/FirendList.h"
#include "app/modules/MailBox/MailBoxModule.h"
#include "engine/widgets/ScrollView.h"

using namespace pv;

namespace {

// Fills the caches with as many friends, applicants and mails as the benchmark's argument says. It
// is made before the timed loop, so a window finds its data ready and the filling does not count.
struct Bench {
  explicit Bench(benchmark::State& state) {
    ResManager::init();
    LayerManager::init();
    std::vector<Protos::CommFriendData> friends;
    std::vector<Protos::CommApplyFriendData> applicants;
    std::vector<Protos::CommSingleMailData> mails;
    for (int i = 1; i <= state.range(0); ++i) {
      const std::string name = "路人" + std::to_string(i);
      friends.push_back({.actorId = i, .name = name, .level = 40});
      applicants.push_back({.actorId = i, .applyName = name, .level = 40});
      mails.push_back({.id = i, .title = name, .contents = "今晚渡口见", .attach_list = {{20301}}});
    }
    Cache::firendSystemCache().setFirendList(friends);
    Cache::firendSystemCache().setApplyList(applicants);
    Cache::mailBoxCache().setData(mails);
  }

  // As a member it is constructed before the constructor's body runs, so the managers start and
  // the caches are filled while the app exists.
  Headless app;
};

// Each pass makes a new window, so the time covers building it, showing it, one frame and hiding
// it.
template <class Window>
void openWindow(benchmark::State& state) {
  Bench bench(state);
  for (auto _ : state) {
    const auto window = make<Window>();
    window->show();
    bench.app.step();
    window->hide();
  }
}

// One window stays open throughout, so a pass times only a move of the list and the frame after
// it.
template <class Window>
void scrollWindow(benchmark::State& state, const char* place) {
  Bench bench(state);
  const auto window = make<Window>();
  window->show();
  // The cast is unchecked: `place` must name a node whose first child is a ScrollView.
  auto& list = static_cast<ScrollView&>(*bench.app.find(place)->getChildren().front());
  double way = 30;  // pixels in a frame
  for (auto _ : state) {
    const Point at = list.getInnerContainerPosition();
    list.setInnerContainerPosition(at + Point{0, way});
    // A position that has not changed is taken for an end of the list, so the direction turns,
    // from 30 to -30 or back, and the scrolling can go on for any number of passes.
    if (list.getInnerContainerPosition() == at) way = -way;
    bench.app.step();
  }
}

// BENCHMARK wants a function of the state alone, so these wrappers fix the window and, for
// scrolling, the name of the list's node.
void openFriends(benchmark::State& state) { openWindow<FirendList>(state); }
void openApplications(benchmark::State& state) { openWindow<AddFirendView>(state); }
void openMails(benchmark::State& state) { openWindow<MailBoxModule>(state); }
void scrollFriends(benchmark::State& state) { scrollWindow<FirendList>(state, "ScrollView"); }
void scrollApplications(benchmark::State& state) { scrollWindow<AddFirendView>(state, "ScrollView"); }
void scrollMails(benchmark::State& state) { scrollWindow<MailBoxModule>(state, "ScrollView_mailbox"); }

}  // namespace

BENCHMARK(openFriends)->Arg(20)->Arg(1000)->Unit(benchmark::kMicrosecond);
BENCHMARK(openApplications)->Arg(20)->Arg(1000)->Unit(benchmark::kMicrosecond);
BENCHMARK(openMails)->Arg(20)->Arg(1000)->Unit(benchmark::kMicrosecond);
BENCHMARK(scrollFriends)->Arg(20)->Arg(1000)->Unit(benchmark::kMicrosecond);
BENCHMARK(scrollApplications)->Arg(20)->Arg(1000)->Unit(benchmark::kMicrosecond);
BENCHMARK(scrollMails)->Arg(20)->Arg(1000)->Unit(benchmark::kMicrosecond);
