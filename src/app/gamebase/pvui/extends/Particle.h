// Particle effects: at one point, or circling a node to highlight it.
#pragma once

#include "app/gamebase/pvui/Style.h"
#include "engine/layout/EffectNode.h"
#include "engine/nodes/ParticleSystem.h"

namespace PVUI {

// The files of the travelling points, of the left and right edges (V), and of the top and bottom edges (H).
inline constexpr const char *DEFAULT_PARTICLE_CIRCLING = "UI/ui/particle/particle_circling.json",
                            *DEFAULT_PARTICLE_CIRCLING_V1 =
                                "UI/ui/particle/particle_circling_horizontal1.json",
                            *DEFAULT_PARTICLE_CIRCLING_V2 =
                                "UI/ui/particle/particle_circling_horizontal2.json",
                            *DEFAULT_PARTICLE_CIRCLING_H1 = "UI/ui/particle/particle_circling_vertical1.json",
                            *DEFAULT_PARTICLE_CIRCLING_H2 = "UI/ui/particle/particle_circling_vertical2.json";
inline constexpr double DEFAULT_PARTICLE_SPEED = 130;  // pixels a second

struct ParticleParams {
  double x = 0, y = 0;  // of the emitter inside the node
  std::string src = {};
  bool start = true;  // false: waits for `resetSystem`
  bool autoRemoveOnFinish = false;
  double scale = 1;  // of the emission area
  pv::ParticleSystem::PositionType positionType = pv::ParticleSystem::Free;
  std::optional<double> duration = {};  // default: from the file
};

class Particle : public pv::Node {
 public:
  explicit Particle(const ParticleParams& params);
  void build() override { addChild(system_); }

  void setGravity(pv::Point gravity) { system_->setGravity(gravity); }
  void setSpeed(double speed) { system_->setSpeed(speed); }
  void resetSystem() { system_->resetSystem(); }

 private:
  std::shared_ptr<pv::ParticleSystem> system_;
};
std::shared_ptr<Particle> newParticle(const ParticleParams& params);

// The trails run clockwise. The factory adds them to `node`; hide or remove the node that it returns.

struct ParticleSquareParams {
  enum Corner { lt, rt, rb, lb };
  pv::Node::Ptr node = {};
  std::optional<double> x = {}, y = {};           // default: the node's anchor
  std::optional<double> width = {}, height = {};  // default: the node's size
  std::int64_t tag = -1;
  double offsetT = 0, offsetB = 0, offsetL = 0, offsetR = 0;  // insets
  pv::Point offset = {};                                      // moves the whole
  double speed = DEFAULT_PARTICLE_SPEED;
  std::vector<Corner> starts = {lt, rb};  // a travelling point for each
  std::string src = DEFAULT_PARTICLE_CIRCLING;
  std::string src_h1 = DEFAULT_PARTICLE_CIRCLING_H1, src_h2 = DEFAULT_PARTICLE_CIRCLING_H2;
  std::string src_v1 = DEFAULT_PARTICLE_CIRCLING_V1, src_v2 = DEFAULT_PARTICLE_CIRCLING_V2;
};
pv::Node::Ptr newParticleSquare(const ParticleSquareParams& params);

struct ParticleCircularParams {
  enum Side { tc, rc, bc, lc };
  pv::Node::Ptr node = {};
  std::optional<double> x = {}, y = {};  // default: the node's centre
  std::int64_t tag = -1;
  std::optional<double> radius = {};  // default: half the node's longer side
  double speed = DEFAULT_PARTICLE_SPEED;
  std::vector<Side> starts = {lc, rc};
  std::string src = DEFAULT_PARTICLE_CIRCLING;
};
pv::Node::Ptr newParticleCircular(const ParticleCircularParams& params);

struct ParticleEmitterParams {
  std::string src = {};  // an ".effect" file; default: the ripple of a tap on the ground
};
/// Call `startEffect` to play it.
std::shared_ptr<pv::EffectNode> newParticleEmitter(const ParticleEmitterParams& params = {});

}  // namespace PVUI
