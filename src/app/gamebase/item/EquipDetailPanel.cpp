/*
 * Fills the card for one piece of equipment and wires its buttons. Fixed values come from item_,
 * ownership and the hole count from the copied record_, and durability, washed attributes and gems
 * from the live bag by guid. setUp() loads the card first; the section methods then fill their
 * nodes and return heights, with 0 for a section that stack() hides. Wearing and taking off are
 * only requested here, through events that carry the guid and the knight id.
 */
#include "app/gamebase/item/EquipDetailPanel.h"

#include "app/common/GameDefConfig.h"
#include "app/common/Lang.h"
#include "app/common/langReader.h"
#include "app/gamebase/item/ItemPicture.h"
#include "app/gamebase/pvui/Style.h"
#include "app/gamedefine/client/NameList.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/client/UIMap.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Player/Pack/PackEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/ScrollView.h"

using Define::PLAYER_PROPERTY_NAME;
using PVUI::EquipMode;

namespace {

constexpr int WASHABLE_GRADE = 4, SUIT_GRADE = 6;
constexpr int UNBREAKABLE = 0xffff;  // in place of a durability: the server means -1
constexpr double HEADING_HEIGHT = 52;
constexpr RowOptions ATTRIBUTE_ROWS{.layout = ResDefine::EQUIPLAYERITEMONE_LAYOUT_PATH, .height = 25};
constexpr RowOptions HOLE_ROWS{.layout = ResDefine::EQUIPLAYERITEMTHREE_LAYOUT_PATH, .height = 37};

const PackRoleCache& liveBag() { return Cache::packCache().rolePackCache; }

void fillAttribute(const Layout& row, const AttrValue& attribute) {
  const std::string name = PLAYER_PROPERTY_NAME(attribute.type);
  // An attribute type without a name hides its whole row.
  row.root()->setVisible(!name.empty());
  row.setText("live_text", name);
  row.setText("liveNum_text", GameDefConfig::getAttrText(attribute));
}

// A gem id without a config row counts as an empty hole. Of a gem's attributes only the first is
// shown.
void fillHole(const Layout& row, int gemId) {
  const ItemRow* gem = srditemReader::getItemConfig(gemId);
  row.setVisible("xianshi_text", !gem);
  row.setVisible("left_up_bg", gem != nullptr);
  if (!gem) return;
  row.setPicture("left_up_bg", ResDefine::getItemPath(gem->icon));
  if (gem->attrs.empty()) return;
  row.setText("name_text", PLAYER_PROPERTY_NAME(gem->attrs.front().type));
  row.setText("num_text", "+" + GameDefConfig::getAttrText(gem->attrs.front()));
}

/// Shortens a list to its rows, and returns the height of its section.
double fitList(const Layout& card, const char* name, std::size_t rows, const RowOptions& options) {
  constexpr double GAP = 8;
  const auto list = card.get<pv::ScrollView>(name);
  const pv::Size room = list->getContentSize();
  // Counts at least one row, so an empty list keeps some height. With rows of 25 and room for 100,
  // three rows shrink the list to 75 and stop it scrolling, and at scale 1 the section is 52 + 75
  // + 8 = 135. Six rows need 150, so the list stays at 100 and scrolls. The room is the list's
  // current height, so a second call can't enlarge it again.
  const double needed = options.height * static_cast<double>(std::max<std::size_t>(rows, 1));
  list->setContentSize({room.width, std::min(room.height, needed)});
  list->setTouchEnabled(needed > room.height);
  return HEADING_HEIGHT + list->getContentSize().height * list->getScaleY() + GAP;
}

}  // namespace

void EquipDetailPanel::setUp() {
  setName("equip_details");
  loadCard(ResDefine::EQUIPLAYER_LAYOUT_PATH_EQUIPLAYER,
           record_.position.value_or(pv::Point{220, pv::winSize().height / 2 + 120}));
  showSummary();
  showButtons();
  // Makes the price section taller, for the button to wear or take off the piece.
  const bool hasMainButton = record_.isHave && mode_ != EquipMode::none;
  stack("equip_frame_allBg", {{"equip_frame_title", 60},
                              {"up_node", 132},
                              {"mid_node_1", showBaseAttributes()},
                              {"mid_node_2", showWashedAttributes()},
                              {"mid_node_3", showHoles()},
                              {"down_node", showDescription("equip_intro")},
                              {"price_node", hasMainButton ? 134.0 : 54.0}});
}

void EquipDetailPanel::showSummary() {
  const bool isWeapon = item_.itemType == Define::number(Define::ETIMETYPE::itWeapon);
  card_.setChild("equip_node", newItemPicture(item_));
  card_.setText("equip_level", "LV." + std::to_string(item_.level));
  card_.setText("LvNum_text", item_.level);
  if (Cache::playerCache().getLevel() < item_.level)
    card_.setColor("LvNum_text", PVUI::getColorType("qua_red"));
  card_.setText("equip_type", Define::ITEMTYPENAMELIST[item_.itemType] + (isWeapon ? "：" : ""));
  card_.setText("equip_type_name", Define::WEAPONTYPELIST[item_.weaponType]);
  card_.setVisible("equip_type_name", isWeapon);
  showSchool("equip_school", "equip_school_text");
  const auto [dura, maxDura] = liveBag().getEquipDuraIndex(record_.guid);
  card_.setText("naijiuMinNum_text", dura == UNBREAKABLE ? langReader::getString(2081546)  // never wears out
                                                         : formatText("%d/%d", dura, maxDura));
  // Only 0 of 0 hides the durability: 0 of 100 adds up to 100 and still shows.
  for (const char* name : {"naijiu_text", "naijiuMinNum_text"})
    card_.setVisible(name, dura + maxDura > 0);  // nobody has used it yet
  card_.setText("price_text", item_.sellPrice);
}

void EquipDetailPanel::showButtons() {
  // Shows a button only for an owned piece, but attaches its action either way.
  const auto offer = [this](const char* button, bool applies, std::function<void()> action) {
    card_.setVisible(button, record_.isHave && applies);
    card_.onTap(button, std::move(action));
  };
  offer("leftDown_btn", mode_ == EquipMode::wear, [this] { wear(); });
  offer("relieve_btn", mode_ == EquipMode::takeOff, [this] { takeOff(); });
  // Needs exactly this grade, while washing starts at 4, so an owned piece of grade 6 shows both
  // buttons.
  offer("up_btn", item_.color == SUIT_GRADE, [this] { toggleSuit(); });
  offer("center_btn", item_.color >= WASHABLE_GRADE, [this] { openWindow(UIMap::EQUIP_WASH, record_); });
  offer("rightDown_btn", record_.inlayCanCount > 0, [this] { openWindow(UIMap::EQUIP_INLAY, record_); });
  card_.setEnabled("suoding_btn", record_.isHave);
}

double EquipDetailPanel::showBaseAttributes() {
  const double height = fitList(card_, "ScrollView_equipOne", item_.attrs.size(), ATTRIBUTE_ROWS);
  card_.setRows("ScrollView_equipOne", item_.attrs, ATTRIBUTE_ROWS, fillAttribute);
  return height;
}

// One value above 0 is enough to show all washed rows, zeros included. Otherwise the list stays
// unfilled and its section hidden.
double EquipDetailPanel::showWashedAttributes() {
  const std::vector<AttrValue> washed = liveBag().getXiLianDataByUid(record_.guid);
  const bool isFilled = std::ranges::any_of(washed, [](const AttrValue& each) { return each.value > 0; });
  if (!record_.isHave || !isFilled) return 0;
  const double height = fitList(card_, "ScrollView_equipTwo", washed.size(), ATTRIBUTE_ROWS);
  card_.setRows("ScrollView_equipTwo", washed, ATTRIBUTE_ROWS, fillAttribute);
  return height;
}

double EquipDetailPanel::showHoles() {
  // Also keeps a negative count from the cast below, which would turn it into a huge size.
  if (!record_.isHave || record_.inlayCanCount <= 0) return 0;
  std::vector<int> holes = liveBag().getHoleDataByGuid(record_.guid);
  // Cuts off ids beyond the count and adds 0 for missing ones: three holes with one id listed give
  // that id, 0 and 0.
  holes.resize(static_cast<std::size_t>(record_.inlayCanCount));  // a hole beyond the list is empty
  const double height = fitList(card_, "ScrollView_equipThree", holes.size(), HOLE_ROWS);
  card_.setRows("ScrollView_equipThree", holes, HOLE_ROWS, fillHole);
  return height;
}

// The panel closes either way. For a level 30 piece, a player at 29 gets a tip and no event goes
// out; at 30 it does.
void EquipDetailPanel::wear() {
  removeFromParent();
  if (Cache::playerCache().getLevel() < item_.level)
    return MsgManager::showRollTipsMsg(Lang::ClientTexts("common_level_tips", item_.level));
  EventDispatcher::dispatchEvent(EventType::EQUIPMENT_TAKEON_EQUIP, {record_.guid, PVUI::getKnightId()});
}

// Unlike wear(), sends its event without a level check.
void EquipDetailPanel::takeOff() {
  removeFromParent();
  EventDispatcher::dispatchEvent(EventType::EQUIPDIS_TAKEON_EQUIPDIS, {record_.guid, PVUI::getKnightId()});
}

// Leaves the panel open, unlike the other button actions here.
void EquipDetailPanel::toggleSuit() {
  const auto suit = card_.get("suitNode");
  suit->setVisible(!suit->isVisible());
}
