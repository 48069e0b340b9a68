/*
 * Shows the rewards of a sweep pass by pass, driven by callbacks. build() prepares the list with a
 * first, still empty pass; notityRewardStart then stores the record and hands its first drop to
 * the current PassItem. Once that item has shown its last cell, its callback leads to
 * showNextPass, which adds the next pass or, after the last drop, the end item with the buttons.
 * While a record is shown, current_ is the pass being filled and pass_ is its number. sweepAgain
 * has to run before the next record, since it renews both.
 */
#include "app/gamebase/pvui/public/PublicSweepWindows.h"

#include "app/common/langReader.h"
#include "app/gamebase/item/ItemCellReward.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/mvc/Layout.h"
#include "app/gamebase/pvui/basic/MaskLayer.h"
#include "app/gamebase/pvui/basic/Window.h"
#include "app/gamebase/pvui/extends/AdaptList.h"
#include "app/gamebase/pvui/public/GameButton.h"
#include "app/gamebase/pvui/public/GlobalUtilUI.h"
#include "app/gamebase/pvui/public/MoneyText.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Copy/CopyEvents.h"
#include "engine/scene/Action.h"

using EventDispatcher::dispatchEvent;
using langReader::getString;
using namespace pv;

namespace UIPublic {
namespace {

constexpr Size PASS_ITEM{387, 140}, LIST{386, 426};
constexpr double END_EFFECT_HEIGHT = 234, BUTTONS_SECONDS = 0.5;
constexpr double DOT_SECONDS = 0.5, POP_SECONDS = 0.25;
constexpr int DOT_CHANGES = 10;
constexpr double CELL_STEP = ITEM_CELL_DEFAULT_SIZE + 8;

/// Plays its opening once, and then loops.
Node::Ptr newCompletionEffect(double x) {
  const auto effect = [](const char* name) {
    return ResManager::getResSub(ResType::COPY, "copySweep", name);
  };
  const auto holder = make<Node>();
  holder->setPosition(x, END_EFFECT_HEIGHT);
  // The looping effect is created first and hidden, so that the end callback of the opening has a
  // node to reveal.
  const auto loop = GlobalUtil::playEffect({.father = holder, .src = {effect("ui_sdwc2")}, .isLoop = true});
  loop->setVisible(false);
  GlobalUtil::playEffect({.father = holder,
                          .src = {effect("ui_sdwc1")},
                          .endCallback = loop->owned([&shown = *loop] { shown.setVisible(true); })});
  return holder;
}

}  // namespace

/// One pass: its number, with running dots until its rewards come.
class SweepWind::PassItem : public Node {
 public:
  explicit PassItem(int number) : text_(getString(109706, number)) {}  // pass %d

  void build() override {
    setContentSize(PASS_ITEM);
    ui_.placeAt({0, 0});
    addChild(ui_.root());
    ui_.setColor("label", PVUI::getColorType("text_title1"));
    ui_.setText("label", text_ + ".");
    // The label starts with one dot. The counter is raised before the remainder is taken, so the
    // next texts have two, three and then one dot again.
    dots_ = schedule([this] { ui_.setText("label", text_ + std::string(++changes_ % 3 + 1, '.')); },
                     DOT_SECONDS, DOT_CHANGES);
  }

  void stopLabel() {
    dots_.stop();
    ui_.setText("label", text_);
  }

  /// Does nothing for a second drop, or for one without rewards.
  void show(const Proto::Game::SSweepDrop& drop, std::function<void()> onShown) {
    stopLabel();
    if (!rewards_.empty() || drop.rewards.empty()) return;
    rewards_ = drop.rewards;
    onShown_ = std::move(onShown);
    const double length = CELL_STEP * static_cast<double>(rewards_.size());
    // Shrinks the row only when it is too wide: cells that need 774 pixels are scaled by 387 / 774
    // = 0.5, while a shorter row keeps scale 1.
    ui_.get("cells")->setScale(std::min(1.0, PASS_ITEM.width / length));
    popNext();
  }

  // Both ways to finish a pass end here: popNext calls it after the last cell, and
  // stopRewardAction calls it early. Before any rewards have come it finds no cells and no
  // callback, and so changes nothing.
  void showAll() {
    pop_.stop();
    while (cells_.size() < rewards_.size()) addCell();
    for (const Ptr& cell : cells_) {
      // A cell may still be shrinking from 1.5, so its action is stopped before the final scale is
      // set.
      cell->stopAllActions();
      cell->setScale(1);
    }
    // The callback is taken out before it is called, so a second call of showAll on this pass
    // cannot advance the window twice.
    if (const auto onShown = std::exchange(onShown_, nullptr)) onShown();
  }

 private:
  void exited() override { stopLabel(); }

  // Adds one cell per call and schedules the next call. The extra call after the last cell leaves
  // that cell time to shrink: three rewards appear at 0, 0.25 and 0.5 seconds, and the pass ends
  // at 0.75.
  void popNext() {
    if (cells_.size() == rewards_.size()) return showAll();
    addCell();
    cells_.back()->setScale(1.5);
    cells_.back()->runAction(Act::ease(Act::scaleTo(POP_SECONDS, 1), Ease::easeIn(2)));
    pop_ = scheduleOnce(POP_SECONDS, [this] { popNext(); });
  }

  void addCell() {
    const auto& reward = rewards_[cells_.size()];
    // Centres the row around 0: three rewards get the places -1, 0 and 1, two get -0.5 and 0.5.
    // The size of cells_ serves as the index of the new cell, so it must be read before push_back.
    const double place = static_cast<double>(cells_.size()) - static_cast<double>(rewards_.size() - 1) / 2;
    const auto cell = newItemCellReward({.x = CELL_STEP * place});
    cell->setReward({.type = reward.type, .id = reward.code, .amount = reward.num});
    ui_.get("cells")->addChild(cell);
    cells_.push_back(cell);
  }

  Layout ui_ = Layout::load("0_UIEdit/copy_sweep_item.layout");
  std::string text_;
  std::size_t changes_ = 0;
  Timer dots_, pop_;
  std::vector<Proto::Public::SReward> rewards_;
  // Holds the cells for the first rewards, in the same order; its size is therefore the index of
  // the next reward to show.
  std::vector<Ptr> cells_;
  std::function<void()> onShown_;
};

void SweepWind::build() {
  // newAgainButton dereferences this text without a check, so it must have a value from here on.
  if (!params_.sweepText) params_.sweepText = getString(109735, params_.selectedSweepTimes);  // sweep %d more
  addChild(PVUI::newMaskLayer({.alpha = 0}));
  window_ = PVUI::newWindow({.width = params_.width,
                             .height = params_.height,
                             .title = params_.title.value_or(getString(112005)),  // result of the sweep
                             .titleLayout = PVUI::WinTitleLayout::CENTER,
                             .isBigInnerBorderFrame = true,
                             .onClose = [this] { askToClose(); }});
  window_->setName("sweep_result");
  addChild(window_);
  list_ = PVUI::newAdaptList({.x = 12,
                              .y = params_.height - 50 - LIST.height,
                              .width = LIST.width,
                              .height = LIST.height,
                              .autoHide = true,
                              .autoSize = true});
  window_->addChild(list_);
  sweepAgain();
}

void SweepWind::askToClose() const { dispatchEvent(EventType::COPY_SWEEP_CLOSE_PANEL, {record_.copyCode}); }

void SweepWind::addPass(int number) {
  // After sweepAgain has emptied the list, current_ still shares ownership of the old item, so
  // there is a live object to call.
  if (current_) current_->stopLabel();
  current_ = make<PassItem>(number);
  list_->addItemToLeft(current_);
}

void SweepWind::sweepAgain() {
  list_->removeAllItem();
  pass_ = 0;
  addPass(1);
  list_->jumpToBottom();
  if (endTip_) endTip_->setVisible(false);
}

void SweepWind::notityRewardStart(const Proto::Game::SSweepInfo& record) {
  // The record is copied because the later passes read it long after this call has returned.
  record_ = record;
  // Goes from 0 to 1, as sweepAgain and disposeSweepOver both leave 0 behind.
  ++pass_;
  if (!record_.drops.empty()) updateReward(record_.drops.front());
}

void SweepWind::updateReward(const Proto::Game::SSweepDrop& drop) {
  current_->show(drop, [this] { showNextPass(); });
}

// Completes one pass only. The callback then starts the next pass with its usual pace, so skipping
// three passes takes three calls.
void SweepWind::stopRewardAction() { current_->showAll(); }

void SweepWind::showNextPass() {
  // pass_ counts from 1 and the drops from 0. With three drops it becomes 2 and 3, which show
  // drops[1] and drops[2]; at 4 the sweep is over.
  if (++pass_ > std::ssize(record_.drops)) return disposeSweepOver();
  addPass(pass_);
  list_->scrollToBottom();
  updateReward(record_.drops[static_cast<std::size_t>(pass_ - 1)]);
}

void SweepWind::disposeSweepOver() {
  // Must come before newEndItem, whose button takes its text and number of passes from these
  // parameters.
  if (params_.overCall) {
    const SweepWindParams::Again again = params_.overCall();
    params_.selectedSweepTimes = again.times;
    params_.sweepText = again.text;
  }
  pass_ = 0;
  list_->addItemToLeft(newEndItem());
  list_->jumpToItem(current_);
}

Node::Ptr SweepWind::newEndItem() {
  const auto item = make<Node>();
  // The end item is 426 - 140 = 286 high, so that it fills the list together with the last pass,
  // to which disposeSweepOver jumps.
  item->setContentSize({PASS_ITEM.width, LIST.height - PASS_ITEM.height});
  item->addChild(newCompletionEffect(PASS_ITEM.width / 2));

  const auto buttons =
      PVUI::newHBox(PVUI::centeredRow(60, PASS_ITEM.width / 2, 10, PVUI::POINT_CENTER_BOTTOM));
  buttons->addChild(newOkButton({.onClick = [this] { askToClose(); }}));
  // Without a checkNextFunc the button for another sweep is always added.
  if (!params_.checkNextFunc || !params_.checkNextFunc(record_.copyCode)) buttons->addChild(newAgainButton());
  buttons->setVisible(false);
  item->addChild(buttons);
  item->scheduleOnce(BUTTONS_SECONDS, [buttons] { buttons->setVisible(true); });
  return item;
}

Node::Ptr SweepWind::newAgainButton() {
  // Reads the parameters and the record when clicked, not when the button is made.
  const auto ask = [this] {
    dispatchEvent(EventType::COPY_SWEEP_OVER_NOTITY,
                  {.time = params_.selectedSweepTimes, .copyCode = record_.copyCode});
  };
  const auto button = newDefaultButton({.text = *params_.sweepText, .isOrangeStyle = true, .onClick = ask});
  if (params_.getCostFunc) {
    const Size size = button->getContentSize();
    button->addChild(newMoneyText({.x = size.width / 2,
                                   .y = size.height + 6,
                                   .anchorPoint = PVUI::POINT_CENTER_BOTTOM,
                                   .unit = EPriceUnit{2},  // ingots
                                   .price = params_.getCostFunc(),
                                   .margin = 4,
                                   .style = {{.size = 20, .color = PVUI::getColorType("text_normal1")}}}));
  }
  return button;
}

void SweepWind::showEndTip() {
  // The effect is created once and kept. sweepAgain only hides it, and a later call makes the same
  // node visible again.
  if (!endTip_) window_->addChild(endTip_ = newCompletionEffect(params_.width / 2));
  endTip_->setVisible(true);
}

}  // namespace UIPublic
