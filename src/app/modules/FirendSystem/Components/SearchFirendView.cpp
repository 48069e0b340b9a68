/*
 * Fills a window about one player from the role details last stored in the friend cache. Setting
 * up reads those details once, hands their parts to helpers for the attributes, the skills and the
 * figure, and wires the buttons. The details must therefore be in the cache before the window
 * opens. The tap handlers keep copies of the id and of the chat partner, because the reply in the
 * cache can be overwritten while the window is open.
 */
#include "app/modules/FirendSystem/Components/SearchFirendView.h"

#include <array>

#include "app/common/Lang.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/public/ShowEntity.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/server/SkillDef.h"
#include "app/modules/FirendSystem/FirendSystemCache.h"
#include "app/modules/FirendSystem/FirendSystemEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "config/Items.h"
#include "config/Models.h"
#include "config/Skills.h"

namespace {

// Counting from 0, the inner art belongs to `skillBtn5` and the qigong to `skillBtn6`.
constexpr std::size_t SKILL_PLACES = 6, INNER_ART = 4, QIGONG = 5;  // places from 0
constexpr int EQUIPMENT_PLACES = 10;
constexpr double LARGEST_FIGURE_SCALE = 2.1;

std::string numbered(const char* name, std::size_t number) { return name + std::to_string(number); }

/// The hair chooses the picture of the head.
std::uint32_t headOf(const Protos::ServerRepGetRoleResult& details) {
  // The first hair entry wins, and a player without one gets head number 0.
  for (const auto& [part, look] : details.looks)
    if (Define::PropActor{part} == Define::PropActor::P_HAIR) return static_cast<std::uint32_t>(look);
  return 0;
}

void showPiece(const Layout& slot, const Protos::CommItemBaseData& piece) {
  constexpr double FRAME = 86, ICON = 76;
  // Called only for places that hold a piece, so the other places keep their `empty` part.
  slot.setVisible("empty", false);
  slot.setChild(
      "euqip_bgImg",
      PVUI::newScale9Sprite(
          {.width = FRAME, .height = FRAME, .style = {.src = ResDefine::getItemImgFrame(piece.color)}}));
  slot.setChild(
      "euqip_iconImg",
      PVUI::newScale9Sprite(
          {.width = ICON, .height = ICON, .style = {.src = ResDefine::getItemPath(piece.wItemId)}}));
}

}  // namespace

SearchFirendView::SearchFirendView() : Screen(ResDefine::SEARCHFIREND_LAYOUT_PATH) {}

void SearchFirendView::setUp(const std::any&) {
  const auto& details = Cache::firendSystemCache().getFriendAllInfo();
  ui.setText("firend_xiuwei_text", Lang::ClientTexts("common_quality_text") + std::to_string(details.fight));
  showAttributes(details.role_info);
  showSkills(details.role_info.skill_info);
  showFigure(details);

  ui.onTap("firend_btn_close", [this] { closeView(); });
  const bool isSelf = details.actorId == Cache::playerCache().getActorId();
  const auto* known = Cache::firendSystemCache().getFriendInfoById(details.actorId);
  // Only a stranger can be added: the button is off for the player's own role and for somebody
  // already in the friend list.
  ui.setEnabled("compareBtn3", !isSelf && !known);
  ui.onTap("compareBtn3", [id = details.actorId] {
    EventDispatcher::dispatchEvent(EventType::ADD_FIREND, {.actorId = id});
  });
  const Protos::CommPassiveChatInfo partner{.actorId = details.actorId,
                                            .name = details.name,
                                            .icon = headOf(details),
                                            .sex = details.sex,
                                            .job = details.job,
                                            .level = details.level,
                                            .isOnline = details.isOnline};
  ui.setEnabled("compareBtn2", !isSelf);
  ui.onTap("compareBtn2", [this, partner] {
    // The conversation is entered in the cache first, so it exists and is listed by the time the
    // chat window opens with this id.
    Cache::firendSystemCache().setOnlyFirendData(partner);
    openDimmedView(UIMap::FIREND_CHAT, partner.actorId);
    closeView();
  });
  ui.onTap("compareBtn4", [this] { closeView(); });
}

void SearchFirendView::showAttributes(const Protos::CommRoleInfo& role) {
  // The order is that of the labels: hp goes to `property_text_1` and dodgeRate, the ninth, to
  // `property_text_9`. A value put in the middle would shift those after it.
  const int values[] = {role.hp,         role.mp,   role.attackSpeed, role.attack,   role.inDefence,
                        role.outDefence, role.crit, role.hitRate,     role.dodgeRate};
  for (std::size_t i = 0; i < std::size(values); ++i)
    ui.setText(numbered("property_text_", i + 1), values[i]);
}

/// The basic skills come first. The first inner art and the first qigong have places of their own.
void SearchFirendView::showSkills(const std::vector<Protos::CommSkillData>& skills) {
  using enum Define::ESkillMethodType;
  // An id of 0 marks a free place in both arrays.
  std::array<std::int64_t, SKILL_PLACES> places{}, special{};
  std::size_t basic = 0;
  for (const auto& skill : skills) {
    const Skill* row = skillReader::getSkillConfig(skill.skillId);
    // A skill without a config row is passed over and uses up no place.
    if (!row) continue;
    const auto skillClass = static_cast<Define::ESkillMethodType>(row->skillClass);
    if (skillClass == smMethodNeiGong || skillClass == smMethodQingGong) {
      auto& place = special[skillClass == smMethodNeiGong ? INNER_ART : QIGONG];
      // A second skill of the same special class is left out; it does not move on to the basic
      // places.
      if (place == 0) place = skill.skillId;
    } else if (basic < SKILL_PLACES) {
      places[basic++] = skill.skillId;
    }
  }
  for (std::size_t i = 0; i < SKILL_PLACES; ++i) {
    // A special skill goes before a basic one in its place. With six basic skills and one inner
    // art, `skillBtn5` shows the inner art instead of the fifth basic skill, while `skillBtn6`
    // keeps the sixth.
    const std::int64_t skillId = special[i] != 0 ? special[i] : places[i];
    const Layout slot = ui.in(numbered("skillBtn", i + 1));
    slot.setText("skillText", "");
    slot.setVisible("skillImg", skillId != 0);
    if (skillId != 0) slot.setPicture("skillImg", ResDefine::getSkillPath(skillId));
  }
}

void SearchFirendView::showFigure(const Protos::ServerRepGetRoleResult& details) {
  const Layout panel = Layout::load(ResDefine::SEARCHEQUIPITEM_LAYOUT_PATH);
  panel.root()->setAnchorPoint({0.5, 0.5});
  ui.setChild("firend_hero_bg", panel.root());
  panel.setText("hero_name", details.name);
  panel.setText("hero_xiuwei", Lang::ClientTexts("common_quality_text") + std::to_string(details.fight));
  // With model 0 no figure is built; the name and the equipment are still shown.
  if (const std::uint32_t model = details.role_info.knightId; model != 0) {
    // The cap only holds back large models: a UI scale of 3 becomes 2.1, while 1.5 stays.
    const auto figure = UIPublic::newShowEntity(
        {.modelId = model,
         .face = ModelSkeleton::SKL_FACE_TO_SIDE_WALK,
         .scale = std::min(modelResReader::getModelUIScale(model), LARGEST_FIGURE_SCALE),
         .isNotTouch = true});
    std::map<Define::PropActor, int> looks;
    // If a part comes twice, the later look wins, unlike in `headOf`.
    for (const auto& [part, look] : details.looks) looks[Define::PropActor{part}] = static_cast<int>(look);
    figure->dress(looks);
    panel.setChild("hero_node", figure);
  }
  for (int number = 1; number <= EQUIPMENT_PLACES; ++number) {
    const Layout slot = panel.in("hero_equip_" + std::to_string(number));
    slot.setText("equip_level_text", "LV.1");
    slot.setVisible("equip_level_text", false);
    slot.setVisible("equip_select", false);
  }
  for (const auto& piece : details.role_info.equip_list) {
    const ItemRow* row = srditemReader::getItemConfig(piece.baseData.wItemId);
    // The item type doubles as the number of the place, so type 3 goes to `hero_equip_3`. An item
    // without a config row gets 0 and, like a type above 10, fails the range test and is not
    // shown.
    const int place = row ? static_cast<int>(row->itemType) : 0;
    if (place >= 1 && place <= EQUIPMENT_PLACES)
      showPiece(panel.in("hero_equip_" + std::to_string(place)), piece.baseData);
  }
}
