// The fifty emotes, the chat strip with its buttons and voice bars, and the ribbons behind notices.
#include "art/Catalogue.h"
#include "art/items/StillLife.h"
#include "art/painter/Effects.h"

namespace pv::art {
namespace {

// clang-format off
// The parts of faces, in the notation of StillLife.h.
constexpr std::string_view
    FACE = "gold O32 34 26 25",
    RED_FACE = "red O32 34 26 25",
    GREEN_FACE = "leaf O32 34 26 25",
    BLUE_FACE = "ice O32 34 26 25",
    BLUSH = "|~80rose O15 39 6 4.5",

    DOT_EYES = "|-100brown O22 30 3.2 4.4; -100light O21 28.4 1.2 1.3 O41 28.4 1.2 1.3",
    GLAD_EYES = "|-100brown S1.5 3.6 1.5:16 31 22 25 28 31",
    SHUT_EYES = "|-100brown S1.5 3.2 1.5:15 29 21 33 28 29",
    TIGHT_EYES = "|-100brown S3:17 24 27 30 S3:27 30 16 34",
    WIDE_EYES = "|-100brown O22 29 8 8.6; |-100light O22 29 6.8 7.4; |-100brown O23 29.5 2.6 2.8",
    ROLLED_EYES = "|-100brown O22 29 7.6 7.6; |-100light O22 29 6.4 6.4; |-100brown O22 25 3 3",
    SIDE_EYES = "|-100light R14 26 15 8 3.5; -100brown O25.5 30 3.4 3.6 O46.5 30 3.4 3.6; |-100brown S2.4:13 26 29 26",
    FLAT_EYES = "|-100brown S3:15 30 28 30",
    WINK = "-100brown O22 30 3.2 4.4 S1.5 3.6 1.5:36 31 42 26 49 31; -100light O21 28.4 1.2 1.3",
    HEART_EYES = "|ruby M21 38 Q9 30 12.5 24 Q17 19.5 21 25 Q25 19.5 29.5 24 Q33 30 21 38 Z",
    STAR_EYES = "|ruby M21 18 L24 25.5 31 26 25.5 31 27.5 38 21 34 14.5 38 16.5 31 11 26 18 25.5 Z",
    COIN_EYES = "|jade O21 29 8.5 8.5; |-100brown R18.5 26.5 5 5 0",
    CROSSED_EYES = "|-100brown S3:17 24 27 34 S3:27 24 17 34",
    SPIRAL_EYES = "|-100brown S2:22 30 24 28 21 26 18 30 22 34 28 30 24 22 16 24 14 31",
    PLEADING_EYES = "|-100brown O21.5 31 6.6 7.2; -100light O19.5 28 2.8 2.8 O40.5 28 2.8 2.8 O24 34 1.4 1.4 O45 34 1.4 1.4",
    ANGRY_BROWS = "|-100brown S2 4:13 20 28 27",
    SAD_BROWS = "|-100brown S1.5 3:14 24 27 19",

    SMILE = "-100brown S1.2 3 1.2:21 42 32 49 43 42",
    LAUGH = "-100brown M18 38 L46 38 Q44 54 32 54 Q20 54 18 38 Z; -100rose O32 50 7 3.6; -100light R21 38.6 22 3.6 1",
    GRIN = "-100brown M16 38 L48 38 Q45 53 32 53 Q19 53 16 38 Z; -100light M18.4 39.8 L45.6 39.8 Q43 51 32 51 Q21 51 18.4 39.8 Z; "
           "-70brown S1:25 39 25 50 S1:32 39 32 52 S1:39 39 39 50",
    SMIRK = "-100brown S1.2 2.8 2:24 47 35 47 44 40",
    FROWN = "-100brown S1.2 3 1.2:23 49 32 43 41 49",
    WAIL = "-100brown M22 53 Q22 39 32 39 Q42 39 42 53 Z; -100rose O32 50.5 6 2.5",
    GASP = "-100brown O32 47 5.4 7; -100rose O32 51 3.2 2.2",
    SMALL_MOUTH = "-100brown O32 46 3 3.2",
    LINE_MOUTH = "-100brown S2.8:24 46 40 46",
    WOBBLE = "-100brown S2.4:21 47 26 43 32 48 38 43 43 47",
    POUT = "-100brown S2.4:30 40 37 42 32 45 S2.4:32 45 37 48 30 50",
    TONGUE = "rose M27 44 L39 44 39 53 Q33 61 27 53 Z; -100brown S1.4 3 1.4:20 41 32 45 44 41",
    CLENCH = "-100brown R19 40 26 12 5; -100light R20.8 41.8 22.4 8.4 3.6; -70brown S1:20 46 44 46 S1:27 41 27 51 S1:37 41 37 51",

    SWEAT = "sapphire M53 7 Q63 22 55 26 Q45 25 53 7 Z",
    TEAR = "sapphire M18 35 Q25 47 18 50 Q11 47 18 35 Z",
    TEARS = "|sapphire M16 32 L25 33 23 58 Q17 60 13 56 Z",
    JOY_TEARS = "|sapphire M15 30 Q12 46 4 44 Q-1 36 15 30 Z",
    HEART = "ruby M53 54 Q41 46 44.5 40 Q49 36 53 41 Q57 36 61.5 40 Q65 46 53 54 Z",
    VEIN = "lacquer S3:46 4 49 10 43 12 S3:55 3 55 9 61 9 S3:46 19 51 17 52 23 S3:62 15 57 16 58 21",
    SNORE = "sapphire S3:43 13 51 13 S3:51 13 43 21 S3:43 21 51 21 S2.4:55 3 62 3 S2.4:62 3 55 10 S2.4:55 10 62 10",
    QUESTION = "ruby S4:48 9 54 3 61 8 55 15 55 19 O55 25.5 2.4 2.4",
    EXCLAIM = "ruby S6 3:57 3 55 18 O54.5 25 2.6 2.6",
    NOTE = "teal O51 20 5 4 S2.6:55 20 55 3 S3.6 1:55 4 62 9",
    SHADES = "|ink M9 23 L30 23 Q31 37 20 37 Q10 37 9 23 Z; -100ink R28 24 8 3 0; -80light S1.6:14 32 19 26 S1.6:38 32 43 26",
    VEIL = "ink M6.5 36 Q32 31 57.5 36 Q55 59 32 59.5 Q9 59 6.5 36 Z; ink M8 23 Q14 8 32 8.5 Q50 8 56 23 Q32 17 8 23 Z",
    STRAW_HAT = "straw M32 1 L63 22 Q32 28 1 22 Z; =45brown S1:32 2 16 24 S1:32 2 32 25 S1:32 2 48 24",
    HEADBAND = "lacquer M9 17 Q32 10 55 17 L57.5 24 Q32 17 6.5 24 Z S4 1.5:56 20 62 12 S4 1.5:56 21 63 28",
    BEARD = "ivory M24 46 L40 46 Q40 58 32 64 Q24 58 24 46 Z; |ivory S4 4.5 1:31 41 23 43 16 51; |ivory S4 4 1:27 21 18 20 10 28",
    FLOWER = "pink O47 8 5 5 O55 8 5 5 O58 15.5 5 5 O51 20 5 5 O44.5 15.5 5 5; gold O51 13.5 3 3",
    FAN = "#ivory M38 62 L17 42 Q38 27 61 44 Z; =70lacquer S1:38 62 26 37 S1:38 62 38 34 S1:38 62 51 38",
    SALUTE = "indigo S10:6 58 22 54 S10:58 58 42 54; skin O27 52 7.5 7; skin R30 43 10 16 5",
    CHIN = "skin O22 55 7.5 6 S4.6:23 51 36 52",
    PLASTER = "#ivory M35 11 L53 19 50 26 32 18 Z M48 9 L41 28 35 25 42 7 Z";

/// Faces, then things. The chat windows offer the first 37.
constexpr std::string_view emotes[][5] = {
    {FACE, BLUSH, DOT_EYES, SMILE},
    {FACE, BLUSH, GLAD_EYES, LAUGH},
    {FACE, DOT_EYES, GRIN},
    {FACE, WINK, TONGUE},
    {FACE, GLAD_EYES, LAUGH, JOY_TEARS},
    {FACE, HEART_EYES, SMILE},
    {FACE, BLUSH, WINK, POUT, HEART},
    {FACE, BLUSH, SHUT_EYES, SMILE, FLOWER},
    {FACE, STAR_EYES, LAUGH},
    {FACE, SHADES, SMIRK},
    {FACE, SIDE_EYES, SMIRK},
    {FACE, BLUSH, GLAD_EYES, SALUTE},
    {FACE, BLUSH, GLAD_EYES, FAN},
    {FACE, SIDE_EYES, LINE_MOUTH, CHIN},
    {FACE, DOT_EYES, SMALL_MOUTH, QUESTION},
    {FACE, WIDE_EYES, GASP, EXCLAIM},
    {FACE, FLAT_EYES, LINE_MOUTH, SWEAT},
    {FACE, ROLLED_EYES, FROWN},
    {FACE, SAD_BROWS, DOT_EYES, FROWN, TEAR},
    {FACE, TEARS, SHUT_EYES, WAIL},
    {FACE, BLUSH, SAD_BROWS, PLEADING_EYES, WOBBLE},
    {FACE, ANGRY_BROWS, DOT_EYES, FROWN, VEIN},
    {RED_FACE, ANGRY_BROWS, DOT_EYES, CLENCH},
    {FACE, TIGHT_EYES, WAIL, SWEAT},
    {BLUE_FACE, WIDE_EYES, CLENCH},
    {GREEN_FACE, TIGHT_EYES, WOBBLE},
    {FACE, SPIRAL_EYES, WOBBLE},
    {FACE, CROSSED_EYES, FROWN, PLASTER},
    {FACE, SHUT_EYES, SMALL_MOUTH, SNORE},
    {FACE, SHUT_EYES, POUT, NOTE},
    {FACE, COIN_EYES, TONGUE},
    {FACE, DOT_EYES, GRIN, HEADBAND},
    {FACE, ANGRY_BROWS, DOT_EYES, VEIL},
    {FACE, FLAT_EYES, SMIRK, STRAW_HAT},
    {FACE, GLAD_EYES, BEARD},
    {"ruby M32 58 Q2 38 6 19 Q14 2 32 17 Q50 2 58 19 Q62 38 32 58 Z; +light O18 20 6 6"},
    // A thumb up.
    {"indigo R3 29 14 28 2; skin M18 31 Q27 24 28 8 Q38 4 38 16 L36 26 52 26 Q60 30 56 36 Q59 42 54 45 Q56 51 51 53 Q50 58 44 58 L18 56 Z; "
     "-55brown S1.2:44 36 56 36 S1.2:43 45 54 45 S1.2:42 52 51 53"},
    // A broken heart.
    {"ruby M28 58 Q0 38 4 19 Q12 3 28 16 L23 27 31 35 25 44 Z; ruby M34 58 L31 44 38 35 30 27 35 16 Q52 3 60 19 Q64 38 34 58 Z"},
    // A peony.
    {"leaf S3:32 36 30 62 M31 54 Q40 40 54 46 Q46 58 31 54 Z M30 50 Q18 38 8 47 Q18 56 30 50 Z; "
     "rose O21 18 10 10 O43 18 10 10 O32 12 10 9 O23 30 10 9 O41 30 10 9; pink O32 22 11 10; gold O32 22 4 4"},
    // A jar of wine.
    {"brown M22 14 L42 14 Q60 24 55 44 Q52 56 44 60 L20 60 Q12 56 9 44 Q4 24 22 14 Z; lacquer M20 4 L44 4 41 12 47 19 17 19 23 12 Z; "
     "=100lacquer M32 24 L46 38 32 53 18 38 Z; -100glow O32 38 5 5 O~32 38 3 3"},
    // Tea.
    {"-75light S1 3 1:24 24 20 16 26 10 22 3 S1 3 1:38 24 34 16 40 10 36 3; teal O32 55 24 5; china M8 29 L56 29 Q54 54 32 54 Q10 54 8 29 Z; "
     "=85indigo R6 38 52 3 0; leaf O32 29 22 3.6"},
    // A steamed bun.
    {"bamboo R4 46 56 12 4; ivory M32 10 Q58 22 56 40 Q54 50 32 50 Q10 50 8 40 Q6 22 32 10 Z; "
     "-45brown S1.4 .4:32 14 20 28 S1.4 .4:32 14 28 31 S1.4 .4:32 14 37 31 S1.4 .4:32 14 45 28; ruby O32 13 2.6 2.6"},
    // An ingot.
    {"*60glow O32 34 29 24; gold O32 27 14 13; gold M3 22 Q16 34 32 34 Q48 34 61 22 Q56 52 32 52 Q8 52 3 22 Z; +light O26 21 4 4"},
    // A red packet.
    {"@10 #ruby R13 5 38 54 4; lacquer M13.5 6 L50.5 6 50.5 20 Q32 32 13.5 20 Z; gold O32 27 7.5 7.5; -100lacquer R29.6 24.6 4.8 4.8 0"},
    // Crossed swords.
    {"@-42 #steel M32 -4 L36.5 4 36 45 28 45 27.5 4 Z; lacquer R29.4 48 5.2 15 1.5; gold R22 44 20 5 2.5; "
     "@42 #steel M32 -4 L36.5 4 36 45 28 45 27.5 4 Z; indigo R29.4 48 5.2 15 1.5; gold R22 44 20 5 2.5"},
    // A firecracker.
    {"*90flame O52 11 11 11; brown S2:38 22 44 14 51 12; glow O52 11 3.6 3.6; @38 ruby R23 18 20 44 4; =100gold R22 23 22 4 0 R22 53 22 4 0"},
    // The sun.
    {"flame M32 1 L38 13 50 6 49 19 63 20 54 31 63 43 49 44 49 58 38 51 32 63 26 51 15 58 15 44 1 43 10 31 1 20 15 19 14 6 26 13 Z; "
     "gold O32 32 18 18; |-100brown O25.5 29 2 2.8; -100brown S1 2.4 1:25 37 32 41 39 37"},
    // The moon.
    {"glow M34 5 C0 8 0 56 34 59 Q50 59 58 45 C30 52 16 24 34 5 Z; gold M48 10 L50.5 17 57 19 50.5 21.5 48 28 45.5 21.5 39 19 45.5 17 Z"},
    // A pig.
    {"|pink M8 24 L6 6 25 13 Z; pink O32 35 26 23; rose O32 41 11 8; |-100brown O28 41 1.8 2.8 O20 29 2.6 3.4"},
    // A panda.
    {"|ink O13 15 9 9; china O32 35 26 23; |ink M13 38 Q13 26 23 26 Q30 30 25 37 Q18 44 13 38 Z; |-100light O22 32 2.2 2.2; "
     "ink O32 42 4.4 3; -100ink S1 2 1:26 48 32 50 38 48"},
};
// clang-format on

constexpr Ink LACQUER = ink(0x11161a);

// Pixels of the whole sheet, not units of a frame. The painters below that use these measures
// directly set no frame, so for them the two are the same.
float widthOf(const Sheet& sheet) { return static_cast<float>(sheet.width()); }
float heightOf(const Sheet& sheet) { return static_cast<float>(sheet.height()); }

/// From now on a box of 64 × 64 fills the height of the sheet.
void fitBox(Sheet& sheet) { sheet.frame({(widthOf(sheet) - heightOf(sheet)) / 2, 0}, heightOf(sheet) / 64); }

/// The first number in the file's name chooses the emote. An odd second number is the frame in which it nods.
void paintEmote(Sheet& sheet, const Subject& subject) {
  // The steps below work on this list: with 12 and 3 in it, the twelfth emote is shown in its
  // nodding frame.
  const std::vector<int> numbers = numbersOf(subject.path);
  // Names count from 1, the table from 0. A name without numbers and one with 0 both give the
  // first emote; raising the number to 1 before the subtraction keeps a 0 from becoming a huge
  // unsigned index.
  const auto index = static_cast<std::size_t>(numbers.empty() ? 0 : std::max(numbers.front(), 1) - 1);
  // A lone number never nods, as it would be the emote's own number that is tested. With more than
  // two numbers the last one decides.
  const bool nods = numbers.size() > 1 && numbers.back() % 2 != 0;
  // The box of 64 gets 68 units of the shorter side, which leaves room around the face for the
  // nod. On a sheet of 48 × 48 a unit is about 0.7 pixels.
  const float unit = std::min(widthOf(sheet), heightOf(sheet)) / 68;
  // Puts the point {32, 33} of the box in the middle of the sheet, or {32, 31} for a nod, which
  // lowers the whole emote by two units. Either way the box keeps at least one unit of space above
  // and below, so the nod cuts nothing off.
  sheet.frame({widthOf(sheet) / 2 - 32 * unit, heightOf(sheet) / 2 - (nods ? 31 : 33) * unit}, unit);
  // Joins the parts into one text for a single call of `paintStillLife`. They keep the order of
  // the table, where the face stands before the eyes, the mouth and what is held in front of them.
  std::string shapes;
  // The remainder starts the table again: number 51 gives the first of the fifty emotes. A row has
  // five places, and those it doesn't fill are empty views. They are skipped, so that no "; "
  // stands without a shape behind it; the things, which are one text each, leave four such places.
  for (const std::string_view part : emotes[index % std::size(emotes)])
    if (!part.empty()) shapes.append(shapes.empty() ? "" : "; ").append(part);
  paintStillLife(sheet, shapes);
}

/// Smoked glass, through which the map still shows.
void paintStrip(Sheet& sheet, const Subject&) {
  // Nothing in this picture changes from left to right, so the strip can be stretched sideways
  // without a visible difference. Only the height matters to the gradient.
  const float h = heightOf(sheet);
  // The opacity is 0.8 above and rises to 0.86 at the lower edge, so the strip is slightly denser
  // there.
  sheet.fill(Path().rect(0, 0, widthOf(sheet), h),
             along({0, 0}, {0, h}, {fade(LACQUER, 0.8f), fade(LACQUER, 0.8f), fade(LACQUER, 0.86f)}));
}

/// A tone that fades out towards the left and the right end.
Tone fadingEnds(const Sheet& sheet, Ink middle) {
  // The middle colour holds from 0.36 to 0.64 of the width, on a sheet of 300 from x = 108 to x =
  // 192. The ends are the same colour at no opacity, so that only the opacity changes on the way
  // and no other hue creeps in. The points span the sheet's width in pixels, so a caller must not
  // have set a scaled frame.
  return {Tone::Along,
          {0, 0},
          {widthOf(sheet), 0},
          {{0, fade(middle, 0)}, {0.36f, middle}, {0.64f, middle}, {1, fade(middle, 0)}}};
}

void paintDivider(Sheet& sheet, const Subject&) {
  // One pixel stays free above and below: a sheet 4 high gets a line of 2. At a height of 2
  // nothing would be left to fill.
  sheet.fill(Path().rect(0, 1, widthOf(sheet), heightOf(sheet) - 2), fadingEnds(sheet, colour::bronze3));
}

/// "notice_ribbon:red", "notice_ribbon:jade", or black.
void paintRibbon(Sheet& sheet, const Subject& subject) {
  const float w = widthOf(sheet);
  const float h = heightOf(sheet);
  // The comparison is exact, and whatever is neither of the two words, an empty `about` included,
  // falls through to black.
  const Ink cloth = subject.about == "red"    ? ink(0x5a1410)
                    : subject.about == "jade" ? ink(0x0e3630)
                                              : LACQUER;
  // The 0.92 comes on top of the fading, so what lies behind shows through a little even in the
  // middle.
  sheet.fill(Path().rect(0, 0, w, h), fadingEnds(sheet, cloth), 0.92f);
  // Two threads of 1.5, each one pixel from its edge; at a height of 48 the lower one runs from
  // 45.5 to 47. They use the same fading as the cloth, so that they vanish together with it, and
  // come after it to lie on top.
  sheet.fill(Path().rect(0, 1, w, 1.5f).rect(0, h - 2.5f, w, 1.5f), fadingEnds(sheet, colour::bronze4));
}

/// A round button of the strip: "strip_button:broom", or an arrow that points down.
void paintStripButton(Sheet& sheet, const Subject& subject) {
  // The height sets the scale and the button sits in the middle: on a sheet of 96 × 48 the box
  // begins at x = 24. A sheet that is narrower than it is high would cut off the sides.
  fitBox(sheet);
  // Three discs around one middle, from the largest to the smallest. Each leaves a rim of the one
  // before: 1.5 units of dark, then 2.5 of bronze. In another order the large disc would hide the
  // others.
  sheet.fill(Path().ellipse({32, 32}, 30, 30), colour::night);
  sheet.fill(Path().ellipse({32, 32}, 28.5f, 28.5f), colour::bronze3);
  // Lightest in the middle and darker towards the edge, which makes the disc look domed.
  sheet.fill(Path().ellipse({32, 32}, 26, 26), around({32, 32}, 26, {ink(0x3c4c52), ink(0x182024)}));
  // Only this exact word gives the broom; every other `about`, also an empty one, gives the arrow.
  if (subject.about == "broom")
    paintStillLife(sheet,
                   "@35 wood R30 9 4 24 2; straw M26 32 L38 32 44 52 Q32 55 20 52 Z; "
                   "=60brown S1:29 36 26 53 S1:35 36 38 53; lacquer R25 30 14 5 2");
  else
    sheet.fill(Path::read("M17 25 L22 20 32 30 42 20 47 25 32 41 Z").moved({0, 3}), colour::paper);
}

/// A speech bubble whose tail points left.
void paintVoiceBar(Sheet& sheet, const Subject&) {
  const float w = widthOf(sheet);
  const float h = heightOf(sheet);
  // The tail's base reaches to x = 10 while the bar begins at x = 8, so the two overlap and no
  // seam shows. At a height of 34 the tip lies at {2, 17} and the base runs from y = 11 to y = 23.
  // A margin of 2 stays free on all sides.
  const Mask body =
      sheet.mask(Path().rect(8, 2, w - 10, h - 4, 9).polygon({{2, h / 2}, {10, h / 2 - 6}, {10, h / 2 + 6}}));
  // The same shape grown by 1.2 lies below the body and remains as a rim, around the tail as well.
  // It fits into the margin of 2, so the sheet's edge doesn't cut it.
  sheet.fill(body.grown(1.2f), colour::jade4);
  sheet.fill(body, along({0, 0}, {0, h}, {colour::jade2, colour::jade1}));
}

// A dot and two arcs that bulge to the right, the outer one taller. The strokes are thickest in
// their middle, 6 units, which is still about 2 pixels at the default size of 22.
void paintSoundWaves(Sheet& sheet, const Subject&) {
  fitBox(sheet);
  sheet.fill(Path::read("O16 32 5 5 S4 6 4:27 19 32 32 27 45 S4 6 4:39 9 48 32 39 55"), colour::paper);
}

}  // namespace

// Makes the painters known under the names that a description uses as its kind. "emote" is also
// what the rules for names give, so a file called "emote_5" without a description arrives at
// `paintEmote` and gets the size set here.
void addChat(Catalogue& catalogue) {
  catalogue.add({"emote", paintEmote, {48, 48}});
  catalogue.add({"chat_strip", paintStrip, {16, 48}});
  // At this height the free pixels above and below leave a line of 2; a lower sheet would make it
  // thinner or lose it.
  catalogue.add({"strip_divider", paintDivider, {256, 4}});
  catalogue.add({"strip_button", paintStripButton, {48, 48}});
  catalogue.add({"strip_voice", paintVoiceBar, {64, 34}});
  catalogue.add({"sound_waves", paintSoundWaves, {22, 22}});
  // Three colours share this one kind; the word after the colon tells them apart, as with
  // "strip_button".
  catalogue.add({"notice_ribbon", paintRibbon, {300, 48}});
}

}  // namespace pv::art
