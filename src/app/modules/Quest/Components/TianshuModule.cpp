/*
 * Builds a strip of books that can be dragged sideways and, below a chosen one, the list of its
 * chapters. A tap on a book goes to `updateTask`, which moves the mark and rebuilds the list from
 * the quest cache. Touches on the strip go through `onDrag` to `dragTo`, and on release a timer
 * brings the nearest book to the centre. Dragging and centring don't change the chosen kind.
 */
#include "app/modules/Quest/Components/TianshuModule.h"

#include <algorithm>
#include <cmath>

#include "app/common/Lang.h"
#include "app/common/LanguageReader.h"
#include "app/common/langReader.h"
#include "app/gamebase/item/ItemDetails.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Quest/Components/QuestPanel.h"
#include "app/modules/Quest/Components/TianshuItemModule.h"
#include "app/modules/Quest/QuestCache.h"
#include "config/Items.h"
#include "engine/widgets/ScrollView.h"

using Define::ETianShuType;
using Define::number;

namespace {

constexpr double FIRST_X = 150, ITEM_STEP = 225, ITEM_Y = 300;
constexpr double FIRST_ITEM_MAX_X = 200, LAST_ITEM_MIN_X = 550;
constexpr double MIN_DRAG_STEP = 2, MAX_DRAG_STEP = 20, CENTRING_STEP = 5;
constexpr double CHAPTER_HEIGHT = 260;
constexpr pv::Size REWARD_SIZE{102, 102};

// A chapter can be executed only while the cache finds its quest by id; for others a tip says that
// the task is already completed.
void tapChapter(int qid) {
  if (Cache::questCache().getTarceTaskWithQID(qid)) return executeQuestAndClose(qid);
  MsgManager::showRollTipsMsg("当前任务已经完成");
}

/// The first item among the awards.
void fillReward(const Layout& row, const QuestRow& quest) {
  const auto award = std::ranges::find_if(quest.awards, [](const Cost& each) {
    return each.type == Define::EAwardType::qatItem && each.id != 0;
  });
  // Null if no award qualifies or if the item's id has no configuration. Either way the icon, its
  // panel and its button are hidden together.
  const ItemRow* item = award == quest.awards.end() ? nullptr : srditemReader::getItemConfig(award->id);
  for (const char* part : {"itemIcon", "itemPanel", "itemBtn"}) row.setVisible(part, item != nullptr);
  if (!item) return;
  row.setPicture("itemIcon", ResDefine::getItemPath(item->icon));
  row.get("itemIcon")->setContentSize(REWARD_SIZE);
  row.onTap("itemBtn", [itemId = award->id] { PVUI::showItemPreview(itemId); });
}

/// `number` counts from 1. Odd and even chapters stand on opposite sides.
Layout newChapter(const QuestRow& quest, int number) {
  const Layout row = Layout::load(number % 2 == 1 ? ResDefine::TIANSHU_LAYOUT_PATH_TIANSHURIGHTITEM
                                                  : ResDefine::TIANSHU_LAYOUT_PATH_TIANSHULEFTITEM);
  row.root()->setName("chapter_" + std::to_string(number));
  row.setText("Once_text_BigTip",
              Lang::ClientTexts("task_tianshu_zhangjie", langReader::getChineseNumString(number)));
  row.setText("Once_text_smallTip", LanguageReader::getTaskNameLanguage(quest.name).desc);
  row.onTap("tianshu_img_fontBg", [qid = quest.id] { tapChapter(qid); });
  fillReward(row, quest);
  return row;
}

}  // namespace

TianshuModule::TianshuModule() : Component(ResDefine::TIANSHU_LAYOUT_PATH_TIANSHULAYER) {}

void TianshuModule::setUp() {
  ui.centre();
  ui.onTap("tianshu_btn_close", closeQuestModule);

  const auto area = ui.get("touchPanel");
  const auto strip = PVUI::newTouchLayer(
      {.x = area->getPositionX(),
       .y = area->getPositionY(),
       .width = area->getContentSize().width,
       .height = area->getContentSize().height,
       .notBound = true,
       .onTouch = [this](pv::Point point, PVUI::LayerTouch phase) { onDrag(point.x, phase); }});
  area->getParent()->addChild(strip);
  for (int kind = number(ETianShuType::tsQian); kind <= number(ETianShuType::qtXia); ++kind) {
    const auto& item =
        items_.emplace_back(pv::make<TianshuItemModule>(kind, [this, kind] { updateTask(kind); }));
    item->setPositionY(ITEM_Y);
    // Kind 1 starts at 150, kind 2 at 375, which is the strip's centre, and kind 8 at 1725.
    item->setItemPosition(FIRST_X + ITEM_STEP * (kind - 1));
    strip->addChild(item);
  }
  // Needs the finished `items_`, since it marks the book by index.
  updateTask(number(ETianShuType::tsFuo));  // the one at the centre
}

void TianshuModule::updateTask(int kind) {
  // Choosing the listed kind again keeps the list and its scroll position.
  if (kind == listedKind_) return;
  // `listedKind_` is 0 until the first choice, when there is no mark to remove.
  if (listedKind_ != 0) items_[listedKind_ - 1]->setSelect(false);
  items_[kind - 1]->setSelect(true);
  listedKind_ = kind;

  const auto chapters = Cache::questCache().getPlayTianShuQuest(kind);
  const auto list = ui.get<pv::ScrollView>("scrollView");
  list->removeAllChildren();
  list->setInnerContainerSize(
      {list->getContentSize().width, CHAPTER_HEIGHT * static_cast<double>(chapters.size())});
  list->jumpToTop();
  int count = 0;
  for (const QuestRow* quest : chapters) {
    const Layout row = newChapter(*quest, ++count);
    // For three chapters with an inner height of 780, the rows stand at 520, 260 and 0.
    row.placeAt({0, list->getInnerContainerSize().height - CHAPTER_HEIGHT * count});
    list->addChild(row.root());
  }
  ui.setVisible("no_chapters", chapters.empty());
  // Tells a kind that has configured quests from one that has none, whatever the player has
  // reached.
  const bool isWritten = !QuestReader::getTianShuListWithType(kind).empty();
  ui.setVisible("not_yet", isWritten);
  ui.setVisible("unwritten", !isWritten);
}

// The carousel

void TianshuModule::onDrag(double x, PVUI::LayerTouch phase) {
  // A new touch stops the centring, which would otherwise pull the books against the finger.
  if (phase == PVUI::LayerTouch::Began) {
    dragStart_ = x;
    return centring_.stop();
  }
  dragTo(x);
  if (phase == PVUI::LayerTouch::Moved) return;
  // Reached on any phase other than `Began` and `Moved`, so a drag that ends in another way is
  // centred too.
  dragStart_.reset();
  centreNearestItem();
}

void TianshuModule::dragTo(double x) {
  if (!dragStart_) dragStart_ = x;
  // Returns without moving `dragStart_`, so that slow movements add up until they reach 2.
  if (std::abs(x - *dragStart_) < MIN_DRAG_STEP) return;
  // Whole steps keep the positions whole, which the centring relies on to end at exactly 0. A jump
  // of 35 moves the books by 20, and the rest is dropped because `dragStart_` then becomes `x`.
  const double step = std::floor(std::clamp(x - *dragStart_, -MAX_DRAG_STEP, MAX_DRAG_STEP));
  // Limits the step at both ends. With the last book at 560, a step of -20 becomes -10; with the
  // first at 190, a step of 20 becomes 10.
  moveItems(step < 0 ? std::max(step, LAST_ITEM_MIN_X - items_.back()->getPositionX())
                     : std::min(step, FIRST_ITEM_MAX_X - items_.front()->getPositionX()));
  dragStart_ = x;
}

void TianshuModule::moveItems(double by) {
  for (const auto& item : items_) item->setItemPosition(item->getPositionX() + by);
}

void TianshuModule::centreNearestItem() {
  const auto offsetOf = [](const auto& item) {
    return item->getPositionX() - TianshuItemModule::STRIP_CENTRE;
  };
  // Of two equally near books the earlier one wins. The plain pointer stays valid because `items_`
  // owns the book and changes only in `setUp`.
  const TianshuItemModule* nearest =
      std::ranges::min_element(items_, {}, [&](const auto& item) { return std::abs(offsetOf(item)); })->get();
  centring_ = schedule(
      [this, nearest, offsetOf] {
        // An offset of 12 shrinks by 5, 5 and 2. The last step equals the remaining offset, so the
        // comparison below meets 0 and stops the timer.
        moveItems(-std::clamp(offsetOf(nearest), -CENTRING_STEP, CENTRING_STEP));
        if (offsetOf(nearest) == 0) centring_.stop();
      },
      0);
}
