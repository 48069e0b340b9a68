// Particle effects: sparks, petals, dust.
#pragma once

#include <vector>

#include "engine/draw/Brush.h"
#include "engine/draw/TextureManager.h"
#include "engine/scene/Node.h"

namespace pv {

class Json;

/// The content of a particle file:
///   {"picture":"p.png","max":150,"duration":-1,"life":[5,1],"speed":[130,20],"angle":[90,5],
///    "gravity":[0,-50],"variance":[300,0],"size":[8,2],"color":["#ffffffff","#ffffff00"],"add":true}
/// The picture's path is relative to the file. Life, speed and angle (90 is up) are a mean and a random
/// spread; size and colour are start and end values. Particles start within `variance` of the emitter.
struct ParticleData {
  std::string picture;
  int max = 24;
  double duration = -1;  // seconds of emission; -1: endless
  double life = 1, lifeSpread = 0.3, speed = 30, speedSpread = 15, angle = 90, angleSpread = 180;
  Point gravity, variance{6, 6};
  double startSize = 12, endSize = 2;
  Color startColor{255, 236, 170, 230}, endColor{255, 190, 90, 0};
  bool add = true;

  ParticleData() = default;
  ParticleData(const Json& file, const std::string& folder);
};

/// Starts emitting when it enters the stage. If its file is missing it emits default sparks.
class ParticleSystem : public Node {
 public:
  /// The coordinate space of emitted particles: the screen, the parent, or the emitter.
  enum PositionType { Free, Relative, Grouped };

  explicit ParticleSystem(const std::string& file);

  /// Removes all particles and restarts emission.
  void resetSystem();
  /// Stops emission; existing particles live on.
  void stopSystem() { emitting_ = false; }
  bool isActive() const { return emitting_; }
  std::size_t getParticleCount() const { return particles_.size(); }

  void setAutoRemoveOnFinish(bool on) { autoRemove_ = on; }
  void setPositionType(PositionType type);
  void setDuration(double seconds) { data_.duration = seconds; }
  void setGravity(Point gravity) { data_.gravity = gravity; }
  void setSpeed(double speed) { data_.speed = speed; }
  Point getPosVar() const { return data_.variance; }
  void setPosVar(Point variance) { data_.variance = variance; }
  int getTotalParticles() const { return data_.max; }
  void setTotalParticles(int count) { data_.max = std::clamp(count, 0, 5000); }

  void draw(Canvas& canvas, const DrawState& state) override;

 protected:
  void entered() override;
  void animate(double seconds) override;

 private:
  struct Particle {
    Point position, speed;
    double age, life;
  };
  /// The transform from the emitter to the particles' coordinate space.
  Transform toGround() const;
  double off(double spread) { return spread * (2 * static_cast<double>(chance_.unit()) - 1); }

  ParticleData data_;
  TexturePtr picture_;
  std::vector<Particle> particles_;
  art::Chance chance_;
  PositionType type_ = Free;
  double passed_ = 0, owed_ = 0;  // seconds of emission; particles not yet emitted
  bool emitting_ = true, autoRemove_ = false;
};

}  // namespace pv
