/*
 * Answers the engine's requests for art by forwarding them: simple pictures to `Painter` with a
 * fixed kind, maps and figures to their own painters. The class has no fields, so one instance
 * serves all callers.
 */
#include "art/GameArtist.h"

#include "art/Painter.h"
#include "art/figures/PaintedFigure.h"
#include "art/ground/GroundPainter.h"

namespace pv::art {
namespace {

class GameArtist : public Artist {
 public:
  // Without a size the kind's default applies, 40 by 40 for `panel`.
  Pixels missingPicture() const override { return Painter::paint("missing", {.kind = "panel"}); }

  Pixels particle(int side) const override {
    // Multiplying by 1.0 avoids a narrowing `int` inside the braces.
    return Painter::paint("painted/spark.png", {.kind = "glow", .size = {1.0 * side, 1.0 * side}});
  }

  Pixels photo(const std::string& name) const override {
    return Painter::paint(name, {.kind = "bust", .size = {512, 512}});
  }

  Pixels ground(const MapData& map, int x, int y, int width, int height, double scale) const override {
    return paintGround(map, x, y, width, height, scale);
  }

  std::shared_ptr<const SkeletonData> figure(const std::string& file) const override {
    return paintedFigure(file);
  }

  std::shared_ptr<const SkeletonSkin> skin(const SkeletonData& figure, const std::string& file,
                                           int part) const override {
    return paintedSkin(figure, file, part);
  }
};

}  // namespace

const Artist& gameArtist() {
  static const GameArtist artist;
  return artist;
}

}  // namespace pv::art
