// The artist of the tests and benchmarks.
#pragma once

#include "art/GameArtist.h"
#include "engine/draw/Artist.h"

/// The game's artist, who can leave the ground of maps blank: it lies behind most screens, and takes seconds
/// to paint under the sanitisers.
class TestArtist : public pv::Artist {
 public:
  static inline bool paintsGround = true;

  pv::Pixels ground(const pv::MapData& map, int x, int y, int width, int height,
                    double scale) const override {
    return paintsGround ? real_.ground(map, x, y, width, height, scale) : pv::Pixels(width, height);
  }

  pv::Pixels missingPicture() const override { return real_.missingPicture(); }
  pv::Pixels particle(int side) const override { return real_.particle(side); }
  pv::Pixels photo(const std::string& name) const override { return real_.photo(name); }
  std::shared_ptr<const pv::SkeletonData> figure(const std::string& file) const override {
    return real_.figure(file);
  }
  std::shared_ptr<const pv::SkeletonSkin> skin(const pv::SkeletonData& figure, const std::string& file,
                                               int part) const override {
    return real_.skin(figure, file, part);
  }

 private:
  const pv::Artist& real_ = pv::art::gameArtist();
};

inline const TestArtist& testArtist() {
  static const TestArtist artist;
  return artist;
}
