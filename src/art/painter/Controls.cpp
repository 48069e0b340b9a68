/*
 * Paints the parts of a user interface, such as panels, buttons, tabs and bars, at whatever size
 * the sheet has. A name is first read into a look of hue, state and seed; the look then picks
 * three inks, and each painter builds its part from layers of masks and vertical gradients with a
 * bronze rim. Later layers cover earlier ones, so shadow and dark outline come first and rims and
 * ornaments last. Positions are in pixels from the sheet's top left, and most offsets are fixed,
 * so borders stay equally thin on large parts.
 */
#include "art/painter/Controls.h"

namespace pv::art {
namespace {

using namespace colour;

// One colour in three tones. Painters use light for lit edges, middle for the upper part of a body
// and dark for its lower part.
struct Hue {
  std::string_view name;
  Ink light, middle, dark;
};
// The order counts twice: the first entry is what hueOf falls back on, and in lookOf a later entry
// wins over an earlier one when a name contains both.
constexpr Hue hues[] = {
    {"jade", ink(0x5fae95), ink(0x27705f), ink(0x12403a)},
    {"green", ink(0x74b977), ink(0x377d4b), ink(0x1a4630)},
    {"blue", ink(0x6f95b3), ink(0x35587a), ink(0x1a2f47)},
    {"navy", ink(0x5a80a0), ink(0x24456a), ink(0x13253d)},
    {"purple", ink(0xa684c2), ink(0x66447f), ink(0x37234a)},
    {"orange", ink(0xe9ab5c), ink(0xb36c2a), ink(0x693612)},
    {"yellow", ink(0xf0cf72), ink(0xbf8c31), ink(0x704816)},
    {"gold", ink(0xf7df94), ink(0xc9973c), ink(0x74491a)},
    {"red", ink(0xd9785b), ink(0x9f3527), ink(0x5b1815)},
    {"white", ink(0xeef0ea), ink(0xb9c0bf), ink(0x6f7a7d)},
    {"gray", ink(0x8d989d), ink(0x5b666c), ink(0x343c41)},
    {"black", ink(0x4b565e), ink(0x262e34), ink(0x12171a)},
    {"brown", ink(0xc0895a), ink(0x80502d), ink(0x472914)},
    {"pink", ink(0xf6c0c4), ink(0xc96f83), ink(0x7d3349)},
};

// Tries the wanted name, then the painter's own default, then settles for the first hue. It
// returns a reference into the table, so an unknown name still gives a usable colour.
const Hue& hueOf(std::string_view name, std::string_view otherwise) {
  for (const std::string_view wanted : {name, otherwise}) {
    for (const Hue& hue : hues) {
      if (hue.name == wanted) return hue;
    }
  }
  return hues[0];
}

Hue greyed(const Hue& hue) {
  const auto grey = [](Ink c) {
    // The weights follow how bright the eye finds red, green and blue. The result leans slightly
    // to blue, and 12 percent of the old colour stays, so hues can still be told apart.
    const float value = c.r * 0.3f + c.g * 0.59f + c.b * 0.11f;
    return mix(c, Ink{value, value * 1.01f, value * 1.03f, c.a}, 0.88f);
  };
  return {hue.name, grey(hue.light), grey(hue.middle), grey(hue.dark)};
}

struct Box {
  float x, y, width, height;
  // Shrinks by the same amount on all four sides: a width of 10 with 2.5 leaves 5. The amount must
  // stay under half of the shorter side.
  Box in(float by) const { return {x + by, y + by, width - 2 * by, height - 2 * by}; }
  Spot corner() const { return {x, y}; }
  // The lower left corner. Together with corner() it gives the two ends of a vertical gradient.
  Spot below() const { return {x, y + height}; }
};
Box whole(const Sheet& sheet) {
  return {0, 0, static_cast<float>(sheet.width()), static_cast<float>(sheet.height())};
}

Path rounded(const Box& box, float radius) {
  return Path().rect(box.x, box.y, box.width, box.height, radius);
}

/// A board whose corners are cut out round, as on old signs.
Path plaque(const Box& box, float notch) {
  // The notch takes at most a third of either side, so a straight piece remains between two of
  // them. A box of 60 by 12 with a notch of 7 gets n = 4 and k = 2.2. The factor 0.55 makes the
  // curve pass for a quarter circle, here centred on the corner of the box.
  const float n = std::min({notch, box.width / 3, box.height / 3}), k = n * 0.55f;
  const float l = box.x, t = box.y, r = box.x + box.width, b = box.y + box.height;
  return Path()
      .move({l + n, t})
      .line({r - n, t})
      .curve({r - n, t + k}, {r - k, t + n}, {r, t + n})
      .line({r, b - n})
      .curve({r - k, b - n}, {r - n, b - k}, {r - n, b})
      .line({l + n, b})
      .curve({l + n, b - k}, {l + k, b - n}, {l, b - n})
      .line({l, t + n})
      .curve({l + k, t + n}, {l + n, t + k}, {l + n, t});
}

// The outer path is a copy and can be added to. Each outline of the inner path is retraced spot by
// spot and becomes a hole, so filling the result colours only the ring between them.
Path between(Path outer, const Path& inner) {
  for (const auto& outline : inner.outlines()) {
    Path one;
    one.move(outline.spots.front());
    for (const Spot spot : outline.spots) one.line(spot);
    outer.add(one).hole();
  }
  return outer;
}

Tone down(const Box& box, std::initializer_list<Ink> inks) { return along(box.corner(), box.below(), inks); }

/// The metal edge that most parts have: bright above, dark below.
void rim(Sheet& sheet, const Path& outer, const Path& inner, const Box& box, float strength = 1) {
  // Only the ring is filled, so the rim may be drawn after the body. The gradient spans the whole
  // box, which makes the upper edge bright and the lower one dark.
  sheet.fill(between(outer, inner), down(box, {bronze4, bronze3, bronze2, mix(bronze2, bronze1, 0.4f)}),
             strength);
}

/// Four ornaments of the same drawing, made for the top left corner.
void corners(Sheet& sheet, const Path& drawing, const Box& box, const Tone& tone, float strength = 1) {
  // The drawing's coordinates count from the box's corner, and the mirrored copies from the other
  // three. All four are filled as one path, so the tone runs across the whole box and strength is
  // not applied twice where ornaments meet.
  Path all = drawing.moved(box.corner());
  all.add(drawing.scaled(-1, 1).moved({box.x + box.width, box.y}));
  all.add(drawing.scaled(1, -1).moved({box.x, box.y + box.height}));
  all.add(drawing.scaled(-1, -1).moved({box.x + box.width, box.y + box.height}));
  sheet.fill(all, tone, strength);
}

/// A key pattern that turns inwards once, `size` wide.
Path fret(float size, float width) {
  // One line runs along the top, left and bottom edges and turns up; another comes down on the
  // right and turns in. For size 15 the bends lie at 6.75. The width must stay below 0.45 of the
  // size, or some bars would get negative lengths.
  const float s = size, w = width;
  return Path()
      .rect(0, 0, s, w)
      .rect(0, w, w, s - w)
      .rect(w, s - w, s * 0.45f - w, w)
      .rect(s * 0.45f - w, s * 0.45f, w, s * 0.55f - w)
      .rect(s - w, w, w, s * 0.45f - w)
      .rect(s * 0.45f, s * 0.45f - w, s * 0.55f, w);
}

// Judged by the shorter side, so a long but low bar also counts as small.
bool small(const Sheet& sheet) { return std::min(sheet.width(), sheet.height()) < 100; }

/// Fibres and stains. Small pictures stay even, as they get stretched.
void grain(Sheet& sheet, const Mask& mask, std::uint64_t seed, float strength) {
  if (small(sheet)) return;
  // Three neighbouring salts give three independent layers: broad stains, smaller stains and
  // fibres. The same seed repeats the same pattern, so a part looks alike whenever it is painted
  // again.
  const auto salt = static_cast<std::uint32_t>(seed);
  for (int y = std::max(0, mask.y); y < std::min(sheet.height(), mask.y + mask.height); ++y) {
    // Shifted by the mask's own left edge, so that it can be indexed with the sheet's x.
    const float* cover = mask.row(y) - mask.x;
    Sheet::Dot* dots = sheet.row(y);
    const auto v = static_cast<float>(y);
    for (int x = std::max(0, mask.x); x < std::min(sheet.width(), mask.x + mask.width); ++x) {
      if (cover[x] <= 0) continue;
      const auto u = static_cast<float>(x);
      // The subtracted 0.75, and the 0.5 for fibres, are the middle values for noise between 0 and
      // 1, so the grain lightens about as much as it darkens.
      const float wash = noise(u / 61, v / 47, salt) + 0.5f * noise(u / 17, v / 23, salt + 1) - 0.75f;
      const float fibre = noise(u / 2.1f, v / 1.3f, salt + 2) - 0.5f;
      const float change = 1 + strength * cover[x] * (wash + 0.6f * fibre);
      Sheet::Dot& dot = dots[x];
      // Dots hold colour multiplied by alpha, and no channel may exceed alpha. Without the limit,
      // brightening would spoil nearly white or half transparent dots.
      dot.r = std::min(dot.a, dot.r * change);
      dot.g = std::min(dot.a, dot.g * change);
      dot.b = std::min(dot.a, dot.b * change);
    }
  }
}

// Turns a look into the inks to paint with. Disabled drains the colour, pressed moves all three
// tones down by about a step, and selected moves them up, so that its dark tone is the former
// middle.
Hue stateOf(const Look& look, std::string_view otherwise) {
  Hue hue = hueOf(look.hue, otherwise);
  if (look.state == Look::Disabled) hue = greyed(hue);
  if (look.state == Look::Pressed) {
    hue = {hue.name, mix(hue.middle, hue.light, 0.2f), mix(hue.middle, hue.dark, 0.5f),
           mix(hue.dark, night, 0.35f)};
  }
  if (look.state == Look::Selected) {
    hue = {hue.name, mix(hue.light, ink(0xfff3cf), 0.45f), mix(hue.middle, hue.light, 0.45f), hue.middle};
  }
  return hue;
}

/// The body of all that can be pressed.
void knob(Sheet& sheet, const Look& look, const Hue& hue, Box box,
          const std::function<Path(const Box&)>& shape) {
  // The shape is asked for three times, for the full box and for two smaller ones, so it must
  // depend only on the box it is given. The rim fills the first 2.5 pixels, and the last pixel
  // before the core becomes a dark groove.
  const bool pressed = look.state == Look::Pressed;
  const Path outer = shape(box), inner = shape(box.in(2.5f)), core = shape(box.in(3.5f));
  // A pressed knob throws no shadow, as it lies flat on its ground.
  if (!pressed) shadow(sheet, outer, 2, 1, 0.6f);
  sheet.fill(sheet.mask(outer).grown(0.8f), night, 0.9f);
  const float metal = look.state == Look::Disabled ? 0.45f : 1;
  // Grey metal lies under the bronze and shows through where a disabled knob's rim is weak.
  sheet.fill(outer, ink(0x5d6468));
  rim(sheet, outer, inner, box, metal);
  if (look.state == Look::Selected) sheet.fill(between(outer, inner), ink(0xffedb8), 0.75f);
  sheet.fill(inner, mix(hue.dark, night, 0.5f));
  const Mask body = sheet.mask(core);
  sheet.fill(body, down(box, {hue.middle, mix(hue.middle, hue.dark, 0.55f), hue.dark}));
  // Light falls on the upper edge; a pressed one lies in the shade of its rim.
  if (pressed) {
    // Taking away a copy of the mask that has moved down leaves a strip along the upper edge, and
    // softening the copy makes that strip fade out. Many painters below use this for shadows, and
    // with one pixel and no softening for a lit edge.
    sheet.fill(body.without(body.moved(0, 3).soft(4)), night, 0.7f);
  } else {
    sheet.fill(body.without(body.moved(0, 1)), hue.light, 0.75f);
    const Box top{box.x, box.y + 3, box.width, box.height * 0.45f};
    sheet.fill(body.within(sheet.mask(Path().rect(top.x, top.y, top.width, top.height, 0)).soft(3)),
               down(top, {fade(hue.light, 0.6f), fade(hue.light, 0.1f)}), 0.7f);
    // The same with a copy moved up, which shades the lower edge.
    sheet.fill(body.without(body.moved(0, -2).soft(2)), mix(hue.dark, night, 0.4f), 0.7f);
  }
}

}  // namespace

Look lookOf(std::string_view name) {
  Look look;
  // The seed is taken from the full name, before the folders are cut off, so that equal names in
  // different folders get different grain.
  look.seed = hash(name);
  // Without a slash, rfind gives npos, and adding 1 wraps round to 0, so nothing is removed.
  name.remove_prefix(name.rfind('/') + 1);
  const auto small = [&](std::size_t at) { return at < name.size() && name[at] >= 'a' && name[at] <= 'z'; };
  const auto has = [&](std::initializer_list<std::string_view> words) {
    return std::any_of(words.begin(), words.end(), [&](std::string_view word) {
      // Only the last occurrence is tested. A word must not follow a small letter unless it starts
      // with a capital, nor be followed by a small letter. So "red" is found in "redDisabled" but
      // not in "bored".
      const std::size_t at = name.rfind(word);
      // "redDisabled" begins its words with capitals.
      const bool begins = at == 0 || !small(at - 1) || word.front() < 'a';
      return at != name.npos && begins && !small(at + word.size());
    });
  };
  // There is no break, so the last matching hue in the table stays. The two other spellings below
  // override whatever was found.
  for (const Hue& hue : hues) {
    if (has({hue.name})) look.hue = hue.name;
  }
  if (has({"grey"})) look.hue = "gray";
  if (has({"yel"})) look.hue = "yellow";
  // The groups are tested in order and the first match wins: a name with both "sel" and "down" is
  // selected. "gray" and "grey" set the hue and also make the part disabled.
  if (has({"disabled", "Disabled", "disable", "disa", "offline", "gray", "grey", "lost"})) {
    look.state = Look::Disabled;
  } else if (has({"sel", "select", "selected", "Selected", "current", "pitch"})) {
    look.state = Look::Selected;
  } else if (has({"press", "pressed", "tapped", "down", "deep"})) {
    look.state = Look::Pressed;
  }
  return look;
}

// A dark plate, slightly transparent, with cut corners. A small one gets narrower notches and gaps
// and a lighter shading, so that its middle stays even.
void panel(Sheet& sheet, const Look& look) {
  const Box box = whole(sheet).in(0.5f);
  const bool tiny = small(sheet);
  const float notch = tiny ? 4 : 9;
  const Path outer = plaque(box, notch), inner = plaque(box.in(1.6f), notch);
  const Mask body = sheet.mask(outer);
  const Hue hue = hueOf(look.hue, "black");
  // Without a hue the plate has fixed dark inks. With one, the hue is mixed into dark ink, so that
  // it tints the plate but keeps it dark enough for pale text.
  const Ink top = look.hue.empty() ? ink(0x2b343b) : mix(ink2, hue.middle, 0.55f);
  const Ink bottom = look.hue.empty() ? ink(0x1b2126) : mix(night, hue.dark, 0.6f);
  sheet.fill(body, down(box, {fade(top, 0.95f), fade(bottom, 0.95f)}));
  grain(sheet, body, look.seed, 0.09f);
  // A blurred mask is weaker near its edge, so taking it away from the sharp one leaves a shade
  // that fades inwards.
  sheet.fill(body.without(body.soft(tiny ? 5.0f : 14.0f)), night, 0.5f, Sheet::Inside);
  rim(sheet, outer, inner, box, look.state == Look::Selected ? 1 : 0.8f);
  const float gap = tiny ? 3.2f : 5;
  sheet.fill(between(plaque(box.in(gap), notch), plaque(box.in(gap + 0.9f), notch)), bronze3, 0.35f);
  // The ornament starts 9 pixels in and is 15 wide, so it needs 24 pixels at each corner.
  if (!tiny) corners(sheet, fret(15, 1.4f).moved({9, 9}), box, bronze3, 0.55f);
}

// Built like panel, but light and opaque, with round corners instead of notches. The hue only
// tints the paper by about a third, so that dark text stays readable on it.
void paperPanel(Sheet& sheet, const Look& look) {
  const Box box = whole(sheet).in(0.5f);
  const bool tiny = small(sheet);
  const Path outer = rounded(box, tiny ? 4 : 6), inner = rounded(box.in(1.5f), tiny ? 3 : 5);
  const Mask body = sheet.mask(outer);
  const Hue hue = hueOf(look.hue, "white");
  const Ink tint = look.hue.empty() ? paper2 : mix(paper2, hue.middle, 0.35f);
  sheet.fill(body, down(box, {mix(paper, tint, 0.25f), mix(paper, tint, 0.6f), tint}));
  grain(sheet, body, look.seed, 0.13f);
  sheet.fill(body.without(body.soft(tiny ? 5.0f : 22.0f)), ink(0x8a6233), tiny ? 0.45f : 0.6f);
  sheet.fill(between(outer, inner), bronze2, 0.95f);
  const float gap = tiny ? 3 : 6;
  sheet.fill(between(rounded(box.in(gap), 3), rounded(box.in(gap + 0.9f), 3)), bronze2, 0.45f);
  if (!tiny) corners(sheet, fret(16, 1.5f).moved({10, 10}), box, bronze2, 0.6f);
}

void window(Sheet& sheet, const Look& look) {
  const Box box = whole(sheet).in(1);
  const Hue hue = hueOf(look.hue, "black");
  const Path outer = plaque(box, 10), inner = plaque(box.in(3), 10);
  const Mask body = sheet.mask(outer);
  const Ink top = look.hue.empty() ? ink(0x2c353c) : mix(ink2, hue.dark, 0.6f);
  sheet.fill(body, down(box, {top, ink(0x1d242a), ink(0x171c21)}));
  grain(sheet, body, look.seed, 0.1f);
  // The head of the window holds its title, under a beam.
  const Ink cloth = look.hue.empty() ? jade1 : hue.dark;
  // The head takes 45 pixels, or 40 percent of a low window, and the beam is the top 18 percent of
  // that. For a box 400 high the beam is 8.1 and the head 36.9.
  const float headEnd = std::min(45.0f, box.height * 0.4f), beamEnd = headEnd * 0.18f;
  const Box head{box.x, box.y + beamEnd, box.width, headEnd - beamEnd};
  // Clipped to the body, because a plain rectangle would stick out of the notched corners.
  sheet.fill(
      body.within(sheet.mask(rounded(head, 0))),
      down(head, {mix(cloth, look.hue.empty() ? jade2 : hue.middle, 0.45f), cloth, mix(cloth, night, 0.6f)}));
  const Box beam{box.x, box.y, box.width, beamEnd};
  sheet.fill(body.within(sheet.mask(rounded(beam, 0))), down(beam, {bronze2, bronze1}));
  sheet.fill(Path().rect(box.x + 4, head.y, box.width - 8, 1.2f), bronze3, 0.9f);
  sheet.fill(Path().rect(box.x + 4, head.y + head.height, box.width - 8, 1.6f), bronze3, 0.9f);
  // Comes after the head and the beam, so that they darken towards the edges together with the
  // rest.
  sheet.fill(body.without(body.soft(16)), night, 0.55f);
  sheet.fill(between(outer, inner), bronze1);
  rim(sheet, outer, inner, box);
  sheet.fill(between(plaque(box.in(6), 9), plaque(box.in(7), 9)), bronze3, 0.5f);
  // Metal on the corners.
  const Path fitting = Path::read("M0 10 Q8 8 10 0 L26 0 Q24 6 18 7 Q20 12 14 14 Q12 20 7 18 Q6 24 0 26 Z");
  const Spot right{box.x + box.width, 0}, lower{0, box.y + box.height};
  // The pieces are mirrored here, not by corners, because solid works out relief for one path at a
  // time and corners takes a flat tone.
  for (const Path& piece :
       {fitting.moved(box.corner()), fitting.scaled(-1, 1).moved({right.x, box.y}),
        fitting.scaled(1, -1).moved({box.x, lower.y}), fitting.scaled(-1, -1).moved({right.x, lower.y})}) {
    solid(sheet, piece, stuff("bronze"), 1);
  }
  // Each rivet is a dark spot with a smaller bright one on top, 0.4 nearer to its corner.
  corners(sheet, Path().ellipse({11, 11}, 2.2f, 2.2f), box, bronze1);
  corners(sheet, Path().ellipse({10.6f, 10.6f}, 1.2f, 1.2f), box, bronze4);
}

void shade(Sheet& sheet, const Look& look) {
  // Fades out to both sides, so that it suits any ground and width.
  const Box box = whole(sheet);
  const Ink base = look.hue.empty() ? night : hueOf(look.hue, "black").dark;
  // The sides stay clear and the middle half has an even 0.78. All stops are fractions of the
  // width, so wide and narrow strips look alike.
  const Tone tone(
      Tone::Along, {0, 0}, {box.width, 0},
      {{0.0f, fade(base, 0)}, {0.25f, fade(base, 0.78f)}, {0.75f, fade(base, 0.78f)}, {1.0f, fade(base, 0)}});
  sheet.fill(rounded(box, 0), tone);
  const Tone thread(Tone::Along, {0, 0}, {box.width, 0},
                    {{0.05f, fade(bronze3, 0)},
                     {0.35f, fade(bronze3, 0.8f)},
                     {0.65f, fade(bronze3, 0.8f)},
                     {0.95f, fade(bronze3, 0)}});
  sheet.fill(rounded({0, 0, box.width, 1}, 0), thread);
  sheet.fill(rounded({0, box.height - 1, box.width, 1}, 0), thread);
}

// A ribbon that starts in a knot at the left and fades out to the right. The knot is painted last
// and covers the ribbon's blunt beginning.
void lace(Sheet& sheet) {
  const Box box = whole(sheet);
  const Spot knot{box.height * 0.44f, box.height / 2};
  const auto fading = [&](Ink colour) {
    return Tone(Tone::Along, {0, 0}, {box.width, 0}, {{0.6f, colour}, {1.0f, fade(colour, 0)}});
  };
  // The rectangle is as wide as the sheet but starts at the knot, so it runs over the right edge.
  // The tone, measured from 0, has faded to nothing by then.
  sheet.fill(Path().rect(knot.x, 3, box.width, box.height - 6), fading(mix(jade1, jade2, 0.25f)));
  for (const float y : {3.0f, box.height - 4.5f})
    sheet.fill(Path().rect(knot.x, y, box.width, 1.5f), fading(bronze3));
  // The knot is drawn for a height of 40 and grows with the sheet, while the ribbon's margins are
  // fixed pixels.
  const float unit = box.height / 40;
  Path petals;
  for (const Spot way : {Spot{1, 0}, {0, 1}, {-1, 0}, {0, -1}})
    petals.ellipse(knot + Spot{way.x * 8, way.y * 11} * unit, 8 * unit, 8 * unit);
  solid(sheet, petals, stuff("bronze"), 0.8f);
  // The square is centred on the origin, turned there, and only then scaled and moved; turning it
  // later would swing it away from the knot.
  solid(sheet, Path().rect(-7, -7, 14, 14, 1.4f).turned(45).scaled(unit, unit).moved(knot), stuff("jade"),
        0.8f);
}

// An even dark veil over the whole sheet, less than half as strong for gray.
void mask(Sheet& sheet, const Look& look) {
  sheet.fill(rounded(whole(sheet), 0), night, look.hue == "gray" ? 0.3f : 0.7f);
}

// A hollow: the shade under its upper edge makes it look sunk in, where a button has a lit line.
// Selection only brightens the rim.
void slot(Sheet& sheet, const Look& look) {
  const Box box = whole(sheet).in(0.5f);
  const float radius = std::min(box.width, box.height) * 0.1f;
  const Path outer = rounded(box, radius), inner = rounded(box.in(1.5f), radius);
  const Mask body = sheet.mask(inner);
  sheet.fill(outer, night);
  sheet.fill(body, down(box, {ink(0x1a2024), ink(0x2a3238)}));
  sheet.fill(body.without(body.moved(0, 2).soft(6)), night, 0.85f);
  rim(sheet, outer, inner, box, look.state == Look::Selected ? 1 : 0.55f);
}

void itemFrame(Sheet& sheet, const Look& look) {
  const Hue hue = hueOf(look.hue, look.state == Look::Selected ? "gold" : "white");
  // Measures are given for a side of 64. At 128 pixels the unit is 2, the radius 12 and the metal
  // 3.8 wide.
  const float unit = std::min(sheet.width(), sheet.height()) / 64.0f;
  const Box box = whole(sheet).in(0.5f);
  const float radius = 6 * unit, wide = 1.9f * unit;
  const Path inner = rounded(box.in(wide), radius - wide / 2);
  // A breath of the colour rises from below, so that the quality shows at a glance.
  const Mask body = sheet.mask(inner);
  // The upper part is left unpainted, so that the item or its ground shows through. The colour
  // starts at 55 percent of the height and reaches 45 percent opacity at the bottom.
  sheet.fill(body, Tone(Tone::Along, box.corner(), box.below(),
                        {{0.55f, fade(hue.middle, 0)}, {1.0f, fade(hue.middle, 0.45f)}}));
  sheet.fill(body.without(body.soft(4 * unit)), hue.light, 0.3f);
  // The dark ring is wider than the bright one that follows, so a dark line of about 0.7 pixels is
  // left outside of the metal and one of 0.8 inside.
  sheet.fill(between(rounded(box, radius), rounded(box.in(wide + 0.8f), radius - wide / 2)), night, 0.9f);
  const Ink bright = mix(hue.light, ink(0xffffff), 0.4f);
  sheet.fill(between(rounded(box.in(0.7f), radius), inner),
             down(box, {bright, hue.light, hue.middle, mix(hue.middle, hue.light, 0.4f)}));
  const Path stud = Path::read("M2 0 L10 0 Q6.5 2 5 5 Q2 6.5 0 10 L0 2 Q0 0 2 0 Z").scaled(unit, unit);
  corners(sheet, stud.moved({0.7f, 0.7f}), box, down(box, {bright, mix(hue.light, hue.middle, 0.3f)}));
}

// The radius comes from the height alone, so the sheet should be at least as wide as it is high.
void disc(Sheet& sheet) {
  const Box box = whole(sheet).in(1);
  const Spot centre{box.x + box.width / 2, box.y + box.height / 2};
  const float radius = box.height / 2;
  const Path outer = Path().ellipse(centre, radius, radius);
  sheet.fill(outer, around(centre, radius, {paper, paper, paper2, paper3}));
  rim(sheet, outer, Path().ellipse(centre, radius - 3.5f, radius - 3.5f), box);
}

void hoop(Sheet& sheet) {
  const Box box = whole(sheet);
  // The ring sits at the right end, and extra width leaves room for the cloud on its left. The
  // cloud is drawn for a radius of 42: a sheet of 120 by 86 gives just that, with the ring's
  // centre at 77.
  const float radius = box.height / 2 - 1, unit = radius / 42;
  const Spot centre{box.width - box.height / 2, box.height / 2};
  solid(sheet, Path().ring(centre, radius, radius - 5 * unit), stuff("bronze"), 0.8f);
  // A square sheet has no room beside the ring and gets no cloud.
  if (box.width <= box.height) return;
  const Path cloud = Path::read(
      "S2 5 5 3:14 40 1 35 -7 25 -8 15 -2 11 2 16 -2 19 S2 4 4 2.5:0 -21 -6 -12 -9 -3 -6 4 -1 2 -3 -2");
  solid(sheet, cloud.scaled(unit, unit).moved({centre.x - radius, centre.y}), stuff("jade"), 0.8f);
}

void mount(Sheet& sheet) {
  const Box box = whole(sheet).in(1);
  // A picture frame with an opening that stays unpainted. Its band is 14 pixels wide, with a metal
  // edge of 2.5 pixels on both the outer and the inner side.
  const Path outer = plaque(box, 5), opening = rounded(box.in(14), 2);
  sheet.fill(between(outer, opening), mix(cinnabar1, bronze1, 0.6f));
  rim(sheet, outer, plaque(box.in(2.5f), 5), box);
  rim(sheet, rounded(box.in(11.5f), 3), opening, box);
  corners(sheet, fret(22, 2.4f).moved({5.5f, 5.5f}), box, down(box, {bronze4, bronze3}));
}

void button(Sheet& sheet, const Look& wanted) {
  Look look = wanted;
  if (look.hue == "blue") look.hue = "navy";  // its captions are pale
  // Leaves 2 pixels at the sides, 1.5 above and 3.5 below, where the shadow falls. A pressed
  // button moves down by 1.5 into that space, and its clouds move with it.
  const Box box = {2, 1.5f, static_cast<float>(sheet.width()) - 4, static_cast<float>(sheet.height()) - 5};
  const Hue hue = stateOf(look, "jade");
  // A low button gets shallower corners: at a height of 25 for the box the notch is 4.5.
  const float notch = std::min(7.0f, box.height * 0.18f);
  knob(sheet, look, hue, look.state == Look::Pressed ? Box{box.x, box.y + 1.5f, box.width, box.height} : box,
       [&](const Box& b) { return plaque(b, notch); });
  // The clouds are left out unless both measures are large enough, since stretching would distort
  // them.
  if (sheet.width() < 100 || sheet.height() < 48) return;
  // A small cloud at both ends. Smaller buttons are made to be stretched.
  const float middle = box.y + box.height / 2 + (look.state == Look::Pressed ? 1.5f : 0);
  const Path curl = Path::read("S1.8 1.6 1:0 0 4 -4 8 -2 7 2 4 1 S1.8 1.2:0 0 4 5 9 4");
  const Ink metal = look.state == Look::Disabled ? ink(0x9aa2a5) : mix(bronze4, hue.light, 0.3f);
  sheet.fill(curl.moved({box.x + 8, middle}), metal, 0.75f);
  sheet.fill(curl.scaled(-1, 1).moved({box.x + box.width - 8, middle}), metal, 0.75f);
}

void roundButton(Sheet& sheet, const Look& look) {
  // Takes the largest square in the middle of the sheet. With 80 by 60 the side is 60, and the
  // button is 56 by 55, starting at 12 from the left.
  const auto side = static_cast<float>(std::min(sheet.width(), sheet.height()));
  const Box box = {(static_cast<float>(sheet.width()) - side) / 2 + 2,
                   (static_cast<float>(sheet.height()) - side) / 2 + 1.5f, side - 4, side - 5};
  knob(sheet, look, stateOf(look, "black"), box, [](const Box& b) {
    return Path().ellipse({b.x + b.width / 2, b.y + b.height / 2}, b.width / 2, b.height / 2);
  });
}

void tab(Sheet& sheet, const Look& look) {
  const bool selected = look.state == Look::Selected;
  // The hue of the look counts for a selected tab only; the others are dark grey whatever was
  // asked for, so that the chosen one stands out.
  const Hue hue = selected ? hueOf(look.hue, "jade") : greyed(hueOf("black", ""));
  const Box box = whole(sheet).in(1);
  const Path outer = plaque(box, 5), inner = plaque(box.in(2), 5);
  const Mask body = sheet.mask(inner);
  sheet.fill(outer, night, 0.9f);
  if (selected) {
    sheet.fill(body, down(box, {mix(hue.middle, hue.light, 0.35f), hue.middle, hue.dark}));
    sheet.fill(body.without(body.moved(0, 1)), jade4, 0.5f);
    // A lit line along the lower edge.
    const float foot = box.y + box.height - 5;
    const Tone lit(Tone::Along, {0, 0}, {box.width, 0},
                   {{0.1f, fade(bronze4, 0)}, {0.5f, bronze4}, {0.9f, fade(bronze4, 0)}});
    // The glow is a bar blurred by 7 and clipped to the body, or it would spill over the rim. The
    // sharp line goes on top of it.
    sheet.fill(body.within(sheet.mask(Path().rect(0, foot - 8, box.width, 10)).soft(7)), lit, 0.35f);
    sheet.fill(Path().rect(box.x, foot, box.width, 1.4f), lit, 0.9f);
  } else {
    sheet.fill(body, down(box, {ink(0x333c43), ink(0x20272c)}));
  }
  rim(sheet, outer, inner, box, selected ? 1 : 0.45f);
}

void sideTab(Sheet& sheet, const Look& look) {
  const bool selected = look.state == Look::Selected;
  const Hue hue = hueOf(look.hue, selected ? "jade" : "blue");
  // Room is kept on the right for the point of a selected tab. Its board ends 7.5 pixels before
  // the sheet's edge and the point is 7.1 long, so it just fits; changing one of these numbers
  // means changing the others.
  const Box all = whole(sheet), box{selected ? 3.5f : 1, 4, all.width - 11, all.height - 9};
  const float middle = box.y + box.height / 2;
  // Gives the outline shrunk by a distance, point included, so that frame and body come from one
  // drawing. The point reaches 2 pixels into the board, which hides the seam between them.
  const auto shape = [&](float in) {
    const Path board = plaque(box.in(in), 6);
    if (!selected) return sheet.mask(board);
    const float edge = box.x + box.width - in, half = 9.5f - in * 0.4f;
    return sheet.mask(Path(board).polygon({{edge - 2, middle - half},
                                           {edge, middle - half},
                                           {edge + half * 0.75f, middle},
                                           {edge, middle + half},
                                           {edge - 2, middle + half}}));
  };
  const Mask outer = shape(0), body = shape(selected ? 2.2f : 1.5f);
  sheet.fill(outer.moved(0, 2).soft(2), night, 0.7f);
  sheet.fill(outer.grown(0.8f), night, 0.9f);
  // The metal fills the whole outline, and the body that follows leaves only its edge visible, 2.2
  // pixels wide if selected and otherwise 1.5.
  sheet.fill(outer, down(box, {bronze4, bronze3, bronze2}), selected ? 1 : 0.5f);
  if (selected) {
    sheet.fill(body, down(box, {hue.middle, mix(hue.middle, hue.dark, 0.45f), hue.dark}));
    sheet.fill(body, around({box.width / 2, box.y}, box.width * 0.6f, {hue.light, fade(hue.light, 0)}), 0.6f);
  } else {
    sheet.fill(body, down(box, {mix(ink2, hue.middle, 0.25f), mix(ink1, hue.dark, 0.4f),
                                mix(night, hue.dark, 0.25f)}));
  }
  sheet.fill(body.without(body.soft(6)), night, 0.5f);
  sheet.fill(body.without(body.moved(0, 1)), hue.light, selected ? 0.8f : 0.3f);

  // Two threads frame the caption, each with a bead in its middle.
  const float centre = box.x + box.width / 2, strength = selected ? 0.9f : 0.3f;
  const Ink metal = selected ? bronze4 : bronze3;
  const Tone thread =
      along({box.x + 8, 0}, {box.x + box.width - 8, 0}, {fade(metal, 0), metal, fade(metal, 0)});
  // The threads lie 9.5 pixels from the upper and lower edges, so the caption has the space
  // between them. They fade out 8 pixels before the sides.
  for (const float y : {box.y + 9.5f, box.y + box.height - 9.5f}) {
    sheet.fill(Path().rect(box.x, y - 0.5f, box.width, 1), thread, strength);
    if (selected)
      sheet.fill(Path().polygon({{centre - 4, y}, {centre, y - 3}, {centre + 4, y}, {centre, y + 3}}), metal);
  }
}

void rowTab(Sheet& sheet, const Look& look) {
  const Box all = whole(sheet), box{4, 1, all.width - 8, all.height - 2};
  const Path outer = rounded(box, 3);
  sheet.fill(outer, down(box, {ink(0x101418), ink(0x181e24)}), 0.9f);
  // A row that is not selected ends here, with its dark ground and a faint line around it.
  if (look.state != Look::Selected) return sheet.fill(between(outer, rounded(box.in(1), 2)), ink3, 0.5f);
  const Hue hue = hueOf(look.hue, "jade");
  sheet.fill(outer, along(box.corner(), {all.width, box.y}, {fade(hue.dark, 0.5f), fade(hue.middle, 0.7f)}));
  sheet.fill(between(outer, rounded(box.in(1), 2)), bronze3, 0.8f);
  const Spot tip{box.x + box.width - 5, all.height / 2};
  // An arrowhead with a notched back, pointing right. Its tip lies 5 pixels inside of the box.
  sheet.fill(Path().polygon({tip + Spot{-7, -6}, tip, tip + Spot{-7, 6}, tip + Spot{-5, 0}}), bronze4);
}

// Draws the sunken box alone, without a tick, and the state only weakens the rim when disabled.
void checkBox(Sheet& sheet, const Look& look) {
  const Box box = whole(sheet).in(1.5f);
  const Path outer = rounded(box, 4), inner = rounded(box.in(2.2f), 3);
  const Mask body = sheet.mask(inner);
  sheet.fill(outer, night);
  sheet.fill(body, down(box, {ink(0x161b1f), ink(0x2b343a)}));
  sheet.fill(body.without(body.moved(0, 2).soft(4)), night, 0.8f);
  rim(sheet, outer, inner, box, look.state == Look::Disabled ? 0.35f : 0.95f);
}

void thumb(Sheet& sheet, const Look& look) {
  const Box box = {1.5f, 1, static_cast<float>(sheet.width()) - 3, static_cast<float>(sheet.height()) - 4};
  // Half of the shorter side makes both ends round, so a square sheet gives nearly a disc and a
  // long one a pill.
  const float radius = std::min(box.width, box.height) / 2;
  knob(sheet, look, stateOf(look, "jade"), box, [&](const Box& b) { return rounded(b, radius); });
}

void closeCross(Sheet& sheet, const Look& look) {
  // The look is passed on with red put in for a missing hue, because roundButton would choose
  // black.
  roundButton(sheet, {look.state, look.hue.empty() ? "red" : look.hue, look.seed});
  const float unit = static_cast<float>(std::min(sheet.width(), sheet.height())) / 48;
  // One pixel above the sheet's middle, which is where roundButton has its centre. If the margins
  // there change, this must follow.
  const Spot centre{static_cast<float>(sheet.width()) / 2, static_cast<float>(sheet.height()) / 2 - 1};
  const Path cross =
      Path::read("S4 5.6 3.4:-8 -8 0 0 8 9 S3.4 5.4 4:8 -9 0 0 -9 8").scaled(unit, unit).moved(centre);
  shadow(sheet, cross, 1.5f, 1, 0.7f);
  sheet.fill(cross, look.state == Look::Disabled
                        ? ink(0xb9bfc1)
                        : along({0, centre.y - 9 * unit}, {0, centre.y + 9 * unit}, {paper, bronze4}));
}

void arrow(Sheet& sheet, const Look& look, std::string_view name) {
  const auto has = [&](std::string_view word) { return name.find(word) != std::string_view::npos; };
  // Any occurrence within the name counts, and the tests run in order, so a name with both "left"
  // and "up" points left. Without any of these words the arrow points right, as it is drawn.
  const float turn = has("left") || has("return") || has("back") ? 180
                     : has("up")                                 ? -90
                     : has("down")                               ? 90
                                                                 : 0;
  const float unit = static_cast<float>(std::min(sheet.width(), sheet.height())) / 48;
  const Spot centre{static_cast<float>(sheet.width()) / 2, static_cast<float>(sheet.height()) / 2};
  // Drawn around the origin for a side of 48, so it is turned and scaled before it is moved to the
  // centre.
  const Path head = Path::read("M-13 -18 Q-4 -15 18 0 Q-4 15 -13 18 Q-6 8 -6 0 Q-6 -8 -13 -18 Z")
                        .turned(turn)
                        .scaled(unit, unit)
                        .moved(centre);
  shadow(sheet, head, 2, 2, 0.6f);
  const Hue hue = stateOf(look, "gold");
  solid(sheet, head, {hue.light, hue.middle, hue.dark, 0.8f}, 1.4f);
}

void dot(Sheet& sheet, const Look& look) {
  const float side = static_cast<float>(std::min(sheet.width(), sheet.height()));
  const Spot centre{static_cast<float>(sheet.width()) / 2, static_cast<float>(sheet.height()) / 2};
  const Hue hue = hueOf(look.hue, "red");
  // The pale disc shows as a ring around the core. With a side of 50 the radii are 21 and 17,
  // which leaves 4 pixels of it.
  const Path disc = Path().ellipse(centre, side * 0.42f, side * 0.42f);
  sheet.fill(disc, paper);
  const Path core = Path().ellipse(centre, side * 0.34f, side * 0.34f);
  // Red gets a hotter tone mixed in. For the other hues warm is their own middle, so the second
  // ink of the gradient stays unchanged.
  const Ink warm = hue.name == "red" ? ink(0xf04a2a) : hue.middle;
  sheet.fill(core, around(centre + Spot{-side * 0.12f, -side * 0.14f}, side * 0.52f,
                          {mix(hue.light, ink(0xffffff), 0.3f), mix(hue.middle, warm, 0.7f),
                           mix(hue.dark, warm, 0.3f)}));
}
// A sunken groove without a lit or shaded edge. The radius stops at 9.5, so broad tracks keep
// straight sides, and the look has no influence.
void track(Sheet& sheet, const Look&) {
  const Box box = whole(sheet).in(0.5f);
  const float radius = std::min({box.width / 2, box.height / 2, 9.5f});
  const Path outer = rounded(box, radius), inner = rounded(box.in(1.5f), radius);
  const Mask body = sheet.mask(inner);
  sheet.fill(outer, night);
  sheet.fill(body, down(box, {ink(0x0f1316), ink(0x272f35)}));
  rim(sheet, outer, inner, box, 0.8f);
}

void bar(Sheet& sheet, const Look& look) {
  const Box box = whole(sheet);
  Look own = look;
  // A pressed look means a deeper colour here, not a sunken part. It is therefore kept from
  // stateOf, and the tones are moved down by hand below.
  if (own.state == Look::Pressed) own.state = Look::Normal;
  Hue hue = stateOf(own, "jade");
  if (look.state == Look::Pressed)
    hue = {hue.name, hue.middle, mix(hue.middle, hue.dark, 0.5f), hue.dark};  // "deep"
  // The gradient runs across the bar, not along it, so that the bar looks round. Heights up to one
  // and a half times the width still count as lying.
  const bool upright = box.height > box.width * 1.5f;
  const float radius = std::min({box.width / 2, box.height / 2, 5.0f});
  const Mask body = sheet.mask(rounded(box, radius));
  const Spot end = upright ? Spot{box.width, 0} : Spot{0, box.height};
  sheet.fill(body, Tone(Tone::Along, {0, 0}, end,
                        {{0.0f, hue.middle},
                         {0.28f, mix(hue.light, ink(0xffffff), 0.25f)},
                         {0.5f, mix(hue.middle, hue.light, 0.4f)},
                         {1.0f, hue.dark}}));
}

void line(Sheet& sheet, const Look& look) {
  const Box box = whole(sheet);
  const bool upright = box.height > box.width;
  // Everything below is worked out along the longer side, so upright and lying lines share one set
  // of rules.
  const float length = upright ? box.height : box.width, thick = upright ? box.width : box.height;
  const Ink metal = look.hue.empty() ? bronze3 : hueOf(look.hue, "gold").light;
  const auto fading = [&](float strength) {
    return Tone(Tone::Along, {0, 0}, upright ? Spot{0, length} : Spot{length, 0},
                {{0.0f, fade(metal, 0)},
                 {0.3f, fade(metal, strength)},
                 {0.7f, fade(metal, strength)},
                 {1.0f, fade(metal, 0)}});
  };
  // The stripe is 1.5 pixels thick, or as thick as the sheet if that is less; the rest of the
  // sheet stays empty.
  const float middle = thick / 2, half = std::min(0.75f, thick / 2);
  const auto stripe = [&](float from, float size) {
    return upright ? Path().rect(from, 0, size, length) : Path().rect(0, from, length, size);
  };
  sheet.fill(stripe(middle - half, 2 * half), fading(0.95f));
  // From a thickness of 8 on there is room for a diamond in the middle. It reaches 3.5 pixels each
  // way there and grows to no more than 6.
  if (thick >= 8) {
    const Spot centre = upright ? Spot{middle, length / 2} : Spot{length / 2, middle};
    const float d = std::min(thick / 2 - 0.5f, 6.0f);
    sheet.fill(Path().polygon(
                   {centre + Spot{-d, 0}, centre + Spot{0, -d}, centre + Spot{d, 0}, centre + Spot{0, d}}),
               metal);
  }
}

void corner(Sheet& sheet) {
  const float right = whole(sheet).width;
  // Made for an upper right corner: the pattern is first set 4 pixels in from the left, then
  // mirrored, so that it ends 4 pixels before the right edge.
  const Path drawing = fret(15, 2).moved({4, 4}).scaled(-1, 1).moved({right, 0});
  shadow(sheet, drawing, 1, 1, 0.7f);
  sheet.fill(drawing, along({right, 0}, {right - 20, 20}, {bronze4, bronze3}));
}

void flourish(Sheet& sheet) {
  const Box box = whole(sheet);
  // All lengths hang on a quarter of the height. At 20 pixels d is 5, the gem's centre lies 10
  // from the right edge, and the curl's another 10 before that.
  const float middle = box.height / 2, d = box.height / 4;
  const Spot gem{box.width - 2 * d, middle}, curl{gem.x - 2 * d, middle};
  // The stem and both curls start thin and thicken towards the gem, and they join one path with
  // it, so the gradient runs through the whole ornament.
  Path drawing = Path().stroke({{0, middle}, curl}, {0.4f, 2.2f});
  for (const float side : {-1.0f, 1.0f})
    drawing.stroke({curl + Spot{-7 * d, 0}, curl + Spot{-3 * d, side * d * 0.5f},
                    curl + Spot{-d * 0.6f, side * d * 1.4f}, curl + Spot{d * 0.3f, side * d * 0.9f},
                    curl + Spot{-d * 0.4f, side * d * 0.6f}},
                   {0.4f, 2, 1});
  drawing.polygon({gem + Spot{-d, 0}, gem + Spot{0, -d}, gem + Spot{d, 0}, gem + Spot{0, d}});
  sheet.fill(drawing, along({0, 0}, {box.width, 0}, {fade(bronze2, 0.2f), bronze3, bronze4}));
}

void titlePlate(Sheet& sheet, const Look& look) {
  const Box all = whole(sheet);
  const Box box = {1, 1, all.width - 2, all.height - 4};
  const Hue hue = hueOf(look.hue, "red");
  // The pointed ends take up to half the height each, but no more than a sixth of the width, so
  // short plates keep room for the title.
  const float tip = std::min(box.height * 0.5f, box.width / 6), middle = box.y + box.height / 2;
  // Gives the outline shrunk by a distance. The points move in by 1.6 times as much as the long
  // edges, since at a sharp point an equal shift would leave the rim too thin.
  const auto shape = [&](float in) {
    return Path()
        .move({box.x + in * 1.6f, middle})
        .curve({box.x + tip * 0.8f, middle - in * 0.2f}, {box.x + tip, box.y + in})
        .line({box.x + box.width - tip, box.y + in})
        .curve({box.x + box.width - tip * 0.8f, middle - in * 0.2f}, {box.x + box.width - in * 1.6f, middle})
        .curve({box.x + box.width - tip * 0.8f, middle + in * 0.2f},
               {box.x + box.width - tip, box.y + box.height - in})
        .line({box.x + tip, box.y + box.height - in})
        .curve({box.x + tip * 0.8f, middle + in * 0.2f}, {box.x + in * 1.6f, middle});
  };
  shadow(sheet, shape(0), 2, 1, 0.6f);
  sheet.fill(sheet.mask(shape(0)).grown(0.7f), night);
  const Mask body = sheet.mask(shape(2));
  sheet.fill(body, down(box, {hue.middle, mix(hue.middle, hue.dark, 0.6f), hue.dark}));
  sheet.fill(body.without(body.moved(0, 1)), hue.light, 0.6f);
  rim(sheet, shape(0), shape(2), box);
  sheet.fill(between(shape(4), shape(4.9f)), bronze4, 0.55f);
}

void banner(Sheet& sheet, const Look& look) {
  const Box box = whole(sheet);
  const Hue hue = hueOf(look.hue, "red");
  // For 400 by 50 the tail is 40 and the fold 22. The tails reach below the cloth by the width of
  // the fold.
  const float w = box.width, h = box.height, tail = std::min(w * 0.12f, h * 0.8f), fold = tail * 0.55f;
  const Path ends = Path()
                        .polygon({{0, h * 0.26f},
                                  {tail + fold, h * 0.26f},
                                  {tail + fold, h * 0.95f},
                                  {0, h * 0.95f},
                                  {tail * 0.4f, h * 0.6f}})
                        .polygon({{w, h * 0.26f},
                                  {w - tail - fold, h * 0.26f},
                                  {w - tail - fold, h * 0.95f},
                                  {w, h * 0.95f},
                                  {w - tail * 0.4f, h * 0.6f}});
  // The tails are painted before the cloth, in darker tones, so that they seem to run behind it.
  solid(sheet, ends, {hue.middle, hue.dark, mix(hue.dark, night, 0.4f), 0.3f}, 0.8f);
  const Path cloth = Path()
                         .move({tail, h * 0.1f})
                         .curve({w / 2, h * -0.04f}, {w - tail, h * 0.1f})
                         .line({w - tail, h * 0.78f})
                         .curve({w / 2, h * 0.64f}, {tail, h * 0.78f});
  shadow(sheet, cloth, 2, 3, 0.5f);
  solid(sheet, cloth, {hue.light, hue.middle, hue.dark, 0.3f}, 0.8f);
  // Both threads follow the arched edges of the cloth, a little inside of them.
  sheet.fill(Path().stroke({{tail + 3, h * 0.16f}, {w / 2, h * 0.095f}, {w - tail - 3, h * 0.16f}}, {1.2f}),
             bronze4, 0.8f);
  sheet.fill(Path().stroke({{tail + 3, h * 0.71f}, {w / 2, h * 0.645f}, {w - tail - 3, h * 0.71f}}, {1.2f}),
             bronze4, 0.8f);
}

void crest(Sheet& sheet) {
  // Drawn for 260 × 40, from the middle of the lower edge; the left half mirrors the right.
  const Box box = whole(sheet);
  // Reads a half drawn to the right of the middle with y negative upwards, adds its mirror image,
  // and moves both to the middle of the lower edge. Width and height are scaled separately, so
  // other proportions stretch the crest.
  const auto both = [&](std::string_view half) {
    const Path right = Path::read(half).scaled(box.width / 260, box.height / 40);
    return Path(right).add(right.scaled(-1, 1)).moved({box.width / 2, box.height});
  };
  const Stuff& bronze = stuff("bronze");
  // The clouds go from the outermost to the middle one, each overlapping the last. The middle one
  // starts at x = -1, so its halves overlap and leave no seam.
  for (const char* cloud : {"M60 -5 L60 -15 Q70 -23 82 -15 Q94 -19 101 -12 Q114 -10 128 -15 Q122 -5 104 -5 Z",
                            "M34 -5 L34 -20 Q46 -30 58 -21 Q72 -21 72 -11 Q72 -5 64 -5 Z",
                            "M-1 -5 L-1 -38 Q10 -38 16 -30 Q30 -33 34 -23 Q45 -21 44 -12 Q43 -5 34 -5 Z"})
    solid(sheet, both(cloud), bronze, 1);
  sheet.fill(both("S0.8 1.8 1:17 -27 27 -26 30 -19 25 -16 22 -20 S0.8 1.8 1:28 -9 37 -10 38 -15 34 -17 "
                  "S0.8 1.8 1:50 -10 60 -9 64 -14 59 -17 55 -14 S0.8 1.6 0.8:78 -10 88 -12 98 -8 110 -8"),
             bronze1, 0.85f);
  solid(sheet, both("O0 -20 10 10"), stuff("jade"), 1.2f);
}

void glow(Sheet& sheet, const Look& look) {
  const Hue hue = hueOf(look.hue, "gold");
  const auto w = static_cast<float>(sheet.width()), h = static_cast<float>(sheet.height());
  const Spot centre{w / 2, h / 2};
  // A black glow is a shadow.
  const Ink light = hue.name == "black" ? night : mix(hue.light, ink(0xffffff), 0.35f);
  // Dots are overwritten, not blended, so the glow belongs on an empty sheet or at the bottom.
  // What lies outside of the ellipse is left as it was.
  for (int y = 0; y < sheet.height(); ++y) {
    for (int x = 0; x < sheet.width(); ++x) {
      const float dx = (static_cast<float>(x) + 0.5f - centre.x) / centre.x,
                  dy = (static_cast<float>(y) + 0.5f - centre.y) / centre.y;
      const float far = std::sqrt(dx * dx + dy * dy);
      if (far >= 1) continue;
      // Opacity falls from 0.95 in the centre to about 0.36 halfway out and 0 at the edge, where
      // it levels off and shows no rim. The colour is multiplied by it below, as dots require.
      const float a = (1 - far) * (1 - far) * (1 + far) * 0.95f;
      const Ink c = mix(light, hue.name == "black" ? night : hue.middle, std::min(1.0f, far * 1.3f));
      sheet.row(y)[x] = {c.r * a, c.g * a, c.b * a, a};
    }
  }
}

}  // namespace pv::art
