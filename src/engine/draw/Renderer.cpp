/*
 * Turns a Frame into a picture held in an off-screen target, which can then be copied to the
 * window or read back as pixels. With a card, SDL replays the frame's steps from atlas pages and
 * numbered targets; without one, Raster computes the pixels and they are uploaded. Either way
 * target 1 ends up with the finished stage. A draw has to come before present or read, because it
 * sets the size with which targets are created.
 */
#include "engine/draw/Renderer.h"

#include <SDL.h>

#include <map>
#include <vector>

#include "engine/draw/Raster.h"

namespace pv {
namespace {

struct Free {
  void operator()(SDL_Renderer* renderer) const { SDL_DestroyRenderer(renderer); }
  void operator()(SDL_Texture* texture) const { SDL_DestroyTexture(texture); }
};
using Texture = std::unique_ptr<SDL_Texture, Free>;

// Vertices go to SDL as they are.
static_assert(sizeof(Frame::Vertex) == sizeof(SDL_Vertex) && sizeof(Color) == sizeof(SDL_Color));
// Equal sizes would not catch fields in a different order, and the vertex array is cast without
// being converted.
static_assert(offsetof(Frame::Vertex, color) == offsetof(SDL_Vertex, color));
static_assert(offsetof(Frame::Vertex, u) == offsetof(SDL_Vertex, tex_coord));

SDL_Rect rect(const Area& area) { return {area.x, area.y, area.width, area.height}; }

}  // namespace

struct Renderer::Parts {
  // Declared before the textures so that it is destroyed after them: SDL frees a renderer's
  // textures along with it, and the handles below must be gone by then.
  std::unique_ptr<SDL_Renderer, Free> renderer;
  std::map<int, Texture> pages;
  // Target n is at index n - 1, and all have the size below.
  std::vector<Texture> targets;
  int width = 0, height = 0;
  std::unique_ptr<Raster> raster;  // where no card is

  Texture texture(int access, int w, int h) {
    Texture made(SDL_CreateTexture(renderer.get(), SDL_PIXELFORMAT_RGBA32, access, w, h));
    if (!made) throw Error(std::string("no memory for pictures: ") + SDL_GetError());
    SDL_SetTextureScaleMode(made.get(), SDL_ScaleModeLinear);
    return made;
  }

  // Targets count from 1 and are made on demand: asking for 3 when only 1 exists creates 2 and 3.
  // The software path fills its target from memory, hence the streaming access; with a card, SDL
  // must be able to draw into it.
  SDL_Texture* target(int number) {
    const int access = raster ? SDL_TEXTUREACCESS_STREAMING : SDL_TEXTUREACCESS_TARGET;
    while (static_cast<int>(targets.size()) < number) targets.push_back(texture(access, width, height));
    return targets[static_cast<std::size_t>(number) - 1].get();
  }

  /// The page as the card knows it, with what was added since the last frame.
  SDL_Texture* page(int number) {
    Atlas::Page* page = Atlas::page(number);
    if (!page) return nullptr;
    // What nobody has written to yet stays out: reading it would take memory for the whole page.
    auto& known = pages[number];
    if (!known) known = texture(SDL_TEXTUREACCESS_STATIC, page->width, page->height);
    if (page->changed.width > 0) {
      const SDL_Rect area = rect(page->changed);
      // Only the changed area is sent. Its rows lie a whole page apart in memory, so the pitch
      // comes from the page, not the area: 4096 bytes for a page 1024 wide.
      SDL_UpdateTexture(known.get(), &area, page->at(area.x, area.y), page->width * 4);
      page->changed = {};
    }
    return known.get();
  }

  void draw(const Frame& frame) {
    SDL_SetRenderTarget(renderer.get(), target(1));
    SDL_SetRenderDrawColor(renderer.get(), 0, 0, 0, 255);
    SDL_RenderClear(renderer.get());
    for (const auto& step : frame.steps()) {
      if (step.kind == Frame::Step::Into) {
        SDL_SetRenderTarget(renderer.get(), target(step.to));
      } else if (step.kind == Frame::Step::Copy) {
        // The area keeps its place in the other target. Blending is off so that alpha is copied
        // rather than mixed, and drawing then goes on in the source target.
        const SDL_Rect area = rect(step.area);
        SDL_SetRenderTarget(renderer.get(), target(step.to));
        SDL_SetTextureBlendMode(target(step.from), SDL_BLENDMODE_NONE);
        SDL_RenderCopy(renderer.get(), target(step.from), &area, &area);
        SDL_SetRenderTarget(renderer.get(), target(step.from));
      } else {
        const auto& batch = frame.batch(step.batch);
        // A negative page stands for a target: -2 draws from target 2. A batch whose atlas page
        // doesn't exist is skipped.
        SDL_Texture* from = batch.page < 0 ? target(-batch.page) : page(batch.page);
        if (!from) continue;
        SDL_SetTextureBlendMode(from, batch.add ? SDL_BLENDMODE_ADD : SDL_BLENDMODE_BLEND);
        SDL_RenderGeometry(renderer.get(), from, reinterpret_cast<const SDL_Vertex*>(batch.vertices.data()),
                           static_cast<int>(batch.vertices.size()), batch.indices.data(),
                           static_cast<int>(batch.indices.size()));
      }
    }
  }
};

Renderer::Renderer(SDL_Window* window, bool card) : parts_(std::make_unique<Parts>()) {
  if (card)
    parts_->renderer.reset(SDL_CreateRenderer(
        window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_PRESENTVSYNC | SDL_RENDERER_TARGETTEXTURE));
  // Going on from here means that no card was wanted or that SDL could not open one.
  if (parts_->renderer) return;
  parts_->renderer.reset(SDL_CreateRenderer(window, -1, SDL_RENDERER_SOFTWARE));
  if (!parts_->renderer) throw Error(std::string("the window can't be drawn into: ") + SDL_GetError());
  // SDL's own way to draw without a card treats turned pictures badly.
  parts_->raster = std::make_unique<Raster>();
}

Renderer::~Renderer() = default;

bool Renderer::hasCard() const { return !parts_->raster; }

void Renderer::draw(const Frame& frame) {
  Parts& parts = *parts_;
  // Targets are made with the stored size, so a new frame size has to drop them all before
  // anything asks for one.
  if (frame.width() != parts.width || frame.height() != parts.height) {
    parts.targets.clear();
    parts.width = frame.width();
    parts.height = frame.height();
  }
  // Textures of pages that the atlas no longer has are released here.
  std::erase_if(parts.pages, [](const auto& page) { return !Atlas::page(page.first); });
  if (!parts.raster) return parts.draw(frame);
  parts.raster->draw(frame);
  SDL_UpdateTexture(parts.target(1), nullptr, parts.raster->pixels().rgba.data(), parts.width * 4);
}

Pixels Renderer::read() {
  if (parts_->raster) return parts_->raster->pixels();
  Pixels pixels(parts_->width, parts_->height);
  // SDL reads from the current target, which the last step or present may have changed.
  SDL_SetRenderTarget(parts_->renderer.get(), parts_->target(1));
  if (SDL_RenderReadPixels(parts_->renderer.get(), nullptr, SDL_PIXELFORMAT_RGBA32, pixels.rgba.data(),
                           pixels.width * 4) != 0)
    throw Error(std::string("the picture can't be read: ") + SDL_GetError());
  return pixels;
}

void Renderer::present() {
  SDL_Renderer* renderer = parts_->renderer.get();
  SDL_SetRenderTarget(renderer, nullptr);
  SDL_SetRenderDrawColor(renderer, 0, 0, 0, 255);
  SDL_RenderClear(renderer);
  const Size window = size();
  const int width = parts_->width, height = parts_->height;
  // With a window 1920 wide and a frame 1600 wide, x is 160. A larger frame gets a negative place
  // and is cut off alike on both sides.
  const SDL_Rect place{(static_cast<int>(window.width) - width) / 2,
                       (static_cast<int>(window.height) - height) / 2, width, height};
  // The stage replaces the black behind it, whatever its alpha.
  SDL_SetTextureBlendMode(parts_->target(1), SDL_BLENDMODE_NONE);
  SDL_RenderCopy(renderer, parts_->target(1), nullptr, &place);
  SDL_RenderPresent(renderer);
}

Size Renderer::size() const {
  int width = 0, height = 0;
  SDL_GetRendererOutputSize(parts_->renderer.get(), &width, &height);
  return {1.0 * width, 1.0 * height};
}

}  // namespace pv
