/*
 * Emits, moves and draws short-lived pictures. `animate` ages the particles, then adds new ones at
 * a rate of `max` per `life`, while `draw` derives size and colour from each one's age. Positions
 * are kept in the space chosen by the position type, so emission converts into it and drawing
 * converts back out of it.
 */
#include "engine/nodes/ParticleSystem.h"

#include "engine/core/Limits.h"
#include "engine/draw/Artist.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/GeneratedPictures.h"
#include "engine/files/JsonFile.h"
#include "engine/scene/Stage.h"

namespace pv {
namespace {

constexpr const char* spark = "painted/spark.png";
constexpr int sparkSide = 32;
constexpr Range particleCount{0, 5000}, particleSide{0, 512};

// The share must lie within 0 and 1 for the result to fit a byte. From 230 to 0 at 0.5 gives 115.
std::uint8_t between(std::uint8_t from, std::uint8_t to, double share) {
  return static_cast<std::uint8_t>(std::lround(from + (to - from) * share));
}

}  // namespace

ParticleData::ParticleData(const Json& file, const std::string& folder) {
  // The current value is handed over as the fallback, so a field that is left out keeps its
  // default.
  const auto pair = [&](const char* name, double& first, double& second, Range range = Limit::number) {
    first = range.check(file[name].at(0).toNumber(first), name);
    second = range.check(file[name].at(1).toNumber(second), name);
  };
  const auto color = [&](std::size_t index, Color otherwise) {
    const Json& text = file["color"].at(index);
    return text.isText() ? parseColor(text.toText()) : otherwise;
  };
  if (const std::string name = file["picture"].toText(); !name.empty()) picture = folder + name;
  max = static_cast<int>(particleCount.check(file["max"].toNumber(max), "max"));
  duration = Limit::number.check(file["duration"].toNumber(duration), "duration");
  pair("life", life, lifeSpread, Limit::seconds);
  pair("speed", speed, speedSpread);
  pair("angle", angle, angleSpread);
  pair("gravity", gravity.x, gravity.y);
  pair("variance", variance.x, variance.y);
  pair("size", startSize, endSize, particleSide);
  startColor = color(0, startColor);
  endColor = color(1, endColor);
  add = file["add"].toBool(false);
  // `animate` divides by the life to get the rate.
  if (!(life > 0)) throw Error("life must be above 0");
}

// The random sequence is seeded with the file's name, so systems of the same file scatter alike.
ParticleSystem::ParticleSystem(const std::string& file) : chance_(art::hash(file)) {
  if (const auto data = readOnce<ParticleData>(file)) data_ = *data;
  if (data_.picture.empty() || !TextureManager::exists(data_.picture)) {
    GeneratedPictures::add(spark, {{sparkSide, sparkSide},
                                   [&artist = Artist::current()] { return artist.particle(sparkSide); }});
    data_.picture = spark;
  }
  picture_ = TextureManager::load(data_.picture);
}

void ParticleSystem::resetSystem() {
  particles_.clear();
  passed_ = owed_ = 0;
  emitting_ = true;
}

void ParticleSystem::setPositionType(PositionType type) {
  type_ = type;
  // Existing positions belong to the old space and would jump in the new one.
  particles_.clear();
}

Transform ParticleSystem::toGround() const {
  return type_ == Free ? toScreen() : type_ == Relative ? toParent() : Transform{};
}

void ParticleSystem::entered() { Stage::animate(*this); }

void ParticleSystem::animate(double seconds) {
  for (auto& particle : particles_) {
    particle.age += seconds;
    particle.speed = particle.speed + data_.gravity * seconds;
    particle.position = particle.position + particle.speed * seconds;
  }
  // Removal comes before emission, so expired particles make room within the same step.
  std::erase_if(particles_, [](const Particle& particle) { return particle.age >= particle.life; });

  if (emitting_) {
    passed_ += seconds;
    // With 24 particles and a life of 1, a step of 1/60 second owes 0.4 of a particle; the
    // fraction is carried over. The limit keeps a long pause from owing more than `max` at once.
    owed_ += std::min(seconds, data_.life) * data_.max / data_.life;
    const Transform ground = toGround();
    for (; owed_ >= 1; --owed_) {
      // The debt is dropped when the system is full, so no burst follows later.
      if (static_cast<int>(particles_.size()) >= data_.max) {
        owed_ = 0;
        break;
      }
      const double angle = (data_.angle + off(data_.angleSpread)) * std::numbers::pi / 180;
      const double speed = data_.speed + off(data_.speedSpread);
      // The lower limit matters when the spread exceeds the mean, and keeps the division by life
      // in `draw` valid.
      particles_.push_back({ground.apply(Point{off(data_.variance.x), off(data_.variance.y)}),
                            {std::cos(angle) * speed, std::sin(angle) * speed},
                            0,
                            std::max(0.05, data_.life + off(data_.lifeSpread))});
    }
    // A negative duration never ends the emission.
    if (data_.duration >= 0 && passed_ >= data_.duration) emitting_ = false;
  }
  if (!emitting_ && particles_.empty() && autoRemove_) removeFromParent();
}

void ParticleSystem::draw(Canvas& canvas, const DrawState& state) {
  const Region* region = picture_->region();
  if (!region) return;
  DrawState own = state;
  // Undoes the emitter's own transform as far as the particles' space requires, so that free
  // particles stay behind when the emitter moves.
  own.transform = state.transform * toGround().inverse();
  own.add = data_.add;
  const Size size = picture_->size();
  for (const auto& [position, speed, age, life] : particles_) {
    const double share = std::min(age / life, 1.0);
    const double side = data_.startSize + (data_.endSize - data_.startSize) * share;
    const auto& from = data_.startColor;
    const auto& to = data_.endColor;
    canvas.picture(*region, {0, 0, size.width, size.height},
                   {position.x - side / 2, position.y - side / 2, side, side}, own,
                   {between(from.r, to.r, share), between(from.g, to.g, share), between(from.b, to.b, share),
                    between(from.a, to.a, share)});
  }
}

}  // namespace pv
