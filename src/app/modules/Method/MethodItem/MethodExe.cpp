/*
 * Shows the level, the bonuses by position and the usable materials of one learned formation, and
 * sends the chosen materials off as an upgrade request. The opening values fix the formation and
 * who stands on it for as long as the view is open; level and bag are read from the caches at each
 * update. The list of materials is the shared state: the cells lower its counts, the gain is
 * summed from it, and the request is built from it.
 */
#include "app/modules/Method/MethodItem/MethodExe.h"

#include "app/common/Lang.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Method/MethodCache.h"
#include "app/modules/Method/MethodEvents.h"
#include "app/modules/Player/Pack/PackCache.h"

using Lang::ClientTexts;

static std::string levelText(int level) { return std::to_string(level) + ClientTexts("method_lv_text"); }

MethodExe::MethodExe() : Screen(ResDefine::METHOD_LAYOUT_PATH_FIVELAYER) {}

void MethodExe::setUp(const std::any& values) {
  opening_ = valuesOf<Opening>(values);
  stretchBackdrop(ui);
  ui.setText("methodFiveName_text", battlearrayReader::getNameById(opening_.Id));
  ui.onTap("btn_close", [this] { closeView(); });
  ui.onTap("add_btn", [this] { upgrade(); });
  updateView({});
}

void MethodExe::updateView(const std::any&) {
  const Protos::CommZFData* learned = Cache::methodCache().getOnlyMethod(opening_.Id);
  // Without a learned entry there is no level to show, so the view stays as it is.
  if (!learned) return;
  const Formation& formation = battlearrayReader::get(opening_.Id);
  showLevel(formation, *learned);
  showPositions(formation, learned->level);
  showMaterials();
}

void MethodExe::showLevel(const Formation& formation, const Protos::CommZFData& learned) {
  const bool isHighest = learned.level >= formation.maxLevel();
  const std::int64_t goal = formation.goalAfter(learned.level);
  // The bar leads to the highest level, and the numbers to the next.
  ui.setPercent("methodFive_LoadingBar", 100 * static_cast<double>(learned.levelExp) /
                                             static_cast<double>(formation.expAt(formation.maxLevel())));
  ui.setText("methodFive_minLv", isHighest ? ClientTexts("method_exp_text") : levelText(learned.level));
  // Written at the highest level too, where the loop below hides it.
  ui.setText("methodFiveMaxLv_text", levelText(learned.level + 1));
  for (const char* next : {"methodFiveMaxLv_text", "methodFive_promote", "methodFiveMaxNum_text"})
    ui.setVisible(next, !isHighest);
  // Capped at the goal, so 120 experience towards 100 reads 100 of 100.
  ui.setText("loadingMin_text", std::min<std::int64_t>(learned.levelExp, goal));
  ui.setText("loadingMax_text", goal);
}

void MethodExe::showPositions(const Formation& formation, int level) {
  const bool isHighest = level >= formation.maxLevel();
  ui.setRows("methodFive_ScrollView", formation.posList,
             {.layout = ResDefine::METHOD_LAYOUT_PATH_FIVELAYERITEM, .height = 75, .left = 2},
             [&](const Layout& row, int position) {
               showPosition(row, formation, position, opening_.pos, 0.6);
               // Null for a position without a bonus; its row then gets neither the present nor
               // the next value.
               const Formation::Bonus* bonus = formation.firstBonus(position);
               if (bonus) showBonus(row, "proMin", *bonus, level);
               // The same bonus one level up, left out at the highest level because there is no
               // next one.
               if (bonus && !isHighest) showBonus(row, "proMax", *bonus, level + 1);
               row.setVisible("tip_img", bonus && !isHighest);
             });
}

void MethodExe::showMaterials() {
  // The list starts over from the bag, so counts that the player had lowered go back to all that
  // is held.
  materials_.clear();
  for (const Formation::Material& accepted : battlearrayReader::getUpLevelItemsById(opening_.Id)) {
    const std::int64_t held = Cache::packCache().rolePackCache.getItemAllCount(accepted.id);
    // Materials the bag lacks get no cell. The count is capped at 65535 because the request
    // carries it in 16 bits.
    if (held > 0)
      materials_.push_back({accepted.id, accepted.addExp, std::min<std::int64_t>(held, UINT16_MAX)});
  }
  // Highest id first. The sort must come before the cells are made, as each cell's button
  // remembers its index in this list.
  std::ranges::sort(materials_, std::greater{}, &Material::id);

  const pv::Node::Ptr area = ui.get("methodFive_frame_addBg");
  area->removeAllChildren();
  for (std::size_t index = 0; index < materials_.size(); ++index) {
    materials_[index].cell = newMaterialCell(index);
    area->addChild(materials_[index].cell.root());
  }
  ui.setVisible("noMaterial", materials_.empty());
  ui.setVisible("useLess", !materials_.empty());
  showGain();
}

// Adds up count times experience: 3 pieces of 10 and 2 of 50 give "+130". At zero the whole label
// is hidden.
void MethodExe::showGain() {
  std::int64_t gain = 0;
  for (const Material& material : materials_) gain += material.count * material.addExp;
  ui.setVisible("gain", gain > 0);
  ui.in("gain").setText("gain_text", "+" + std::to_string(gain));
}

Layout MethodExe::newMaterialCell(std::size_t index) {
  const Material& material = materials_[index];
  const Layout cell = Layout::load("0_UIEdit/method_material.layout");
  cell.root()->setName("material_" + std::to_string(material.id));
  cell.root()->setAnchorPoint({0.5, 0.5});
  // The cells stand in a row 115 apart, at 70, 185, 300 and so on.
  cell.root()->setPosition(70 + 115 * static_cast<double>(index), 65);
  cell.setPicture("icon", ResDefine::getItemPath(material.id));
  cell.setText("item_num", material.count);
  // Captures the index and not the entry, which is a reference local to this method. At zero the
  // count stays put and the button is discolored.
  cell.onTap("btn_reduce", [this, index] {
    Material& chosen = materials_[index];
    if (chosen.count > 0) chosen.cell.setText("item_num", --chosen.count);
    chosen.cell.get("btn_reduce")->setDiscolored(chosen.count == 0);
    showGain();
  });
  return cell;
}

// Only sends the request. The view stays open, and its counts change when updateView next runs.
void MethodExe::upgrade() {
  if (materials_.empty()) return;
  EventType::MethodPromote request{.battleArrayId = opening_.Id};
  for (const Material& material : materials_) {
    // The cast loses nothing, since showMaterials capped the count and the buttons only lower it.
    request.guidDatalist.push_back({.count = static_cast<std::uint16_t>(material.count),
                                    .guid = Cache::packCache().rolePackCache.getGuidByUid(material.id)});
  }
  EventDispatcher::dispatchEvent(EventType::METHOD_PROMOTE, request);
}
