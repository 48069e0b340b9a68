#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <variant>

#include "app/modules/Player/PlayerEvents.h"

namespace Proto::BroadCast {
struct SEntityInfo;
}

/// What the player's state asks of the player's own entity on the map.
class KingEntity {
 public:
  using Value = std::variant<std::int64_t, std::string>;

  virtual ~KingEntity() = default;

  /// The cache has replaced its record.
  virtual void setData(std::shared_ptr<Proto::BroadCast::SEntityInfo> record) = 0;
  virtual void updateProperty(EntityProperty property, const Value& value) = 0;
  /// Takes an `EMoveStatus`. A jump comes with its start and landing, "x,y#x,y" in engine pixels.
  virtual void changeMoveStatus(int status, const std::string& jump) = 0;
  virtual bool getIsZazening() const = 0;
  /// Drops the jobs of the map's AI.
  virtual void clearJobs() = 0;

  virtual void playKingAttrChangeEffect(const std::string& name, std::int64_t change, bool isPercent) = 0;
  /// Shows the combat power changing.
  virtual void playFPTextEffect(std::int64_t from, std::int64_t to) = 0;
  virtual void playUpgradeEffect() = 0;
  /// Floats gained experience at the entity of that key, alive or dead, if the map knows it.
  virtual void playExpEffect(const std::string& uniqueKey, std::int64_t exp) = 0;
  /// Lets an icon rise from the top of the model.
  virtual void showFlutterItem(const std::string& iconPath) = 0;
};
