#include "engine/draw/Font.h"

#include <ft2build.h>

#include <unordered_map>
#include FT_FREETYPE_H

#include "engine/core/Base.h"
#include "engine/core/Runtime.h"

namespace pv {
namespace {

struct Library {
  Library() {
    if (FT_Init_FreeType(&handle)) throw Error("the font library does not start");
  }
  ~Library() { FT_Done_FreeType(handle); }
  Library(const Library&) = delete;
  FT_Library handle = nullptr;
};

class Face : public Font {
 public:
  Face(std::shared_ptr<Library> library, const std::string& file) : library_(std::move(library)) {
    if (FT_New_Face(library_->handle, file.c_str(), 0, &face_)) throw Error("not a font: " + file);
  }
  ~Face() override { FT_Done_Face(face_); }

  double advance(char32_t character, double size) override {
    const auto [known, isNew] = widths_.try_emplace(character, 0.0);
    if (isNew && !FT_Load_Glyph(face_, FT_Get_Char_Index(face_, character), FT_LOAD_NO_SCALE))
      known->second = static_cast<double>(face_->glyph->metrics.horiAdvance) / face_->units_per_EM;
    return known->second * size;
  }
  double lineHeight(double size) const override { return size * 1.2; }

 private:
  std::shared_ptr<Library> library_;
  FT_Face face_ = nullptr;
  std::unordered_map<char32_t, double> widths_;  // for size 1
};

struct State {
  std::shared_ptr<Library> library = std::make_shared<Library>();
  FontPtr standard = std::make_shared<Face>(library, SOURCE_ASSETS "font/default.ttc");
};

}  // namespace

FontPtr Font::open(const std::string& path) { return static_cast<void>(path), engineState<State>().standard; }

}  // namespace pv
