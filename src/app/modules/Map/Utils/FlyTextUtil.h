// Short-lived texts and effects over the map and the screen: damage, experience, power and the level-up.
// Each removes itself. Those on the map move with the camera.
#pragma once

#include <cstdint>
#include <string>

#include "app/gamebase/map/MapPoint.h"
#include "engine/scene/Node.h"

struct HurtText;
struct Skill;

namespace MapDefines::FlyTextUtil {

void playHurtEffect(const HurtText& params);
/// "EXP+35" above that point.
void playExpEffect(const MapPoint& pixelPos, std::int64_t exp);
/// The name of a skill beside the own character. Null or a skill without a name shows nothing.
void playSkillNameTextEffect(const Skill* skillInfo, bool isLeftSide);
void playPetSkillNameTextEffect(const Skill* skillInfo, const MapPoint& pixelPos);

/// The level-up on the own character. While it runs, the two below wait for two seconds.
void playUpgradeEffect();
bool hasLevelUpgradeEffect();
/// Counts the power from one value to the other. A pet's waits for the player's to end.
void playFPTextEffect(std::int64_t valueFrom, std::int64_t valueTo, bool isPetPower = false);
/// Queues a text above the own character. With `isPercent` the value is in hundredths of a percent.
void playKingAttrChangeEffect(const std::string& attrKey, std::int64_t value, bool isPercent = false);

/// The sets of digit pictures, by the number that is added to a digit for its picture's key.
enum class DigitColor { rise = 0, fall = 10 };
struct EffectNumber {
  pv::Node::Ptr node;  // the digits stand left of its origin
  double width = 0, height = 0;
};
EffectNumber createEffectNumber(std::int64_t number, DigitColor color, bool withSymbel, double space = 0);
/// A pet's power, and the sum of the changes that have followed each other closely.
void showFPPetTextEffect(std::int64_t value, std::int64_t valueChanged);
/// The banner of a round in a stage dungeon.
void showRingInfo(int num, bool isBoss);

/// Forgets what is held back, when the player leaves the game.
void clear();

}  // namespace MapDefines::FlyTextUtil
