/*
 * Opens real SDL windows without a visible screen and checks both directions: that a frame drawn
 * through the renderer matches the picture the headless app makes, and that mouse and keyboard
 * events reach the right place in the game. Input goes through SDL's own event queue and is
 * handled when the app takes a step.
 */
#include <SDL.h>
#include <gtest/gtest.h>

#include "Headless.h"
#include "Showcase.h"
#include "engine/core/Window.h"
#include "engine/draw/Raster.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Touch.h"
#include "engine/widgets/TextField.h"

using namespace pv;

namespace {

/// A display that exists in memory only.
struct Display : testing::Test {
  // SDL reads this variable when its video part starts, so it has to be set before any test opens
  // a window. The 1 overrides a value that is already set.
  Display() { SDL_setenv("SDL_VIDEODRIVER", "offscreen", 1); }
};

}  // namespace

TEST_F(Display, ShowsTheSamePixelsAsPicturesDo) {
  SDL_InitSubSystem(SDL_INIT_VIDEO);
  SDL_Window* window = SDL_CreateWindow("", 0, 0, 750, 1334, SDL_WINDOW_HIDDEN);
  ASSERT_TRUE(window) << SDL_GetError();
  {
    // The block makes sure that the renderer is gone before its window is destroyed below.
    Headless app{{.startup = [] { Scene::run(makeShowcase()); }}};
    app.run(1);
    Renderer renderer(window);
    Frame frame;
    frame.draw(750);
    renderer.draw(frame);
    const Pixels shown = renderer.read(), expected = app.pixels();
    ASSERT_EQ(shown.rgba.size(), expected.rgba.size());
    int worst = 0;
    for (std::size_t i = 0; i < shown.rgba.size(); ++i)
      worst = std::max(worst, std::abs(shown.rgba[i] - expected.rgba[i]));
    // Cards round differently when they blend and scale, so each colour value may be off by 3 of
    // 255.
    EXPECT_LE(worst, 3) << (renderer.hasCard() ? "with" : "without") << " a graphics card";
  }
  SDL_DestroyWindow(window);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

TEST_F(Display, LeadsTheMouseToTheScreenBetweenItsBars) {
  Headless app;
  Window window("test");
  SDL_Window* shown = SDL_GetMouseFocus();
  // Without a mouse focus the window is searched by its number. The loop ends only because a
  // window was opened just before.
  for (Uint32 id = 1; !shown; ++id) shown = SDL_GetWindowFromID(id);
  SDL_SetWindowSize(shown, 1000, 667);  // half the screen's height, with much room at the sides
  const auto scene = make<Scene>();
  Scene::run(scene);
  const auto listener = std::make_shared<TouchListener>();
  std::vector<Point> heard;
  listener->began = [&](Touch& touch) {
    heard.push_back(touch.point);
    return true;
  };
  listener->ended = [&](Touch& touch) { heard.push_back(touch.point); };
  scene->setTouchListener(listener);

  const auto button = [&](Uint32 type, int x, int y) {
    SDL_Event event{};
    event.button = {
        .type = type, .windowID = SDL_GetWindowID(shown), .button = SDL_BUTTON_LEFT, .x = x, .y = y};
    SDL_PushEvent(&event);
  };
  // The window shows the screen of 750 by 1334 at half its size, 375 wide with bars of 312.5 at
  // each side. So x 500 becomes (500 - 312.5) * 2 = 375, and x 600 becomes 575. SDL counts y from
  // the top and the game from the bottom: 133 becomes (667 - 133) * 2 = 1068.
  button(SDL_MOUSEBUTTONDOWN, 500, 333);  // the middle
  button(SDL_MOUSEBUTTONUP, 600, 133);
  app.step();
  ASSERT_EQ(heard.size(), 2u);
  EXPECT_LT(Point::distance(heard[0], {375, 667}), 3);
  EXPECT_LT(Point::distance(heard[1], {575, 1067}), 3);
}

TEST_F(Display, PastesWhatWasCopiedElsewhere) {
  Headless app;
  const Window window("test");
  const auto scene = make<Scene>();
  Scene::run(scene);
  const auto field = make<TextField>();
  // The limit counts characters and not bytes, as the two Chinese ones alone take six bytes in
  // UTF-8.
  field->setMaxLength(5);
  scene->addChild(field);
  field->attach();
  SDL_SetClipboardText("石头\n10086");
  SDL_Event event{};
  event.key = {.type = SDL_KEYDOWN, .keysym = {.sym = SDLK_v, .mod = KMOD_LCTRL}};
  SDL_PushEvent(&event);
  app.step();
  // The line break is dropped and takes up no room, so three digits fit after the two characters.
  EXPECT_EQ(field->getString(), "石头100");
}
