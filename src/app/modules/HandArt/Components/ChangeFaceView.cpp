/*
 * Lists all faces in a grid, dims those not learned, and offers the change on a learned one. The
 * cards are kept in the order of the rows, and the index captured for each tap is its place in
 * that list.
 */
#include "app/modules/HandArt/Components/ChangeFaceView.h"

#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/HandArt/Components/ChangeFaceTips.h"
#include "app/modules/HandArt/Components/HandArtWidgets.h"
#include "app/modules/HandArt/HandArtController.h"
#include "engine/widgets/ScrollView.h"

static constexpr std::size_t COLUMNS = 4;
static constexpr double UNLEARNED_OPACITY = 80;

ChangeFaceView::ChangeFaceView() : Screen(ResDefine::CHANGE_FACE_LAYOUT_PATH) {}

void ChangeFaceView::setUp(const std::any&) {
  ui.onTap("close", [this] { closeView(); });
  ui.setRows("ScrollView", changefaceconfig::facesInfo(),
             {.layout = ResDefine::CHANGE_FACE_ITEM_PATH, .height = 190, .columns = COLUMNS, .width = 138},
             [this](const Layout& card, const FaceRow& face) {
               const int id = face.npcId;
               HandArtWidgets::showFace(card, id);
               if (!Cache::handArtCache().hasFace(id)) card.get("img_icon")->setOpacity(UNLEARNED_OPACITY);
               // The size is read before the card is added below, so it equals this card's index.
               // Adding the card first would shift every index by one.
               card.onTapAt("img_bg",
                            [this, index = cards_.size(), id](pv::Point at) { select(index, id, at); });
               card.onTap("btnChange", [id] { HandArtController::get().changeFace(id); });
               cards_.push_back(card);
             });
  packRows();
}

/// The scrolled area counts less for a row than the rows stand apart.
void ChangeFaceView::packRows() {
  const auto scroll = ui.get<pv::ScrollView>("ScrollView");
  const pv::Size before = scroll->getInnerContainerSize();
  // Rounds up, so that a last row that is not full counts too: 9 faces give (9 + 3) / 4 = 3 rows.
  const std::size_t rows = (cards_.size() + COLUMNS - 1) / COLUMNS;
  scroll->setInnerContainerSize({before.width, 183 * static_cast<double>(rows)});
  // Read back from the view, so that the shift matches the height it really took. Positions count
  // from the bottom, so the cards must come down by what the area lost: from 570 to 549 means 21
  // lower.
  const double lost = before.height - scroll->getInnerContainerSize().height;
  for (const Layout& card : cards_) card.placeAt(card.root()->getPosition() - pv::Point{0, lost});
}

void ChangeFaceView::select(std::size_t index, int faceId, pv::Point tapped) {
  const bool isLearned = Cache::handArtCache().hasFace(faceId);
  for (std::size_t i = 0; i < cards_.size(); ++i) {
    // Only the tapped card can offer the change, and its button then takes the place of the name.
    const bool offersChange = i == index && isLearned;
    cards_[i].setVisible("img_selected", i == index);
    cards_[i].setVisible("btnChange", offersChange);
    cards_[i].setVisible("txt_name", !offersChange);
  }
  if (!isLearned) HandArtWidgets::openTip(UIMap::CHANGE_FACE_TIPS, ChangeFaceTips::Opening{faceId, tapped});
}
