// Sparks, petals, dust: many small pictures that fly and fade.
#pragma once

#include <vector>

#include "engine/draw/Brush.h"
#include "engine/draw/TextureManager.h"
#include "engine/scene/Node.h"

namespace pv {

class Json;

/// What a particle file says:
/// {"picture":"p.png","max":150,"duration":-1,"life":[5,1],"speed":[130,20],"angle":[90,5],
/// "gravity":[0,-50],"variance":[300,0],"size":[8,2],"color":["#ffffffff","#ffffff00"],"add":true}. The
/// picture lies beside the file. Life, speed and angle (90 is up) are a value and how far it may be off; size
/// and colour change from the first to the second over a life. They begin within `variance` of the emitter's
/// position, to all sides.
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

/// Emits from the moment it is on stage. Without its file it gives off some sparks.
class ParticleSystem : public Node {
 public:
  /// What its particles keep their place on: the screen, the parent, or the emitter itself.
  enum PositionType { Free, Relative, Grouped };

  explicit ParticleSystem(const std::string& file);

  /// Starts anew, without the particles that fly.
  void resetSystem();
  /// Emits no more; what flies flies on.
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
  /// From the emitter to where the particles keep their place.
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
