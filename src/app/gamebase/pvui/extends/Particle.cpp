/*
 * Builds particle effects from emitter files: a single emitter, trails around a rectangle or a
 * circle, and an effect node. Both trail factories hang a holder under the target node and put
 * their emitters into it, so the returned holder controls the whole trail. Moving points come from
 * addTraveller, which loops over a list of stops; the rectangle also gets glowing edges from
 * addEdges. Positions inside a holder are relative to it.
 */
#include "app/gamebase/pvui/extends/Particle.h"

#include <numbers>

#include "app/gamedefine/client/ResDefine.h"
#include "engine/scene/Action.h"

using namespace pv;

namespace PVUI {
namespace {

Node::Ptr addHolder(Node& node, Point at, std::int64_t tag) {
  auto holder = make<Node>();
  holder->setPosition(at);
  node.addChild(holder, 0, tag);
  return holder;
}

std::shared_ptr<ParticleSystem> addEmitter(Node& holder, const std::string& file, Point at) {
  auto emitter = make<ParticleSystem>(file);
  emitter->setPositionType(ParticleSystem::Relative);
  emitter->setPosition(at);
  holder.addChild(emitter);
  return emitter;
}

/// Two layers of sparks on two facing edges, which run along `axis`. They are as dense as in the first file,
/// however long the edges are.
void addEdges(Node& holder, const std::string& first, const std::string& second, Point oneMiddle,
              Point otherMiddle, double Point::*axis, double halfLength) {
  const std::array emitters = {addEmitter(holder, first, oneMiddle), addEmitter(holder, first, otherMiddle),
                               addEmitter(holder, second, oneMiddle),
                               addEmitter(holder, second, otherMiddle)};
  Point variance = emitters.front()->getPosVar();
  // Scales the particle count with the edge: a variance of 50 in the file and a half length of 100
  // give twice the particles. A variance of 0 keeps the count and avoids dividing by zero.
  const double rate = variance.*axis != 0 ? halfLength / variance.*axis : 1;
  // Half the length, because the emitter sits in the middle of the edge and spreads to both sides.
  // The variance across the edge stays as in the first file, for all four emitters.
  variance.*axis = halfLength;
  for (const auto& emitter : emitters) {
    emitter->setPosVar(variance);
    emitter->setTotalParticles(static_cast<int>(emitter->getTotalParticles() * rate));
  }
}

/// A point that goes from stop to stop for ever. `seconds` tells the time of the way that leaves a stop.
void addTraveller(Node& holder, const std::string& file, const std::vector<Point>& stops, std::size_t start,
                  const std::function<double(std::size_t)>& seconds) {
  std::vector<Action::Ptr> lap;
  // One move for each stop, the last leading back to the start, so the repeat has no jump. With
  // four stops and start 2 the targets are 3, 0, 1, 2. start must be a valid index, since it is
  // also used unwrapped below.
  for (std::size_t i = start; i < start + stops.size(); ++i)
    lap.push_back(Act::moveTo(seconds(i % stops.size()), stops[(i + 1) % stops.size()]));
  addEmitter(holder, file, stops[start])->runAction(Act::repeatForever(Act::sequence(std::move(lap))));
}

}  // namespace

// The emitter exists from construction on, so the setters and resetSystem can be used before build
// adds it.
Particle::Particle(const ParticleParams& params) : system_(make<ParticleSystem>(params.src)) {
  system_->setPosition(params.x, params.y);
  system_->setPositionType(params.positionType);
  system_->setPosVar(system_->getPosVar() * params.scale);
  system_->setAutoRemoveOnFinish(params.autoRemoveOnFinish);
  if (params.duration) system_->setDuration(*params.duration);
  if (!params.start) system_->stopSystem();
}

std::shared_ptr<Particle> newParticle(const ParticleParams& params) {
  if (params.src.empty()) throw Error("params.source must be unnil.");
  return make<Particle>(params);
}

Node::Ptr newParticleSquare(const ParticleSquareParams& params) {
  if (!params.node) throw Error("params.dataProvider must be a unnil table.");
  const Size own = params.node->getContentSize();
  const Point anchor = params.node->getAnchorPoint();
  const auto holder = addHolder(
      *params.node, {params.x.value_or(own.width * anchor.x), params.y.value_or(own.height * anchor.y)},
      params.tag);

  const Size whole{params.width.value_or(own.width), params.height.value_or(own.height)};
  // Insets larger than the frame give a size of 0 instead of turning the rectangle inside out.
  const double width = std::max(whole.width - params.offsetL - params.offsetR, 0.0),
               height = std::max(whole.height - params.offsetB - params.offsetT, 0.0);
  // The lower left corner as seen from the holder, which by default sits on the node's anchor. For
  // a 200 x 100 node anchored at its centre, with 10 inset left and right, the holder is at (100,
  // 50), the origin is (-90, -50) and the width is 180.
  const Point origin = params.offset + Point{params.offsetL - whole.width * anchor.x,
                                             params.offsetB - whole.height * anchor.y};
  const auto at = [&](double x, double y) { return origin + Point{x * width, y * height}; };

  addEdges(*holder, params.src_h1, params.src_h2, at(0.5, 1), at(0.5, 0), &Point::x, width / 2);
  addEdges(*holder, params.src_v1, params.src_v2, at(0, 0.5), at(1, 0.5), &Point::y, height / 2);
  // The corner's enum value is its index in the stops, so both must keep the same order. Ways that
  // leave an even corner run along the width, the others along the height; 180 pixels at speed 130
  // take about 1.4 seconds. speed must not be 0.
  for (const auto corner : params.starts) {
    addTraveller(*holder, params.src, {at(0, 1), at(1, 1), at(1, 0), at(0, 0)}, corner,
                 [&](std::size_t from) { return (from % 2 == 0 ? width : height) / params.speed; });
  }
  return holder;
}

Node::Ptr newParticleCircular(const ParticleCircularParams& params) {
  if (!params.node) throw Error("params.node must be a unnil table.");
  const auto [width, height] = params.node->getContentSize();
  const auto holder =
      addHolder(*params.node, {params.x.value_or(width / 2), params.y.value_or(height / 2)}, params.tag);

  constexpr int count = 24;
  constexpr double step = 2 * std::numbers::pi / count;
  const double radius = params.radius.value_or(std::max(width, height) / 2);
  std::vector<Point> stops;
  // Sine for x and cosine for y put stop 0 at the top and go clockwise, 15 degrees at a time.
  for (int i = 0; i < count; ++i) stops.push_back(Point{std::sin(i * step), std::cos(i * step)} * radius);
  // A side is a quarter of the circle, so count has to stay divisible by 4: rc is 1 and starts at
  // stop 6, where the sine is 1. The time is taken from the arc, so a full lap lasts 2 * pi *
  // radius / speed.
  for (const auto side : params.starts)
    addTraveller(*holder, params.src, stops, side * count / 4,
                 [&](std::size_t) { return step * radius / params.speed; });
  return holder;
}

std::shared_ptr<EffectNode> newParticleEmitter(const ParticleEmitterParams& params) {
  return make<EffectNode>(params.src.empty() ? ResDefine::CLICKFLOOR_LAYOUT_PATH : params.src);
}

}  // namespace PVUI
