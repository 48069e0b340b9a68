/*
 * Answers lookups from two constant tables: one gives jewel kinds a weight and a short name, the
 * other pairs dress positions with entity attributes. The lookups scan from the top and stop at
 * the first match, or return an empty optional; the fight value runs through its whole table
 * instead. Nothing is kept between calls.
 */
#include "app/modules/Map/Utils/OtherUtil.h"

using namespace Proto::Public;

namespace MapDefines::OtherUtil {
namespace {

using enum EJewel;
using enum EDressPos;
using enum EEntityAttribute;

// Speed has a row for the sake of its name; its factor of 0 keeps it out of the fight value.
constexpr struct {
  EJewel kind;
  int factor;
  std::string_view name;
} ATTRIBUTES[] = {{EJewelLife, 1, "hp"},
                  {EJewelPhysicalAttack, 10, "attack"},
                  {EJewelPhysicalDefense, 10, "defense"},
                  {EJewelPhysicalCrit, 10, "crit"},
                  {EJewelHit, 10, "hit"},
                  {EJewelJouk, 10, "jouk"},
                  {EJewelToughness, 10, "toughness"},
                  {EJewelArmor, 10, "armor"},
                  {EJewelRelief, 20, "relief"},
                  {EJewelVHurt, 20, "vHurt"},
                  {EJewelHurt, 20, "hurt"},
                  {EJewelSpeed, 0, "speed"}};

// Order matters for the way back from an attribute: the equipment stands before the fashion that
// shares its attribute, so it is found first.
constexpr std::pair<EDressPos, EEntityAttribute> LOOKS[] = {
    {EDressPosWeapon, EAttributeWeapon},      {EDressPosFashionWeapon, EAttributeWeapon},
    {EDressPosClothes, EAttributeClothes},    {EDressPosFashion, EAttributeClothes},
    {EDressPosWing, EAttributeWing},          {EDressPosFashionHalo, EAttributeHalo},
    {EDressPosFashionTrack, EAttributeTrack}, {EDressPosLight, EAttributeLight}};

}  // namespace

// 50 of EJewelLife and 3 of EJewelPhysicalAttack give 50 * 1 + 3 * 10 = 80.
std::int64_t getFightingVal(const std::map<EJewel, std::int64_t>& amounts) {
  std::int64_t sum = 0;
  for (const auto& attribute : ATTRIBUTES)
    if (amounts.contains(attribute.kind)) sum += amounts.at(attribute.kind) * attribute.factor;
  return sum;
}

std::optional<std::string_view> getAttrStrByEAttr(EJewel kind) {
  for (const auto& attribute : ATTRIBUTES)
    if (attribute.kind == kind) return attribute.name;
  return {};
}

std::optional<EEntityAttribute> getAttributeByDressPos(EDressPos dressPos) {
  for (const auto& [position, look] : LOOKS)
    if (position == dressPos) return look;
  return {};
}

std::optional<EDressPos> getDressPosByAttribute(EEntityAttribute attribute) {
  for (const auto& [position, look] : LOOKS)
    if (look == attribute) return position;
  return {};
}

}  // namespace MapDefines::OtherUtil
