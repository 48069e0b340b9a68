// servers [--data FOLDER]
// The servers that the game talks to, on this machine, until the program is ended. They print "ready" when
// they listen. Accounts and roles are kept in FOLDER; without it they are forgotten at the end.
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <exception>
#include <filesystem>
#include <memory>
#include <mutex>
#include <set>
#include <thread>

#include "BackEnd.h"
#include "GameServer.h"
#include "Release.h"
#include "engine/core/App.h"
#include "engine/files/EngineUtil.h"
#include "engine/files/Json.h"
#include "rules/Profile.h"
#include "rules/SmallTalk.h"
#include "rules/guild/Guilds.h"
#include "rules/scene/People.h"

namespace {

constexpr int GAME_PORT = 9001, BACK_END_PORT = 58010;

volatile std::sig_atomic_t ended = 0;

/// Logs how far the clients get, but not without end, since the log fills the disk. The texts of their
/// errors stand in their own logs.
void logReports(BackEnd& backEnd) {
  const auto log = [&, left = std::make_shared<std::atomic<int>>(200)](const char* request, const char* line,
                                                                       const char* field) {
    backEnd.answer(request, [=](const BackEnd::Question& question) {
      if (left->fetch_sub(1) > 0) std::fprintf(stderr, line, std::atoi(question.field(field).c_str()));
      return "{}";
    });
  };
  log("report_step", "A client reached step %d.\n", "step");
  log("report_bug", "A client reported an error of kind %d.\n", "code");
}

/// The portraits that roles wear, for the threads of the back end.
class WornPhotos {
 public:
  void update(standin::World& world) {
    std::set<std::int64_t> numbers;
    for (standin::Role* role : world.roles()) numbers.insert(standin::photoOf(*role));
    const std::lock_guard lock(mutex_);
    numbers_ = std::move(numbers);
  }
  bool contains(std::int64_t number) const {
    const std::lock_guard lock(mutex_);
    return numbers_.contains(number);
  }

 private:
  mutable std::mutex mutex_;
  std::set<std::int64_t> numbers_;
};

/// The key that the clients of `./play` sign with.
std::string voiceKey() {
  const auto settings =
      pv::jsonDecode(pv::EngineUtil::read(pv::EngineUtil::assetFolder() + "../standin/settings.json"));
  return settings ? (*settings)["agent"]["yySKey"].toText() : "";
}

void serve(const std::string& dataFolder) {
  const bool saving = !dataFolder.empty();
  pv::App app({.writableFolder =
                   saving ? std::filesystem::absolute(dataFolder) : std::filesystem::temp_directory_path()});
  standin::GameServer gameServer({.port = GAME_PORT, .saveFile = saving ? "world.json" : ""});
  standin::startStrolling(gameServer);
  standin::startChatting(gameServer);
  standin::startGrabbing(gameServer);

  WornPhotos wornPhotos;
  const auto updatePhotos = [&] { wornPhotos.update(gameServer.world); };
  updatePhotos();
  gameServer.every(1, updatePhotos);

  BackEnd backEnd(BACK_END_PORT);
  logReports(backEnd);
  addVoiceService(backEnd, voiceKey());
  addPhotoService(backEnd, saving ? EngineUtil::writablePath("photos") : "",
                  [&](std::int64_t number) { return wornPhotos.contains(number); });
  addAccountRequests(backEnd, gameServer.accounts);
  Release::read(pv::EngineUtil::assetFolder() + "../standin/release.json").publish(backEnd);
  backEnd.misbehave("public/res/", {.speed = 200'000});  // slow enough to watch the download
  std::puts("ready");
  std::fflush(stdout);
  while (!ended) {
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
    app.step(0.01);
  }
  gameServer.shutDown();
  alarm(3);  // ends the program, though a client that holds its line may keep the back end from ending
}

}  // namespace

int main(int argc, char** argv) {
  const bool hasFolder = argc == 3 && argv[1] == std::string_view("--data");
  if (argc > 1 && !hasFolder) {
    std::fputs("Usage: servers [--data FOLDER]\n", stderr);
    return 2;
  }
  for (const int signal : {SIGINT, SIGTERM, SIGHUP}) std::signal(signal, [](int) { ended = 1; });
  try {
    serve(hasFolder ? argv[2] : "");
  } catch (const std::exception& error) {
    std::fprintf(stderr, "The servers can't start: %s.\n", error.what());
    return 1;
  }
}
