/*
 * Builds the window in which one of three carriages is booked. Each card looks up its carriage by
 * type and shows the model, name, rewards and price. A tap on its button asks for confirmation,
 * and only a yes reaches `book`, which raises the event with the partner's id and the type.
 * Nothing is changed here: the booking itself is left to whoever listens to that event.
 */
#include "app/common/langReader.h"
#include "app/gamebase/item/ItemCell.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/MsgManager.h"
#include "app/managers/ResManager.h"
#include "app/modules/Date/Components/DateUI.h"
#include "app/modules/Date/DateCache.h"
#include "app/modules/Date/DateEvents.h"
#include "app/modules/Date/DateUtil.h"
#include "app/modules/Map/EntityClass/CarriageEntity.h"
#include "config/Carriages.h"

using DateUtil::picture;
using namespace pv;
using langReader::getString;

namespace {

constexpr Size CARD{285, 548};
constexpr double CARD_STEP = 288;
constexpr int EXPERIENCE_ITEM = 30310006;

// Units count from 1, so unit 2 reads `names[1]`, the ingots. The index is not checked: a unit
// outside 1 to 3 would read beyond the table, and a new currency needs an entry here first.
std::string moneyName(int unit) {
  constexpr int names[] = {105529, 108055, 100203};  // coins, ingots, bound ingots
  return getString(names[unit - 1]);
}

void book(int type) {
  // The partner is looked up when the player confirms and not when the card is built, since the
  // cache may have changed while the window or the question was open.
  const auto& partner = Cache::dateCache().partner;
  if (!partner) return MsgManager::showRollTipsMsg(getString(2076097));  // there is no partner
  EventDispatcher::dispatchEvent(EventType::DATE_CHOOSE_CARRIAGE, {partner->toPlayer.entityId.id, type});
}

void askToBook(Node& card, int type) {
  // The row is dereferenced unchecked, so this may be called only for a type that has one. The
  // card's tap handler sees to that with `isOffered`.
  const CarriageRow& carriage = *DateConfig::getCarriageConfigByType(type);
  const std::string price = std::to_string(carriage.cost) + moneyName(carriage.unit);
  // pay %s for %s?; no refund after the start
  DateUtil::showAlert({.contentText = getString(2076024, price, carriage.name) + "<br/>" + getString(2076023),
                       .yes_no = true,
                       .yesText = getString(2076054),  // book a carriage
                       .onYes = card.owned([type] { book(type); })});
}

void addRewards(Node& card, const CarriageRow& carriage) {
  constexpr double step = 76, y = 165;
  // The experience item heads the row on each card, even if the configuration lists no rewards for
  // the type. The list is therefore never empty when the positions are worked out.
  std::vector<CellItem> items{CellItem(EXPERIENCE_ITEM)};
  for (const Reward& reward : DateConfig::getRewards(carriage.type)) items.emplace_back(reward);
  // Centres the row: n cells span n - 1 steps, and half of that lies left of the middle. With
  // three items `x` starts at 142.5 - 76 = 66.5 and goes on to 142.5 and 218.5. A single item sits
  // at 142.5.
  double x = CARD.width / 2 - step * static_cast<double>(items.size() - 1) / 2;
  for (const CellItem& item : items) {
    const auto cell = newItemCell({.x = x, .y = y, .item = item});
    cell->setScale(0.85);
    card.addChild(cell);
    x += step;
  }
}

void addPrice(Node& card, const CarriageRow& carriage) {
  constexpr double y = 104;
  // The icon and the number share a line but not an anchor: the icon is placed 34 left of the
  // middle, while the number starts 12 left of it and grows to the right, so a longer price does
  // not run into the icon.
  card.addChild(
      PVUI::newSprite({.x = CARD.width / 2 - 34, .y = y, .src = ResManager::getMoneyIcon(carriage.unit)}));
  card.addChild(PVUI::newLabel({.x = CARD.width / 2 - 12,
                                .y = y,
                                .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                .text = carriage.cost,
                                .style = {.size = 28}}));
}

/// A type without a row has a blank card.
Node::Ptr newCard(int type) {
  const auto card = make<Node>();
  card->setContentSize(CARD);
  const double middle = CARD.width / 2;
  const auto add = [&](const char* name, double x, double y, Point anchorPoint) {
    const auto sprite = PVUI::newSprite({.x = x, .y = y, .anchorPoint = anchorPoint, .src = picture(name)});
    card->addChild(sprite);
    return sprite;
  };
  add("bg_top", middle, CARD.height - 8, PVUI::POINT_CENTER_TOP);
  add("bg_bottom", middle, 8, PVUI::POINT_CENTER_BOTTOM);
  card->addChild(PVUI::newScale9Sprite({.width = CARD.width,
                                        .height = CARD.height,
                                        .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                                        .style = {.src = picture("frame"), .scale9Rect = {40, 40, 40, 40}}}));
  const CarriageRow* const carriage = DateConfig::getCarriageConfigByType(type);
  if (carriage) {
    const auto model = MapDefines::CarriageEntity::create(carriage->bossId);
    model->setScale(0.55);
    // The third carriage alone is moved 15 to the right; the others stand on the middle line.
    model->setPosition(middle + (type == 3 ? 15 : 0), CARD.height / 2 - 5);
    card->addChild(model);

    card->addChild(PVUI::newSprite(
        {.x = middle, .y = CARD.height - 40, .src = ResManager::getRes(ResType::PUBLIC, "text_bg8")}));
    card->addChild(PVUI::newLabel({.x = middle,
                                   .y = CARD.height - 40,
                                   .anchorPoint = PVUI::POINT_CENTER,
                                   .text = carriage->name,
                                   .style = {.size = 28}}));
    // Type 1 has no ribbon. The ribbon's corner lies 4 left of the card and 8 above it, so it
    // overlaps the edge.
    if (type > 1)
      add(type == 2 ? "double_reward" : "triple_reward", -4, CARD.height + 8, PVUI::POINT_LEFT_TOP);
    addRewards(*card, *carriage);
    addPrice(*card, *carriage);
  }
  // The handler refers to the card instead of sharing its ownership. The card owns the button and
  // the button owns the handler, so a shared pointer here would close a ring that is never freed.
  // `isOffered` keeps the button of a blank card without effect.
  const auto tap = [&self = *card, type, isOffered = carriage != nullptr] {
    if (isOffered) askToBook(self, type);
  };
  card->addChild(DateUtil::createFuncBtn({.text = getString(2076021),  // book
                                          .x = middle,
                                          .y = 48,
                                          .width = 140,
                                          .height = 56,
                                          .imgSrc = DateUtil::purpleButton(),
                                          .textStyle = DateUtil::largeButtonText(),
                                          .onClick = tap}));
  return card;
}

}  // namespace

Node::Ptr DateUI::chooseCarriagePanel() {
  const auto window =
      DateUtil::newWindow({.title = getString(2076004), .skin = "win_bg4"});  // flower carriages
  window->setName("chooseCarriagePanel");
  for (int type = 1; type <= 3; ++type) {
    const auto card = newCard(type);
    card->setName("carriage_" + std::to_string(type));
    // Type 2 is centred in the window, with types 1 and 3 one step to the left and right. As a
    // step is 288 and a card 285 wide, 3 remain between neighbours.
    card->setPosition((window->getContentSize().width - CARD.width) / 2 + (type - 2) * CARD_STEP, 16);
    window->addChild(card);
  }
  return window;
}
