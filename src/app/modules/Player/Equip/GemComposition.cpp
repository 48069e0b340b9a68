/*
 * Lets the player choose a stack of gems and a count, and sends the request to compose them.
 * GemGrid holds the selection, and the text field is the only place that holds the count, so
 * typedCount parses it anew for each use. The buttons write the count through setCount, or through
 * raiseCount, which caps it by the selected stack; both then refresh the mark and the shading.
 * Filling the grid drops the selection, so it has to come before a stack is selected.
 */
#include "app/modules/Player/Equip/GemComposition.h"

#include <charconv>

#include "app/gamebase/item/ItemDetails.h"
#include "app/gamebase/item/ItemPicture.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Player/Pack/PackEvents.h"
#include "config/Gems.h"
#include "engine/widgets/TextField.h"

namespace {

constexpr int RESULT_CELL = 4;  // the cells before it show the ingredients

PackRoleCache& liveBag() { return Cache::packCache().rolePackCache; }

/// The gems of the bag that have a next level: those that suffice for one first, then the higher levels, then
/// the lower ids.
std::vector<BagRecord> sortedGems() {
  std::vector<BagRecord> gems = liveBag().getGemItemInfo();
  std::erase_if(gems, [](const BagRecord& gem) { return gem.row->level >= Gems::TOP_LEVEL; });
  // The tuple sorts upwards, with false before true and the level negated. At three gems a step, 3
  // of level 1, 5 of level 2 and 2 of level 3 come out as level 2, level 1, level 3.
  std::ranges::stable_sort(gems, {}, [](const BagRecord& gem) {
    return std::tuple(gem.count < Gems::FOR_NEXT_LEVEL, -gem.row->level, gem.wItemId);
  });
  return gems;
}

void iconBgClick(const ItemRow* gem) {
  if (gem) PVUI::itemUseView({.wItemId = gem->code()});
}

}  // namespace

GemComposition::GemComposition() : Screen(ResDefine::EQUIP_LAYOUT_PATH_GEMCOMPOSITION) {}

void GemComposition::setUp(const std::any& values) {
  const auto opening = valuesOf<PVUI::ItemRecord>(values);
  liveBag().setOpenInit(true);
  ui.onTap("composition_btn", [this] { compose(); });
  for (const char* button : {"cancel_btn", "close_btn"}) ui.onTap(button, [this] { closeView(); });
  setUpCount();
  updateGemSort();
  showRecipe(srditemReader::getItemConfig(opening.wItemId));
  for (std::size_t index = 0; index < bagGems_.gems().size(); ++index) {
    const BagRecord& gem = bagGems_.gems()[index];
    // Stacks are matched by item and count. Of two equal stacks the later one stays selected;
    // without a match none is, and compose then sends nothing.
    if (gem.wItemId == opening.wItemId && gem.count == opening.count) bagGems_.select(index);
  }
  // setUpCount shaded the buttons before a stack was selected, when no count could be raised, so
  // the shading is worked out again.
  showSteps();
}

void GemComposition::updateView(const std::any&) {
  // This clears the selection, so the setCount that follows finds no largest count and greys the
  // add and max buttons.
  updateGemSort();
  setCount(1);
  showRecipe(nullptr);
}

void GemComposition::updateGemSort() {
  const auto choose = [this](const BagRecord& gem) { iconKuangCallBack(gem); };
  bagGems_.show(ui, "ScrollView_bag", sortedGems(), {.leastCount = Gems::FOR_NEXT_LEVEL, .onTap = choose});
}

void GemComposition::iconKuangCallBack(const BagRecord& gem) {
  // The grid selects the tapped stack before it calls back, so the shading done here already goes
  // by the new stack.
  setCount(1);
  showRecipe(gem.row);
}

void GemComposition::showRecipe(const ItemRow* gem) {
  for (int number = 1; number <= RESULT_CELL; ++number) {
    // Cells 1 to 3 show the gem itself and cell 4 the item it turns into. For a null gem, all four
    // are emptied.
    const ItemRow* shown = gem && number == RESULT_CELL ? srditemReader::getItemConfig(gem->mixItemId) : gem;
    const Layout cell = ui.in("gem_img_Bg_" + std::to_string(number));
    cell.setChild("picture", shown ? newItemPicture(*shown) : nullptr);
    cell.onTap([shown] { iconBgClick(shown); });
  }
  ui.setEnabled("composition_btn", gem != nullptr);
}

void GemComposition::compose() {
  const BagRecord* gem = bagGems_.selected();
  // Text that is no number counts as 0 and stops the request, as does a typed 0, which onTyped can
  // leave in the field.
  const std::int64_t count = typedCount().value_or(0);
  if (gem && count >= 1)
    EventDispatcher::dispatchEvent(EventType::EQUIPMENT_CRAFTED, {.itemId = gem->wItemId, .maxCnt = count});
}

// The count

void GemComposition::setUpCount() {
  ui.onTap("min_btn", [this] { minBtnClick(); });
  ui.onTap("reduce_btn", [this] { reduceBtnClick(); });
  ui.onTap("add_btn", [this] { addBtnClick(); });
  ui.onTap("max_btn", [this] { maxBtnClick(); });
  ui.get<pv::TextField>("TextField_num")->onEvent([this](pv::TextField&, pv::TextField::Event event) {
    if (event == pv::TextField::Insert || event == pv::TextField::Delete) onTyped();
  });
  setCount(1);
}

void GemComposition::minBtnClick() { setCount(1); }

void GemComposition::maxBtnClick() { raiseCount(largestCount().value_or(0)); }

// From 1 or an unreadable field this asks for 0, which setCount turns into 1.
void GemComposition::reduceBtnClick() { setCount(typedCount().value_or(1) - 1); }

void GemComposition::addBtnClick() { raiseCount(typedCount().value_or(0) + 1); }

void GemComposition::showMax(bool flag) {
  ui.setVisible("gemMaxNum_text", flag);
  showSteps();
}

void GemComposition::showSteps() {
  const std::int64_t count = typedCount().value_or(0);
  for (const char* button : {"min_btn", "reduce_btn"}) ui.get(button)->setDiscolored(count <= 1);
  // Without a selection the limit is 0, so both buttons are grey. A stack of 7 allows 2: at a
  // count of 1 they are lit, at 2 grey.
  for (const char* button : {"add_btn", "max_btn"})
    ui.get(button)->setDiscolored(count >= largestCount().value_or(0));
}

std::optional<std::int64_t> GemComposition::typedCount() const {
  const std::string text = ui.getText("TextField_num");
  const char* const end = text.data() + text.size();
  int count = 0;  // the field is too short for more
  const auto [stop, error] = std::from_chars(text.data(), end, count);
  // The whole text must be used up, so "12a" gives nothing, and neither does an empty field. A
  // leading minus is parsed, so callers have to cope with values below 1.
  if (error != std::errc() || stop != end) return std::nullopt;
  return count;
}

std::optional<std::int64_t> GemComposition::largestCount() const {
  const BagRecord* gem = bagGems_.selected();
  if (!gem) return std::nullopt;
  // The division drops the rest: 8 gems make 2, and two are left over.
  return gem->count / Gems::FOR_NEXT_LEVEL;
}

void GemComposition::setCount(std::int64_t count) {
  ui.setText("TextField_num", std::max<std::int64_t>(count, 1));
  showMax(false);
}

void GemComposition::raiseCount(std::int64_t count) {
  const std::optional<std::int64_t> largest = largestCount();
  if (!largest) return;
  setCount(std::min(count, *largest));
  // Has to follow setCount, which hides the mark. With a largest count of 2, a request for 5
  // writes 2 and shows the mark.
  showMax(count >= *largest);
}

// Unreadable text becomes 1, and a count at or above the largest is capped. A smaller one stays as
// typed, and only the mark and the shading are refreshed.
void GemComposition::onTyped() {
  const std::optional<std::int64_t> count = typedCount(), largest = largestCount();
  if (!count)
    setCount(1);
  else if (largest && *count >= *largest)
    raiseCount(*count);
  else
    showMax(false);
}
