/*
 * Shows one selected character, the player or a knight, with figure, attributes and worn pieces,
 * and runs the repair mode for those pieces. The selected id drives everything: choose() stores
 * it, and the painting methods then read the caches for that id. Slot buttons are collected once
 * during set-up, and later methods walk that map to repaint them. A repair flag decides whether a
 * tap on a slot opens the piece or asks for its repair, and whether damaged slots show a price.
 * Repairs go out as events, and updateRepair() brings the slots and the flag up to date
 * afterwards.
 */
#include "app/modules/Player/Pack/RoleEquipPropertyView.h"

#include "app/common/GlobalUtil.h"
#include "app/common/Lang.h"
#include "app/common/StringUtil.h"
#include "app/gamebase/item/ItemDetails.h"
#include "app/gamebase/item/ItemPicture.h"
#include "app/gamebase/pvui/public/ShowEntity.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Hero/HeroCache.h"
#include "app/modules/Hero/HeroHost.h"
#include "app/modules/Method/MethodCache.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Player/Pack/PackEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerEvents.h"
#include "app/modules/Player/PlayerModule.h"
#include "config/Consts.h"
#include "config/Gems.h"
#include "config/Models.h"
#include "engine/widgets/ScrollView.h"

using Cache::heroCache;
using Cache::playerCache;
using EventDispatcher::dispatchEvent;

namespace {

// Stands for the player wherever a character id is expected, so code that takes an id must test
// for it before asking the hero cache.
constexpr int PLAYER = PackRoleCache::PLAYER;
constexpr int MAIN_ATTRIBUTES = 9;
constexpr int FALLBACK_ICON = 20123;
constexpr double LARGEST_FIGURE_SCALE = 2.1;  // the stage has no room for more

const PackRoleCache& liveBag() { return Cache::packCache().rolePackCache; }

// An empty slot passes null and counts as undamaged, so callers needn't test for a piece first.
bool isDamaged(const BagRecord* piece) { return piece && piece->dura < piece->maxDura; }

// Does nothing while the player window isn't shown, as the panel can also stand in the knight
// window.
void showShield(bool shown) {
  if (auto* window = PlayerModule::shown()) window->setShieldShow(shown);
}

std::string fightValueText(std::int64_t value) {
  return Lang::ClientTexts("common_quality_text") + " " + std::to_string(value);
}

PropertList attributesOf(int character) {
  return character == PLAYER ? playerCache().getPropertList() : heroCache().getKnightProperyList(character);
}

// Rates are stored in hundredths of a percent: 1250 is divided to 12.5 and gets a percent sign,
// while other values are printed as they are. An attribute missing from the list reads "0",
// without a sign even if it is a rate.
std::string attributeText(const PropertList& attributes, int entry) {
  using enum PropertSlot;
  constexpr PropertSlot RATES[] = {critRate,   hitRate,   dodgeRate,  defCritRate,
                                   resistRate, armorRate, inArmorRate};
  const auto found = attributes.find(static_cast<PropertSlot>(entry));
  if (found == attributes.end()) return "0";
  if (std::ranges::count(RATES, found->first) == 0) return std::to_string(found->second);
  return numberText(static_cast<double>(found->second) / 100) + "%";
}

// The model's own scale counts up to the cap: 1.8 stays 1.8, but 2.5 is cut to 2.1.
std::shared_ptr<UIPublic::ShowEntity> newFigure(int modelId) {
  return UIPublic::newShowEntity(
      {.modelId = modelId,
       .face = ModelSkeleton::SKL_FACE_TO_SIDE_WALK,
       .scale = std::min(modelResReader::getModelUIScale(modelId), LARGEST_FIGURE_SCALE),
       .isNotTouch = true});
}

pv::Node::Ptr newPlayerFigure() {
  const auto figure = newFigure(playerCache().getModelId());
  figure->dress(playerCache().getPlayerModuleList());
  return figure;
}

}  // namespace

RoleEquipPropertyView::RoleEquipPropertyView(PVUI::RolePanelKind kind)
    : Component(ResDefine::ROLEINFOLAYER_LAYOUT_PATH_ROLEINFOLAYER), kind_(kind) {}

// updataEquipView() has to come before setEquipItemShow(), which paints the slots that the former
// collects. The shared knight id is set to the player at the end, to agree with the panel's
// initial selection.
void RoleEquipPropertyView::setUp() {
  for (const char* background : {"dusk", "back"}) ui.onTap(background, [this] { hideTips(); });
  ui.onTap("btn_propert_explain", [this] { setPropertPanel(); });
  updataEquipView();
  updataRoleInfo();
  updataProperty();
  listen(EventType::PLAYER_EQUIP_UPDATED, &RoleEquipPropertyView::updataKnginProperty);
  setEquipItemShow();
  PVUI::setKnightId(PLAYER);
}

void RoleEquipPropertyView::updataEquipView() {
  updataKnginProperty();
  // A tap beside the slots ends repair mode. The shield is lowered here because
  // hideAllRepairlist() leaves it alone.
  ui.onTap("bag_panel", [this] {
    hideTips();
    hideAllRepairlist();
    showShield(false);
  });
  ui.onTap("btn_repair", [this] { enterRepairMode(); });
  // The undefined type takes the place of a slot's type in the request, as this button belongs to
  // no single slot.
  ui.onTap("btn_all_repair", [this] { repair(ItemType::itUndefinedType); });
  // The slot types must be consecutive numbers from weapon to protect, and the layout needs a
  // hero_equip_ node for each of them.
  for (int number = Define::number(ItemType::itWeapon); number <= Define::number(ItemType::itProtect);
       ++number) {
    const auto type = static_cast<ItemType>(number);
    const Layout button = ui.in("hero_equip_" + std::to_string(number));
    button.root()->addChild(Layout::load("0_UIEdit/roleinfolayer_slot.layout").root());
    button.onTap([this, type] { onSlotTapped(type); });
    // Keeping the button's own layout lets the slots share part names such as "empty" or
    // "equip_node".
    slots_[type] = button;
  }
  selector_.attach(ui.get<pv::ScrollView>("ScrollView"), [this](int row, int id) { choose(row, id); });
  updataHeroTable();
}

void RoleEquipPropertyView::hideTips() {
  setPropertPanelShow();
  setEquipLayerShow();
}

// Closes the attribute pop-out and clears all selection frames; in spite of its name it shows
// nothing.
void RoleEquipPropertyView::setPropertPanelShow() {
  pv::removeNode(popOut_);
  for (const auto& [type, slot] : slots_) slot.setVisible("equip_select", false);
}

void RoleEquipPropertyView::setEquipLayerShow() {
  if (auto* host = HeroHost::shown()) host->showHeroTip();
}

// The selected character

void RoleEquipPropertyView::updataHeroTable() {
  // The player always comes first. The team follows: in full for the knights kind, otherwise just
  // the knights in the line-up. The present selection is handed over with the new entries.
  const PlayerCache& player = playerCache();
  std::vector<CharacterSelector::Entry> entries{
      {PLAYER, player.getRoleName(), player.getHeadPath(), player.getLevel()}};
  for (const Knight& knight : heroCache().getTeamHeroData())
    if (kind_ == PVUI::RolePanelKind::knights || Cache::methodCache().isInLineUp(knight.id))
      entries.push_back({knight.id, knight.row->name, ResDefine::getHeadPath(knight.id), knight.level});
  selector_.setEntries(std::move(entries), knightRepairId_);
  heroCache().setClickHeroId(knightRepairId_);
}

void RoleEquipPropertyView::choose(int row, int id) {
  // Stored first, because the calls below read the selection from this field. Repair mode isn't
  // ended by a change of character: setEquipItemShow() marks the damaged pieces of the new one.
  knightRepairId_ = id;
  setEquipItemShow();
  updataKnginProperty();
  PVUI::setKnightId(id);
  heroCache().setClickHeroId(id);
  dispatchEvent(EventType::EQUIPINFO_PLAYER_INFO, {.id = id});
  updataProperty();
  if (auto* host = HeroHost::shown(); host && heroCache().getHeroFrameLayerShow()) host->showKnightView(row);
}

// The old figure goes first, so the stage has none if the cache doesn't know the knight.
void RoleEquipPropertyView::updataKnginProperty() {
  const Layout stage = ui.in("bag_interior");
  stage.setChild("hero_node", nullptr);
  if (knightRepairId_ == PLAYER) {
    stage.setText("hero_name", playerCache().getRoleName());
    stage.setChild("hero_node", newPlayerFigure());
  } else if (const Knight* knight = heroCache().getKnight(knightRepairId_)) {
    stage.setText("hero_name", knight->row->name);
    stage.setChild("hero_node", newFigure(knight->id));
  }
  updataRoleInfo();
}

void RoleEquipPropertyView::updataRoleInfo() {
  const PlayerCache& player = playerCache();
  // The team's fight value and the money don't depend on the selection; the hero_xiuwei line below
  // does.
  ui.setText("bag_xiuwei_text",
             Lang::ClientTexts("common_team_quality_text", heroCache().getTeamFightValue()));
  ui.setText("bag_yuanbao_text", GlobalUtil::getCountLen(player.getPlayerYB()));
  ui.setText("bag_bind_text", GlobalUtil::getCountLen(player.getPlayerBindYB()));
  ui.setText("bag_gold_text", GlobalUtil::getCountLen(player.getPlayerCoin()));
  if (knightRepairId_ == PLAYER)
    ui.setText("hero_xiuwei", fightValueText(player.getFightValue()));
  else if (const Knight* knight = heroCache().getKnight(knightRepairId_))
    ui.setText("hero_xiuwei", fightValueText(knight->fightValue));
}

// Attributes

void RoleEquipPropertyView::updataProperty() {
  // The pop-out is filled once, when it opens. It is closed here so that it can't keep showing the
  // values of an earlier selection.
  pv::removeNode(popOut_);
  const PropertList attributes = attributesOf(knightRepairId_);
  const Layout section = ui.in("bag_hero_property");
  // Labels count from 1 and slots from hp, so label 1 shows hp and label 9 the slot eight places
  // after it. The nine slots must stay consecutive in the enum.
  for (int label = 1; label <= MAIN_ATTRIBUTES; ++label)
    section.setText("property_text_" + std::to_string(label),
                    attributeText(attributes, static_cast<int>(PropertSlot::hp) + label - 1));
}

void RoleEquipPropertyView::setPropertPanel() {
  // The button is a toggle: a second tap closes the pop-out.
  if (popOut_) return pv::removeNode(popOut_);
  const PropertList attributes = attributesOf(knightRepairId_);
  const Layout popOut = Layout::load(ResDefine::HEROPEROERT_LAYOUT_PATH);
  // Unlike the main section, the text number here is the slot number itself, with no offset from
  // hp.
  for (int entry = 1; entry <= static_cast<int>(PropertSlot::defCritValue); ++entry)
    popOut.setText("text_" + std::to_string(entry), attributeText(attributes, entry));
  popOut.onTap("propert_panel", [this] { setPropertPanelShow(); });
  // Keeping the root lets the other methods remove it without knowing which of the two parents
  // below it was given.
  popOut_ = popOut.root();
  // In the bag window it has to lie above the bag pages, which are no part of the panel.
  const auto* window = PlayerModule::shown();
  popOut.placeAt(window ? pv::Point{140, -180} : pv::Point{510, 480});
  (window ? *window->win() : *this).addChild(popOut_, 100);
}

// Worn pieces

const BagRecord* RoleEquipPropertyView::pieceAt(ItemType type) const {
  // The pointer leads into the outfit's own entry. Callers ask anew for each use and don't store
  // it, since the outfit can change.
  const PackRoleCache::Outfit& worn = liveBag().getEquipData(knightRepairId_);
  const auto piece = worn.find(type);
  return piece == worn.end() ? nullptr : &piece->second;
}

void RoleEquipPropertyView::setEquipItemShow() {
  for (const auto& [type, slot] : slots_) {
    const BagRecord* piece = pieceAt(type);
    slot.setVisible("empty", !piece);
    slot.setChild("equip_node", piece ? newItemPicture(*piece->row, FALLBACK_ICON) : nullptr);
    slot.setText("equip_level_text", piece ? "LV." + std::to_string(piece->row->level) : "");
    // No value means that the piece has no holes, or that there is no piece; 0 means that the
    // holes are there but empty. Holes holding 7, 0 and 3 give 2.
    std::optional<std::ptrdiff_t> gems;
    if (piece && piece->inlayCanCount > 0)
      gems = std::ranges::count_if(liveBag().getHoleDataByGuid(piece->guid), [](int gem) { return gem > 0; });
    // At most one mark is visible. An empty optional equals no number, so it hides them all, while
    // 0 shows equip_gem0.
    for (int mark = 0; mark <= Gems::MAX_HOLES; ++mark)
      slot.setVisible("equip_gem" + std::to_string(mark), gems == mark);
    showRepairMark(type);
  }
}

void RoleEquipPropertyView::onSlotTapped(ItemType type) {
  for (const auto& [each, slot] : slots_) slot.setVisible("equip_select", false);
  const BagRecord* piece = pieceAt(type);
  // The second branch is reached with a piece only in repair mode. There an undamaged piece does
  // nothing, and an empty slot does nothing in either mode.
  if (piece && !isNeedRepair_)
    PVUI::equipBtnClick(PVUI::ownedPiece(*piece), PVUI::EquipMode::takeOff);
  else if (isDamaged(piece))
    repair(type);
}

// Repair

void RoleEquipPropertyView::enterRepairMode() {
  pv::removeNode(popOut_);
  showShield(true);
  // Set before the loop, since showRepairMark() reads it. Any worn piece turns the mode on,
  // damaged or not; an empty outfit leaves it off.
  isNeedRepair_ = !liveBag().getEquipData(knightRepairId_).empty();
  for (const auto& [type, slot] : slots_) {
    showRepairMark(type);
    // Follows showRepairMark(), which clears the frame of an unmarked slot but never sets one.
    slot.setVisible("equip_select", isDamaged(pieceAt(type)));
  }
}

void RoleEquipPropertyView::showRepairMark(ItemType type) {
  const Layout& slot = slots_.at(type);
  const BagRecord* piece = pieceAt(type);
  const bool isMarked = isNeedRepair_ && isDamaged(piece);
  slot.setVisible("repair_bg", isMarked);
  if (!isMarked) return slot.setVisible("equip_select", false);
  // The price is the lost durability times the rate: 60 points lost at a rate of 3 cost 180. The
  // difference is widened first, so the product is computed in 64 bits.
  const std::int64_t cost = std::int64_t{piece->maxDura - piece->dura} * consts().repairCount;
  slot.setText("repair_text", cost);
  // Text and coin shift with the number of digits. A cost of 180 puts the text at 27.2 and the
  // coin at 58.22.
  slot.get("repair_text")->setPositionX(cost < 100 ? 28.2 : 27.2);
  slot.get("money_img")->setPositionX(cost < 100 ? 55.22 : cost < 1000 ? 58.22 : 64.22);
}

void RoleEquipPropertyView::repair(ItemType part) {
  if (liveBag().isChanging(knightRepairId_)) return;  // the server would repair what is worn then
  dispatchEvent(EventType::PACK_ITEM_REPAIR_EQUIP, {.part = part, .id = knightRepairId_});
}

void RoleEquipPropertyView::updateRepair() {
  // Decided before the slots are painted, as their marks depend on it. With two damaged pieces,
  // repairing one keeps the mode and the shield; repairing the other ends both.
  isNeedRepair_ =
      std::ranges::any_of(slots_, [&](const auto& slot) { return isDamaged(pieceAt(slot.first)); });
  setEquipItemShow();
  showShield(isNeedRepair_);
}

void RoleEquipPropertyView::hideAllRepairlist() {
  // Cleared first, so that showRepairMark() hides the price and the frame on all slots.
  isNeedRepair_ = false;
  for (const auto& [type, slot] : slots_) showRepairMark(type);
}
