// Display names of enum values: `Define::AWARD_TYPE_NAME[award.type]`. A value without a name gives "".
#pragma once

#include <string>
#include <type_traits>

namespace Define {

class NameList {
 public:
  /// The group of that name in `lang/client/`.
  constexpr explicit NameList(const char* group) : group_(group) {}

  std::string operator[](int kind) const;
  template <class Kind>
  requires std::is_enum_v<Kind> std::string operator[](Kind kind) const {
    return (*this)[static_cast<int>(kind)];
  }

 private:
  const char* group_;
};

inline constexpr NameList QUEST_TYPE_NAME("QUEST_TYPE_NAME");      // by `EQuestType`
inline constexpr NameList TIANSHU_TYPE_NAME("TIANSHU_TYPE_NAME");  // quests of `qtGodBook`, by `ETianShuType`
inline constexpr NameList AWARDITEMNAMELIST(
    "AWARDITEMNAMELIST");  // missing resources: by `EAwardType` or `EMoneyType`
inline constexpr NameList AWARD_TYPE_NAME("AWARD_TYPE_NAME");    // by `EAwardType`
inline constexpr NameList ITEMTYPENAMELIST("ITEMTYPENAMELIST");  // by `ETIMETYPE`
inline constexpr NameList WEAPONTYPELIST("WEAPONTYPELIST");      // by `EWeaponType`
inline constexpr NameList GIFTTYPELIST("GIFTTYPELIST");          // by the item's gift type
inline constexpr NameList SKILL_CLASS_NAME("SKILL_CLASS_NAME");  // by `ESkillMethodType`
inline constexpr NameList SKILL_FEATURE_NAME("SKILL_FEATURE_NAME");
inline constexpr NameList SKILL_FENCE_NAME("SKILL_FENCE_NAME");  // the six places of the skill list, from 1

std::string PLAYER_PROPERTY_NAME(int attribute);
/// The school that a role of this `EJobType` belongs to.
std::string MARTITLLAYER(int job);

}  // namespace Define
