/*
 * Shows one piece of equipment with its holes beside the gems in the bag, and turns taps into
 * requests. setUp wires the controls once, and updateView rereads holes and gems from the live bag
 * and resets the selection. Hole positions count from 1, while holes_ is indexed from 0 and stores
 * gem item ids, with 0 for an empty hole. The layer does not change the bag itself: inlaying,
 * replacing and removing are dispatched as events that name the piece by its guid.
 */
#include "app/modules/Player/Equip/EquipInlayLayer.h"

#include "app/common/GameDefConfig.h"
#include "app/common/Lang.h"
#include "app/gamedefine/client/NameList.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Player/Equip/ShownPiece.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Player/Pack/PackEvents.h"
#include "config/Gems.h"
#include "engine/widgets/Widget.h"

using namespace EventType;
using EventDispatcher::dispatchEvent;

namespace {

const PackRoleCache& liveBag() { return Cache::packCache().rolePackCache; }

std::vector<BagRecord> sortedGems() {
  std::vector<BagRecord> gems = liveBag().getGemItemInfo();
  // Sorts by level and then by item id, both descending. The stable sort leaves stacks of the same
  // gem in bag order, on which the choice of stack in canUpgrade depends.
  std::ranges::stable_sort(gems, std::greater(),
                           [](const BagRecord& gem) { return std::pair(gem.row->level, gem.wItemId); });
  return gems;
}

/// Whether the bag has enough of a gem to raise it. Of several stacks of that gem the last one decides.
bool canUpgrade(const ItemRow& gem, const std::vector<BagRecord>& bagGems) {
  const auto stack = std::ranges::find(bagGems.rbegin(), bagGems.rend(), gem.code(), &BagRecord::wItemId);
  // One gem fewer than the full number is enough, because the gem in the hole counts as well: if a
  // rise took 3, a stack of 2 would do.
  return stack != bagGems.rend() && stack->count >= Gems::FOR_NEXT_LEVEL - 1 &&
         gem.level <= Gems::LAST_RISING_LEVEL;
}

}  // namespace

EquipInlayLayer::EquipInlayLayer() : Screen(ResDefine::EQUIP_LAYOUT_PATH_INLAYLAYER) {}

void EquipInlayLayer::setUp(const std::any& values) {
  equip_ = valuesOf<PVUI::EquipRecord>(values);
  showPiece(ui.in("daoju_bg"), equip_);
  // All holes get their handlers, but only those the piece can have are visible: with an
  // inlayCanCount of 3, holes 1 to 3 show.
  for (int pos = 1; pos <= Gems::MAX_HOLES; ++pos) {
    slot(pos).root()->setVisible(pos <= equip_.inlayCanCount);
    slot(pos).onTap([this, pos] { selectSlot(pos); });
    slot(pos).onTap("addBtn", [this, pos] { addGemClick(pos); });
  }
  ui.get<pv::Widget>("Panel_1")->onTouch([this](pv::Widget&, pv::TouchPhase) { clearSelection(); });
  ui.onTap("rightDown_btn", [this] { inlay(); });
  ui.onTap("demount_btn", [this] { removeOne(); });
  ui.onTap("leftDown_btn", [this] { dispatchEvent(EQUIPMENT_GEMREMOVE, {.eqGuid = equip_.guid}); });
  ui.onTap("close_btn", [this] { closeView(); });
  updateView({});
}

void EquipInlayLayer::updateView(const std::any&) {
  holes_ = liveBag().getHoleDataByGuid(equip_.guid);
  // Fits the list to the number of usable holes. Missing entries become 0, thus empty, and extra
  // ones are cut: two ids for a piece with four holes end as two ids and two zeros.
  holes_.resize(static_cast<std::size_t>(std::clamp(equip_.inlayCanCount, 0, Gems::MAX_HOLES)));
  const auto showGem = [this](const BagRecord& gem) {
    selectedSlot_.reset();
    markSlot(std::nullopt);
    tellGain(gem.row);
    // The same gem cannot be inlaid twice, so the button stays disabled if its id is already in a
    // hole.
    ui.setEnabled("rightDown_btn", std::ranges::count(holes_, gem.wItemId) == 0);
    PVUI::itemUseView({.wItemId = gem.wItemId, .count = gem.count});
  };
  // The gem list has to be filled before the slots are shown, since showSlot looks in it for gems
  // to rise with.
  bagGems_.show(ui, "ScrollView_2", sortedGems(), {.onTap = showGem});
  // Hidden first, because showSlot only ever turns the hint on; one gem that can rise is enough to
  // show it.
  ui.setVisible("raise_hint", false);
  for (int pos = 1; pos <= std::ssize(holes_); ++pos) showSlot(pos);
  ui.setEnabled("leftDown_btn", std::ranges::any_of(holes_, [](int gem) { return gem != 0; }));
  clearSelection();
}

Layout EquipInlayLayer::slot(int pos) const { return ui.in("bgBtn" + std::to_string(pos)); }

const ItemRow* EquipInlayLayer::gemIn(int pos) const {
  // The position must lie between 1 and the number of usable holes, or at() throws. Callers take
  // null as a hole without a gem.
  return srditemReader::getItemConfig(holes_.at(static_cast<std::size_t>(pos - 1)));
}

void EquipInlayLayer::showSlot(int pos) {
  const ItemRow* gem = gemIn(pos);
  const bool canRise = gem && canUpgrade(*gem, bagGems_.gems());
  slot(pos).setVisible("genImg", gem != nullptr);
  slot(pos).setVisible("addBtn", canRise);
  if (canRise) ui.setVisible("raise_hint", true);
  if (gem) slot(pos).setPicture("genImg", ResDefine::getItemPath(gem->icon));
}

// Selecting

void EquipInlayLayer::selectSlot(int pos) {
  selectedSlot_ = pos;
  const ItemRow* gem = gemIn(pos);
  if (!gem) return;
  markSlot(pos);
  // A filled hole and a bag gem are alternative choices, so picking the hole drops the gem.
  bagGems_.select(std::nullopt);
  tellGain(gem);
  PVUI::itemUseView({.wItemId = gem->code()});
}

void EquipInlayLayer::markSlot(std::optional<int> pos) {
  // An absent position equals no number, so it clears all marks. The two buttons below share this
  // state: inlaying shows without a marked hole, removing with one.
  for (int each = 1; each <= Gems::MAX_HOLES; ++each) slot(each).setVisible("clickImg", each == pos);
  ui.setVisible("rightDown_btn", !pos);
  ui.setVisible("demount_btn", pos.has_value());
}

void EquipInlayLayer::tellGain(const ItemRow* gem) {
  // A gem without attributes is treated like no gem and shows the rule text; this also guards the
  // front() below, which needs a non-empty list.
  const bool isKnown = gem && !gem->attrs.empty();
  ui.setVisible("gem_gain", isKnown);
  ui.setVisible("gem_rule", !isKnown);
  if (!isKnown) return;
  const AttrValue& gain = gem->attrs.front();
  ui.setText("gem_gain", gem->name + "：" + Define::PLAYER_PROPERTY_NAME(gain.type) + "+" +
                             GameDefConfig::getAttrText(gain));
}

void EquipInlayLayer::clearSelection() {
  selectedSlot_.reset();
  markSlot(std::nullopt);
  bagGems_.select(std::nullopt);
  tellGain(nullptr);
  // Stays disabled until a tap on a bag gem enables it again.
  ui.setEnabled("rightDown_btn", false);
}

// Requests

/// A piece holds one gem of each kind, so a gem replaces another of its kind.
void EquipInlayLayer::inlay() {
  const BagRecord* gem = bagGems_.selected();
  if (!gem) return;
  // Gems of the same kind are sought before an empty hole, so a replacement works on a full piece
  // too. The search runs from the last hole down: with that kind in holes 1 and 3, hole 3 is
  // replaced.
  for (int pos = static_cast<int>(holes_.size()); pos >= 1; --pos)
    if (const ItemRow* other = gemIn(pos); other && other->diamondType == gem->row->diamondType)
      return dispatchEvent(EQUIPMENT_REPLACE, {.eqGuid = equip_.guid, .gemItemId = gem->wItemId, .pos = pos});

  const auto empty = std::ranges::find(holes_, 0);
  if (empty == holes_.end()) return MsgManager::showRollTipsMsg(Lang::ClientTexts("inlay_no_hole"));
  // Turns the index back into a position: in a list of 5, 0, 0 the first zero has index 1, which
  // is hole 2.
  const int pos = static_cast<int>(empty - holes_.begin()) + 1;
  dispatchEvent(EQUIPMENT_INLAY, {.eqGuid = equip_.guid, .gemItemId = gem->wItemId, .pos = pos});
}

void EquipInlayLayer::removeOne() {
  if (selectedSlot_) dispatchEvent(EQUIPMENT_GEMONCEREMOVE, {.eqGuid = equip_.guid, .pos = *selectedSlot_});
}

void EquipInlayLayer::addGemClick(int pos) {
  // Names only the hole and no gem; the button behind it is visible just for a gem that canUpgrade
  // accepts.
  dispatchEvent(EQUIPMENT_GEMQUICK, {.eqGuid = equip_.guid, .pos = pos});
}
