// game [--settings FILE] [--folder WRITABLE_FOLDER]
#include <cstdio>
#include <filesystem>

#include "app/MyApp.h"
#include "app/globalvar/Settings.h"
#include "art/GameArtist.h"
#include "engine/core/App.h"
#include "engine/core/Window.h"
#include "engine/files/EngineUtil.h"

int main(int count, char** arguments) {
  try {
    std::string file, folder;
    for (int i = 1; i < count; ++i) {
      const std::string argument = arguments[i];
      // A flag needs a value after it. As the last argument, "--folder" fails this test and ends
      // as "unknown: --folder".
      if (argument == "--settings" && i + 1 < count)
        file = std::filesystem::absolute(arguments[++i]);
      else if (argument == "--folder" && i + 1 < count)
        folder = std::filesystem::absolute(arguments[++i]);
      else
        throw pv::Error("unknown: " + argument);
    }
    Settings given;
    // Captures `given` by reference, so startup copies what is read further down, provided that
    // happens before `app.start()`. The copy comes first so that `MyApp::startup` sees these
    // settings.
    const auto startup = [&] {
      settings() = given;
      MyApp::startup();
    };
    pv::App app({.writableFolder = folder, .startup = startup, .artist = &pv::art::gameArtist()});
    // A file named by the user must exist, whereas a missing settings.json just leaves the
    // defaults.
    if (!file.empty() && !EngineUtil::exists(file)) throw pv::Error("there is no " + file);
    given = Settings::read(file.empty() ? EngineUtil::writableFolder() + "settings.json" : file);
    pv::Window window("Martial World");
    app.start();
    window.run();
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
