/*
 * Turns characters of scalable font files into white glyph pictures on the atlas, and makes
 * display fonts out of such faces. A character the file lacks goes to the fallback; otherwise
 * FreeType renders the outline, which is copied into a padded mask, widened, blurred and added to
 * the atlas. Finished glyphs are cached by their look in target pixels and converted to design
 * pixels on the way out. The faces share one FreeType library, which each of them keeps alive. Art
 * fonts rasterise nothing themselves: they pick one of two fonts, override the look and shift the
 * result.
 */
#include "engine/draw/Face.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include <unordered_map>

#include "engine/core/Runtime.h"

namespace pv {
namespace {

constexpr double lineFactor = 1.2,
                 baselineFactor = 0.25;  // puts letters and characters into the line's middle
constexpr double largest = 480;          // pixels; larger ones are stretched
constexpr double widestOutline = 31;     // pixels, likewise
// Reaching this number triggers a clean-up; it is no hard limit, since glyphs still in use stay.
constexpr std::size_t keptGlyphs = 6000;

struct Library {
  Library() {
    if (FT_Init_FreeType(&handle)) throw Error("the font library does not start");
  }
  ~Library() { FT_Done_FreeType(handle); }
  // A copy would release the same handle twice.
  Library(const Library&) = delete;
  FT_Library handle = nullptr;
};

/// Faces may outlive the module's state in the hands of a text.
struct State {
  std::shared_ptr<Library> library = std::make_shared<Library>();
};

/// How much of each pixel is covered, in rows from the top.
struct Mask {
  int width = 0, height = 0, left = 0, top = 0;  // the top left corner as seen from the pen, y up
  std::vector<std::uint8_t> cover;

  // The cover starts at zero, so whatever `padded` does not copy is empty border.
  Mask(int w, int h)
      : width(w), height(h), cover(static_cast<std::size_t>(w) * static_cast<std::size_t>(h)) {}
  std::uint8_t at(int x, int y) const { return const_cast<Mask*>(this)->at(x, y); }
  std::uint8_t& at(int x, int y) {
    return cover[static_cast<std::size_t>(y) * static_cast<std::size_t>(width) + static_cast<std::size_t>(x)];
  }
};

/// The same with `border` empty pixels on each side.
Mask padded(const FT_GlyphSlotRec& glyph, int border) {
  const FT_Bitmap& bitmap = glyph.bitmap;
  Mask mask(static_cast<int>(bitmap.width) + 2 * border, static_cast<int>(bitmap.rows) + 2 * border);
  mask.left = glyph.bitmap_left - border;
  mask.top = glyph.bitmap_top + border;
  // Row by row, because a bitmap row may take more bytes (`pitch`) than it has pixels.
  for (int y = 0; y < static_cast<int>(bitmap.rows); ++y)
    std::copy_n(bitmap.buffer + static_cast<std::ptrdiff_t>(y) * bitmap.pitch, bitmap.width,
                &mask.at(border, y + border));
  return mask;
}

/// Lays a disc around every pixel of the shape's edge: unlike a drawn stroke it leaves no gaps in narrow
/// places.
void grow(Mask& mask, double radius) {
  // Reads from a copy, or pixels already widened would be widened again.
  const Mask shape = mask;
  const int reach = static_cast<int>(std::ceil(radius)), side = 2 * reach + 1;
  std::vector<int> disc;  // what it adds to the cover of the pixel in its middle
  // Full cover reaches out to about `radius - 1` past the edge and then fades over one pixel. With
  // radius 1.5 a full pixel (255) adds 127 at distance 1, which clamps to 255, and -128 at
  // distance 2, which leaves 127.
  for (int y = -reach; y <= reach; ++y)
    for (int x = -reach; x <= reach; ++x)
      disc.push_back(static_cast<int>(std::floor(255 * (radius - std::hypot(x, y)))));
  // Pixels with four full neighbours are skipped to save work. Those on the mask's rim count as
  // edge, which keeps the neighbour lookups in range.
  const auto inside = [&](int x, int y) {
    return x > 0 && y > 0 && x + 1 < shape.width && y + 1 < shape.height && shape.at(x - 1, y) == 255 &&
           shape.at(x + 1, y) == 255 && shape.at(x, y - 1) == 255 && shape.at(x, y + 1) == 255;
  };
  for (int y = 0; y < shape.height; ++y)
    for (int x = 0; x < shape.width; ++x) {
      const int cover = shape.at(x, y);
      if (cover == 0 || inside(x, y)) continue;
      for (int row = std::max(y - reach, 0); row <= std::min(y + reach, shape.height - 1); ++row) {
        // Points at the middle of the disc's row, so that `column - x` may run from `-reach` to
        // `reach`.
        const int* const added = &disc[static_cast<std::size_t>((row - y + reach) * side + reach)];
        for (int column = std::max(x - reach, 0); column <= std::min(x + reach, shape.width - 1); ++column) {
          std::uint8_t& pixel = mask.at(column, row);
          // The pixel's own value is the lower bound: overlapping discs combine by their maximum
          // and do not add up.
          pixel = static_cast<std::uint8_t>(std::clamp<int>(cover + added[column - x], pixel, 255));
        }
      }
    }
}

/// Each pixel becomes the mean of its neighbours along one direction, three times over: close to a bell
/// curve.
void blur(Mask& mask, int reach) {
  std::vector<int> line;
  const auto smear = [&](int count, auto&& pixel) {
    line.resize(static_cast<std::size_t>(count));
    for (int round = 0; round < 3; ++round) {
      for (int i = 0; i < count; ++i) line[static_cast<std::size_t>(i)] = pixel(i);
      int sum = 0;
      // A running sum over `i - reach` to `i + reach`. It starts before the first pixel to fill
      // the window, and places beyond the ends count as zero. With reach 1 a lone 255 becomes 85,
      // 85, 85 after one round and 28, 56, 85, 56, 28 after two, so each round spreads by `reach`.
      for (int i = -reach; i < count; ++i) {
        if (i + reach < count) sum += line[static_cast<std::size_t>(i + reach)];
        if (i - reach > 0) sum -= line[static_cast<std::size_t>(i - reach - 1)];
        if (i >= 0) pixel(i) = static_cast<std::uint8_t>(sum / (2 * reach + 1));
      }
    }
  };
  for (int y = 0; y < mask.height; ++y)
    smear(mask.width, [&](int x) -> std::uint8_t& { return mask.at(x, y); });
  for (int x = 0; x < mask.width; ++x)
    smear(mask.height, [&](int y) -> std::uint8_t& { return mask.at(x, y); });
}

bool isInvisible(char32_t c) {
  return c < 0x20 || (c >= 0x7F && c < 0xA0) || (c >= 0x200B && c < 0x2010) || (c >= 0xFE00 && c < 0xFE10) ||
         c == 0xFEFF;
}

class Face : public Font {
 public:
  Face(std::shared_ptr<Library> library, const std::string& file, FontPtr fallback)
      : library_(std::move(library)), fallback_(std::move(fallback)) {
    // A failed open leaves a null face. The other methods rely on `good()` having been checked, as
    // `openFace` does.
    if (FT_New_Face(library_->handle, file.c_str(), 0, &face_)) face_ = nullptr;
  }
  // The face is released here, before the member `library_` lets go of the library it belongs to.
  ~Face() override {
    if (face_) FT_Done_Face(face_);
  }
  bool good() const { return face_ && FT_IS_SCALABLE(face_); }

  // Keeps the advance for size 1, read in unscaled font units, so that it does not depend on the
  // rendering size: 500 of 1000 units give 0.5, and 10 at size 20. Invisible characters and failed
  // loads stay at 0.
  double advance(char32_t character, double size) override {
    const auto [known, isNew] = widths_.try_emplace(character, 0.0);
    if (isNew && !isInvisible(character)) {
      if (lacks(character))
        known->second = fallback_->advance(character, 1);
      else if (!FT_Load_Glyph(face_, FT_Get_Char_Index(face_, character), FT_LOAD_NO_SCALE))
        known->second = static_cast<double>(face_->glyph->metrics.horiAdvance) / face_->units_per_EM;
    }
    return known->second * size;
  }
  double lineHeight(double size) const override { return size * lineFactor; }
  double baseline(double size) const override { return size * baselineFactor; }

  Glyph glyph(char32_t character, const GlyphLook& look) override {
    if (isInvisible(character)) return {};
    if (lacks(character)) return fallback_->glyph(character, look);
    // Limits a value to its number of bits, so that it cannot spill into the neighbouring field of
    // the key.
    const auto bits = [](double value, int count) {
      return std::min(static_cast<std::uint64_t>(std::max(value, 0.0)), (std::uint64_t{1} << count) - 1);
    };
    // Lowers the scale until letters and outlines fit the limits above: size 200 at scale 4 is
    // rendered at 2.4, that is 480 pixels, and stretched by the renderer. The small minimum avoids
    // a division by zero without an outline.
    const double scale =
        std::min({look.scale, largest / look.size, widestOutline / std::max(look.grow, 1e-3)});
    std::uint64_t key = character;
    // Size goes in as sixteenths of a pixel, the outline as eighths, the blur as quarters. The
    // largest size, 480 * 16 = 7680, fits into 13 bits.
    key = key << 13 | bits(look.size * scale * 16 + 0.5, 13);
    key = key << 8 | bits(look.grow * scale * 8 + 0.5, 8);
    key = key << 8 | bits(look.blur * scale * 4 + 0.5, 8);
    key = key << 5 |
          static_cast<std::uint64_t>(look.phase << 3 | look.bold << 2 | look.italic << 1 | look.shaded);
    if (const auto known = glyphs_.find(key); known != glyphs_.end()) return placed(known->second, scale);
    // A count of one means that the cache alone holds the region; blanks have no region and go
    // too.
    if (glyphs_.size() >= keptGlyphs)
      std::erase_if(glyphs_, [](const auto& entry) { return entry.second.region.use_count() <= 1; });
    return placed(glyphs_[key] = paint(character, look, scale), scale);
  }

 private:
  // Without a fallback nothing counts as lacking, and the face draws its own picture for missing
  // glyphs.
  bool lacks(char32_t character) const { return fallback_ && FT_Get_Char_Index(face_, character) == 0; }

  // Works on a copy: the cached target stays in pixels, so size 20 at scale 2 and size 40 at scale
  // 1 can share an entry.
  static Glyph placed(Glyph glyph, double scale) {
    Rect& t = glyph.target;
    t = {t.x / scale, t.y / scale, t.width / scale, t.height / scale};
    return glyph;
  }

  Glyph paint(char32_t character, const GlyphLook& look, double scale) {
    const double pixels = look.size * scale;
    // FreeType takes 64ths of a point, and at 72 dpi a point is a pixel.
    FT_Set_Char_Size(face_, 0, std::lround(pixels * 64), 72, 72);
    if (FT_Load_Char(face_, character, FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT)) return {};
    FT_Outline& outline = face_->glyph->outline;
    if (look.bold) {
      // Emboldening extends the outline to the right and upwards; moving it back by half keeps the
      // letter centred. At 28 pixels the strength is 64, one pixel.
      const auto strength = std::lround(pixels * 64 / 28);
      FT_Outline_Embolden(&outline, strength);
      FT_Outline_Translate(&outline, -strength / 2, -strength / 2);
    }
    if (look.italic) {
      // In 16.16 fixed point 0x3400 is about 0.2: a point 10 pixels above the base line moves 2
      // pixels to the right.
      const FT_Matrix slant{0x10000, 0x3400, 0, 0x10000};
      FT_Outline_Transform(&outline, &slant);
    }
    // A quarter of a pixel is 16 units. The shift has to precede rendering to change the cover of
    // the edges.
    FT_Outline_Translate(&outline, look.phase * 16, 0);
    if (FT_Render_Glyph(face_->glyph, FT_RENDER_MODE_NORMAL)) return {};
    return face_->glyph->bitmap.width && face_->glyph->bitmap.rows ? onAtlas(*face_->glyph, look, scale)
                                                                   : Glyph{};
  }

  static Glyph onAtlas(const FT_GlyphSlotRec& slot, const GlyphLook& look, double scale) {
    // Three rounds of blur spread by three times `reach`, so the border must hold that, the
    // outline and one empty pixel. Blur 4 at scale 1 gives reach 2 and a border of 7.
    const int reach = static_cast<int>(std::lround(look.blur * scale / 2));
    Mask mask = padded(slot, 1 + 3 * reach + static_cast<int>(std::ceil(look.grow * scale)));
    if (look.grow > 0) grow(mask, look.grow * scale);
    if (reach > 0) blur(mask, reach);
    Pixels pixels(mask.width, mask.height);
    for (int y = 0; y < mask.height; ++y) {
      // Art letters are light from the middle up and darker towards their feet.
      const double depth = std::clamp(0.75 - (mask.top - y) / (look.size * scale), 0.0, 0.75);
      // From three quarters of the size above the base line upwards the light is 255; at the base
      // line and below it is 202.
      const auto light = static_cast<std::uint8_t>(look.shaded ? 255 - 70 * depth : 255);
      for (int x = 0; x < mask.width; ++x) {
        std::uint8_t* pixel = pixels.at(x, y);
        pixel[0] = pixel[1] = pixel[2] = light;
        pixel[3] = mask.at(x, y);
      }
    }
    const double width = mask.width, height = mask.height;
    return {Atlas::add(std::move(pixels)),
            {0, 0, width, height},
            {double(mask.left), mask.top - height, width, height}};
  }

  std::shared_ptr<Library> library_;
  FontPtr fallback_;
  FT_Face face_ = nullptr;
  std::unordered_map<char32_t, double> widths_;      // for size 1
  std::unordered_map<std::uint64_t, Glyph> glyphs_;  // targets in pixels
};

/// Chinese characters are written with the brush, digits and letters stay plain, so that numbers read at a
/// glance.
class ArtFont : public Font {
 public:
  ArtFont(FontPtr brush, FontPtr plain, const Art& art)
      : brush_(std::move(brush)), plain_(std::move(plain)), art_(art) {}

  double advance(char32_t character, double) override {
    return face(character).advance(character, art_.size) + art_.spacing;
  }
  double lineHeight(double) const override {
    return std::max(art_.lineHeight, plain_->lineHeight(art_.size));
  }
  double baseline(double size) const override {
    // Half of the extra height goes below the letters. If the plain font has height 24 and
    // baseline 5, a line height of 34 puts the baseline at 10.
    return plain_->baseline(art_.size) + (lineHeight(size) - plain_->lineHeight(art_.size)) / 2;
  }
  Glyph glyph(char32_t character, const GlyphLook& look) override {
    GlyphLook own = look;
    own.size = art_.size;
    own.bold = true;
    // Outlines and shadows stay evenly white, so that the tint alone gives their colour.
    own.shaded = look.grow == 0 && look.blur == 0;
    Glyph glyph = face(character).glyph(character, own);
    // `advance` adds the whole spacing after the letter; moving it by half puts equal room on both
    // sides.
    glyph.target.x += art_.spacing / 2 + art_.shift.x;
    glyph.target.y += art_.shift.y;
    return glyph;
  }
  const Art* art() const override { return &art_; }

 private:
  // From 0x2E80 on Unicode has the Chinese radicals, characters and their punctuation.
  Font& face(char32_t character) const { return character < 0x2E80 ? *plain_ : *brush_; }

  FontPtr brush_, plain_;
  Art art_;
};

}  // namespace

FontPtr openFace(const std::string& file, FontPtr fallback) {
  auto face = std::make_shared<Face>(engineState<State>().library, file, std::move(fallback));
  return face->good() ? face : nullptr;
}

FontPtr artFont(FontPtr brush, FontPtr plain, const Font::Art& art) {
  return std::make_shared<ArtFont>(std::move(brush), std::move(plain), art);
}

}  // namespace pv
