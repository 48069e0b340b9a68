/*
 * Fills the panel of an item that is no equipment and carries out its use button. `setUp` loads
 * the card first, since the other steps write into `card_`; each section method then fills its
 * nodes and returns a height, which `stack` receives, with 0 for a section that doesn't apply.
 * What the panel offers follows from the item's row and from `record_`, a copy made at opening.
 * The bag itself is asked again through `liveBag` for the count shown and, at a tap, for the stack
 * to use.
 */
#include "app/gamebase/item/ItemDetailPanel.h"

#include "app/common/Lang.h"
#include "app/gamebase/item/ItemPicture.h"
#include "app/gamebase/item/UseItem.h"
#include "app/gamedefine/client/NameList.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/client/UIMap.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Player/Pack/PackEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Skill/SkillCache.h"
#include "config/Gems.h"
#include "engine/scene/Scene.h"

using Lang::ClientTexts;
using enum Define::ETIMETYPE;

namespace {

constexpr double BUTTON_HEIGHT = 84, HINT_HEIGHT = 44;

// Having no `UseButton` and having a disabled one differ: without one `showUseButton` returns 0,
// while a disabled one keeps its height and its caption tells why it can't be used.
struct UseButton {
  const char* caption;  // a key of `ClientTexts`
  bool isEnabled = true;
};

const PackRoleCache& liveBag() { return Cache::packCache().rolePackCache; }

Define::ETIMETYPE kindOf(const ItemRow& item) { return static_cast<Define::ETIMETYPE>(item.itemType); }

std::string kindCaption(const ItemRow& item) {
  switch (kindOf(item)) {
    case itXbox:
    case itXboxdebris:
      return ClientTexts("bag_skill_text");
    case itGift:
      return ClientTexts("item_type_12") + ":";
    case itMaterials:
      return ClientTexts("hang_materials_text");
    case itVessel:
      return ClientTexts("bag_prop_text");
    case itProp:
      return ClientTexts("bag_drug_text");
    case itTitle:
      return ClientTexts("item_type_18");
    case itGem:
      return ClientTexts("bag_gem_text");
    default:
      // The raw kind is the index here, so a new kind needs an entry in this list or a case above.
      return Define::ITEMTYPENAMELIST[item.itemType];
  }
}

// Either match is enough: the book's name among the studied skills, or skill data under the id in
// `effect`.
bool isLearned(const ItemRow& book) {
  const SkillCache& skills = Cache::skillCache();
  return skills.IsStudySkillByUid(book.name) || skills.getSkillDataWithID(book.effect);
}

/// Nothing for a kind that can't be used.
std::optional<UseButton> useButtonOf(const ItemRow& item, int count) {
  switch (kindOf(item)) {
    case itXbox:
      if (isLearned(item)) return UseButton{.caption = "skill_study_already", .isEnabled = false};
      return UseButton{"skill_cheats_user"};
    case itXboxdebris:
      // Debris must suffice for one whole item: with `pieces` at 10, a count of 9 shows the button
      // disabled and 10 enables it.
      return UseButton{.caption = "skill_debris_user", .isEnabled = count >= item.pieces};
    case itTitle:
      if (Cache::playerCache().getTitleIsPossess(item.code()))
        return UseButton{.caption = "title_posses_already", .isEnabled = false};
      return UseButton{"bag_use_text"};
    case itProp:
      return UseButton{"bag_use_text"};
    default:
      return std::nullopt;
  }
}

// An item for no school or for all schools passes without a look at the player's job.
bool suitsThePlayersSchool(const ItemRow& item) {
  using enum Define::EJobType;
  const auto school = static_cast<Define::EJobType>(item.school);
  return school == enVocNone || school == enVocALL || item.school == Cache::playerCache().getHeroJob();
}

}  // namespace

void ItemDetailPanel::setUp() {
  setName("item_details");
  const pv::Size screen = pv::winSize();
  // Without a position in the record the card goes 160 left of the screen's middle and 120 above
  // it: on a screen of 720 × 1280 that is (200, 760).
  loadCard(ResDefine::ITEMUSELAYER_LAYOUT_PATH_ITEMUSELAYER,
           record_.position.value_or(pv::Point{screen.width / 2 - 160, screen.height / 2 + 120}));
  showSummary();
  stack("item_frame_allBg", {{"item_frame_title", 60},
                             {"up_node", 132},
                             {"mid_node", showTexts()},
                             {"price_node", showPrice()},
                             {"use_node", showUseButton()},
                             {"gem_node", showGemButton()}});
}

void ItemDetailPanel::showSummary() {
  card_.setChild("item_img", newItemPicture(item_));
  card_.setText("item_level", "LV." + std::to_string(item_.level));
  card_.setText("item_type", kindCaption(item_));
  // The gift type is looked up for other kinds too and then hidden by the next line, so `giftType`
  // must be a valid index in rows that are no gifts as well.
  card_.setText("item_type_text", Define::GIFTTYPELIST[item_.giftType]);
  card_.setVisible("item_type_text", kindOf(item_) == itGift);
  showSchool("item_school", "item_school_text");
  // This count comes from the bag, not from `record_.count`, which is the amount the buttons work
  // with. The two can differ.
  card_.setText("LvNum_text", liveBag().getItemCountByItemId(record_.wItemId));
  card_.setVisible("LvNum_text", record_.isHave);
  card_.setVisible("count_text", record_.isHave);
}

// The usage text follows the description, and the returned height covers both. Without a usage
// text the description's height stands alone.
double ItemDetailPanel::showTexts() {
  constexpr double MARGIN = 16, GAP = 8;
  const double height = showDescription("item_describe_text");
  card_.setText("item_usage_text", item_.usageDesc);
  if (item_.usageDesc.empty()) return height;
  const auto usage = card_.get("item_usage_text");
  // One margin is taken off the description's height and replaced by the smaller gap. A height of
  // 100 puts the usage text at 92, and a usage text 40 high then makes the section 92 + 40 + 16 =
  // 148. A description of height 0 would give -8, so the margin is the least distance from the
  // top.
  const double top = std::max(MARGIN, height - MARGIN + GAP);
  usage->setPositionY(-top);
  return top + usage->getContentSize().height + MARGIN;
}

double ItemDetailPanel::showPrice() {
  card_.setText("sell_price_text", item_.sellPrice);
  card_.setPicture("yuanbao_img", ResDefine::getCoinPath(item_.sellUnit));
  return item_.canSell ? 54 : 0;
}

double ItemDetailPanel::showUseButton() {
  const std::optional<UseButton> button = useButtonOf(item_, record_.count);
  // A preview stops here before a tap handler is set, so it can't reach `use`.
  if (!record_.isHave || !button) return 0;
  card_.setText("left_text", ClientTexts(button->caption));
  card_.setEnabled("leftDown_btn", button->isEnabled);
  card_.onTap("leftDown_btn", [this] { use(); });
  return BUTTON_HEIGHT;
}

// There are three outcomes for an owned gem: at the top level only a hint (44), with enough gems
// only the button (84), otherwise the disabled button and a hint (128).
double ItemDetailPanel::showGemButton() {
  if (!record_.isHave || kindOf(item_) != itGem) return 0;
  const bool isTopLevel = item_.level == Gems::TOP_LEVEL;
  // Both conditions count: enough gems in the record, and a level from which composing still leads
  // upwards.
  const bool canCompose = record_.count >= Gems::FOR_NEXT_LEVEL && item_.level <= Gems::LAST_RISING_LEVEL;
  card_.setVisible("tip_textNumTwo", isTopLevel);
  card_.setVisible("tip_textNum", !isTopLevel && !canCompose);
  card_.setVisible("comGem_btn", !isTopLevel);
  card_.setEnabled("comGem_btn", canCompose);
  card_.onTap("comGem_btn", [this] { openWindow(UIMap::EQUIP_GEMCOMPOSITION, record_); });
  if (isTopLevel) return HINT_HEIGHT;
  return canCompose ? BUTTON_HEIGHT : BUTTON_HEIGHT + HINT_HEIGHT;
}

/// The first stack of the item that holds as many as the one shown, else the first; 0 without any.
std::int64_t ItemDetailPanel::findStack() const {
  const std::vector<BagRecord> stacks = liveBag().getAllIdItemList(record_.wItemId);
  // The record carries no guid, so a stack is picked by its size: with 5 shown and stacks of 3 and
  // 7, the one of 7 is taken.
  const auto isEnough = [this](const BagRecord& stack) { return stack.count >= record_.count; };
  const auto found = std::ranges::find_if(stacks, isEnough);
  return found != stacks.end() ? found->guid : liveBag().getGuidByUid(record_.wItemId);
}

// The panel closes first, whatever comes of the use. Debris goes out as an event with item id and
// count, without the school check; other kinds must suit the player's school, or a tip appears
// instead.
void ItemDetailPanel::use() {
  removeFromParent();
  const std::int64_t guid = findStack();
  if (guid == 0) return;  // it has left the bag meanwhile
  if (kindOf(item_) == itXboxdebris)
    EventDispatcher::dispatchEvent(EventType::EQUIPMENT_CRAFTED,
                                   {.itemId = record_.wItemId, .maxCnt = record_.count});
  else if (suitsThePlayersSchool(item_))
    useItem(item_, {.uid = guid, .amount = record_.count});
  else
    MsgManager::showRollTipsMsg(ClientTexts("common_school_tips"));
}
