#include <cstdio>

#include "app/Showcase.h"
#include "engine/core/App.h"
#include "engine/core/Window.h"
#include "engine/scene/Scene.h"

int main() {
  try {
    pv::App app({.startup = [] { pv::Scene::run(makeShowcase()); }});
    pv::Window window("Martial World");
    app.start();
    window.run();
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
