/*
 * Builds a horizontal list with a cell for each configured formation, sorted by what the player
 * can do with it, and passes the id of a tapped one to the callback. A rebuild throws the old
 * cells away and reads the learned formations and the bag anew. It sets no selection frame, so
 * updateChooseMethod has to run after each rebuild. The cells kept by formation id serve that
 * framing and also give the next cell its place.
 */
#include "app/modules/Method/MethodItem/FormationStrip.h"

#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Method/MethodCache.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "engine/widgets/ImageView.h"
#include "engine/widgets/ScrollView.h"

using Cache::methodCache;

namespace {

constexpr const char* LIST = "ScrollView_7";
constexpr double CELL_WIDTH = 140, CELL_TOP = 280, ARROW_PERCENT = 15;

// The order of the enumerators is the sort order of the row.
enum class Group { none, learned, learnable, other };

Group groupOf(const Formation& formation) {
  if (formation.id == Formation::NONE) return Group::none;
  // Being learned is tested before the bag, so a learned formation stays in its group even if its
  // material is still held.
  if (methodCache().getOnlyMethod(formation.id)) return Group::learned;
  return Cache::packCache().rolePackCache.getItemAllCount(formation.learnMaterial) > 0 ? Group::learnable
                                                                                       : Group::other;
}

}  // namespace

FormationStrip::FormationStrip(Layout frame, std::function<void(int)> onSelect)
    : ui_(std::move(frame)), onSelect_(std::move(onSelect)) {
  ui_.get<pv::ScrollView>(LIST)->setDirection(pv::ScrollView::Horizontal);
  ui_.onTap("left_btn", [this] { scrollBy(-ARROW_PERCENT); });
  ui_.onTap("right_btn", [this] { scrollBy(ARROW_PERCENT); });
}

void FormationStrip::scrollBy(double percent) {
  const auto list = ui_.get<pv::ScrollView>(LIST);
  // The clamp keeps a step within the list: from 95 percent a tap to the right ends at 100, not at
  // 110.
  list->jumpToPercentHorizontal(std::clamp(list->getScrolledPercentHorizontal() + percent, 0.0, 100.0));
}

void FormationStrip::updataMethod() {
  std::vector<const Formation*> all;
  for (const Formation& formation : battlearrayconfig::battleArrayInfo()) all.push_back(&formation);
  // Pairs compare the group first and the id second, so a learned formation 7 stands before a
  // learnable formation 3.
  std::ranges::sort(all, {}, [](const Formation* each) { return std::pair(groupOf(*each), each->id); });

  const auto list = ui_.get<pv::ScrollView>(LIST);
  cells_.clear();
  list->removeAllChildren();
  // The extra 20 leaves 10 at either end: ten formations need 20 + 1400 = 1420.
  list->setInnerContainerSize({20 + CELL_WIDTH * static_cast<double>(all.size()), CELL_TOP});
  for (const Formation* formation : all) addCell(*formation);
  const bool scrolls = list->getInnerContainerSize().width > list->getContentSize().width;
  for (const char* arrow : {"left_btn", "right_btn"}) ui_.setVisible(arrow, scrolls);
}

void FormationStrip::addCell(const Formation& formation) {
  const Protos::CommZFData* learned = methodCache().getOnlyMethod(formation.id);
  // Counts the cells stored so far, so this must be read before the new cell enters the map. The
  // first cell gets 0, the third 280.
  const double left = CELL_WIDTH * static_cast<double>(cells_.size());
  const Layout cell = Layout::load(ResDefine::METHOD_LAYOUT_PATH_ONELAYERDOWNITEM);
  cell.root()->setName("formation_" + std::to_string(formation.id));
  cell.placeAt({10 + left, 130});
  cell.setText("caption", formation.name);
  if (learned) cell.setText("lv_text", "LV." + std::to_string(learned->level));
  cell.setVisible("lv_text", learned);
  cell.setVisible("clockBg", !learned);
  // Learned formations light the "dot" marks and the others the "dit" marks: position 3 shows
  // "dot3" or "dit3".
  for (const int position : formation.posList)
    cell.setVisible((learned ? "dot" : "dit") + std::to_string(position), true);
  cells_[formation.id] = {cell, learned != nullptr};

  const auto button = pv::make<pv::ImageView>();
  button->setSource(ResDefine::METHOD_FRAME_ICON_BG);
  button->setName("choose_" + std::to_string(formation.id));
  button->setPosition(80 + left, 205);
  // Fully transparent: the image is there to take the tap, not to be seen.
  button->setOpacity(0);
  Layout(button).onTap([this, id = formation.id] { onSelect_(id); });
  ui_.get(LIST)->addChild(cell.root());
  ui_.get(LIST)->addChild(button);
}

// Being learned and being selected together pick exactly one of the four frames for a cell. An id
// without a cell leaves every cell unselected.
void FormationStrip::updateChooseMethod(int formationId) {
  for (const auto& [id, cell] : cells_) {
    const bool isSelected = id == formationId;
    cell.ui.setVisible("Image_boxBg", cell.isLearned && !isSelected);
    cell.ui.setVisible("Image_boxBgTwo", cell.isLearned && isSelected);
    cell.ui.setVisible("Image_boxBgThree", !cell.isLearned && !isSelected);
    cell.ui.setVisible("Image_boxBgFour", !cell.isLearned && isSelected);
  }
}
