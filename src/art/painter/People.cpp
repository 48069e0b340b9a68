/*
 * Turns a name into a picture of its bearer: a head, a face on a tile, a bust or a whole small
 * figure. `personOf` settles the looks first, trying the name as a hero model, then as a listed
 * character, and otherwise leaving them to a chance seeded with the hash of the name. The result
 * pairs drawings, kept as text, with the materials those drawings call for. The drawing functions
 * then set a frame that maps the head's or body's box onto the sheet and paint from back to front.
 * All looks live in constant tables that refer to one another by position, so reordering one
 * changes the people who point into it.
 */
#include "art/painter/People.h"

#include <optional>

#include "art/painter/Icons.h"
#include "art/painter/Motifs.h"

namespace pv::art {
namespace {

// A head lies in a box of 100 × 100 with its face around (50, 54). Hair comes in two layers, behind and
// before it.
// clang-format off
struct Hair {
  // `personOf` searches this for one letter, but `looksOf` compares the whole text, so "mwo" suits
  // everybody in the first and counts as neither old nor a woman in the second.
  std::string_view who;  // m man, w woman, o old; any of them
  std::string_view back, front;
};
// Back layers may run past the box, to y = 112 for the long hair, because the shoulders or the
// body are painted over them. Shapes in the "hair" material take the person's hair ink, while
// "gold", "red" and the like keep their own colour. The shaven head uses a thin wash of ink
// instead of "hair", so the hair ink does not show on it.
constexpr Hair hairs[] = {
    // A knot with a clasp, hair drawn back
    {"m", "", "hair O50 11 9.5 9; gold R41 16.5 18 5 2; hair M22 54 C16 22 34 15 50 15 C66 15 84 22 78 54 C76 42 71 35 64 31 Q50 25 36 31 C29 35 24 42 22 54 Z; -45light S.6 1.2 .4:34 24 44 19 54 18.5"},
    // Half open, long strands before the ears
    {"m", "hair M22 36 Q10 74 18 104 Q50 96 82 104 Q90 74 78 36 Z", "hair O50 10 8 8.4; jade R43 15 14 4.6 2; hair M21 66 C15 22 34 14.5 50 14.5 C66 14.5 85 22 79 66 Q76 58 76 46 Q68 42 62 30 Q48 42 30 42 Q25 52 21 66 Z; -45light S.6 1.2 .4:33 24 43 19 53 18"},
    // A band across the forehead, a tuft behind
    {"m", "hair M60 18 Q92 0 96 30 Q98 52 88 62 Q86 40 66 30 Z", "hair M22 52 C14 26 30 12 50 13 C72 12 86 26 78 52 Q76 42 73 37 L68 42 62 34 54 41 48 33 40 41 34 34 28 41 Q24 44 22 52 Z; red M22 35 Q50 26 78 35 L78.6 41 Q50 32 21.4 41 Z; gold O50 33.4 4 3.4"},
    // A ferryman's hat of straw
    {"mwo", "hair M24 38 Q19 70 26 86 Q32 82 37 89 Q44 84 50 90 Q56 84 63 89 Q68 82 74 86 Q81 70 76 38 Z", "hair M23 52 Q24 32 50 32 Q76 32 77 52 Q70 40 50 40 Q30 40 23 52 Z; straw M50 2 Q66 22 102 42 Q50 30 -2 42 Q34 22 50 2 Z; -50wood S1:50 4 22 34; -50wood S1:50 4 40 33; -50wood S1:50 4 60 33; -50wood S1:50 4 78 34; -40wood S.8:30 20 50 16 70 20; -40wood S.8:18 29 50 23 82 29; red S1.6:25 38 30 70 47 86; red S1.6:75 38 70 70 53 86"},
    // A scholar's cap
    {"m", "", "hair M23 54 Q20 32 50 32 Q80 32 77 54 Q74 42 64 38 L36 38 Q26 42 23 54 Z; ink M24 36 Q22 10 34 6 L66 6 Q78 10 76 36 Q50 28 24 36 Z; -40light S1:30 14 50 10 70 14; jade R45 19 10 8 2; ink M76 26 Q92 24 98 32 L96 38 Q86 32 76 34 Z; ink M24 26 Q8 24 2 32 L4 38 Q14 32 24 34 Z"},
    // A monk
    {"mo", "", "-22ink M27 44 C27 25 73 25 73 44 Q68 33 50 32.4 Q32 33 27 44 Z; -75clay O42 31 1.2 1; -75clay O50 30 1.2 1; -75clay O58 31 1.2 1"},
    // Two buns with ribbons
    {"w", "hair M24 42 Q18 76 26 92 L36 84 64 84 74 92 Q82 76 76 42 Z", "hair O24 15 12 11.4; hair O76 15 12 11.4; red S3.4:15 24 24 27 33 22; red S3.4:85 24 76 27 67 22; red S2.4 1.4:18 25 14 36 16 46; red S2.4 1.4:82 25 86 36 84 46; hair M21 60 C15 24 34 14.5 50 14.5 C66 14.5 85 24 79 60 Q76 50 74 42 Q62 42 54 30 Q48 44 26 42 Q24 50 21 60 Z; -45light S.6 1.2 .4:34 24 44 19.4 54 19"},
    // Piled up, with a pin and a blossom
    {"w", "hair M22 40 Q12 80 22 106 L36 96 Q50 92 64 96 L78 106 Q88 80 78 40 Z", "gold S1.6:68 2 92 10; gold S1:90 10 91 22; red O91 23 2 2.4; hair M36 16 Q30 -2 50 -3 Q72 -3 66 16 Z; hair O36 9 9 7.4; hair M21 62 C14 24 34 13.5 50 13.5 C66 13.5 86 24 79 62 Q77 50 73 42 Q58 38 50 28 Q42 38 27 42 Q23 50 21 62 Z; -45light S.6 1.2 .4:35 23 45 18.6 55 18.4; pink O27 19 4.4 4; pink O33 15 4 4; pink O34 22 4 4; gold O31 19 2 2"},
    // Long and open, straight over the brow
    {"w", "hair M22 34 Q6 84 16 112 L84 112 Q94 84 78 34 Z", "hair M20 70 C13 24 32 12 50 12 C68 12 87 24 80 70 Q76 60 75 44 L70 45 66 42 58 45 50 42 42 45 34 42 30 45 25 44 Q24 60 20 70 Z; jade S2.4:24 26 50 15.6 76 26; -45light S.6 1.4 .4:30 33 42 29 56 29; red O76 27 3.6 3.6"},
    // A plait over the shoulder
    {"w", "hair M23 40 Q17 74 26 84 L74 84 Q83 74 77 40 Z", "hair M20 58 C15 22 36 13 52 13 C68 13 85 24 79 56 Q77 46 72 40 Q50 40 38 27 Q34 40 25 44 Q22 50 20 58 Z; hair O22 70 7 7; hair O20 81 6.6 6.6; hair O21 92 6 6; red S3:16 98 21 99.6 26 98; hair M17 100 L25 100 Q24 112 20 114 Q17 110 17 100 Z; pink O70 20 4.4 4.4; pink O76 24 4 4; gold O73 22 1.8 1.8"},
    // Old: a small white knot
    {"o", "", "hair O50 13 7.5 7; wood S2:38 10 62 15; hair M22 54 C17 26 34 18 50 18 C66 18 83 26 78 54 Q76 44 70 38 Q50 26 30 38 Q24 44 22 54 Z; -40light S.6 1.2 .4:36 25 45 21.4 54 21"},
};

// Positions in `hairs`, counted from 0. They must move along when an entry is inserted before
// them, and so must the bare numbers in `heroHairs` and `characters`, such as `hairs[6]` for the
// two buns.
constexpr std::size_t strawHat = 3, cap = 4, shaven = 5, whiteKnot = 10;

// A whole face in one text: eyes, brows, nose and mouth. That is why people who take their face
// from here leave `Person::mouth` empty.
struct Features {
  std::string_view who, shapes;
};
// Each letter of m, w and o must occur in at least one entry, here as in `hairs`, since `choose`
// picks among the fitting ones without a fallback. Both halves of a face are written out around x
// = 50: a cheek at 33 has its twin at 67.
constexpr Features features[] = {
    // Awake
    {"mw", "-30red O33 66 5.4 3.2; -30red O67 66 5.4 3.2; -95white M33 57 Q38.5 51.5 45 56.4 Q39 62 33 57 Z; -95white M67 57 Q61.5 51.5 55 56.4 Q61 62 67 57 Z; "
           "-95iris O39.5 56.8 3.1 3.9; -95iris O60.5 56.8 3.1 3.9; -95white O38.4 55.2 1.1 1.2; -95white O59.4 55.2 1.1 1.2; -95lash S.6 2.6 1.5:31.6 57 38.6 51.8 45.6 56; -95lash S.6 2.6 1.5:68.4 57 61.4 51.8 54.4 56; "
           "-90brow S.8 2.2 .8:31 48.4 38 45.4 45 47.2; -90brow S.8 2.2 .8:69 48.4 62 45.4 55 47.2; -60clay S.4 1.3 .4:50.4 61 51.8 66.4 49.2 67.2; -85mouth S.5 2.3 .5:45.4 73 50 74.6 54.6 73"},
    // Smiling, eyes closed
    {"wmo", "-36red O33 65 5.6 3.4; -36red O67 65 5.6 3.4; -95lash S.6 2.3 .6:32.4 58.4 39 54 45.4 58.4; -95lash S.6 2.3 .6:67.6 58.4 61 54 54.6 58.4; "
            "-85brow S.8 2 .6:32 48.4 39 45.4 45 47; -85brow S.8 2 .6:68 48.4 61 45.4 55 47; -60clay S.4 1.2 .4:50.2 62 51.4 66.6 49.2 67.2; -90mouth M44 71.6 Q50 74 56 71.6 Q54 78.4 50 78.4 Q46 78.4 44 71.6 Z"},
    // Resolute
    {"m", "-95white M32.6 57.6 Q38 53 45.6 57.2 Q38.6 61 32.6 57.6 Z; -95white M67.4 57.6 Q62 53 54.4 57.2 Q61.4 61 67.4 57.6 Z; -95iris O40 57 2.9 3.2; -95iris O60 57 2.9 3.2; -95white O39 55.8 .9 1; -95white O59 55.8 .9 1; "
          "-95lash S.8 2.6 1.8:31 56 38.6 53 46 57; -95lash S.8 2.6 1.8:69 56 61.4 53 54 57; -95brow S1.2 3 1.4:30 47 38 46.2 46 50.4; -95brow S1.2 3 1.4:70 47 62 46.2 54 50.4; "
          "-65clay S.4 1.5 .4:50.4 60 52.2 66.6 49 67.6; -85mouth S.5 1.8 .5:44.6 74 50 73.4 55.4 74"},
    // A beauty mark and painted eyes
    {"w", "-34red O33 66 5.6 3.2; -34red O67 66 5.6 3.2; -95white M33 57 Q39 51 45 56.4 Q39 62 33 57 Z; -95white M67 57 Q61 51 55 56.4 Q61 62 67 57 Z; -95iris O39.6 56.6 3.2 4; -95iris O60.4 56.6 3.2 4; -95white O38.4 55 1.2 1.3; -95white O59.2 55 1.2 1.3; "
          "-95lash S.6 2.8 1.4:29.6 55.4 38 51.6 45.6 56.2; -95lash S.6 2.8 1.4:70.4 55.4 62 51.6 54.4 56.2; -45red S.6 1.8 .6:29.6 53.6 36 50 42 51; -45red S.6 1.8 .6:70.4 53.6 64 50 58 51; "
          "-75brow S.6 1.5 .5:32 46.6 39 43.8 45.6 46.4; -75brow S.6 1.5 .5:68 46.6 61 43.8 54.4 46.4; -90red M50 33.6 Q52.4 37 50 40 Q47.6 37 50 33.6 Z; -55clay S.4 1 .4:50.2 62 51.2 66.4 49.4 67; -95mouth M45.6 72.6 Q48.4 71 50 72 Q51.6 71 54.4 72.6 Q50 77 45.6 72.6 Z"},
    // Wrinkled and kind
    {"o", "-22red O34 66 5 3; -22red O66 66 5 3; -95lash S.6 2 .6:33 57.6 39 55 45 58; -95lash S.6 2 .6:67 57.6 61 55 55 58; -50clay S.6:31 62 35 64 40 63; -50clay S.6:69 62 65 64 60 63; -40clay S.6:40 39 50 38 60 39; "
          "hair M30 49 Q38 42 46 48 Q38 47 30 53 Z; hair M70 49 Q62 42 54 48 Q62 47 70 53 Z; -65clay S.4 1.6 .4:50.4 60 52.4 66.6 48.8 67.6; -80mouth S.5 1.8 .5:45 73.4 50 74.8 55 73.4"},
};
// The third beard covers the mouth that the face has already drawn, so it brings a mouth of its
// own, laid on after its hair. `personOf` and `characters` refer to these by position.
constexpr std::string_view beards[] = {
    "",
    "hair M40 70 Q50 67 60 70 Q56 72 50 71 Q44 72 40 70 Z; hair M45 79 Q50 77 55 79 Q55 92 50 98 Q45 92 45 79 Z",
    "hair M30 62 Q34 72 41 70 Q50 66 59 70 Q66 72 70 62 Q74 86 62 100 Q54 114 50 116 Q46 114 38 100 Q26 86 30 62 Z; -85mouth M45 74 Q50 76.4 55 74 Q50 78.6 45 74 Z; -40light S.6 1.2 .4:50 82 49 98 50 110; -40light S.6 1 .4:40 80 42 94; -40light S.6 1 .4:60 80 58 94",
    "hair M40 71 Q45 68 50 70.4 Q55 68 60 71 Q68 76 70 72 Q66 80 56 73.4 L50 72.4 44 73.4 Q34 80 30 72 Q32 76 40 71 Z"};

// Uses the coordinates of the head's box but reaches beyond it, from x = -3 to 103 and down to y =
// 152. The lower part is meant to run off the sheet: `bust` ends at y = 146, and `head` on a
// square sheet at about 104.
constexpr std::string_view shoulders =
    "robe M-3 152 Q-3 122 10 111 Q24 101 37 91 L63 91 Q76 101 90 111 Q103 122 103 152 Z; skin M42 84 L58 84 60 96 50 110 40 96 Z; lining M60 90 L69 93 Q63 110 53 121 L44 113 Q54 103 60 90 Z; "
    "trim M40 90 L31 93 Q42 122 72 152 L86 152 Q54 120 40 90 Z; -35light S.8 1.6 .6:14 112 8 126 6 146; -22dark S.6 2.4 .6:24 150 26 134 33 122; -22dark S.6 2.4 .6:92 150 88 134 80 124";

// The body of a small figure, in a box of 100 × 170 under a head three quarters as large.
constexpr std::string_view body =
    "ink M30 152 Q28 164 34 165 L47 165 47 150 Z; ink M70 152 Q72 164 66 165 L53 165 53 150 Z; "
    "robe M37 76 L63 76 Q74 92 80 150 Q64 158 50 156 Q36 158 20 150 Q26 92 37 76 Z; -45dark S.8 2 1:50 118 47 136 48 154; -35light S.8 1.6 .8:30 120 26 134 25 148; "
    "lining M55 74 L63 76 Q60 87 52 96 L45 91 Q52 84 55 74 Z; trim M45 74 L37 76 Q43 93 62 109 L69 104 Q51 90 45 74 Z; "
    "belt M29.6 106 Q50 113 70.4 106 L72 115 Q50 122 28 115 Z; jade O50 114 4.4 4.4";
// `figure` takes the remainder by the size of this list, so a further pose also changes the arms
// of people who already have one.
constexpr std::string_view arms[] = {
    // Sleeves hang, hands before the belt
    "robe M38 76 Q22 82 18 104 Q22 118 40 116 L44 106 Q34 104 36 96 Z; robe M62 76 Q78 82 82 104 Q78 118 60 116 L56 106 Q66 104 64 96 Z; skin O50 110 8 5; trim M36 105 L44 105 42 117 35 117 Z; trim M64 105 L56 105 58 117 65 117 Z",
    // One hand on the hip, the other free
    "robe M38 76 Q18 84 12 108 L24 116 Q34 100 40 92 Z; skin O17 116 5 5; trim M10 106 L24 114 22 119 8 111 Z; robe M62 76 Q84 84 88 100 Q84 112 68 114 L66 106 Q74 102 64 94 Z; skin O67 110 4.6 4.6; trim M70 105 L74 113 69 115 65 106 Z",
};
// The eyes of those whom players can choose to be, by sex and look. What begins with "|" stands on both
// sides.
constexpr std::string_view heroEyes[2][3] = {
    {// Kind
     "|-12red O33 67 5 2.6; |-95white M33 58.6 Q39 53.4 45.6 58 Q43 62.4 38.8 62.4 Q35 62 33 58.6 Z; |-95iris O39.6 58.4 3.6 3.9; |-90lash O39.6 58.6 1.7 2.1; |-95lash S.6 2.2 2.4 1.6 .5:32 59.4 35 55.6 39.4 54 43 55 45.8 57.8; "
     "|-92brow S1 2.8 .9:31.4 49 38.4 46.2 45.4 48.8; -95white O38 56.8 1.2 1.3; -95white O59.2 56.8 1.2 1.3; -45clay S.4 1.1 .4:50.6 62.6 51.6 66.2 49.8 66.8",
     // Awake
     "|-12red O33 67 5 2.6; |-95white M32.8 58.2 C34 51.8 43.4 51 45.8 57.2 Q43.8 62.8 38.8 62.8 Q34.6 62.2 32.8 58.2 Z; |-95iris O39.6 57.6 3.9 4.7; |-90lash O39.6 58 1.8 2.6; |-95lash S.6 2.6 2.8 1.8 .5:31.6 58.4 34.6 53.6 39 51.8 43.2 53.2 46 56.8; "
     "|-92brow S1.2 3 1:30.6 47.4 38 44.2 45.6 47.4; -95white O37.8 55.4 1.4 1.6; -95white O59 55.4 1.4 1.6; -45clay S.4 1.1 .4:50.6 62.6 51.6 66.2 49.8 66.8",
     // Resolute
     "|-95white M32.4 57.4 Q38.6 53.6 45.8 58.6 Q42 61.8 38 61.4 Q34 60.6 32.4 57.4 Z; |-95iris O39.8 57.6 3.5 3.8; |-90lash O39.8 57.8 1.6 2.1; |-95lash S.8 2.8 2.6 1.8 .6:30.6 55 34.6 53.8 39 54.2 43 56 46 58.8; "
     "|-95brow S1.4 3.3 1.4:29.6 45.4 38 45 46 50; -95white O38 56 1.1 1.3; -95white O59.2 56 1.1 1.3; -45clay S.4 1.1 .4:50.6 62.6 51.6 66.2 49.8 66.8"},
    {"|-26red O33 67 5.4 2.8; |-95white M32.8 58.6 Q39 52.6 45.8 58 Q43.6 63 38.8 63 Q34.6 62.6 32.8 58.6 Z; |-95iris O39.4 58.6 4 4.4; |-90lash O39.4 59 1.9 2.4; |-95lash S.6 2.6 2.6 1.6 .4:31.2 59.8 34.6 55.2 39 53.6 43 54.8 45.8 57.8; "
     "|-80brow S.6 1.7 .5:32.4 48.8 38.6 46.6 45 48.4; -95white O37.8 56.8 1.3 1.4; -95white O59 56.8 1.3 1.4; -45clay S.4 1 .4:50.6 62.6 51.4 66.2 49.8 66.8",
     "|-28red O32.8 67.4 5.4 2.8; |-95white M32.4 58.6 C33.4 51 43.6 49.6 46 57.4 Q44.4 64 38.8 64 Q34 63.4 32.4 58.6 Z; |-95iris O39.4 57.8 4.3 5.5; |-90lash O39.4 58.4 2.1 3; |-95lash S.6 2.9 2.9 1.7 .4:30.8 59 34 53 38.8 50.8 43.2 52.4 46 56.8; |-90lash S1.6 .5:31.6 57.4 28.8 55; "
     "|-80brow S.6 1.8 .5:32 46.4 38.4 43.6 45 45.6; -95white O37.6 55.2 1.6 1.8; -95white O58.8 55.2 1.6 1.8; -45clay S.4 1 .4:50.6 62.6 51.4 66.2 49.8 66.8",
     // Painted, with a mark on the brow
     "|-30red O32.6 67 5.2 2.6; |-34red M29 53 Q36 48.6 45 54 Q37 51.6 30.8 57 Z; |-95white M32 57 Q38.6 51.4 46 58.4 Q41 62.6 37 61.6 Q33.6 60.4 32 57 Z; |-95iris O39.6 57.6 3.8 4.4; |-90lash O39.6 57.8 1.8 2.4; |-95lash S.6 2.6 2.7 1.8 .4:28.4 52.8 33.4 53 38.6 53 43 55 46 58.6; "
     "|-80brow S.5 1.7 .7:30.8 43.6 38 43.4 45.2 46.8; -95white O37.8 55.6 1.3 1.5; -95white O59 55.6 1.3 1.5; -95red M50 33.6 Q52.6 37.2 50 40.6 Q47.4 37.2 50 33.6 Z; -45clay S.4 1 .4:50.6 62.6 51.4 66.2 49.8 66.8"}};
// Sex and look index this as they do `heroEyes`. Eyes and mouth are separate texts because a hero
// can change one and keep the other.
constexpr std::string_view heroMouths[2][3] = {
    {"-88mouth M44.8 72.2 Q50 74 55.2 72.2 Q53 76.8 50 76.8 Q47 76.8 44.8 72.2 Z",
     "-85mouth S.5 2 .5:45 72.8 50 74.6 55 72.6", "-85mouth S.6 2 .5:45.4 73.2 50 73.7 55 72.4"},
    {"-90mouth M45 72 Q50 74.4 55 72 Q53.6 77.6 50 77.6 Q46.4 77.6 45 72 Z; -80white M46.6 73.2 Q50 74.8 53.4 73.2 Q50 75.8 46.6 73.2 Z",
     "-88mouth M46.2 73 Q48.6 71.6 50 72.6 Q51.4 71.6 53.8 73 Q50 76.8 46.2 73 Z; -60mouth S.3 .9 .3:45.4 73 50 74 54.6 73",
     "-90mouth M47 72.8 Q48.8 71.4 50 72.2 Q51.2 71.4 53 72.8 Q50 77.4 47 72.8 Z"}};
// The first index is the sex, with 0 for a boy and 1 for a girl, and the second is the look's
// number less one. Some entries borrow from `hairs`, so an edit there also alters the girl's
// looks.
constexpr Hair heroHairs[2][3] = {
    {// Short and wild, under a band whose ends fly
     {"m", "red M72 36 Q90 42 95 62 L88 60 86 66 Q84 48 72 41 Z; red M72 38 Q82 54 82 78 L77 73 73 77 Q77 56 70 42 Z", "hair M22 56 Q17 44 19 34 L12 31 21 25 18 15 30 16 33 5 43 11 53 2 59 11 72 7 72 17 84 18 80 27 87 34 81 36 Q83 46 78 56 Q76 44 73 39 L68 46 62 37 54 45 48 36 40 45 34 37 28 44 Q24 47 22 56 Z; -45light S.6 1.3 .4:32 24 42 18.4 53 18; red M19 35 Q50 24 81 35 L81 41 Q50 30 19 41 Z; gold O50 32.2 4 3.4"},
     // A tail from a small crown, strands before the ears
     {"m", "hair M60 16 Q70 4 82 14 Q94 28 90 54 Q88 74 94 88 Q86 86 83 78 Q82 90 76 98 Q76 84 70 72 Q66 56 68 40 Q66 26 60 16 Z; =30light S.4 1.3 .3:78 16 84 36 81 64", "hair O50 8.6 9 8.8; gold M40 19 L41.6 8.6 46 13.6 50 6.4 54 13.6 58.4 8.6 60 19 Z; jade O50 15 2 2.2; |hair S1.6 3.4 2.6 .4:24.6 46 22.6 58 23.4 72 27 84; hair M22 54 C16 22 34 15 50 15 C66 15 84 22 78 54 Q76.4 43 71 36.6 Q66 32.6 61.6 30 Q54 39 43 41.4 L46 34.6 Q36.6 41 29 41.6 Q24.6 46 22 54 Z; -45light S.6 1.4 .4:32 26 42 20.4 54 19.6"},
     // Open, half of it tied
     {"m", "hair M22 36 Q8 76 14 108 Q22 98 27 112 Q36 98 42 108 Q50 98 58 108 Q64 98 73 112 Q78 98 86 108 Q92 76 78 36 Z", "hair O50 11 7.4 7.6; jade R43.6 15.4 12.8 4.4 2; hair M19.6 78 C13 22 34 14 50 14 C66 14 87 22 80.4 78 Q75 62 75.4 46 Q62 42 57 27 Q50 44 30 43 Q25 58 19.6 78 Z; -45light S.6 1.4 .4:31 25 42 19.4 55 19"}},
    {hairs[6],
     // Piled up, with a pin and blossoms
     {"w", "hair M24 38 Q10 78 18 110 Q24 100 29 114 Q37 102 43 110 Q50 100 57 110 Q63 102 71 114 Q76 100 82 110 Q90 78 76 38 Z", hairs[7].front},
     {"w", "hair M22 34 Q4 80 12 112 Q21 102 26 117 Q36 104 42 113 Q50 102 58 113 Q64 104 74 117 Q79 102 88 112 Q96 80 78 34 Z", hairs[8].front}}};
// A cook's cloth, knotted at the side.
constexpr Hair cooksCloth = {"m", "", "hair M23 54 Q20 32 50 32 Q80 32 77 54 Q74 43 66 40 L34 40 Q26 43 23 54 Z; white M21 38 Q14 8 50 7 Q86 8 79 38 Q50 28 21 38 Z; -25ink S.4 1.2 .4:38 12 34 20 35 29; -25ink S.4 1.2 .4:58 12 63 20 63 29; blue M21 35 Q50 25 79 35 L79 41 Q50 31 21 41 Z; blue M78 36 Q92 34 94 46 L86 45 86 54 Q80 48 77 41 Z"};
// A founder of bells wears her masterpiece, crack and all.
constexpr Hair foundersHair = {"w", "hair M23 40 Q15 72 23 94 Q50 84 77 94 Q85 72 77 40 Z", "hair O33 15 11 9.4; hair O67 15 11 9.4; red S2.4 3 1:30 17 22 28 22 46; red S2.4 3 1:70 17 78 28 78 46; bronze M35 17 Q41 11 40.4 4 Q41 -5 50 -5.4 Q59 -5 59.6 4 Q59 11 65 17 Q50 22 35 17 Z; =gold S2:34 12.8 50 17.4 66 12.8; =gold S1:38 4.4 50 7 62 4.4; gold O50 -6.4 3 2.7 O~50 -6.4 1.1 1; -85ink S.4 1.2 .8 .3:55 -2 52.6 3 56 7.6 53.6 12; hair M21 62 C14 24 34 15 50 15 C66 15 86 24 79 62 Q77 50 72 42 Q58 39 45 28 Q41 40 27 43 Q23 50 21 62 Z; -85white S.6 3.4 1:50 17 38 24 27.6 40; -45light S.6 1.2 .4:55 19.4 66 24 73 33"};
// An old angler whom the herons take for one of theirs.
constexpr Hair heronsHair = {"o", "hair M22 34 Q4 80 12 112 Q21 102 26 117 Q36 104 42 113 Q50 102 58 113 Q64 104 74 117 Q79 102 88 112 Q96 80 78 34 Z", "ink S2 3.4 2.4 .5:54 12 68 0 88 -2 108 13; ink S2 3.4 2.4 .5:54 12 72 7 88 11 101 28; white S2 4 3 .5:52 12 63 -6 84 -10 107 -2; hair O50 11 9 8; jade R41 14.6 18 5 2; hair M19.6 78 C13 22 34 14 50 14 C66 14 87 22 80.4 78 Q75 62 75.4 46 Q70 34 50 30 Q30 34 24.6 46 Q25 62 19.6 78 Z; -45light S.6 1.4 .4:31 25 42 19.4 55 19"};
// A crown that has been in every ballad, over white hair.
constexpr Hair latecomersHair = {"m", "red M62 12 Q88 -2 108 22 L100 22 102 32 Q88 12 64 19 Z; hair M60 16 Q72 0 86 10 Q103 26 97 56 Q95 82 104 104 Q93 101 88 91 Q86 106 76 116 Q78 96 70 80 Q64 58 68 40 Q66 26 60 16 Z; =30light S.4 1.4 .3:80 14 90 38 86 74", "hair O50 8 10 9; gold M35 20 L33 5 41 11 44 -1 50 -9 56 -1 59 11 67 5 65 20 Q50 15 35 20 Z; red O50 7 2.8 3.8; red O39.6 13.4 1.5 1.7 O60.4 13.4 1.5 1.7; |hair S1.6 4 3 .4:24.6 44 21 58 21.6 76 27 94; hair M22 54 C16 22 34 15 50 15 C66 15 84 22 78 54 Q76.4 43 71 36.6 Q66 32.6 61.6 30 Q54 39 43 41.4 L46 34.6 Q36.6 41 29 41.6 Q24.6 46 22 54 Z; -45light S.6 1.4 .4:32 26 42 20.4 54 19.6"};
// A complete face, mouth included. "|" mirrors an eye from x to 100 - x, so the iris at 39.6 gets
// a twin at 60.4. The glints are written singly, at 38.2 and 59.2, because both lie to the left of
// their iris, as from one light; mirroring would put the second on the right.
constexpr std::string_view drowsy =
    "|-95white M32.4 57.8 Q38.8 54.8 45.8 58.2 Q42.6 62.4 38.6 62.2 Q34.6 61.6 32.4 57.8 Z; |-95iris O39.6 59.2 3.5 3; |-90lash O39.6 59.4 1.6 1.7; |-95lash S.6 3 3.2 2.2 .5:30.4 57.8 35 55.6 39.6 55.2 43 56 46.2 58.4; |-45lash S.4 1.1 .3:33 52.2 38.6 50.6 44.6 52.2; "
    "|-92brow S.8 2.4 .8:30.6 44.6 38 43 45.4 46; -95white O38.2 58 1.1 1 O59.2 58 1.1 1; -90red M50 33 Q52.6 37 50 40.6 Q47.4 37 50 33 Z; -45clay S.4 1.1 .4:50.6 62.6 51.6 66.2 49.8 66.8; -88mouth S.5 2 .5:45 73 50 74.8 56.4 72";
// clang-format on

// Two tufts and a fringe.
constexpr Hair childsHair = {
    "m", "",
    "hair O31 14 8.4 8; hair O69 14 8.4 8; red S3:25 20 32 23 38 19; red S3:75 20 68 23 62 19; hair M22 56 "
    "C15 24 34 16 50 16 C66 16 85 24 78 56 Q77 49 74 44 L66 46 60 42 54 45.6 48 42 41 46 34 43 26 46 Q23 50 "
    "22 56 Z; -45light S.6 1.2 .4:34 25 44 20.4 54 20"};

// The body that is drawn behind the head of a beast, in the head's box of 64 × 64.
constexpr std::string_view fourLegs =
    "fur S5 4 2:54 36 62 30 61 20; fur M18 46 L27 46 27 61 19 61 Z; fur M46 44 L55 44 54 61 46 61 Z; fur M16 "
    "34 Q36 20 54 30 Q62 38 57 50 Q40 57 22 53 Q12 46 16 34 Z; "
    "fur M24 48 L33 48 33 62 25 62 Z; fur M39 48 L48 48 48 62 40 62 Z; -40light S.8 2 .6:30 30 40 28 50 31";

// Serves as robe and as trim. The chance in `personOf` spans the whole list, so adding or removing
// an entry recolours people who are not listed by name.
constexpr Stuff robes[] = {
    {ink(0x8fb6c9), ink(0x416f8c), ink(0x1c3a52), 0.3f}, {ink(0xe59a7c), ink(0xb0432f), ink(0x5f1d19), 0.3f},
    {ink(0x9fcfb1), ink(0x3f8468), ink(0x194437), 0.3f}, {ink(0xf0ead8), ink(0xcfc7b0), ink(0x8a846f), 0.3f},
    {ink(0xc7a8d4), ink(0x765092), ink(0x3c2550), 0.3f}, {ink(0xe8c07c), ink(0xb27d34), ink(0x66421a), 0.3f},
    {ink(0x7c8990), ink(0x3e4a52), ink(0x1b2227), 0.3f}, {ink(0xf3c6cc), ink(0xd07f92), ink(0x80405a), 0.3f},
};
constexpr Stuff trousers = {ink(0x8b8f96), ink(0x565a63), ink(0x2a2d34), 0.2f};
// Black, brown and white, in the order that `heroHairInks`, `Character::hairInk` and `personOf`
// count on. Old people without an entry of their own get the last.
constexpr Stuff hairInks[] = {{ink(0x5f6a78), ink(0x252b33), ink(0x0f1216), 0.4f},
                              {ink(0x7d6350), ink(0x3d2b22), ink(0x1b120e), 0.4f},
                              {ink(0xffffff), ink(0xdadedb), ink(0x98a2a4), 0.3f}};

/// Someone whom players can choose to be, by the name of the model: "EntityModel/boy". With a look after it,
/// "EntityModel/boy_hair3", that part is another one. A model comes with the second look of each, but for
/// the colours of its clothes. Clothes and weapons have further looks, which are found and not chosen.
struct Hero {
  // Also used as an index: false picks the first row of the hero tables and true the second.
  bool woman = false;
  // The one part that the name changes, such as "hair", or empty if there is none. It points into
  // the name given to `heroOf`, so a `Hero` must not outlive that text.
  std::string_view part;
  // Counted from 1, as in the names, while `look` returns a position counted from 0.
  int number = 2;
  // With "boy_hair3", `look("hair")` is 2 and `look("eye")` is 1, which is the second look that
  // goes for each part not named. The tables are indexed with the result unchecked, so `heroOf`
  // has to keep the number in range.
  std::size_t look(std::string_view of) const {
    return static_cast<std::size_t>(part == of ? number - 1 : 1);
  }
};
// Empty if the name contains neither model. A look that is malformed or out of range still gives a
// hero, only with the second look of everything.
std::optional<Hero> heroOf(std::string_view name) {
  for (const std::string_view model : {"EntityModel/boy", "EntityModel/girl"}) {
    // The model may stand anywhere in the name, so folders before it do no harm.
    const auto at = name.find(model);
    if (at == name.npos) continue;
    std::string_view look = name.substr(at + model.size());
    // Cuts off a file ending or further words: "_hair3.png" becomes "_hair3". Without a dot or
    // space, `find_first_of` gives `npos` and the whole text stays.
    look = look.substr(0, look.find_first_of(" ."));
    Hero hero{.woman = model.ends_with("girl")};
    // A look needs an underscore, at least one character for the part and a final digit; the test
    // of the size comes first because `front` and `back` are undefined on an empty text. The
    // highest digit must match the tables: nine entries in `heroRobes`, `heroCuts` and each row of
    // `heroTrims`, three columns for hair, eyes and mouths. So "_hair4" is ignored, while "_body4"
    // counts.
    if (look.size() > 2 && look.front() == '_' && look.back() >= '1' &&
        look.back() <= (look.starts_with("_body")     ? '9'
                        : look.starts_with("_weapon") ? '5'
                                                      : '3')) {
      // Drops the underscore and the digit: "_hair3" has 6 characters, and the 4 from position 1
      // are "hair".
      hero.part = look.substr(1, look.size() - 2);
      hero.number = look.back() - '0';
    }
    return hero;
  }
  return {};
}
// Goes with `heroHairs`, place by place. The second look is black for both, and only the boy's
// third is white.
constexpr std::size_t heroHairInks[2][3] = {{1, 0, 2}, {1, 0, 0}};
// The robes of the looks: grey, black, white, the long gown of teal cloth, red brocade, a jacket stuffed with
// reed, oilcloth, gold brocade, and a blue coat for war.
constexpr Stuff heroRobes[] = {
    {ink(0xc3ccd2), ink(0x8794a0), ink(0x434f5a), 0.3f}, {ink(0x626d7a), ink(0x2d3540), ink(0x12161c), 0.4f},
    {ink(0xffffff), ink(0xe9e4d6), ink(0xa89f8a), 0.3f}, {ink(0x8fd6cf), ink(0x35908f), ink(0x154a50), 0.3f},
    {ink(0xf59a74), ink(0xc8402f), ink(0x701c1a), 0.5f}, {ink(0xf2e2b4), ink(0xcfb57c), ink(0x86693c), 0.2f},
    {ink(0xd8a860), ink(0x96652c), ink(0x4c2e14), 0.6f}, {ink(0xfff0b0), ink(0xe0ac42), ink(0x8e5a1c), 0.7f},
    {ink(0xa9cdea), ink(0x43779f), ink(0x1c3c5c), 0.4f}};
// One cut for each entry of `heroRobes`, in the same order; the two lists and the rows of
// `heroTrims` have to grow together.
constexpr std::size_t heroCuts[] = {0, 1, 2, 2, 2, 0, 1, 2, 1};
// Trims that both rows of `heroTrims` share, and therefore defined before it. `gownTrim` also
// dresses one of the `characters`.
constexpr Stuff gownTrim = {ink(0x7f9bb8), ink(0x2f4d6c), ink(0x152739), 0.3f},
                goldTrim = {ink(0xfff2ad), ink(0xe8b23c), ink(0x9a5f18), 0.8f},
                woodTrim = {ink(0xb98a5c), ink(0x75492a), ink(0x3a2114), 0.3f},
                lacquerTrim = {ink(0xe2674a), ink(0x9c2620), ink(0x470f14), 0.6f},
                steelTrim = {ink(0xf2f7f7), ink(0xa9b7bd), ink(0x56656f), 0.8f};
// Indigo and madder, for those who wear no look.
constexpr Stuff homespun[] = {{ink(0x7fa3c4), ink(0x35597f), ink(0x172c45), 0.3f},
                              {ink(0xe59a8c), ink(0xa8433a), ink(0x571c1c), 0.3f}};
constexpr Stuff homespunTrim = {ink(0xf3e3b8), ink(0xcdb47a), ink(0x7a6436), 0.3f};
// By sex, then by clothes as in `heroRobes`. Only the first three trims differ between boy and
// girl; the other six are the same.
constexpr Stuff heroTrims[2][9] = {{{ink(0x86abc8), ink(0x345573), ink(0x1b2c40), 0.3f},
                                    {ink(0xe98a66), ink(0xb23a28), ink(0x5f1a14), 0.3f},
                                    {ink(0x86cfb4), ink(0x2f7f6d), ink(0x123f38), 0.3f},
                                    gownTrim,
                                    goldTrim,
                                    woodTrim,
                                    gownTrim,
                                    lacquerTrim,
                                    steelTrim},
                                   {{ink(0xf6c9d6), ink(0xcf7f98), ink(0x7d3f58), 0.3f},
                                    {ink(0xf3d48c), ink(0xc8953f), ink(0x6c4718), 0.3f},
                                    {ink(0xb8d8f0), ink(0x6f9fc8), ink(0x34587c), 0.3f},
                                    gownTrim,
                                    goldTrim,
                                    woodTrim,
                                    gownTrim,
                                    lacquerTrim,
                                    steelTrim}};

/// Someone whose looks are not left to chance. The numbers are places in the lists above.
struct Character {
  // Looked for anywhere in the name, and the first entry that fits wins. A model that contains
  // another one's text must therefore stand before it.
  std::string_view model;
  Hair hair;
  std::string_view face;
  std::size_t beard, hairInk;
  Stuff robe, trim;
  // Neither number is read by the drawing functions here; they are handed on in `Person`. The
  // ranges depend on the source: cuts go up to 3 and weapons up to 7 in this list, against 2 and 4
  // for heroes and 2 and 2 for people left to chance.
  std::size_t cut, weapon;
};
// clang-format off
constexpr Character characters[] = {
    // model              hair              face                beard ink robe          trim          cut weapon
    {"knight_swordsman",  heroHairs[0][1],  features[2].shapes, 0,    0,  robes[3],     robes[0],     2,  1},
    {"knight_bell_girl",  hairs[6],         features[0].shapes, 0,    1,  robes[5],     robes[1],     0,  1},
    {"knight_boatman",    hairs[strawHat],  features[2].shapes, 3,    0,  robes[0],     robes[6],     0,  2},
    {"knight_cook",       cooksCloth,       features[1].shapes, 0,    1,  robes[1],     robes[3],     1,  0},
    {"knight_musician",   hairs[8],         features[3].shapes, 0,    0,  robes[4],     robes[3],     2,  1},
    {"knight_strongman",  hairs[2],         features[2].shapes, 2,    0,  robes[6],     robes[1],     0,  0},
    {"knight_lamp_girl",  hairs[9],         features[1].shapes, 0,    0,  robes[7],     robes[5],     1,  1},
    {"knight_farmer",     hairs[whiteKnot], features[4].shapes, 1,    2,  robes[2],     robes[5],     1,  2},
    {"knight_founder",    foundersHair,     features[2].shapes, 0,    0,  robes[6],     heroRobes[6], 3,  5},
    {"knight_heron",      heronsHair,       features[4].shapes, 2,    2,  heroRobes[2], gownTrim,     3,  6},
    {"knight_latecomer",  latecomersHair,   drowsy,             1,    2,  heroRobes[4], heroRobes[1], 3,  7},
    {"apprentice_boy",    childsHair,       features[0].shapes, 0,    1,  robes[5],     robes[2],     0,  0},
    {"groom_man",         hairs[cap],       features[2].shapes, 0,    0,  robes[1],     robes[5],     2,  0},
    {"bride_lady",        hairs[7],         features[0].shapes, 0,    0,  robes[1],     robes[5],     2,  0},
};
// clang-format on

constexpr std::string_view headShapes =
    "skin R43 72 14 22 5; skin O25.5 55 4 6.5; skin O74.5 55 4 6.5; skin M25.5 46 C25 66 36 78 50 84 C64 78 "
    "75 66 74.5 46 C75 20 25 20 25.5 46 Z";

// Expects the frame to be set to the head's box already, and the hair behind and the body to be
// painted, since the neck and chin go over the collar.
void drawHead(Sheet& sheet, const Person& person) {
  draw(sheet, headShapes, person.stuffs);
  draw(sheet, person.features, person.stuffs);
  // Draws something only for heroes; other people have the mouth in their features.
  draw(sheet, person.mouth, person.stuffs);
  // After the mouth, because a moustache lies over the lip and the long beard replaces the mouth
  // with its own.
  draw(sheet, person.beard, person.stuffs);
  // Last, so that fringe, hats and strands cover the brow, the ears and the edge of the beard.
  draw(sheet, person.hairFront, person.stuffs);
}

}  // namespace

// Puts a hero together from the tables alone, without chance. For "boy_body5" the clothes are at
// 4: `heroRobes[4]`, the gold trim and cut 2, with the second look of hair, eyes and mouth.
static Person personOf(const Hero& hero) {
  const Hair& hair = heroHairs[hero.woman][hero.look("hair")];
  const std::size_t clothes = hero.look("body");
  // True when the name asks for no clothes. Then `clothes` is 1 and still chooses the cut, but the
  // colours come from `homespun` instead of `heroRobes`.
  const bool ownClothes = hero.part != "body";
  const Stuff& robe = ownClothes ? homespun[hero.woman] : heroRobes[clothes];
  const Stuff& trim = ownClothes ? homespunTrim : heroTrims[hero.woman][clothes];
  return {hair.back,
          hair.front,
          heroEyes[hero.woman][hero.look("eye")],
          heroMouths[hero.woman][hero.look("mouth")],
          {},
          {{"hair", hairInks[heroHairInks[hero.woman][hero.look("hair")]]},
           {"robe", robe},
           {"trim", trim},
           {"belt", trim},
           {"trousers", trousers},
           {"lining", stuff("white")},
           {"light", plain(ink(0x9fb0c4))},
           {"dark", {ink(0), ink(0x11161a), ink(0), 0}},
           {"lash", plain(ink(0x1d1412))},
           {"iris", plain(hero.woman ? ink(0x4a2c1c) : ink(0x23404a))},
           {"brow", plain(hairInks[0].dark)},
           {"mouth", plain(hero.woman ? ink(0xb8362f) : ink(0x9c4a3c))}},
          heroCuts[clothes],
          hero.look("weapon")};
}

namespace {

// What `stuffsOf` needs to know about a person besides the inks.
struct Traits {
  bool isOld = false, isWoman = false;
};

// Names the materials that the drawings of people use beyond the common ones. The parser throws
// for a material found in neither, so a new name in a drawing has to be added here and also in the
// list that `personOf` builds for heroes.
std::vector<OwnStuff> stuffsOf(const Stuff& hair, const Stuff& robe, const Stuff& trim, Ink iris,
                               Traits traits) {
  // "light" serves hair and clothes alike, so old age whitens the sheen on the robe too. The brows
  // follow the hair here, whereas a hero's stay dark even under white hair.
  return {{"hair", hair},
          {"robe", robe},
          {"trim", trim},
          {"belt", trim},
          {"trousers", trousers},
          {"lining", stuff("white")},
          {"light", plain(traits.isOld ? ink(0xffffff) : ink(0x9fb0c4))},
          {"dark", {ink(0), ink(0x11161a), ink(0), 0}},
          {"lash", plain(ink(0x1d1412))},
          {"iris", plain(iris)},
          {"brow", plain(hair.dark)},
          {"mouth", plain(traits.isWoman ? ink(0xb8362f) : ink(0x9c4a3c))}};
}

Person looksOf(const Character& one) {
  // Age and sex are read off the hairstyle, so giving a character other hair can also change the
  // sheen and the colour of the lips. White hair alone does not make someone old here: that takes
  // a style marked just "o".
  const Traits traits{.isOld = one.hair.who == "o", .isWoman = one.hair.who == "w"};
  return {.hairBack = one.hair.back,
          .hairFront = one.hair.front,
          .features = one.face,
          .mouth = {},
          .beard = beards[one.beard],
          .stuffs = stuffsOf(hairInks[one.hairInk], one.robe, one.trim, ink(0x3a2418), traits),
          .cut = one.cut,
          .weapon = one.weapon};
}

}  // namespace

// The order of the three attempts matters: a hero's or a character's name must be caught before
// the chance, which would accept any name.
Person personOf(std::string_view name) {
  // Calls the overload for a `Hero`, not this function again.
  if (const auto hero = heroOf(name)) return personOf(*hero);
  for (const Character& character : characters)
    if (name.find(character.model) != name.npos) return looksOf(character);
  // Finds words anywhere in the name, even inside longer ones, and tells capitals from small
  // letters.
  const auto any = [&](std::initializer_list<std::string_view> words) {
    return std::any_of(words.begin(), words.end(),
                       [&](std::string_view word) { return name.find(word) != name.npos; });
  };
  // Everything below draws from this one sequence. A draw that is added, removed or moved shifts
  // all later ones and gives other looks to people who are not in the lists.
  Chance chance(hash(name));
  // A word for age decides without a draw, because `||` stops there. Otherwise about one in nine
  // is old, unless the name says "young"; the draw is made before that word is looked up.
  const bool old = any({"old", "tutor", "老", "翁", "婆", "伯", "叟", "村长", "守田"}) ||
                   (chance.below(9) == 0 && !any({"young"}));
  // The words for women must be tried first: "female" contains "male" and "woman" contains "man",
  // so the second list would claim them. A coin is tossed only when neither list matches.
  const bool woman =
      any({"female", "woman", "lady", "girl", "女", "婆", "娘", "婶", "嫂", "姑", "小姐", "铃", "弦", "香",
           "巧", "灯"}) ||
      (!any({"male", "boy", "man", "monk", "男", "伯", "叔", "翁", "哥", "膀"}) && chance.below(2) == 0);
  // Age goes before sex, so old women and old men choose from the same entries; the lines below
  // tell them apart again.
  const char who = old ? 'o' : woman ? 'w' : 'm';
  // Picks evenly among the entries whose `who` has the letter. For an old person that means three
  // hairstyles, at positions 3, 5 and 10, and two faces, at 1 and 4.
  const auto choose = [&](const auto& list) {
    // Pointers into the table instead of copies, because the chosen hairstyle is compared with
    // `&hairs[shaven]` by address.
    std::vector<const std::remove_reference_t<decltype(list[0])>*> fitting;
    for (const auto& one : list) {
      if (one.who.find(who) != std::string_view::npos) fitting.push_back(&one);
    }
    return fitting[chance.below(static_cast<int>(fitting.size()))];
  };
  const Hair* hairStyle = choose(hairs);
  // Turns the straw hat or shaven head that chance gave an old woman into the white knot, and
  // likewise an old man's shaven head. It stands before the tests for trades, so that an old monk
  // is still shaven.
  if (old && (woman || hairStyle == &hairs[shaven])) hairStyle = &hairs[whiteKnot];
  // From here on the words of the name overrule the chance, and a later line beats an earlier one:
  // a fisher who is also a monk ends up shaven. The draw for the hair has been made by then, so
  // the trades do not disturb the draws that follow.
  if (any({"ferry", "fisher", "farmer", "橹"})) hairStyle = &hairs[strawHat];
  if (any({"scholar", "steward"})) hairStyle = &hairs[cap];
  if (any({"monk", "僧"})) hairStyle = &hairs[shaven];
  Person person{hairStyle->back, hairStyle->front, choose(features)->shapes, {}, {}, {}};
  // Old men all have a beard, two in three the long one.
  if (old && !woman) person.beard = beards[chance.below(3) ? 2 : 1];
  // Of the younger men one in four has a beard or moustache, and a second draw, made only for him,
  // decides which.
  if (!old && !woman && chance.below(4) == 0) person.beard = beards[chance.below(2) ? 1 : 3];
  // White for the old, without a draw; of the others one in four is brown and the rest are black.
  const Stuff hair = hairInks[old ? 2 : chance.below(4) == 0 ? 1 : 0];
  // The step from robe to trim is 1 to 7 places around a list of eight, so the two never coincide.
  // With robe 6 and a draw of 3 the trim is (6 + 1 + 3) % 8 = 2.
  const int robe = chance.below(std::size(robes)),
            trim = (robe + 1 + chance.below(std::size(robes) - 1)) % static_cast<int>(std::size(robes));
  const Ink iris = chance.below(3) ? ink(0x3a2418) : ink(0x23404a);
  person.stuffs = stuffsOf(hair, robes[robe], robes[trim], iris, {.isOld = old, .isWoman = woman});
  person.cut = old ? 2 : static_cast<std::size_t>(chance.below(3));
  person.weapon = static_cast<std::size_t>(chance.below(3));
  return person;
}

// Centres x = 50 and y = 42 of the head's box on the sheet, at four fifths of the shorter side. On
// a sheet of 100 × 100 the scale is 0.8 and the box starts at (10, 16.4), which leaves room above
// for hats and knots.
void head(Sheet& sheet, std::string_view name) {
  const Person person = personOf(name);
  const float unit = static_cast<float>(std::min(sheet.width(), sheet.height())) / 100;
  const float share = 0.80f;
  sheet.frame({static_cast<float>(sheet.width()) / 2 - 50 * unit * share,
               static_cast<float>(sheet.height()) / 2 - 42 * unit * share},
              unit * share);
  // Before the shoulders, so that long hair falls behind them.
  draw(sheet, person.hairBack, person.stuffs);
  draw(sheet, shoulders, person.stuffs);
  drawHead(sheet, person);
}

void face(Sheet& sheet, std::string_view name) {
  tile(sheet, name);
  // The head gets a sheet of its own, since `head` sets a frame, and is laid on the finished tile
  // as a whole.
  Sheet own(sheet.width(), sheet.height());
  head(own, name);
  layOnTile(sheet, own);
}

void bust(Sheet& sheet, std::string_view name) {
  const Person person = personOf(name);
  const auto w = static_cast<float>(sheet.width()), h = static_cast<float>(sheet.height());
  // Allows 112 × 150 units, for shoulders wider than the head's box. On a sheet of 224 × 300 the
  // unit is 2 and the box starts at (12, 8), so the shoulders span x = 6 to 218.
  const float unit = std::min(w / 112, h / 150);
  sheet.frame({w / 2 - 50 * unit, h - 146 * unit}, unit);
  draw(sheet, person.hairBack, person.stuffs);
  draw(sheet, shoulders, person.stuffs);
  drawHead(sheet, person);
}

// Stands a person, beast or thing on the ground near the lower edge. Everything is placed from
// `foot`, or from a corner that agrees with it.
void figure(Sheet& sheet, std::string_view name) {
  const auto w = static_cast<float>(sheet.width()), h = static_cast<float>(sheet.height());
  const float unit = std::min(w / 108, h / 176);
  const Spot foot{w / 2, h - 6 * unit};
  // The shadow comes first, in pixels of the sheet: it has to lie under the figure, and no frame
  // is set yet.
  sheet.fill(sheet.mask(Path().ellipse(foot, 34 * unit, 5 * unit)).soft(3 * unit), colour::night, 0.45f);
  // Asked before `personOf`, which would make a person out of any name.
  if (const Motif* thing = bodyOf(name)) {
    const float size = std::min(w, h * 0.9f) / 68;
    // Puts y = 62 of the motif's box on the ground, where the paws of `fourLegs` end. On a sheet
    // of 108 × 176 the foot is at (54, 170) and the size about 1.59, so the corner is near (3.2,
    // 71.5).
    const Spot corner{w / 2 - 32 * size, foot.y - 62 * size};
    sheet.frame(corner, size);
    // A motif that is only a head gets a body, in a fur chosen by its first keyword.
    if (thing->group.find("head") != std::string_view::npos) {
      const OwnStuff fur[] = {{"fur", thing->words.starts_with("saddle")   ? stuff("wood")
                                      : thing->words.starts_with("dragon") ? stuff("green")
                                                                           : stuff("stone")},
                              {"light", stuff("white")}};
      draw(sheet, fourLegs, fur);
      // Shrinks the head's box to 38.4 units and moves it to the left end of the body, from x = -3
      // to 35.4; the tail is at the right, near x = 60.
      sheet.frame(corner + Spot{-3, 8} * size, size * 0.6f);
    }
    return draw(sheet, thing->shapes);
  }
  const Person person = personOf(name);
  // Puts y = 166 of the body's box at the foot, just below the shoes, which end at 165.
  const Spot corner{w / 2 - 50 * unit, h - 172 * unit};
  // Centres the smaller head over x = 50 of the body, 4 units down. The chin at y = 84 comes to 4
  // + 84 × 0.84, about 74.6, where the collar begins.
  const Spot headCorner = corner + Spot{50 - 50 * 0.84f, 4} * unit;
  // The frame switches from head to body and back, because the hair behind belongs to the head's
  // box but must be painted before the body.
  sheet.frame(headCorner, unit * 0.84f);
  draw(sheet, person.hairBack, person.stuffs);
  sheet.frame(corner, unit);
  draw(sheet, body, person.stuffs);
  // Taken from the hash itself and not from the chance in `personOf`, so new draws there leave the
  // pose alone. With a hash of 17, 17 / 5 is 3 and 3 % 2 gives the second pose.
  draw(sheet, arms[hash(name) / 5 % std::size(arms)], person.stuffs);
  sheet.frame(headCorner, unit * 0.84f);
  drawHead(sheet, person);
}

}  // namespace pv::art
