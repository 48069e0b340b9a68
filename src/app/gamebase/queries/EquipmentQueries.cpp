/*
 * Builds sample answers for what strengthening, stars, gems and runes add to equipment. Piece
 * bonuses are percentages of the piece's own attributes, gem and rune bonuses are formulas on the
 * level, and the explanations are fixed panels chosen by function. Questions not assigned in
 * sample() keep the empty default of Query.
 */
#include "app/gamebase/queries/EquipmentQueries.h"

#include "app/gamebase/item/ItemData.h"

namespace {

/// The piece's own attributes, at that percentage.
std::vector<AttrValue> share(const ItemData& piece, std::int64_t percent) {
  // Works on a copy, so the item's own attribute list stays unchanged.
  auto attributes = piece.getItemInfo().attrs;
  // The 64-bit percentage widens the product before the division, which drops fractions: 333 at 5
  // percent gives 16.
  for (auto& attribute : attributes) attribute.value = static_cast<int>(attribute.value * percent / 100);
  return attributes;
}

int attributeOfHole(int hole) {
  constexpr const char* keys[] = {"physicalAttack", "magicAttack", "physicalDefense",
                                  "magicDefense",   "maxLife",     "hit"};
  // Holes count from 1, so hole 1 takes the first key and hole 7 would wrap round to it again.
  // Each key must exist in the attribute table, because the result is dereferenced at once.
  return propCfgsReader::findByKey(keys[(hole - 1) % std::size(keys)])->id;
}

std::optional<InfoPanel> explain(EquipmentQueries::Function function) {
  using enum EquipmentQueries::Function;
  switch (function) {
    case strengthen:
      return InfoPanel{
          "全身强化",
          {{"全身 +5", "气血上限 +300"}, {"全身 +10", "外功防御 +60"}, {"全身 +15", "外功攻击 +120"}},
          "强化等级随部位保留，更换装备不会丢失。"};
    case promotion:
      return InfoPanel{"全身升星",
                       {{"共 10 星", "命中值 +40"}, {"共 30 星", "闪避值 +80"}, {"共 60 星", "暴击值 +160"}},
                       "品质越高，可点亮的星越多。"};
    case cultivate:
      return InfoPanel{"装备培养",
                       {{"普通培养", "属性有升有降"}, {"精心培养", "属性只升不降"}},
                       "培养的结果须保存后才会生效。"};
    case refine:
      return InfoPanel{
          "装备精炼", {{"蓝色升紫色", "熟铁 ×10"}, {"紫色升橙色", "熟铁 ×30"}}, "提升品质，开启更多符文孔。"};
    case embed:
      return InfoPanel{
          "全身宝石",
          {{"共 30 级", "气血上限 +500"}, {"共 60 级", "内功防御 +90"}, {"共 90 级", "内功攻击 +180"}},
          "宝石孔随强化等级逐个开启。"};
    case rune:
      return InfoPanel{"全身符文",
                       {{"共 20 级", "破甲值 +50"}, {"共 50 级", "抗暴值 +110"}},
                       "三枚同级符文可合成一枚更高级的符文。"};
  }
  // Reached only by a value outside the enumerators, since each case returns.
  return std::nullopt;
}

}  // namespace

EquipmentQueries EquipmentQueries::sample() {
  EquipmentQueries equipment;
  // Five percent per level: level 10 adds half of the piece's attributes.
  equipment.getEquipStrenAttrAdd = [](const ItemData& piece, int level) { return share(piece, level * 5LL); };
  equipment.getHightestStarByPCL.answer(7);
  equipment.getUpgradeStarInfo = [](const ItemData& piece, int stars) { return share(piece, stars * 10LL); };

  equipment.getHightestGemLv.answer(12);
  equipment.getHoleAttr = [](int, int hole) { return attributeOfHole(hole); };
  // Grows faster than the level: 1 gives 8, 12 gives 228.
  equipment.getGemAttrAddByTHL = [](int, int, int level) { return level * (level + 7); };

  // Holes 1 to 5 open at quality 1, the last one at 7.
  equipment.getRuneInfo = [](int, int hole) { return RuneHole{hole < HOLES ? 1 : 7, attributeOfHole(hole)}; };
  equipment.getRuneAttrInfo = [](int, int, int level) { return level * 12; };

  equipment.getFunctionTip = explain;
  return equipment;
}
