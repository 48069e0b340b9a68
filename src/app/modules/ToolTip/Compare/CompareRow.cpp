/*
 * Builds the rows of tooltips that comparisons show, and finds the worn piece to compare with.
 */
#include "app/modules/ToolTip/Compare/CompareRow.h"

#include "app/gamebase/queries/ComponentEquipQueries.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/ToolTip/Equipment/EquipmentComs.h"
#include "app/modules/ToolTip/Equipment/EquipmentUtil.h"

std::shared_ptr<ToolTip> CompareRow::addTip(ToolTipType kind, const std::shared_ptr<ToolTipData>& data,
                                            bool isWorn) {
  auto tip = newToolTip(kind);
  tip->setData(data);
  if (isWorn) {
    // The size is read after the data is set, because the content decides it. In a tip of 300 by
    // 400 the seal's top right corner is at 290, 388.
    const auto [width, height] = tip->getContentSize();
    const auto mark = EquipmentComs::newWornMark();
    mark->setAnchorPoint(PVUI::POINT_RIGHT_TOP);
    mark->setPosition(width - 10, height - 12);
    tip->addChild(mark);
  }
  addChild(tip);
  // Lays the row out at once, so that its size is right when the caller goes on.
  forceDoLayout();
  return tip;
}

std::shared_ptr<ToolTipData> toToolTipDataOf(ToolTipType kind, const std::any& source) {
  const auto tip = ToolTipManager::getTemplate(kind);
  // A kind without a template gives null, like an input that has nothing to show.
  return tip ? tip->toToolTipData(source) : nullptr;
}

std::optional<ItemData> getCurEquip(const ItemData& piece) {
  if (!ItemsUtil::is(piece, ItemGroup::componentEquip)) return std::nullopt;
  const auto worn = featureQueries<ComponentEquipQueries>().getWornPiece(piece);
  // The worn piece is not compared with itself.
  return worn && !EquipmentUtil::isSamePiece(*worn, piece) ? worn : std::nullopt;
}

ToolTipFrame invisibleFrame() {
  return {.paddingLeft = 0,
          .paddingRight = 0,
          .paddingTop = 0,
          .paddingBottom = 0,
          .bgSource = ResManager::getRes(ResType::PUBLIC, "empty")};
}
