/*
 * Tests the painted figures in two ways. Poses are computed straight from the skeleton data and
 * compared by how far their pieces move, and whole figures are put on a Sheet, whose headless app
 * renders them so that pixels can be compared or saved. The tests named Figures always run and
 * make assertions; those named Screens only write pictures for looking at, and skip unless
 * PICTURES is set. A figure is chosen by its name and a face from 0 to 4, which together make its
 * file name.
 */
#include <gtest/gtest.h>

#include <set>

#include "Headless.h"
#include "art/figures/PaintedFigure.h"
#include "config/Models.h"
#include "engine/draw/Canvas.h"
#include "engine/nodes/SkeletonAnimation.h"
#include "engine/scene/Scene.h"

using namespace pv;

namespace {

using Names = std::vector<std::string>;
const Names beasts = {"badger", "rhino", "fox", "wolf", "tiger", "horse", "crab", "toad", "bat"};
const Names onePerBuild = {"girl", "tiger", "crab", "toad", "bat", "herb"};
const Names loops = {"idle", "move", "sit", "fight_idle"};
const Names blows = {"attack1",       "attack2",       "attack3",       "attack4",       "attack5",
                     "skill_attack1", "skill_attack2", "skill_attack3", "skill_attack4", "skill_attack5"};
// The order matters: parts are numbered from 1 in the tests, and part - 1 is the index here, so 2
// is the body and 5 the hair.
const Names parts = {"weapon", "body", "eye", "mouth", "hair"};

std::string fileOf(const std::string& name, int face) {
  return "EntityModel/" + name + "_" + std::to_string(face) + ".json";
}
// The length is read from face 0 and used for the other faces too, so an animation has to last
// equally long from every side.
double lengthOf(const std::string& name, const std::string& animation) {
  return paintedFigure(fileOf(name, 0))->animations.at(animation).length;
}

using Pose = std::vector<SkeletonData::Placed>;
Pose poseOf(const std::string& name, int face, const std::string& animation, double time) {
  const auto figure = paintedFigure(fileOf(name, face));
  Pose pose;
  figure->place(figure->animations.at(animation), time, pose);
  return pose;
}
/// The longest way that a piece makes from one pose to the other, measured 10 pixels from its joint.
double distance(const Pose& from, const Pose& to) {
  // A point beside the joint is used because a turn leaves the joint itself in place: a quarter
  // turn about a fixed joint moves this point by about 14 pixels.
  double longest = 0;
  // Pieces are paired by index, so both poses must come from the same figure and face. A piece
  // that is invisible in either pose is left out.
  for (std::size_t i = 0; i < from.size(); ++i) {
    if (from[i].alpha <= 0 || to[i].alpha <= 0) continue;
    longest = std::max(longest, Point::distance(from[i].transform.apply(Point{0, -10}),
                                                to[i].transform.apply(Point{0, -10})));
  }
  return longest;
}

/// Figures that stand still in the cells of a bright sheet.
class Sheet {
 public:
  Sheet(int columns, int rows, Size cell)
      : app({.size = {columns * cell.width, rows * cell.height}}), rows_(rows), cell_(cell) {
    struct Meadow : Node {
      void draw(Canvas& canvas, const DrawState& state) override {
        canvas.fill({0, 0, winSize().width, winSize().height}, {188, 205, 160}, state);
      }
    };
    Scene::run(scene_);
    scene_->addChild(make<Meadow>());
    app.step();
  }

  std::shared_ptr<SkeletonAnimation> put(int column, int row, const std::string& name, int face,
                                         const std::string& animation = "idle", double time = 0) {
    auto figure = make<SkeletonAnimation>(fileOf(name, face), "");
    // Row 0 is the top one although y grows upwards: in a sheet of six rows of 200 it stands at 5
    // * 200 + 20 = 1020. The 20 pixels leave room below the feet.
    figure->setPosition((column + 0.45) * cell_.width, (rows_ - 1 - row) * cell_.height + 20);
    figure->setAnimation(0, animation, false);
    // Brings the figure to the wanted moment at once, without any frame of the app; the animation
    // was set not to loop.
    figure->update(time);
    scene_->addChild(figure);
    return figure;
  }

  // Declared before scene_, so it is constructed before the scene is made and destroyed after the
  // scene is released. Keep this order.
  Headless app;

 private:
  std::shared_ptr<Scene> scene_ = make<Scene>();
  int rows_;
  Size cell_;
};

// Part 1 with look 2 of the boy loads "EntityModel/boy_weapon2.json". Both numbers start at 1, and
// part 0 would index outside the list.
bool wear(SkeletonAnimation& figure, const std::string& name, int part, int look) {
  return figure.changeAllAttachment("EntityModel/" + name + "_" + parts[static_cast<std::size_t>(part - 1)] +
                                        std::to_string(look) + ".json",
                                    part);
}

/// How many looks the table promises for a part.
int looksOf(const std::string& name, int part) {
  // Every name but "boy" gets the model of the girl, so ask only for these two.
  const Model* const model = modelResReader::getModelConfig(name == "boy" ? 1001 : 1004);
  return model->skins.at(parts[static_cast<std::size_t>(part - 1)]);
}

/// A row for each animation, from its start to its end.
void filmstrip(const std::string& title, const std::string& name, int face, const Names& animations) {
  constexpr int poses = 10;
  Sheet sheet(poses, static_cast<int>(animations.size()), {190, 200});
  for (int row = 0; const std::string& animation : animations) {
    // The poses are taken at 3%, 13% and so on up to 93% of the length, so an animation of 2
    // seconds is shown from 0.06 to 1.86.
    for (int i = 0; i < poses; ++i)
      sheet.put(i, row, name, face, animation, lengthOf(name, animation) * (i + 0.3) / poses);
    ++row;
  }
  sheet.app.picture("figures/" + title + ".png");
}

}  // namespace

TEST(Figures, AllCanDoEverythingFromEverySideAndEverySinglePlayEnds) {
  Sheet sheet(1, 1, {300, 300});
  Names all = beasts, animations = blows;
  all.insert(all.end(), {"boy", "old man", "chest"});
  animations.insert(animations.end(),
                    {"idle", "move", "sit", "fight_idle", "attack", "skill_attack", "attacked", "die"});
  for (const std::string& name : all) {
    for (int face = 0; face < 5; ++face) {
      const auto figure = sheet.put(0, 0, name, face);
      // put() has already started an idle. It is cleared before the listener is set, so that the
      // list holds only what the loop below plays.
      figure->clearTracks();
      Names ended;
      figure->onEnd([&](SkeletonAnimation&, const std::string& animation) { ended.push_back(animation); });
      for (const std::string& animation : animations) {
        EXPECT_TRUE(figure->isHaveAnimation(animation)) << name << " " << face << " " << animation;
        figure->setAnimation(0, animation, false);
        // One step of five seconds has to carry each animation past its end; a longer one would be
        // missing from the list.
        figure->update(5);
      }
      // Comparing the whole lists also proves that each animation ended exactly once and in the
      // order played.
      EXPECT_EQ(ended, animations) << name;
      figure->removeFromParent();
    }
  }
  EXPECT_EQ(sheet.app.errors(), Names{});
}

TEST(Figures, LoopsCloseAndBlowsReturnToTheGuard) {
  const Headless app;
  for (const std::string& name : onePerBuild) {
    for (int face = 0; face < 5; ++face) {
      SCOPED_TRACE(name + " " + std::to_string(face));
      // A loop is sampled just before its end and at its start; a jump of 0.2 pixels or more in
      // any visible piece would show as a jerk at each repetition.
      for (const std::string& loop : loops)
        EXPECT_LT(
            distance(poseOf(name, face, loop, lengthOf(name, loop) - 1e-4), poseOf(name, face, loop, 0)), 0.2)
            << loop;
      // Hair and cloth may still swing a little.
      const Pose guard = poseOf(name, face, "fight_idle", 0);
      for (const std::string& blow : blows) {
        // The distance is that of the worst piece, so a single swinging strand can use up the
        // allowance. The end gets more room than the start, as the swing of the blow is still
        // dying away.
        EXPECT_LT(distance(guard, poseOf(name, face, blow, 0)), 4) << blow;
        EXPECT_LT(distance(guard, poseOf(name, face, blow, lengthOf(name, blow))), 14) << blow;
      }
    }
  }
}

TEST(Figures, EachKindOfWeaponStrikesInItsOwnWay) {
  const Headless app;
  for (const std::string& one : blows) {
    for (const std::string& other : blows) {
      // Comparing the names takes each pair once and no blow with itself: 45 pairs from ten blows.
      if (one >= other) continue;
      double apart = 0;
      // Both blows are sampled at the same share of their own length, so a slower copy of the same
      // movement does not pass as a different one. The two distances are added: 10 and 16 would be
      // enough.
      for (const double share : {0.3, 0.5})
        apart += distance(poseOf("boy", 3, one, lengthOf("boy", one) * share),
                          poseOf("boy", 3, other, lengthOf("boy", other) * share));
      EXPECT_GT(apart, 25) << one << " " << other;
    }
  }
}

TEST(Figures, ThoseWhoStandKeepTheirFeetOnTheGroundAndTheDeadLieOnIt) {
  Sheet sheet(1, 1, {300, 300});
  const auto box = [&](const std::string& name, const std::string& animation, double share) {
    const auto figure = sheet.put(0, 0, name, 3, animation, lengthOf(name, animation) * share);
    // At the origin the box is measured from the figure's own standing point, so y is how far it
    // reaches below that point and top() its height above.
    figure->setPosition(0, 0);
    const Rect around = figure->getBoundingBox();
    figure->removeFromParent();
    return around;
  };
  for (const std::string name : {"boy", "fox", "horse", "chest"}) {
    for (const std::string animation : {"idle", "fight_idle"}) {
      const double ground = box(name, animation, 0).y;
      // The lowest edge may lie from 18 pixels below the standing point up to the point itself;
      // after that it may drift by only 0.3 while the figure breathes or waits.
      EXPECT_NEAR(ground, -9, 9) << name << " " << animation;
      for (const double share : {0.2, 0.45, 0.7})
        EXPECT_NEAR(box(name, animation, share).y, ground, 0.3) << name << " " << animation;
    }
    const double tall = box(name, "idle", 0).top();
    // The end of dying must bring the top below three quarters of the standing height: a figure
    // 100 tall has to end lower than 75.
    EXPECT_LT(box(name, "die", 1).top(), 0.75 * tall) << name;
    EXPECT_LT(box(name, "die", 1).y, 0) << name;
  }
}

TEST(Figures, EveryLookOfEveryPartShows) {
  Sheet sheet(1, 1, {130, 180});
  for (const std::string name : {"boy", "girl"}) {
    for (int face = 0; face < 5; ++face) {
      const auto figure = sheet.put(0, 0, name, face, face < 3 ? "idle" : "fight_idle");
      for (int part = 1; part <= 5; ++part) {
        // Holds whole rendered pictures, so looks that cannot be told apart fall together and the
        // size counts the different ones.
        std::set<std::vector<std::uint8_t>> seen;
        const bool hasOwnLook = part == 2;  // the clothes
        // The clothes that the figure starts with must differ from every look in the table, so
        // they are counted as one more. The last weapon tried is still worn here, and stays on
        // throughout the part.
        if (hasOwnLook) seen.insert(sheet.app.pixels().rgba);
        const int looks = looksOf(name, part);
        for (int look = 1; look <= looks; ++look) {
          EXPECT_TRUE(wear(*figure, name, part, look));
          seen.insert(sheet.app.pixels().rgba);
        }
        // From these two faces the eyes and the mouth are out of sight, so changing them must
        // leave the picture as it is: one picture, however many looks there are.
        const bool hidden = (face == 1 || face == 4) && (part == 3 || part == 4);
        EXPECT_EQ(seen.size(), static_cast<std::size_t>((hidden ? 1 : looks) + hasOwnLook))
            << name << " " << face << " part " << part;
      }
      figure->removeFromParent();
    }
  }
}

TEST(Figures, PiecesThatLookAlikeShareTheirPicture) {
  const Headless app;
  std::set<std::string> pictures;
  // The set is shared by all calls, so the result is the running total and the order of the calls
  // matters.
  const auto count = [&](int face) {
    for (const auto& [name, attachment] : paintedFigure(fileOf("girl", face))->attachments)
      pictures.insert(attachment.picture);
    return pictures.size();
  };
  const std::size_t fromTheSide = count(2);
  // Face 3 must add no picture to those of face 2. Face 0 may then add fewer than half as many
  // again: with 40 so far, the total must stay below 60.
  EXPECT_EQ(count(3), fromTheSide);
  EXPECT_LT(count(0), fromTheSide * 3 / 2);
}

TEST(Screens, FiguresOfPeople) {
  if (!std::getenv("PICTURES")) GTEST_SKIP();
  {
    // The braces end each Sheet, and its app with it, before the next one is made.
    Sheet sheet(10, 9, {110, 175});
    for (int column = 0; column < 10; ++column) {
      const std::string name = column < 5 ? "boy" : "girl";
      for (int look = 1; look <= 9; ++look) {
        const auto figure =
            sheet.put(column, look - 1, name, column % 5, column % 5 < 3 ? "idle" : "fight_idle");
        // A part with fewer than nine looks starts again from the first: with four looks, row 5
        // wears look 1.
        for (int part = 1; part <= 5; ++part) wear(*figure, name, part, (look - 1) % looksOf(name, part) + 1);
      }
    }
    sheet.app.picture("figures/looks.png");
  }
  {
    const Names knights = {"swordsman", "bell_girl", "boatman", "cook",  "musician", "strongman",
                           "lamp_girl", "farmer",    "founder", "heron", "latecomer"};
    Sheet sheet(static_cast<int>(knights.size()), 3, {130, 180});
    for (int column = 0; const std::string& knight : knights) {
      // Three rows show the faces 0, 2 and 4, the first at rest and the others on guard.
      for (int row = 0; row < 3; ++row)
        sheet.put(column, row, "knight_" + knight, row * 2, row ? "fight_idle" : "idle");
      ++column;
    }
    sheet.app.picture("figures/knights.png");
  }
  filmstrip("person", "girl", 2, {"idle", "move", "sit", "fight_idle", "attacked", "die"});
  filmstrip("blows", "boy", 3, blows);
  filmstrip("blows from behind", "girl", 4, blows);
}

TEST(Screens, FiguresOfBeasts) {
  if (!std::getenv("PICTURES")) GTEST_SKIP();
  {
    Sheet sheet(5, static_cast<int>(beasts.size()), {170, 160});
    for (int row = 0; const std::string& name : beasts) {
      for (int face = 0; face < 5; ++face) sheet.put(face, row, name, face, face < 3 ? "idle" : "fight_idle");
      ++row;
    }
    sheet.app.picture("figures/beasts.png");
  }
  for (const std::string& name : beasts)
    filmstrip(name, name, 3,
              {"idle", "move", "sit", "fight_idle", "attack", "skill_attack", "attacked", "die"});
}
