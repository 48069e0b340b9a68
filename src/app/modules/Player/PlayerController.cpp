/*
 * Connects events and server messages to the player's cache, windows and red dots. `_onInit`
 * registers the handlers. Those that receive new values store them in a cache or hand them to an
 * updater first and refresh windows or raise events afterwards, so that whoever is told reads the
 * new value. Requests run the other way, from an event through `forward` to a method of
 * `PlayerProxy`. Work that several changes in one frame would repeat is put off to the next frame
 * by `oneKeyCount_` and `roleRefresh_`.
 */
#include "app/modules/Player/PlayerController.h"

#include <algorithm>

#include "app/common/langReader.h"
#include "app/gamebase/item/ItemsUtil.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "app/gamebase/queries/GalaxyQueries.h"
#include "app/gamebase/queries/GodShipQueries.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Login/LoginCache.h"
#include "app/modules/MainUI/MainUI.h"
#include "app/modules/Player/Cache/KingAttributeUpdater.h"
#include "app/modules/Player/Cache/KingEntity.h"
#include "app/modules/Player/Cache/MoneyUpdater.h"
#include "app/modules/Player/Cache/PackUpdater.h"
#include "app/modules/Player/ItemChangeTips.h"
#include "app/modules/Player/MenuEvents.h"
#include "app/modules/Player/MenuTipHandler.h"
#include "app/modules/Player/Pack/FullBagAlertView.h"
#include "app/modules/Player/Pack/HeroEquipPropertyNode.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Player/Pack/PackEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerModule.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "app/modules/Public/PublicEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "config/UpdateCodes.h"
#include "schema/binary/achieve.h"
#include "schema/binary/common.h"
#include "schema/binary/default.h"
#include "schema/binary/title.h"
#include "schema/remote/command.h"
#include "schema/remote/gamemsgex.h"

using namespace EventType;
using namespace Protos;
using Cache::playerCache;
using EventDispatcher::dispatchEvent;
using Proto::Command::EGateCommand;

static void updateTitleWindow(TitleViewUpdate what) { refreshView(UIMap::HERO_NAME_INFO, what); }

// A dot is named by its type and key together, so the removal has to pass the same pair as the
// addition. Callers hand in the present state and need not remember whether the dot was on before.
static void showDot(const std::string& promptType, const std::string& promptKey, bool shown) {
  if (shown)
    dispatchEvent(PUBLIC_ADD_PROMPT, {.promptType = promptType, .promptKey = promptKey, .isDot = true});
  else
    dispatchEvent(PUBLIC_REMOVE_PROMPT, {promptType, promptKey});
}

static void updateOneKeyDots() {
  // With two such items both dots are off, with three they are on.
  constexpr std::size_t ITEMS_FOR_A_DOT = 3;
  const bool shown = Cache::packCache().backPackCache.getOneKeyItemData().size() >= ITEMS_FOR_A_DOT;
  // The dot on the bag tab and the one on the module lead to the same items, so they change
  // together.
  showDot(PlayerCache::getTarbarRedDotKeyByKey("bag"), "onekey", shown);
  showDot(std::string(moduleName(ModuleType::PLAYER)), "onekey", shown);
}

static void updateAchievements(const std::vector<CommAchieveData>& reports) {
  // Stored first, because the dot is decided from everything in the cache and not from these
  // reports alone.
  playerCache().setAchieveData(reports);
  const auto all = playerCache().getAchieveData();
  // One reached entry is enough. With no entries the result is false and the dot is taken away.
  const bool isAnyReached = std::ranges::any_of(
      all, [](const auto& entry) { return entry.second.state == AchieveInfo::State::reached; });
  showDot(ACHIEVEMENT_PROMPT, "", isAnyReached);
}

/// Tells the features that follow certain items.
static void announceUpdatedItem(const ItemData& item) {
  // The query decides and not the item, so the same call can put the dot on or take it off. The
  // pack already holds the update at this point.
  if (ItemsUtil::is(item, ItemGroup::godShip))
    showDot(std::string(moduleName(ModuleType::PLAYER)), "godhoodRole",
            featureQueries<GodShipQueries>().getIsHaveOneCanOperate());
  if (ItemsUtil::is(item, ItemGroup::taskTreasureMap)) dispatchEvent(TREASURE_TASK_UPDATE_EVENT);
}

// The pointer is dereferenced unchecked, so the controller has to be registered before the first
// call.
PlayerController& PlayerController::get() {
  return *GameController::getCtrl<PlayerController>(ModuleType::PLAYER);
}

std::shared_ptr<View> PlayerController::_initViewClass() { return pv::make<PlayerModule>(); }

Proxy* PlayerController::_initProxyInstance() { return GameProxy::getProxy(ModuleType::PLAYER); }

void PlayerController::_onInit() {
  PackController::_onInit();

  // `forward` passes the event on to the proxy method in its template argument. A `listen` without
  // an event is told by the handler's parameter type which message it is for.
  forward<&PlayerProxy::ReqActiveTitle>(ACTIVA_TITLE);
  forward<&PlayerProxy::SetTitleDisplay>(SHOW_HERO_TITLE);
  listen(&PlayerController::onTitleData);
  listen(&PlayerController::onTitleGained);
  listen(&PlayerController::onTitleLost);
  listen(&PlayerController::onTitleActivated);

  forward<&PlayerProxy::ReqAchieveList>(ACHIEVEMENT_DATA);
  forward<&PlayerProxy::ReqGetReward>(ACHIEVEMENT_AWARD);
  listen(&PlayerController::onAchieveList);
  listen(&PlayerController::onAchieveRefresh);

  forward<&PlayerProxy::ChangeActorName>(RENAME_HERO);
  listen(&PlayerController::onNameChanged);
  listen(PLAYER_NAME_UPDATE, &PlayerController::onNameUpdated);
  listen(&PlayerController::onMainActor, 1);  // before the cache takes the actor's id
  listen(CUSTOM_PHOTO_UPLOAD_REQ, &PlayerController::onPhotoUpload);
  listen(CUSTOM_PHOTO_UPLOAD_RES, &PlayerController::onPhotoResult, 100);  // before the widgets load the file

  listen(&PlayerController::onServerTime);
  listen(EGateCommand::ECmdGateWorldLevel, &PlayerController::onWorldLevel, 1);
  // Both commands carry the same kind of record, so one handler serves them and the attribute in
  // each record tells the values apart.
  listen(EGateCommand::ECmdGateRoleUpdate, &PlayerController::onAttributeUpdates);
  listen(EGateCommand::ECmdGateMoneyUpdate, &PlayerController::onAttributeUpdates);
  listen(ACTOR_NATURE, &PlayerController::onActorNature);

  listen(EGateCommand::ECmdGatePlayerItemUpdate, &PlayerController::onItemUpdates);
  listen(MSG_ROLL_GAIN_VISIBLE, &PlayerController::onRollGainVisible);
  listen(PACK_INFO, &PlayerController::onPackChanged);

  listen(PLAYER_OPEN_VIEW, &PlayerController::onOpenView);
  listen(MANU_ITEM_TIP, &PlayerController::onMenuChoice);
  forward<&PlayerProxy::StartMeditation>(PLAYER_DAZUO);
  forward<&PlayerProxy::learnSkill>(SKILL_LEARN_SKILL_REQ);
  listen(PACK_BACK_PACK_CAPACITY_NOT_ENOUGH, &PlayerController::onBagFull);
}

void PlayerController::_onShow(const std::any& values) {
  PackController::_onShow(values);
  // These two are registered here and not in `_onInit`, so this class forwards no upgrade before
  // the module has been shown.
  forward<&PlayerProxy::upgradeSkill>(SKILL_UPGRADE_SKILL_REQ);
  forward<&PlayerProxy::upgradeLoverHeart>(LOVER_HEART_UPGRADE);
}

void PlayerController::_sendServerTime() { proxy().GetServerTime(); }

void PlayerController::endSession() {
  photoUploader_.cancelAll();
  // A role may leave while a draw animation has the tips hidden. Without the reset they would stay
  // hidden for the next role.
  rollGainVisible_ = true;
  playerCache().stopTitleTicker();
}

void PlayerController::onTitleData(const ServerSendTitleData& message) {
  TitleCache::HeroTitleData data{.title_active = static_cast<int>(message.title_active),
                                 .title_equip = static_cast<int>(message.title_equip)};
  // The cache keeps its own title type, so each entry is converted, with the id narrowed to `int`
  // and the time passed on as it is.
  for (const CommTitleData& title : message.title_list)
    data.title_list.push_back({static_cast<int>(title.id), title.time});
  playerCache().setHeroTitleData(std::move(data));
}

void PlayerController::onTitleGained(const ServerSendGetTitle& message) {
  playerCache().setSendTitle({static_cast<int>(message.titleId), message.expired_time});
  updateTitleWindow(TitleViewUpdate::list);
}

void PlayerController::onTitleLost(const ServerSendLostTitle& message) {
  playerCache().setLostTitle(static_cast<int>(message.titleId));
  // A gained title repaints the list alone. A lost one may have carried a mark, so the marks are
  // repainted too.
  updateTitleWindow(TitleViewUpdate::list);
  updateTitleWindow(TitleViewUpdate::marks);
}

void PlayerController::onTitleActivated(const ServerRepActiveTitle& message) {
  playerCache().setHeroTitleName(static_cast<int>(message.titleId));
  updateTitleWindow(TitleViewUpdate::marks);
}

// The full list and a refresh take the same path, so the dot is decided anew after either.
void PlayerController::onAchieveList(const ServerRepAchieveList& message) {
  updateAchievements(message.achieveDataList);
}

void PlayerController::onAchieveRefresh(const ServerRepRefreshAchieve& message) {
  updateAchievements(message.achieveDataList);
}

void PlayerController::onNameChanged(const ServerChangeShowName& message) {
  // Takes the same way as a pushed attribute. The message has no update code, so the reason stays
  // empty.
  KingAttributeUpdater::handle({.attribute = Define::ENTITY_NAME, .valueStr = message.name}, "");
  // Closed when the server's message arrives and not when the request is sent, so the window stays
  // up while the answer is awaited.
  closeView(UIMap::HERO_RENAME);
}

void PlayerController::onNameUpdated() {
  refreshView(UIMap::HERO_INFO, HeroInfoUpdate::name);
  if (auto* mainUI = MainUI::shown()) mainUI->updataPlayerInfo();
}

/// Only the role list tells a role its photo. A role that enters again keeps the cached one, since the list
/// may be older than its last upload.
void PlayerController::onMainActor(const ServerCreateMainActor& actor) {
  // This compares with the role that entered before. If the cache holds 5 and role 7 enters, the
  // photo is taken from the list. If role 7 enters again, the cached photo stays. Were the cache
  // to take the id first, the two would be equal at every entry and the photo would not be set
  // here.
  if (playerCache().getActorId() == actor.actorId) return;
  for (const LoginCache::Role& role : Cache::loginCache().getActorList())
    if (role.actorId == actor.actorId) playerCache().setPhoto(static_cast<int>(role.photo));
}

void PlayerController::onPhotoUpload(const CustomPhotoUploadReq& request) {
  // Goes in two steps: the uploader delivers the picture and calls back with its number, and only
  // then does the proxy tell the server that number. The outcome returns through `onPhotoResult`.
  photoUploader_.upload(request.path, owned([this](int photoId) { proxy().updateCustomPhoto(photoId); }));
}

void PlayerController::onPhotoResult(const CustomPhotoUploadRes& result) { PhotoUploader::finish(result); }

void PlayerController::onServerTime(const ServerSendServerTime& message) {
  Cache::serverTimeCache().startClock(message.current_time);
  playerCache().setOpenTime(message.open_day, message.open_time);
}

void PlayerController::onWorldLevel(const Proto::Game::SIntType& level) {
  // Stored before the event is raised, so that listeners read the new level.
  playerCache().setWorldLevel(level.value);
  dispatchEvent(PLAYER_INFO);
}

void PlayerController::onAttributeUpdates(const Proto::Public::SSeqAttributeUpdate& push) {
  // The code belongs to the whole push, so its name is looked up once and serves as the reason for
  // each record.
  const std::string codeName = UpdateCodeConfig::getNameByCode(push.code);
  for (const auto& update : push.updates) {
    // Each record is offered to both updaters, in the order of the push.
    KingAttributeUpdater::handle({update.attribute, update.value, update.valueStr}, codeName);
    MoneyUpdater::handle(update, codeName);
  }
}

// Sorts a change by what shows it. `P_COIN` repaints the experience and the player info of the
// main interface and ends at the check below. `P_LEVEL` also repaints the hero list. `P_HP` goes
// on to the role panel, and `P_FIGHT_VALUE` is in both lists and repaints both places.
void PlayerController::onActorNature(const ActorNature& change) {
  using enum Define::PropertyIndex;
  if (auto* mainUI = MainUI::shown()) {
    mainUI->updataHeroExp();
    constexpr Define::PropertyIndex BALANCES_AND_POWER[] = {P_COIN, P_YB, P_BIND_YB, P_FIGHT_VALUE};
    if (std::ranges::count(BALANCES_AND_POWER, change.propId) > 0) mainUI->updataPlayerInfo();
  }
  if (change.propId == P_LEVEL) PVUI::updataHeroList();
  constexpr Define::PropertyIndex SHOWN_ON_PANEL[] = {P_FIGHT_VALUE, P_HP, P_MAXHP, P_MP, P_MAXMP};
  if (std::ranges::count(SHOWN_ON_PANEL, change.propId) == 0) return;
  // The other attributes of the same message may follow it.
  roleRefresh_ = onNextFrame([] {
    PVUI::updataRoleInfo();
    PVUI::updataProperty();
  });
}

void PlayerController::onItemUpdates(const Proto::Game::SSeqPlayerItemUpdate& push) {
  // Constructed while the packs still hold their state from before this push, and shown only after
  // the loop has changed them.
  const ItemChangeTips tips(push);
  // A set, so that a pack is announced once however many of its items change: ten updates of one
  // pack lead to one `PACK_INFO`.
  std::set<int> changedPacks;
  for (const auto& update : push.playerItemUpdates) {
    // A position type without a pack gives null. Such a record changes no pack here and raises no
    // `PACK_INFO`, but `PackUpdater` still gets it.
    if (PackBaseCache* pack = Cache::packCache().getPackCacheByPosType(update.fromPosType)) {
      changedPacks.insert(update.fromPosType);
      if (const auto item = pack->updatePack(update).item) announceUpdatedItem(*item);
    }
    PackUpdater::handleBagUpdate(update);
  }
  // The flag holds back only the tips. The caches and the events below go on as usual, and tips
  // held back are not shown later.
  if (rollGainVisible_) tips.show();
  PackUpdater::handleUpdateCode(push);
  // Raised after the whole push is applied, so that no listener sees half of it. `onPackChanged`
  // is one of the listeners and recounts on the next frame.
  for (const int posType : changedPacks) dispatchEvent(PACK_INFO, {posType, PackUpdateType::ITEM});
}

void PlayerController::onRollGainVisible(const MsgRollGainVisible& request) {
  rollGainVisible_ = request.visible;
}

void PlayerController::onPackChanged() {
  // Counting walks the whole bag, so the changes of one frame share a count.
  if (!oneKeyCount_.isRunning()) oneKeyCount_ = onNextFrame(updateOneKeyDots);
}

void PlayerController::onOpenView(const PlayerOpenView& request) {
  // The constellation page needs its data first. If it is missing, the window opens only from the
  // success callback, which holds a copy of the request because it outlives this call. If the data
  // does not come, no window opens.
  if (request.index == PlayerOpenView::CONSTELLATION && featureQueries<GalaxyQueries>().isGalaxyNeedInit())
    dispatchEvent(GALAXY_GET, {.onSuccess = owned([this, request] { openWindow(request); })});
  else
    openWindow(request);
}

void PlayerController::openWindow(const PlayerOpenView& request) {
  // Asked here and not in `onOpenView`, because by now the constellation data is there on either
  // path.
  if (request.index == PlayerOpenView::CONSTELLATION && request.isStarSoul &&
      !featureQueries<GalaxyQueries>().isStarOpen())
    return MsgManager::showRollTipsMsg(langReader::getString(110024));  // star souls are not open yet
  // The request itself becomes the opening values, from which `PlayerModule` reads the page.
  openModule(ModuleType::PLAYER, {.values = request});
}

void PlayerController::onBagFull() { FullBagAlertView::show(); }

void PlayerController::onMenuChoice(const ManuItemTip& choice) { MenuTipHandler::handler(choice); }
