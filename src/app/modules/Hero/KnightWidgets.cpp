/*
 * Builds the pieces that show a knight: a cell from a layout file, a walking model, and a progress
 * bar with its two labels. Each function takes plain values and keeps no state, so a screen has to
 * call again when its data changes.
 */
#include "app/modules/Hero/KnightWidgets.h"

#include "app/common/StringUtil.h"
#include "app/gamebase/pvui/public/ShowEntity.h"
#include "app/gamedefine/client/ResDefine.h"
#include "config/Knights.h"

Layout newKnightCell(const KnightRow& knight, const KnightCellParams& params) {
  constexpr int SMALL_HEAD = 1208;  // this picture has a margin of its own
  const Layout cell = Layout::load(ResDefine::HEROLAYERITEM_LAYOUT_PATH_HEROLAYERITEM);
  cell.root()->setName("knight_" + std::to_string(knight.id));
  cell.root()->setAnchorPoint({0.5, 0.5});
  cell.root()->setPosition(params.centre);
  cell.onTap(params.onTap);
  cell.setVisible("unknown", !params.isKnown);
  cell.setVisible("known", params.isKnown);
  // An unknown knight's cell ends here, so its name and portrait are not filled in.
  if (!params.isKnown) return cell;

  cell.setText("name_text", knight.name);
  cell.setPicture("head", ResDefine::getHeadPath(knight.icon));
  if (knight.icon == SMALL_HEAD) {
    cell.get("head")->setScale(1);
    cell.get("head")->setPosition(57, 60);
  }
  cell.setVisible("grey", params.isGreyed);
  cell.setVisible("inFormation", params.isInFormation);
  return cell;
}

pv::Node::Ptr newKnightFigure(int modelId, bool isKnown, double scale) {
  const auto figure = UIPublic::newShowEntity(
      {.modelId = modelId, .face = ModelSkeleton::SKL_FACE_TO_SIDE_WALK, .scale = scale, .isNotTouch = true});
  // The figure can hold a skeleton for several faces. All are blackened, so turning it doesn't
  // reveal the colours.
  if (!isKnown)
    for (const auto& [face, skeleton] : figure->skeletonNode) skeleton->setColor({0, 0, 0});
  return figure;
}

void showProgress(const Layout& ui, std::string_view bar, double value, double needed) {
  // 30 of 120 gives 25. Nothing is capped here: 150 of 120 passes 125 on.
  ui.setPercent(bar, value / needed * 100);
  ui.setText("min_friend", numberText(value));
  ui.setText("max_friend", "/" + numberText(needed));
}
