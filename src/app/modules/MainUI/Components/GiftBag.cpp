/*
 * Keeps a row of icons whose taps open shops, recharge, an activity window or the VIP tip. `setUp`
 * lists the candidates in `descriptors_`; `roleLevelUpdate` filters them through `isAdmitted`,
 * announces the shops by event and gives the rest to `addIcon`. What is on show stands in
 * `items_`, where the highlight, the dot and the removal look it up by icon key. Adding or
 * removing an icon ends in `layOut`, which works out order and places from `items_`.
 */
#include "app/modules/MainUI/Components/GiftBag.h"

#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/SpxSprite.h"
#include "app/gamebase/pvui/public/FunctionIcon.h"
#include "app/gamebase/pvui/public/GlobalUtilUI.h"
#include "app/gamebase/pvui/public/RedDot.h"
#include "app/gamebase/queries/MainUIQueries.h"
#include "app/gamebase/queries/SlotQueries.h"
#include "app/gamedefine/client/FunctionIconType.h"
#include "app/gamedefine/client/ResType.h"
#include "app/globalvar/AgentConfig.h"
#include "app/globalvar/Settings.h"
#include "app/managers/ResManager.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/ActivityEvents.h"
#include "app/modules/MainUI/ActivityIconEvents.h"
#include "app/modules/MainUI/MainUICache.h"
#include "app/modules/MainUI/SlotArea.h"
#include "app/modules/MainUI/Unlocks.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"

using namespace pv;
using namespace FunctionIconType;
using EventDispatcher::dispatchEvent;

namespace {

constexpr double ITEM_SIZE = 80, GAP = 6;
constexpr double X_BESIDE_PET = SlotArea::LEFT + 150, X_ALONE = SlotArea::LEFT + 50;
constexpr const char* WEBPAY_ACTIVITY = "activity_webpay";

/// The order of the icons: those of a higher priority stand further left.
int priorityOf(const std::string& icon) {
  if (icon == RETURN_PROFIT) return 2;
  return icon == FIRST_RECHARE_GIFT ? 0 : 1;
}

/// A paying feature without a row in the table stays closed.
bool isOffered(std::string_view feature) {
  const GuideItem* row = GuideConfig::getGuideItemByName(feature);
  return row && Unlocks::hasLevel(*row);
}

bool isAdmitted(const GiftBag::Descriptor& descriptor) {
  // Without a module this is the VIP trial, for players who have no VIP level yet.
  if (!descriptor.opens) return Cache::playerCache().getPlayerVip() <= 0;
  switch (*descriptor.opens) {
    case ModuleType::MALL:
      return isOffered("shop");
    case ModuleType::MALL_LIMITBUY:
      return isOffered("shoplimit");
    case ModuleType::RECHARGE:
      return isOffered("recharge");
    case ModuleType::ACTIVITY:
      return Cache::activityCache().canShowWindow(WEBPAY_ACTIVITY) && isOffered("webpay");
    case ModuleType::FIRST_RECHARE:
      return !featureQueries<SlotQueries>().hadRechargeAll() &&
             Unlocks::hasLevel(Unlocks::find("firstRecharge"));
    // A new module in `setUp` needs a case above, or its icon never appears.
    default:
      return false;
  }
}

void open(ModuleType moduleType) {
  std::any values;
  if (moduleType == ModuleType::ACTIVITY) values = ActivityOpening{WEBPAY_ACTIVITY};
  if (moduleType == ModuleType::RECHARGE) values = true;  // the window itself, never the web page
  openModule(moduleType, {.values = values});
}

Node::Ptr newFace(const GiftBag::Descriptor& descriptor) {
  constexpr double middle = ITEM_SIZE / 2;
  const auto face = PVUI::newNode({.width = ITEM_SIZE, .height = ITEM_SIZE});
  // The same test in `layOut` shifts this animation, so both must change together.
  if (descriptor.opens == ModuleType::FIRST_RECHARE)
    face->addChild(
        PVUI::newSpxSprite({.x = middle, .y = middle, .src = ResManager::getRes(ResType::PUBLIC, "jbcb")}));
  else
    face->addChild(UIPublic::newFunctionIcon({.x = middle, .y = middle, .icon = descriptor.icon}));
  return face;
}

}  // namespace

void GiftBag::setUp() {
  setName("giftBag");
  setPosition(X_BESIDE_PET, SlotArea::top() - 145);
  // In store review only the `WEBPAY` activity and the mall are left.
  const bool inReview = agentConfig().isInStoreReview();
  if (!inReview) descriptors_.push_back({FIRST_RECHARE_GIFT, ModuleType::FIRST_RECHARE});
  descriptors_.push_back({WEBPAY, ModuleType::ACTIVITY});
  descriptors_.push_back({SHOP, ModuleType::MALL});
  if (!inReview) descriptors_.push_back({SHOP_LIMIT, ModuleType::MALL_LIMITBUY});
  if (!inReview && !settings().CLOSE_TRADE) descriptors_.push_back({RETURN_PROFIT, ModuleType::RECHARGE});
}

void GiftBag::enterFinished() {
  adjustPos({.isAction = true});
  roleLevelUpdate();
}

void GiftBag::adjustPos(const Adjustment& adjustment) {
  // Only x depends on the pet; the height from `setUp` is kept.
  const Point place{Cache::mainUICache().isPetVisible() ? X_BESIDE_PET : X_ALONE, getPositionY()};
  if (adjustment.isHide) setVisible(false);
  if (adjustment.isAction) return moveTo(place);
  // A slide still under way would carry the row off the place set next.
  stopActionByTag(MOVE_ACTION_TAG);
  setPosition(place);
}

void GiftBag::roleLevelUpdate() {
  for (const Descriptor& descriptor : descriptors_) {
    if (!isAdmitted(descriptor)) continue;
    // Used only by the two shop branches, where `opens` has a value; the VIP trial, which has
    // none, goes on to `addIcon`.
    const auto onClick = [opens = descriptor.opens] { open(*opens); };
    // The shops are announced again at each update, while `addIcon` skips an icon that is already
    // in the row.
    if (descriptor.opens == ModuleType::MALL)
      dispatchEvent(EventType::ACTIVITY_ICON_ADD, {.iconType = SHOP, .data = {.onClick = onClick}});
    else if (descriptor.opens == ModuleType::MALL_LIMITBUY)
      dispatchEvent(
          EventType::ACTIVITY_ICON_ADD,
          {.iconType = SHOP_LIMIT,
           .data = {
               .iconBgName = SHOP, .textIcon = "week_limit_buy", .oneTimeActive = true, .onClick = onClick}});
    else
      addIcon(descriptor);
  }
}

void GiftBag::addIcon(const Descriptor& descriptor) {
  if (descriptor.icon.empty() || find(descriptor.icon)) return;
  // The descriptor is captured by copy, since `descriptors_` may grow and move its elements while
  // the button lives.
  const auto button = PVUI::newControlButton({.anchorPoint = PVUI::POINT_CENTER,
                                              .curFaceNode = newFace(descriptor),
                                              .onClick = [this, descriptor] { onTap(descriptor); }});
  button->setName(descriptor.icon);
  const auto dot = UIPublic::createWarning();
  dot->setName("dot");
  dot->setPosition(ITEM_SIZE - 16, ITEM_SIZE - 16);
  dot->setVisible(false);
  button->addChild(dot, 1);
  addChild(button);
  items_.push_back({descriptor, button, dot});
  layOut();
}

void GiftBag::addVipIcon() {
  if (agentConfig().isInStoreReview() || Cache::playerCache().getPlayerVip() > 1) return;
  // `descriptors_` keeps the entry for later level updates, so a second call must not add another.
  if (std::ranges::count(descriptors_, VIP_EXP, &Descriptor::icon) > 0) return;
  addIcon(descriptors_.emplace_back(Descriptor{.icon = VIP_EXP, .clickRemoveEff = true}));
}

void GiftBag::removeVipIcon() {
  if (Item* item = find(VIP_EXP)) removeNode(item->button);
  // Relies on `removeNode` emptying the pointer it is given.
  std::erase_if(items_, [](const Item& item) { return !item.button; });
  layOut();
}

void GiftBag::onTap(const Descriptor& descriptor) {
  if (descriptor.opens)
    open(*descriptor.opens);
  else
    featureQueries<SlotQueries>().showVipTipLayer();
  // The highlight goes unless `showFunc` is set and returns true; the VIP trial sets none, so a
  // tap on it ends the highlight.
  if (descriptor.clickRemoveEff && !(descriptor.showFunc && descriptor.showFunc()))
    showActiveEffect(/*isShow=*/false, descriptor.icon);
}

// The pointer holds only until `items_` is next changed or sorted, so don't keep it across
// `addIcon` or `removeVipIcon`.
GiftBag::Item* GiftBag::find(const std::string& icon) {
  const auto item =
      std::ranges::find_if(items_, [&](const Item& each) { return each.descriptor.icon == icon; });
  return item == items_.end() ? nullptr : &*item;
}

Node::Ptr GiftBag::getIconByFuncType(const std::string& funcType) const { return getChildByName(funcType); }

void GiftBag::showActiveEffect(bool isShow, const std::string& iconType) {
  Item* item = find(iconType);
  if (!item) return;
  if (!isShow) return removeNode(item->effect);
  // A second request keeps the running effect; after a removal the empty pointer allows a new one.
  if (item->effect) return;
  item->effect = GlobalUtil::playEffect({.father = item->button,
                                         .x = ITEM_SIZE / 2,
                                         .y = ITEM_SIZE / 2,
                                         .src = {ResManager::getRes(ResType::ACTIVITY_ICON, "ui_tbss")},
                                         .isLoop = true});
  item->effect->setName("effect");
}

void GiftBag::showTip(const std::string& funcType, bool shown) {
  if (const Item* item = find(funcType)) item->dot->setVisible(shown);
}

void GiftBag::layOut() {
  // Descending by priority and stable, so icons of equal priority keep the order in which they
  // were added.
  std::ranges::stable_sort(items_, std::greater(),
                           [](const Item& item) { return priorityOf(item.descriptor.icon); });
  double x = 0;
  for (const Item& item : items_) {
    if (!item.button->isVisible()) continue;
    const bool isSprite = item.descriptor.opens == ModuleType::FIRST_RECHARE;
    item.button->setPosition(isSprite ? Point{x + 20, 7} : Point{x, 0});
    // Hidden buttons take no slot. With `RETURN_PROFIT`, `WEBPAY` and `FIRST_RECHARE_GIFT` shown,
    // the slots start at 0, 86 and 172, and the last icon stands at 192 because of its shift.
    x += ITEM_SIZE + GAP;
  }
}
