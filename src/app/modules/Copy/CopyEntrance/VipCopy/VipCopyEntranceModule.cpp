/*
 * Joins the VIP dungeons of the table with the player's saved marks, sorts them, and builds a
 * scrolling row with a card for each. The view listens to no events, so the cards show the marks
 * and the VIP level as they were when the window was built. A tap on a card sends a request that
 * carries a callback, and it is this callback that closes the entrance, not the tap itself.
 */
#include "app/modules/Copy/CopyEntrance/VipCopy/VipCopyEntranceModule.h"

#include "app/gamebase/item/ItemDisplayComponents.h"
#include "app/gamebase/mvc/Layout.h"
#include "app/gamebase/pvui/public/BossNode.h"
#include "app/gamebase/pvui/public/Plates.h"
#include "app/gamebase/pvui/public/ShowEntity.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Copy/CopyCache.h"
#include "app/modules/Copy/CopyEntrance/EntranceWindow.h"
#include "app/modules/Player/PlayerCache.h"
#include "config/Dungeons.h"
#include "config/Monsters.h"
#include "engine/files/Json.h"
#include "engine/widgets/ScrollView.h"

using EventDispatcher::dispatchEvent;
using langReader::getString;

namespace {

constexpr auto KIND = Define::ECopyType::ECopyVipCopy;
constexpr double CARD_STEP = 293, CARD_HEIGHT = 566;

struct Boss {
  const DungeonRow* row = nullptr;
  double mark = 0;  // 0: not beaten
};

// Marks are matched to dungeons by position: the first row of the table takes element 1 of the
// saved list, the second takes element 2. bosses.size() is read before the new entry is added,
// which is why it is the row's index.
std::vector<Boss> sortedBosses() {
  const auto* record = Cache::copyCache().getPlayerCopyByType(KIND);
  // A player without a record and a text that cannot be decoded both give an empty Json, so the
  // loop needs no case of its own for them.
  const pv::Json progress = record ? jsonDecode(record->jsStr).value_or(pv::Json()) : pv::Json();
  std::vector<Boss> bosses;
  // The first element of the list is not used.
  for (const DungeonRow* row : CopyConfig::getInfoByCopyType(static_cast<int>(KIND)))
    bosses.push_back({row, progress["v_fs"].at(bosses.size() + 1)["v_fm"].toNumber()});
  // Has to wait until all marks are read, since sorting breaks the match by position. Marks of 3,
  // 0, 5, 0 give the order second, fourth, first, third: the sort is stable, so equal marks keep
  // the order of the table.
  std::ranges::stable_sort(bosses, {}, &Boss::mark);
  return bosses;
}

// The id serves as both code and copyMark. The callback captures nothing, so it does not depend on
// the card that was tapped.
void enter(int id) {
  const auto closeEntrance = [] {
    dispatchEvent(EventType::SHOW_COPY_ENTRANCE, {.copyType = KIND, .isShow = false});
  };
  dispatchEvent(EventType::VIP_COPY_ENTER_RES, {.code = id, .copyMark = id, .onSuccess = closeEntrance});
}

Layout newCard(const Boss& boss) {
  const DungeonRow& row = *boss.row;
  const Layout card = Layout::load("0_UIEdit/copy_vip_card.layout");
  card.root()->setName(formatText("card_%d", row.id));
  // A boss code without a monster row leaves out the figure and the title; the rest of the card is
  // still filled.
  if (const MonsterRow* monster = monstersReader::getMonstersConfig(row.bossCode)) {
    // The table gives the scale in percent, so 150 draws the model at 1.5.
    const auto base = UIPublic::newBossBg();
    base->addChild(UIPublic::newShowEntity(
        {.modelId = monster->modelId, .scale = monster->modelScale / 100.0, .isNotTouch = true}));
    card.setChild("boss", base);
    card.setChild("title", UIPublic::newChapterNode({.text = monster->name}));
  }
  card.setText("caption", getString(121005));  // rewards
  card.setColor("caption", PVUI::getColorType("text_title1"));
  card.setChild("rewards", newItemRow(row.rewards, {.gap = 20, .most = 3}));

  // The lock outranks the mark. With VIP 3, a dungeon from VIP 5 is locked even if it has a mark,
  // while one from VIP 3 is open at mark 0 and done at any other.
  const bool isLocked = row.vipLv > Cache::playerCache().getPlayerVip();
  card.setVisible("locked", isLocked);
  card.setVisible("open", !isLocked && boss.mark == 0);
  card.setVisible("done", !isLocked && boss.mark != 0);
  card.setText("lockText", getString(121002, row.vipLv));  // from VIP %d
  card.setColor("lockText", PVUI::getColorType("text_title2"));
  card.setText("once", getString(121010));   // can be beaten once
  card.setText("enter", getString(121004));  // challenge
  card.onTap("enter", [id = row.id] { enter(id); });
  return card;
}

}  // namespace

VipCopyEntranceModule::VipCopyEntranceModule() { setLayer(LayerManager::layers().windowLayer); }

pv::Node::Ptr VipCopyEntranceModule::_initRealView(const std::any&) {
  const std::vector<Boss> bosses = sortedBosses();
  const auto cards = pv::make<pv::ScrollView>();
  cards->setName("cards");
  cards->setDirection(pv::ScrollView::Horizontal);
  // Three cards are visible at a time, 879 wide. Five bosses make the inner width 1465, and the
  // rest is reached by scrolling.
  cards->setContentSize({3 * CARD_STEP, CARD_HEIGHT});
  cards->setInnerContainerSize({CARD_STEP * static_cast<double>(bosses.size()), CARD_HEIGHT});
  cards->setAnchorPoint(PVUI::POINT_LEFT_BOTTOM);
  cards->setPosition(16, 13);
  // The first card is set in by 3, so the cards stand at 3, 296, 589 and so on.
  for (double x = 3; const Boss& boss : bosses) {
    const Layout card = newCard(boss);
    card.placeAt({x, 0});
    cards->addChild(card.root());
    x += CARD_STEP;
  }

  const auto window = newEntranceWindow(121001);  // the VIP arena
  window->setName("vip_entrance");
  window->addChild(cards);
  return window;
}
