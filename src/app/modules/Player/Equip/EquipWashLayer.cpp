/*
 * Shows the washed attributes of one piece in rows with locks, and sends the refine or wash
 * request for them. The rows are made once, while the window is set up; later updates only replace
 * their values, so a row, its lock and its flag in a request share one index. Each lock change or
 * update ends in showCosts, which derives prices and button states from the rows. Before a request
 * goes out, refine and wash mark the rows they work on, and updateView reads these marks to decide
 * where a result is shown.
 */
#include "app/modules/Player/Equip/EquipWashLayer.h"

#include "app/common/GameDefConfig.h"
#include "app/common/Lang.h"
#include "app/gamebase/item/ItemData.h"
#include "app/gamedefine/client/NameList.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Player/Equip/ShownPiece.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Player/Pack/PackEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "config/Consts.h"
#include "config/EntryAt.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/CheckBox.h"

using EventDispatcher::dispatchEvent;

namespace {

constexpr std::size_t ATTRIBUTES = 4;  // the requests have a flag for each
constexpr RowOptions ROWS{.layout = ResDefine::EQUIP_LAYOUT_PATH_WASHLAYER_iITEM, .height = 50};

const PackRoleCache& liveBag() { return Cache::packCache().rolePackCache; }

void showAttribute(const Layout& row, const std::string& side, const AttrValue& attribute) {
  row.setText(side + "Name_text", Define::PLAYER_PROPERTY_NAME(attribute.type));
  row.setText(side + "Num_text", GameDefConfig::getAttrText(attribute));
}

}  // namespace

EquipWashLayer::EquipWashLayer() : Screen(ResDefine::EQUIP_LAYOUT_PATH_WASHLAYER) {}

void EquipWashLayer::setUp(const std::any& values) {
  equip_ = valuesOf<PVUI::EquipRecord>(values);
  const ItemData piece(equip_.wItemId);
  showPiece(ui.in("equip_img"), equip_);
  ui.setText("equipName_text", piece.getItemInfo().name);
  ui.setColor("equipName_text", piece.getNameColor());
  ui.setText("LvNum_text", piece.getUseLevel());
  if (const ItemRow* material = srditemReader::getItemConfig(consts().refineItem)) {
    ui.setText("refine_name", material->name);
    for (const char* icon : {"refine_item", "Image_2"})
      ui.setPicture(icon, ResDefine::getItemPath(material->icon));
  }

  ui.onTap("refine_btn", [this] { refine(); });
  // The flag is read at each tap, so a choice made in the dialog counts from the next tap on.
  ui.onTap("wash_btn", [this] { asksBeforeWashing_ ? askToWash() : wash(); });
  ui.onTap("close_btn", [this] { closeView(); });
  setUpNotes();
  addRows();
  showCosts();
}

void EquipWashLayer::setUpNotes() {
  const std::vector notes{ui.get("wash_img_tip"), ui.in("showBtn_1").get("wash_content"),
                          ui.in("showBtn_2").get("wash_content")};
  // Shows the one note that is passed and hides the others. Null matches none, so a touch on the
  // panel hides all three.
  const auto showOnly = [notes](const pv::Node* shown) {
    for (const auto& note : notes) note->setVisible(note.get() == shown);
  };
  ui.onTap("help_btn", std::bind_front(showOnly, notes[0].get()));
  ui.in("showBtn_1").onTap("showBtn", std::bind_front(showOnly, notes[1].get()));
  ui.in("showBtn_2").onTap("showBtn", std::bind_front(showOnly, notes[2].get()));
  ui.get<pv::Widget>("Panel_1")->onTouch([showOnly](pv::Widget&, pv::TouchPhase) { showOnly(nullptr); });
}

void EquipWashLayer::addRows() {
  std::vector<AttrValue> attributes = liveBag().getXiLianDataByUid(equip_.guid);
  // A request has room for four flags, so a fifth attribute would get a row whose lock could not
  // be sent.
  if (attributes.size() > ATTRIBUTES) attributes.resize(ATTRIBUTES);
  ui.setRows("ScrollView_wash", attributes, ROWS, [this](const Layout& row, const AttrValue& attribute) {
    // The size before the push is the new row's index, 0 for the first. The tap handler keeps the
    // index and not a reference, since a growing vector moves its rows.
    const std::size_t index = rows_.size();
    rows_.push_back({row, attribute});
    row.setVisible("wash_img_bg", index % 2 == 0);
    row.setVisible("wash_img_bgTwo", index % 2 == 1);
    row.onTap("key_btn", [this, index] { toggleLock(index); });
    showAttribute(row, "left", attribute);
  });
}

void EquipWashLayer::updateView(const std::any&) {
  const std::vector<AttrValue> attributes = liveBag().getXiLianDataByUid(equip_.guid);
  // The shorter list sets the end: surplus rows keep their old values, and surplus attributes get
  // no row.
  for (std::size_t index = 0; index < std::min(rows_.size(), attributes.size()); ++index) {
    Row& row = rows_[index];
    // Stores the new value and hands back the old one. If a row held 10 and the cache now says 14,
    // the left side shows 10, the right side 14, and 14 will be on the left after the next update.
    const AttrValue before = std::exchange(row.current, attributes[index]);
    showAttribute(row.ui, "left", before);
    showAttribute(row.ui, "right", row.current);
    // A change may also come from an operation before the last one, which wasn't sent.
    row.ui.setVisible("result", row.wasWorkedOn || before != row.current);
  }
  showCosts();
}

void EquipWashLayer::toggleLock(std::size_t index) {
  Row& row = rows_[index];
  row.isLocked = !row.isLocked;
  row.ui.get<pv::Button>("key_btn")->setBrightStyle(row.isLocked ? 1 : 0);
  // Both prices and the enabled buttons depend on the locks, so they are derived again after each
  // toggle.
  showCosts();
}

// Costs

bool EquipWashLayer::canRefine(const Row& row) const {
  // A limit counts only for its own attribute type, and meeting it is enough: with a maximum of
  // 50, a value of 49 can still be refined and 50 cannot. A locked attribute whose type has no
  // limit in the list can be refined at any value.
  const auto isReached = [&](const ItemRow::WashAttr& limit) {
    return limit.type == row.current.type && limit.maxValue <= row.current.value;
  };
  return row.isLocked && std::ranges::none_of(ItemData(equip_.wItemId).getItemInfo().washAttrs, isReached);
}

int EquipWashLayer::washCost() const {
  // The price is looked up by the number of unlocked rows: of four rows with one locked, the entry
  // for 3 is taken.
  return config::valueAt(consts().washCount, std::ranges::count(rows_, false, &Row::isLocked));
}

int EquipWashLayer::refineCost() const {
  // Counts the rows that can still be raised, not the locked ones. With three locked rows, one of
  // them at its limit, the entry for 2 is taken.
  return config::valueAt(consts().refineCount,
                         std::ranges::count_if(rows_, [this](const Row& row) { return canRefine(row); }));
}

void EquipWashLayer::showCosts() {
  const bool isAnyLocked = std::ranges::any_of(rows_, &Row::isLocked);
  const bool areAllLocked = std::ranges::all_of(rows_, &Row::isLocked);
  ui.setText("rightNumOne_text", liveBag().getItemAllCount(consts().refineItem));
  ui.setText("rightNumTwo_text", Cache::playerCache().getRootExp());
  ui.in("fefineNumNode").setText("leftNum_text", refineCost());
  ui.in("washNumNode").setText("rightNum_text", washCost());
  ui.setVisible("leftDown_text", !isAnyLocked);
  ui.setVisible("refined_text", isAnyLocked && refineCost() == 0);
  // Without rows areAllLocked is true as well, as all_of holds for an empty list. The test for a
  // lock keeps this text hidden then, while the wash button is still disabled.
  ui.setVisible("rightDown_text", isAnyLocked && areAllLocked);
  ui.setEnabled("refine_btn", isAnyLocked);
  ui.setEnabled("wash_btn", !areAllLocked);
}

// Requests

void EquipWashLayer::refine() {
  // One lock is enough to enable the button, even if its attribute is at the limit. This return
  // comes before the marks of the last operation are overwritten.
  if (std::ranges::none_of(rows_, [this](const Row& row) { return canRefine(row); })) return;
  std::vector<bool> raised;
  for (Row& row : rows_) {
    row.wasWorkedOn = canRefine(row);
    raised.push_back(row.wasWorkedOn);
  }
  // Positions without a row are filled as not raised: two rows of which the first can be refined
  // give true, false, false, false.
  raised.resize(ATTRIBUTES, false);
  dispatchEvent(EventType::EQUIPMENT_REFINE,
                {.eqGuid = equip_.guid, .count = refineCost(), .locklist = raised});
}

void EquipWashLayer::askToWash() {
  const Layout dialog = Layout::load(ResDefine::EQUIP_LAYOUT_PATH_WASHTIPLAYER);
  dialog.setText("up_text", Lang::ClientTexts("wash_whetherUse_text") + std::to_string(washCost()) +
                                Lang::ClientTexts("wash_smelt_text"));
  dialog.onTap("no_btn", [this] { ui.setChild("dialog", nullptr); });
  dialog.onTap("yes_btn", [this] {
    // A ticked box switches the question off for as long as this window object lives. It is read
    // only on yes, so a refusal leaves the setting as it was.
    asksBeforeWashing_ = !ui.get<pv::CheckBox>("CheckBox_xuanze")->isSelected();
    ui.setChild("dialog", nullptr);
    wash();
  });
  ui.setChild("dialog", dialog.root());
}

// The flags mean the opposite of those in refine: true keeps an attribute, and the rows marked as
// worked on are the unlocked ones.
void EquipWashLayer::wash() {
  std::vector<bool> kept;
  for (Row& row : rows_) {
    row.wasWorkedOn = !row.isLocked;
    kept.push_back(row.isLocked);
  }
  // Positions without a row are filled as kept, so two rows with the first locked give true,
  // false, true, true.
  kept.resize(ATTRIBUTES, true);
  dispatchEvent(EventType::EQUIPMENT_WASH, {.eqGuid = equip_.guid, .locklist = kept});
}
