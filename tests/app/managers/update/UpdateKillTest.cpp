/*
 * Kills clients in the middle of an update and checks that later starts bring the folder in order.
 * The parent runs this same program again as a client, passes folder, address and list digest in
 * environment variables and gets the result back as exit code. It installs an old release once,
 * publishes a new one and begins every round with a copy of the old installation. After the kill
 * each file must be whole, old or new, and further clients must then end with the new release
 * complete.
 */
#include <gtest/gtest.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <thread>

#include "BackEnd.h"
#include "Headless.h"
#include "Release.h"
#include "app/globalvar/Settings.h"
#include "app/managers/ResUpdateManager.h"
#include "app/managers/update/DownloadedContent.h"
#include "app/managers/update/ResPlacing.h"
#include "engine/files/Digest.h"

namespace fs = std::filesystem;

namespace {

// An unset variable gives an empty text, since a std::string can't be made from a null pointer.
std::string variable(const char* name) {
  const char* value = std::getenv(name);
  return value ? value : "";
}

/// A client in a process of its own, from its start until the game may begin. Its exit tells the end code, or
/// 99 when it went on after a restart.
struct Client {
  pid_t process = 0;

  Client(const std::string& folder, const std::string& url, const std::string& md5) {
    // The child gets exactly these variables in place of the parent's, so whatever else it needs
    // must be added here. The pointers below lead into these strings, which is why the vector is
    // complete before the first one is taken.
    std::vector<std::string> values{"UPDATE_FOLDER=" + folder, "UPDATE_URL=" + url, "UPDATE_MD5=" + md5,
                                    "ASAN_OPTIONS=" + variable("ASAN_OPTIONS"), "HOME=" + variable("HOME")};
    std::vector<char*> environment;
    for (auto& value : values) environment.push_back(value.data());
    environment.push_back(nullptr);
    // The client is a disabled test, so that ordinary runs pass over it; it takes both the filter
    // and the flag to start it.
    std::string words[] = {"tests", "--gtest_filter=UpdateClient.*", "--gtest_also_run_disabled_tests",
                           "--gtest_brief=1"};
    char* arguments[] = {words[0].data(), words[1].data(), words[2].data(), words[3].data(), nullptr};
    posix_spawn(&process, "/proc/self/exe", nullptr, nullptr, arguments, environment.data());
  }
  int wait() const {
    int status = 0;
    waitpid(process, &status, 0);
    // A signal is told as a negative number, so that it can't be mistaken for an exit code.
    return WIFEXITED(status) ? WEXITSTATUS(status) : -WTERMSIG(status);
  }
};

}  // namespace

/// Run by the test below, in a process that may be killed.
TEST(UpdateClient, DISABLED_Start) {
  pv::Headless app({.writableFolder = variable("UPDATE_FOLDER"), .startup = [] {
                      settings().platform = pv::Device::Platform::Android;
                      DownloadedContent::open();
                      // Startup runs again after a restart. Saved parameters are found then, and
                      // the process leaves before it would check a second time.
                      if (ResUpdateManager::initWithSaveParams()) std::_Exit(99);
                      ResUpdateManager::init({.latCodeVersion = Settings::SCRIPT_VERSION(),
                                              .resURL = variable("UPDATE_URL"),
                                              .md5 = variable("UPDATE_MD5")});
                      ResUpdateManager::checkRes(
                          {.end = [](int code, const std::string&, bool) { std::_Exit(code); }});
                    }});
  // The bound ends a client that gets no result, as the parent waits for it without a time limit.
  for (int i = 0; i < 10'000; ++i) {
    app.settle();
    app.step();
  }
}

TEST(UpdateKilled, RepairsItselfAtTheNextStart) {
  // The process id keeps test runs that go on side by side out of each other's folders.
  const std::string root = fs::temp_directory_path() / ("killed" + std::to_string(getpid()));
  const std::string first = root + "/first/", folder = root + "/client/";
  BackEnd backEnd;
  const std::string url = backEnd.address() + "public/";
  // The version is part of every content, so the digest of a file tells which release it comes
  // from.
  const auto publish = [&](const std::string& version) {
    Release release;
    for (const char* script : {"KestrowS", "KestrowU"})
      release.files[script] = {zipped({{script + std::string(".txt"), version}}), 0, 1};
    for (int i = 0; i < 20; ++i)
      release.files["res/" + std::to_string(i) + ".txt"] = {std::string(30'000, 'a') + version, 1,
                                                            i % 5 == 0 ? 4 : 0};
    release.publish(backEnd);
    return release;
  };
  const auto digest = [&](const std::string& path) { return pv::QXFileMD5(folder + "update/" + path); };

  const Release old = publish("old");
  ASSERT_EQ(Client(first, url, pv::PVMD5(old.list())).wait(), 99);
  const Release next = publish("new");
  const std::string md5 = pv::PVMD5(next.list());

  // The first round shows how long it takes; the others are killed on their way.
  const std::string wanted = variable("KILLS");
  // KILLS sets the number of killed rounds; 3 unless given.
  const int rounds = wanted.empty() ? 3 : std::atoi(wanted.c_str());
  std::chrono::duration<double> whole{};
  for (int round = 0; round <= rounds; ++round) {
    fs::remove_all(folder);
    fs::copy(first, folder, fs::copy_options::recursive);
    const auto begin = std::chrono::steady_clock::now();
    const Client client(folder, url, md5);
    if (round > 0) {
      // The kills fall in the middle of equal parts of the measured time: with 3 rounds at 1/6,
      // 1/2 and 5/6 of it.
      std::this_thread::sleep_for(whole * (round - 0.5) / rounds);
      // SIGKILL can't be caught, so the client has no chance to tidy up. Should it have ended
      // already, its id is still its own until wait() collects it.
      kill(client.process, SIGKILL);
    }
    client.wait();
    if (round == 0) whole = std::chrono::steady_clock::now() - begin;

    // Completes a placing that was interrupted, before the files are compared.
    ResPlacing::finish(folder, folder + "update/");
    for (const auto& [path, file] : next.files) {
      const std::string has = digest(path);
      EXPECT_TRUE(has == pv::PVMD5(file.content) || has == pv::PVMD5(old.files.at(path).content)) << path;
    }
    EXPECT_EQ(digest("KestrowS") == pv::PVMD5(next.files.at("KestrowS").content),
              digest("KestrowU") == pv::PVMD5(next.files.at("KestrowU").content));

    // It may start once more without a check, when it was killed between the update and the restart.
    int code = 0;
    // The first starts may end with 99 after a restart, so several are allowed until one answers
    // 5.
    for (int starts = 0; code != 5 && starts < 4; ++starts) code = Client(folder, url, md5).wait();
    EXPECT_EQ(code, 5) << "nothing is left to do";
    for (const auto& [path, file] : next.files) EXPECT_EQ(digest(path), pv::PVMD5(file.content)) << path;
    // Leaves the loop and not the test, so that the folders are still removed.
    if (HasFailure()) break;
  }
  fs::remove_all(root);
}
