#include "engine/draw/Pixels.h"

#include <SDL_image.h>

#include <cstring>

namespace pv {
namespace {

struct Free {
  void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, Free>;

constexpr int longestSide = 4096;

/// An SDL surface that borrows the pixels.
Surface surfaceOf(const Pixels& pixels) {
  return Surface(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint8_t*>(pixels.rgba.data()),
                                                    pixels.width, pixels.height, 32, pixels.width * 4,
                                                    SDL_PIXELFORMAT_RGBA32));
}

}  // namespace

Size pictureSize(std::string_view file) {
  const auto number = [&](std::size_t at, int bytes) {
    unsigned value = 0;
    for (int i = 0; i < bytes; ++i)
      value = value << 8 | static_cast<std::uint8_t>(file[at + static_cast<std::size_t>(i)]);
    return value;
  };
  const auto checked = [](unsigned width, unsigned height) {
    const bool good = width > 0 && height > 0 && width <= longestSide && height <= longestSide;
    return good ? Size{1.0 * width, 1.0 * height} : Size{};
  };
  if (file.starts_with("\x89PNG\r\n\x1a\n") && file.size() >= 24)
    return checked(number(16, 4), number(20, 4));
  if (!file.starts_with("\xff\xd8")) return {};
  // A JPEG is a chain of segments; one of the frame kinds holds the size.
  for (std::size_t at = 2; at + 9 <= file.size();) {
    const unsigned kind = number(at, 2);
    if (kind < 0xffc0) return {};
    if (kind <= 0xffcf && kind != 0xffc4 && kind != 0xffc8 && kind != 0xffcc)
      return checked(number(at + 7, 2), number(at + 5, 2));
    at += kind == 0xffff ? 1 : 2 + number(at + 2, 2);
  }
  return {};
}

Pixels decodePicture(std::string_view file) {
  // The head is looked at first: a broken one could ask for any amount of memory.
  if (pictureSize(file) == Size{}) return {};
  const Surface read(IMG_Load_RW(SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), 1));
  if (!read) return {};
  const Surface surface(SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_RGBA32, 0));
  if (!surface) return {};
  Pixels pixels(surface->w, surface->h);
  for (int y = 0; y < surface->h; ++y)
    std::memcpy(pixels.at(0, y), static_cast<const char*>(surface->pixels) + y * surface->pitch,
                static_cast<std::size_t>(surface->w) * 4);
  return pixels;
}

std::string encodePng(const Pixels& pixels) {
  const Surface surface = surfaceOf(pixels);
  // Packing never adds as much as this.
  std::string file(2 * pixels.rgba.size() + 1024, '\0');
  SDL_RWops* const stream = SDL_RWFromMem(file.data(), static_cast<int>(file.size()));
  if (!stream) return {};
  const bool good = surface && IMG_SavePNG_RW(surface.get(), stream, 0) == 0;
  file.resize(good ? static_cast<std::size_t>(SDL_RWtell(stream)) : 0);
  SDL_RWclose(stream);
  return file;
}

bool writePng(const Pixels& pixels, const std::string& path) {
  const Surface surface = surfaceOf(pixels);
  return surface && IMG_SavePNG(surface.get(), path.c_str()) == 0;
}

}  // namespace pv
