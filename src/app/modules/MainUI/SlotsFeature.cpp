// The side panels of the main interface, and the rows of the test window that put its optional components
// into their slots.
#include "app/common/GlobalUtil.h"
#include "app/common/UIDUtil.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/gamebase/mvc/OnStage.h"
#include "app/gamebase/queries/FeatureQueries.h"
#include "app/gamedefine/client/FunctionIconType.h"
#include "app/gamedefine/client/TipIconType.h"
#include "app/gamedefine/server/RoleDef.h"
#include "app/modules/MainUI/Components/ActivityIcon.h"
#include "app/modules/MainUI/Components/AttackerList.h"
#include "app/modules/MainUI/Components/AutoStatusView.h"
#include "app/modules/MainUI/Components/AvatarLavalBoss.h"
#include "app/modules/MainUI/Components/AvatarOther.h"
#include "app/modules/MainUI/Components/AvatarPet.h"
#include "app/modules/MainUI/Components/ExpEffectView.h"
#include "app/modules/MainUI/Components/GiftBag.h"
#include "app/modules/MainUI/Components/GuildPartyPanel.h"
#include "app/modules/MainUI/Components/HangupPanel.h"
#include "app/modules/MainUI/Components/MeditatePanel.h"
#include "app/modules/MainUI/Components/ModeSwitcher.h"
#include "app/modules/MainUI/Components/Navbar.h"
#include "app/modules/MainUI/Components/NodeStack.h"
#include "app/modules/MainUI/Components/SmallMapBtnBox.h"
#include "app/modules/MainUI/Components/TaskHangupPanel.h"
#include "app/modules/MainUI/Components/TipIconBox.h"
#include "app/modules/MainUI/Components/Wifi.h"
#include "app/modules/MainUI/MainUI.h"
#include "app/modules/MainUI/MainUICache.h"
#include "app/modules/MainUI/MainUIEvents.h"
#include "app/modules/MainUI/SlotArea.h"
#include "app/modules/MainUI/TipIconEvents.h"
#include "app/modules/Map/EntityData/MonsterEntityData.h"
#include "app/modules/Map/EntityData/PlayerEntityData.h"
#include "app/modules/Map/MapRequestEvents.h"
#include "config/Monsters.h"
#include "engine/scene/Scene.h"

using namespace pv;
using EventDispatcher::dispatchEvent;

namespace {

constexpr int FIELD_BOSS = 401020009, LAVA_BOSS = 401040001;
constexpr int LAVA_MAP = 1104001;

// Puts a new component into the slot of the running main interface and returns it, so that the
// caller can go on to drive it. `MainUI::shown()` is used without a check here, because `addRow`
// has made sure of it before a row runs. The slot's factory stays as it is, so the next entry does
// not bring this component back.
template <class T, class... Args>
std::shared_ptr<T> fill(MainUISlot slot, Args... args) {
  const auto component = make<T>(args...);
  MainUI::shown()->fill(slot, component);
  return component;
}

/// A player who is not on the map.
std::shared_ptr<EntityData> newSamplePlayer(const char* name, Define::ESexType sex, int hair) {
  const auto player = std::make_shared<PlayerEntityData>();
  auto& record = *player->getData();
  record.handle = -UIDUtil::getUID();
  record.entityName = name;
  record.sex = number(sex);
  // Derived from the record's sex, which therefore has to be set first.
  record.modelId = Define::modelOf(record.sex);
  record.hair = hair;
  record.level = 32;
  record.hp = 720;
  record.maxHp = 900;
  return player;
}

/// Tells the avatar of a boss that is not on the map, and lets its life run down again and again.
void selectSampleBoss(Node& avatar, int code) {
  const MonsterRow* row = monstersReader::getMonstersConfig(code);
  // With no such row in the monster table, the avatar stays in its slot without a boss selected.
  if (!row) return;
  const auto boss = std::make_shared<MonsterEntityData>();
  auto& record = *boss->getData();
  record.handle = -code;
  record.entityType = row->entityType;
  record.code = code;
  record.entityName = row->name;
  record.level = row->level;
  record.hp = record.maxHp = row->hp;
  dispatchEvent(EventType::MAP_SELECTED_ENTITY_CHANGED, {.selected = boss, .previous = nullptr});
  // The callback holds `boss` as well as the reference to its record: the shared pointer keeps the
  // data alive that the reference and the event's bare pointer refer to.
  avatar.schedule(
      [boss, &record] {
        // A step takes a twenty-fifth of the full life. A boss with 1000 loses 40 at a time and
        // reaches 0 after 25 steps, which is 10 seconds; the step after that fills it up again.
        record.hp = record.hp > 0 ? record.hp - record.maxHp / 25 : record.maxHp;
        dispatchEvent(EventType::MAP_ENTITY_LIFE_CHANGED, {boss.get()});
      },
      0.4);
}

// The avatar goes into its slot before the event is sent, since it learns of its target from that
// event.
void showTarget() {
  fill<AvatarOther>(MainUISlot::otherAvatar);
  dispatchEvent(EventType::MAP_SELECTED_ENTITY_CHANGED,
                {.selected = newSamplePlayer("石头", Define::ESexType::enSexBoy, 1), .previous = nullptr});
}

void showFieldBoss() {
  const auto avatar = fill<AvatarOther>(MainUISlot::otherAvatar);
  // The avatar is handed over because the loop that drains the boss's life is scheduled on that
  // node.
  selectSampleBoss(*avatar, FIELD_BOSS);
  avatar->showTopDamage("石头");
}

// Takes the same slot as the two rows above, but with the avatar class for this boss. The player
// with the top damage is given to its view directly, at 70 of 100 life, and not through an event.
void showLavaBoss() {
  const auto avatar = fill<AvatarLavalBoss>(MainUISlot::otherAvatar);
  selectSampleBoss(*avatar, LAVA_BOSS);
  Proto::Public::SPublicMiniPlayer player;
  player.name = "石头";
  avatar->getTopDamageView().updateByInfo({.miniPlayer = player, .life = 70, .maxLife = 100});
  dispatchEvent(EventType::BOSS_LAVAL_BOSS_HIDE_BLOOD, {.hide = false});
}

void showAttackers() {
  // No map is entered when the row opens, so the list is told of one by hand, before the first
  // attack is reported.
  fill<AttackerList>(MainUISlot::attackerList)->onEnterMap({LAVA_MAP});
  using enum Define::ESexType;
  // Only the first entry names its type; the bare braces of the others are converted to that same
  // tuple.
  for (const auto& [name, sex, hair] : {std::tuple{"石头", enSexBoy, 1},
                                        {"阿芦", enSexGirl, 1},
                                        {"老橹", enSexBoy, 3},
                                        {"小满", enSexGirl, 2}})
    dispatchEvent(EventType::MAP_SOMEONE_ATTACKING_ME, {newSamplePlayer(name, sex, hair)});
}

void showAutoStatus() {
  fill<AutoStatusView>(MainUISlot::autoStatusView)->show(AutoStatusView::Status::walking);
}

void showPetAndGifts() {
  fill<AvatarPet>(MainUISlot::petAvatar)->showPetAvatar();
  const auto gifts = fill<GiftBag>(MainUISlot::giftBag);
  gifts->addIcon({FunctionIconType::WEBPAY, ModuleType::ACTIVITY});
  gifts->addIcon({.icon = FunctionIconType::VIP_EXP});  // the demo role has outgrown it
  // Finds the icon by the type it was added under, so this has to follow `addIcon`.
  gifts->showActiveEffect(/*isShow=*/true, FunctionIconType::VIP_EXP);
  // This item is not one of the two added above, so a dot can only appear if the row has the item
  // by itself.
  dispatchEvent(EventType::GIFT_ITEM_TIP_SHOW, {.funcType = FunctionIconType::RETURN_PROFIT, .shown = true});
}

void showTipIcons() {
  // Only this slot is filled by hand. The box for the icons is provided at every entry, and gets
  // its icons through the events below.
  fill<Wifi>(MainUISlot::wifi);
  using namespace TipIconType;
  for (const char* iconType : {FRIEND, EMAIL, GUILD, BOSS, RED_MONEY, MARRY_ASK, ACTIVITY})
    dispatchEvent(EventType::TIP_ICON_ADD, {iconType, TipIconData{.autoRemove = true}});
  // Sent after the loop, which has already asked for the icon that is to blink.
  dispatchEvent(EventType::TIP_ICON_BLINK, {.blink = true, .iconType = MARRY_ASK});
}

/// A tap on the icon asks the server who has invited the player.
void showDateInvitation() { dispatchEvent(EventType::TIP_ICON_ADD, {TipIconType::FLOWER}); }

void showGetTips() {
  // The stack has to be in place before the requests that it queues. The two keys differ because a
  // request with a queued key is ignored. Neither request names a group or a creator, so both fall
  // into group 100 and use the default panel: the first shows a power of 128, the second the
  // item's name.
  fill<NodeStack>(MainUISlot::nodeStack);
  dispatchEvent(EventType::PUBLIC_SHOW_NODE_TIP,
                {.key = "1", .creatorParams = {.itemData = ItemData(21011, 1), .power = 128}});
  dispatchEvent(EventType::PUBLIC_SHOW_NODE_TIP,
                {.key = "2", .creatorParams = {.itemData = ItemData(21001, 1), .isItemName = true}});
}

void showNavbar() {
  // Set before the bar is created, because a `MultiModeContainer` reads its mode from this cache
  // when it enters the stage.
  Cache::mainUICache().setCurMode(MainUIModes::FUNCTION);
  const auto navbar = fill<Navbar>(MainUISlot::navbar);
  navbar->showIconByLevel();
  // The bar follows the screen mode, so that a tap on the ground puts it away again.
  OnStage::listen(
      *navbar, EventType::MAIN_SCREEN_SWITCH_MODE,
      [&bar = *navbar](const EventType::MainScreenSwitchMode& event) { bar.setMode(event.mode); });
}

void showMeditation() {
  using Update = EventType::MeditatePanelUpdateEvent;
  // The panel is created on demand, so it is asked for first; an update sent earlier would have no
  // panel to show the 350 in.
  dispatchEvent(EventType::MEDITATE_PANEL_VISIBLE_EVENT, {.visible = true});
  dispatchEvent(EventType::MEDITATE_PANEL_UPDATE_EVENT, {.reason = Update::EExpAddUpdate, .exp = 350});
}

/// The tab has no place in the quest tracker, and no slot either.
void showMeditationTab() {
  const auto tab = MeditatePanel::createTabBarDisplay(180, 44);
  tab->setPosition(SlotArea::LEFT + 110, SlotArea::top() - 180);
  // A bare node fills the slot and serves only as the tab's parent.
  fill<Node>(MainUISlot::giftBag)->addChild(tab);
}

/// The activity icons have no slot, so they borrow that of the gift row.
void showActivityIcons() {
  using namespace FunctionIconType;
  const auto row = fill<Node>(MainUISlot::giftBag);
  const auto add = [&](const char* iconType, const ActivityIconData& data) {
    const auto icon = make<ActivityIcon>(iconType, data);
    // The count is read before the icon is added, so the first icon stands at 235 + 20 = 255, the
    // next at 365 and the third at 475.
    icon->setPosition(SlotArea::LEFT + 20 + 110 * static_cast<double>(row->getChildrenCount()),
                      SlotArea::top() - 180);
    row->addChild(icon);
    // Returned so that the caller can still set a clock or a mark on the icon that is now in the
    // row.
    return icon;
  };
  add(GUILD_WAR, {})->startClock(90, "mm:ss");
  add(DOUBLE_TRANSIT, {})->setIsDouble(true);
  add(WELFARE, {.deleteActivity = true, .isActive = true});
}

void showExpEffect() {
  // On a tall screen the design's area begins above a band of half the extra height: an extra of
  // 100 puts the start at 50 + 8 = 58.
  const Point barStart{0, GlobalUtil::checkGameWinsize().extra / 2 + 8};
  ExpEffectView::show({.codeName = "EUpdateCodeZazen",
                       .referPos = barStart,
                       .width = winSize().width,
                       .oldPercent = 0.2,
                       .newPercent = 0.6});
}

/// Features that the game lacks give their sample answers while the row opens.
void addRow(Feature& feature, std::string caption, void (*show)()) {
  // `show` is a plain function pointer, so a lambda passed as a row must not capture anything.
  feature.testRow(std::move(caption), [show] {
    // The rows can be tapped while there is no main interface, and `fill` would then have nothing
    // to work on.
    if (!MainUI::shown()) return;
    // The sample answers hold only while `show` runs. What a component asks later, for instance
    // from a scheduled callback, no longer gets them.
    useSampleQueries(true);
    show();
    useSampleQueries(false);
  });
}

}  // namespace

FEATURE(MainUISlots) {
  feature.onEntry([] {
    // Written out as a lambda because the short form of `provide` makes its component without
    // arguments, and this one needs a direction.
    MainUISlots::provide(MainUISlot::tipIconBox,
                         [] { return make<TipIconBox>(TipIconBox::Direction::leftToRight); });
    // These three slots are filled on demand: their factories run when a panel is asked for, not
    // while the main interface is built.
    MainUISlots::provide<TaskHangupPanel>(MainUISlot::taskHangupPanel);
    MainUISlots::provide<MeditatePanel>(MainUISlot::meditatePanel);
    MainUISlots::provide<GuildPartyPanel>(MainUISlot::guildPartyPanel);
  });
  // The effect is opened without a slot, so it is closed here on its own.
  feature.onReturnToLogin(ExpEffectView::close);

  addRow(feature, "目标头像", showTarget);
  addRow(feature, "首领头像", showFieldBoss);
  addRow(feature, "熔岩首领", showLavaBoss);
  addRow(feature, "攻击者", showAttackers);
  addRow(feature, "寻路提示", showAutoStatus);
  addRow(feature, "宠物与礼包", showPetAndGifts);
  addRow(feature, "提醒图标", showTipIcons);
  addRow(feature, "花车邀请", showDateInvitation);
  addRow(feature, "获得装备", showGetTips);
  addRow(feature, "战斗模式", [] { fill<ModeSwitcher>(MainUISlot::modeSwitcher); });
  addRow(feature, "导航栏", showNavbar);
  addRow(feature, "地图按钮", [] { fill<SmallMapBtnBox>(MainUISlot::smallMapBtnBox); });
  // Fills the slot directly, while the next row goes through the event that asks for its panel.
  addRow(feature, "任务挂机条", [] { fill<TaskHangupPanel>(MainUISlot::taskHangupPanel); });
  addRow(feature, "打坐条", showMeditation);
  addRow(feature, "打坐页签", showMeditationTab);
  addRow(feature, "挂机面板",
         [] { fill<HangupPanel>(MainUISlot::hangupGainPanel, MainUI::HangupScreen::speedUp); });
  // Fills nothing itself: the event asks for the panel, whose factory is provided above.
  addRow(feature, "宴会气氛",
         [] { dispatchEvent(EventType::GUILD_PARTY_MAIN_UI_PANEL_SHOW, {.shown = true}); });
  addRow(feature, "活动图标", showActivityIcons);
  addRow(feature, "经验光效", showExpEffect);
}
