/*
 * Builds the entrance window: the number of challenges left, a button to buy more, and a scrolling
 * row of cards from the dungeon table. The view keeps no figures of its own but reads them from
 * the caches, and it reaches the controller only through events. COPY_GOLDCOPY_INFO makes it read
 * the count again, whereas the cards keep the state they had when the window was built.
 */
#include "app/modules/Copy/CopyEntrance/Gold/GoldCopyEntranceModule.h"

#include "app/gamebase/item/ItemDisplayComponents.h"
#include "app/gamebase/pvui/public/ShowEntity.h"
#include "app/gamedefine/server/RuleDef.h"
#include "app/managers/AlertManager.h"
#include "app/managers/LayerManager.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Copy/CopyCache.h"
#include "app/modules/Copy/CopyEntrance/EntranceWindow.h"
#include "app/modules/Player/PlayerCache.h"
#include "config/Dungeons.h"
#include "engine/widgets/ScrollView.h"

using EventDispatcher::dispatchEvent;
using langReader::getString;

namespace {

// Marks a dungeon that is closed to everyone. newCard tests for it apart from the player's level,
// so such a card never shows the required level.
constexpr int NOT_OPEN = 999;  // as a dungeon's level
// The width is also the distance between cards, so they stand side by side without a gap.
constexpr pv::Size CARD{290, 500};

struct CardLook {
  const char* color;
  int modelId;
};
// Handed out by position in the row and not by dungeon id. They repeat, so a fourth card looks
// like the first.
constexpr CardLook CARD_LOOKS[] = {{"#43b2ff", 570029}, {"#f889ff", 570030}, {"#ffca28", 570031}};

Layout newCard(const DungeonRow& row, const CardLook& look) {
  const Layout card = Layout::load("0_UIEdit/copy_gold_card.layout");
  card.root()->setName(formatText("card_%d", row.id));
  card.setText("name", row.name);
  card.setColor("name", PVUI::htmlColor2Rgb(look.color));
  card.setChild("boss", UIPublic::newShowEntity({.modelId = look.modelId, .scale = 1, .isNotTouch = true}));
  card.setText("caption", getString(110801));  // drops
  card.setChild("rewards", newItemRow(row.rewards, {.gap = 24, .most = 2}));

  // The two flags make just one of the three states visible. For a player of level 30, a dungeon
  // from level 20 shows the enter button, one from level 40 the lock, and one with NOT_OPEN the
  // notice.
  const bool isOpen = row.minLevel != NOT_OPEN;
  const bool mayEnter = isOpen && Cache::playerCache().getLevel() >= row.minLevel;
  card.setVisible("enter", mayEnter);
  card.setVisible("lock", isOpen && !mayEnter);
  card.setVisible("notOpen", !isOpen);
  card.setText("enter", getString(110802));                   // enter
  card.setText("lockText", getString(110803, row.minLevel));  // from level %d
  card.setColor("lockText", PVUI::getColorType("text_title2"));
  card.setText("notOpen", getString(110804));  // not open yet
  card.setColor("notOpen", PVUI::getColorType("text_normal1"));
  // The id is copied into the handler, which runs long after the reference to the row has gone out
  // of scope.
  card.onTap("enter", [code = row.id] { dispatchEvent(EventType::COPY_ENTER_GOLDCOPY, {code}); });
  return card;
}

}  // namespace

GoldCopyEntranceModule::GoldCopyEntranceModule() { setLayer(LayerManager::layers().windowLayer); }

pv::Node::Ptr GoldCopyEntranceModule::_initRealView(const std::any&) {
  ui_ = Layout::load("0_UIEdit/copy_gold_entrance.layout");
  ui_.placeAt({0, 0});
  ui_.setText("description", getString(110805));   // beat the toads that guard the silver
  ui_.setText("countCaption", getString(110806));  // challenges left
  for (const char* label : {"description", "countCaption"})
    ui_.setColor(label, PVUI::getColorType("text_normal1"));
  ui_.onTap("add", [this] { askToBuy(); });
  // Fills in the count for the first time, which needs ui_ to be loaded. From then on the event
  // repeats the call.
  showCount();
  listen(EventType::COPY_GOLDCOPY_INFO, &GoldCopyEntranceModule::showCount);

  const auto rows = CopyConfig::getInfoByCopyType(static_cast<int>(Define::ECopyType::ECopyGold));
  const auto cards = ui_.get<pv::ScrollView>("cards");
  cards->setDirection(pv::ScrollView::Horizontal);
  // The inner width has to span all cards, or the last ones could not be scrolled to: three cards
  // need 870.
  cards->setInnerContainerSize({CARD.width * static_cast<double>(rows.size()), CARD.height});
  for (std::size_t i = 0; i < rows.size(); ++i) {
    const Layout card = newCard(*rows[i], CARD_LOOKS[i % std::size(CARD_LOOKS)]);
    card.placeAt({CARD.width * static_cast<double>(i), 0});
    cards->addChild(card.root());
  }

  const auto window = newEntranceWindow(110800);  // silver dungeon
  window->setName("gold_entrance");
  window->addChild(ui_.root());
  return window;
}

void GoldCopyEntranceModule::showCount() {
  ui_.setText("count", Cache::copyCache().goldCopyCache.getChallengeTimes());
}

void GoldCopyEntranceModule::askToBuy() {
  // The conditions are tested before anything is offered. Each one that fails shows its own tip
  // and ends the method, so the dialog opens only for a player who has the VIP level and a
  // purchase left.
  if (Cache::playerCache().getPlayerVip() < Define::GOLD_COPY_VIP)
    return MsgManager::showRollTipsMsg(getString(110807, Define::GOLD_COPY_VIP));  // only from VIP %d
  if (Cache::copyCache().goldCopyCache.getHasBuyTime() >= GoldCopyCache::MAX_PURCHASES)
    return MsgManager::showRollTipsMsg(getString(110808));  // bought already
  // Opening the dialog changes nothing yet. Yes sends COPY_BUYGOLD_TIME, on which
  // GoldCopyEntranceController asks the server, and the count shown stays as it is until new info
  // arrives.
  AlertManager::showDefault(
      {.title = getString(2080092),                                 // buy more
       .contentText = getString(110809, Define::GOLD_COPY_INGOTS),  // buy one for %d ingots?
       .yesText = getString(2080062),                               // buy
       .noText = getString(2080063),                                // cancel
       .onYes = owned([] { dispatchEvent(EventType::COPY_BUYGOLD_TIME); })});
}
