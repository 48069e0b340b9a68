#pragma once

#include <optional>

#include "engine/scene/Node.h"

class EntityData;
struct Model;

namespace MapDefines {

/// Plays one effect of a skill on the attacker or its target, and then removes itself. It is not reused.
class EffectPlayer : public pv::Node {
 public:
  enum class FileType { IMAGE, SPX, EFFECT };

  /// The extension decides the kind: ".sprite", ".effect", or a picture.
  void setSource(const std::string& src);
  FileType getSrcType() const { return type_; }

  /// Adds this node to the entity or the map, as the row says. Does nothing for an effect on a null target.
  /// `fixedAngle` replaces the direction to the target.
  void play(const Model& modelInfo, EntityData& attacker, EntityData* target,
            std::optional<double> fixedAngle = {});

 protected:
  void cleanedUp() override;

 private:
  void removeAtEnd(const Model& modelInfo, bool shakesGround);
  void turn(const Model& modelInfo, double direction);
  void place(const Model& modelInfo, EntityData& entity);

  std::string src_;
  Ptr view_;
  FileType type_ = FileType::IMAGE;
  std::weak_ptr<EntityData> hidden_;  // whose body is hidden until the end
};

}  // namespace MapDefines
