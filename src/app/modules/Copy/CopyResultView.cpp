/*
 * Shows the score of a finished run on a single shared panel, with a layout that depends on the
 * dungeon's kind in num7. showResult opens the panel if none is open, and updateByInfo then fills
 * in the record lines, the gains and the items. entered and exited maintain the pointer to the
 * open panel and tell the task dialog when the full screen state begins and ends. A tap closes the
 * panel and may lead on to the tower's rewards or the elite entrance.
 */
#include "app/modules/Copy/CopyResultView.h"

#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/extends/Particle.h"
#include "app/gamebase/pvui/public/MoneyText.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Copy/CopyEvents.h"
#include "app/modules/Copy/CopyUtil.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/TaskDialog/TaskDialogEvents.h"
#include "config/Dungeons.h"

using Define::ECopyType;
using EventDispatcher::dispatchEvent;
using langReader::getString;

namespace {

constexpr int ELITE_ENTRANCE_LEVEL = 50;

struct ShownResult {
  CopyResultView* showNode = nullptr;
};

CopyResultView*& showNode() { return pv::moduleState<ShownResult>().showNode; }

}  // namespace

void CopyResultView::showResult(const Protos::ServerSendFubenResult& info) {
  if (!showNode()) LayerManager::add2TopLayer(pv::make<CopyResultView>());
  // Relies on entered having run while the panel was added, since that is what sets the pointer.
  showNode()->updateByInfo(info);
}

void CopyResultView::close() {
  if (showNode()) showNode()->removeFromParent();
}

void CopyResultView::fill() {
  setName("copy_result");
  const Layout lines = Layout::load("0_UIEdit/copy_result.layout");
  lines.placeAt({0, 0});
  ui.get("plate")->addChild(lines.root());
}

void CopyResultView::entered() {
  showNode() = this;
  dispatchEvent(EventType::TASK_DIALOG_FULL_SCREEN_CHANGE, {true});
}

void CopyResultView::exited() {
  showNode() = nullptr;
  dispatchEvent(EventType::TASK_DIALOG_FULL_SCREEN_CHANGE, {false});
}

void CopyResultView::updateByInfo(const Protos::ServerSendFubenResult& info) {
  const ECopyType kind{info.num7};
  // Set before showLines, which reads it to choose the texts and the tip's place.
  isElite_ = kind == ECopyType::ECopyEliteCopy;
  if (kind == ECopyType::ECopyTower) showTowerButton();
  showLines(info);

  const bool hasNoGold = kind == ECopyType::ECopyTower || kind == ECopyType::ECopyDefense;
  const auto gains = UIPublic::createExpCoin({.isHideCoin = hasNoGold});
  gains->updateByInfo({.exp = info.num4, .money = info.num6});
  // An elite run gets no gains row, because getAllRewards already lists its experience and gold
  // among the items. Other kinds show them in the row, so their items come from the reward text
  // alone.
  ui.setChild("gains", isElite_ ? nullptr : gains);
  const auto items =
      newRewardList(isElite_ ? CopyUtil::getAllRewards(info) : CopyUtil::parseRewards(info.str1));
  ui.setChild("items", items);
  // Gains and items are centred, or begin at the left where lines of text stand above them.
  const bool isCentred = !isElite_ && !hasNoGold;
  // Only kinds that are neither elite, tower nor defense are centred. Anchor and position change
  // together: 0.5 with a point 103 left of the plate's middle, or 0 with the left edge.
  for (const Ptr& row : {Ptr(gains), items}) {
    row->setAnchorPoint({isCentred ? 0.5 : 0, row->getAnchorPoint().y});
    row->setPositionX(isCentred ? PLATE.width / 2 - 103 : 0);
  }
}

void CopyResultView::showLines(const Protos::ServerSendFubenResult& info) {
  // Both strings stay empty for the remaining kinds, which also clears lines left by an earlier
  // result on the same panel.
  std::string record, best;
  if (ECopyType{info.num7} == ECopyType::ECopyTower) {
    record = getString(112030, info.num2);  // floors in this run
    best = getString(112031, info.num3);    // most floors
  } else if (ECopyType{info.num7} == ECopyType::ECopyDefense) {
    record = getString(109530, info.num2);  // waves in this run
    best = getString(109531, info.num3);    // most waves
  } else if (isElite_) {
    // Time comes in seconds: 125 is shown as 2 and 5.
    record = getString(109774, info.num5 / 60, info.num5 % 60);  // time taken
    best = getString(109775);                                    // rewards
  }
  ui.setText("record", record);
  ui.setText("best", best);
  // Without a record of the run the gains move up into its place.
  ui.get("gains")->setPositionY(record.empty() ? 128 : 102);

  const auto tip = ui.get("tip");
  // For an elite run the tip is always visible and carries the dungeon's name, in line with the
  // record text. For other kinds it announces a new record, centred, and appears only when num1 is
  // at least 1.
  tip->setVisible(isElite_ || info.num1 >= 1);
  tip->setAnchorPoint(isElite_ ? PVUI::POINT_LEFT_CENTER : PVUI::POINT_CENTER);
  tip->setPositionX(isElite_ ? ui.get("record")->getPosition().x : PLATE.width / 2);
  ui.setText("tip", isElite_ ? getString(109773, fubensReader::getFubenNameById(info.num10))  // its name
                             : getString(112029));                                            // a new record
}

void CopyResultView::showTowerButton() {
  // exchange returns the old value, so the first call passes and later updates of the same panel
  // do not add a second button.
  if (std::exchange(hasTowerButton_, true)) return;
  // The button runs the same handler as a tap on the mask, so either way the panel closes and the
  // tower's reward window opens. The tap hint is hidden in its favour.
  const auto button = PVUI::newButton({.text = getString(112033),  // the tower's rewards
                                       .isOrangeStyle = true,
                                       .style = {.normal = {.label = {.size = 22}}},
                                       .onClick = [this] { onMaskTapped(); }});
  ui.setChild("tower", button);
  PVUI::newParticleSquare({.node = button});
  ui.setVisible("hint", false);
}

void CopyResultView::onMaskTapped() {
  removeFromParent();
  if (hasTowerButton_) dispatchEvent(EventType::MAGIC_TOWER_OPEN_REWARD_WINDOW);
  // Below level 50 the panel just closes; from 50 on the elite entrance opens again.
  if (isElite_ && Cache::playerCache().getLevel() >= ELITE_ENTRANCE_LEVEL)
    dispatchEvent(EventType::SHOW_COPY_ENTRANCE, {.copyType = ECopyType::ECopyEliteCopy, .isShow = true});
}
