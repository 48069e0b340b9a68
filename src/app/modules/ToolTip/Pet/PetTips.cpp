/*
 * Fills the pet tooltips: a halo by its stage, an item that gives a look, and a single skill. The
 * first two describe the picture in a PetStand, which is copied into a function that later builds
 * the nodes. Skill texts come from PetSkillQueries, and addDescription joins the basic text with
 * the part that depends on the player's level. Rows appear in the order in which they are added,
 * partly in the head and partly in the content.
 */
#include "app/modules/ToolTip/Pet/PetTips.h"

#include "app/common/ModelUrls.h"
#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/SpxSprite.h"
#include "app/gamebase/pvui/basic/Widget.h"
#include "app/gamebase/pvui/public/Aura.h"
#include "app/gamebase/queries/PetQueries.h"
#include "app/gamebase/queries/PetSkillQueries.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/ToolTip/SkillRow.h"

using langReader::getString;

namespace {

// All that is needed to draw the pet, held by value so that it can be copied into a function.
// Without a lightCode no halo is drawn.
struct PetStand {
  pv::Size area;
  double scale;
  int lookCode;
  std::optional<int> lightCode;
  bool isDecorated = false;
};

/// A pet on its halo, on a base.
pv::Node::Ptr newPetStand(const PetStand& stand) {
  const auto pet = pv::make<pv::Node>();
  // The pet, its base and its halo share one node, so they move and scale together. An area of 260
  // by 190 puts its origin at 130, 47.5.
  pet->setPosition(stand.area.width / 2, stand.area.height / 4);
  pet->setScale(stand.scale);
  pet->addChild(PVUI::newImage({.y = -14, .style = {.src = ResManager::getRes(ResType::PUBLIC, "dec_pet")}}));
  if (stand.lightCode) {
    const int modelId = featureQueries<PetQueries>().getLightInfo(*stand.lightCode).modelId;
    using namespace MapDefines::ModelUrls;
    // The lookup can yield no model even with the default given, and the pet then stands without a
    // halo.
    if (const Model* model = getFootRingModelInfo(modelId, DEFAULT_FOOT_RING)) {
      const auto ring = UIPublic::newAura(*model);
      ring->setName("petRing");
      pet->addChild(ring);
    }
  }
  pet->addChild(PVUI::newSpxSprite(
      {.src = MapDefines::ModelUrls::getBossModelInfo(stand.lookCode).src, .action = "stay_fl", .scale = 2}));
  // The shine is added after the pet, on the same node, so it takes the pet's scale too.
  if (stand.isDecorated) {
    const auto shine =
        PVUI::newImage({.y = 110, .style = {.src = ResManager::getRes(ResType::PUBLIC, "dec_pet_bg")}});
    shine->setOpacity(70);
    pet->addChild(shine);
  }

  auto area = PVUI::newWidget({.width = stand.area.width, .height = stand.area.height});
  area->addChild(pet);
  return area;
}

// The upgrade text is looked up by sameSkillId, which the levels of a skill share, together with
// the level for this player. It is appended to the basic text without a separator.
void addDescription(ToolTipEntries& column, int skillId, const pv::TextStyle& style) {
  const auto& skills = featureQueries<PetSkillQueries>();
  const auto skill = skills.getInfoBySkillId(skillId);
  const std::string upgrade = skills.getUpgradeDesc(skill.sameSkillId, skills.getSkillLevel(skillId));
  column.label({.width = 280, .text = skill.skillDescription + upgrade, .style = style});
}

pv::TextStyle htmlStyle(std::string_view color, double size = PVUI::FONT_SIZE_SMALL) {
  return {.size = size, .color = PVUI::htmlColor2Rgb(color)};
}

}  // namespace

void ToolTipPetLight::fill(const PetLight& light, ToolTipProvider& tip) {
  const auto& pets = featureQueries<PetQueries>();
  // Takes the style by value because it sets the alignment on it. The caller's style stays as it
  // was.
  const auto addLine = [&](const std::string& text, pv::TextStyle style, double top) {
    style.halign = pv::HAlign::Center;
    tip.head.label({.text = text, .style = style}, {.align = pv::HAlign::Center, .top = top});
  };
  addLine(pets.getLightInfo(light.code).name, tipStyle("text_title2", PVUI::FONT_SIZE_NORMAL), 5);
  // The halo is the one asked about, but the look is the one the player's pet uses now.
  const PetStand stand{
      .area = {260, 190}, .scale = 0.7, .lookCode = pets.getUsingIllusion(), .lightCode = light.code};
  tip.head.add([stand] { return newPetStand(stand); }, CENTERED);
  // The code doubles as the stage number, written as a Chinese numeral.
  addLine(getString(104050, langReader::getChineseNumString(light.code)), tipStyle("text_normal1"),
          15);  // at stage %s
}

void ToolTipPetPieces::fill(const ItemSource& source, ToolTipProvider& tip) {
  PetStand stand{.area = {280, 280}, .scale = 0.65, .lookCode = source.info().effect, .isDecorated = true};
  // A player without a pet has no halo to show, so the look is then drawn without one.
  if (const auto pet = featureQueries<PetQueries>().getPetInfo()) stand.lightCode = pet->lightCode;
  tip.content.divider();
  tip.content.add([stand] { return newPetStand(stand); }, CENTERED);
  tip.content.divider();

  const auto& skills = featureQueries<PetSkillQueries>();
  // An id of 0 means that the look has no skill. The skill's closing divider is then left out as
  // well, so two dividers never meet.
  if (const int skillId = skills.getSkillOfLook(stand.lookCode)) {
    const auto skill = skills.getInfoBySkillId(skillId);
    addSkillRow(
        tip.content,
        {.icon = skill.skillIcon, .upper = getString(114076), .lower = skill.skillName});  // its skill
    addDescription(tip.content, skillId, tipStyle("text_normal3"));
    tip.content.divider();
  }
  // Must stay last, as it appends the rows common to items.
  _getUseData(source, tip);
}

void ToolTipPetSkill::fill(const PetSkill& holder, ToolTipProvider& tip) {
  const auto skill = featureQueries<PetSkillQueries>().getInfoBySkillId(holder.skillId);
  tip.head.label({.text = skill.skillName, .style = htmlStyle("#f3a532", PVUI::FONT_SIZE_BIG)});
  if (skill.isPassiveSkill) {
    addSkillRow(tip.head, {.icon = skill.skillIcon, .upper = getString(114002)});  // passive
  } else {
    // cooling down
    const std::string coolDown = getString(114004) + formatText("：%ds", skill.coolDownTime / 1000);
    addSkillRow(tip.head,
                {.icon = skill.skillIcon, .upper = getString(114003), .lower = coolDown});  // active
  }
  tip.head.label({.text = getString(114001), .style = htmlStyle("#ffde00")});  // what it does
  // The description follows for passive and active skills alike. Only the row with the icon
  // differs.
  addDescription(tip.head, holder.skillId, htmlStyle("#86b2da"));
}
