/*
 * Builds skeleton data in code: bones, slots, attachments and animation curves for a figure known
 * only by a file name. `paintedFigure` splits that name into looks and a facing, makes either a
 * beast of one bone or a person of nine joints, and keeps the result under the full file name. A
 * person's attachments are only picture paths; `findPiece` turns such a path into a size and a
 * painting function when the painter asks for it. It is registered when `Known` is constructed,
 * which the first `paintedFigure` call does. `paintedSkin` dresses a figure by exchanging the last
 * section of those paths.
 */
#include "engine/nodes/PaintedFigure.h"

#include <array>

#include "engine/core/Runtime.h"
#include "engine/draw/Painter.h"
#include "engine/draw/painter/Motifs.h"
#include "engine/draw/painter/Puppet.h"

namespace pv {
namespace {

using Data = SkeletonData;
using Keys = std::vector<std::pair<double, double>>;
// The values are those of `Data::Property`, so `key` can cast one back without a table.
enum Property { Turn = Data::Rotate, X = Data::X, Y = Data::Y, Wide = Data::ScaleX, High = Data::ScaleY };

constexpr double unit = 0.9;  // pixels for one unit of the puppet's box
constexpr Point feet{50, 165};
constexpr std::string_view prefix = "painted/puppet/";
// The factor for paths marked with f. A piece 20 units wide is painted 18 pixels wide, or 72 when
// fine.
constexpr double fine = 4;

/// The joints of a person, in the puppet's box.
enum Bone : std::size_t { Root, Hip, LeftLeg, RightLeg, Skirt, Chest, Head, LeftArm, RightArm };
// `at` is an absolute place in the box, where y grows downwards; the parent is an index into
// `joints`, or -1 for none.
struct Joint {
  const char* name;
  int parent;
  Point at;
};
// The rows must stand in the order of `Bone`, since its values index this table both for parents
// and in `wear`.
constexpr std::array<Joint, 9> joints = {{{"root", -1, feet},
                                          {"hip", Root, {50, 116}},
                                          {"left leg", Hip, {40.5, 126}},
                                          {"right leg", Hip, {59.5, 126}},
                                          {"skirt", Hip, {50, 108}},
                                          {"chest", Hip, {50, 112}},
                                          {"head", Chest, {50, 76}},
                                          {"left arm", Chest, {36, 81}},
                                          {"right arm", Chest, {64, 81}}}};

// Column x takes column width - 1 - x, so in a picture 3 wide, column 0 comes from column 2. Each
// pixel is 4 bytes.
Pixels mirrored(const Pixels& picture) {
  Pixels turned(picture.width, picture.height);
  for (int y = 0; y < picture.height; ++y)
    for (int x = 0; x < picture.width; ++x)
      std::copy_n(picture.at(picture.width - 1 - x, y), 4, turned.at(x, y));
  return turned;
}

/// "painted/puppet/<view><r for right><f for fine>/<piece>/<name>"
std::optional<Painter::Work> findPiece(const std::string& path) {
  // For "painted/puppet/2rf/arm/hero" the form is "2rf", the piece "arm" and the name "hero".
  const auto slash = path.find('/', prefix.size()), next = path.find('/', slash + 1);
  if (next == path.npos) return {};
  // One digit is read here, so the views that `wear` writes as numbers must stay below 10.
  const auto view = static_cast<art::View>(path[prefix.size()] - '0');
  const std::string form = path.substr(prefix.size(), slash - prefix.size());
  const bool right = form.find('r') != form.npos;
  const double scale = unit * (form.ends_with('f') ? fine : 1);
  const std::string piece = path.substr(slash + 1, next - slash - 1), name = path.substr(next + 1);
  const auto& box = art::puppetPiece(piece);
  // Rounded up so that a fraction of a pixel does not cut off the edge of the piece.
  const Size size{std::ceil(box.width * scale), std::ceil(box.height * scale)};
  // The size is known without painting. The function captures copies because it can run after
  // `path` and the locals here are gone.
  return Painter::Work{size, [=] {
                         art::Sheet sheet(static_cast<int>(size.width), static_cast<int>(size.height));
                         art::puppet(sheet, name, piece, view);
                         return right ? mirrored(sheet.finish()) : sheet.finish();
                       }};
}

// Keeps the finished figures by file name, and makes the painter able to resolve their paths
// before the first figure is handed out.
struct Known {
  std::map<std::string, std::shared_ptr<const Data>, std::less<>> figures;
  Known() { Painter::provide(std::string(prefix), findPiece); }
};

// Assembles one person. `person` moves the data out at the end, so a builder serves for a single
// figure.
class Builder {
 public:
  // Faces 1 and 4 show the back, 2 the side, the rest the front. Faces 3 and 4 fight, so a fighter
  // is never seen from the side.
  Builder(std::string name, int face) : name_(std::move(name)), fights_(face >= 3) {
    view_ = face == 1 || face == 4 ? art::View::Back : face == 2 ? art::View::Side : art::View::Front;
    for (const auto& [bone, parent, at] : joints) {
      const Point from = parent < 0 ? feet : joints[static_cast<std::size_t>(parent)].at;
      // Seen from the side, the limbs of a pair hang almost behind each other.
      const double apart = view_ == art::View::Side ? 0.45 : 1;
      // The place is relative to the parent and its y is flipped to grow upwards. The left arm is
      // 14 units left of the chest and 31 above it, which gives -12.6 and 27.9 pixels; from the
      // side, x shrinks to -5.67.
      data_.bones.push_back({bone, parent, {(at.x - from.x) * unit * apart, (from.y - at.y) * unit}, 0});
    }
  }

  // The order of the calls is the order of the slots, from the back of the picture to the front,
  // and so it changes with the view. `move` has to come last because it searches the finished
  // slots for the legs.
  Data person() {
    const bool back = view_ == art::View::Back, side = view_ == art::View::Side;
    if (!back) wear("hair behind", Head, 5);
    // What is carried on the back lies behind the body in front and side views, and over the chest
    // when seen from behind. Fighters hold a weapon instead.
    if (!back && !fights_) carry();
    wear("leg", LeftLeg, 0);
    wear("leg", RightLeg, 0, true);
    // The arm that the chest covers: the far one from the side, the free one in a fight. Together
    // with the two calls further down, each person gets exactly one left and one right arm.
    if (side || fights_) wear("arm", side ? RightArm : LeftArm, 2, side);
    wear("skirt", Skirt, 2);
    wear("chest", Chest, 2);
    if (fights_) wear("weapon", RightArm, 1, true);
    if (back && !fights_) carry();
    if (!side && !fights_) wear("arm", LeftArm, 2);
    wear("arm", side ? LeftArm : RightArm, 2, !side);
    if (back) wear("hair behind", Head, 5);
    wear("head", Head, 0);
    if (!back) wear("eyes", Head, 3), wear("mouth", Head, 4);
    wear("hair", Head, 5);
    move();
    return std::move(data_);
  }

 private:
  // Hangs a piece on a bone. The key names the slot, its attachment and the attachment shown at
  // first, so a piece may be worn only once for each side; a second call would overwrite the first
  // one's attachment.
  void wear(const std::string& piece, Bone bone, int part, bool right = false) {
    const auto& box = art::puppetPiece(piece);
    // Mirrors the piece's box about the middle of the 100 units: one at x 30 with width 12 moves
    // to x 58.
    const double x = right ? 100 - box.x - box.width : box.x;
    const Point centre{x + box.width / 2, box.y + box.height / 2}, joint = joints[bone].at;
    const std::string key = piece + (right ? " right" : ""), view = std::to_string(static_cast<int>(view_));
    // The offset runs from the joint to the centre of the piece, with y flipped as for the bones.
    // The r in the path makes `findPiece` mirror the pixels to match the mirrored box.
    data_.attachments[key] = {std::string(prefix) + view + (right ? "r/" : "/") + piece + "/" + name_,
                              {(centre.x - joint.x) * unit, (joint.y - centre.y) * unit},
                              0};
    data_.slots.push_back({key, static_cast<int>(bone), part, key});
  }

  /// A place for a weapon on the back, empty until a skin fills it.
  void carry() {
    // The attachment stays filed under the slot's name, where `paintedSkin` looks for it. Only the
    // slot's choice becomes "none", and the skin then supplies a picture under that word.
    wear("carried", Chest, 1, view_ == art::View::Back);
    data_.slots.back().attachment = "none";
  }

  /// Turns and places are added to those of the bone at rest.
  void key(const std::string& animation, Bone bone, Property property, Keys keys) {
    // Only places need the sum: the bones rest with a turn of 0, and scales are used as given. The
    // hip rests 49 units, or 44.1 pixels, above the feet, so a key of 4 is stored as 48.1.
    const auto& rest = data_.bones[bone];
    for (auto& [time, value] : keys)
      value += property == X ? rest.position.x : property == Y ? rest.position.y : 0;
    data_.animations[animation].curves.push_back(
        {bone, static_cast<Data::Property>(property), std::move(keys)});
  }
  void length(const std::string& animation, double seconds) { data_.animations[animation].length = seconds; }

  // Fills in every animation as pairs of seconds and value. In "idle", "move", "sit" and
  // "fight_idle" a curve with several keys ends on the value it began with, so that a repeat does
  // not jump.
  void move() {
    const bool side = view_ == art::View::Side;
    // Breathing, arms a little later than the chest.
    length("idle", 2.4);
    key("idle", Chest, High, {{0, 1}, {1.2, 1.02}, {2.4, 1}});
    key("idle", Head, Y, {{0, 0}, {1.3, 0.8}, {2.4, 0}});
    key("idle", LeftArm, Turn, {{0, 0}, {1.4, 3}, {2.4, 0}});
    key("idle", RightArm, Turn, {{0, 0}, {1.4, -3}, {2.4, 0}});
    key("idle", Skirt, Wide, {{0, 1}, {1.2, 1.015}, {2.4, 1}});

    length("move", 0.56);
    // The body rises twice in one cycle, once for each step, at the moments when the legs are
    // midway through their swing.
    key("move", Hip, Y, {{0, 0}, {0.14, 4}, {0.28, 0}, {0.42, 4}, {0.56, 0}});
    key("move", Head, Turn, {{0, 2}, {0.28, -1}, {0.56, 2}});
    if (side) {
      key("move", Chest, Turn, {{0, 7}});
      // The legs swing against each other, and each arm against the leg of its own side.
      key("move", LeftLeg, Turn, {{0, -34}, {0.28, 34}, {0.56, -34}});
      key("move", RightLeg, Turn, {{0, 34}, {0.28, -34}, {0.56, 34}});
      key("move", LeftArm, Turn, {{0, 38}, {0.28, -32}, {0.56, 38}});
      key("move", RightArm, Turn, {{0, -38}, {0.28, 32}, {0.56, -38}});
      key("move", Skirt, Turn, {{0, 5}, {0.14, 9}, {0.28, 5}, {0.42, 9}, {0.56, 5}});
    } else {
      // From the front or back a swing would hardly show, so the legs are shortened in turn to
      // 0.72, each when the hip is at its highest.
      key("move", LeftLeg, High, {{0, 1}, {0.14, 0.72}, {0.28, 1}, {0.56, 1}});
      key("move", RightLeg, High, {{0, 1}, {0.28, 1}, {0.42, 0.72}, {0.56, 1}});
      key("move", LeftArm, Turn, {{0, 16}, {0.28, -6}, {0.56, 16}});
      key("move", RightArm, Turn, {{0, 6}, {0.28, -16}, {0.56, 6}});
      key("move", Skirt, Turn, {{0, -3}, {0.28, 3}, {0.56, -3}});
    }

    // Cross-legged: the skirt spreads over the knees.
    length("sit", 3);
    key("sit", Hip, Y, {{0, -34}, {1.5, -33.4}, {3, -34}});
    // Hides both legs, "leg" and "leg right". These curves address a slot by its index, not a
    // bone, and therefore do not go through `key`.
    for (std::size_t i = 0; i < data_.slots.size(); ++i)
      if (data_.slots[i].attachment.starts_with("leg"))
        data_.animations["sit"].curves.push_back({i, Data::Alpha, {{0, 0}}});
    key("sit", Skirt, Wide, {{0, 1.4}});
    key("sit", Skirt, High, {{0, 0.42}});
    key("sit", LeftArm, Turn, {{0, -22}, {1.5, -20}, {3, -22}});
    key("sit", RightArm, Turn, {{0, 22}, {1.5, 20}, {3, 22}});

    length("attacked", 0.35);
    key("attacked", Root, Turn, {{0, 0}, {0.08, -13}, {0.35, 0}});
    key("attacked", Head, Turn, {{0, 0}, {0.1, -10}, {0.35, 0}});
    key("attacked", Hip, X, {{0, 0}, {0.08, -6}, {0.35, 0}});

    length("die", 0.9);
    // The figure topples about its feet, bounces once and stays down, as no key leads back to 0.
    key("die", Root, Turn, {{0, 0}, {0.2, -8}, {0.55, -88}, {0.65, -80}, {0.75, -88}});
    // Once it lies flat, half of the figure's width would be below the point it turns on; the lift
    // makes up for that.
    key("die", Root, Y, {{0, 0}, {0.55, 22}});
    key("die", LeftArm, Turn, {{0, 0}, {0.55, 60}, {0.75, 24}});
    key("die", RightArm, Turn, {{0, 0}, {0.55, -70}, {0.75, -30}});

    // The sword arm is the right one in the picture.
    const double guard = -58;
    length("fight_idle", 1.1);
    key("fight_idle", Hip, Y, {{0, -3}, {0.55, -6}, {1.1, -3}});
    key("fight_idle", LeftLeg, Turn, {{0, 9}});
    key("fight_idle", RightLeg, Turn, {{0, -9}});
    key("fight_idle", LeftArm, Turn, {{0, 34}, {0.55, 28}, {1.1, 34}});
    key("fight_idle", RightArm, Turn, {{0, guard}, {0.6, guard + 5}, {1.1, guard}});

    // The moments are shares of the length: for 0.5 seconds the arm is raised at 0.175, hits at
    // 0.25 and is held until 0.34. `reach` widens the lean and the stride but not the swing of the
    // arms. The first and last values repeat the first keys of "fight_idle" and must change
    // together with them.
    const auto strike = [&](const std::string& name, double seconds, double reach) {
      length(name, seconds);
      const double raised = seconds * 0.35, hit = seconds * 0.5, held = seconds * 0.68;
      key(name, RightArm, Turn, {{0, guard}, {raised, -150}, {hit, 24}, {held, 30}, {seconds, guard}});
      key(name, LeftArm, Turn, {{0, 34}, {raised, 10}, {hit, 62}, {seconds, 34}});
      key(name, Chest, Turn,
          {{0, 0}, {raised, -9 * reach}, {hit, 13 * reach}, {held, 11 * reach}, {seconds, 0}});
      key(name, Hip, X, {{0, 0}, {raised, -5 * reach}, {hit, 12 * reach}, {held, 12 * reach}, {seconds, 0}});
      key(name, Hip, Y, {{0, -3}, {raised, -9 * reach}, {hit, -4}, {seconds, -3}});
      key(name, LeftLeg, Turn, {{0, 9}, {hit, 26 * reach}, {held, 26 * reach}, {seconds, 9}});
      key(name, RightLeg, Turn, {{0, -9}, {hit, -24 * reach}, {held, -24 * reach}, {seconds, -9}});
    };
    // The bare name and the numbers 1 to 5 all get the same movement, so a request for any of them
    // finds an animation.
    for (const std::string kind : {"", "1", "2", "3", "4", "5"}) {
      strike("attack" + kind, 0.5, 1);
      strike("skill_attack" + kind, 0.8, 1.3);
    }
  }

  Data data_;
  std::string name_;
  bool fights_;
  art::View view_;
};

/// Beasts and things are one picture that hops and leans.
Data beast(const std::string& name) {
  // Unlike a puppet's pieces, this picture is registered by its full path, which does not go
  // through `findPiece`.
  const std::string picture = "painted/" + name;
  constexpr Size size{110, 110};
  Painter::add(picture, {.kind = Painter::Kind::Figure, .size = size});
  Data data;
  data.bones = {{"body", -1, {}, 0}};
  data.slots = {{"body", 0, 2, "body"}};
  // The centre is 49 pixels above the bone, so the lower edge of the picture reaches 6 pixels
  // below it.
  data.attachments["body"] = {picture, {0, size.height / 2 - 6}, 0};
  // Values are stored as they are; the only bone rests at zero, so there is nothing to add.
  const auto add = [&](const std::string& animation, double length, std::vector<Data::Curve> curves) {
    data.animations[animation] = {length, std::move(curves), {}};
  };
  add("idle", 1.8,
      {{0, Data::ScaleY, {{0, 1}, {0.9, 0.96}, {1.8, 1}}},
       {0, Data::ScaleX, {{0, 1}, {0.9, 1.02}, {1.8, 1}}}});
  add("fight_idle", 0.9,
      {{0, Data::ScaleY, {{0, 1}, {0.45, 0.93}, {0.9, 1}}},
       {0, Data::ScaleX, {{0, 1}, {0.45, 1.04}, {0.9, 1}}}});
  add("move", 0.5,
      {{0, Data::Y, {{0, 0}, {0.2, 9}, {0.4, 0}, {0.5, 0}}},
       {0, Data::Rotate, {{0, -4}, {0.25, 5}, {0.5, -4}}},
       {0, Data::ScaleY, {{0, 0.94}, {0.2, 1.04}, {0.4, 0.94}, {0.5, 0.94}}}});
  add("sit", 3, {{0, Data::ScaleY, {{0, 0.82}, {1.5, 0.8}, {3, 0.82}}}, {0, Data::ScaleX, {{0, 1.06}}}});
  add("attacked", 0.35,
      {{0, Data::X, {{0, 0}, {0.08, -9}, {0.35, 0}}}, {0, Data::Rotate, {{0, 0}, {0.08, -12}, {0.35, 0}}}});
  // Half a turn brings the picture's centre from 49 above the bone to 49 below it. The final lift
  // of 62 leaves it at 13 above, with a small bounce before that.
  add("die", 0.9,
      {{0, Data::Rotate, {{0, 0}, {0.5, 180}}},
       {0, Data::Y, {{0, 0}, {0.25, 60}, {0.5, 62}, {0.6, 68}, {0.7, 62}}}});
  // The names and lengths equal those of a person's strikes, so beasts and people can be driven
  // alike.
  for (const std::string kind : {"", "1", "2", "3", "4", "5"}) {
    add("attack" + kind, 0.5,
        {{0, Data::X, {{0, 0}, {0.17, -10}, {0.27, 26}, {0.5, 0}}},
         {0, Data::Y, {{0, 0}, {0.17, 0}, {0.22, 14}, {0.27, 0}}},
         {0, Data::Rotate, {{0, 0}, {0.17, -14}, {0.27, 18}, {0.5, 0}}}});
    add("skill_attack" + kind, 0.8,
        {{0, Data::X, {{0, 0}, {0.3, -14}, {0.42, 34}, {0.55, 30}, {0.8, 0}}},
         {0, Data::Y, {{0, 0}, {0.3, 0}, {0.36, 26}, {0.42, 0}}},
         {0, Data::Rotate, {{0, 0}, {0.3, -20}, {0.42, 24}, {0.8, 0}}},
         {0, Data::ScaleY, {{0, 1}, {0.25, 0.85}, {0.36, 1.1}, {0.5, 1}}}});
  }
  return data;
}

}  // namespace

// Marks the view section with the f that `findPiece` looks for: "painted/puppet/0r/arm/hero"
// becomes "painted/puppet/0rf/arm/hero". Other pictures give an empty string. A path with the
// prefix must have a further slash, or the insertion throws.
std::string finePicture(const std::string& picture) {
  if (!picture.starts_with(prefix)) return {};
  return std::string(picture).insert(picture.find('/', prefix.size()), "f");
}

// Collects every slot of the part, so one skin for part 5 changes both the hair and the hair
// behind. The result is null if no slot has that part or if one of them does not show a puppet's
// piece, as with beasts.
std::shared_ptr<const SkeletonSkin> paintedSkin(const SkeletonData& figure, const std::string& file,
                                                int part) {
  auto skin = std::make_shared<SkeletonSkin>();
  for (const auto& slot : figure.slots) {
    if (slot.part != part) continue;
    const auto worn = figure.attachments.find(slot.name);
    if (worn == figure.attachments.end() || !worn->second.picture.starts_with(prefix)) return nullptr;
    auto changed = worn->second;
    // What follows the view and the piece is the name that chooses the looks.
    const auto piece = changed.picture.find('/', prefix.size()), name = changed.picture.find('/', piece + 1);
    // With "sword.png", "painted/puppet/0r/weapon/hero" becomes "painted/puppet/0r/weapon/sword".
    // View, side and place stay as they were.
    changed.picture.replace(name + 1, changed.picture.npos, file.substr(0, file.rfind('.')));
    // Filed under what the slot shows at first, which is "none" for the carried weapon.
    skin->attachments[slot.attachment] = std::move(changed);
  }
  return skin->attachments.empty() ? nullptr : skin;
}

std::shared_ptr<const SkeletonData> paintedFigure(const std::string& file) {
  // A reference into the map, so the assignment at the end also stores the figure for the next
  // request.
  auto& figure = moduleState<Known>().figures[file];
  if (figure) return figure;
  std::string name = file.substr(0, file.rfind('.'));
  int face = 0;
  // "guard_3.json" gives the name "guard" and face 3. The size check leaves at least one character
  // before the underscore; without such a suffix the face is 0.
  if (name.size() > 2 && name[name.size() - 2] == '_' && name.back() >= '0' && name.back() <= '4') {
    face = name.back() - '0';
    name.resize(name.size() - 2);
  }
  // A name with a body of its own becomes a beast, for which the face makes no difference.
  figure = std::make_shared<const Data>(art::bodyOf(name) ? beast(name) : Builder(name, face).person());
  return figure;
}

}  // namespace pv
