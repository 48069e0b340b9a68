#include "engine/draw/Renderer.h"

#include <SDL.h>

#include <bit>
#include <map>
#include <type_traits>
#include <vector>

#include "engine/core/Log.h"
#include "engine/draw/Frame.h"

namespace pv {
namespace {

struct Free {
  void operator()(SDL_Renderer* renderer) const { SDL_DestroyRenderer(renderer); }
  void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
  void operator()(SDL_Texture* texture) const { SDL_DestroyTexture(texture); }
};
template <class T>
using Owned = std::unique_ptr<T, Free>;

// Vertices go to SDL as they are.
static_assert(sizeof(Frame::Vertex) == sizeof(SDL_Vertex) && sizeof(Color) == sizeof(SDL_Color));
static_assert(offsetof(Frame::Vertex, color) == offsetof(SDL_Vertex, color));
static_assert(offsetof(Frame::Vertex, u) == offsetof(SDL_Vertex, tex_coord));

int power(int length) { return static_cast<int>(std::bit_ceil(static_cast<unsigned>(std::max(1, length)))); }

}  // namespace

struct Renderer::Parts {
  Owned<SDL_Surface> memory;
  Owned<SDL_Renderer> renderer;
  std::map<int, Owned<SDL_Texture>> pages;
  std::vector<Owned<SDL_Texture>> targets;
  int side[2] = {0, 0}, width = 0, height = 0;

  Owned<SDL_Texture> texture(int access, int w, int h) {
    Owned<SDL_Texture> made(SDL_CreateTexture(renderer.get(), SDL_PIXELFORMAT_RGBA32, access, w, h));
    if (!made) throw Error(std::string("no memory for pictures: ") + SDL_GetError());
    SDL_SetTextureScaleMode(made.get(), SDL_ScaleModeLinear);
    return made;
  }

  SDL_Texture* target(int number) {
    while (static_cast<int>(targets.size()) < number)
      targets.push_back(texture(SDL_TEXTUREACCESS_TARGET, side[0], side[1]));
    return targets[static_cast<std::size_t>(number) - 1].get();
  }

  /// The page as the renderer knows it, with what was added since the last frame.
  SDL_Texture* page(int number) {
    Atlas::Page* page = Atlas::page(number);
    if (!page) return nullptr;
    auto& known = pages[number];
    if (!known) {
      known = texture(SDL_TEXTUREACCESS_STATIC, page->width, page->height);
      page->dirtyLeft = page->dirtyTop = 0;
      page->dirtyRight = page->width, page->dirtyBottom = page->height;
    }
    if (page->dirtyRight > 0) {
      const SDL_Rect area{page->dirtyLeft, page->dirtyTop, page->dirtyRight - page->dirtyLeft,
                          page->dirtyBottom - page->dirtyTop};
      const int pitch = page->width * 4;
      SDL_UpdateTexture(known.get(), &area, page->rgba.get() + area.y * pitch + area.x * 4, pitch);
      page->dirtyLeft = page->dirtyTop = page->dirtyRight = page->dirtyBottom = 0;
    }
    return known.get();
  }
};

Renderer::Renderer(SDL_Window* window) : parts_(std::make_unique<Parts>()) {
  if (window) {
    parts_->renderer.reset(
        SDL_CreateRenderer(window, -1, SDL_RENDERER_PRESENTVSYNC | SDL_RENDERER_TARGETTEXTURE));
  } else {
    // Frames go to targets of their own; the renderer only wants some surface to begin with.
    parts_->memory.reset(SDL_CreateRGBSurfaceWithFormat(0, 1, 1, 32, SDL_PIXELFORMAT_RGBA32));
    parts_->renderer.reset(SDL_CreateSoftwareRenderer(parts_->memory.get()));
  }
  if (!parts_->renderer) throw Error(std::string("nothing to draw with: ") + SDL_GetError());
}

Renderer::~Renderer() = default;

void Renderer::draw(const Frame& frame) {
  Parts& parts = *parts_;
  SDL_Renderer* renderer = parts.renderer.get();
  parts.width = frame.width(), parts.height = frame.height();
  if (power(frame.width()) != parts.side[0] || power(frame.height()) != parts.side[1]) {
    parts.targets.clear();
    parts.side[0] = power(frame.width()), parts.side[1] = power(frame.height());
  }
  std::erase_if(parts.pages, [](const auto& page) { return !Atlas::page(page.first); });

  SDL_SetRenderTarget(renderer, parts.target(1));
  SDL_SetRenderDrawColor(renderer, 0, 0, 0, 255);
  SDL_RenderClear(renderer);
  for (const auto& step : frame.steps()) {
    if (step.kind == Frame::Step::Into) {
      SDL_SetRenderTarget(renderer, parts.target(step.to));
    } else if (step.kind == Frame::Step::Copy) {
      const SDL_Rect area{step.area.x, step.area.y, step.area.width, step.area.height};
      SDL_Texture* from = parts.target(step.from);
      SDL_SetRenderTarget(renderer, parts.target(step.to));
      SDL_SetTextureBlendMode(from, SDL_BLENDMODE_NONE);
      SDL_RenderCopy(renderer, from, &area, &area);
      SDL_SetRenderTarget(renderer, parts.target(step.from));
    } else {
      const auto& batch = frame.batch(step.batch);
      SDL_Texture* texture = batch.page < 0 ? parts.target(-batch.page) : parts.page(batch.page);
      if (!texture) continue;
      SDL_SetTextureBlendMode(texture, batch.add ? SDL_BLENDMODE_ADD : SDL_BLENDMODE_BLEND);
      SDL_RenderGeometry(renderer, texture, reinterpret_cast<const SDL_Vertex*>(batch.vertices.data()),
                         static_cast<int>(batch.vertices.size()), batch.indices.data(),
                         static_cast<int>(batch.indices.size()));
    }
  }
}

Pixels Renderer::read() {
  Pixels pixels(parts_->width, parts_->height);
  const SDL_Rect area{0, 0, parts_->width, parts_->height};
  SDL_SetRenderTarget(parts_->renderer.get(), parts_->target(1));
  if (SDL_RenderReadPixels(parts_->renderer.get(), &area, SDL_PIXELFORMAT_RGBA32, pixels.rgba.data(),
                           area.w * 4) != 0)
    throw Error(std::string("the picture can't be read: ") + SDL_GetError());
  return pixels;
}

void Renderer::present() {
  SDL_Renderer* renderer = parts_->renderer.get();
  SDL_SetRenderTarget(renderer, nullptr);
  SDL_SetRenderDrawColor(renderer, 0, 0, 0, 255);
  SDL_RenderClear(renderer);
  const Size window = size();
  const SDL_Rect area{0, 0, parts_->width, parts_->height};
  const SDL_Rect place{(static_cast<int>(window.width) - area.w) / 2,
                       (static_cast<int>(window.height) - area.h) / 2, area.w, area.h};
  SDL_SetTextureBlendMode(parts_->target(1), SDL_BLENDMODE_NONE);
  SDL_RenderCopy(renderer, parts_->target(1), &area, &place);
  SDL_RenderPresent(renderer);
}

Size Renderer::size() const {
  int width = 0, height = 0;
  SDL_GetRendererOutputSize(parts_->renderer.get(), &width, &height);
  return {1.0 * width, 1.0 * height};
}

}  // namespace pv
