/*
 * Plays every row of the effect table as a looping sample in a grid, and below it a duel in which
 * two fighters cast skills at each other. A skill runs as a chain of stages, each started by the
 * end of the one before. The buttons of the duel share one turn counter, which decides the side
 * that casts.
 */
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/other/SkillEffect.h"
#include "app/gamebase/pvui/public/ShowEntity.h"
#include "app/modules/Test/WidgetTests/WidgetTests.h"
#include "config/SkillEffects.h"
#include "config/Skills.h"
#include "engine/scene/Action.h"

using namespace pv;
using UIPublic::SkillStage;

namespace WidgetTests {
namespace {

// The row is captured by reference and read again at each replay, so it has to outlive the sample.
// The sample is captured by reference too: its own action holds the callback, and a shared pointer
// there would keep it alive for good.
Node::Ptr newSample(const SkillEffect& row) {
  auto sample = PVUI::newNode();
  sample->setScale(0.58);
  const auto play = [&row, &layer = *sample] {
    UIPublic::playKVTEffect(row.id, {.y = -1.0 * row.offsetY, .layer = layer.shared_from_this(), .moveX = -1},
                            true);
  };
  // Rows with cycleType 1 are started once. The others are started again every 0.27 + 1.2 = 1.47,
  // whether or not the previous run has ended.
  if (row.cycleType == 1)
    play();
  else
    sample->runAction(
        Act::repeatForever(Act::sequence({Act::delay(0.27), Act::call(play), Act::delay(1.2)})));
  return sample;
}

constexpr Point own{540, 30}, foe{130, 30};

/// Cast, flight and hit, as a fight chains them: a stage without an effect is passed over.
void playStage(const Node::Ptr& arena, int skill, SkillStage stage, bool isFoe) {
  // Leads from Cast to Flight and from Flight to Hit, and ends the chain after Hit.
  const auto next = arena->owned([&still = *arena, skill, stage, isFoe] {
    if (stage == SkillStage::Hit) return;
    playStage(still.shared_from_this(), skill,
              stage == SkillStage::Cast ? SkillStage::Flight : SkillStage::Hit, isFoe);
  });
  // Cast and Flight start at the caster, Hit at the target. When the own side casts, the first two
  // play at x 540 and aim at x 130, and the hit plays at 130.
  const Point target = isFoe ? own : foe, at = stage == SkillStage::Hit ? target : isFoe ? foe : own;
  const bool started = UIPublic::playSkillEffect({.x = at.x,
                                                  .y = at.y,
                                                  .layer = arena,
                                                  .animationId = skill,
                                                  .fristid = stage,
                                                  .moveX = target.x,
                                                  .moveY = target.y,
                                                  .foe = isFoe && stage != SkillStage::Hit,
                                                  .endCallFunc = next});
  // Without an effect this call moves the chain on in place of endCallFunc. The recursion ends at
  // Hit, after three stages at most.
  if (!started) next();
}

void addDuel(Gallery& gallery) {
  const auto frame = gallery.frame("playSkillEffect: the two take turns", 340);
  const auto arena = PVUI::newNode({.y = 120});
  frame->addChild(arena, 1);
  // A side of -1 mirrors the fighter. The buff effect is put on the arena, not on the fighter, so
  // the mirroring does not reach it.
  const auto addFighter = [&](Point at, int model, int buff, double side) {
    const auto fighter = UIPublic::newShowEntity({.x = at.x,
                                                  .y = at.y,
                                                  .modelId = model,
                                                  .face = ModelSkeleton::SKL_FACE_TO_SIDE_WALK,
                                                  .scale = 1.05});
    fighter->setScaleX(fighter->getScaleX() * side);
    arena->addChild(fighter);
    UIPublic::playKVTEffect(buff, {.x = at.x, .y = at.y + 70, .layer = arena});
  };
  addFighter(own, 1001, 402, 1);
  addFighter(foe, 1004, 401, -1);

  // One count for all eight buttons: the first tap is cast by the own side, the second by the foe,
  // whichever buttons are used.
  const auto turns = std::make_shared<int>();
  for (int i = 0; i < 8; ++i) {
    // The result is dereferenced at once, so the table has to hold the ids 35001 to 35008.
    const Skill& skill = *skillReader::getSkillConfig(35001 + i);
    const auto play = [&stage = *arena, id = skill.id, turns] {
      playStage(stage.shared_from_this(), id, SkillStage::Cast, ++*turns % 2 == 0);
    };
    frame->addChild(PVUI::newButton({.x = Gallery::column(i % 4, 4),
                                     .y = i < 4 ? 88.0 : 28.0,
                                     .width = 150,
                                     .height = 52,
                                     .text = skill.name,
                                     .onClick = play}));
  }
  // Shows a flight and its hit as soon as the page is built. The turn count is left alone, so the
  // first tap still belongs to the own side.
  playStage(arena, 35006, SkillStage::Flight, false);
}

}  // namespace

Node::Ptr SkillEffectTest() {
  auto gallery = make<Gallery>();
  std::vector<Gallery::Named> samples;
  for (const SkillEffect& row : skillEffectsReader::all())
    samples.emplace_back(row.effect.c_str(), newSample(row));
  gallery->grid("playKVTEffect", samples, 4, 176);
  addDuel(*gallery);
  return gallery;
}

}  // namespace WidgetTests
