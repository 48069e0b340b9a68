/*
 * Describes the kinds of beasts as plain data and finds the one that a name speaks of. One
 * function for each beast returns its Species, in which a part's joint counts from the joint of
 * the part that it grows on. speciesOf gathers them in a table on its first call and from then on
 * hands out pointers into it. It tries the name itself first and then the words of an icon. Where
 * several beasts match, the order of the table decides.
 */
#include "art/figures/Species.h"

#include "art/painter/Motifs.h"

namespace pv::figures {
namespace {

// Values for Leg::bend, with x ahead and y up; both rise by 0.2 for each 1 along. Badger, fox,
// wolf and tiger bend all their legs astern, while rhino and horse bend the front pair ahead.
constexpr Vec ahead{1, 0.2, 0}, astern{-1, 0.2, 0};

// clang-format off
Species badger() {
  // Offsets add up along the chain: with nothing turned, the head's joint is at x = 0 + 16 + 13 =
  // 29 and height 29 + 1 + 5 = 35, and the eye at 40 and 37.6. The members must keep the order in
  // which Species declares them, as designated initializers require.
  return {.words = "badger 獾 pet beast monster animal",
          .colours = {0x8d9296, 0xf3efe4, 0x2f3136, 0x3b3d43},
          .lyingHeight = 16,
          .body = {{0, 29, 0}, "coat S36 38 32:-15 1 0 0 1 0 13 0 0; =55mark S20:-16 -19 0 20 -15 0; =30pale S9 14 6:-22 14 0 -4 18 0 14 14 0; |*45mark S.5 1.6 .5:-19 9 15 -25 3 15; |*45mark S.5 1.6 .5:-7 8 18 -13 1 19; |*45mark S.5 1.6 .5:4 9 16 -2 3 18"},
          .neck = {{16, 1, 0}},
          .head = {{13, 5, 0}, "pale O0 0 0 15 14 16; +pale S17 9:6 -3 0 20 -5 0; |*mark S3 9 11 8:19 -2 3 11 2 8 2 7 11 -9 7 10; *coat O-12 0 0 7 14 15; |*pale O10.6 2.6 8.6 3.7"},
          .features = "mark O23.6 -3.4 0 3.2 2.8 3.6",
          .eye = {11, 2.6, 8.6},
          .jaw = {{4, -8, 0}, "pale S11 6:0 0 0 14 -1.4 0; =red S5 3:3 3.6 0 13 1 0"},
          .ear = {{-4, 11, 10}, "mark O0 3 1 3.4 5.4 5; =pale S2.4:0 7.6 -2 0 8 2 0 5 6"},
          .tail = {{-30, 4, 0}, "coat S8 12 3:0 0 0 -8 0 0 -17 -3 0; =70pale O-17 -3 0 6"},
          .legs = {{{13, -5, 10}, {15, 0, 10}, astern, {15, 11, 9}, 1.1}, {{-17, -3, 9}, {-18, 0, 11}, astern, {19, 12, 9}, 1.1}},
          .paw = "shin O2 0 0 7 4 5.6; |=pale S1.4 .6:6 0 2.4 9.4 -2.4 2.8; =pale S1.4 .6:7 0 0 10 -2.4 0"};
}

Species rhino() {
  // This neck has no forms and serves only as the joint on which the head grows, as in badger,
  // tiger, crab, toad and bat. Raising it by 1 lifts head, eye, jaw and ears by 1 too.
  return {.words = "rhino 犀 bull ox",
          .colours = {0xcfd0c6, 0xf6efd8, 0x7d8584, 0xb4b7ae},
          .lyingHeight = 27,
          .body = {{0, 52, 0}, "coat S56 56 62:-23 0 0 0 -1 0 18 3 0; =35mark S26:-26 -30 0 26 -29 0; |*mark S1 2.4 1:8 33 4 3 18 26 2 -2 30 8 -22 20; |*mark S1 2.4 1:-20 28 4 -15 14 25 -14 -4 28 -19 -20 19; "
                               "|*45mark O18 10 29 2.6; |*45mark O25 1 29 2; |*45mark O15 -2 30 1.6; |*45mark O-29 8 26 2.4; |*45mark O-26 -2 28 1.6; "
                               "mark S15 3:16 31 0 12 44 0; mark S14 3:0 27 0 -4 38 0; mark S12 3:-16 26 0 -21 35 0"},
          .neck = {{32, 2, 0}},
          .head = {{18, -1, 0}, "coat O0 0 0 21 21 20; +coat S32 25:8 -5 0 27 -9 0; |*mark O37 -8 6 1.6 2.2 1.6; |*mark S1 2.6 1:6 10 16 13 8 13 17 5 10; |*50mark S.6 1.6 .6:17 -2 14 20 -8 14 18 -14 12"},
          .features = "pale S14 9 1.5:30 2 0 37 14 0 37 31 0; pale S9 1.5:17 12 0 20 23 0",
          .eye = {12, 3, 14.4},
          .jaw = {{6, -15, 0}, "shin S18 13:0 0 0 22 -3 0; =red S7 5:4 7 0 21 2 0"},
          .ear = {{-7, 16, 12}, "coat S6 11 2:0 0 0 -1 8 3 -2 17 6; *60clay S2 5 1:3 4 3 3 8 5 0 14 7"},
          .tail = {{-49, 8, 0}, "coat S5 3:0 0 0 -6 -7 0 -7 -18 0; mark S7 2:-7 -20 0 -8 -28 0"},
          .legs = {{{21, -12, 17}, {23, 0, 17}, ahead, {25, 19, 17}}, {{-26, -10, 13}, {-27, 0, 17}, astern, {30, 20, 17}}},
          .paw = "shin O1 1 0 10.6 6.4 10; |*pale O7.6 -1.6 6 3; *pale O10.4 -1.6 0 3.2; *pale O1 -2 10 2.6"};
}

Species fox() {
  return {.words = "fox 狐",
          .colours = {0xe08238, 0xfcf3e2, 0x3d2c28, 0x4a332b},
          .lyingHeight = 13,
          .body = {{0, 38, 0}, "coat S25 23 29:-17 1 0 -2 1 0 13 0 0; =pale S8 14:-12 -13 0 16 -14 0; *pale O26 -2 0 7 13 10"},
          .neck = {{16, 4, 0}, "coat S22 20:0 0 0 9 13 0; *pale S12 14:9 -3 0 15 8 0"},
          .head = {{11, 17, 0}, "coat O0 0 0 14 13 15; +coat S13 6:7 -3 0 22 -5 0; |+coat S12 1:-1 -4 10 -5 -8 21; |*pale S5 11 9 2:21 -8 1 9 -8 7 0 -8 14 -4 -9 21"},
          .features = "mark O24.4 -4 0 2.6",
          .eye = {10.4, 2, 7.6},
          .jaw = {{5, -8, 0}, "pale S9 4:0 0 0 15 -.6 0; =red S4 2:3 3 0 14 1 0"},
          .ear = {{-2, 9, 8}, "coat S13 9 1:0 0 0 0 9 2 0 19 4; =mark O0 19 4 6; *pale S6 1:4 3 2 3 12 4"},
          .tail = {{-27, 4, 0}, "coat S7 19 22 14 2:0 0 0 -13 0 0 -27 7 0 -37 22 0; =pale O-37 21 0 13"},
          .legs = {{{14, -4, 7}, {15, 0, 7}, astern, {12, 7.4, 6}}, {{-18, -1, 5}, {-20, 0, 8}, astern, {18, 8, 6}, 1.1}},
          .paw = "shin O2 0 0 5.6 3.6 4.2"};
}

// Starts as a copy of the fox and keeps its head forms, features, eye, jaw and the joint of its
// ears, so a change to those in fox changes both beasts.
Species wolf() {
  Species wolf = fox();
  wolf.words = "wolf 狼 dog 狗";
  wolf.colours = {0x6f7f92, 0xe4e8ea, 0x2c333d, 0x9aa6b3};
  wolf.lyingHeight = 16;
  wolf.body = {{0, 46, 0}, "coat S27 27 37:-20 2 0 -3 2 0 14 0 0; =pale S8 16:-12 -13 0 16 -18 0; =55mark S8 14 10:-27 13 0 -4 16 0 14 18 0; *pale O30 -3 0 8 15 12"};
  wolf.neck = {{19, 4, 0}, "coat S30 25:0 0 0 11 10 0; +coat S12 1:0 12 0 -12 21 0; +coat S12 1:6 16 0 -4 27 0; +coat S14 1:12 -6 0 14 -20 0; *pale S12 17:13 -10 0 19 4 0"};
  wolf.head.joint = {15, 14, 0};
  wolf.ear.forms = "coat S11 8 1:0 0 0 0 7 1 0 15 2; *mark S5 1:4 3 2 3 10 3";
  wolf.tail = {{-31, 6, 0}, "coat S7 14 15 2:0 0 0 -12 -3 0 -22 -12 0 -33 -16 0; =mark O-33 -16 0 10"};
  // Roots count from the body's joint but feet from the ground, so both need care when the body's
  // height of 46 changes. The hind leg spans from height 45 to 0, about 45.3 with its slant, and a
  // slack of 1.1 makes it about 49.8 long, which leaves it bent when it stands.
  wolf.legs = {{{16, -6, 9}, {17, 0, 9}, astern, {15, 9, 7.4}}, {{-21, -1, 5}, {-24, 0, 9}, astern, {21, 9.6, 7.4}, 1.1}};
  wolf.paw = "shin O2 0 0 6.6 4 5";
  return wolf;
}

// The words boss and elite are no names of beasts. They make the tiger the figure for such names
// when no beast earlier in the table matches.
Species tiger() {
  return {.words = "tiger 虎 dragon boss elite",
          .colours = {0xeb9a35, 0xfdf5e4, 0x33261f, 0xeb9a35},
          .lyingHeight = 19,
          .body = {{0, 48, 0}, "coat S36 35 42:-25 1 0 -3 0 0 19 1 0; =pale S12 16:-20 -19 0 22 -20 0; *pale O38 -5 0 7 14 12; |*mark S5 4 .6:12 22 1 10 14 16 12 0 21; |*mark S5 4 .6:0 19 1 -2 11 15 0 -5 18; "
                               "|*mark S5 4 .6:-12 18 1 -14 11 14 -11 -3 18; |*mark S5 4 .6:-24 19 1 -26 12 14 -24 2 18; |*mark S4 3 .6:-36 15 1 -37 9 11 -36 2 14"},
          .neck = {{26, 4, 0}},
          .head = {{17, 11, 0}, "coat O0 0 0 18 18 20; +coat O14 -6 0 10 8 10; |+coat S16 2:0 -6 14 -3 -11 25; |*pale S12 12 3:10 -12 10 2 -12 17 -3 -12 25; |*pale O19 -7 4.4 6.4; |*pale O14 4 9.6 4.6; "
                                "*mark S2:11 15 -5 11 15 5; *mark S2:14 12 -4 14 12 4; *mark S2:16 9 -4.6 16 9 4.6; *mark S2:11 15 0 16 9 0; |*mark S3.4 .6:-3 5 20 6 1 19; |*mark S3.4 .6:-4 -3 21 6 -5 19; |*mark S4 .6:-12 13 1 -13 7 12; *clay O23 -2.6 0 2.6 2.4 3.8"},
          .eye = {14.4, 3, 9.6}, .eyeRadius = 2.9,
          .jaw = {{5, -12, 0}, "pale S15 10:0 0 0 12 -2.6 0; =red S8 6:3 5 0 12 2 0; |pale S3 .6:15 0 3.4 16 6 3.4"},
          .ear = {{-3, 14, 13}, "coat O0 3.6 1 4 7 6.6; =mark S3:0 10 -3 0 10.4 2 0 7 7; *pale O3 3 2 3"},
          .tail = {{-41, 6, 0}, "coat S7:0 0 0 -12 -5 0 -23 1 0 -25 15 0 -32 24 0; =mark S3:-10 1 0 -11 -10 0; =mark S3:-17 2 0 -24 -6 0; =mark S3:-20 9 0 -30 8 0; =mark O-32 24 0 7"},
          .legs = {{{21, -6, 10}, {23, 0, 12}, astern, {20, 14, 12}}, {{-27, -2, 8}, {-29, 0, 12}, astern, {26, 14, 11}, 1.1}},
          .paw = "pale O2.6 .6 0 9 5.4 7.4; |*60mark S1:8 2 2.6 11.4 -2 2.8"};
}

// The saddle belongs to the body's forms. Its gold and red bands run through the same three points
// with sizes of 25 and 21, so the two lists of points must change together to keep the gold rim
// even.
Species horse() {
  return {.words = "horse 马 mount saddle",
          .colours = {0xa9683a, 0xf6ecd9, 0x35261f, 0x96592f},
          .lyingHeight = 21,
          .body = {{0, 63, 0}, "coat S41 38 41:-22 1 0 -2 -1 0 18 0 0; =25mark S14:-22 -21 0 20 -21 0; *mark S4:0 0 20 0 -14 14 0 -20 2; |*gold S25:-2 17 4 -2 11 14 -2 3 19; |*red S21:-2 17 4 -2 11 14 -2 3 19; "
                               "wood S8 7 8:-13 24 0 -2 19 0 9 24 0"},
          .neck = {{22, 4, 0}, "coat S31 21:0 0 0 14 30 0; mark S7 13 12 9:-13 14 0 -6 25 0 1 36 0 9 44 0; +mark S9 1:-8 21 0 -20 20 0; +mark S9 1:-2 31 0 -15 32 0; +mark S9 1:4 39 0 -8 43 0"},
          .head = {{17, 34, 0}, "coat O0 0 0 14 14 13; +coat S22 17:5 -3 0 22 -12 0; *pale S3 6 5:11 9 0 19 0 0 27 -7 0; *45mark O27 -14 0 8; |*mark O29 -10 4 1.5; |*red S2.2:19 -1 1 17 -7 9 14 -16 8; |*red S2.2:17 -7 9 4 -5 13 -6 6 11; |*gold O17 -7 9.4 2"},
          .features = "mark S9 7 1:0 13 0 7 12 0 13 7 0",
          .eye = {7, 3, 10.4}, .eyeRadius = 2.9,
          .jaw = {{4, -10, 0}, "coat S12 8:0 0 0 16 -9 0"},
          .ear = {{-4, 10, 7}, "coat S6 8 1:0 0 0 0 7 1 1 15 2; *mark S3 1:3 5 2 3 11 3"},
          .tail = {{-40, 10, 0}, "mark S6 13 15 10 2:0 0 0 -10 0 0 -16 -14 0 -17 -30 0 -23 -42 0; +mark S9 1:-14 -22 0 -10 -40 0"},
          .legs = {{{20, -8, 10}, {21, 0, 10}, ahead, {18, 9.6, 7.6}, 1.05}, {{-24, -3, 7}, {-27, 0, 11}, astern, {26, 10.6, 7.6}, 1.05}},
          .paw = "pale S8 10:0 6 0 1 1 0; =mark O1 -3 0 9 5 9"};
}

Species crab() {
  // Bends the legs upwards and a little out to the right. The first leg spans about 29.1 from root
  // to foot, and its slack of 1.35 makes it about 39.3 long, spare length that lets the joint
  // stand high.
  constexpr Vec up{0, 1, 0.4};
  return {.words = "crab 蟹", .gait = Gait::Scuttle,
          .colours = {0xcf5a3c, 0xf6dcb4, 0x7b8684, 0xd9744a},
          .lyingHeight = 13,
          .body = {{0, 25, 0}, "coat O0 0 0 21 15 28; |+coat S10 1:0 3 24 0 7 35; =pale O4 -15 0 20 8 24; *ink S.6 1.6 .6:20 3 -5 21 1 0 20 3 5; "
                               "mark O-4 11 0 15 8 20; +mark S14 3:-6 14 0 -8 26 0; |+mark S11 3:-4 13 11 -5 21 15; =45pale O-4 21 -2 7 3 10; |=50ink S1:8 9 6 -2 17 6 -16 12 8"},
          .neck = {{14, 9, 0}},
          .head = {{0, 2, 0}, "coat S0:2 11 -8 2 11 8; |+coat S4.4:1 0 7 2 7 8; |+coat O3 11 8 5.4; |*pale O4.6 11 8.3 4.6"},
          .eye = {6, 11, 8.6},
          .wing = {{12, -2, 23}, "coat S7 8:0 0 0 4 -2 10 8 4 15; shin O12 11 17 9 11 9.6; +shin S11 8 1:12 16 21 15 27 19 17 34 11; +shin S8 6 1:15 13 10 18 19 6 19 25 5; =80pale O18 31 10 8"},
          .legs = {{{6, -5, 22}, {13, 0, 42}, up, {7, 6.4, 2}, 1.35}, {{-3, -5, 23}, {-5, 0, 46}, up, {7, 6.4, 2}, 1.35}, {{-11, -5, 19}, {-23, 0, 37}, up, {7, 6.4, 2}, 1.35}}};
}

// The hind legs are folded: root and foot are about 18.6 apart, but a slack of 2.2 gives them
// about 41 to stretch in a hop. The bronze disc is among the jaw's forms and so goes with the
// mouth.
Species toad() {
  return {.words = "toad 蟾 蛙 frog", .gait = Gait::Hop,
          .colours = {0xd9a836, 0xfaeec2, 0x8c5f1f, 0xc8952c},
          .lyingHeight = 17,
          .body = {{0, 23, 0}, "coat O-3 0 0 26 21 25; *pale O17 -8 0 11 14 18; *mark O-10 20 0 6 3 6; *pale O-10 21 0 2 1.2 2; |*mark O-8 13 18 4.6; |*pale O-8 13 18.6 1.5; |*mark O-22 9 11 4; |*pale O-22.6 9 11 1.3; |*60mark O2 4 24 2.4"},
          .neck = {{6, 8, 0}},
          .head = {{7, 7, 0}, "coat O3 0 0 18 11 22; |+coat O3 11 12 8; |*pale O7 12 13.6 5.8; |*mark O19 3 3.4 1; |*45red O12 -1 17 3.6"},
          .eye = {8.6, 12, 14}, .eyeRadius = 3.4,
          .jaw = {{-6, -5, 0}, "pale O10 -2 0 17 8 20; =red O11 4 0 14 5 16; bronze O26 -4 0 2 6.6 6.6; =ink O27 -4 0 1 2 2"},
          .legs = {{{12, -4, 16}, {21, 0, 19}, {-1, 0, 1}, {11, 8, 7}, 1.12}, {{-14, -7, 19}, {-9, 0, 27}, {1, 0.8, 0.6}, {19, 14, 7}, 2.2}},
          .paw = "shin O1 0 0 5 3 5; |+shin S4 3.6:2 0 2 8 -1 6; +shin S4 3.6:2 0 0 10 -1 0"};
}

// The list of legs stays empty, so code that walks over it must accept none. In the wing, the skin
// and the bones on it share corners such as 18 22, 14 42 and -2 58; move them in both.
Species bat() {
  return {.words = "bat 蝠", .gait = Gait::Flight,
          .colours = {0x54466b, 0xd9c3cf, 0x2b2338, 0x9068a8},
          .lyingHeight = 15,
          .body = {{0, 58, 0}, "coat O0 0 0 12 16 13; *70pale O9 -1 0 5 10 8; |mark S4 3 4:-1 -14 5 -2 -21 6 1 -23 6"},
          .neck = {{1, 8, 0}},
          .head = {{3, 12, 0}, "coat O0 0 0 13 12.6 15; *pale O11 -4 0 4 5 7; *mark O14 -2 0 1.6 1.6 2.6; |*glow O10.6 2.4 6.6 4.2"},
          .features = "|white S2.6 .6:13 -7 3.4 13 -12 3.4",
          .eye = {11.4, 2.4, 6.6}, .eyeRadius = 2.2,
          .jaw = {{2, -7, 0}, "pale O6 -1 0 6 4 7; =red O7 2 0 5 3 5"},
          .ear = {{-1, 8, 8}, "coat S11 13 1:0 0 0 0 9 4 0 22 8; *pink S4 7 1:4 3 1 4 9 4 2 17 7"},
          .wing = {{-3, 6, 9}, "shin M0 2 0 0 18 22 0 14 42 0 -2 58 0 -1 49 0 -5 43 0 -14 41 0 -9 33 0 -10 26 0 -18 22 0 -12 15 0 -11 8 0 -16 0; =60mark S1.6 .8:0 18 22 0 -14 41; =60mark S1.6 .8:0 18 22 0 -18 22; "
                               "coat S5 4:1 2 0 1 18 22; +coat S4 3 1:1 18 22 1 14 42 1 -2 58; +coat S3 .6:1 18 22 1 25 20"}};
}
// clang-format on

}  // namespace

const Species* speciesOf(std::string_view name) {
  // Built once and kept until the program ends, so returned pointers stay valid. The first match
  // wins, so tiger and badger stand last: their general words, such as elite and monster, would
  // otherwise beat a named beast. An elite wolf is thus a wolf.
  static const Species all[] = {rhino(), fox(), wolf(), horse(), crab(), toad(), bat(), tiger(), badger()};
  const auto among = [](std::string_view words) -> const Species* {
    const auto found =
        std::ranges::find_if(all, [&](const Species& one) { return art::mentions(words, one.words); });
    return found == std::end(all) ? nullptr : found;
  };
  // A hit in the name itself ends the search before any icon is looked up.
  if (const Species* species = among(name)) return species;
  // The icons of beasts know further words for them.
  const art::Motif* motif = art::bodyOf(name);
  // Only motifs whose group ends in head count as beasts. Any other motif, or none, gives null.
  return motif && motif->group.ends_with("head") ? among(motif->words) : nullptr;
}

}  // namespace pv::figures
