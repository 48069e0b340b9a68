/*
 * Reads a description of balls, tubes and sheets in space and projects it to flat shapes for one
 * camera. sculpt takes the text form by form, readForm turns the numbers into balls, and Sculptor
 * draws their outlines. A plain form starts a new solid; growths and markings join the latest one,
 * so the order of the text matters and the first form must be plain. finish then sorts the solids
 * from far to near and strings their shapes together, each solid followed by its markings.
 */
#include "art/figures/Sculpture.h"

#include <charconv>

namespace pv::figures {
namespace {

using art::Path;
using art::Shape;
using art::Spot;

struct Ball {
  Vec at, radii;
};

struct Form {
  char kind;
  std::vector<Ball> balls;  // of a tube in their row, of a sheet its corners

  // Averages the first, the halfway and the last ball, so a bent tube is judged by its bend as
  // well as its ends. A single ball gives its own centre.
  Vec middle() const { return (balls.front().at + balls[balls.size() / 2].at + balls.back().at) * (1.0 / 3); }
};

// Whatever does not start a number is stepped over one character at a time. The character right
// after a number is skipped unread, so numbers need a separator, even before a minus sign.
std::vector<double> numbersIn(std::string_view text) {
  std::vector<double> numbers;
  for (const char *at = text.data(), *end = at + text.size(); at < end; ++at) {
    double number;
    if (const auto read = std::from_chars(at, end, number); read.ec == std::errc()) {
      numbers.push_back(number);
      at = read.ptr;
    }
  }
  return numbers;
}

/// Balls along a smooth line through the places.
std::vector<Ball> tube(const std::vector<Ball>& places, const std::vector<double>& widths) {
  // Two places with one or two widths make a straight, even taper, for which the end balls
  // suffice. Otherwise each stretch gets four steps: three places give nine balls.
  const std::size_t last = places.size() - 1, steps = last == 1 && widths.size() < 3 ? 1 : 4;
  std::vector<Ball> balls;
  for (std::size_t k = 0; k <= last * steps; ++k) {
    const std::size_t i = std::min(k / steps, last - 1);
    const double t = static_cast<double>(k - i * steps) / static_cast<double>(steps), rest = 1 - t;
    const Vec from = places[i].at, to = places[i + 1].at;
    // The curve passes through the places, and its direction at each follows the line between the
    // two neighbours. At either end the place itself stands in for the missing neighbour.
    const Vec leaving = to - places[i ? i - 1 : 0].at, coming = places[std::min(i + 2, last)].at - from;
    const Vec at =
        from + (to - from) * (t * t * (3 - 2 * t)) + (leaving * rest - coming * t) * (t * rest / 2);
    // Widths are spread evenly over the whole row, whatever the number of places, and are halved
    // to radii. With widths 8 and 4, the ball halfway has a radius of 3. At least one width is
    // needed.
    const double among = static_cast<double>(k * (widths.size() - 1)) / static_cast<double>(last * steps);
    const auto before = static_cast<std::size_t>(among);
    const double radius = std::lerp(widths[before], widths[std::min(before + 1, widths.size() - 1)],
                                    among - std::floor(among)) /
                          2;
    balls.push_back({at, {radius, radius, radius}});
  }
  return balls;
}

// `side` is 1 or -1 and mirrors the places in z, but not the radii. A tube has its widths before
// the colon and its places after it. A ball takes four numbers, an egg six; tubes and sheets need
// at least two places of three numbers, or this throws.
Form readForm(std::string_view text, double side) {
  const auto colon = text.find(':');
  const auto n = numbersIn(text.substr(colon == text.npos ? 1 : colon + 1));
  Form form{text.front(), {}};
  for (std::size_t i = 0; i + 2 < n.size(); i += 3)
    form.balls.push_back({{n[i], n[i + 1], n[i + 2] * side}, {}});
  if (form.kind == 'O' && (n.size() == 4 || n.size() == 6))
    form.balls = {{form.balls[0].at, n.size() == 4 ? Vec{n[3], n[3], n[3]} : Vec{n[3], n[4], n[5]}}};
  else if (form.kind == 'O' || form.balls.size() < 2 || n.size() % 3 != 0)
    throw Error("the form \"" + std::string(text) + "\" has too few or too many numbers");
  if (form.kind == 'S') form.balls = tube(form.balls, numbersIn(text.substr(1, colon - 1)));
  return form;
}

class Sculptor {
 public:
  explicit Sculptor(const Camera& camera) : camera_(camera) {}

  void add(char manner, Shape shape, const Form& form) {
    if (manner == ' ') solids_.push_back({form, {}});
    Solid& solid = solids_.back();
    // Only "*" leaves out balls, judged against the solid's first form. Growths do not change that
    // core, so they affect neither this test nor the sorting.
    shape.path = outline(form, [&](Vec at) { return manner != '*' || shows(solid.core, at); });
    // Joining the path of the solid itself gives one common outline, in the stuff of the first
    // form.
    if (manner == '+')
      solid.shapes.front().path.add(shape.path);
    else
      solid.shapes.push_back(std::move(shape));
  }

  art::Cutout finish() {
    // The sort is stable, so solids equally near keep the order of the text.
    std::ranges::stable_sort(solids_, {},
                             [&](const Solid& solid) { return camera_.facing(solid.core.middle()); });
    art::Cutout cutout;
    for (Solid& solid : solids_) std::ranges::move(solid.shapes, std::back_inserter(cutout.shapes));
    return cutout;
  }

 private:
  struct Solid {
    Form core;
    std::vector<Shape> shapes;  // itself, then its markings
  };

  Spot spot(Vec at) const {
    const Point flat = camera_.flat(at);
    return {static_cast<float>(flat.x), static_cast<float>(-flat.y)};
  }

  bool shows(const Form& core, Vec at) const {
    // The direction from the nearest ball's centre to the point stands for the way the surface
    // faces there. The small negative limit still admits points just past the rim.
    const auto nearest =
        std::ranges::min(core.balls, {}, [&](const Ball& ball) { return (at - ball.at).length(); });
    return camera_.facing((at - nearest.at).unit()) > -0.05;
  }

  template <class Seen>
  Path outline(const Form& form, Seen seen) const {
    Path path;
    const Ball* before = nullptr;
    for (const Ball& ball : form.balls) {
      if (form.kind == 'M') {
        before ? path.line(spot(ball.at)) : path.move(spot(ball.at));
      } else if (!seen(ball.at)) {
        // An unseen ball breaks the tube, so no capsule bridges the gap.
        before = nullptr;
        continue;
      } else if (form.kind == 'O') {
        egg(path, ball);
      } else if (before) {
        capsule(path, *before, ball);
      }
      before = &ball;
    }
    return path;
  }

  /// The shadow of an egg is an ellipse that spreads as far as its three axes do together.
  void egg(Path& path, const Ball& ball) const {
    float xx = 0, xy = 0, yy = 0;
    for (const Spot axis :
         {spot({ball.radii.x, 0, 0}), spot({0, ball.radii.y, 0}), spot({0, 0, ball.radii.z})}) {
      xx += axis.x * axis.x;
      xy += axis.x * axis.y;
      yy += axis.y * axis.y;
    }
    // Finds an upright ellipse that, once sheared, has the summed spread. Axes seen as (3, 1), (0,
    // 2) and (0, 0) give xx 9, xy 3 and yy 5, so wide is 3, slant 1 and high 2.
    const float wide = std::sqrt(xx), slant = xy / wide, high = std::sqrt(yy - slant * slant);
    path.add(Path().ellipse({}, wide, high).bent([&](Spot on) {
      return spot(ball.at) + Spot{on.x, on.y + on.x / wide * slant};
    }));
  }

  /// The outline around two balls and what lies between them.
  void capsule(Path& path, const Ball& from, const Ball& to) const {
    constexpr int steps = 10;
    const Spot way = spot(to.at) - spot(from.at);
    // The lower limit keeps the division below defined when both balls fall on the same spot.
    const double heading = std::atan2(way.y, way.x), apart = std::max(std::hypot(way.x, way.y), 1e-3f);
    // The angle from the heading at which the straight sides touch both circles. Radii 10 and 5 at
    // a distance of 10 give 60 degrees: `to` gets an arc of 120, `from` one of 240. If one circle
    // holds the other, the clamp leaves the larger one whole and shrinks the other's arc to a
    // point.
    const double open = std::acos(std::clamp((from.radii.x - to.radii.x) / apart, -1.0, 1.0));
    const auto around = [&](const Ball& ball, double angle) {
      return spot(ball.at) + Spot{static_cast<float>(std::cos(heading + angle) * ball.radii.x),
                                  static_cast<float>(std::sin(heading + angle) * ball.radii.x)};
    };
    path.move(around(to, -open));
    for (int i = 1; i <= steps; ++i) path.line(around(to, std::lerp(-open, open, 1.0 * i / steps)));
    for (int i = 0; i <= steps; ++i)
      path.line(around(from, std::lerp(open, radians(360) - open, 1.0 * i / steps)));
  }

  const Camera& camera_;
  std::vector<Solid> solids_;
};

}  // namespace

art::Cutout sculpt(std::string_view forms, std::span<const art::OwnStuff> stuffs, const Camera& camera) {
  Sculptor sculptor(camera);
  for (art::Drawing drawing(forms); drawing.next();) {
    const char manner = drawing.mark("+=*");
    const bool marks = manner == '=' || manner == '*';
    const float wash = marks ? drawing.number(100) / 100 : 1;
    const art::Stuff stuff = drawing.stuff(stuffs).second;
    const Shape shape{.stuff = stuff, .manner = marks ? Shape::Marking : Shape::Solid, .wash = wash};
    sculptor.add(manner, shape, readForm(drawing.outline(), 1));
    // The mirrored copy is added second, so growths and markings that follow go to that one.
    if (drawing.onBothSides()) sculptor.add(manner, shape, readForm(drawing.outline(), -1));
  }
  return sculptor.finish();
}

}  // namespace pv::figures
