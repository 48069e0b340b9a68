/*
 * Tests effects on map figures: single effects placed by a model row, attribute texts raised by
 * events on the king's data, and a bounded queue of interaction animations. Each test calls
 * begin() first, since that makes the layer which map effects end up in. It then plays something,
 * steps time with wait() and compares the stage shortly before and after an expected moment.
 */
#include "EntityViewTest.h"
#include "Heard.h"
#include "app/modules/Map/Components/EffectPlayer.h"
#include "app/modules/Map/Components/QueueInteractEffectPlayer.h"
#include "app/modules/Map/MapEvents.h"
#include "config/Models.h"

using namespace MapDefines;
using namespace pv;

namespace {

using EffectPlayers = EntityViewTest;

// Starts from a default Model, so a case states just the fields it depends on.
Model effect(std::string src, const std::function<void(Model&)>& change) {
  Model row;
  row.src = std::move(src);
  change(row);
  return row;
}

}  // namespace

TEST_F(EffectPlayers, HideTheBodyUntilTheyEndOrAreRemoved) {
  begin();
  const auto king = newData<KingPlayerEntityData>();
  const auto view = show(king);
  Heard shakes(EventType::MAP_SHAKE_GROUND);
  // Missing files play for a second.
  for (const auto& [src, repeats, seconds] :
       {std::tuple{"unpack/actor_yingzi.png", 3, 1.5}, {"none.sprite", 2, 2.0}, {"none.effect", 1, 1.0}}) {
    // The expected length is the repeats times one pass: three passes of the picture take 1.5 s,
    // two of the missing sprite 2 × 1 s.
    const Model row = effect(src, [count = repeats](Model& row) {
      row.repeatCount = count;
      row.hideBody = row.shakeScreen = true;
    });
    const auto player = make<EffectPlayer>();
    player->play(row, *king, nullptr);
    EXPECT_EQ(player->getParent(), view.get());
    // The checks lie 0.1 s before and 0.1 s after the expected end, so a wrong repeat count shows
    // up.
    wait(seconds - 0.1);
    EXPECT_FALSE(king->getBodyVisible()) << src;
    wait(0.2);
    EXPECT_TRUE(king->getBodyVisible()) << src;
    EXPECT_FALSE(player->getParent()) << src;
  }
  // One shake for each play, not for each repeat: the rows repeat six times in all.
  EXPECT_EQ(shakes.size(), 3u);

  // Cut short: the view leaves at once, and the king's body must show again without the effect
  // reaching its end.
  make<EffectPlayer>()->play(effect("none.effect", [](Model& row) { row.hideBody = true; }), *king, nullptr);
  view->removeFromParent();
  EXPECT_TRUE(king->getBodyVisible());
  wait(0.1);
}

TEST_F(EffectPlayers, TurnTowardsTheTarget) {
  begin();
  const auto attacker = newData(), above = newData([](auto&record) { record.y = 800; });
  struct Case {
    int target, adjustDir;
    bool knifeLight;
    std::optional<double> fixedAngle;
    double rotation, scaleX, y;
  };
  // With target 0 the effect stands at the attacker's height of 600, with target 1 at the 800 of
  // the other figure.
  for (const Case& c : {Case{0, 1, false, {}, 180, 1, 600},
                        {1, 2, false, 30, 240, 1, 800},
                        {1, 1, true, -110, -280, -1, 800},
                        {1, 1, true, 60, 45, 1, 800}}) {
    const Model row = effect("none.sprite", [&](Model& row) {
      row.target = c.target;
      row.adjustDir = c.adjustDir;
      row.knifeLight = c.knifeLight;
      row.addPlace = static_cast<int>(MapLayers::EFFECT);
    });
    // The attacker has no view here, so the effect reaches layer through the listener that begin()
    // installs.
    const auto player = make<EffectPlayer>();
    player->play(row, *attacker, above.get(), c.fixedAngle);
    EXPECT_EQ(player->getRotation(), c.rotation);
    EXPECT_EQ(player->getScaleX(), c.scaleX);
    EXPECT_EQ(player->getPositionY(), c.y);
    EXPECT_EQ(player->getParent(), layer.get());
  }
}

TEST_F(EffectPlayers, AttributeTextsRiseOneAfterAnother) {
  begin();
  const auto king = newData<KingPlayerEntityData>();
  show(king)->setEntityData(king);
  king->dispatchEvent(EventType::MAP_PLAY_ATTR_TEXT_EFFECT, {"攻击", -3});
  // With the third argument the value counts hundredths of a percent: 150 reads +1.50%.
  king->dispatchEvent(EventType::MAP_PLAY_ATTR_TEXT_EFFECT, {"暴击", 150, true});
  wait(0.1);
  EXPECT_TRUE(has("攻击-3"));
  EXPECT_FALSE(has("暴击+1.50%"));
  wait(0.2);
  EXPECT_TRUE(has("暴击+1.50%"));
  wait(1);
  EXPECT_FALSE(has("暴击+1.50%"));
}

TEST_F(EffectPlayers, AFullQueueOfAnimationsDropsTheOldest) {
  begin();
  const auto queue = make<QueueInteractEffectPlayer>(2);
  layer->addChild(queue);
  // Number 1 is already playing when the queue overflows, so 2 is the oldest one waiting and is
  // dropped; 3, 4 and 5 remain.
  for (const double x : {1, 2, 3, 4, 5})
    queue->pushData({.time = 1, .pos = {x, 0}, .actionName = "Model/fox.sprite"});
  // Half a second in, each later sample falls into the middle of a one-second animation: 0.5, 1.5,
  // 2.5 and 3.5 s.
  wait(0.5);
  std::vector<double> played;
  for (; queue->getChildrenCount() == 1; wait(1)) played.push_back(queue->getChildren()[0]->getPositionX());
  EXPECT_EQ(played, (std::vector<double>{1, 3, 4, 5}));
}
