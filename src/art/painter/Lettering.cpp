/*
 * Turns UTF-8 text into outlines from two fonts and paints it as ornate letters, as plain labels
 * or as one character per cell. The text is split into characters, and the glyph of each is added
 * to one path of size 1, which is then scaled and centred to fit the sheet. The size found that
 * way steers the rest: which font serves, how strokes are strengthened and which effects are
 * painted. A sheet taller than one and a half widths gets its text from top to bottom. Where
 * neither font yields any width, letters and labels paint nothing.
 */
#include "art/painter/Lettering.h"

#include <ft2build.h>

#include "engine/files/EngineUtil.h"
#include FT_FREETYPE_H
#include FT_OUTLINE_H

namespace pv::art {
namespace {

enum class Hand { Brush, Print };

/// Each thread reads the fonts by itself: the library serves only one at a time.
class Face {
 public:
  explicit Face(const char* name) {
    const std::string file = EngineUtil::assetFolder() + name;
    // A failure is not reported here: without a face, write() adds nothing and gives width 0,
    // which fitted() turns into an empty path.
    if (FT_Init_FreeType(&library_) || FT_New_Face(library_, file.c_str(), 0, &face_)) face_ = nullptr;
  }
  ~Face() {
    // The face goes first, since closing the library also frees the faces that belong to it.
    if (face_) FT_Done_Face(face_);
    if (library_) FT_Done_FreeType(library_);
  }
  // A copy would release the same handles a second time.
  Face(const Face&) = delete;

  /// Adds the outline of a character of size 1 whose baseline begins at `at`, and gives its width.
  float write(Path& path, char32_t character, Spot at) {
    // Unscaled loading gives font units, which `unit` brings to size 1: an advance of 600 in an em
    // of 1000 becomes 0.6. A character the font lacks has index 0 and shows the font's substitute
    // glyph.
    if (!face_ || FT_Load_Glyph(face_, FT_Get_Char_Index(face_, character), FT_LOAD_NO_SCALE)) return 0;
    const float unit = 1 / static_cast<float>(face_->units_per_EM);
    struct Writer {
      Path& path;
      Spot at;
      float unit;
      Spot place(const FT_Vector* v) const {
        // Fonts count y upwards, the sheet downwards, hence the minus.
        return at + Spot{static_cast<float>(v->x), -static_cast<float>(v->y)} * unit;
      }
    } writer{path, at, unit};
    // FreeType takes plain C functions, so the lambdas capture nothing and reach the writer
    // through `user`. Returning 0 lets the decomposition go on; anything else would stop it.
    FT_Outline_Funcs steps{};
    steps.move_to = [](const FT_Vector* to, void* user) {
      auto& own = *static_cast<Writer*>(user);
      own.path.move(own.place(to));
      return 0;
    };
    steps.line_to = [](const FT_Vector* to, void* user) {
      auto& own = *static_cast<Writer*>(user);
      own.path.line(own.place(to));
      return 0;
    };
    steps.conic_to = [](const FT_Vector* control, const FT_Vector* to, void* user) {
      auto& own = *static_cast<Writer*>(user);
      own.path.curve(own.place(control), own.place(to));
      return 0;
    };
    steps.cubic_to = [](const FT_Vector* control1, const FT_Vector* control2, const FT_Vector* to,
                        void* user) {
      auto& own = *static_cast<Writer*>(user);
      own.path.curve(own.place(control1), own.place(control2), own.place(to));
      return 0;
    };
    // Remembers where this character's outlines begin, as the path may already hold earlier
    // characters.
    const std::size_t first = path.outlines().size();
    FT_Outline_Decompose(&face_->glyph->outline, &steps, &writer);
    path.keepDirections(first);
    return static_cast<float>(face_->glyph->metrics.horiAdvance) * unit;
  }

 private:
  FT_Library library_ = nullptr;
  FT_Face face_ = nullptr;
};

/// The characters of a text, each still in its bytes.
std::vector<std::string_view> split(std::string_view text) {
  std::vector<std::string_view> result;
  for (std::size_t i = 0, end = 0; i < text.size(); i = end) {
    for (end = i + 1; end < text.size() && (text[end] & 0xc0) == 0x80; ++end) continue;
    result.push_back(text.substr(i, end - i));
  }
  return result;
}

// Needs at least one byte, as split() provides. The longer the character, the fewer bits of the
// lead byte count: for E4 B8 AD the mask is 0x0f, leaving 4, and six bits from each further byte
// make 0x4E2D.
char32_t codeOf(std::string_view character) {
  const auto lead = static_cast<std::uint8_t>(character.front());
  char32_t code = character.size() == 1 ? lead : lead & (0x3f >> (character.size() - 1));
  for (std::size_t i = 1; i < character.size(); ++i)
    code = code << 6 | (static_cast<std::uint8_t>(character[i]) & 0x3f);
  return code;
}

/// The text in letters of size 1, and how much room it takes.
struct Written {
  Path path;
  float width = 0, height = 1;
};
Written write(std::string_view text, bool upright, Hand hand = Hand::Brush) {
  // Opened on a thread's first call and kept until the thread ends, so the files are not read
  // again for each text.
  thread_local Face brush("font/brush.ttf"), print("font/default.ttc");
  Face& face = hand == Hand::Brush ? brush : print;
  Written written;
  float down = 0;
  for (const std::string_view bytes : split(text)) {
    const char32_t character = codeOf(bytes);
    if (upright) {
      // The baseline lies 0.86 below the top of a cell of height 1, which leaves 0.14 for what
      // hangs beneath it.
      const float width = face.write(written.path, character, {0, down + 0.86f});
      written.width = std::max(written.width, width);
      down += 1;
    } else {
      // The width so far is also where the next character begins.
      written.width += face.write(written.path, character, {written.width, 0.86f});
    }
  }
  if (upright) written.height = down;
  return written;
}

bool isSmall(float size) { return size < 34; }

/// Large letters get bolder. Small ones would close up, so only their edges get firmer.
Mask inked(const Sheet& sheet, const Path& path, float size) {
  Mask letters = sheet.mask(path);
  if (!isSmall(size)) return letters.grown(size * 0.016f);
  // Lifts half covered dots, 0.25 to 0.5, while 0 and 1 stay as they are.
  for (float& cover : letters.cover) cover = std::sqrt(cover);
  return letters;
}

// Gives the path in sheet pixels and its letter size in `size`. A text 4 wide on a sheet of 200 by
// 50 with share 0.88 gets min(44, 46) = 44, and moves by 12 and 3 to the middle.
Path fitted(const Sheet& sheet, std::string_view text, float share, float& size, Hand hand = Hand::Brush) {
  const auto w = static_cast<float>(sheet.width()), h = static_cast<float>(sheet.height());
  const Written written = write(text, h > 1.5f * w, hand);
  // Must precede the divisions: empty text has width 0 and, when upright, height 0 too. `size`
  // then keeps its old value.
  if (written.width <= 0) return {};
  size = std::min(h * share / written.height, w * 0.92f / written.width);
  return written.path.scaled(size, size)
      .moved({(w - written.width * size) / 2, (h - written.height * size) / 2});
}

}  // namespace

// Centred on (0, 0) while still of size 1, so the shift needs no scaling of its own.
Path inscription(std::string_view text, float size, bool upright) {
  const Written written = write(text, upright);
  return written.path.moved({-written.width / 2, -written.height / 2}).scaled(size, size);
}

void letters(Sheet& sheet, std::string_view text, const Look& look) {
  constexpr float leastBrush = 24;  // below it strokes are too thin to read
  float size = 0;
  Path path = fitted(sheet, text, 0.88f, size);
  // A brush font that failed to load leaves `size` at 0, so this also falls back to print. The new
  // font fits differently, and `size` is measured anew.
  if (size < leastBrush) path = fitted(sheet, text, 0.88f, size, Hand::Print);
  if (path.empty()) return;
  // The disabled state overrides the hue. Hues not listed here are looked up under their own name.
  const Stuff& made = look.state == Look::Disabled                ? stuff("silver")
                      : look.hue.empty() || look.hue == "yellow"  ? stuff("gold")
                      : look.hue == "gray" || look.hue == "black" ? stuff("silver")
                      : look.hue == "brown"                       ? stuff("bronze")
                                                                  : stuff(look.hue);
  const bool small = isSmall(size);
  const Mask body = inked(sheet, path, size);
  // At least one pixel, or the edge would vanish on small letters; size 40 gets 1.8.
  const Mask edge = body.grown(std::max(1.0f, size * 0.045f));
  if (!small)
    sheet.fill(edge.moved(0, static_cast<int>(std::lround(size * 0.03f))).soft(size * 0.05f), colour::night,
               0.6f);
  sheet.fill(edge, mix(made.dark, colour::night, small ? 0.85f : 0.72f), small ? 0.8f : 1);

  const auto h = static_cast<float>(sheet.height());
  // A line of text takes the whole gradient within its own height: 44 high on a sheet of 50, it
  // runs from 3 to 47. Upright text shares one gradient over the full sheet.
  const float top = h > 1.5f * static_cast<float>(sheet.width()) ? 0 : (h - size) / 2,
              tall = top > 0 ? size : h;
  sheet.fill(body, along({0, top}, {0, top + tall},
                         {mix(made.light, ink(0xffffff), 0.35f), made.light,
                          small ? mix(made.light, made.middle, 0.5f) : made.middle,
                          small ? made.middle : mix(made.middle, made.dark, 0.35f)}));
  // What the body covers beyond its copy one pixel down and right is a light on the upper left
  // edges.
  if (size > 26) sheet.fill(body.without(body.moved(1, 1)), ink(0xffffff), 0.5f);
}

void label(Sheet& sheet, std::string_view text, const Look& look, float share) {
  float size = 0;
  Path path = fitted(sheet, text, share, size);
  // Brush strokes of that size are too thin to read.
  const bool small = isSmall(size);
  if (small) path = fitted(sheet, text, share, size, Hand::Print);
  if (path.empty()) return;
  const Mask body = inked(sheet, path, size);
  // Small print gets the relatively wider edge: 1.6 pixels at size 20, against 2 at size 40.
  sheet.fill(body.grown(std::max(1.0f, size * (small ? 0.08f : 0.05f))), colour::night, 0.75f);
  sheet.fill(body, look.state == Look::Disabled ? ink(0xb6bdc0) : ink(0xfdf2d6));
}

void cells(Sheet& sheet, std::string_view text, const Look& look) {
  const std::vector<std::string_view> all = split(text);
  // The 1 guards the division when the text is empty. Rounding down leaves spare columns at the
  // right: 3 characters on 100 pixels take 33 each, and one remains.
  const int width = sheet.width() / std::max(1, static_cast<int>(all.size()));
  for (int i = 0; i < static_cast<int>(all.size()); ++i) {
    Sheet cell(width, sheet.height());
    // Fits each character to its own cell, so sizes may differ between neighbours.
    letters(cell, all[i], look);
    sheet.lay(cell, i * width);
  }
}

}  // namespace pv::art
