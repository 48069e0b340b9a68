/*
 * Shows a dialog with the ways to get more, one row each with icon, name, stars and a button.
 * `show` collects the entries, builds the window and remembers it in the module state, where
 * `close` finds it. The entries are a snapshot: the player's level and the state of the task are
 * read once at opening, and a later change shows only when the dialog is opened again.
 */
#include "app/modules/Player/SweetDegree/SweetDegressNotEnoughView.h"

#include <algorithm>

#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Box.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/TileList.h"
#include "app/gamebase/pvui/basic/Window.h"
#include "app/gamebase/pvui/other/ArrayProgressBar.h"
#include "app/gamebase/pvui/public/GameButton.h"
#include "app/gamebase/queries/MarryQueries.h"
#include "app/gamedefine/client/ResType.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ModuleManager.h"
#include "app/managers/ResManager.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/Quest/QuestEvents.h"
#include "app/modules/ToolTip/ToolTipEvents.h"
#include "config/Features.h"

using EventDispatcher::dispatchEvent;

namespace SweetDegressNotEnoughView {
namespace {

constexpr double WIDTH = 435, HEIGHT = 364, ROW_WIDTH = 411, ROW_HEIGHT = 120;
constexpr pv::Insets BORDERS{10, 10, 10, 10};
constexpr int FLOWER = 30430003;

struct State {
  // Weak, so that this state does not keep a removed window alive. Once the window is gone, `lock`
  // gives null.
  std::weak_ptr<pv::Node> dialog;
};

struct Entry {
  std::string name, icon;
  int star = 0;
  std::string openName = {};  // the feature that must be open
  bool isHideBtn = false;     // it is done
  void (*onClick)() = nullptr;
  bool operator==(const Entry&) const = default;
};

void giveFlowers() {
  closeModule(ModuleType::PLAYER);
  dispatchEvent(EventType::FLOWER_OPEN_GIVE_EVENT, {});
}

void goToLoverHeartTask() {
  closeModule(ModuleType::PLAYER);
  // The task's id is asked for at the tap and not when the list is built, so it is the current
  // one.
  dispatchEvent(EventType::TASK_TRACE_CLICK,
                {.taskId = featureQueries<MarryQueries>().getLoverHeartTaskId()});
}

std::vector<Entry> openEntries() {
  std::vector<Entry> entries = {{.name = langReader::getString(206066),  // give flowers
                                 .icon = ResManager::getItemIcon(FLOWER),
                                 .star = 4,
                                 .onClick = giveFlowers},
                                {.name = langReader::getString(206067),  // the lovers' task
                                 .icon = ResManager::getFunctionIcon("small_map_everyday").icon,
                                 .star = 5,
                                 .isHideBtn = featureQueries<MarryQueries>().isTaskHadCompleted(),
                                 .onClick = goToLoverHeartTask}};
  // Sorts open entries before finished ones, and within each group those with more stars first.
  // While the task is open, its pair (false, -5) comes before the flowers' (false, -4). Once it is
  // done, (true, -5) falls behind them.
  std::ranges::sort(entries, {}, [](const Entry& entry) { return std::pair(entry.isHideBtn, -entry.star); });
  // An entry stays if the player's level equals the required one or is above it.
  std::erase_if(entries, [](const Entry& entry) {
    return Cache::playerCache().getLevel() < GuideConfig::getLevel(entry.openName);
  });
  return entries;
}

class Row : public pv::Widget {
 public:
  // Makes the nodes without any data, which `setState` fills in afterwards.
  void build() override {
    setContentSize({ROW_WIDTH, ROW_HEIGHT});
    addChild(PVUI::newImage({.width = ROW_WIDTH,
                             .height = ROW_HEIGHT,
                             .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                             .style = PVUI::uiSkin(UIType::WINDOW, "border_frame22", BORDERS)}));
    icon_ = PVUI::newImage({.width = 60, .height = 60});
    name_ = PVUI::newLabel({.y = 38, .style = {.size = 24}});
    stars_ = UIPublic::newArrayProgressBar({.margin = 0, .starNum = 5});
    const auto column = pv::make<pv::Widget>();
    // The column is as wide as the stars, so they have to be made before it.
    column->setContentSize({stars_->getContentSize().width, 70});
    column->addChild(name_);
    column->addChild(stars_);
    action_ = UIPublic::newGetButton({.text = langReader::getString(206065),  // go
                                      .src = ResManager::getRes(ResType::PUBLIC, "text_word_done"),
                                      .onClick = [this] { go(); }});
    // The box arranges its children in the order they are added: icon, then name with stars, then
    // button.
    const auto box = PVUI::newHBox(PVUI::centeredRow(10, ROW_WIDTH / 2, ROW_HEIGHT / 2, PVUI::POINT_CENTER));
    box->addChild(icon_);
    box->addChild(column);
    box->addChild(action_);
    addChild(box);
  }

  void setState(const Entry& entry) {
    onClick_ = entry.onClick;
    // For a finished entry the button gives way to the "done" picture from `build`.
    action_->setIsGet(entry.isHideBtn);
    stars_->setBrightPercent(entry.star);
    name_->setString(entry.name);
    icon_->setSource(entry.icon);
  }

 private:
  // `onClick_` is null until `setState` has run, so a row needs its entry before it can be tapped.
  // `close` takes the dialog away with this row in it, so it comes last and nothing may use the
  // row after it.
  void go() {
    onClick_();
    close();
  }

  std::shared_ptr<PVUI::Image> icon_;
  std::shared_ptr<PVUI::Label> name_;
  std::shared_ptr<UIPublic::ArrayProgressBar> stars_;
  std::shared_ptr<UIPublic::GetButton> action_;
  void (*onClick_)() = nullptr;
};

pv::Node::Ptr newDialog(const std::vector<Entry>& entries) {
  // Shared by the band and its caption, so that the text lies on the band.
  constexpr double HEADER_Y = 296;
  const auto window = PVUI::newWindow({.width = WIDTH,
                                       .height = HEIGHT,
                                       .title = langReader::getString(108950),  // notice
                                       .titleLayout = PVUI::WinTitleLayout::CENTER,
                                       .blackScreen = true,
                                       .onClose = [] { close(); }});
  window->setName("sweet_degree");
  window->addChild(PVUI::newImage(
      {.x = WIDTH / 2,
       .y = HEADER_Y,
       .width = 413,
       .height = 38,
       .style = {.src = ResManager::getRes(ResType::COPY, "magic_tower_sweep_bg"), .scale9Rect = BORDERS}}));
  window->addChild(PVUI::newLabel({.x = WIDTH / 2,
                                   .y = HEADER_Y,
                                   .anchorPoint = PVUI::POINT_CENTER,
                                   .text = langReader::getString(206064),  // how to get more
                                   .style = {.size = 20, .color = pv::parseColor("#8aed4e")}}));
  // The x centres the rows in the window: (435 - 411) / 2 leaves 12 on either side.
  window->addChild(PVUI::newTileList<Entry>({.x = (WIDTH - ROW_WIDTH) / 2,
                                             .height = 275,
                                             .colCount = 1,
                                             .itemColGap = 6,
                                             .itemTemplate = [] { return pv::make<Row>(); },
                                             .dataProvider = entries}));
  return window;
}

}  // namespace

void show() {
  auto& dialog = pv::moduleState<State>().dialog;
  // A window that still exists but is no longer on the stage does not count as open. If it is
  // open, a second call leaves it as it is.
  if (const auto open = dialog.lock(); open && open->isRunning()) return;
  const auto entries = openEntries();
  // If the player's level rules out each entry, no empty dialog appears.
  if (entries.empty()) return;
  const auto window = newDialog(entries);
  // The state holds the window only weakly, so the local `window` keeps it alive until
  // `showWindow` has taken it.
  dialog = window;
  ModuleManager::showWindow(window, LayerManager::layers().topLayer);
}

void close() {
  // The state is cleared before the window is removed, so a further `close` during the removal
  // finds nothing to do. Without an open dialog the call has no effect.
  if (const auto open = std::exchange(pv::moduleState<State>().dialog, {}).lock()) open->removeFromParent();
}

}  // namespace SweetDegressNotEnoughView
