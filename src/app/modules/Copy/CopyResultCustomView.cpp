/*
 * Shows a result panel whose content comes from a kind of dungeon, through the getCustomNodeData
 * function in its CopyResultData. One panel is open at a time: entered and exited keep a pointer
 * to it in module state, and showResult either creates the panel or reuses it, then refills its
 * rows. The static row builders append creators to a list, and updateByInfo runs these later to
 * make the nodes.
 */
#include "app/modules/Copy/CopyResultCustomView.h"

#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Copy/CopyUtil.h"
#include "config/Dungeons.h"

using langReader::getString;
using Protos::ServerSendFubenResult;

namespace {

struct ShownCustomResult {
  CopyResultCustomView* showNode = nullptr;
};

CopyResultCustomView*& showNode() { return pv::moduleState<ShownCustomResult>().showNode; }

CopyResultData::Row textRow(double y, const std::string& text, std::optional<pv::Color> color = {}) {
  // Text and colour are captured by value, because the creator runs after textRow has returned.
  return {[=] {
    return PVUI::newLabel({.x = CopyResultCustomView::passBgCenterX - 146,
                           .y = y,
                           .text = text,
                           .style = {.size = 22, .color = color}});
  }};
}

}  // namespace

void CopyResultCustomView::showResult(const ServerSendFubenResult& info,
                                      std::shared_ptr<const CopyResultData> data) {
  if (!showNode()) {
    const LayerManager::Layers& layers = LayerManager::layers();
    (data->isWindowLayer ? layers.windowLayer : layers.topLayer)
        ->addChild(pv::make<CopyResultCustomView>(data));
  }
  // The pointer is set by entered, not by showResult, so adding the panel to its layer must have
  // run entered before this line.
  showNode()->updateByInfo(info);
}

void CopyResultCustomView::close() {
  if (showNode()) showNode()->removeFromParent();
}

void CopyResultCustomView::newCopyNameData(const ServerSendFubenResult& info, CopyResultData::Rows& rows) {
  const std::string name = getString(109773, fubensReader::getFubenNameById(info.num10));  // dungeon: %s
  rows.push_back(textRow(180, name, PVUI::COLOR_WHITE_F3));
}

void CopyResultCustomView::newPassCopyTimeData(const ServerSendFubenResult& info,
                                               CopyResultData::Rows& rows) {
  // Splits seconds into minutes and seconds: 154 gives 2 and 34.
  rows.push_back(textRow(140, getString(109774, info.num5 / 60, info.num5 % 60)));  // time taken
}

void CopyResultCustomView::newCopyReward(const ServerSendFubenResult& info, CopyResultData::Rows& rows) {
  rows.push_back(textRow(100, getString(109775)));  // rewards
  rows.push_back({[items = CopyUtil::getAllRewards(info)] {
    const Ptr list = newRewardList(items);
    // Starting half the list's width left of the plate's middle centres the list.
    list->setPosition(passBgCenterX - REWARDS_WIDTH / 2, 22);
    return list;
  }});
}

void CopyResultCustomView::fill() {
  setName("copy_custom_result");
  ui.get("plate")->addChild(rows_);
  ui.setVisible("hint", !data_->isNoAutoHide);
}

void CopyResultCustomView::updateByInfo(const ServerSendFubenResult& info) {
  // The old rows go first, so a second result replaces them instead of piling up. Without a row
  // function the plate stays empty.
  rows_->removeAllChildren();
  if (!data_->getCustomNodeData) return;
  for (const CopyResultData::Row& row : data_->getCustomNodeData(info))
    rows_->addChild(row.creator(), row.zorder);
}

void CopyResultCustomView::onMaskTapped() {
  if (!data_->isNoAutoHide) removeFromParent();
}

void CopyResultCustomView::entered() { showNode() = this; }
void CopyResultCustomView::exited() { showNode() = nullptr; }
