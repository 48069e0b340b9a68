#include "engine/core/Window.h"

#include <SDL.h>

#include <map>
#include <optional>
#include <vector>

#include "engine/core/App.h"
#include "engine/draw/Frame.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Stats.h"
#include "engine/draw/TextureManager.h"
#include "engine/scene/Keyboard.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Touch.h"

namespace pv {
namespace {

constexpr Size design{750, 1334};

std::optional<Key> keyOf(SDL_Keycode code) {
  switch (code) {
    case SDLK_F1:
      return Key::F1;
    case SDLK_F2:
      return Key::F2;
    case SDLK_F3:
      return Key::F3;
    case SDLK_F4:
      return Key::F4;
    case SDLK_LEFT:
      return Key::Left;
    case SDLK_RIGHT:
      return Key::Right;
    case SDLK_UP:
      return Key::Up;
    case SDLK_DOWN:
      return Key::Down;
    case SDLK_ESCAPE:
      return Key::Escape;
    default:
      return {};
  }
}

double secondsNow() {
  return static_cast<double>(SDL_GetPerformanceCounter()) /
         static_cast<double>(SDL_GetPerformanceFrequency());
}

}  // namespace

struct Window::Parts {
  SDL_Window* window = nullptr;
  std::unique_ptr<Renderer> renderer;
  Frame frame;
  std::vector<SDL_FingerID> fingers;  // their places are the numbers that the game knows, 0 is the mouse
  std::map<int, Point> moves;         // the last one of each finger in this frame
  bool typing = false, hidden = false;

  ~Parts() {
    renderer.reset();
    if (window) SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
  }

  /// The width of the frame in pixels: the largest that fits into the window.
  int frameWidth() const {
    const Size room = renderer->size(), screen = winSize();
    return std::max(1, static_cast<int>(std::min(room.width, room.height * screen.width / screen.height)));
  }

  /// Converts a place in the window, from 0 to 1 in both directions, to the screen.
  Point onScreen(double x, double y) const {
    const Size room = renderer->size(), screen = winSize();
    const double scale = frameWidth() / screen.width;
    return {(x - 0.5) * room.width / scale + screen.width / 2,
            (0.5 - y) * room.height / scale + screen.height / 2};
  }
  Point mouse(int x, int y) const {
    int width = 1, height = 1;
    SDL_GetWindowSize(window, &width, &height);
    return onScreen((x + 0.5) / width, (y + 0.5) / height);
  }

  int fingerNumber(SDL_FingerID id) {
    const auto known = std::find(fingers.begin(), fingers.end(), id);
    if (known != fingers.end()) return static_cast<int>(known - fingers.begin()) + 1;
    fingers.push_back(id);
    return static_cast<int>(fingers.size());
  }

  /// A mouse may report many moves in a frame, which count as one: a drawn line has a point for each.
  void finishMove(int finger) {
    if (const auto move = moves.extract(finger)) TouchDispatch::move(finger, move.mapped());
  }

  void down(int finger, Point point) {
    finishMove(finger);
    TouchDispatch::down(finger, point);
  }
  void up(int finger, Point point) {
    finishMove(finger);
    TouchDispatch::up(finger, point);
  }

  void input() {
    for (SDL_Event event; SDL_PollEvent(&event);) handle(event);
    while (!moves.empty()) finishMove(moves.begin()->first);
    // The system's keyboard and its list of characters follow the field that has the focus.
    const auto field = Keyboard::focused();
    if (typing != (field != nullptr)) (typing = !typing) ? SDL_StartTextInput() : SDL_StopTextInput();
    if (!field) return;
    int width = 1, height = 1;
    SDL_GetWindowSize(window, &width, &height);
    const Size room = renderer->size(), screen = winSize();
    const double scale = frameWidth() / screen.width * width / room.width;
    const Rect place = field->screenRect();
    const SDL_Rect rect{static_cast<int>((place.x - screen.width / 2) * scale + width / 2.0),
                        static_cast<int>((screen.height / 2 - place.top()) * scale + height / 2.0),
                        static_cast<int>(place.width * scale), static_cast<int>(place.height * scale)};
    SDL_SetTextInputRect(&rect);
  }

  void handle(const SDL_Event& event) {
    switch (event.type) {
      case SDL_QUIT:
        App::current().quit();
        break;
      case SDL_MOUSEBUTTONDOWN:
        if (event.button.button == SDL_BUTTON_LEFT) down(0, mouse(event.button.x, event.button.y));
        break;
      case SDL_MOUSEBUTTONUP:
        if (event.button.button == SDL_BUTTON_LEFT) up(0, mouse(event.button.x, event.button.y));
        break;
      case SDL_MOUSEMOTION:
        if (event.motion.state & SDL_BUTTON_LMASK) moves[0] = mouse(event.motion.x, event.motion.y);
        break;
      case SDL_MOUSEWHEEL: {
        const double way = event.wheel.direction == SDL_MOUSEWHEEL_FLIPPED ? -1 : 1;
        TouchDispatch::wheel(mouse(event.wheel.mouseX, event.wheel.mouseY),
                             {event.wheel.preciseX * way, event.wheel.preciseY * way});
        break;
      }
      case SDL_FINGERDOWN:
        down(fingerNumber(event.tfinger.fingerId), onScreen(event.tfinger.x, event.tfinger.y));
        break;
      case SDL_FINGERMOTION:
        moves[fingerNumber(event.tfinger.fingerId)] = onScreen(event.tfinger.x, event.tfinger.y);
        break;
      case SDL_FINGERUP:
        up(fingerNumber(event.tfinger.fingerId), onScreen(event.tfinger.x, event.tfinger.y));
        break;
      case SDL_KEYDOWN:
      case SDL_KEYUP:
        key(event.key);
        break;
      case SDL_TEXTINPUT:
        Keyboard::type(event.text.text);
        break;
      case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) TouchDispatch::cancelAll();
        if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) foreground(false);
        if (event.window.event == SDL_WINDOWEVENT_RESTORED) foreground(true);
        break;
      default:
        break;
    }
  }

  void key(const SDL_KeyboardEvent& event) {
    const bool down = event.type == SDL_KEYDOWN;
    const SDL_Keycode code = event.keysym.sym;
    if (const auto known = keyOf(code); known && !event.repeat) Keyboard::key(*known, down);
    if (down && code == SDLK_BACKSPACE) Keyboard::backspace();
    const bool isCommand = down && (event.keysym.mod & (KMOD_CTRL | KMOD_GUI)) != 0;
    if (isCommand && code == SDLK_a) Keyboard::selectAll();
    if (isCommand && code == SDLK_v) paste();
    if (down && code == SDLK_TAB) Keyboard::tab();
    if (down && (code == SDLK_RETURN || code == SDLK_KP_ENTER)) Keyboard::enter();
  }

  static void paste() {
    char* const text = SDL_GetClipboardText();
    Keyboard::type(text);
    SDL_free(text);
  }

  void foreground(bool on) {
    if (hidden == on) PVEngine::setForeground(on);
    hidden = !on;
  }
};

Window::Window(const std::string& title) : parts_(std::make_shared<Parts>()) {
  // Fingers come as themselves, not as a second mouse.
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) throw Error(std::string("no display: ") + SDL_GetError());
  SDL_Rect room{0, 0, 1280, 800};
  SDL_GetDisplayUsableBounds(0, &room);
  // Nearly as high as the display; on a narrow one nearly as wide, and the screen gets higher.
  const double height = room.h * 0.92, width = std::min(room.w * 0.95, height * design.width / design.height);
  setWinSize({design.width, std::max(design.height, std::floor(design.width * height / width))});
  parts_->window =
      SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, static_cast<int>(width),
                       static_cast<int>(height), SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  if (!parts_->window) throw Error(std::string("no window: ") + SDL_GetError());
  parts_->renderer = std::make_unique<Renderer>(parts_->window);
  SDL_StopTextInput();
  Phases::add(Phases::Input, [weak = std::weak_ptr(parts_)](double) {
    if (const auto parts = weak.lock()) parts->input();
  });
  App::current().setWatched(true);
}

Window::~Window() = default;

void Window::run() {
  App& app = App::current();
  constexpr double longestWait = 0.25;  // for pictures; what takes longer shows later
  double last = secondsNow(), owed = 0;
  while (!app.quitting()) {
    const double start = secondsNow();
    // The time is rounded to whole steps: a display's own pace trembles a little, and motion must not.
    owed += start - std::exchange(last, start);
    const double steps = std::round(owed * 60);
    // A frame without a step would repeat the last one, which shows as a jerk on a display a little faster
    // than ours.
    if (steps < 1) {
      SDL_Delay(1);
      continue;
    }
    owed -= steps / 60;
    app.advance(steps / 60);
    if (!parts_->hidden) {
      parts_->frame.draw(parts_->frameWidth());
      const double drawn = secondsNow();
      if (TextureManager::finishReading(longestWait)) parts_->frame.draw(parts_->frameWidth());
      last += secondsNow() - drawn;  // the game stands still meanwhile, or it would miss its own openings
      stats().milliseconds = (secondsNow() - start) * 1000;
      parts_->renderer->draw(parts_->frame);
      parts_->renderer->present();
    }
  }
}

}  // namespace pv
