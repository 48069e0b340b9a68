/*
 * Builds the coloured name label of a monster and answers queries about its kind. Name, code and
 * attack mode come from the table row handed in from outside, while the model depends only on the
 * entity's model id and so needs no row.
 */
#include "app/modules/Map/EntityData/MonsterEntityData.h"

#include "app/common/HtmlUtil.h"
#include "app/common/ModelUrls.h"
#include "app/common/langReader.h"
#include "config/Colors.h"
#include "config/Monsters.h"
#include "schema/remote/bossdef.h"

namespace {

// Values of `typeExtend`.
constexpr int FIELD_BOSS = 2;
constexpr int ORANGE_NAME = 7;

}  // namespace

std::string MonsterEntityData::getName() const {
  if (!bossInfo_) return {};
  std::string text = langReader::getString(119703, bossInfo_->name, bossInfo_->level);  // name and level
  // Wraps the finished text, so the level ends up inside the brackets too.
  if (bossInfo_->typeExtend == FIELD_BOSS) text = langReader::getString(111532, text);  // in brackets
  std::string color =
      ColorStyle::get(bossInfo_->typeExtend == ORANGE_NAME ? "main_monster1" : "main_monster2");
  // When a force is given, it replaces the colour chosen from the row. With own force 3, monsters
  // of force 3 and 30 are white and one of force 2 is red.
  if (const auto ownForce = featureQueries<FightEffects>().getStormFieldForce()) {
    const int force = getData()->force;
    color = force == *ownForce || force == *ownForce * 10 ? "#ffffff" : "#ff0000";
  }
  return HtmlUtil::formatMultiLineString({HtmlUtil::formatString(text, color, /*size=*/20, /*outline=*/1)});
}

int MonsterEntityData::getBossCode() const { return bossInfo_ ? bossInfo_->id : -1; }

int MonsterEntityData::getBossAttackMode() const { return bossInfo_ ? bossInfo_->attackModel : -1; }

// The same for every row, and never empty. KingPlayerEntityData::isEnemy dereferences the result
// directly, so an override must return a value as well.
std::optional<int> MonsterEntityData::getMonsterType() const {
  return Define::number(Proto::Public::EBossType::EBossTypeNormal);
}

const Model& MonsterEntityData::getBossModelInfo() const {
  return MapDefines::ModelUrls::getBossModelInfo(getModelId());
}
