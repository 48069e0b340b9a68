/*
 * Cuts a person into separate pieces, such as head, eyes, chest, skirt halves and limbs, so that
 * each can hang from its own joint. A piece begins as constant text or as text from the Person, is
 * read into shapes with that person's materials, then bent for the view, and ends with its joint
 * at the origin. Body pieces only move to their joint, or narrow and slide if they belong to the
 * trunk; pieces of the head are also scaled down. Nothing is kept between calls, so the same
 * person, piece and view give the same result.
 */
#include "art/painter/Puppet.h"

namespace pv::art {
namespace {

// Pieces of the body have their joint at (50, 0), those of the head at (50, 80) of the head's box.
// clang-format off
struct Cut {
  // Texts for one style of clothes, with y growing downwards from the joint. The skirt is only the
  // left half: Tailor mirrors it for the right one. It runs to x = 52 at the waist, so its mirror
  // image starts at 48 and the halves overlap there.
  std::string_view chest, upperArm, forearm, sleeve, underskirt, skirt, apron;
};
// Indexed by Person::cut, which is not checked, so it must be 0 to 3. The order of the entries is
// therefore part of what a Person means.
constexpr Cut cuts[] = {
    {// For the road: a short tunic, a strap, bound wrists
     "=belt S3:39 -25 50 -14 61 -7; =45dark S.5:39 -23.4 50 -12.4 61 -5.4",
     "robe S9.4 10.4 9:50 0 50 8 50 15; =35dark S.3 1 .3:52 5 51 10 52.6 14",
     "robe S9 8:50 0 50 5; trim M45.6 4.6 L54.4 4.6 53.4 14 46.6 14 Z; =lining S.7:45 7 55 8.6; =lining S.7:45 10.4 55 12",
     "",
     "trim M41 0 L59 0 63 19 Q50 22 37 19 Z; =40dark R30 0 40 30 0",
     "robe M39.6 -1 L52 -1 Q52 12 49 22 Q41 23 34.4 19 Q36 8 39.6 -1 Z; =trim S5:33 19 41 22.4 50 22; =30dark S.3 1.2 .4:43 3 41 10 40.4 17",
     "straw O58.6 5.6 2.3 2.3; straw O59 11 3.7 3.9; -red S1:56.6 7.6 60.8 7.4"},
    {// A swordsman's coat to the knee, with guards on the shoulders
     "|=gold S.5 .9 .5:39.6 -17 42 -15 40.6 -12",
     "robe S9 9.6:50 0 50 15; trim M43.6 5.6 Q42.6 -5 50 -5.2 Q57.4 -5 56.4 5.6 Q50 8.6 43.6 5.6 Z; =gold S1.3:43 4.4 50 6.4 57 4.4",
     "robe M45.4 0 Q50 -6 54.6 0 L56.2 13 Q50 15 43.8 13 Z; =trim R40 9.4 20 8 0; =gold S.6:43 9.2 57 9.2",
     "",
     "trim M41 0 L59 0 66 32 Q50 36 34 32 Z; =45dark R30 0 40 40 0",
     "robe M39.6 -1 L52 -1 Q52 20 48.6 36 Q39 37 30.4 32 Q34 12 39.6 -1 Z; =trim S6.4:29 32 39 36 50 36; =gold S.6:30 28.6 39 32.4 50 32.4; =40dark S.3 1.6 .5:43 4 39.6 16 38 29; =25light S.3 .9 .3:40.4 5 36.6 16 34.4 26",
     "trim M45.6 0 L54.4 0 55.4 22 50 27 44.6 22 Z; =gold S.6:45.6 20.6 50 24.6 54.4 20.6; =gold M50 9 L52.6 13 50 17 47.4 13 Z"},
    {// A long robe with wide sleeves
     "|=50trim S.4 1.1 .4:38.6 -15 41 -18 43.6 -16 42 -13.6",
     "robe S9 11:50 0 50 15; =22dark S.3 1 .3:52 4 51.4 10 53 15",
     "robe M44.6 0 Q50 -7 55.4 0 Q57 7 58.6 14.4 Q50 17 41.4 14.4 Q43 7 44.6 0 Z; =trim S5:40 14 50 15.6 60 14; =20dark S.3 1.1 .3:52 2 52.6 7 54 11",
     "robe M50 -4 Q66 -5 73 8 Q75 16 67 16.6 L50 15.6 Z; =trim R48 12.6 30 8 0; =22dark S.3 1.4 .3:57 2 64 4 70 9",
     "trim M41 0 L59 0 68 44 Q50 48 32 44 Z; =25dark R30 0 40 50 0",
     "robe M39.6 -1 L52 -1 Q52.6 26 51 47 Q45 49 40 46.6 Q34 48 28.6 44 Q34 18 39.6 -1 Z; =trim S6:27 44 39 47.4 53 47.6; =50trim S.4 1.1 .4:33 39 36 35.6 39.6 37.4 37.6 40; =50trim S.4 1.1 .4:41 41 44 37.6 47.6 39.4; "
     "=22dark S.3 1.6 .5:43 4 40 18 38.6 33; =16dark S.3 1.2 .4:47.6 6 46.6 20 46.4 34",
     "trim M47 0 L53 0 54 34 50 37 46 34 Z; -red S.7:50 2 50 12; jade O50 14.6 3 3 O~50 14.6 .9 .9; -red S.9 2.4:50 18 50 26"},
    {// A master's robe, with guards on the shoulders and hems of gold
     "|=gold S.5 .9 .5:39.6 -17 42 -15 40.6 -12",
     "robe S9 11:50 0 50 15; trim M42.6 6.8 Q41 -6 50 -6.6 Q59 -6 57.4 6.8 Q50 10 42.6 6.8 Z; =gold S1.6:42 5.2 50 8 58 5.2; gold O50 -.6 2 2",
     "robe M44.6 0 Q50 -7 55.4 0 Q57 7 58.6 14.4 Q50 17 41.4 14.4 Q43 7 44.6 0 Z; =trim S5:40 14 50 15.6 60 14; =gold S.9:41 10.8 50 12.4 59 10.8",
     "robe M50 -4 Q68 -5 76 9 Q79 19.6 69 20 L50 16 Z; =trim R48 14.6 34 8 0; =gold R48 13.2 34 1.2 0; =22dark S.3 1.4 .3:57 2 65 5 72 11",
     "trim M41 0 L59 0 69 45 Q50 49 31 45 Z; =25dark R30 0 40 50 0",
     "robe M39.6 -1 L52 -1 Q52.6 26 51 48 Q45 50 40 47.6 Q33 49 26.6 45 Q33 18 39.6 -1 Z; =trim S8:25 44.6 39 48.4 53 48.4; =gold S.9:26 39.4 39 43.4 53 43.4; |=gold S.4 1.2 .4:32 36 35 31.6 39 33.6 37 36.6; "
     "=22dark S.3 1.6 .5:43 4 40 18 38.6 33; =16dark S.3 1.2 .4:47.6 6 46.6 20 46.4 34",
     "trim M45.6 0 L54.4 0 55.6 35 50 41 44.4 35 Z; =gold S.9:45 33 50 38.4 55 33; =gold M50 8 L52.6 12.4 50 17 47.4 12.4 Z; =gold M50 20 L51.8 23 50 26 48.2 23 Z"}};

// Reaches down to y = -23 while the trunk starts at about -28, so the overlap hides the seam when
// the trunk is laid over it.
constexpr std::string_view neck = "skin R46.4 -35 7.2 12 3; =45clay R44 -36 12 7.6 0";
constexpr std::string_view trunk = "robe M44 -28 Q50 -26 56 -28 Q62 -26.6 63 -21 Q62 -10 60 1 L40 1 Q38 -10 37 -21 Q38 -26.6 44 -28 Z; =25dark S.3 1.2 .3:58 -15 56.6 -10 57 -5";
constexpr std::string_view collar =
    "-100lining M44.6 -29 L55.4 -29 50 -19 Z; -100skin M46.6 -29.2 L53.4 -29.2 50 -23.6 Z; trim M44.6 -29.4 L42.2 -27.4 Q44.6 -21 49.6 -17 L51.6 -20 Q46.6 -24 44.6 -29.4 Z; trim M55.4 -29.4 L58 -27.4 Q54 -16 42 -6 L40.6 -9.6 Q52 -19 55.4 -29.4 Z";
constexpr std::string_view nape = "=30dark S.7:50 -26 50 -4; trim M44.4 -30 Q50 -28.4 55.6 -30 L57.4 -26.6 Q50 -24 42.6 -26.6 Z";
constexpr std::string_view belt = "belt M39.4 -5 Q50 -2.6 60.6 -5 L61 2 Q50 4.6 39 2 Z; =gold S.8:38 -1.6 50 .6 62 -1.6";
constexpr std::string_view buckle = "gold O50 .2 3.4 3; -100jade O50 .2 2 1.7";
constexpr std::string_view bow = "|belt M50 0 Q44 -6 42.6 -2 Q42 4 50 0 Z; belt O50 0 1.8 2";
constexpr std::string_view sash = "belt S2.6 3.6:50 0 50 13; belt O50 0 2.2 2.2";
constexpr std::string_view sashEnd = "belt M48.2 -2 L51.8 -2 Q53 6 52.6 15 L50 12.6 47.4 15 Q47 6 48.2 -2 Z; =gold S.8:46 9.6 54 9.6";
constexpr std::string_view hand = "skin O50 3 3.4 3.7 O52.8 2.2 1.5 2; =45clay S.45:48.6 4.4 48.8 6.4; =45clay S.45:50.6 4.6 50.6 6.6";
constexpr std::string_view thigh = "trousers S11 11 9.4:50 0 50 10 50 21";
constexpr std::string_view shin = "trousers S9.4 9.6 7:50 0 50 5 50 10; ink M45.6 8 Q50 9.6 54.4 8 L53.4 21 Q50 23 46.6 21 Z; =trim S2.6:45 8.4 50 10 55 8.4";
constexpr std::string_view footAhead = "ink M46.6 -3 L53.4 -3 Q55.6 3 54.6 5.4 Q50 7 45.4 5.4 Q44.4 3 46.6 -3 Z; =white S2:44 5 50 6.2 56 5";
constexpr std::string_view footTurned = "ink M46.6 -3 L53.4 -3 Q54 .6 58 1 Q60.4 .4 60.6 2 Q60.4 5.6 56 5.8 L46.4 5.2 Q45.4 2 46.6 -3 Z; =white S2:45 4.8 55 5.6 61 4.4";
// The crossed legs are not symmetrical, so both are spelled out here. They belong to the front of
// the lap only; from behind the robe alone is drawn.
constexpr std::string_view shins =
    "trousers S10 8:73 11 62 15 52 17; ink S7 6.4:56 17 46 18.6; ink S6.4 4:46 18.6 39 18; trousers S10 8:27 11 38 15 47 17.6; ink S7 6.4:44 17.6 54 20; ink S6.6 4.4:54 20 61.6 18.6; =white S2:52 23.4 59 22.6 64 20";
constexpr std::string_view lapAhead =
    "|robe M39.6 -1 L51 -1 Q51 7 46 11 Q34 11 27 17.6 Q20.6 15 21 9.6 Q24 3.6 39.6 -1 Z; |=trim S4:21 15 27 17.4 35 12.6 46 11.4; |=30dark S.3 1.3 .3:42 2.6 34 5.6 27 10; trim M45.6 0 L54.4 0 55 11 50 14.6 45 11 Z";
constexpr std::string_view lapBehind =
    "robe M39.6 -1 L60.4 -1 Q76 2 79 8 Q80 13 72 15 Q64 20 50 20 Q36 20 28 15 Q20 13 21 8 Q24 2 39.6 -1 Z; =trim S5:22 13 36 19 50 20.4 64 19 78 13; |=30dark S.3 1.3 .3:42 3 36 8 34 14";

// A sabre, a sword, a spear, a fan and a flute, with the grip in the joint and the edge to the left. Then those
// of the masters, which nobody else carries: a bell's hammer, a fishing rod, and a blade as clear as water.
constexpr std::string_view weapons[] = {
    "steel M47.6 5 L52.2 5 Q52 28 54.6 40 L53.4 42 56.6 53 Q46 47 45.6 36 Q47 20 47.6 5 Z; =40iron S1.6 2 .4:51.6 6 51.6 28 54 44; red S3.2:50 -6 50 4; gold O50 4.8 5 1.6; gold O50 -8.4 2.8 2.8 O~50 -8.4 1 1",
    "steel M47.8 6 L52.2 6 52 47 50 54 48 47 Z; =40iron R50 5 4 50 0; wood S3:50 -6 50 4; gold M44.6 7.4 Q46 3 50 3.6 Q54 3 55.4 7.4 L50 6.4 Z; gold O50 -7 2.2 1.9; red S1 2.6 1.2:50 -9.4 48.6 -13 46 -17",
    "wood S2.8:50 -24 50 46; gold S3.2:50 -25 50 -22; red M48 46 L52 46 Q56 41 55 35 L52 38 50 34 48 38 45 35 Q44 41 48 46 Z; steel M48.6 46 L51.4 46 53.4 51 50 64 46.6 51 Z; =40iron R50 45 5 20 0",
    "paper M49 1 L32 18 Q38 30 50 31 Q62 30 68 18 L51 1 Z; =blue S2 3 2:36 19 50 25 64 19; =45wood S.7:50 2 38 28; =45wood S.7:50 2 46 32; =45wood S.7:50 2 54 32; =45wood S.7:50 2 62 28; wood S2.4:49.6 -3 31 18; wood S2.4:50.4 -3 69 18; gold O50 -2 1.9 1.9; red S1 2.4 1:50 -4 48 -9 45 -13",
    "jade S4:50 -10 50 34; =gold R44 -9 12 2 0; =gold R44 6 12 1.6 0; =gold R44 30 12 2.4 0; =ink O50 11 1 1.2 O50 15 1 1.2 O50 19 1 1.2 O50 23 1 1.2 O50 27 1 1.2; red S1 2.6 1.2:50 -9.4 47 -13 44 -18",
    "wood S3.4:50 -14 50 40; gold S4.2:50 -16 50 -12; red S1 2.8 1.2:50 -15 47 -20 43 -24; bronze R35 33 30 17 5; =gold R35 37 30 2 0; =gold R35 44 30 2 0; gold O35 41.5 3 8; gold O65 41.5 3 8; =30ink S.8:50 34 50 49",
    "bamboo S3.4 2.6 1:50 -22 50 24 54 76; =45ink R44 -10 12 1 0; =45ink R44 6 12 1 0; =45ink R44 24 14 1 0; wood S4:50 -8 50 4; gold O50 -23 2 2; -90white S.7:54 76 64 66 67 46; red O67 44 2.4 3.2; -white O67 42.4 1.4 1",
    "water M46.6 7 L53.4 7 52.9 66 50 76 47.1 66 Z; =60white R50 6 5 68 0; wood S3.2:50 -8 50 4; gold M41 10 Q42 2 50 3 Q58 2 59 10 L54 7.4 50 9.4 46 7.4 Z; red O50 5.6 1.7 1.7; gold O50 -9.4 2.8 2.6; red S1 3.4 1.4:50 -11 46 -18 42 -26"};
// On the back of players; nobody else carries a weapon there.
constexpr std::string_view sheaths[] = {
    "wood S5.4 7 4:50 6 50 30 52 48; =gold R44 12 12 2.4 0; =gold R44 42 12 9 0; red S3.2:50 -6 50 4; gold O50 4.8 5 1.6; gold O50 -8.4 2.8 2.8 O~50 -8.4 1 1",
    "ink S4.8 4.4:50 7 50 52; =gold R44 14 12 2.4 0; =gold R44 47 12 9 0; wood S3:50 -6 50 4; gold M44.6 7.4 Q46 3 50 3.6 Q54 3 55.4 7.4 L50 6.4 Z; gold O50 -7 2.2 1.9; red S1 2.6 1.2:50 -9.4 47 -11 43 -9",
    "wood S2.8:50 -8 50 62; gold S3.2:50 60 50 63; red M48 -8 L52 -8 Q56 -3 55 3 L52 0 50 4 48 0 45 3 Q44 -3 48 -8 Z; steel M48.6 -8 L51.4 -8 53.4 -13 50 -26 46.6 -13 Z; =40iron R50 -27 5 20 0",
    "wood S5 4:50 4 50 32; =paper R50 3 2 30 0; gold O50 3 2 2; red S1 2.4 1:50 1 48 -4 45 -8",
    "jade S4:50 -4 50 40; =gold R44 -3 12 2 0; =gold R44 12 12 1.6 0; =gold R44 36 12 2.4 0; =ink O50 17 1 1.2 O50 21 1 1.2 O50 25 1 1.2 O50 29 1 1.2; red S1 2.6 1.2:50 -3.4 47 -7 44 -12"};

constexpr std::string_view headAhead = "|skin O25.5 57 4 6; skin M25.5 46 C24 66 33 79 50 82 C67 79 76 66 74.5 46 C75 20 25 20 25.5 46 Z";
// Already drawn as turned, so this must not go through aroundHead, which would shift it a second
// time.
constexpr std::string_view headTurned = "skin O27.6 59 4.4 6 M27 46 C26 64 35 77 50 81 Q57 83 62 80.4 C71 76 77 68 75.6 59 Q74 54 74.5 46 C75 20 27 20 27 46 Z; -55clay S.4 1.3 .4:30.4 56.4 28 58 29.6 62";
constexpr std::string_view earsBehind = "|skin O25 57 4 6";
constexpr std::string_view cheekBehind = "skin M50 40 L76 44 Q76 54 77.6 60 Q77 76 60 81 L48 76 Z";
constexpr std::string_view earBehind = "skin O69.6 60 3.6 5.6";
// This and its turned twin must stay a single shape made of hair: hairFromBehind merges other hair
// into it, or repaints it as skin.
constexpr std::string_view backOfHead = "hair M23 46 C22 64 30 76 40 78 Q50 80 60 78 C70 76 78 64 77 46 C77 17 23 17 23 46 Z";
constexpr std::string_view backOfHeadTurned = "hair M23 46 C21 64 28 76 38 78 Q48 80 56 77 C64 72 66 56 77 52 C78 17 23 17 23 46 Z";
constexpr std::string_view strands = "|=22light S.4 1.2 .3:44 24 35 42 37 66; =18light S.4 1.2 .3:50 26 49 46 50 70";
constexpr std::string_view locks = "|=20light S.3 1.4 .3:31 52 26 76 25 98; |=45dark S.3 1.6 .6:37 60 35 84 36 106; |=16light S.3 1.3 .3:45 56 43 78 44 98; =45dark S.3 1.4 .6:50 68 51 88 50 104";
constexpr std::string_view lids = "|-95lash S.6 2.4 .6:32 58.4 39 61.4 45.6 58.6";
// The two strokes of an eye meet at (44.6, 58.6), coming from y = 54.4 and y = 62 at x = 33, which
// gives a squeezed wedge. The brow is drawn anew as well, so the usual one has to be taken out.
constexpr std::string_view wince = "|-95lash S1 2.4:33 54.4 44.6 58.6; |-95lash S1 2.4:33 62 44.6 58.6; |-92brow S.9 2.4 1.2:31.6 50 39 48.4 45.6 45";
constexpr std::string_view shout = "-100lash M44.6 71.6 Q50 70 55.4 71.6 Q55 78.6 50 78.6 Q45 78.6 44.6 71.6 Z; -100mouth O50 76.4 3.4 1.9; -95white M45.8 71.9 Q50 70.8 54.2 71.9 L54 73.2 46 73.2 Z";
// clang-format on

using Shapes = std::vector<Shape>;

// Replaces each path by its bent copy and leaves material and word alone, so shapes can still be
// picked by word after bending.
void bend(Shapes& shapes, const std::function<Spot(Spot)>& way) {
  for (Shape& shape : shapes) shape.path = shape.path.bent(way);
}

/// What is drawn on the front of a head slides around it as it turns to the right; the crown falls behind.
Spot aroundHead(Spot spot) {
  // Each pair is a place and its shift, not a point: x is where on the head, y how far to move
  // there. The x must rise strictly, as the loop divides by their differences. The shift never
  // falls by as much as x grows, so features keep their order from left to right: 68 goes to 71.8
  // and 81 to 79.5.
  constexpr Spot shifts[] = {{19, -1.5f}, {26, 4.6f}, {32, 8}, {50, 8}, {68, 3.8f}, {81, -1.5f}};
  float shift = shifts[0].y;
  // Adds up the change over each stretch, in full for those left of the spot, in part for the one
  // it lies in, and nothing for those beyond. At x = 50 this gives -1.5 + 6.1 + 3.4 + 0 = 8.
  // Outside 19 to 81 the shift stays at -1.5.
  for (const Spot* to = shifts + 1; to != std::end(shifts); ++to)
    shift += (to->y - to[-1].y) * std::clamp((spot.x - to[-1].x) / (to->x - to[-1].x), 0.0f, 1.0f);
  // The shift fades in between y = 14 and y = 40. A spot at (50, 27) is halfway, so it moves by
  // 3.25 instead of 8.
  return {spot.x + std::lerp(-1.5f, shift, std::clamp((spot.y - 14) / 26, 0.0f, 1.0f)), spot.y};
}

/// Cuts the pieces of one person for one view.
class Tailor {
 public:
  // Keeps a reference to the person, who must outlive the Tailor.
  Tailor(const Person& person, View view)
      : person_(person),
        cut_(cuts[person.cut]),
        behind_(view == View::Back || view == View::HalfBack),
        turned_(view == View::HalfFront || view == View::HalfBack) {}

  Cutout piece(Piece piece) const {
    // For forearm and shin, which continue another piece of the limb at elbow and knee.
    constexpr Cutout::Fade joined{2.5f, -0.5f};
    switch (piece) {
      case Piece::HairBehind:
        return hairBehind();
      case Piece::Head:
        // Goes to onNeck and not onFace, because something of the head shows in all views. From
        // behind that is just ears or a cheek; the back of the head comes with Piece::Hair.
        return onNeck(read({behind_   ? turned_ ? cheekBehind : earsBehind
                            : turned_ ? headTurned
                                      : headAhead}));
      // The three eye pieces are alternatives. Each holds all the features that it does not
      // replace, so two of them together would draw the rest of the face twice. The mouth is left
      // out of them since it is a piece of its own.
      case Piece::Eyes:
        return onFace(features({"mouth"}));
      case Piece::EyesShut:
        return onFace(features({"mouth", "white", "iris", "lash"}, lids));
      case Piece::EyesPained:
        return onFace(features({"mouth", "white", "iris", "lash", "brow"}, wince));
      case Piece::Mouth:
        return onFace(mouth());
      case Piece::MouthOpen:
        // Here the beard comes first, so that the open mouth lies over it.
        return onFace(read({person_.beard, shout}));
      case Piece::Hair:
        return behind_ ? hairFromBehind() : onFace(read({person_.hairFront}));
      case Piece::Chest:
        // The order is that of the layers: the chest of the cut lies on the trunk but under collar
        // and belt. From behind, nape and bow take the place of collar and buckle.
        return onTrunk(behind_ ? read({neck, trunk, cut_.chest, nape, belt, bow})
                               : read({neck, trunk, cut_.chest, collar, belt, buckle}));
      case Piece::Carried:
        // There are five sheaths for eight weapons, so this piece may be asked for only with a
        // weapon from 0 to 4.
        return onJoint(read({sheaths[person_.weapon]}));
      case Piece::Underskirt:
        return onTrunk(read({cut_.underskirt}));
      case Piece::SkirtLeft:
        return onTrunk(read({cut_.skirt}));
      case Piece::SkirtRight:
        // Mirrored before onTrunk, not after: both halves must slide to the same side when the
        // body turns, or they would part in the middle.
        return onTrunk(mirrored(read({cut_.skirt})));
      case Piece::Apron:
        return behind_ ? Cutout() : onTrunk(read({cut_.apron}));
      case Piece::Lap:
        return onTrunk(behind_ ? read({lapBehind}) : read({shins, lapAhead}));
      case Piece::Sash:
        return onJoint(read({sash}));
      case Piece::SashEnd:
        return onJoint(read({sashEnd}), {0.5f, -1.5f});
      case Piece::UpperArm:
        // Limbs, sashes and weapons are the same in all views, apart from the foot, which has a
        // turned drawing.
        return onJoint(read({cut_.upperArm}));
      case Piece::Forearm:
        return onJoint(read({cut_.forearm}), joined);
      case Piece::Sleeve:
        return onJoint(read({cut_.sleeve}));
      case Piece::Hand:
        return onJoint(read({hand}));
      case Piece::Weapon:
        return onJoint(read({weapons[person_.weapon]}));
      case Piece::Thigh:
        return onJoint(read({thigh}));
      case Piece::Shin:
        return onJoint(read({shin}), joined);
      case Piece::Foot:
        return onJoint(read({turned_ ? footTurned : footAhead}), {0, -2.5f});
    }
    return {};
  }

 private:
  // Joins the shapes of several texts in the order given. Callers rely on it, both for what covers
  // what and for which shape is first.
  Shapes read(std::initializer_list<std::string_view> texts) const {
    Shapes all;
    for (const auto text : texts)
      std::ranges::move(readShapes(text, person_.stuffs), std::back_inserter(all));
    return all;
  }
  static Shapes mirrored(Shapes shapes) {
    // Flips around x = 50, so 39.6 becomes 60.4. This holds only while shapes are still in their
    // box, before onJoint, onTrunk or onNeck moves the middle to 0.
    bend(shapes, [](Spot spot) { return Spot{100 - spot.x, spot.y}; });
    return shapes;
  }

  static Cutout onJoint(Shapes shapes, Cutout::Fade fade = {}) {
    bend(shapes, [](Spot spot) { return spot - Spot{50, 0}; });
    return {std::move(shapes), fade};
  }
  /// A turned body is narrower, and its middle line lies to one side.
  Cutout onTrunk(Shapes shapes) const {
    // Seen straight from front or behind, the trunk is only moved to its joint.
    if (!turned_) return onJoint(std::move(shapes));
    bend(shapes, [this](Spot spot) {
      // `half` is how far from the middle the slide reaches: 13 down to the waist, and more below
      // it for the spreading skirt, as 17 at y = 20.
      const float out = spot.x - 50, half = 13 + std::max(spot.y, 0.0f) / 5;
      // Strongest at the middle line and zero at the edges, so the outline stays while belt buckle
      // and collar move, to the right in front and to the left behind.
      const float slide = std::max(1 - out * out / (half * half), 0.0f) * (behind_ ? -3.4f : 3.4f);
      // The slide starts at y = -32 and is full from -22, which keeps the top of the neck under
      // the head. At y = -10, x = 50 ends at 3.06 and x = 63 at 11.7.
      return Spot{(out + slide * std::clamp((spot.y + 32) / 10, 0.0f, 1.0f)) * 0.9f, spot.y};
    });
    return {std::move(shapes)};
  }
  static Cutout onNeck(Shapes shapes, Cutout::Fade fade = {}) {
    // The head's box is drawn larger than the body: a spot at (50, 20) ends 45.6 above the joint.
    bend(shapes, [](Spot spot) { return (spot - Spot{50, 80}) * 0.76f; });
    return {std::move(shapes), fade};
  }
  Cutout onFace(Shapes shapes) const {
    if (behind_) return {};
    // Must come before onNeck, because aroundHead counts in the coordinates of the head's box.
    if (turned_) bend(shapes, aroundHead);
    return onNeck(std::move(shapes));
  }

  Shapes features(std::initializer_list<std::string_view> without, std::string_view instead = {}) const {
    Shapes shapes = read({person_.features});
    std::erase_if(shapes, [&](const Shape& shape) { return std::ranges::count(without, shape.word) > 0; });
    // Added after the erasing, since lids and wince are themselves drawn in lash, one of the words
    // taken out.
    std::ranges::move(read({instead}), std::back_inserter(shapes));
    return shapes;
  }
  Shapes mouth() const {
    Shapes shapes = read({person_.features});
    // The counterpart of the eye pieces: they drop the shapes with this word, and only these are
    // kept here.
    std::erase_if(shapes, [](const Shape& shape) { return shape.word != "mouth"; });
    std::ranges::move(read({person_.mouth, person_.beard}), std::back_inserter(shapes));
    return shapes;
  }

  /// Seen from behind it lies on the head: a tail is tied to its middle, open hair grows out of it.
  Cutout hairBehind() const {
    Shapes shapes = read({person_.hairBack});
    // Measured before the hair is mirrored and before locks are added, since both would change the
    // left edge. Hair from 70 to 90 counts as a tail; mirrored, it would start at 10 and pass for
    // open hair.
    const Area box = Cutout{shapes}.box();
    const bool tail = box.x > 30;
    if (!tail) std::ranges::move(read({locks}), std::back_inserter(shapes));
    if (turned_ || behind_) shapes = mirrored(std::move(shapes));
    bend(shapes, [&](Spot spot) {
      // A tail drawn around x = 76 is mirrored to 24, and from straight behind the 26 bring it to
      // the middle at 50. Half from behind it stops at 32.
      if (tail) return spot + Spot{!behind_ ? 0.0f : turned_ ? 8.0f : 26.0f, 0};
      // Open hair narrows from y = 50 down to y = 100, more so from behind, and trails to the left
      // if the head is turned. A spot at (80, 100) ends at x = 76.4 from the front, but at 63.4
      // half from the front, where it was mirrored first to get there.
      const float low = std::clamp((spot.y - 50) / 50, 0.0f, 1.0f);
      const float width = (turned_ ? 0.84f : 0.94f) - (behind_ ? 0.16f : 0.06f) * low;
      return Spot{50 + (spot.x - 50) * width - (turned_ ? 3 + 7 * low : 0), spot.y};
    });
    return onNeck(std::move(shapes), behind_ && !tail ? Cutout::Fade{-16, -28} : Cutout::Fade{});
  }
  /// Fringe, knots and the back of the head become one mass, with hats and pins on it.
  Cutout hairFromBehind() const {
    Shapes front = mirrored(read({person_.hairFront}));
    // The back of the head has to be read first, as shapes.front() below stands for it. The ear is
    // added last to lie over the hair.
    Shapes shapes = read({turned_ ? backOfHeadTurned : backOfHead, strands, turned_ ? earBehind : ""});
    // No hair in front means a bald head, so the back of it is painted as skin.
    if (std::ranges::count(front, "hair", &Shape::word) == 0) {
      shapes.front().stuff = stuff("skin");
      return onNeck(std::move(shapes));
    }
    for (Shape& shape : front) {
      if (shape.word == "hair")
        shapes.front().path.add(shape.path.bent([](Spot at) { return Spot{at.x, std::min(at.y, 54.0f)}; }));
      else
        shapes.push_back(std::move(shape));
    }
    return onNeck(std::move(shapes));
  }

  const Person& person_;
  const Cut& cut_;
  bool behind_, turned_;
};

}  // namespace

Cutout puppetPiece(const Person& person, Piece piece, View view) { return Tailor(person, view).piece(piece); }

}  // namespace pv::art
