// The servers that the game talks to, on this machine, until the program is ended.
#include <chrono>
#include <csignal>
#include <cstdio>
#include <exception>
#include <filesystem>
#include <thread>

#include "BackEnd.h"
#include "GameServer.h"
#include "Release.h"
#include "engine/core/App.h"
#include "engine/files/EngineUtil.h"

int main() {
  static volatile std::sig_atomic_t ended = 0;
  for (const int signal : {SIGINT, SIGTERM, SIGHUP}) std::signal(signal, [](int) { ended = 1; });
  try {
    const Release release = Release::read(pv::EngineUtil::assetFolder() + "../standin/release.json");
    BackEnd backEnd(58010);
    release.publish(backEnd);
    // Slow enough to see it come.
    backEnd.misbehave("public/res/", {.speed = 200'000});
    pv::App app({.writableFolder = (std::filesystem::temp_directory_path() / "").string()});
    const GameServer gameServer({.port = 9001});
    std::puts("ready");
    std::fflush(stdout);
    while (!ended) {
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
      app.step(0.01);
    }
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
