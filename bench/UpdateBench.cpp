// An update with 5,000 files to compare, while the screen goes on moving: what counts is the longest frame.
#include <benchmark/benchmark.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <thread>

#include "BackEnd.h"
#include "Headless.h"
#include "Release.h"
#include "app/globalvar/Settings.h"
#include "app/managers/ResUpdateManager.h"
#include "engine/files/Digest.h"
#include "engine/files/EngineUtil.h"

using Clock = std::chrono::steady_clock;

// Prepares a folder that already holds most of a release, then steps the app at a steady pace
// until the update reports its end.
static void UpdateLongestFrame(benchmark::State& state) {
  BackEnd backEnd;
  Release release;
  pv::Headless app;
  settings().platform = pv::Device::Platform::Android;
  const std::string folder = EngineUtil::updateFolder();
  for (int i = 0; i < 5000; ++i) {
    // Spreads the files over 50 folders of 100 each: number 4,999 becomes res/49/4999.bin.
    const std::string path = "res/" + std::to_string(i % 50) + "/" + std::to_string(i) + ".bin";
    const std::string content(20'000, static_cast<char>(i));
    std::filesystem::create_directories(std::filesystem::path(folder + path).parent_path());
    // Every tenth file differs from the release, so 500 are stale and 4,500 match: number 10 holds
    // "old", number 11 the published content.
    std::ofstream(folder + path, std::ios::binary) << (i % 10 == 0 ? "old" : content);
    release.files[path] = {content, 0, 0};
  }
  release.publish(backEnd);

  double longest = 0, frames = 0;
  for (auto _ : state) {
    ResUpdateManager::init({.latCodeVersion = Settings::SCRIPT_VERSION(),
                            .resURL = backEnd.address() + "public/",
                            .md5 = pv::PVMD5(release.list())});
    int code = 0;
    ResUpdateManager::checkRes({.end = [&](int result, const std::string&, bool) { code = result; }});
    // 0 stands for "not ended yet", so the loop relies on `end` giving another number; 1 is the
    // one taken for success.
    while (code == 0) {
      const auto begin = Clock::now();
      app.step();
      longest = std::max(longest, std::chrono::duration<double, std::milli>(Clock::now() - begin).count());
      ++frames;
      // The wait lies outside the measured time. A step of 5 ms is followed by about 11 ms of
      // sleep, one of over 16 ms by none.
      std::this_thread::sleep_until(begin + std::chrono::milliseconds(16));
    }
    if (code != 1) state.SkipWithError(("it ended with code " + std::to_string(code)).c_str());
  }
  state.counters["longest frame (ms)"] = longest;
  state.counters["frames"] = frames;
}
// One pass only, because the stale files are laid out once, before the loop.
BENCHMARK(UpdateLongestFrame)->Iterations(1)->Unit(benchmark::kMillisecond);
