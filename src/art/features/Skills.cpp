// The icons of the martial arts and the life skills, and the pieces of the skill windows.
#include <algorithm>

#include "art/Catalogue.h"
#include "art/items/StillLife.h"
#include "art/painter/Style.h"

namespace pv::art {
namespace {

// One row of the table that paintIcon searches by name. The views point at string literals, so
// they stay valid for the whole run. Names have to be unique, because the search stops at the
// first match and a later duplicate would never be drawn.
struct SkillIcon {
  std::string_view name;
  // Hex colours for ink(). paintIcon derives a third tone between the two by mixing them, so a row
  // needs only the ends of the gradient.
  std::uint32_t light, dark;  // of the ground
  // Coordinates lie in a box of 64 by 64 with its centre at 32 32. paintIcon shrinks that box to
  // fit inside the rim and clips it to the disc, so shapes may run past the circle.
  std::string_view shapes;    // see StillLife.h
};

// clang-format off
constexpr SkillIcon icons[] = {
    {"breath", 0x6cc0a0, 0x123f38,
     "*55glow O32 30 22 22; -70light S.4 2 .4:13 38 11 26 18 16 S.4 2 .4:51 38 53 26 46 16; "
     "teal M13 50 Q16 41 32 42 Q48 41 51 50 Q32 57 13 50 Z; "
     "ivory M26 26 Q32 24 38 26 Q45 32 47 44 L39 46 25 46 17 44 Q19 32 26 26 Z; "
     "=80teal S1.6:27 26 32 34 37 26; skin O32 19 5.6 6.2; brown M26 18 Q26 11 32 11 Q38 11 38 18 Q32 14 26 18 Z O32 9.5 2.6 2.4; "
     "skin O32 43 5 2.6; +glow O32 37 7 7"},
    {"strike", 0xc2a06a, 0x4a3119,
     "*45glow O36 26 20 20; @20 indigo R24 44 17 16 2; ivory R23 42 19 5 2; "
     "skin S5 5 4.4:25 32 23 22 22 15 S5 5 4.4:30 30 29 19 29 11 S5 5 4.4:35 30 36 20 36 12 S4.6 4.6 4:39 33 42 25 43 18; "
     "skin M22 29 Q32 25 42 30 Q42 40 38 43 L27 43 Q22 39 22 29 Z S6 5 4.4:26 40 19 35 15 29; "
     "-40clay S.4 1 .4:26 33 31 35 33 40"},
    {"woodcutter", 0xe2804e, 0x5f1a14,
     "-75glow S.4 5 .4:10 34 16 17 34 8; wood M19 47 L30 45 28 58 20 57 Z M35 45 L46 47 45 57 37 58 Z; =40brown grain; "
     "@38 #steel M27 6 Q37 6 42 13 Q39 26 37 39 L27 39 Z; =70iron R27 6 3 33 0; "
     "brown R28.5 41 5 15 2; bronze R24 38 15 3.6 1.6 O31 57 3 3; @0 +light O47 24 7 7"},
    {"dragonfly", 0x6fb4e0, 0x17335c,
     "-75light O30 49 19 6 O~30 48.6 17.4 4.8; -90light O30 49 10 3.2 O~30 48.8 8.6 2.2; "
     "ice O19 39 1.6 2.2 O42 41 1.4 2 O15 33 1 1.4; "
     "@14 #steel M31 20 L37 20 36.4 42 34 50 31.6 42 Z; =60iron S.7:34 20 34 46; "
     "red S2 2.6 .6:34 7 41 7 46 13; indigo R32 7 4 11 1.4; gold M26 17 Q34 15 42 17 L39 21 29 21 Z O34 6.5 2.6 2.4; "
     "@0 +light O30 48 7 7"},
    {"millstone", 0xe0b04e, 0x64400f,
     "stone O32 32 23 23; =45ink S1:32 10 36 22 S1:48 16 42 27 S1:54 32 42 36 S1:48 48 37 43 S1:32 54 28 43 "
     "S1:16 48 22 37 S1:10 32 22 28 S1:16 16 27 22; *60glow O32 32 17 17; red R24 41 16 10 2; "
     "skin R19 24 26 19 6; skin R19 19 6.6 14 3.2 R25.6 17.5 6.6 15 3.2; skin R32.2 18 6.6 14.5 3.2; "
     "skin R38.8 20 6.2 13 3; skin S6 6 5:21 36 27 37.5 34 36"},
    {"pole", 0x58bdb6, 0x123c4c,
     "water M6 44 Q12 28 26 30 Q19 35 25 40 Q34 44 40 37 Q48 30 58 38 L54 54 32 61 10 54 Z; "
     "-90light S.4 2.6 .4:8 41 15 31 26 30 S.4 2.2 .4:38 39 47 34 57 38; "
     "@42 bamboo R29.6 4 4.8 54 2; bronze R29 4 6 5 1.4 R29 53 6 5 1.4; =60ink S1:29 20 35 20 S1:29 32 35 32 S1:29 43 35 43; "
     "@0 ice O22 23 1.8 1.8 O28 19 1.2 1.2 O14 25 1.2 1.2"},
    {"straw", 0xa678d8, 0x321a5c,
     "*45emerald O42 22 17 17; straw S.4 3 .4:20 44 36 28 50 13 S.4 2.6 .4:19 38 27 23 34 8 S.4 2.6 .4:26 46 42 38 57 30; "
     "emerald O48 15 2 2 O33 11 1.8 1.8 O54 31.5 1.8 1.8; "
     "@35 straw M32 36 L44 52 40 51 39 57 35 53 32 59 29 53 25 57 24 51 20 52 Z; "
     "=50brown S.7:32 38 26 54 S.7:32 38 32 57 S.7:32 38 38 54; red R28 38 8 2.6 1; @0 +light O49 14 6 6"},
    {"boat", 0x4f74b8, 0x111a3c,
     "*55glow O32 28 21 21; gold O32 28 19 19 O~32 28 17.4 17.4; brown R31 12 2 24 1; ivory M34 13 Q45 20 44 32 L34 32 Z; "
     "ivory M30 18 Q23 24 23 32 L30 32 Z; wood M12 33 Q32 39 52 33 Q48 46 40 46 L24 46 Q16 46 12 33 Z; =40brown grain; "
     "indigo M7 44 Q15 39 23 44 Q32 49 41 44 Q49 39 57 44 L48 58 16 58 Z; -80light S.4 1.6 .4:9 43 16 41 24 45 S.4 1.6 .4:40 45 48 41 55 43"},
    {"incense", 0x8fc4b4, 0x1c3c44,
     "*45glow O32 28 18 20; -80light S.4 3 2 .4:31 38 25 29 35 20 29 9 S.4 2 .4:36 37 41 29 38 21; "
     "bronze R21 49 4 8 1.4 R39 49 4 8 1.4 S2.6:18 42 13 38 15 34 S2.6:46 42 51 38 49 34; "
     "bronze M17 40 L47 40 Q47 53 32 53 Q17 53 17 40 Z; gold R15.5 38 33 3.6 1.6; jade O32 46.5 3 3"},
    {"tide", 0x5a7cc0, 0x141c48,
     "*50glow O38 21 16 16; ivory O38 21 9.5 9.5; "
     "sapphire M4 42 Q10 24 26 28 Q18 33 23 39 Q32 44 40 38 Q50 32 60 42 L52 58 12 58 Z; "
     "water M8 52 Q18 40 30 47 Q42 53 56 45 L48 61 16 61 Z; "
     "-90light S.4 2.4 .4:7 38 14 29 25 28 S.4 2 .4:12 49 20 44 30 47 S.4 2 .4:39 39 48 36 57 40"},
    {"reed", 0x9ccf72, 0x1f4a24,
     "-70light S.4 2 .4:8 30 16 27 23 28 S.4 2 .4:11 22 18 19 25 20; "
     "leaf S2.6 2 .6:20 58 25 45 38 39 52 41 S.4 3.4 .4:23 50 15 43 10 42 S.4 3.4 .4:24 49 34 48 42 53; "
     "straw S1 5 .6:42 39 50 41 55 47; @14 ivory M26 10 L37 10 37 26 27 27 Z; =60teal S1.4:26 14 37 17 S1.4:26 19 37 22; "
     "indigo M26 25 L37 24 Q41 30 48 29 Q49 35 43 36 L26 36 Z; ivory R25.5 35 20 2.6 1.2"},
    {"sweep", 0xe0a040, 0x5c2a10,
     "*45glow O32 36 22 16; -85glow S.4 7 .6:8 30 18 46 36 50 56 38; -70light S.4 3 .4:15 28 23 39 36 42 49 35; "
     "@68 lacquer R29 4 5 54 2; gold R28.4 4 6.2 8 1.6 R28.4 50 6.2 8 1.6; @0 +light O54 22 7 7"},
    {"thrusts", 0x8ea6c4, 0x222c48,
     "@45 -45light M18 16 L21 24 21 46 15 46 15 24 Z M46 16 L49 24 49 46 43 46 43 24 Z; "
     "#steel M32 3 L35.4 12 35 43 29 43 28.6 12 Z; =60iron S.7:32 8 32 43; red R30 46 4 11 1.4; "
     "gold M24 46 L27 42 37 42 40 46 Q32 48 24 46 Z O32 58 2.6 2.4; @0 +light O51 13 8 8"},
    {"breaker", 0x4ab4f0, 0x0d2460,
     "*55ice O36 30 22 22; -70light S.4 1.8 .4:7 24 16 24 26 25 S.4 1.8 .4:6 32 18 32 30 32 S.4 1.8 .4:7 40 16 40 26 39; "
     "sapphire M20 14 Q44 32 20 50 Q33 32 20 14 Z; ice M28 7 Q78 32 28 57 Q57 32 28 7 Z; +light O51 30 9 9"},
    {"ripple", 0x4aa8a0, 0x0f2a3c,
     "*50glow O32 24 17 17; water O32 44 27 12; -85light O32 44 24 10 O~32 44 22.4 8.8; -85light O32 44 15.6 6.4 O~32 44 14 5.2; "
     "ice O32 43.6 5 2.6; ivory M32 6 Q44 22 38 30 Q32 35 26 30 Q20 22 32 6 Z; +light O29 25 6 6; ice O17 30 1.5 1.5 O47 31 1.5 1.5"},
    {"toll", 0xe0b04e, 0x4a2a10,
     "*55glow O32 30 21 21; -70light S.4 2 .4:12 16 5 30 11 45 S.4 2 .4:52 16 59 30 53 45; "
     "bronze M17 47 Q22 40 22 28 Q22 12 32 11 Q42 12 42 28 Q42 40 47 47 Z; gold R15 45 34 5 2; =70gold S1.4:22 30 32 32 42 30; "
     "gold O32 9 3.4 3.4 O~32 9 1.3 1.3; -90ink S.4 1.6 1.2 .4:36 16 33 23 37 29 34 38; leather O32 53 3.6 3.6; +light O24 20 6 6"},
    {"heron", 0x8cc8e8, 0x173c64,
     "*45glow O40 22 17 17; water M3 47 Q13 42 23 47 Q33 52 43 47 Q52 42 61 47 L50 62 14 62 Z; "
     "ivory S15 9 6 6:15 43 12 24 24 11 36 17; ivory O38 18 7 5.6; gold M42 14 L60 35 38 23 Z; -100ink O39.6 16.6 1.3 1.3; "
     "-100ink S.6 2.4 .4:36 13 24 5 10 8; -90light S.4 2 .4:48 44 55 40 61 44; ice O58 40 1.5 1.5 O51 37 1.2 1.2"},
    {"sunset", 0xf08a4a, 0x3c1030,
     "*60glow O32 34 24 24; gold O32 38 17 17; indigo M4 44 Q18 39 32 44 Q46 49 60 44 L48 60 16 60 Z; "
     "-90light S.4 2 .4:10 49 20 46 28 50 S.4 2 .4:38 53 46 50 54 52; "
     "#steel M32 57 L28.2 48 28.8 18 35.2 18 35.8 48 Z; =60iron S.7:32 18 32 52; red R30 6 4 10 1.4; "
     "gold M23 19 L28 14.6 36 14.6 41 19 Q32 21 23 19 Z O32 4.8 2.6 2.4; @0 +light O46 15 8 8"},
    // Life skills
    {"repair", 0xe08a48, 0x52200f,
     "*50glow O30 36 20 14; iron M8 35 L52 35 52 41 42 43 40 49 47 55 19 55 26 49 24 43 Q13 42 8 35 Z; "
     "-70light S1:13 36.4 50 36.4; @-50 wood R30 22 4.4 34 2; steel R22 13 20 11 2; @0 +light O17 30 8 8; "
     "gold O12 22 1.3 1.3 O27 31 1.1 1.1"},
    {"salvage", 0xa678d8, 0x2c1852,
     "*60glow O32 31 15 15; @48 #steel M33 1 L38 10 38 26 34 22 31 27 28 23 28 10 Z; "
     "@30 #steel M28 37 L31 40 34 35 37 39 37 46 28 46 Z; leather R30 48 5 11 1.4; gold R23 45 19 4 2; "
     "@0 %sapphire M14 22 L20 17 24 24 18 29 Z; %amethyst M43 40 L50 36 53 44 46 48 Z; +light O32 31 9 9"},
    {"disguise", 0xe07a8a, 0x58142c,
     "*45glow O32 32 21 21; |red S2.4 2 .6:17 28 9 34 10 46; "
     "ivory M16 20 Q32 4 48 20 Q51 44 32 57 Q13 44 16 20 Z; |~55red O22 38 7 7; "
     "|-100ink M20 30 Q25 25 30 31 Q24 34 20 30 Z S.4 1.8 .4:19 24 24 21 30 25; "
     "-100red M27 45 Q32 42 37 45 Q32 50 27 45 Z M32 14 L34.4 18 32 22 29.6 18 Z"},
    {"sabre", 0xd8604a, 0x4e1210,
     "-70glow S.4 5 .4:9 36 15 18 33 8; @38 #steel M28 43 Q30 20 25 3 Q43 14 38 43 Z; "
     "=60iron M27 43 Q30 20 25 3 Q34 18 32 43 Z; leather R30 46 5.6 12 1.5; "
     "gold O33 44.5 9.5 3 O33 59 3.4 3.4; @0 +light O46 20 7 7"},
    {"sword", 0x6fb4e0, 0x14305a,
     "*50ice O32 28 14 24; |-60light S.4 2 .4:22 12 16 26 21 40; "
     "#steel M32 3 L36 11 35.4 42 28.6 42 28 11 Z; =60iron S.7:32 8 32 42; indigo R29.8 45 4.4 11 1.4; "
     "gold M22 45 L26 40 38 40 42 45 Q32 48 22 45 Z O32 57 3 2.6; jade O32 43.4 2 2; +light O33 13 7 7"},
    {"gauntlet", 0xe0b04e, 0x5a380c,
     "*55glow O32 28 20 20; leather R22 42 20 15 2; bronze R20 41 24 5 2; leather R18 23 28 20 6; "
     "|steel M19 18 L21.5 8 24.5 18 Z M26 16 L28.6 5 31.4 16 Z; |iron R18 17 7 14 3.2; |iron R25 15 7 15 3.2; "
     "leather S6 6 5:20 35 27 36.5 35 35"},
    {"staff", 0x8cc468, 0x1c4420,
     "-65light S.4 3 .4:10 32 15 17 30 9 S.4 3 .4:54 32 49 47 34 55; "
     "@45 lacquer R29 4 6 56 2; gold R28.2 4 7.6 9 1.6 R28.2 51 7.6 9 1.6; ivory R28.6 26 6.8 12 1; @0 +light O50 14 6 6"},
    {"darts", 0x58bdb6, 0x103844,
     "*50glow O32 32 19 19; -60light S.4 2 .4:11 27 15 17 25 11 S.4 2 .4:53 37 49 47 39 53; "
     "@20 %steel M32 6 L38 26 58 32 38 38 32 58 26 38 6 32 26 26 Z; gold O32 32 5.4 5.4; -100ink O32 32 2.4 2.4"},
    {"angling", 0x8cc8e8, 0x173c64,
     "water M3 45 Q13 40 23 45 Q33 50 43 45 Q52 40 61 45 L50 62 14 62 Z; -90light S.7:47 11 47 22 44 28; "
     "bamboo S3.6 2.6 1.2:9 46 17 24 31 12 47 11; red M33 44 L23 45 28 48 29 54 Z; "
     "gold M44 27 Q50 42 31 48 Q28 32 44 27 Z; =45red scales; -100ink O42 32 1.2 1.2; ice O50 40 1.5 1.5 O22 39 1.2 1.2"},
};
// clang-format on

Path circle(float radius) { return Path().ellipse({32, 32}, radius, radius); }

// Stacks three discs, each smaller than the last, so that only a ring of each remains visible and
// no gap can open between them. The caller must first set a frame of 64 units, because circle() is
// centred on 32 32. `strength` affects the bronze alone: at 0.55 the night beneath shows through
// and dulls the rim of an empty slot.
void paintBronzeRim(Sheet& sheet, float strength) {
  sheet.fill(circle(31.6f), colour::night);
  sheet.fill(circle(30.8f),
             along({32, 0}, {32, 64}, {colour::bronze4, colour::bronze3, colour::bronze2, colour::bronze1}),
             strength);
  // Leaves a bronze band of 30.8 - 28.8 = 2 units, or 3.25 pixels on a sheet 104 high. Callers
  // then fill a disc of 28.2, which keeps 0.6 units of this night as a dark line inside the band.
  sheet.fill(circle(28.8f), colour::night);
}

// Paints from the back to the front: rim, ground, then the motif, which is prepared on a sheet of
// its own and laid on top.
void paintIcon(Sheet& sheet, const Subject& subject) {
  // Without a name the array decays to a pointer to its first row, so a bare "skill" shows
  // "breath". Otherwise find returns a pointer to the row, or the end of the array if no name
  // matches. That end must not be dereferenced, so the test below has to stay ahead of every use
  // of `icon`.
  const auto* icon =
      subject.about.empty() ? icons : std::ranges::find(icons, subject.about, &SkillIcon::name);
  if (icon == std::end(icons))
    throw Error("no icon of a skill is called \"" + std::string(subject.about) + "\"");
  // Pixels per unit, from the height alone: 104 / 64 = 1.625 at the default size. The sheet should
  // be square, since the centre of the disc is at 32 units from the left as well as from the top.
  const float unit = static_cast<float>(sheet.height()) / 64;
  sheet.frame({}, unit);
  paintBronzeRim(sheet, 1);
  // The light sits up and to the left of the disc's centre. The farthest point of the disc is
  // about 6.3 + 28.2 = 34.5 units from it, so a radius of 36 spreads the gradient over the whole
  // ground without a flat dark border.
  sheet.fill(circle(28.2f),
             around({30, 26}, 36,
                    {ink(icon->light), mix(ink(icon->light), ink(icon->dark), 0.6f), ink(icon->dark)}));
  // A separate sheet, because keep() below cuts away whatever lies outside its mask. Applied to
  // the icon itself, it would remove the bronze rim too.
  Sheet motif(sheet.width(), sheet.height());
  // The box of 64 shrinks to 58 units with a margin of 3 on each side, so its centre stays put: 3
  // + 32 * 58 / 64 = 32. The offset is in pixels, hence the factor `unit`.
  motif.frame({3 * unit, 3 * unit}, unit * 58 / 64);
  paintStillLife(motif, icon->shapes);
  // The mask comes from `sheet`, not from `motif`, whose smaller frame would turn the radius of
  // 28.2 into about 25.6. Clipping matters: the point 16 61 in "tide" lands about 30 units from
  // the centre, beyond the ground, and would otherwise spill over the rim.
  motif.keep(sheet.mask(circle(28.2f)));
  sheet.lay(motif);
}

/// An empty slot: a hollow with a faint ring.
/// One that can be filled by a tap bears a plus.
void paintSocket(Sheet& sheet, bool hasPlus) {
  sheet.frame({}, static_cast<float>(sheet.height()) / 64);
  // The weaker bronze sets an empty slot apart from a filled icon, which passes 1. Both share the
  // same radii, so an icon covers its slot exactly when drawn at the same size.
  paintBronzeRim(sheet, 0.55f);
  sheet.fill(circle(28.2f), around({32, 36}, 32, {colour::ink2, colour::ink1, colour::night}));
  sheet.fill(Path().ring({32, 32}, 20, 19.2f), colour::bronze3, 0.3f);
  // Both bars are centred on 32 32 and joined in one path. Two separate fills at half strength
  // would leave a brighter square where they cross.
  if (hasPlus) sheet.fill(Path().rect(24, 31, 16, 2, 1).rect(31, 24, 2, 16, 1), colour::bronze3, 0.5f);
}

// Paints nothing but the ring and its glow, with no ground beneath, so it can lie over an icon.
// The ring's outer radius of 28 keeps it just inside the bronze band, which ends at 28.8.
void paintHighlight(Sheet& sheet) {
  sheet.frame({}, static_cast<float>(sheet.height()) / 64);
  const Mask ring = sheet.mask(Path().ring({32, 32}, 28, 25.6f));
  // The glow is made from a widened, softened version of the ring and goes down first. In the
  // other order it would cover the crisp ring at 0.9 strength.
  sheet.fill(ring.grown(2).soft(4), ink(0x5cf0b4), 0.9f);
  sheet.fill(ring, colour::jade4);
}

/// A rounded plate with a thin rim, as large as the sheet.
void paintPlate(Sheet& sheet, float radius, Ink rim, Ink top, Ink bottom) {
  // Sets no frame, so sizes and radii are in pixels and the rim keeps its width at any size of the
  // sheet.
  const auto w = static_cast<float>(sheet.width()), h = static_cast<float>(sheet.height());
  sheet.fill(Path().rect(0, 0, w, h, radius), rim);
  // The radius shrinks by the width of the rim to keep the corners concentric, so callers must
  // pass more than 1.5. The smallest in use is 4, for a cell. The rim is a full plate underneath,
  // and only its outer 1.5 pixels remain visible.
  sheet.fill(Path().rect(1.5f, 1.5f, w - 3, h - 3, radius - 1.5f), along({0, 0}, {0, h}, {top, bottom}));
}

/// The nine cells of a formation, 40 pixels apart.
void paintGrid(Sheet& sheet) {
  // The same colour at the top and the bottom turns the gradient into a flat ground.
  paintPlate(sheet, 8, colour::bronze2, colour::night, colour::night);
  // Cells of 36 leave gaps of 4, and the last one ends at 86 + 36 = 122. The positions are fixed
  // in pixels, so a sheet of 128 by 128 has the same margin of 6 on all sides.
  for (const float y : {6.0f, 46.0f, 86.0f})
    for (const float x : {6.0f, 46.0f, 86.0f}) sheet.fill(Path().rect(x, y, 36, 36, 4), colour::ink3, 0.7f);
}

// Picks a painter by name, and the first match returns. Unlike paintIcon, it accepts unknown
// names: they fall through to the plain card at the end, as does an empty one. The plates differ
// only in radius, rim, and top and bottom colours, passed in that order.
void paintPart(Sheet& sheet, const Subject& subject) {
  using namespace colour;
  const std::string_view part = subject.about;
  if (part == "socket" || part == "ring") return paintSocket(sheet, part == "socket");
  if (part == "highlight") return paintHighlight(sheet);
  if (part == "grid") return paintGrid(sheet);
  if (part == "cell") return paintPlate(sheet, 4, bronze4, cinnabar3, cinnabar2);
  if (part == "plate") return paintPlate(sheet, 13, bronze2, ink1, night);
  if (part == "tag") return paintPlate(sheet, 6, bronze3, cinnabar2, cinnabar1);
  if (part == "chip") return paintPlate(sheet, 22, ink3, ink2, ink1);
  // Has the radius of "chip", so switching between the two changes the colours but not the
  // outline. "selected_card" matches the card in the same way.
  if (part == "selected_chip") return paintPlate(sheet, 22, jade3, jade2, jade1);
  if (part == "selected_card")
    return paintPlate(sheet, 10, bronze3, mix(jade1, jade2, 0.2f), mix(jade1, night, 0.5f));
  paintPlate(sheet, 10, mix(ink3, bronze2, 0.4f), mix(ink2, ink3, 0.35f), ink1);
}

}  // namespace

void addSkills(Catalogue& catalogue) {
  catalogue.add({"skill", paintIcon, {104, 104}});
  // The size suits the card. The round parts scale with the height and need a square sheet, and
  // "grid" has its own fixed measure, so those should be requested with a size of their own.
  catalogue.add({"skillpart", paintPart, {152, 160}});  // by default a card
}

}  // namespace pv::art
