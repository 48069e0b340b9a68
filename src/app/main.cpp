// game [--settings FILE] [--folder WRITABLE_FOLDER] [--showcase]
#include <cstdio>
#include <filesystem>

#include "app/MyApp.h"
#include "Showcase.h"
#include "app/globalvar/Settings.h"
#include "engine/core/App.h"
#include "engine/core/Window.h"
#include "engine/files/EngineUtil.h"
#include "engine/scene/Scene.h"

int main(int count, char** arguments) {
  try {
    std::string file, folder;
    bool showcase = false;
    for (int i = 1; i < count; ++i) {
      const std::string argument = arguments[i];
      if (argument == "--showcase")
        showcase = true;  // a page of nodes instead of the game
      else if (argument == "--settings" && i + 1 < count)
        file = std::filesystem::absolute(arguments[++i]);
      else if (argument == "--folder" && i + 1 < count)
        folder = std::filesystem::absolute(arguments[++i]);
      else
        throw pv::Error("unknown: " + argument);
    }
    Settings given;
    pv::App app({.writableFolder = folder, .startup = [&] {
                   if (showcase) return pv::Scene::run(makeShowcase());
                   settings() = given;
                   MyApp::startup();
                 }});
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
