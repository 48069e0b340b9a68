// A small anti-aliased painter in memory: outlines, washes, soft shadows, grain. Here the origin is the top
// left corner and y runs down, as in the rows of a picture. Nothing is shared: any thread may paint.
#pragma once

#include <array>
#include <functional>
#include <initializer_list>
#include <string_view>
#include <vector>

#include "engine/draw/Pixels.h"

namespace pv::art {

/// Red, green, blue and alpha from 0 to 1; alpha is not multiplied in.
struct Ink {
  float r = 0, g = 0, b = 0, a = 1;
};
constexpr Ink ink(std::uint32_t rgb, float alpha = 1) {
  return {static_cast<float>(rgb >> 16 & 255) / 255, static_cast<float>(rgb >> 8 & 255) / 255,
          static_cast<float>(rgb & 255) / 255, alpha};
}
constexpr Ink mix(Ink a, Ink b, float t) {
  return {a.r + (b.r - a.r) * t, a.g + (b.g - a.g) * t, a.b + (b.b - a.b) * t, a.a + (b.a - a.a) * t};
}
constexpr Ink fade(Ink a, float alpha) { return {a.r, a.g, a.b, a.a * alpha}; }

struct Spot {
  float x = 0, y = 0;
  friend Spot operator+(Spot a, Spot b) { return {a.x + b.x, a.y + b.y}; }
  friend Spot operator-(Spot a, Spot b) { return {a.x - b.x, a.y - b.y}; }
  friend Spot operator*(Spot a, float f) { return {a.x * f, a.y * f}; }
};

/// Seeded random numbers, so that a picture is the same in every run.
class Chance {
 public:
  explicit Chance(std::uint64_t seed) : state_(seed * 0x9e3779b97f4a7c15u + 0x632be59bd9b4e019u) {}
  std::uint32_t next();
  float unit() { return static_cast<float>(next() >> 8) / 16777216.0f; }
  float between(float low, float high) { return low + (high - low) * unit(); }
  int below(int count) { return static_cast<int>(next() % static_cast<std::uint32_t>(count)); }

 private:
  std::uint64_t state_;
};
std::uint64_t hash(std::string_view text);

/// Smooth noise from 0 to 1 that changes about once per unit, and a sum of four finer and finer ones.
float noise(float x, float y, std::uint32_t seed);
float clouds(float x, float y, std::uint32_t seed);

/// Closed outlines. Together they cover what any of them covers, less the holes.
class Path {
 public:
  Path& move(Spot to);
  Path& line(Spot to);
  Path& curve(Spot control, Spot to);
  Path& curve(Spot control1, Spot control2, Spot to);

  Path& polygon(std::initializer_list<Spot> spots);
  Path& rect(float x, float y, float width, float height, float radius = 0);
  Path& ellipse(Spot centre, float rx, float ry);
  Path& ring(Spot centre, float outer, float inner);
  /// A brush stroke through the spots, `widths` spread evenly along it.
  Path& stroke(const std::vector<Spot>& spots, std::initializer_list<float> widths);
  Path& stroke(const std::vector<Spot>& spots, const std::vector<float>& widths);
  Path& add(const Path& other);
  /// Turns the last outline into a hole.
  Path& hole();
  /// Makes holes of those outlines from `first` on that run against the largest one, as in the letters of a
  /// font.
  void keepDirections(std::size_t first);

  /// Reads "M x y", "L x y …", "Q cx cy x y …", "C … x y …", "R x y w h r", "O cx cy rx ry", "S width… : x y
  /// …"; a "~" after the letter makes it a hole.
  static Path read(std::string_view text);

  Path moved(Spot by) const;
  Path scaled(float x, float y) const;
  Path turned(float degrees, Spot around = {}) const;
  /// The path with each spot moved to where `way` puts it.
  Path bent(const std::function<Spot(Spot)>& way) const;

  struct Outline {
    std::vector<Spot> spots;
    bool hole = false;
  };
  const std::vector<Outline>& outlines() const { return outlines_; }
  bool empty() const { return outlines_.empty(); }

 private:
  std::vector<Outline> outlines_;
};

/// How much of each pixel is covered, within a box; nothing outside.
struct Mask {
  int x = 0, y = 0, width = 0, height = 0;
  std::vector<float> cover;

  float* row(int line) { return &cover[static_cast<std::size_t>(line - y) * width]; }
  const float* row(int line) const { return &cover[static_cast<std::size_t>(line - y) * width]; }
  float at(int px, int py) const;

  /// Blurred over about `radius` pixels; the box grows.
  Mask soft(float radius) const;
  /// Grown by about `radius` pixels with a round edge.
  Mask grown(float radius) const;
  Mask moved(int dx, int dy) const;
  /// This × (1 - other): what the other leaves free.
  Mask without(const Mask& other) const;
  Mask within(const Mask& other) const;
};

/// One colour, or colours that run along a line or from a centre outwards.
struct Tone {
  enum Form { Flat, Along, Around };
  Form form = Flat;
  Spot from, to;
  std::array<Ink, 4> inks{};
  std::array<float, 4> stops{};
  int count = 1;

  Tone(Ink flat) { inks[0] = flat; }  // NOLINT: a colour is a tone
  Tone(Form kind, Spot a, Spot b, std::initializer_list<Ink> colours);
  Tone(Form kind, Spot a, Spot b, std::initializer_list<std::pair<float, Ink>> colours);
  Ink at(float t) const;
};
inline Tone along(Spot a, Spot b, std::initializer_list<Ink> colours) { return {Tone::Along, a, b, colours}; }
inline Tone around(Spot centre, float radius, std::initializer_list<Ink> colours) {
  return {Tone::Around, centre, {centre.x + radius, centre.y}, colours};
}

/// The sheet that is painted on. Places are in units of the current frame, which `frame` sets.
class Sheet {
 public:
  Sheet(int width, int height);

  int width() const { return width_; }
  int height() const { return height_; }

  /// From now on a place (x, y) lies at `origin + (x, y) * scale` pixels.
  void frame(Spot origin, float scale) {
    origin_ = origin;
    scale_ = scale;
  }
  Spot origin() const { return origin_; }
  float scale() const { return scale_; }

  Mask mask(const Path& path) const;

  enum Blend { Over, Inside, Light, Erase };  // Inside: only on what is painted already
  void fill(const Mask& mask, const Tone& tone, float strength = 1, Blend blend = Over);
  void fill(const Path& path, const Tone& tone, float strength = 1, Blend blend = Over) {
    fill(mask(path), tone, strength, blend);
  }

  /// Lays another sheet over this one, its top left corner at pixel (x, y).
  void lay(const Sheet& other, int x = 0, int y = 0, float strength = 1);

  /// Removes what lies outside of `mask`.
  void keep(const Mask& mask);

  Pixels finish() const;

  /// Premultiplied pixels, for work that no method does.
  struct Dot {
    float r = 0, g = 0, b = 0, a = 0;
  };
  Dot* row(int y) { return &dots_[static_cast<std::size_t>(y) * width_]; }
  const Dot* row(int y) const { return &dots_[static_cast<std::size_t>(y) * width_]; }

 private:
  int width_, height_;
  Spot origin_;
  float scale_ = 1;
  std::vector<Dot> dots_;
};

}  // namespace pv::art
