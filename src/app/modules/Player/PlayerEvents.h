// Events about the player's own character. The bag has its own in Pack/.
#pragma once

#include <cstdint>
#include <string>
#include <variant>

#include "app/gamedefine/client/EventType.h"
#include "app/gamedefine/server/PropertyIdDef.h"
#include "engine/core/Owner.h"

namespace Proto::Public {
enum class EEntityAttribute : std::int16_t;
}

/// The red dots that lead to the rewards of achievements.
inline constexpr const char* ACHIEVEMENT_PROMPT = "achievement";

/// Binary messages name a property by its index, pushed records by an attribute code. The numbers overlap.
using EntityProperty = std::variant<Define::PropertyIndex, Proto::Public::EEntityAttribute>;

// Changes. The cache has the new value when they are raised. `codeName` names the server's reason.

struct EventType::ActorNature {
  Define::PropertyIndex propId = {};
  std::int64_t propValue = 0;
};
struct EventType::MoneyUpdated {
  std::int64_t value = 0, change = 0;
  std::string codeName = {};
};
struct EventType::ZazenCoinAdd {
  std::int64_t change = 0;
};
struct EventType::PlayerCombatUpdated {
  std::int64_t power = 0;
};
struct EventType::PlayerNameUpdate {
  std::string name, oldName;
};
struct EventType::PlayerLevelUpdated {
  int level = 0, oldLevel = 0;
};
struct EventType::PlayerLifeUpdated {
  int life = 0, maxLife = 0;
};
struct EventType::PlayerFightModeUpdated {
  int fightMode = 0;  // `EPlayerFightMode`
};
struct EventType::PlayerFightingUpdated {
  bool isFighting = false;
};
struct EventType::PlayerExpUpdated {
  std::int64_t total = 0;
  std::string codeName = {};
};
struct EventType::PlayerExpAddUpdated {
  std::int64_t total = 0, gain = 0;
  std::string codeName = {};
};
/// A look has changed, such as the weapon or the hair.
struct EventType::PlayerEquipUpdated {
  EntityProperty attr = {};
  int value = 0;
};
struct EventType::PlayerTitleUpdated {
  std::int64_t titleCode = 0;
};
struct EventType::PlayerVipUpdated {
  int vipType = 0;  // `EVIPType`
};
struct EventType::PlayerKillValueUpdated {
  int pkValue = 0;
};
struct EventType::CustomPhotoUploadRes {
  bool isSuccess = false;
  std::int64_t data = 0;  // the new photo's id, or the code of the failure
};

// The values of `PUBLIC_VIEW_UPDATE` for two of the player's windows.

/// `UIMap::HERO_NAME_INFO`
enum class TitleViewUpdate { marks = 1, list, countdown };
/// `UIMap::HERO_INFO`
enum class HeroInfoUpdate { values = 1, name = 2 };

// Requests to the player controller.

/// Opens the player window, which gets this as its opening values.
struct EventType::PlayerOpenView {
  enum Page { BAG = 1, SKILLS = 3, HERMETIC_SKILLS = 4, CONSTELLATION = 6 };

  int index = BAG;
  bool isStarSoul = false;
};
struct EventType::AchievementAward {
  int achieveType = 0;
  int id = 0;  // reward index
};
struct EventType::RenameHero {
  std::string name = {};
};
enum class TitleSwitch { on = 1, off };
struct EventType::ActivaTitle {
  int titleId = 0;
  TitleSwitch type = TitleSwitch::on;
};
struct EventType::ShowHeroTitle {
  int titleId = 0;
  TitleSwitch type = TitleSwitch::on;
};
struct EventType::CustomPhotoUploadReq {
  std::string path = {};  // of the picked picture; empty for the default head
};
/// Draw activities hide the tips about gained items during their animations.
struct EventType::MsgRollGainVisible {
  bool visible = true;
};
struct EventType::SkillLearnSkillReq {
  int skillId = 0;
};
struct EventType::SkillUpgradeSkillReq {
  int skillId = 0;
};

/// Asks for the constellation data.
struct EventType::GalaxyGet {
  pv::OwnedCallback<> onSuccess = {};
};
