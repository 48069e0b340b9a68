/*
 * Starts the effects of a skill as nodes on a layer and ends them by time. playSkillEffect picks
 * the effect of the stage from the skill's move, and playKVTEffect creates the node, aims it, and
 * sets up its removal and the end callback. Repeated shots are timers on the layer that enter
 * playKVTEffect again with their count ignored. Table times are in milliseconds and pass through
 * seconds().
 */
#include "app/gamebase/pvui/other/SkillEffect.h"

#include <numbers>

#include "app/common/GlobalUtil.h"
#include "app/gamedefine/client/ResDefine.h"
#include "config/SkillEffects.h"
#include "config/Skills.h"
#include "engine/layout/EffectNode.h"
#include "engine/scene/Action.h"
#include "engine/scene/Ending.h"
#include "engine/scene/Scene.h"

using namespace pv;

namespace UIPublic {
namespace {

// Negative times count as 0; 250 gives 0.25.
double seconds(int milliseconds) { return std::max(milliseconds, 0) / 1000.0; }

/// Where a flight that goes on past its target is half a screen beyond the edge.
Point beyondScreen(const Node& layer, Point target, double degrees) {
  const Node* parent = layer.getParent();
  const Transform toScreen = parent ? parent->toScreen() : Transform{};
  const double width = (parent ? parent->getContentSize() : winSize()).width;
  // The sign is turned, so 90 degrees give the way (0, -1).
  const double angle = -degrees * std::numbers::pi / 180;
  const Point from = toScreen.apply(target), way{std::cos(angle), std::sin(angle)};
  const auto toEdge = [](double at, double step, double length) {
    // The bounds lie at -0.5 and 1.5 lengths. From 300 with step 1 and length 1000 the rest is
    // 1200. A start already past the bound gives 0, and an axis without movement gives NEVER so
    // that the other one decides below.
    return step == 0 ? Ending::NEVER : std::max(((step < 0 ? -0.5 : 1.5) * length - at) / step, 0.0);
  };
  const double rest = std::min(toEdge(from.x, way.x, width), toEdge(from.y, way.y, winSize().height));
  return toScreen.inverse().apply(from + way * rest);
}

/// Turns the effect, and sends it on its way if it flies. Gives the time of the flight.
double aim(Node& node, const SkillEffect& row, const SkillEffectParams& params) {
  node.setRotation(params.foe ? 180 : 0);
  // NEVER means that no flight limits the effect's life; the caller takes the smaller of flight
  // and playing time.
  if (row.type != SkillEffect::FLYING) return Ending::NEVER;
  Point end{params.moveX, params.moveY};
  const double direction = GlobalUtil::getAngleBy2Pos(node.getPosition(), end);
  // Only this type follows the direction of its path; a foe's picture is turned by a further half
  // turn.
  if (row.bulletType == 1) node.setRotation((params.foe ? 360 : 180) + direction);
  if (params.fristid != SkillStage::Flight) return Ending::NEVER;
  // The end moves out past the target, but the time stays the same, so the flight becomes faster.
  if (row.bulletVanishType == 2) {
    end = beyondScreen(*params.layer, end, direction);
    if (params.foe) node.setScale(-node.getScale());
  }
  end.y += row.offsetY;
  // bulletSpeed is used as a duration: 800 means 0.8 seconds, whatever the distance.
  node.runAction(Act::moveTo(seconds(row.bulletSpeed), end));
  return seconds(row.bulletSpeed);
}

void startAfter(EffectNode& node, double wait) {
  if (wait == 0) return node.startEffect();
  // Hidden while it waits, because the node is already on the layer.
  node.setOpacity(0);
  node.runAction(Act::sequence({Act::delay(wait), Act::call([&node] {
                                  node.setOpacity(255);
                                  node.startEffect();
                                })}));
}

void scheduleShots(const SkillEffect& row, SkillEffectParams params) {
  // Only the first shot reports its end; otherwise the callback would run once for each repeat.
  params.endCallFunc = {};
  Node& layer = *std::exchange(params.layer, nullptr);  // its own timers must not hold it
  for (int i = 1; i <= row.repeatCount; ++i) {
    // The first shot was played by the caller. With a repeatCount of 3 and an interval of 200,
    // three more follow after 0.2, 0.4 and 0.6 seconds.
    layer.scheduleOnce(seconds(row.interval) * i, [id = row.id, params, &layer] {
      SkillEffectParams shot = params;
      shot.layer = layer.shared_from_this();
      // Without the true, each repeat would schedule repeats of its own.
      playKVTEffect(id, shot, true);
    });
  }
}

}  // namespace

Node::Ptr playKVTEffect(std::int64_t effectID, const SkillEffectParams& params, bool ignoreCount) {
  const SkillEffect* row = skillEffectsReader::getSkillEffectsConfig(effectID);
  if (!row || row->effect.empty() || !params.layer) return nullptr;

  const auto node = make<EffectNode>(ResDefine::ANIMATION_LAYOUT_PATH + row->effect + ".layout");
  node->setScale(row->scale / 100.0);
  node->setPosition(params.x + row->offsetX, params.y + row->offsetY);
  node->setMaxLoop(std::max(row->cycleTime, 1));
  // Must be taken between the two setMaxLoop calls: it measures cycleTime plays, which gives even
  // an endless loop a time for its callback.
  const double played = seconds(row->dTime) + node->duration();
  const bool loops = row->cycleType == 1;
  if (loops) node->setMaxLoop(0);
  params.layer->addChild(node, 100);
  startAfter(*node, seconds(row->dTime));
  const double flight = aim(*node, *row, params);

  // With 1.2 seconds of playing and 0.8 of flight the effect leaves after 0.8. A loop ends only
  // with its flight, or not by time at all.
  const double life = loops ? flight : std::min(played, flight);
  if (life != Ending::NEVER)
    Ending::watch(node, life, [&over = *node](Ending::Cause) { over.removeFromParent(); });
  if (params.endCallFunc) {
    // delayTime comes first, then the effect's life, then the playing time. A delayTime of 1500 on
    // a life of 1.2 gives 1.5, which is longer, so that watch is not tied to the node.
    const double end = row->delayTime > 0 ? seconds(row->delayTime) : life != Ending::NEVER ? life : played;
    // A delay that outlasts the effect is not cut short when that leaves.
    Ending::watch(end > life ? nullptr : node, end, [call = params.endCallFunc](Ending::Cause) { call(); });
  }
  if (!ignoreCount) scheduleShots(*row, params);
  return node;
}

bool playSkillEffect(const SkillEffectParams& params) {
  const Skill* skill = skillReader::getSkillConfig(params.animationId);
  // An unknown skill or a move outside the list starts nothing, and the callback is not called.
  if (!skill || params.skillLayer < 0 || params.skillLayer >= std::ssize(skill->subLayer)) return false;
  const Skill::Layer& move = skill->subLayer[static_cast<std::size_t>(params.skillLayer)];
  switch (params.fristid) {
    case SkillStage::Cast:
      return playKVTEffect(move.castEffect, params) != nullptr;
    case SkillStage::Flight:
      return playKVTEffect(move.bulletEffect, params) != nullptr;
    case SkillStage::Hit:
      return playKVTEffect(move.behitEffect, params) != nullptr;
  }
  return false;
}

}  // namespace UIPublic
