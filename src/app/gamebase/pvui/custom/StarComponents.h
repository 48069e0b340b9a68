// Rows of stars that show a grade: so many of a fixed number are lit.
#pragma once

#include <deque>

#include "app/gamebase/pvui/basic/Sprite.h"

namespace StarComponents {

struct StarRowParams {
  int totalNum = 0, brightNum = 0;
  double ratio = 1;  // scales each star, but not the spacing
  double xGap = 3;
};

/// A straight row, as large as its stars, that lights a star by swapping its picture.
class StarRow : public pv::Node {
 public:
  /// Without `litColor` the lit picture keeps its own colours.
  StarRow(const StarRowParams& params, std::string litSrc, std::optional<pv::Color> litColor = {});
  void build() override;

  /// Changes only the stars between the last count and this one.
  void update(int bright);

 protected:
  void show(PVUI::Sprite& star, bool lit) const;

  std::vector<std::shared_ptr<PVUI::Sprite>> stars_;

 private:
  StarRowParams params_;
  std::string litSrc_;
  std::optional<pv::Color> litColor_;
  int bright_ = 0;
};
std::shared_ptr<StarRow> creteTipsStar(const StarRowParams& params);

struct StarColor {
  pv::Color color = {255, 255, 255};
  double light = 0;  // the brightness of `setHSB`
};

/// A row of white stars that are tinted, so that it can go round again in another colour.
class ColorStarRow : public StarRow {
 public:
  explicit ColorStarRow(const StarRowParams& params);

  /// The first `bright` stars take `currColor`. The rest take `preColor`, or go out without one. `update`
  /// still compares with its own last count.
  void updateColor(int bright, const std::optional<StarColor>& preColor, const StarColor& currColor);
};
std::shared_ptr<ColorStarRow> createColorStar(const StarRowParams& params);

/// Lit stars laid over grey ones. It has no size: the stars lie around its position.
class StarOverlay : public pv::Node {
 public:
  struct Params {
    int num = 0;
    double ratio = 1, duration = 0;
    bool isJump = false;
    std::string litSrc = {}, unlitSrc = {};
    std::function<pv::Point(int index)> placeOf = {};  // from 0
  };
  explicit StarOverlay(Params params) : params_(std::move(params)) {}
  void build() override;

  /// Starts over and lights that many, at once or one by one. Stars beyond the grey ones continue the row.
  void updateStar(int stars = 0);

 protected:
  void light(int index);
  void removeOldest();
  void removeLit();

  pv::Timer timer_;

 private:
  std::shared_ptr<PVUI::Sprite> addStar(int index, const std::string& src);

  Params params_;
  std::deque<Ptr> lit_;
};

struct StarLineParams {
  int num = 5;
  double xoffSet = 43;
  double ratio = 1;
  double duration = 0.5;  // seconds for each star that pops in
  bool isJump = false;    // the stars pop in one by one
  bool isWeaponCopy = false;
};
std::shared_ptr<StarOverlay> create(const StarLineParams& params);

/// A fan of stars above its position, the first at the left.
class StarArc : public StarOverlay {
 public:
  using StarOverlay::StarOverlay;

  /// A pair of lit stars runs over the first five places, then all five flash twice. None stays lit.
  void playStarFlicker();

 private:
  void flicker(int tick);
};

struct StarArcParams {
  int num = 5;
  double angleOffSet = 30;  // degrees
  double radius = 50;
  double ratio = 0.7;
  double duration = 0.5;
  bool isJump = false;
};
std::shared_ptr<StarArc> createArc(const StarArcParams& params = {});

}  // namespace StarComponents
